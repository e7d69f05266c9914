/*
 * Builds archives with libzip in a temporary folder, unpacks them and compares the files and the
 * order in which the hooks were called. The hooks may refuse an entry, hear of each one unpacked
 * and are told the result last. Other tests cover entries that point out of the folder, wrong
 * passwords, cut archives, the use of memory, and packing a folder.
 */
#include "engine/core/log.h"
#include "engine/core/temporary_folder.h"
#include "engine/platform/device.h"
#include "engine/platform/zip.h"
#include <sstream>
#include <zip.h>

namespace ember {
namespace {

using testing::ElementsAre;

struct Hooks : UnZip {
  std::string refused;
  std::vector<std::string> story;
  // Returning false skips this entry alone; the unpacking goes on and can still succeed.
  bool OnPreUnzip(const std::string& entry) override { return entry != refused; }
  void OnPostUnzip(const std::string& entry) override { story.push_back(entry); }
  void OnFinished(bool result) override { story.push_back(result ? "good" : "bad"); }
};

struct ZipTest : testing::Test {
  TemporaryFolder folder;
  // Both paths are built from `folder`, which must therefore be declared first. Nothing creates
  // "deep/out" beforehand, so unpacking has to.
  Path archive = folder.path / "a.zip", out = folder.path / "deep/out";
  Hooks hooks;

  // A null text makes a folder entry. libzip doesn't copy the texts and reads them in zip_close,
  // so they must live until then, as literals do.
  void Make(std::initializer_list<std::pair<const char*, const char*>> entries, const char* password = nullptr) {
    // Truncating lets a test call Make again without keeping the entries of the archive before.
    zip_t* zip = zip_open(archive.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (auto [name, text] : entries) {
      if (!text) {
        zip_dir_add(zip, name, 0);
        continue;
      }
      const auto place = zip_file_add(zip, name, zip_source_buffer(zip, text, strlen(text), 0), 0);
      if (password) zip_file_set_encryption(zip, zip_uint64_t(place), ZIP_EM_AES_256, password);
    }
    ASSERT_EQ(zip_close(zip), 0);
  }
};

TEST_F(ZipTest, UnpacksEntriesInOrderWithAVoiceInEach) {
  Make({{"maps", nullptr}, {"maps/b.txt", "bee"}, {"no.txt", "no"}, {"a.txt", "ay"}});
  hooks.refused = "no.txt";
  EXPECT_TRUE(UnZip::UnzipFile(archive, out, "", &hooks));
  // Neither the folder "maps" nor the refused entry is reported as unpacked.
  EXPECT_THAT(hooks.story, ElementsAre("maps/b.txt", "a.txt", "good"));
  EXPECT_EQ(ReadFile(out / "maps/b.txt"), "bee");
  EXPECT_FALSE(ReadFile(out / "no.txt"));
}

// Some programs write folders the other way round.
TEST_F(ZipTest, AFolderMayEndInABackslash) {
  // The first entry is added as an empty file, so nothing but the backslash at the end of its name
  // marks it as a folder.
  Make({{"maps\\", ""}, {"maps\\b.txt", "bee"}});
  EXPECT_TRUE(UnZip::UnzipFile(archive, out));
  EXPECT_EQ(ReadFile(out / "maps/b.txt"), "bee");
}

TEST_F(ZipTest, ALargeEntryNeedsLittleMemory) {
  constexpr int64_t Large = 96 << 20;
  const Path zeros = folder.path / "zeros";
  WriteFile(zeros, "");
  std::filesystem::resize_file(zeros, Large);
  zip_t* zip = zip_open(archive.c_str(), ZIP_CREATE, nullptr);
  zip_file_add(zip, "zeros", zip_source_file(zip, zeros.c_str(), 0, -1), 0);
  ASSERT_EQ(zip_close(zip), 0);
  // Read after packing, so that the memory used for it is not counted. Unpacking 96 MiB may then
  // add less than 48.
  const int64_t before = MostMemory();
  EXPECT_TRUE(UnZip::UnzipFile(archive, out));
  EXPECT_LT(MostMemory() - before, Large / 2);
  EXPECT_EQ(std::filesystem::file_size(out / "zeros"), Large);
}

TEST_F(ZipTest, NoEntryIsTakenForAnothersTemporaryFile) {
  // The first two names are ones that unpacking "a.txt" might pick for its unfinished file. As
  // they come earlier, they would be overwritten or moved away.
  Make({{"a.txt.new", "first"}, {"a.txt.new0", "second"}, {"a.txt", "third"}});
  EXPECT_TRUE(UnZip::UnzipFile(archive, out));
  EXPECT_EQ(ReadFile(out / "a.txt.new"), "first");
  EXPECT_EQ(ReadFile(out / "a.txt.new0"), "second");
  EXPECT_EQ(ReadFile(out / "a.txt"), "third");
}

TEST_F(ZipTest, NothingLeavesTheFolder) {
  for (const char* name : {"../x", "a/../../x", "..\\x", "/x"}) {
    Make({{name, "evil"}, {"later.txt", "never"}});
    hooks.story.clear();
    EXPECT_FALSE(UnZip::UnzipFile(archive, out, "", &hooks)) << name;
    // The bad name comes first and ends the whole unpacking: no entry is reported, and "later.txt"
    // is not written although its own name is harmless.
    EXPECT_THAT(hooks.story, ElementsAre("bad"));
    EXPECT_FALSE(ReadFile(out / "../x") || ReadFile("/x") || ReadFile(out / "later.txt"));
  }
}

TEST_F(ZipTest, PasswordsAndDamage) {
  Make({{"a.txt", "secret"}}, "lamp");
  EXPECT_FALSE(UnZip::UnzipFile(archive, out, "dark", &hooks));
  EXPECT_TRUE(UnZip::UnzipFile(archive, out, "lamp", &hooks));
  const std::string bytes = *ReadFile(archive);
  // A zip keeps its directory at the end, so the first half alone lacks it.
  std::istringstream cut(bytes.substr(0, bytes.size() / 2));
  EXPECT_FALSE(UnZip::UnzipFile(cut, out, "lamp", &hooks));
  EXPECT_FALSE(UnZip::UnzipFile(std::span<const char>(), out, "", &hooks));
  // In order: the wrong password, the right one with its entry, the cut archive and the empty one.
  EXPECT_THAT(hooks.story, ElementsAre("bad", "a.txt", "good", "bad", "bad"));
}

TEST_F(ZipTest, PacksTheFilesOfAllFoldersByTheirNames) {
  WriteFile(folder.path / "in/one/a.txt", "1");
  WriteFile(folder.path / "in/two/a.txt", "2");
  WriteFile(folder.path / "in/z.txt", "");
  ASSERT_TRUE(Zip::ZipFile(folder.path / "in", archive));
  EXPECT_TRUE(UnZip::UnzipFile(archive, out, "", &hooks));
  // Entries carry the file name without its folder, so both files become "a.txt". The one from
  // "two" comes later and overwrites the first.
  EXPECT_THAT(hooks.story, ElementsAre("a.txt", "a.txt", "z.txt", "good"));
  EXPECT_EQ(ReadFile(out / "a.txt"), "2");
  EXPECT_FALSE(Zip::ZipFile(folder.path / "none", archive));
}

} // namespace
} // namespace ember
