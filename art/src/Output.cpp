/*
 * Lets a recipe draw into a workshop folder of its own, then moves its files into place under a
 * ledger. An Output only collects: its methods write below the workshop and remember each name.
 * OutputFolder::fill() runs the drawing without the lock and takes it to note and move the files,
 * so that the two maps and the ledger change together. Rows wait as single files until tidy()
 * joins them, so tidy() comes after the last fill().
 */
#include "Output.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <functional>
#include <numeric>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {
const char* const kUnfinished = "-";  // stands in the ledger for a digest while its files are moved into the folder
const char* const kRows = "rows";

std::string slurp(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

void write(const fs::path& file, const std::string& content) {
  std::ofstream out(file, std::ios::binary);
  out << content;
  // A failed open shows here too, as the stream then stays in its failed state.
  if (!out.flush()) throw std::runtime_error("cannot write " + file.string());
}
}  // namespace

fs::path Output::fresh(const std::string& name) {
  fs::path file = workshop_ / name;
  fs::create_directories(file.parent_path());
  files_.push_back(name);
  return file;
}

void Output::picture(const std::string& name, const Canvas& c) { c.save(fresh(name).string()); }

void Output::text(const std::string& name, const std::string& content) { write(fresh(name), content); }

// The key becomes a file name here, and tidy() reads it back with stoi, so it must be a whole
// number.
void Output::row(const std::string& table, const std::string& key, const std::string& json) {
  text(std::string(kRows) + "/" + table + "/" + key, json);
}

void Output::sheet(const std::string& name, const std::vector<std::pair<std::string, Canvas>>& frames) {
  const int gap = 2, widest = 2048;  // a gap, so that no frame shines into its neighbour when scaled
  const int highest = 700;           // no higher, as the game hands a picture to the graphics card within one frame
  struct Place {
    size_t page;
    int x, y;
  };
  struct Page {
    int w = 1, h = 1;
  };
  std::vector<size_t> order(frames.size());  // the highest first, so that rows have few gaps
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return frames[i].second.h(); });
  std::vector<Place> places(frames.size());
  // One page of 1 by 1 is there from the start, so even an empty list of frames yields a picture.
  std::vector<Page> pages(1);
  int x = 0, y = 0;
  for (const size_t i : order) {
    const Canvas& c = frames[i].second;
    // `x &&` and `y &&` let a frame that is too wide or too high stand alone at the edge instead
    // of moving on for ever. With frames of 1000 by 300, the second lies at x = 1002, the third
    // would end at 3004 and opens a row at y = 302, and the fifth would end at 904 and opens a new
    // page.
    if (x && x + c.w() > widest) x = 0, y = pages.back().h + gap;
    if (y && y + c.h() > highest) x = y = 0, pages.emplace_back();
    places[i] = {pages.size() - 1, x, y};
    pages.back() = {std::max(pages.back().w, x + c.w()), std::max(pages.back().h, y + c.h())};
    x += c.w() + gap;
  }
  std::vector<Canvas> drawn;
  for (const Page& page : pages) drawn.emplace_back(page.w, page.h);
  const auto fileOf = [&](size_t page) { return name + (page ? "." + std::to_string(page + 1) : "") + ".png"; };
  std::ostringstream list;
  for (size_t i = 0; i < frames.size(); ++i) {
    const auto& [frame, c] = frames[i];
    const auto [page, left, top] = places[i];
    drawn[page].paste(c, float(left), float(top));
    list << (i ? ",\n" : "") << "  \"" << frame << "\": [" << left << ", " << top << ", " << c.w() << ", " << c.h()
         << (page ? ", \"" + fs::path(fileOf(page)).filename().string() + "\"]" : "]");
  }
  for (size_t page = 0; page < drawn.size(); ++page) picture(fileOf(page), drawn[page]);
  text(name + ".sheet",
       "{\"picture\": \"" + fs::path(name).filename().string() + ".png\", \"frames\": {\n" + list.str() + "\n}}\n");
}

OutputFolder::OutputFolder(const fs::path& folder) : folder_(folder) {
  fs::create_directories(folder);
  // The lock must be held before the workshop is removed, which might otherwise belong to a run
  // still drawing.
  handle_ = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY);
  ::flock(handle_, LOCK_EX);
  fs::remove_all(folder_ / "workshop");  // what a killed run left behind
  std::ifstream in(folder_ / "ledger");
  for (std::string line; std::getline(in, line);) {
    std::istringstream words(line);
    std::string digest, file;
    words >> digest;
    // Later lines win, both for a digest and for a file. If the last line that names a file begins
    // with kUnfinished, maker_ gives that mark, and holds() is false for the digest that made the
    // file before.
    auto& files = makes_[digest];
    files.clear();
    while (words >> file) files.push_back(file), maker_[file] = digest;
  }
}

OutputFolder::~OutputFolder() {
  std::error_code ignored;
  fs::remove_all(folder_ / "workshop", ignored);
  ::close(handle_);
}

// A file that another digest has since overwritten counts as lost. at() can't fail, as makes_ and
// maker_ are filled together.
bool OutputFolder::holds(const std::string& digest) const {
  auto made = makes_.find(digest);
  if (made == makes_.end()) return false;
  for (const std::string& file : made->second)
    if (maker_.at(file) != digest || ::access((folder_ / file).c_str(), F_OK) != 0) return false;
  return true;
}

// The line is written out when the stream closes at the end, thus before fill() moves a file.
// Blanks part the names, so a name must hold none.
void OutputFolder::note(const std::string& digest, const std::vector<std::string>& files) {
  std::ofstream ledger(folder_ / "ledger", std::ios::app);
  ledger << digest;
  for (const std::string& file : files) ledger << ' ' << file, maker_[file] = digest;
  ledger << '\n';
  makes_[digest] = files;
}

void OutputFolder::fill(const std::string& digest, const std::function<void(Output&)>& draw) {
  fs::path workshop;
  {
    std::lock_guard guard(lock_);
    workshop = folder_ / "workshop" / std::to_string(next_++);
  }
  Output output(workshop);
  draw(output);
  std::lock_guard guard(lock_);
  note(kUnfinished, output.files_);  // if killed among the moves, the next run knows these files and makes them anew
  for (const std::string& file : output.files_) {
    fs::create_directories((folder_ / file).parent_path());
    fs::rename(workshop / file, folder_ / file);
  }
  note(digest, output.files_);
}

void OutputFolder::tidy(const std::set<std::string>& wanted) {
  std::ostringstream ledger;
  for (const auto& [file, digest] : maker_)
    if (!wanted.count(digest)) fs::remove(folder_ / file);
  for (const auto& [digest, files] : makes_) {
    if (!wanted.count(digest)) continue;
    ledger << digest;
    for (const std::string& file : files) ledger << ' ' << file;
    ledger << '\n';
  }
  // A missing file reads as empty, so empty content makes no new file. Otherwise the rename swaps
  // the finished text in at one stroke.
  auto renew = [&](const fs::path& file, const std::string& content) {
    if (slurp(file) == content) return;
    fs::create_directories(file.parent_path());
    fs::path unfinished = file.string() + ".new";
    write(unfinished, content);
    fs::rename(unfinished, file);
  };
  renew(folder_ / "ledger", ledger.str());
  if (!fs::exists(folder_ / kRows)) return;
  for (const auto& table : fs::directory_iterator(folder_ / kRows)) {
    // Keys are numbers here, so that row 2 comes before row 10.
    std::map<int, std::string> rows;
    for (const auto& row : fs::directory_iterator(table)) rows[std::stoi(row.path().filename())] = slurp(row.path());
    std::string json;
    for (const auto& [key, row] : rows)
      json += (json.empty() ? "" : ",\n") + ("\"" + std::to_string(key) + "\": " + row);
    renew(folder_ / "data" / (table.path().filename().string() + ".json"), "{\n" + json + "\n}\n");
  }
}
