// Sheets that show how pictures have changed: before, after, and the whole picture with the changed places marked.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

// A name stands for the picture in both folders; one of them may lack it. Writes PAGES-1.png, PAGES-2.png ...
// Returns how many pages there are.
int changeSheets(const std::filesystem::path& before, const std::filesystem::path& after,
                 const std::vector<std::string>& names, const std::string& pages);
