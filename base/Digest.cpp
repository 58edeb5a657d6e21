/*
 * Turns texts, files and passwords into hexadecimal digests with OpenSSL, and seals JSON records.
 * Texts and files pass through a Digest, which takes its input in parts; passwords go through
 * PBKDF2 instead. withDigest() and isWhole() share the markers around the digest and must agree on
 * which bytes it covers.
 */
#include "base/Digest.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <fstream>
#include <memory>
#include <span>
#include <stdexcept>

namespace {
std::string hexadecimal(std::span<const unsigned char> bytes) {
  std::string text;
  for (const unsigned char byte : bytes) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

class Digest {
 public:
  explicit Digest(const EVP_MD* kind) {
    if (!EVP_DigestInit_ex(context_.get(), kind, nullptr)) throw std::logic_error("this digest is not available");
  }
  void add(std::string_view text) { EVP_DigestUpdate(context_.get(), text.data(), text.size()); }
  // Ends the calculation: call it once, after the last add().
  std::string text() {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    EVP_DigestFinal_ex(context_.get(), bytes, &size);
    return hexadecimal({bytes, size});
  }

 private:
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context_{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

std::string digestOf(const EVP_MD* kind, std::string_view text) {
  Digest digest(kind);
  digest.add(text);
  return digest.text();
}
}  // namespace

std::string md5(std::string_view text) { return digestOf(EVP_md5(), text); }
std::string sha256(std::string_view text) { return digestOf(EVP_sha256(), text); }

std::optional<std::string> sha256OfFile(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  Digest digest(EVP_sha256());
  std::string part(64 * 1024, 0);
  while (file.read(part.data(), part.size()), file.gcount() > 0) digest.add({part.data(), size_t(file.gcount())});
  // A failed open or read ends the loop too; the end-of-file flag tells that everything was read.
  if (!file.eof()) return std::nullopt;
  return digest.text();
}

std::string passwordDigest(std::string_view password, std::string_view salt) {
  // Digests already kept depend on this number: with another one, the same password no longer
  // matches.
  constexpr int kRounds = 600'000;
  unsigned char bytes[32];
  if (PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), reinterpret_cast<const unsigned char*>(salt.data()),
                        int(salt.size()), kRounds, EVP_sha256(), sizeof bytes, bytes) != 1)
    throw std::runtime_error("this password has no digest");
  return hexadecimal(bytes);
}

namespace {
constexpr std::string_view kBefore = R"({"digest":")", kAfter = R"(",)";
}

std::string withDigest(const std::string& json) {
  // An empty record has no field to follow the comma in kAfter, so it stays without a digest.
  if (json == "{}") return json;
  const std::string rest = json.substr(1);  // all behind the opening brace
  return std::string(kBefore) + sha256(rest) + std::string(kAfter) + rest;
}

bool isWhole(const std::string& text) {
  // Hexadecimal digits hold no quote, so the first kAfter ends the digest. In
  // {"digest":"...","a":1} the hashed rest is "a":1} with its closing brace, as in withDigest().
  const size_t end = text.find(kAfter);
  return !text.starts_with(kBefore) ||
         (end != text.npos && text.substr(kBefore.size(), end - kBefore.size()) == sha256(text.substr(end + 2)));
}

std::string randomToken() {
  unsigned char bytes[16];
  if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("the machine gives no random numbers");
  return hexadecimal(bytes);
}
