#include "tools/pack/write_archive.h"
#include "engine/content/scrambler.h"
#include <mutex>
#include <stdexcept>
#include <zip.h>

namespace ember::pack {
namespace {

// What gains nothing from being packed once more, or must be read fast.
bool Stored(std::string_view name) {
  return name.ends_with(".ogg") || name.ends_with(".otf") || name.ends_with(".ttf");
}

// The library sets itself up in the first call without a lock; a second thread could then be told "read-only archive".
zip_t* Open(zip_source_t* source, int flags) {
  static std::mutex opening;
  std::lock_guard lock(opening);
  return zip_open_from_source(source, flags, nullptr);
}

} // namespace

void WriteArchive(const Path& file, const std::vector<Asset*>& assets) {
  const auto check = [&](bool good) {
    if (!good) throw std::runtime_error("can't write " + file.string());
  };
  zip_t* old = nullptr;
  if (zip_source_t* source = zip_source_file_create(file.c_str(), ScramblerKey, 0, nullptr))
    if (old = Open(source, ZIP_RDONLY); !old) zip_source_free(source);

  zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, nullptr);
  zip_source_keep(target);
  zip_t* made = Open(target, ZIP_CREATE | ZIP_TRUNCATE);
  check(made);
  for (const Asset* asset : assets) {
    zip_source_t* from = nullptr;
    if (asset->kept) {
      const auto place = old ? zip_name_locate(old, asset->name.c_str(), ZIP_FL_ENC_RAW) : -1;
      if (place >= 0) from = zip_source_zip(made, old, zip_uint64_t(place), 0, 0, -1);
    } else from = zip_source_buffer(made, asset->bytes.data(), asset->bytes.size(), 0);
    check(from);
    const auto place = zip_file_add(made, asset->name.c_str(), from, ZIP_FL_ENC_UTF_8);
    check(place >= 0);
    if (Stored(asset->name)) zip_set_file_compression(made, zip_uint64_t(place), ZIP_CM_STORE, 0);
    zip_file_set_mtime(made, zip_uint64_t(place), 315532800, 0); // equal content gives equal archives
  }
  check(zip_close(made) == 0);

  zip_stat_t about;
  check(zip_source_stat(target, &about) == 0 && zip_source_open(target) == 0);
  std::string bytes(size_t(ScramblerKey) + about.size, '\0');
  check(zip_source_read(target, bytes.data() + ScramblerKey, about.size) == zip_int64_t(about.size));
  zip_source_close(target);
  zip_source_free(target);
  if (old) zip_discard(old);
  check(WriteFile(file, bytes));
}

} // namespace ember::pack
