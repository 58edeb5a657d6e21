// One line of a recipe file: what the game calls a picture, and how to draw it.
//   Resources/common/txt/chongzhi4.png  caption 200x44  en="RECHARGE" cn="充 值"
// That is its name, its family, its size, then what the family wants to know. A text with an English and a Chinese
// form makes one picture for each language. {1-6} or {gun,shell} repeats the line for each value; equal
// braces take the same value. like=NAME takes over whatever that recipe says and this one doesn't.
#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

// A fault in a recipe file; says where it stands.
struct RecipeFault : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Recipe {
 public:
  std::string file, family;
  int w = 0, h = 0;
  std::string where, line;  // the file and line it stands in, and all the text that says how it looks

  Recipe(const std::string& line, const std::string& where);

  // The value that the recipe gives under that name, or `other` if it gives none.
  std::string text(const std::string& name, const std::string& other = "") const;
  float number(const std::string& name, float other = 0) const;
  int whole(const std::string& name, int other = 0) const;
  uint32_t colour(const std::string& name, const std::string& other) const;  // by name, or as rrggbb
  // The value is one of `words`; returns its place among them, from 0 on.
  int choice(const std::string& name, const std::vector<std::string>& words, int other = 0) const;
  uint32_t seed() const;  // each picture has its own, unless the recipe chooses one
  bool has(const std::string& name) const;

  // The words on the picture: those of text=, or in a copy made by `in` those of its language.
  std::string words() const;
  bool speaks() const { return has("en"); }
  Recipe in(const std::string& language) const;

  void takeOver(const Recipe& other);

  [[noreturn]] void fault(const std::string& what) const;
  void checkAllRead() const;  // throws if the recipe holds a word that nothing has read: it is misspelt

 private:
  std::map<std::string, std::string> says_;
  std::string language_;
  mutable std::set<std::string> read_;
};

// The row of a table that the recipe chooses by the row's name.
template <class Row, size_t kRows>
const Row& chosen(const Recipe& r, const char* word, const Row (&table)[kRows], int other = 0) {
  std::vector<std::string> names;
  for (const Row& row : table) names.push_back(row.name);
  return table[r.choice(word, names, other)];
}

// All recipes of a folder. Throws one RecipeFault that lists every faulty line.
std::vector<Recipe> readRecipes(const std::filesystem::path& folder);
