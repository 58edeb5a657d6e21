#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

// What the game does with texts. They are UTF-8; characters are counted from 1. A damaged text is read rather than
// refused: a broken character counts as one, and shows as U+FFFD.

// Takes the first character off a text that isn't empty.
char32_t takeCharacter(std::string_view& text);
std::string withoutDamage(std::string_view text);

size_t characterCount(std::string_view text);
// These three return "" when the text ends before the last character asked for.
std::string character(std::string_view text, int64_t number);
std::string substring(std::string_view text, int64_t first, int64_t last);
std::string charactersFrom(std::string_view text, int64_t first, int64_t count);
// How wide a name shows: 1 for each ASCII character, 2 for any other.
size_t displayWidth(std::string_view text);

// Splits a text at each separator. Empty pieces stay: "a&&b" has three, "" has one.
std::vector<std::string> split(std::string_view text, std::string_view separator);
std::string join(const std::vector<std::string>& pieces, std::string_view separator);
std::string trim(std::string_view text);
std::string replaceAll(std::string_view text, std::string_view old, std::string_view replacement);

// The number as its shortest decimal text: 12, 12.5. Decimals that would make it longer than 14 digits are rounded
// away, so 15.299999999999999 gives 15.3.
std::string numberText(double number);
// The number with commas: 1,924,235. A value that is no number counts as 0.
std::string withThousands(const Value& number);

// Puts values into the placeholders of a text: "%s has %d tanks", "%02d:%02d", "%.2f", "%d%%".
// A placeholder without a value stays visible and is reported as a fault; values without a placeholder are ignored.
// Nothing is filled into the values themselves, and a % that opens no placeholder is an ordinary character.
template <class... Values>
std::string fillIn(std::string_view pattern, const Values&... values);
// Like fillIn, with a list of values. If `fault` is given, it receives the report of a missing value.
std::string fillInList(std::string_view pattern, std::span<const Value> values, std::string* fault = nullptr);
// Fills in placeholders that name their values, counted from 0: "%s0 was beaten by %s1".
std::string fillInNumbered(std::string_view pattern, std::span<const Value> values, std::string* fault = nullptr);

template <class... Values>
std::string fillIn(std::string_view pattern, const Values&... values) {
  return fillInList(pattern, std::array<Value, sizeof...(Values)>{Value(values)...});
}
