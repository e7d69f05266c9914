#include "engine/platform/app.h"
#include <cstdio>
#include <stdexcept>

int main(int count, char** arguments) {
  const auto options = ember::AppOptions::Parse(count, arguments);
  if (!options) return 2;
  try {
    ember::App app(*options);
    return app.Run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
