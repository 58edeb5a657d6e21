// The folders that hold pictures, layouts, tables, sounds and effects. A file is looked for in each folder, the one
// added last first, so that a language's own pictures and downloaded packages come before what the client ships with.
#pragma once
#include <set>
#include <string>
#include <string_view>
#include <vector>

class Assets {
 public:
  // Adds a folder. If `within` is given, as for a downloaded package, the folder is only searched for names that begin
  // with `within`, so it can replace no other files.
  void addFolder(const std::string& folder, const std::string& within = "");
  void removeFolder(const std::string& folder);
  // The file's path; empty when there is none, or when the name would leave the folders.
  std::string find(std::string_view name) const;
  // The names of the files that lie in `folder`, taken from all the asset folders together.
  std::set<std::string> namesIn(std::string_view folder) const;
  std::vector<std::string> findAll(std::string_view ending) const;  // all files whose names end so, in subfolders, too

 private:
  struct Folder {
    std::string path, within;
  };
  std::vector<Folder> folders_;  // in the order in which find() searches them
};

Assets& assets();
