/*
 * Turns the lines of all .recipes files in a folder into Recipe objects whose values are looked up
 * by name. readRecipes first multiplies a line by its braces, the constructor splits each result
 * into file, family, size and name=value pairs, and a second pass fills in what like= takes over.
 * The typed getters all go through text, which notes the name in read_; checkAllRead therefore
 * makes sense only after the family has asked for its values. A fault throws with its place in
 * front, and readRecipes gathers these into one.
 */
#include "Recipe.h"

#include <cstdio>
#include <fstream>
#include <functional>
#include <sstream>

#include "drawing/Num.h"
#include "drawing/Palette.h"

Recipe::Recipe(const std::string& line, const std::string& where) : where(where), line(line) {
  size_t at = 0;
  // Takes the next word and leaves `at` behind it. Cutting npos down to the line's length makes
  // the word empty at the end of the line, where substr would otherwise throw.
  auto word = [&] {
    at = std::min(line.find_first_not_of(' ', at), line.size());
    size_t end = std::min(line.find(' ', at), line.size());
    std::string w = line.substr(at, end - at);
    at = end;
    return w;
  };
  file = word(), family = word();
  // A '=' here means that the family was left out and the first name=value stands in its place.
  if (family.empty() || family.find('=') != std::string::npos) fault("no family");
  while ((at = line.find_first_not_of(' ', at)) != std::string::npos) {
    size_t end = line.find_first_of(" =", at);
    if (end == std::string::npos || line[end] == ' ') {
      std::string size = word();
      // `more` catches anything after the height: 200x44 converts two values, 200x44px three and
      // 200x only one, so just the first passes.
      char more;
      if (std::sscanf(size.c_str(), "%dx%d%c", &w, &h, &more) != 2 || w < 1 || h < 1)
        fault("'" + size + "' is neither a size nor name=value");
      continue;
    }
    std::string name = line.substr(at, end - at);
    if (has(name)) fault(name + " is given twice");
    // Quotes let a value hold spaces and '='. For a name= that ends the line, line[end + 1] is the
    // string's closing null and the value becomes empty.
    if (line[end + 1] == '"') {
      size_t close = line.find('"', end + 2);
      if (close == std::string::npos) fault("no closing quote after " + name);
      says_[name] = line.substr(end + 2, close - end - 2);
      at = close + 1;
    } else {
      at = end + 1;
      says_[name] = word();
    }
  }
  if (has("en") != has("cn")) fault("a text needs both en= and cn=");
}

bool Recipe::has(const std::string& name) const { return says_.count(name) > 0; }

std::string Recipe::text(const std::string& name, const std::string& other) const {
  // Noted even if the recipe lacks the name: asking for it shows that the family knows it.
  read_.insert(name);
  auto i = says_.find(name);
  return i == says_.end() ? other : i->second;
}

float Recipe::number(const std::string& name, float other) const {
  std::string v = text(name);
  if (v.empty()) return other;
  char* end;
  float n = std::strtof(v.c_str(), &end);
  // strtof stops at the first character it can't use, so 12px leaves `end` on the p and is
  // refused.
  if (*end) fault(name + "=" + v + " is no number");
  return n;
}

// Goes through float: 2.7 becomes 2, and whole numbers above 16777216 may be rounded.
int Recipe::whole(const std::string& name, int other) const { return int(number(name, float(other))); }

uint32_t Recipe::colour(const std::string& name, const std::string& other) const {
  std::string v = text(name, other);
  // Palette names come first, then exactly six hex digits; `other` takes the same path, so it may
  // be a name too.
  if (auto known = tone::byName(v)) return *known;
  char* end;
  uint32_t c = uint32_t(std::strtoul(v.c_str(), &end, 16));
  if (*end || v.size() != 6) fault(name + "=" + v + " is no colour");
  return c;
}

int Recipe::choice(const std::string& name, const std::vector<std::string>& words, int other) const {
  std::string v = text(name), known;
  if (v.empty()) return other;
  for (size_t i = 0; i < words.size(); ++i) {
    if (words[i] == v) return int(i);
    // Gathers the words passed so far, so that after the last one the fault can list them all.
    known += (i ? ", " : "") + words[i];
  }
  fault(name + "=" + v + " is none of " + known);
}

uint32_t Recipe::seed() const { return has("seed") ? uint32_t(whole("seed")) : hashText(file) % 9973; }

std::string Recipe::words() const { return text(language_.empty() ? "text" : language_); }

// The copy keeps its own read_, so what is read through it isn't noted in this recipe.
Recipe Recipe::in(const std::string& language) const {
  Recipe copy = *this;
  copy.language_ = language;
  return copy;
}

void Recipe::takeOver(const Recipe& other) {
  if (other.has("like")) fault("takes over " + other.file + ", which itself takes over another");
  // emplace leaves a name that is already there alone, so this recipe's own values win. A given
  // size is at least 1, so w == 0 means that none was given.
  for (const auto& [name, value] : other.says_) says_.emplace(name, value);
  if (!w) w = other.w, h = other.h;
  line += other.line;
  read_.insert("like");
}

void Recipe::fault(const std::string& what) const { throw RecipeFault(where + ": " + file + ": " + what); }

void Recipe::checkAllRead() const {
  for (const auto& [name, value] : says_)
    if (!read_.count(name) && name != "en" && name != "cn") fault(family + " knows no " + name + "=");
}

namespace {
// Repeats a line for each value in its braces: {1-3} makes three lines, {01-12} keeps its zero, {gun,shell} makes two.
std::vector<std::string> repeated(const std::string& line) {
  // Without a complete pair of braces the line comes back alone, which also ends the recursion
  // below.
  size_t open = line.find('{'), close = line.find('}', open);
  if (close == std::string::npos) return {line};
  std::string braces = line.substr(open, close - open + 1);
  std::vector<std::string> values;
  int from, to, end = 0;
  // %n sets `end` only once the closing brace has matched, so {1-3x} is treated as a list.
  if (std::sscanf(braces.c_str(), "{%d-%d}%n", &from, &to, &end) == 2 && end) {
    // In {01-12} the '-' is at place 3, which gives width 2 and turns 1 into 01.
    int width = braces[1] == '0' ? int(braces.find('-')) - 1 : 1;
    for (int i = from; i <= to; ++i) {
      std::string number = std::to_string(i);
      values.push_back(std::string(size_t(std::max(0, width - int(number.size()))), '0') + number);
    }
  } else {
    std::istringstream list(braces.substr(1, braces.size() - 2));
    for (std::string value; std::getline(list, value, ',');) values.push_back(value);
  }
  std::vector<std::string> lines;
  for (const std::string& value : values) {
    std::string one = line;
    // Equal braces are replaced together, so {1-3} used twice makes three lines. Different braces
    // are left for the recursion: {1-2} with {a,b} makes four.
    for (size_t p; (p = one.find(braces)) != std::string::npos;) one.replace(p, braces.size(), value);
    for (std::string& l : repeated(one)) lines.push_back(std::move(l));
  }
  return lines;
}
}  // namespace

std::vector<Recipe> readRecipes(const std::filesystem::path& folder) {
  std::vector<Recipe> all;
  std::map<std::string, size_t> places;  // file -> its recipe
  std::string faults;
  // Runs a step and keeps its fault, so that later lines are still checked.
  auto careful = [&](const std::function<void()>& step) {
    try {
      step();
    } catch (const RecipeFault& fault) {
      faults += (faults.empty() ? "" : "\n") + std::string(fault.what());
    }
  };
  for (const auto& entry : std::filesystem::directory_iterator(folder)) {
    if (entry.path().extension() != ".recipes") continue;
    std::ifstream in(entry.path());
    int number = 0;
    for (std::string line; std::getline(in, line);) {
      ++number;
      if (line.empty() || line[0] == '#') continue;
      careful([&] {
        for (const std::string& one : repeated(line)) {
          Recipe recipe(one, entry.path().filename().string() + ":" + std::to_string(number));
          // all.size() is the place this recipe is about to get. A duplicate throws before
          // push_back, so the places stay right.
          auto [other, first] = places.emplace(recipe.file, all.size());
          if (!first) recipe.fault("already drawn by " + all[other->second].where);
          all.push_back(std::move(recipe));
        }
      });
    }
  }
  // Needs all files read first, as like= may name a recipe further down or in another file.
  const std::vector<Recipe> said = all;
  for (Recipe& recipe : all) {
    if (!recipe.has("like")) continue;
    careful([&] {
      auto other = places.find(recipe.text("like"));
      if (other == places.end()) recipe.fault("no recipe draws " + recipe.text("like"));
      recipe.takeOver(said[other->second]);
    });
  }
  if (!faults.empty()) throw RecipeFault(faults);
  return all;
}
