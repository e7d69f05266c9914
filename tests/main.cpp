#include "engine/core/log.h"
#include <gmock/gmock.h>

int main(int count, char** arguments) {
  testing::InitGoogleMock(&count, arguments);
  ember::PrintLogFrom(ember::LogLevel::Exception);
  return RUN_ALL_TESTS();
}
