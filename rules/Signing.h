// How the servers know that a login comes from one of our own builds: it is signed with the key of the build's edition.
// The keys only enter these digests; they are never sent, shown or logged.
#pragma once
#include <array>
#include <string>
#include <string_view>

#include "base/Digest.h"

namespace Signing {

inline constexpr int APP_ID = 2001;  // of this client at the account platform
inline constexpr std::string_view APP_KEY = "sFOwyYQR5q";

struct Edition {
  std::string_view product, key;
};
inline constexpr std::array kEditions = {
    Edition{"lumo", "jNMGh2jewU8VHyDS2znUmLYaYHfakq5rslHJaiVudOU"},
    Edition{"oversea", "ksMhv5tXCWQpuDT94Hiu9o0yGDCloeFVNKrA18KgqZwi4"},
    Edition{"oversea-test", "ksMhv5tXCWQpuDT94Hiu9o0yGDCloeFVNKrA18KgqZwi4"},
    Edition{"sea", "k18exJjAESRYaUTOBo00iaieS8VxkSz96PuiRNSQeNI5T"},
    Edition{"sea-test", "DuDnX27rhnhOi4sCBjtjdMlzuXKPLDmGnABn9lUc6C7Y"},
    Edition{"", "GtC5DKNgd8H93ojRaWI5TN1eiVtcgpY0eZPtUGIF32y"},  // all other products
};
constexpr std::string_view keyFor(std::string_view product) {
  for (const Edition& edition : kEditions)
    if (edition.product == product || edition.product.empty()) return edition.key;
  return {};
}

inline std::string accountSignature(const std::string& uid, std::string_view key, const std::string& token) {
  return md5(uid + std::string(key) + token);
}
inline std::string deviceSignature(const std::string& device, std::string_view key) {
  return accountSignature(device, key, device);
}
// The password of a visitor, a player without an account of his own. The account platform knows him by his device.
inline std::string visitorPassword(const std::string& device) {
  return md5(device + std::to_string(APP_ID) + std::string(APP_KEY));
}

}  // namespace Signing
