#include "engine/core/log.h"
#include "tests/game/player/player.h"

int main(int count, char** arguments) {
  testing::InitGoogleMock(&count, arguments);
  ember::PrintLogFrom(ember::LogLevel::Exception);
  if (count > 1 && std::string_view(arguments[1]) == "--player") return Orbek::PlayFromCommandLine(count, arguments);
  return RUN_ALL_TESTS();
}
