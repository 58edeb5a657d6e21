#include "engine/net/Secrets.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <optional>
#include <stdexcept>

#include "base/Log.h"

namespace {
constexpr size_t keySize = 32, nonceSize = 12, tagSize = 16;

unsigned char* bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* bytes(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string randomBytes(size_t count) {
  std::string text(count, 0);
  if (RAND_bytes(bytes(text), int(count)) != 1) throw std::runtime_error("the device gives no random numbers");
  return text;
}

// This device's key; a new one when there is none.
std::string keyIn(const std::filesystem::path& file) {
  std::string key;
  const auto take = [&key](const std::string& text) { return (key = text).size() == keySize; };
  const Kept found = readKept(file, take);
  if (found == Kept::Whole) return key;
  if (found != Kept::OnlyInCopy) key = randomBytes(keySize);
  if (!writeKept(file, key))
    logWarning("the protected storage cannot keep its key: what it holds is lost with this run");
  return key;
}

// AES-256-GCM, which also notices when anyone has changed the text: then there is no result.
enum Direction { Decrypt, Encrypt };
std::optional<std::string> turn(Direction direction, const std::string& key, const std::string& nonce, std::string& tag,
                                const std::string& text) {
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                               EVP_CIPHER_CTX_free);
  std::string result(text.size(), 0);
  int size = 0;
  const bool isTurned =
      EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(nonce), direction) &&
      (direction == Encrypt || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag.data())) &&
      EVP_CipherUpdate(cipher.get(), bytes(result), &size, bytes(text), int(text.size())) &&
      EVP_CipherFinal_ex(cipher.get(), bytes(result) + size, &size) &&
      (direction == Decrypt || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagSize, tag.data()));
  if (!isTurned) return std::nullopt;
  return result;
}
}  // namespace

Secrets::Secrets(const std::filesystem::path& folder) : key_(keyIn(folder / "secrets.key")), file_(folder / "secrets") {
  readKept(folder / "secrets", [this](const std::string& sealed) {
    if (sealed.size() <= nonceSize + tagSize) return false;
    std::string tag = sealed.substr(nonceSize, tagSize);
    const auto text = turn(Decrypt, key_, sealed.substr(0, nonceSize), tag, sealed.substr(nonceSize + tagSize));
    if (text) entries_ = Value::parse(*text).value_or(Value());
    return entries_.exists();
  });
}

std::string Secrets::read(std::string_view key) const { return entries_[key].text(); }

void Secrets::write(std::string_view key, std::string_view secret) {
  entries_[key] = secret;
  save();
}

void Secrets::save() {
  const std::string nonce = randomBytes(nonceSize);  // never the same twice, or the key would give itself away
  std::string tag(tagSize, 0);
  if (const auto text = turn(Encrypt, key_, nonce, tag, entries_.json())) file_.write(nonce + tag + *text);
}
