// Draws the game's pictures from recipes.
//   art RECIPES OUT                     draws what is missing or changed
//   art --contact OUT PAGES [PART...]   puts the drawn pictures whose names hold a part side by side
//   art --changes BEFORE AFTER PAGES NAME...   shows what became of the pictures of these names between two folders
// The last two write PAGES-1.png, PAGES-2.png and so on.
#include <malloc.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <limits>
#include <thread>

#include "ChangeSheet.h"
#include "ContactSheet.h"
#include "Family.h"
#include "drawing/Emblem.h"
#include "drawing/Words.h"

namespace fs = std::filesystem;

namespace {
std::string digestOf(const std::string& text) {
  uint64_t h = 14695981039346656037u;
  for (unsigned char c : text) h = (h ^ c) * 1099511628211u;
  char digits[17];
  std::snprintf(digits, sizeof digits, "%016lx", h);
  return digits;
}

struct Task {
  Recipe recipe;
  const Family* family;
  std::string digest;
};

// Every recipe, with a digest of everything that decides how its pictures look.
std::vector<Task> readTasks(const fs::path& recipes) {
  std::ifstream in(recipes / "emblems.txt");
  const std::string emblems = digestOf({std::istreambuf_iterator<char>(in), {}});
  std::string faults;
  std::vector<Task> tasks;
  for (Recipe& recipe : readRecipes(recipes)) {
    const KnownFamily* known = findFamily(recipe.family);
    if (!known) {
      faults += (faults.empty() ? "" : "\n") + recipe.where + ": no family is called '" + recipe.family + "'";
      continue;
    }
    std::string digest = digestOf(recipe.line + known->program + emblems);
    tasks.push_back({std::move(recipe), &known->family, digest});
  }
  if (!faults.empty()) throw RecipeFault(faults);
  return tasks;
}

bool drawAll(const fs::path& recipes, const fs::path& folder) {
  std::vector<Task> tasks = readTasks(recipes);
  OutputFolder out(folder);
  std::set<std::string> wanted;
  for (const Task& t : tasks) wanted.insert(t.digest);
  std::erase_if(tasks, [&](const Task& t) { return out.holds(t.digest); });
  if (tasks.empty()) return out.tidy(wanted), true;

  // Pictures take much memory for a short while. Returning it to the system each time would cost a tenth of all work.
  mallopt(M_MMAP_THRESHOLD, 32 << 20), mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
  needFonts();
  readEmblems(recipes / "emblems.txt");
  // Slow recipes come first, so that no processor core is left with a long one at the end.
  auto weight = [](const Task& t) { return t.family->pictures ? 1e6 : double(t.recipe.w) * t.recipe.h; };
  std::stable_sort(tasks.begin(), tasks.end(), [&](auto& a, auto& b) { return weight(a) > weight(b); });
  auto start = std::chrono::steady_clock::now();
  const bool watched = ::isatty(STDOUT_FILENO);
  std::atomic<size_t> next{0}, failed{0};
  std::mutex speech;
  size_t done = 0;
  auto work = [&] {
    for (size_t i; (i = next++) < tasks.size();) {
      std::string fault;
      try {
        out.fill(tasks[i].digest, [&](Output& output) { tasks[i].family->draw(tasks[i].recipe, output); });
      } catch (const RecipeFault& e) {
        fault = e.what();
      } catch (const std::exception& e) {
        fault = tasks[i].recipe.where + ": " + tasks[i].recipe.file + ": " + e.what();
      }
      std::lock_guard lock(speech);
      ++done;
      if (!fault.empty()) ++failed, std::fprintf(stderr, "%s%s\n", watched ? "\r" : "", fault.c_str());
      if (watched) std::printf("\rdrawing %zu of %zu", done, tasks.size()), std::fflush(stdout);
    }
  };
  std::vector<std::thread> team;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) team.emplace_back(work);
  for (std::thread& t : team) t.join();
  if (!failed) out.tidy(wanted);
  double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  std::printf("%sdrew %zu recipes in %.0f s\n", watched ? "\r" : "", tasks.size() - failed, seconds);
  return !failed;
}
}  // namespace

int main(int count, char** words) try {
  std::vector<std::string> args(words + 1, words + count);
  if (args.size() >= 3 && args[0] == "--contact") {
    std::printf("%d pages\n", contactSheet(args[1], {args.begin() + 3, args.end()}, args[2]));
    return 0;
  }
  if (args.size() >= 5 && args[0] == "--changes") {
    std::printf("%d pages\n", changeSheets(args[1], args[2], {args.begin() + 4, args.end()}, args[3]));
    return 0;
  }
  if (args.size() == 2) return drawAll(args[0], args[1]) ? 0 : 1;
  std::fprintf(stderr,
               "usage: art RECIPES OUT\n       art --contact OUT PAGES [PART OF A NAME...]\n"
               "       art --changes BEFORE AFTER PAGES NAME...\n");
  return 2;
} catch (const std::exception& e) {
  std::fprintf(stderr, "%s\n", e.what());
  return 1;
}
