/*
 * Computes MD5 digests and encrypts or decrypts with AES, both through OpenSSL. The two AES
 * methods share one function that differs only in a flag, and the digest of a file is that of its
 * whole content, read into memory first. A refusal by the library becomes an exception.
 */
#include "engine/platform/digest.h"
#include "engine/core/log.h"
#include <openssl/evp.h>

namespace ember {
namespace {

std::string Aes(std::string_view bytes, std::string_view key, bool encrypt) {
  const EVP_CIPHER* cipher = key.size() == 16   ? EVP_aes_128_ecb()
                             : key.size() == 24 ? EVP_aes_192_ecb()
                             : key.size() == 32 ? EVP_aes_256_ecb()
                                                : nullptr;
  // Before anything is set up, as the cipher follows from the key's length alone.
  if (!cipher) throw std::invalid_argument("a key has 16, 24 or 32 bytes");
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                EVP_CIPHER_CTX_free);
  const auto at = [](auto& text) { return reinterpret_cast<unsigned char*>(const_cast<char*>(text.data())); };
  // Padding adds 1 to 16 bytes when encrypting, and the library may want a spare block when
  // decrypting.
  std::string result(bytes.size() + 32, '\0');
  int length = 0, rest = 0;
  // This mode takes no initialization vector, hence the second nullptr. Padding is on by default,
  // so when decrypting the last call fails if the length is no multiple of 16 or the padding is
  // wrong.
  if (!EVP_CipherInit_ex(context.get(), cipher, nullptr, at(key), nullptr, encrypt) ||
      !EVP_CipherUpdate(context.get(), at(result), &length, at(bytes), int(bytes.size())) ||
      !EVP_CipherFinal_ex(context.get(), at(result) + length, &rest))
    throw std::runtime_error("these bytes don't belong to this key");
  // Cuts the spare room off: 20 bytes to encrypt give 16 from the update and 16 from the end, 32
  // in all.
  result.resize(size_t(length + rest));
  return result;
}

} // namespace

std::string EncryptHelp::GetMD5Hash(const Path& filePath) {
  const auto content = ReadFile(filePath);
  if (content) return GetMD5HashFromString(*content);
  // Says that the file whose MD5 is wanted doesn't exist.
  LogError("想要获取的MD5文件不存在！");
  return "";
}

std::string EncryptHelp::GetMD5HashFromString(std::string_view contens) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(contens.data(), contens.size(), digest, &size, EVP_md5(), nullptr))
    throw std::runtime_error("this system refuses MD5");
  std::string text;
  for (unsigned i = 0; i < size; ++i) {
    // The upper half comes first: 0xA7 gives "a7".
    text += "0123456789abcdef"[digest[i] >> 4];
    text += "0123456789abcdef"[digest[i] & 15];
  }
  return text;
}

std::string EncryptHelp::AES_Encrypt(std::string_view array, std::string_view key) { return Aes(array, key, true); }
std::string EncryptHelp::AES_Decrypt(std::string_view array, std::string_view key) { return Aes(array, key, false); }

} // namespace ember
