#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

// Files and folders. Nothing here throws: what fails says so in its result.

std::optional<std::string> readFile(const std::filesystem::path& file);

// Whenever the program is killed, the file holds either all of the old text or all of the new one.
// Missing folders on the way are made. Why a write failed stands in the log.
enum class Readers { Anybody, Owner };
bool writeFile(const std::filesystem::path& file, std::string_view text, Readers readers = Readers::Anybody);

// The path of `name` in `folder`, for names that come from outside. Nothing when it is empty or absolute or leads out
// of the folder, be it by ".." or by a link.
std::optional<std::filesystem::path> pathInside(const std::filesystem::path& folder, std::string_view name);

std::vector<std::string> namesIn(const std::filesystem::path& folder);  // sorted; none when there is no such folder
bool makeFolder(const std::filesystem::path& folder);                   // with those above it; true when it exists
// Makes the folder and tries to write there. No error when all is well.
std::error_code whyUnwritable(const std::filesystem::path& folder);
bool removeAll(const std::filesystem::path& path);  // a file or a whole folder; true when it is gone

// The date that a file bears, in seconds since 1970: when it was written, unless it was given another one.
std::optional<int64_t> dateOf(const std::filesystem::path& file);
void setDate(const std::filesystem::path& file, int64_t time);
