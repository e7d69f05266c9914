/*
 * Unpacks zip archives through libzip and packs files with a small writer of its own. The ways to
 * unpack all end in the one that takes bytes, which turns exceptions into a log line and false,
 * and then tells the hooks the result. Packing a folder first lists its files, then goes the way
 * of a given list: the archive grows in memory and is written in one go at the end.
 */
#include "engine/platform/zip.h"
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/core/new_file.h"
#include <istream>
#include <iterator>
#include <memory>
#include <stdexcept>
#include <zip.h>

namespace ember {
namespace {

// Owns the open archive, also when an exception passes. It is discarded rather than closed because
// nothing in it was changed.
struct Archive {
  zip_t* zip = nullptr;
  ~Archive() {
    if (zip) zip_discard(zip);
  }
  // Throws the library's own words when something didn't work.
  template <class Result> Result Check(Result result) {
    // The library reports failure as null where it returns pointers, and as a negative number
    // elsewhere.
    if constexpr (std::is_pointer_v<Result>) {
      if (!result) throw std::runtime_error(zip_strerror(zip));
    } else if (result < 0) throw std::runtime_error(zip_strerror(zip));
    return result;
  }
};

// Where an entry belongs. Names come from outside and must stay below the folder.
Path Place(const Path& folder, std::string name) {
  // Backslashes become slashes first, so that the parts are told apart on every platform: "a\..\b"
  // is then seen to hold "..". Whole parts are compared, so "a..b" is allowed.
  std::replace(name.begin(), name.end(), '\\', '/');
  const Path path(name);
  bool leaves = path.is_absolute() || name.find('\0') != name.npos;
  for (const Path& part : path) leaves |= part == "..";
  if (leaves) throw std::runtime_error("the entry " + name + " leads out of the folder");
  return folder / path;
}

// In blocks: a small archive may hold more than fits into memory.
void WriteEntry(Archive& archive, zip_uint64_t entry, const Path& place) {
  // The entry is closed on every way out, and before the archive, which belongs to the caller.
  const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(archive.Check(zip_fopen_index(archive.zip, entry, 0)),
                                                               zip_fclose);
  NewFile made(place);
  char block[16 * 1024];
  zip_int64_t size = 0;
  do {
    size = zip_fread(file.get(), block, sizeof(block));
    // Must come before the size is used: a negative one, cast to size_t, would be huge.
    if (size < 0) throw std::runtime_error(zip_file_strerror(file.get()));
  } while (size > 0 && made.Write({block, size_t(size)}));
  if (!made.Finish()) throw std::runtime_error("can't write " + place.string());
}

void Unpack(std::span<const char> bytes, const Path& folder, const std::string& password, UnZip& hooks) {
  zip_error_t error;
  zip_error_init(&error);
  // The bytes aren't copied, so they must outlive the archive. Once it opens, the archive owns the
  // source; if opening fails, the source is still ours to free.
  zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &error);
  Archive archive{source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr};
  if (!archive.zip) {
    if (source) zip_source_free(source);
    throw std::runtime_error(zip_error_strerror(&error));
  }
  if (!password.empty()) archive.Check(zip_set_default_password(archive.zip, password.c_str()));
  std::filesystem::create_directories(folder);
  const auto count = zip_uint64_t(zip_get_num_entries(archive.zip, 0));
  for (zip_uint64_t i = 0; i < count; ++i) {
    const std::string name = archive.Check(zip_get_name(archive.zip, i, 0));
    // The hook sees the name as it stands in the archive, before Place checks it. An entry that it
    // declines can therefore not end the unpacking, whatever its name.
    if (name.empty() || !hooks.OnPreUnzip(name)) continue;
    const Path place = Place(folder, name);
    if (name.back() == '/' || name.back() == '\\') {
      std::filesystem::create_directories(place);
      continue;
    }
    WriteEntry(archive, i, place);
    hooks.OnPostUnzip(name);
  }
}

uint32_t Crc(std::string_view bytes) {
  uint32_t crc = ~0u;
  for (const char byte : bytes) {
    // The cast matters where char is signed: a byte from 0x80 up would otherwise flip the upper 24
    // bits as well. No bytes at all give 0, and "123456789" gives 0xCBF43926.
    crc ^= uint8_t(byte);
    for (int bit = 0; bit < 8; ++bit) crc = crc >> 1 ^ (crc & 1 ? 0xEDB88320u : 0);
  }
  return ~crc;
}

// Written by hand because the library refuses two entries of one name, which files of several folders may have.
class StoredZip {
public:
  void Add(const std::string& name, std::string_view bytes) {
    const DateTime now = DeviceDate();
    // Two seconds are the smallest step, as only five bits are left for them: 13:45:30 becomes
    // 26624 + 1440 + 15 = 28079.
    const int time = now.Hour() << 11 | now.Minute() << 5 | now.SecondOfMinute() / 2;
    const int date = (now.Year() - 1980) << 9 | now.Month() << 5 | now.Day();
    constexpr int version = 20, utf8 = 1 << 11, stored = 0, extra = 0;
    // Where this entry's header will begin. Taken before anything is appended, for the list at the
    // end points there.
    const size_t at = files_.size();
    const uint32_t crc = Crc(bytes);
    // The header before the file and its record in the list share these fields in the same order.
    // The size stands there twice, packed and unpacked, which are equal for stored bytes.
    const auto facts = [&](std::string& out) {
      Put(out, {version, utf8, stored, time, date});
      PutLong(out, {crc, bytes.size(), bytes.size()});
      Put(out, {int(name.size()), extra});
    };
    files_ += "PK\3\4";
    facts(files_);
    (files_ += name) += bytes;
    list_ += "PK\1\2";
    Put(list_, {version});
    facts(list_);
    Put(list_, {0, 0, 0}); // comment, disk, inner attributes
    PutLong(list_, {0, at});
    list_ += name;
    ++count_;
    // Sizes and offsets have 32 bits in this format and the count has 16; beyond that, Put and
    // PutLong would silently drop the upper bits.
    if (files_.size() + list_.size() > 0xFFFFFFFF || count_ > 0xFFFF) throw std::runtime_error("too much for one zip");
  }
  std::string Finish() {
    std::string end = "PK\5\6";
    Put(end, {0, 0, count_, count_});
    PutLong(end, {list_.size(), files_.size()});
    Put(end, {0});
    return files_ + list_ + end;
  }

private:
  static void Put(std::string& out, std::initializer_list<int> values) {
    // Lowest byte first, whatever the processor's order: 20 becomes the bytes 20, 0.
    for (int value : values) (out += char(value)) += char(value >> 8);
  }
  static void PutLong(std::string& out, std::initializer_list<size_t> values) {
    for (size_t value : values)
      for (int shift = 0; shift < 32; shift += 8) out += char(value >> shift);
  }
  std::string files_, list_;
  int count_ = 0;
};

// Sorted, so that the same files always give the same archive.
void FilesBelow(const Path& folder, std::vector<Path>& files) {
  std::vector<Path> here;
  for (auto& entry : std::filesystem::directory_iterator(folder)) here.push_back(entry.path());
  std::sort(here.begin(), here.end());
  for (const Path& path : here) {
    // Folders get no entry themselves, so an empty one leaves no trace in the archive.
    if (std::filesystem::is_directory(path)) FilesBelow(path, files);
    else files.push_back(path);
  }
}

} // namespace

bool UnZip::UnzipFile(std::span<const char> _fileBytes, const Path& _outputPath, const std::string& _password,
                      UnZip* _unzipCallback) {
  UnZip none;
  UnZip& hooks = _unzipCallback ? *_unzipCallback : none;
  // Empty bytes or an empty path give false without a log line, yet the hooks still hear of it.
  bool result = !_fileBytes.empty() && !_outputPath.empty();
  if (result) try {
      Unpack(_fileBytes, _outputPath, _password, hooks);
    } catch (const std::exception& error) {
      LogError(std::string("[ZipUtility.UnzipFile]: ") + error.what());
      result = false;
    }
  // Outside the try: what this hook throws reaches the caller, while a std::exception from the
  // other hooks counts as a failed unpacking.
  hooks.OnFinished(result);
  return result;
}

bool UnZip::UnzipFile(const Path& _filePathName, const Path& _outputPath, const std::string& _password,
                      UnZip* _unzipCallback) {
  const auto bytes = ReadFile(_filePathName);
  if (!bytes && !_filePathName.empty()) LogError("[ZipUtility.UnzipFile]: can't read " + _filePathName.string());
  // A file that can't be read goes on as empty bytes, so that OnFinished is still called, with
  // false. The temporary string lives until the call returns, which the span relies on.
  return UnzipFile(std::span<const char>(bytes.value_or("")), _outputPath, _password, _unzipCallback);
}

bool UnZip::UnzipFile(std::istream& _inputStream, const Path& _outputPath, const std::string& _password,
                      UnZip* _unzipCallback) {
  const std::string bytes{std::istreambuf_iterator<char>(_inputStream), {}};
  return UnzipFile(std::span<const char>(bytes), _outputPath, _password, _unzipCallback);
}

void UnZipCallBack::OnFinished(bool _result) {
  LogError("解压完成");
  if (completeAction) completeAction(_result);
}

bool Zip::ZipFile(const Path& strFile, const Path& staticFile) {
  std::vector<Path> files;
  try {
    FilesBelow(strFile, files);
  } catch (const std::exception& error) {
    LogError(std::string("压缩文件夹出错：") + error.what());
    return false;
  }
  return ZipFile(files, staticFile);
}

bool Zip::ZipFile(const std::vector<Path>& strFiles, const Path& strZip) {
  StoredZip zip;
  try {
    for (const Path& file : strFiles) {
      const auto bytes = ReadFile(file);
      // One unreadable file gives up the whole archive. Nothing has been written by then, so a
      // file already at strZip stays as it was.
      if (!bytes) throw std::runtime_error("can't read " + file.string());
      zip.Add(file.filename().string(), *bytes);
    }
  } catch (const std::exception& error) {
    LogError(std::string("压缩文件夹出错：") + error.what());
    return false;
  }
  return WriteFile(strZip, zip.Finish());
}

} // namespace ember
