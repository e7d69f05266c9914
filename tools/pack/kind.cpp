#include "tools/pack/kind.h"
#include "engine/core/files.h"
#include "tools/pack/tree.h"
#include <map>

namespace ember::pack {
namespace {

std::map<std::string, Kind, std::less<>>& Kinds() {
  static std::map<std::string, Kind, std::less<>> kinds;
  return kinds;
}

} // namespace

bool Register(std::string_view extension, Function pack, std::string_view code,
              std::vector<std::string_view> alsoUses) {
  const Path root = SOURCE_FOLDER, file = root / code.substr(code.rfind("tools/pack/")), folder = file.parent_path();
  std::vector<Path> files = {file};
  std::error_code none;
  if (folder.filename() != "pack")
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) files.push_back(entry.path());
  for (auto used : alsoUses) files.push_back(root / used);
  std::sort(files.begin(), files.end());
  uint64_t digest = 0;
  for (const Path& one : files)
    if (!std::filesystem::is_directory(one, none)) digest = digest * 31 + Digest(ReadFile(one).value_or(""));
  if (!Kinds().emplace(extension, Kind{pack, digest}).second)
    std::fprintf(stderr, "Two kinds of sources end in %s.\n", std::string(extension).c_str());
  return true;
}

const Kind* FindKind(std::string_view extension) {
  const auto found = Kinds().find(extension);
  return found == Kinds().end() ? nullptr : &found->second;
}

// ---- jobs ----

Job::Job(const Tree& tree, size_t source) : tree_(tree), source_(source) {
  const Source& mine = tree.sources[source];
  file = mine.file;
  archive = mine.archive;
  name = mine.name;
}
const std::string& Job::Text() const { return tree_.sources[source_].text; }

const std::string* Job::Read(std::string_view address, std::string_view extension, std::string* path) {
  const std::string key = AddressKey(address, extension);
  const Source* found = tree_.Find(key);
  inputs_.emplace_back(key, tree_.DigestOf(key));
  if (found && path) *path = found->file;
  return found ? &found->text : nullptr;
}

std::vector<const Source*> Job::All(std::string_view archive) {
  const std::string key = Lower(archive) + "/*";
  inputs_.emplace_back(key, tree_.DigestOf(key));
  return tree_.All(archive);
}

void Job::AddTo(std::string archive, std::string name, std::string bytes) {
  assets_.push_back({std::move(archive), std::move(name), std::move(bytes)});
}
void Job::Add(std::string name, std::string key, std::function<std::string()> make) {
  assets_.push_back({archive, std::move(name), "", std::to_string(Digest(key)), std::move(make)});
}
void Job::Needs(std::string_view address) {
  if (std::find(needs_.begin(), needs_.end(), address) == needs_.end()) needs_.emplace_back(address);
}
void Job::ErrorIn(std::string_view where, int line, std::string what) {
  mistakes_.push_back({std::string(where), line, std::move(what)});
}

} // namespace ember::pack
