#include "tools/pack/tree.h"
#include <atomic>
#include <mutex>
#include <thread>

namespace ember::pack {
namespace {

// In these folders every file is an archive of its own: the game asks for what is in them by its name alone.
constexpr std::string_view Shelves[] = {"scenes", "windows", "objects"};

} // namespace

Tree::Tree(const Path& folder) {
  std::vector<Path> files;
  for (auto it = std::filesystem::recursive_directory_iterator(folder); it != end(it); ++it) {
    const std::string name = it->path().filename();
    if (name[0] == '.') it.disable_recursion_pending();
    else if (it->is_regular_file() && name != "README.md") files.push_back(it->path());
  }
  std::sort(files.begin(), files.end());
  sources.resize(files.size());
  Parallel(files.size(), [&](size_t i) {
    Source& source = sources[i];
    const Path inside = files[i].lexically_relative(folder);
    source.file = "content/" + inside.string();
    source.extension = files[i].extension();
    source.archive = inside.begin()->string();
    if (std::find(std::begin(Shelves), std::end(Shelves), source.archive) != std::end(Shelves))
      source.archive = source.name = files[i].stem();
    else source.name = inside.lexically_relative(source.archive).replace_extension().string();
    source.text = ReadFile(files[i]).value_or("");
    source.digest = Digest(source.text);
  });
  for (size_t i = 0; i < files.size(); ++i) {
    const std::string folder = sources[i].archive;
    if (!FindKind(folder + "/")) continue;
    sources[i].part = true;
    if (i == 0 || sources[i - 1].archive != folder) {
      const uint64_t digest = DigestOf(Lower(folder) + "/*");
      sources.push_back({"content/" + folder, folder, "", folder + "/", "", digest});
    }
  }
  for (size_t i = 0; i < sources.size(); ++i)
    places_.emplace(AddressKey(sources[i].archive + "/" + sources[i].name, sources[i].extension), i);
}

const Source* Tree::Find(const std::string& key) const {
  const auto found = places_.find(key);
  return found == places_.end() ? nullptr : &sources[found->second];
}

std::vector<const Source*> Tree::All(std::string_view archive) const {
  std::vector<const Source*> all;
  for (const Source& source : sources)
    if (!source.name.empty() && Lower(source.archive) == Lower(archive)) all.push_back(&source);
  return all;
}

uint64_t Tree::DigestOf(const std::string& key) const {
  if (!key.ends_with("/*")) {
    const Source* found = Find(key);
    return found ? found->digest : 0;
  }
  uint64_t digest = 0;
  for (const Source* source : All(key.substr(0, key.size() - 2)))
    digest = digest * 31 + Digest(source->file) + source->digest;
  return digest;
}

std::string AddressKey(std::string_view address, std::string_view extension) {
  const size_t slash = address.find('/');
  std::string key = Lower(address.substr(0, slash)) + "/";
  key += slash == address.npos ? address : address.substr(slash + 1);
  return key += extension;
}

uint64_t Digest(std::string_view bytes) { return std::hash<std::string_view>()(bytes); }

void Parallel(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  std::exception_ptr failure;
  std::mutex guard;
  const auto run = [&] {
    try {
      for (size_t i; (i = next++) < count;) work(i);
    } catch (...) {
      std::lock_guard lock(guard);
      failure = std::current_exception();
    }
  };
  {
    std::vector<std::jthread> others;
    const size_t cores = std::max(1u, std::thread::hardware_concurrency());
    for (size_t i = 1; i < std::min(cores, count); ++i) others.emplace_back(run);
    run();
  }
  if (failure) std::rethrow_exception(failure);
}

} // namespace ember::pack
