// Records as compact bytes: numbers take seven bits a byte, texts begin with their length.
#pragma once
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>

namespace ember {

class ByteWriter {
public:
  std::string bytes;
  void Raw(const void* data, size_t size) { bytes.append(static_cast<const char*>(data), size); }
  void Byte(int value) { bytes += char(value); }
  void Number(uint64_t value) {
    for (; value >= 0x80; value >>= 7) bytes += char(value | 0x80);
    bytes += char(value);
  }
  // Small numbers of either sign take little room.
  void Whole(int64_t value) { Number(uint64_t(value) << 1 ^ uint64_t(value >> 63)); }
  void Text(std::string_view text) {
    Number(text.size());
    bytes += text;
  }
};

struct DamagedBytes : std::runtime_error {
  DamagedBytes() : std::runtime_error("the data is damaged") {}
};

// Throws DamagedBytes when there is less than it should read.
class ByteReader {
public:
  explicit ByteReader(std::string_view bytes = {}) : left_(bytes) {}
  size_t Left() const { return left_.size(); }
  std::string_view Take(size_t size) {
    if (size > left_.size()) throw DamagedBytes();
    const std::string_view taken = left_.substr(0, size);
    left_.remove_prefix(size);
    return taken;
  }
  void Raw(void* to, size_t size) { std::memcpy(to, Take(size).data(), size); }
  uint8_t Byte() { return uint8_t(Take(1)[0]); }
  uint64_t Number() {
    uint64_t value = 0;
    for (int shift = 0; shift < 64; shift += 7) {
      const uint8_t byte = Byte();
      value |= uint64_t(byte & 0x7f) << shift;
      if (byte < 0x80) return value;
    }
    throw DamagedBytes();
  }
  int64_t Whole() {
    const uint64_t value = Number();
    return int64_t(value >> 1) ^ -int64_t(value & 1);
  }
  // Of things that follow: each takes at least a byte.
  size_t Count() {
    const uint64_t count = Number();
    if (count > left_.size()) throw DamagedBytes();
    return size_t(count);
  }
  size_t Below(size_t end) {
    const uint64_t number = Number();
    if (number >= end) throw DamagedBytes();
    return size_t(number);
  }
  std::string_view Text() { return Take(Count()); }

private:
  std::string_view left_;
};

} // namespace ember
