#include "base/cipher.hpp"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <array>
#include <limits>
#include <memory>
#include <stdexcept>

#include "base/digest.hpp"

// A sealed file: signature, nonce, key check, the encrypted bytes, tag.
namespace {

constexpr std::size_t keySize = 16;
constexpr std::string_view signature = "Kaldora sealed 1";
constexpr std::size_t nonceSize = 12;
constexpr std::size_t checkSize = 8;
constexpr std::size_t headSize = signature.size() + nonceSize + checkSize;
constexpr std::size_t tagSize = 16;
constexpr std::size_t largest = std::numeric_limits<int>::max();

// Changing a phrase or its positions locks out every file that was written under the old key.
constexpr std::string_view SQL_CODE = "ChuHe-HanJie-0203";
constexpr std::string_view SQL_INFO_CODE = "ShanHe-BiaoLi-TuJi-1";
using Positions = std::array<int, keySize>;
constexpr Positions savePositions{3, 28, 11, 36, 19, 6, 31, 14, 39, 22, 9, 34, 17, 0, 25, 12};
constexpr Positions referencePositions{37, 4, 21, 10, 33, 16, 1, 26, 7, 30, 13, 38, 23, 2, 29, 18};

std::string keyFrom(std::string_view phrase, const Positions& positions) {
  const std::string digest = sha1(phrase);
  std::string key;
  for (const int position : positions) key += digest[position];
  return key;
}

const unsigned char* bytesOf(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* writable(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string_view nonceOf(std::string_view head) { return head.substr(signature.size(), nonceSize); }

std::string headFor(std::string_view nonce, std::string_view key) {
  std::string check(EVP_MAX_MD_SIZE, 0);
  HMAC(EVP_sha256(), key.data(), keySize, bytesOf(nonce), nonce.size(), writable(check), nullptr);
  return std::string(signature).append(nonce).append(check, 0, checkSize);
}

enum Direction { decrypt, encrypt };

// Encrypting writes the tag, decrypting checks it. The head is covered by it too.
std::optional<std::string> crypt(Direction direction, std::string_view key, std::string_view head,
                                 std::string_view input, std::string& tag) {
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> owner(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  EVP_CIPHER_CTX* cipher = owner.get();
  std::string output(input.size(), 0);
  int written = 0;
  const bool done =
      cipher && input.size() <= largest &&
      EVP_CipherInit_ex(cipher, EVP_aes_128_gcm(), nullptr, bytesOf(key), bytesOf(nonceOf(head)), direction) > 0 &&
      EVP_CipherUpdate(cipher, nullptr, &written, bytesOf(head), headSize) > 0 &&
      EVP_CipherUpdate(cipher, writable(output), &written, bytesOf(input), static_cast<int>(input.size())) > 0 &&
      (direction == encrypt || EVP_CIPHER_CTX_ctrl(cipher, EVP_CTRL_GCM_SET_TAG, tagSize, tag.data()) > 0) &&
      EVP_CipherFinal_ex(cipher, writable(output) + output.size(), &written) > 0 &&
      (direction == decrypt || EVP_CIPHER_CTX_ctrl(cipher, EVP_CTRL_GCM_GET_TAG, tagSize, tag.data()) > 0);
  if (!done) return {};
  return output;
}

}  // namespace

std::string getMemberInfoCode() { return keyFrom(SQL_INFO_CODE, referencePositions); }

std::string getMemberSecretCode(std::string_view memberSerial) {
  return memberSerial.empty() ? "" : keyFrom(std::string(SQL_CODE).append(memberSerial), savePositions);
}

std::string seal(std::string_view plain, std::string_view key) {
  if (key.size() != keySize) throw std::invalid_argument("a key has 16 bytes");
  std::string nonce(nonceSize, 0);
  if (RAND_bytes(writable(nonce), nonceSize) != 1) throw std::runtime_error("no random bytes to encrypt with");
  const std::string head = headFor(nonce, key);
  std::string tag(tagSize, 0);
  const auto encrypted = crypt(encrypt, key, head, plain, tag);
  if (!encrypted) throw std::runtime_error("encrypting failed");
  return head + *encrypted + tag;
}

bool isSealed(std::string_view bytes) { return bytes.size() >= headSize && bytes.starts_with(signature); }

bool isSealedUnder(std::string_view bytes, std::string_view key) {
  return key.size() == keySize && isSealed(bytes) && bytes.starts_with(headFor(nonceOf(bytes), key));
}

std::optional<std::string> unseal(std::string_view bytes, std::string_view key) {
  if (bytes.size() < headSize + tagSize || !isSealedUnder(bytes, key)) return {};
  std::string tag(bytes.substr(bytes.size() - tagSize));
  return crypt(decrypt, key, bytes.substr(0, headSize), bytes.substr(headSize, bytes.size() - headSize - tagSize), tag);
}
