// What became of pictures, on sheets: each before, after, and whole with the places that changed.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

// The names count in both folders; a picture may be missing in one. Writes PAGES-1.png, PAGES-2.png ...
// Returns how many there are.
int changeSheets(const std::filesystem::path& before, const std::filesystem::path& after,
                 const std::vector<std::string>& names, const std::string& pages);
