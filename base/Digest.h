#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Digests in lower-case hexadecimal digits. A file that cannot be read has none.
std::string md5(std::string_view text);
std::string sha256(std::string_view text);
std::optional<std::string> sha256OfFile(const std::filesystem::path& file);
// The digest under which a password is kept. It takes about a tenth of a second, so that whoever finds it can try only
// a few words a second.
std::string passwordDigest(std::string_view password, std::string_view salt);

// withDigest() puts a field `digest` in front of a JSON record's other fields: the digest of all that follows it. By
// this isWhole() notices even a single changed bit. A record without the field counts as whole: it is older, or
// somebody has edited it and removed the digest.
std::string withDigest(const std::string& json);
bool isWhole(const std::string& text);

// A text of 32 hexadecimal digits that nobody can guess and nobody else has.
std::string randomToken();
