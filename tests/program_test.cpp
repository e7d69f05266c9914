// The program itself, started as a player starts it: from some folder, with its content beside it, and once more
// after it has ended. All other tests play the game inside their own program.
#include "engine/core/temporary_folder.h"
#include "tests/precompiled.h"
#include <set>
#include <sys/wait.h>
#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#include <stb/stb_image.h>

namespace ember {
namespace {

struct ProgramTest : testing::Test {
  TemporaryFolder home;
  const Path ownGame = home.path / ".local/share/embershore/PlayerData.data";

  // Without --offscreen it opens its window, on a display that shows nothing and beside a silent loudspeaker.
  testing::AssertionResult Plays(const std::string& options) {
    const Path program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("embershore");
    const std::string command = "cd '" + home.path.string() + "' && HOME=$PWD XDG_DATA_HOME= " +
                                "SDL_VIDEODRIVER=offscreen ALSOFT_DRIVERS=null timeout 600 '" + program.string() +
                                "' --size 360x640 " + options + " </dev/null >said 2>&1";
    const int status = std::system(command.c_str());
    const std::string said = ReadFile(home.path / "said").value_or("");
    if (status == 0 && said.find("exception: ") == said.npos) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "It ended with " << WEXITSTATUS(status) << " and said:\n" << said;
  }

  size_t ColoursIn(const std::string& picture) {
    int width = 0, height = 0;
    stbi_uc* pixels = stbi_load((home.path / picture).c_str(), &width, &height, nullptr, 3);
    std::set<std::array<stbi_uc, 3>> colours;
    for (int i = 0; i < 3 * width * height; i += 3) colours.insert({pixels[i], pixels[i + 1], pixels[i + 2]});
    stbi_image_free(pixels);
    return colours.size();
  }
};

TEST_F(ProgramTest, BeginsANewGameAndGoesOnWithItAtTheNextStart) {
  std::string script = "language 1\nwait 2\n";                              // which waits for the island
  for (int line = 0; line < 8; ++line) script += "tap 180,320\nwait 1.5\n"; // the story
  script += "tap 180,578\nwait 2\n"                                         // "Build", where the paw points
            "click UIBuCreat/Entry1003/m_CreatBtn\nwait 2\n"
            "click WorldUIPanel/m_AffiremBtn\nwait 2\n";
  WriteFile(home.path / "script", script);
  ASSERT_TRUE(Plays("--offscreen --save game --script script --shot first.png"));
  ASSERT_TRUE(Plays("--offscreen --save game --do 'open LumberCamp' --shot second.png")); // fails where none stands

  constexpr size_t FarFromBlank = 10000; // the island has some 30,000
  for (const char* picture : {"first.png", "second.png"}) EXPECT_GT(ColoursIn(picture), FarFromBlank) << picture;
}

TEST_F(ProgramTest, CommandsStayOutOfTheGameThatOnePlays) {
  ASSERT_TRUE(Plays("--do noguide --do quit"));
  EXPECT_FALSE(std::filesystem::exists(ownGame));
  ASSERT_TRUE(Plays("--seconds 3"));
  EXPECT_TRUE(std::filesystem::exists(ownGame));
}

TEST_F(ProgramTest, PlaysEachSceneOfTheDocumentation) {
  for (const auto& scene : std::filesystem::directory_iterator("docs/scenes"))
    EXPECT_TRUE(Plays("--headless --script '" + absolute(scene.path()).string() + "' --do quit")) << scene.path();
}

} // namespace
} // namespace ember
