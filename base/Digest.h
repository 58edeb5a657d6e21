#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Digests in lower-case hexadecimal digits. A file that cannot be read has none.
std::string md5(std::string_view text);
std::string sha256(std::string_view text);
std::optional<std::string> sha256OfFile(const std::filesystem::path& file);

// A text of 32 hexadecimal digits that nobody can guess and nobody else has.
std::string randomToken();
