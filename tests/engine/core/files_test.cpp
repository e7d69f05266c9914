/*
 * Checks that a file is replaced whole or not at all, and that settings can be read anew from disk
 * right after they are set.
 */
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/core/settings.h"
#include "engine/core/temporary_folder.h"
#include "tests/full_disk.h"

namespace ember {
namespace {

TEST(Files, AFailedWriteKeepsTheOldFile) {
  TemporaryFolder folder;
  // The folder "new" does not exist yet, so WriteFile has to make it.
  const Path file = folder.path / "new/save.data";
  const std::string large(300'000, 'x');
  EXPECT_FALSE(ReadFile(file));
  EXPECT_TRUE(WriteFile(file, large));
  EXPECT_EQ(ReadFile(file), large);
  EXPECT_TRUE(WriteFile(file, "short"));
  EXPECT_EQ(ReadFile(file), "short");

  EXPECT_FALSE(WriteFile("/dev/full/save.data", "no folder there"));
  {
    // The shortage lasts as long as this object, hence the block: the last write finds room again.
    const FullDisk full(1000);
    EXPECT_FALSE(WriteFile(file, large));
  }
  EXPECT_EQ(ReadFile(file), "short");
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(file.parent_path()), {}), 1) << "no half file stays";
  EXPECT_TRUE(WriteFile(file, "room again"));
}

TEST(Settings, AreOnDiskAtOnce) {
  TemporaryFolder folder;
  // The equals sign, backslashes and line break would each upset a plain key=value line if they
  // were not escaped.
  settings::SetText("a=b\\", "two\nlines = \\n");
  settings::SetBool("on", true);
  settings::SetInt("odd", 2);
  settings::SetFloat("volume", 0.1f);
  settings::SetInt("gone", 1);
  settings::Remove("gone");

  const Path saved = folder.path / "settings.txt", copy = folder.path / "other/settings.txt";
  std::filesystem::create_directory(copy.parent_path());
  std::filesystem::copy_file(saved, copy);
  // Reading from a copy in another folder shows that the values come from the file and not from
  // memory.
  SetPersistentFolder(copy.parent_path()); // read anew
  EXPECT_EQ(settings::GetText("a=b\\"), "two\nlines = \\n");
  EXPECT_TRUE(settings::GetBool("on"));
  EXPECT_FALSE(settings::GetBool("odd", true)); // only 1 is true
  EXPECT_TRUE(settings::GetBool("missing", true));
  EXPECT_EQ(settings::GetFloat("volume"), 0.1f);
  EXPECT_EQ(settings::GetInt("gone", 7), 7);
}

} // namespace
} // namespace ember
