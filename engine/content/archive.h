// An archive of assets: an ordinary zip behind some leading bytes.
#pragma once
#include "engine/content/scrambler.h"
#include "engine/core/files.h"
#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

struct zip;

namespace ember {

class Archive {
public:
  // Null when it isn't there or isn't an archive. Say `leading` only for archives from elsewhere.
  static std::unique_ptr<Archive> Open(const Path& file, int leading = ScramblerKey);
  ~Archive();
  Archive(const Archive&) = delete;

  // The whole entry; nothing when there is none or it is damaged.
  std::optional<std::string> Read(std::string_view name) const;
  bool Has(std::string_view name) const { return places_.contains(std::string(name)); }
  // In the order of the archive.
  const std::vector<std::string>& Names() const { return names_; }

private:
  Archive(zip* open, const std::function<zip*()>& reopen);
  mutable zip* zip_;
  mutable int reader_; // the process; a copy of it must not move the other's place in the file
  std::function<zip*()> reopen_;
  std::vector<std::string> names_;
  std::unordered_map<std::string, int> places_;
};

} // namespace ember
