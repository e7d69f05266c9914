/*
 * Reads the two numbers of the version text and writes them as JSON in two places: PackVersion
 * adds them as an asset, and ArchiveList puts them before the digests of the archives. Both go
 * through Read, so they agree on the numbers. ArchiveList takes its digests from the .ab files
 * that lie in the folder at that moment, so call it once those are written.
 */
#include "tools/pack/version.h"
#include "engine/core/words.h"
#include "engine/platform/digest.h"
#include <map>

namespace ember::pack {
namespace {

struct Version {
  int version = 0, bundle = 0;
};

// A line that is refused changes nothing, so a number that is never given stays 0; of two good
// lines with the same word the later one counts.
Version Read(const std::string& text, const std::function<void(int line, std::string what)>& complain) {
  Version read;
  EachLine(text, [&](int line, const std::vector<std::string_view>& words) {
    const auto number = words.size() == 2 ? ReadNumber<int>(words[1]) : std::nullopt;
    if (number && words[0] == "version") read.version = *number;
    else if (number && words[0] == "bundle") read.bundle = *number;
    else complain(line + 1, "write \"version\" or \"bundle\", and a whole number");
  });
  return read;
}

void PackVersion(Job& job) {
  const Version read = Read(job.Text(), [&](int line, std::string what) { job.Error(line, std::move(what)); });
  job.Add("BuildInGameVersion", "{\"GameVersion\": " + std::to_string(read.version) + ", \"BundleVersion\": " +
                                    std::to_string(read.bundle) + ", \"AssetStageList\": [0]}");
}
PACKS(".version", PackVersion)

} // namespace

std::string ArchiveList(const Source& source, const Path& folder, const std::string& without) {
  const Version read = Read(source.text, [](int, const std::string&) {}); // its job has complained already
  // Sorted by name, as a folder is listed in no fixed order; the same archives then give the same
  // text.
  std::map<std::string, std::string> digests;
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (const Path& file = entry.path(); file.extension() == ".ab" && file.filename() != without)
      digests[file.filename().string()] = EncryptHelp::GetMD5Hash(file);
  std::string list = "{\"gameVersion\": {\"versionCode\": " + std::to_string(read.version) +
                     ", \"bundleCode\": " + std::to_string(read.bundle) + "}, \"allowUpdateList\": [], \"md5Dic\": {";
  // The first exchange gives "\n" and leaves ",\n" for the rest, so no comma comes before the
  // first entry or after the last.
  for (const char* comma = "\n"; auto& [name, digest] : digests)
    list += std::exchange(comma, ",\n") + ("\"" + name + "\": \"" + digest + "\"");
  return list + "}}\n";
}

} // namespace ember::pack
