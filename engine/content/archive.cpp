#include "engine/content/archive.h"
#include <unistd.h>
#include <utility>
#include <zip.h>

namespace ember {

std::unique_ptr<Archive> Archive::Open(const Path& file, int leading) {
  const auto open = [=]() -> zip_t* {
    zip_source_t* source = zip_source_file_create(file.c_str(), zip_uint64_t(leading), 0, nullptr);
    if (!source) return nullptr;
    zip_t* zip = zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, nullptr);
    if (!zip) zip_source_free(source);
    return zip;
  };
  zip_t* zip = open();
  return zip ? std::unique_ptr<Archive>(new Archive(zip, open)) : nullptr;
}

Archive::Archive(zip* open, const std::function<zip*()>& reopen) : zip_(open), reader_(getpid()), reopen_(reopen) {
  const auto count = zip_get_num_entries(open, 0);
  names_.reserve(size_t(count));
  for (zip_int64_t i = 0; i < count; ++i) {
    const char* name = zip_get_name(open, zip_uint64_t(i), ZIP_FL_ENC_RAW);
    names_.emplace_back(name ? name : "");
    places_.emplace(names_.back(), int(i));
  }
}
Archive::~Archive() {
  if (zip_) zip_discard(zip_);
}

std::optional<std::string> Archive::Read(std::string_view name) const {
  const auto found = places_.find(std::string(name));
  if (found == places_.end()) return std::nullopt;
  if (std::exchange(reader_, getpid()) != getpid()) {
    zip_discard(zip_);
    zip_ = reopen_();
  }
  if (!zip_) return std::nullopt;
  zip_stat_t about;
  if (zip_stat_index(zip_, zip_uint64_t(found->second), 0, &about) != 0) return std::nullopt;
  zip_file_t* entry = zip_fopen_index(zip_, zip_uint64_t(found->second), 0);
  if (!entry) return std::nullopt;
  // Step by step: the size in a damaged directory may be anything.
  std::string bytes;
  bytes.reserve(std::min<size_t>(about.size, 1 << 26));
  bool whole = true;
  while (whole && bytes.size() < about.size) {
    const size_t before = bytes.size(), part = std::min<size_t>(about.size - before, 1 << 20);
    bytes.resize(before + part);
    whole = zip_fread(entry, bytes.data() + before, part) == zip_int64_t(part);
  }
  char beyond;
  whole = whole && zip_fread(entry, &beyond, 1) == 0; // only at its end it compares the checksum
  zip_fclose(entry);
  if (!whole) return std::nullopt;
  return bytes;
}

} // namespace ember
