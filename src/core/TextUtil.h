// The game's words, by the ids of the table lua_text, in the language of the build.
//
//   constexpr TextId kRank = 4021_text;  // "No.%d"
//   title.setText(text(kRank, rank));
#pragma once
#include <concepts>
#include <string>
#include <string_view>

#include "base/Text.h"
#include "base/Value.h"

// The number of a text in the table lua_text. Only the suffix _text makes a TextId, so the content check finds every
// text that code can ask for. Don't calculate ids: where a number decides which text is shown, list the ids in an
// array.
class TextId {
 public:
  constexpr int number() const { return number_; }
  bool operator==(const TextId&) const = default;

 private:
  friend constexpr TextId operator""_text(unsigned long long number);
  constexpr explicit TextId(int number) : number_(number) {}
  int number_;
};
constexpr TextId operator""_text(unsigned long long number) { return TextId(int(number)); }

// The text as it stands in the table, placeholders included. A missing text shows its id and is reported.
std::string text(TextId id);

// The text with these values in its placeholders.
template <class... Values>
std::string text(TextId id, const Values&... values) {
  return fillIn(text(id), values...);
}

// The text whose id stands in a table or in a reply: textNamedBy(row["tip"]).
std::string textNamedBy(const Value& id);
std::string textNamedBy(std::integral auto id) = delete;

// Replaces each "\n" that a text spells out as two characters by a line break, and each such "\r" by an indentation.
std::string withLineBreaks(std::string_view text);

// A field of a data table's row in the build's language: `title` in English, `title_cn` in Chinese. If the field
// holds the number of a text, the result is that text.
std::string tableText(const Value& row, std::string_view field);

// The rules of a feature, as the help dialog shows them: the row of the table module_rules, with `title` and `content`.
Value helpText(int64_t number);

// Shows a text that floats on the running scene; does nothing before the first scene has entered.
void hint(const std::string& text, float seconds = 1);

// What the player hears when a server's answer makes no sense.
inline constexpr TextId kAnswerGarbled = 70018_text;
