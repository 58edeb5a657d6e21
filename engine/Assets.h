// The folders that hold pictures, layouts, tables, sounds and effects. A name is looked for in each, the folder added
// last first, so that a language's own pictures and downloaded packages come before what the client ships with.
#pragma once
#include <set>
#include <string>
#include <string_view>
#include <vector>

class Assets {
 public:
  // A downloaded package is searched only for names that begin with `within`, and so replaces nothing else.
  void addFolder(const std::string& folder, const std::string& within = "");
  void removeFolder(const std::string& folder);
  // The file's path; empty when there is none, or when the name would leave the folders.
  std::string find(std::string_view name) const;
  // The names of the files in `folder`, whichever of the folders they come from.
  std::set<std::string> namesIn(std::string_view folder) const;
  std::vector<std::string> findAll(std::string_view ending) const;  // the paths of all such files, however deep

 private:
  struct Folder {
    std::string path, within;
  };
  std::vector<Folder> folders_;  // in the order in which they are asked
};

Assets& assets();
