#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

// Reading and writing files and folders. Nothing here throws: the results tell what has failed.

std::optional<std::string> readFile(const std::filesystem::path& file);

// Writes a file, so that it holds either all of the old text or all of the new one, even if the program is killed.
// Missing folders are made. If writing fails, the log says why.
enum class Readers { Anybody, Owner };
bool writeFile(const std::filesystem::path& file, std::string_view text, Readers readers = Readers::Anybody);

// The path of `name` in `folder`, for names that come from outside. Nothing if the name is empty or absolute, has a
// step "." or "..", or leads out of the folder by a link.
std::optional<std::filesystem::path> pathInside(const std::filesystem::path& folder, std::string_view name);

std::vector<std::string> namesIn(const std::filesystem::path& folder);  // sorted; none when there is no such folder
bool makeFolder(const std::filesystem::path& folder);                   // with those above it; true when it exists
// Why nothing can be written in the folder, which is made if it is missing. No error when all is well.
std::error_code whyUnwritable(const std::filesystem::path& folder);
bool removeAll(const std::filesystem::path& path);  // a file or a whole folder; true when it is gone

// A file's date, in seconds since 1970: when it was last written, unless setDate gave it another one.
std::optional<int64_t> dateOf(const std::filesystem::path& file);
void setDate(const std::filesystem::path& file, int64_t time);
