/*
 * Keeps named texts in one file that is encrypted as a whole. The constructor settles which key to
 * use by trying those it finds on the stored file, and fills `entries_` from what opens. After
 * that, reading touches only memory, while each write seals all entries anew and passes them to
 * the file writer. A sealed text is the nonce, then the tag, then the encrypted JSON, and both
 * directions must keep to that order.
 */
#include "engine/net/Secrets.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <optional>
#include <stdexcept>
#include <vector>

#include "base/Files.h"
#include "base/Log.h"

namespace {
constexpr size_t keySize = 32, nonceSize = 12, tagSize = 16;

unsigned char* bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* bytes(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string randomBytes(size_t count) {
  std::string text(count, 0);
  // Going on without real randomness would give a key or nonce that can be guessed, so a failure
  // throws.
  if (RAND_bytes(bytes(text), int(count)) != 1) throw std::runtime_error("the device gives no random numbers");
  return text;
}

// Encrypts or decrypts a text with AES-256-GCM. If anyone has changed an encrypted text, there is no result.
enum Direction { Decrypt, Encrypt };
std::optional<std::string> turn(Direction direction, const std::string& key, const std::string& nonce, std::string& tag,
                                const std::string& text) {
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                               EVP_CIPHER_CTX_free);
  std::string result(text.size(), 0);
  int size = 0;
  // The order matters: a tag to compare with must be set before the final step, which does the
  // comparing, and a new tag exists only after it. GCM doesn't pad, so the result is as long as
  // the text.
  const bool isTurned =
      EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(nonce), direction) &&
      (direction == Encrypt || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag.data())) &&
      EVP_CipherUpdate(cipher.get(), bytes(result), &size, bytes(text), int(text.size())) &&
      EVP_CipherFinal_ex(cipher.get(), bytes(result) + size, &size) &&
      (direction == Decrypt || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagSize, tag.data()));
  if (!isTurned) return std::nullopt;
  return result;
}

std::optional<Value> opened(const std::string& sealed, const std::string& key) {
  // The first 28 bytes are nonce and tag. A sealed "{}" has 30: 0 to 11 are the nonce, 12 to 27
  // the tag, and the last two the text.
  if (sealed.size() <= nonceSize + tagSize) return std::nullopt;
  std::string tag = sealed.substr(nonceSize, tagSize);
  const auto text = turn(Decrypt, key, sealed.substr(0, nonceSize), tag, sealed.substr(nonceSize + tagSize));
  return text ? Value::parse(*text) : std::nullopt;
}
}  // namespace

Secrets::Secrets(const std::filesystem::path& folder) : file_(folder / "secrets") {
  const std::filesystem::path keyFile = folder / "secrets.key";
  std::vector<std::string> keys;
  for (const auto& file : {keyFile, copyOf(keyFile)})
    if (const auto key = readFile(file); key && key->size() == keySize) keys.push_back(*key);
  key_ = keys.empty() ? randomBytes(keySize) : keys.front();

  // A damaged key looks like any other. The right one is that which opens what is kept.
  const Kept found = readKept(folder / "secrets", [&](const std::string& sealed) {
    for (const std::string& key : keys)
      if (const auto entries = opened(sealed, key)) return key_ = key, entries_ = *entries, true;
    return false;
  });
  if (found == Kept::OnlyInCopy) save();  // writes the damaged file anew, or damage to the copy would lose all
  // Nothing is written if both files already hold the chosen key. If one is missing, has another
  // length or holds another key, the list differs and the key is written anew.
  if (keys != std::vector(2, key_) && !writeKept(keyFile, key_))
    logWarning("the protected storage cannot keep its key: what it holds is lost with this run");
}

std::string Secrets::read(std::string_view key) const { return entries_[key].text(); }

void Secrets::write(std::string_view key, std::string_view secret) {
  entries_[key] = secret;
  save();
}

void Secrets::save() {
  const std::string nonce = randomBytes(nonceSize);  // never the same twice, or the key would give itself away
  std::string tag(tagSize, 0);
  // `turn` fills in the tag before the parts are joined. If encryption fails, the file isn't
  // touched.
  if (const auto text = turn(Encrypt, key_, nonce, tag, entries_.json())) file_.write(nonce + tag + *text);
}
