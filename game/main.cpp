/*
 * Starts the app with the given options, loads the first scene and hands the app's result back as
 * the exit code.
 */
#include "engine/platform/app.h"
#include "game/start/chapter_scene.h"
#include <cstdio>
#include <stdexcept>

int main(int count, char** arguments) {
  try {
    const auto options = ember::AppOptions::Parse(count, arguments);
    // Without options nothing is opened, and that counts as success.
    if (!options) return 0;
    ember::App app(*options);
    Orbek::LoadScene("Main");
    return app.Run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
