// The game's words, by the ids of the table lua_text, in the language of the build.
//
//   hint(text(70028));
//   title.setText(text(4021, rank));  // "No.%d"
#pragma once
#include <string>
#include <string_view>

#include "base/Text.h"
#include "base/Value.h"

// As it stands in the table, placeholders included. A missing text shows its id and is reported.
std::string text(const Value& id);

// With the values in its placeholders.
template <class... Values>
std::string text(const Value& id, const Values&... values) {
  return fillIn(text(id), values...);
}

// For texts that were typed with "\n" and "\r" as two characters: a line break and an indentation.
std::string withLineBreaks(std::string_view text);

// Words that a data table holds itself: `title` in English, `title_cn` in Chinese.
std::string tableText(const Value& row, std::string_view field);

// The rules of a feature for its help dialog, by their number in the table module_rules: `title` and `content`.
Value helpText(int64_t number);

// Floats on the running scene; does nothing before the first scene has entered.
void hint(const std::string& text, float seconds = 1);
