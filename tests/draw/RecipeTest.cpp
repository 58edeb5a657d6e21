/*
 * Checks how lines of text become recipes: how braces multiply a line, how like= borrows from
 * another recipe, and how faults are reported. The helper read() sends a text through a real
 * folder and readRecipes(), while tests of a single recipe build it directly from its line and a
 * place.
 */
#include "Recipe.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {
// Reads a folder whose only recipe file has this text. If the recipes have faults, they are put into `faults`.
std::vector<Recipe> read(const std::string& text, std::string* faults = nullptr) {
  fs::path folder = fs::temp_directory_path() / ("recipes" + std::to_string(::getpid()));
  fs::create_directories(folder);
  std::ofstream(folder / "some.recipes") << text;
  std::vector<Recipe> all;
  try {
    all = readRecipes(folder);
  } catch (const RecipeFault& fault) {
    // Without `faults` the caller expects none, so the exception goes on and fails the test.
    if (!faults) throw;
    *faults = fault.what();
  }
  fs::remove_all(folder);
  return all;
}

TEST(Recipe, RepeatsALineForEachValue) {
  std::vector<std::string> files;
  // The first braces change slowest. Equal braces move in step, so quality follows the file name
  // and there are 3 x 2 = 6 recipes, not 18. The leading zero of 08 is kept.
  for (const Recipe& r : read("{08-10}/{gun,shell}.png thing 80x80 quality={08-10}\n"))
    files.push_back(r.file + r.text("quality"));
  EXPECT_EQ(files, (std::vector<std::string>{"08/gun.png08", "08/shell.png08", "09/gun.png09", "09/shell.png09",
                                             "10/gun.png10", "10/shell.png10"}));
}

TEST(Recipe, TakesOverWhatAnotherSaysUnlessItSaysSoItself) {
  // b takes over what a says, and may stand before a.
  auto all = read("b tank like=a quality=5\na tank 6x3 quality=4 gun=\"long one\"\n");
  ASSERT_EQ(all.size(), 2u);
  // The recipe b keeps its own quality of 5 and gets the gun and the width of 6 from a. The order
  // of the lines remains, so b is all[0].
  EXPECT_EQ(all[0].whole("quality"), 5);
  EXPECT_EQ(all[0].text("gun"), "long one");
  EXPECT_EQ(all[0].w, 6);
}

TEST(Recipe, SpeaksTheLanguageOfTheCopy) {
  Recipe r("ok.png words 80x30 en=\"Go!\" cn=\"出发\"", "here");
  EXPECT_EQ(r.in("cn").words(), "出发");
  EXPECT_EQ(r.in("en").words(), "Go!");
}

TEST(Recipe, AllFaultsOfAFileAreToldTogetherWithTheirPlace) {
  struct Case {
    const char* line;
    const char* told;
  };
  const Case cases[] = {{"a.png size=5", "no family"},
                        {"b.png button 80by20", "80by20"},
                        {"c.png words 80x20 en=\"open", "closing quote"},
                        {"d.png words 80x20 en=Hello", "both en= and cn="},
                        {"e.png button 80x20 like=nobody", "nobody"},
                        {"f.png button 80x20", ""},
                        {"f.png button 90x20", "already drawn by some.recipes:6"}};
  std::string text, faults;
  for (const Case& c : cases) text += std::string(c.line) + "\n";
  read(text, &faults);
  int line = 0;
  for (const Case& c : cases) {
    ++line;
    if (!*c.told) continue;
    size_t at = faults.find("some.recipes:" + std::to_string(line) + ": ");
    ASSERT_NE(at, std::string::npos) << c.line;
    // Only the rest of this fault's own line is searched, so the words of another fault cannot
    // satisfy the check.
    EXPECT_NE(faults.substr(at, faults.find('\n', at) - at).find(c.told), std::string::npos) << faults;
  }
}

TEST(Recipe, WhatTheFamilyCannotReadIsAFault) {
  Recipe r("a.png button 80x20 colour=gren size=ten staet=pressed shape=round", "here");
  EXPECT_THROW(r.colour("colour", "red"), RecipeFault);
  EXPECT_THROW(r.number("size"), RecipeFault);
  EXPECT_THROW(r.choice("shape", {"square", "cut"}), RecipeFault);
  // The three values above count as read although reading them failed: once "staet" is read too,
  // the check passes.
  EXPECT_THROW(r.checkAllRead(), RecipeFault);  // "staet" is misspelt, so nothing has read it
  r.text("staet");
  EXPECT_NO_THROW(r.checkAllRead());
}
}  // namespace
