#include "standin/Tongues.h"

#include <utf8.h>

#include <algorithm>
#include <locale>
#include <stdexcept>
#include <utility>
#include <vector>

#include "base/Text.h"

namespace {
// Characters that no text has: they enclose the English and the Chinese words, which may hold further such pairs.
constexpr std::string_view kMark = "\xEE\x80", kBegin = "\xEE\x80\x80", kMiddle = "\xEE\x80\x81", kEnd = "\xEE\x80\x82";

// Where the system lacks this locale, only the letters from A to Z have capitals.
std::locale everyAlphabet() try { return std::locale("C.UTF-8"); } catch (const std::runtime_error&) {
  return std::locale::classic();
}
}  // namespace

std::string inBoth(std::string_view english, std::string_view chinese) {
  if (english == chinese) return std::string(english);
  std::string words;
  for (const std::string_view part : {kBegin, english, kMiddle, chinese, kEnd}) words += part;
  return words;
}

std::string readIn(std::string_view words, std::string_view language) {
  const bool isChinese = language == "cn";
  std::string reading;
  // Whether the next words are in the wanted language. The first entry is for words outside of all pairs, and always
  // true. Each pair that has begun and not yet ended adds an entry for its present half.
  std::vector<bool> isRead{true};
  while (true) {
    const size_t end = words.find(kMark);
    if (isRead.back()) reading += words.substr(0, end);
    if (end == words.npos) return reading;
    const std::string_view mark = words.substr(end, kBegin.size());
    words.remove_prefix(end + mark.size());
    if (mark == kBegin)
      isRead.push_back(isRead.back() && !isChinese);
    else if (mark == kMiddle && isRead.size() > 1)
      isRead.back() = isRead[isRead.size() - 2] && isChinese;
    else if (mark == kEnd && isRead.size() > 1)
      isRead.pop_back();
  }
}

std::string nameKey(std::string_view name) {
  static const std::locale alphabet = everyAlphabet();
  const std::string trimmed = trim(name);
  std::string key;
  for (std::string_view rest = trimmed; !rest.empty();)
    utf8::append(char32_t(std::tolower(wchar_t(takeCharacter(rest)), alphabet)), key);
  return key;
}

bool isLegible(std::string_view name) {
  // What a name may hold. The backslash is left out, since some messages read \n as a line break.
  constexpr std::pair<char32_t, char32_t> kShown[] = {{U'!', U'['},    {U']', U'~'},   {U'·', U'·'},   {U'’', U'’'},
                                                      {U'À', U'ſ'},    {U'Ș', U'ț'},   {U'Ѐ', U'џ'},   {U'Ґ', U'ґ'},
                                                      {U'々', U'〇'},  {U'ぁ', U'ゖ'}, {U'゛', U'ヾ'}, {U'㐀', U'䶵'},
                                                      {U'一', U'鿯'}, {U'가', U'힣'}, {U'！', U'～'}};
  const auto isShown = [&](char32_t letter) {
    return std::ranges::any_of(kShown,
                               [=](const auto& range) { return range.first <= letter && letter <= range.second; });
  };
  while (!name.empty())
    if (!isShown(takeCharacter(name))) return false;
  return true;
}

bool isReadAs(std::string_view words, std::string_view reading) {
  return words == reading || readIn(words, "en") == reading || readIn(words, "cn") == reading;
}

Value parseSent(std::string_view json) {
  std::string sent = Value::parse(json).value_or(Value()).json();  // the client may have written them as escapes
  for (const std::string_view mark : {kBegin, kMiddle, kEnd}) sent = replaceAll(sent, mark, "");
  return Value::parse(sent).value_or(Value());
}
