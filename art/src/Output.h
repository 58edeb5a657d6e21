// The folder of drawn things. A file appears in it whole or not at all, and a ledger remembers which recipe made it,
// so that a run draws only what is missing or changed, and takes away what no recipe makes any more.
#pragma once
#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "drawing/Canvas.h"

// Everything that one recipe draws, under the names by which the game asks for it.
class Output {
 public:
  void picture(const std::string& name, const Canvas& c);
  void text(const std::string& name, const std::string& content);
  // Joins pictures to NAME.png, and if they are many to NAME.2.png and so on; NAME.sheet tells where each lies.
  void sheet(const std::string& name, const std::vector<std::pair<std::string, Canvas>>& frames);
  // A row of the table data/TABLE.json, which many recipes fill together.
  void row(const std::string& table, const std::string& key, const std::string& json);

 private:
  friend class OutputFolder;
  explicit Output(std::filesystem::path workshop) : workshop_(std::move(workshop)) {}
  std::filesystem::path fresh(const std::string& name);
  std::filesystem::path workshop_;
  std::vector<std::string> files_;
};

class OutputFolder {
 public:
  explicit OutputFolder(const std::filesystem::path& folder);  // waits while another run works in it
  ~OutputFolder();
  bool holds(const std::string& digest) const;  // a recipe of this digest was drawn, and nothing of it is missing

  // May be called by many threads. `draw` fills the output, whose files are then moved into the folder.
  void fill(const std::string& digest, const std::function<void(Output&)>& draw);

  // Ends a run: removes the files of recipes whose digests aren't `wanted`, and joins the rows to tables.
  void tidy(const std::set<std::string>& wanted);

 private:
  void note(const std::string& digest, const std::vector<std::string>& files);
  std::filesystem::path folder_;
  std::map<std::string, std::string> maker_;               // file -> digest of the recipe that made it
  std::map<std::string, std::vector<std::string>> makes_;  // digest -> files
  std::mutex lock_;
  int handle_ = -1, next_ = 0;
};
