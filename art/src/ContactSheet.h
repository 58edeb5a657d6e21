// Drawn pictures side by side on grey pages, each with its name, to judge them together.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

// Takes the pictures whose name holds one of the parts (all if there are none); writes PAGES-1.png, PAGES-2.png ...
// Returns how many pages there are.
int contactSheet(const std::filesystem::path& drawn, const std::vector<std::string>& parts, const std::string& pages);
