/*
 * Cuts and measures UTF-8 texts by character, and turns numbers and Values into text. Whatever
 * counts characters goes through takeCharacter, which shortens the view it is given, so damage
 * counts alike everywhere. The filling functions eat up their pattern in the same way and append
 * to a separate result. Nothing is kept between calls; a missing value is reported once for each
 * pattern, after the whole text is built.
 */
#include "base/Text.h"

#include <utf8.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "base/Log.h"

char32_t takeCharacter(std::string_view& text) {
  // Damage further on in these four bytes doesn't matter here: only a fault at 0 concerns the
  // first character.
  if (utf8::find_invalid(text.substr(0, 4)) != 0) {  // no character is longer than four bytes
    const char* next = text.data();
    const char32_t character = utf8::unchecked::next(next);
    text.remove_prefix(next - text.data());
    return character;
  }
  const auto isContinuation = [](char byte) { return (byte & 0xC0) == 0x80; };
  // At least one byte goes, or the callers' loops would never end. The continuation bytes after it
  // go too, so E2 82 41 gives one U+FFFD and then "A".
  do text.remove_prefix(1);
  while (!text.empty() && isContinuation(text.front()));
  return U'\uFFFD';
}

std::string withoutDamage(std::string_view text) {
  std::string sound;
  while (!text.empty()) utf8::append(takeCharacter(text), sound);
  return sound;
}

size_t characterCount(std::string_view text) {
  size_t count = 0;
  for (; !text.empty(); ++count) takeCharacter(text);
  return count;
}

std::string character(std::string_view text, int64_t number) { return substring(text, number, number); }

// Finds byte offsets from what is left of the text. In "añb", 2 to 3 begins at byte 1 and ends at
// byte 4, which gives "ñb".
std::string substring(std::string_view text, int64_t first, int64_t last) {
  std::string_view rest = text;
  size_t begin = 0;
  for (int64_t number = 1; !rest.empty(); ++number) {
    if (number == first) begin = text.size() - rest.size();
    takeCharacter(rest);
    if (number == last) return std::string(text.substr(begin, text.size() - rest.size() - begin));
  }
  return "";
}

std::string charactersFrom(std::string_view text, int64_t first, int64_t count) {
  // With a count of 0 the last number would lie before the first, which substring doesn't check.
  return first < 1 || count < 1 ? "" : substring(text, first, first + count - 1);
}

size_t displayWidth(std::string_view text) {
  size_t width = 0;
  while (!text.empty()) width += takeCharacter(text) < 0x80 ? 1 : 2;
  return width;
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  size_t begin = 0;
  // An empty separator would be found at the same place for ever, so the text then stays whole.
  if (!separator.empty())
    for (size_t end; (end = text.find(separator, begin)) != text.npos; begin = end + separator.size())
      pieces.emplace_back(text.substr(begin, end - begin));
  pieces.emplace_back(text.substr(begin));
  return pieces;
}

std::string join(const std::vector<std::string>& pieces, std::string_view separator) {
  std::string text;
  for (const std::string& piece : pieces) {
    // Compares addresses, as a later piece may have the same text as the first.
    if (&piece != &pieces.front()) text += separator;
    text += piece;
  }
  return text;
}

std::string trim(std::string_view text) {
  const size_t first = text.find_first_not_of(" \t\r\n");
  if (first == text.npos) return "";
  return std::string(text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1));
}

// Replacements are not searched again, and an empty `old` changes nothing.
std::string replaceAll(std::string_view text, std::string_view old, std::string_view replacement) {
  return join(split(text, old), replacement);
}

std::string numberText(double number) {
  constexpr int kDigits = 14;
  const double size = std::abs(number);
  // Keeps log10 away from 0 and infinity, whose results don't fit an int. 15.3 has 2 whole digits,
  // which leaves 12 decimals.
  const int wholeDigits = size < 10 ? 1 : std::isfinite(size) ? int(std::log10(size)) + 1 : kDigits;
  const int decimals = std::max(0, kDigits - wholeDigits);
  // Room for the largest double, which has 309 digits, and its sign.
  char text[400];
  std::string_view digits(text, std::snprintf(text, sizeof text, "%.*f", decimals, number));
  // Only zeros after a point may go, or 100000000000000 would shrink to 1.
  if (decimals > 0) digits = digits.substr(0, digits.find_last_not_of('0') + 1);
  if (digits.ends_with('.')) digits.remove_suffix(1);
  return digits == "-0" ? "0" : std::string(digits);
}

std::string withThousands(const Value& number) {
  std::string text = numberText(number.number());
  const size_t first = text.starts_with('-');
  // Goes from right to left, starting at the point or the end: -1234567.5 becomes -1234,567.5,
  // then -1,234,567.5. As `first` skips the sign, -123 gets no comma.
  size_t at = std::min(text.find('.'), text.size());
  while (at > first + 3) text.insert(at -= 3, 1, ',');
  return text;
}

namespace {
// The length of the placeholder with which the text begins: "%", flags, a width, decimals and its kind. 0 if there is
// none.
size_t placeholderSize(std::string_view text) {
  if (!text.starts_with('%')) return 0;
  size_t at = 1;
  const auto skip = [&](std::string_view characters, int most) {
    while (most-- > 0 && at < text.size() && characters.find(text[at]) != text.npos) ++at;
  };
  skip("+-0", 3);
  skip("0123456789", 2);
  if (text.substr(at).starts_with('.')) {
    ++at;
    skip("0123456789", 2);
  }
  // In "%02d" the 0 is a flag and the 2 a width, so the size is 4. "%%" and the "% " of "5% more"
  // give 0.
  return at < text.size() && std::string_view("disfg").find(text[at]) != text.npos ? at + 1 : 0;
}

template <class Number>
std::string print(const std::string& form, Number number) {
  // The first call only measures. The second also writes the closing zero, hence the size + 1.
  std::string text(std::snprintf(nullptr, 0, form.c_str(), number), 0);
  std::snprintf(text.data(), text.size() + 1, form.c_str(), number);
  return text;
}

std::string writeAs(std::string_view placeholder, const Value& value) {
  const char kind = placeholder.back();
  const std::string form(placeholder.substr(0, placeholder.size() - 1));
  const bool isWhole = kind == 'd' || kind == 'i';
  // An unreadable value gives back whichever default it is offered, so two different defaults give
  // two different results: "abc" gives 0 and 1, "12" gives 12 twice.
  const bool isReadable = isWhole ? value.whole(0) == value.whole(1) : value.number(0) == value.number(1);
  if (kind == 's' || !isReadable) return value.text();
  // The kind must match the argument's type, so "%02d" becomes "%02lld" for a long long.
  return isWhole ? print(form + "lld", static_cast<long long>(value.whole())) : print(form + kind, value.number());
}

void reportMissingValue(std::string_view pattern, std::string* fault) {
  const std::string report = "no value for a placeholder in: " + std::string(pattern);
  if (fault)
    *fault = report;
  else
    reportFault(report);
}
}  // namespace

std::string fillInList(std::string_view pattern, std::span<const Value> values, std::string* fault) {
  std::string text;
  bool isComplete = true;
  for (std::string_view rest = pattern; !rest.empty();) {
    const std::string_view placeholder = rest.substr(0, placeholderSize(rest));
    if (placeholder.empty()) {
      text += rest.front();
      // Of "%%" one sign is written and both are taken, so "%d%%" with 50 gives "50%".
      rest.remove_prefix(rest.starts_with("%%") ? 2 : 1);
      continue;
    }
    const bool isGiven = !values.empty() && values.front().exists();
    text += isGiven ? writeAs(placeholder, values.front()) : std::string(placeholder);
    isComplete = isComplete && isGiven;
    rest.remove_prefix(placeholder.size());
    // An empty value uses up its placeholder too, so the later ones keep theirs: "%s has %d" with
    // null and 5 gives "%s has 5".
    if (!values.empty()) values = values.subspan(1);
  }
  if (!isComplete) reportMissingValue(pattern, fault);
  return text;
}

std::string fillInNumbered(std::string_view pattern, std::span<const Value> values, std::string* fault) {
  std::string text;
  bool isComplete = true;
  for (std::string_view rest = pattern; !rest.empty();) {
    // Just one digit belongs to the placeholder: "%s10" is value 1 followed by "0". A "%s" without
    // a digit is ordinary text, and "%%" stays as two signs.
    const bool isPlaceholder = rest.starts_with("%s") && rest.size() > 2 && rest[2] >= '0' && rest[2] <= '9';
    const size_t number = isPlaceholder ? rest[2] - '0' : 0;
    const bool isGiven = isPlaceholder && number < values.size() && values[number].exists();
    const size_t size = isPlaceholder ? 3 : 1;
    text += isGiven ? values[number].text() : std::string(rest.substr(0, size));
    isComplete = isComplete && (isGiven || !isPlaceholder);
    rest.remove_prefix(size);
  }
  if (!isComplete) reportMissingValue(pattern, fault);
  return text;
}
