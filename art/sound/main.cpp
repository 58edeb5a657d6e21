// Makes the game's music and sounds from their recipes.
//   sounds OUT           writes what is missing or older than the recipes
//   sounds --check OUT   then listens to everything there and names the faults
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <functional>
#include <mutex>
#include <set>
#include <thread>

#include "Check.h"
#include "Recipes.h"

namespace fs = std::filesystem;

namespace {
// When this program or a score was last changed. Every sound file gets this as its own time, and is made anew when the
// two differ.
fs::file_time_type recipeTime() {
  fs::file_time_type newest = fs::last_write_time("/proc/self/exe");
  for (const auto& score : fs::directory_iterator(SCORES)) newest = std::max(newest, score.last_write_time());
  return newest;
}

// Gives the work to all processor cores. `work` returns what went wrong, or an empty text. True if all went well.
bool forAll(const std::vector<Recipe>& list, const char* doing, const std::function<std::string(const Recipe&)>& work) {
  auto start = std::chrono::steady_clock::now();
  const bool watched = ::isatty(STDOUT_FILENO);
  std::atomic<size_t> next{0};
  std::mutex speech;
  size_t done = 0, failed = 0;
  auto help = [&] {
    for (size_t i; (i = next++) < list.size();) {
      std::string fault;
      try {
        fault = work(list[i]);
      } catch (const std::exception& e) {
        fault = e.what();
      }
      std::lock_guard lock(speech);
      ++done;
      if (!fault.empty())
        ++failed, std::fprintf(stderr, "%s%s: %s\n", watched ? "\r" : "", list[i].file.c_str(), fault.c_str());
      if (watched) std::printf("\r%s sound %zu of %zu", doing, done, list.size()), std::fflush(stdout);
    }
  };
  std::vector<std::thread> team;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) team.emplace_back(help);
  for (std::thread& t : team) t.join();
  double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  std::printf("%s%s %zu sounds took %.0f s\n", watched ? "\r" : "", doing, list.size(), seconds);
  return !failed;
}

bool makeAll(const fs::path& out) {
  const fs::path folder = out / "Resources/sound";
  fs::create_directories(folder);
  // Another run of this program may be at work in the folder. The lock ends with the program.
  ::flock(::open(folder.c_str(), O_RDONLY | O_DIRECTORY), LOCK_EX);

  // Removes the sounds that no recipe makes any more, and what a killed run has left.
  std::set<fs::path> wanted;
  for (const Recipe& r : recipes()) wanted.insert(out / r.file);
  for (const auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.is_regular_file() && !wanted.count(entry.path())) fs::remove(entry);

  std::vector<Recipe> stale = recipes();
  const fs::file_time_type time = recipeTime();
  std::erase_if(stale, [&](const Recipe& r) {
    std::error_code missing;
    return fs::last_write_time(out / r.file, missing) == time;
  });
  return stale.empty() || forAll(stale, "making", [&](const Recipe& r) {
           shuffle(unsigned(std::hash<std::string>{}(r.file)));
           fs::create_directories((out / r.file).parent_path());
           // How loud a short sound must be is only known once its silent end is cut off. Until then it is made 6 dB
           // quieter, so that it keeps its peaks.
           r.make(r.take).loudness(r.loudness - 6).trim().loudness(r.loudness).save(out / r.file);
           fs::last_write_time(out / r.file, time);
           return std::string();
         });
}

bool checkAll(const fs::path& out) {
  return forAll(recipes(), "hearing", [&](const Recipe& r) { return faultsOf(Sound::load(out / r.file), r.loudness); });
}
}  // namespace

int main(int count, char** words) try {
  std::vector<std::string> args(words + 1, words + count);
  bool checks = !args.empty() && args[0] == "--check";
  if (args.size() == 1u + checks && (checks || args[0][0] != '-'))
    return makeAll(args.back()) && (!checks || checkAll(args.back())) ? 0 : 1;
  std::fprintf(stderr, "usage: sounds [--check] OUT\n");
  return 2;
} catch (const std::exception& e) {
  std::fprintf(stderr, "%s\n", e.what());
  return 1;
}
