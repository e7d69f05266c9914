// The authored files and their addresses; see content/README.md for where things lie.
#pragma once
#include "engine/core/files.h"
#include "engine/core/words.h"
#include "tools/pack/kind.h"
#include <functional>
#include <unordered_map>

namespace ember::pack {

struct Source {
  std::string file;      // "content/kit/toast.svg"
  std::string archive;   // "kit"
  std::string name;      // "toast"
  std::string extension; // ".svg"
  std::string text;
  uint64_t digest = 0;
  bool part = false; // its folder is packed as a whole
};

class Tree {
public:
  // Reads all that lies in the folder, in the order of the names.
  explicit Tree(const Path& folder);

  std::vector<Source> sources;
  const Source* Find(const std::string& key) const; // see AddressKey
  std::vector<const Source*> All(std::string_view archive) const;
  // Changes when the source changes, or any of the archive for "kit/*". 0 when there is none.
  uint64_t DigestOf(const std::string& key) const;

private:
  std::unordered_map<std::string, size_t> places_;
};

// "kit/toast" and ".svg" give "kit/toast.svg"; the archive part in lower case. "UITips" stands for "uitips/UITips".
std::string AddressKey(std::string_view address, std::string_view extension);
uint64_t Digest(std::string_view bytes);

// Calls work(0) to work(count - 1) on all cores.
void Parallel(size_t count, const std::function<void(size_t)>& work);

} // namespace ember::pack
