// Scrambled texts and digests.
#pragma once
#include "engine/content/scrambler.h"
#include "engine/core/files.h"

namespace ember {

struct EncryptHelp {
  static int GetKey() { return ScramblerKey; }
  // The same call scrambles and unscrambles.
  static void SimpleEncypt(std::string& targetData, int Key) { Scramble(targetData, Key); }
  static std::string GetSimpleEncyptString(std::string contens, int Key) {
    Scramble(contens, Key);
    return contens;
  }

  // MD5 as 32 lower-case digits. A missing file is logged and gives an empty text.
  static std::string GetMD5Hash(const Path& filePath);
  static std::string GetMD5HashFromString(std::string_view contens);

  // Blocks of 128 bits, each by itself; the key has 16, 24 or 32 bytes. Throws when the key or the bytes don't fit.
  static std::string AES_Encrypt(std::string_view array, std::string_view key);
  static std::string AES_Decrypt(std::string_view array, std::string_view key);
};

} // namespace ember
