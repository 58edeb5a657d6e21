#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Digests in lower-case hexadecimal digits. A file that cannot be read has none.
std::string md5(std::string_view text);
std::string sha256(std::string_view text);
std::optional<std::string> sha256OfFile(const std::filesystem::path& file);

// A JSON record's text whose first field, `digest`, is that of all the rest, so that even a single changed bit shows.
// A record without one counts as whole: it is older, or somebody has edited it and removed the digest.
std::string withDigest(const std::string& json);
bool isWhole(const std::string& text);

// A text of 32 hexadecimal digits that nobody can guess and nobody else has.
std::string randomToken();
