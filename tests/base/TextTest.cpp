/*
 * Checks how texts are counted, cut, repaired, split, filled in and written as numbers. Positions
 * count characters from 1, not bytes, and damaged text has to give the same count as its repaired
 * form. Filling in never fails outright: a placeholder without a value stays in the text, and the
 * fault is reported separately.
 */
#include "base/Text.h"

#include <gtest/gtest.h>

#include "base/Log.h"

namespace {
TEST(Text, CountsAndCutsByCharacters) {
  const std::string text = "\u6218\u4e89ab\u00e9\U0001F600";  // characters of 3, 3, 1, 1, 2 and 4 bytes
  EXPECT_EQ(characterCount(text), 6);
  EXPECT_EQ(characterCount(""), 0);
  // The four characters beyond ASCII at 2 each and the letters a and b at 1 each make 10.
  EXPECT_EQ(displayWidth(text), 10);

  EXPECT_EQ(character(text, 6), "\U0001F600");
  EXPECT_EQ(character(text, 0), "");
  EXPECT_EQ(character(text, 7), "");
  // Both ends belong to the piece. An end behind the last character gives an empty text, not a
  // shortened piece.
  EXPECT_EQ(substring(text, 2, 3), "\u4e89a");
  EXPECT_EQ(substring(text, 4, 2), "\u6218\u4e89");  // if `first` lies behind `last`, the piece starts at character 1
  EXPECT_EQ(substring(text, 4, 7), "");
  // Here the last argument is a count, not an end. Asking for 3 characters where only 2 are left
  // gives nothing.
  EXPECT_EQ(charactersFrom(text, 3, 1), "a");
  EXPECT_EQ(charactersFrom(text, 3, 0), "");
  EXPECT_EQ(charactersFrom(text, 5, 3), "");
}

TEST(Text, ReadsDamageAlikeEverywhere) {
  struct Case {
    const char *when, *text, *shown;
  };
  // A broken character gives one mark however many of its bytes are there, while bytes that can't
  // begin a character give one mark each. A sound character right after the damage must survive.
  for (const Case& c : {
           Case{"cut after its first byte", "a\xe4", "a\uFFFD"},
           Case{"cut before its last byte", "a\xe4\xb8", "a\uFFFD"},
           Case{"cut before a letter", "\xe4\xb8!", "\uFFFD!"},
           Case{"cut before a sound character", "\xf0\x9f\x98\u6218", "\uFFFD\u6218"},
           Case{"without its first byte", "a\xb8\x89z", "a\uFFFDz"},
           Case{"of bytes that no text has", "\xff\xfe!", "\uFFFD\uFFFD!"},
           Case{"in more bytes than it needs", "\xe0\x80\xaf!", "\uFFFD!"},
           Case{"half of a pair of another encoding", "\xed\xa0\x80!", "\uFFFD!"},
           Case{"beyond the last one", "\xf4\x90\x80\x80!", "\uFFFD!"},
       }) {
    SCOPED_TRACE(c.when);
    EXPECT_EQ(withoutDamage(c.text), c.shown);
    // Writing JSON repairs the text in the same way, so what is read back equals the repaired
    // form.
    EXPECT_EQ(Value::parse(Value(c.text).json()), Value(c.shown));
    EXPECT_EQ(characterCount(c.text), characterCount(c.shown));
    std::string pieces;  // cutting a text into characters loses nothing of it
    for (size_t i = 1; i <= characterCount(c.text); ++i) pieces += character(c.text, i);
    EXPECT_EQ(pieces, c.text);
  }
}

TEST(Text, SplitsAndJoins) {
  using Pieces = std::vector<std::string>;
  // Empty pieces are kept, so joining with the same separator restores the text. An empty
  // separator splits nothing.
  EXPECT_EQ(split("a&&b", "&"), (Pieces{"a", "", "b"}));
  EXPECT_EQ(split("&a&", "&"), (Pieces{"", "a", ""}));
  EXPECT_EQ(split("", "&"), (Pieces{""}));
  EXPECT_EQ(split("a, b", ", "), (Pieces{"a", "b"}));
  EXPECT_EQ(split("ab", ""), (Pieces{"ab"}));
  EXPECT_EQ(join({"", "a", ""}, "&"), "&a&");
  EXPECT_EQ(join({}, "&"), "");
  EXPECT_EQ(replaceAll("a\\n\\nb", "\\n", "\n\\n"), "a\n\\n\n\\nb");  // what was put in is not replaced again
  EXPECT_EQ(trim(" \t a b\r\n"), "a b");
  EXPECT_EQ(trim(" \n"), "");
}

TEST(Text, WritesNumbersForPeople) {
  struct Case {
    double number;
    const char *plain, *withThousands;
  };
  // Rounding errors must not show: 0.1 + 0.2 is slightly more than 0.3 as a double. A minus sign
  // is no digit, so -100 gets no comma.
  for (const Case& c : {
           Case{0, "0", "0"},
           Case{-0.0, "0", "0"},
           Case{999, "999", "999"},
           Case{1924235, "1924235", "1,924,235"},
           Case{-100000, "-100000", "-100,000"},
           Case{-100, "-100", "-100"},
           Case{1234.5, "1234.5", "1,234.5"},
           Case{0.1 + 0.2, "0.3", "0.3"},
           Case{99.999999999999999, "100", "100"},
           Case{0.00001, "0.00001", "0.00001"},
           Case{1e15, "1000000000000000", "1,000,000,000,000,000"},
       }) {
    EXPECT_EQ(numberText(c.number), c.plain);
    EXPECT_EQ(withThousands(c.number), c.withThousands);
  }
  EXPECT_EQ(withThousands("1924235"), "1,924,235");
  EXPECT_EQ(withThousands("many"), "0");
}

TEST(Text, FillsPlaceholders) {
  struct Case {
    const char* pattern;
    std::vector<Value> values;
    const char* text;
    bool isComplete = true;
  };
  const Value nothing;
  // Values adapt to the placeholder: the text "3" fits %d, and 3.9 is cut to 3. Surplus values are
  // ignored. What isn't supported stays as plain text, including %n and %*d, which in C's printf
  // would write to memory or take another argument.
  for (const Case& c : {
           Case{"No.%d", {3}, "No.3"},
           Case{"\u7b2c%d\u540d", {"3"}, "\u7b2c3\u540d"},
           Case{"%s has %s, %i", {"Ann", 12.0, 3.9}, "Ann has 12, 3"},
           Case{"%02d:%02d", {5, 100}, "05:100"},
           Case{"%.2f %0.2f %0.0f%%", {1, "2.345", 99.6}, "1.00 2.35 100%"},
           Case{"%+d %-3d| %3d|", {5, 5, 5}, "+5 5  |   5|"},
           Case{"%s%s", {"%s%n", "%d"}, "%s%n%d"},    // a placeholder in a value isn't filled
           Case{"%d tanks", {"many"}, "many tanks"},  // a value that is no number stays as it is
           Case{"%d", {1e30}, "1000000000000000019884624838656"},
           Case{"only %d", {1, 2, 3}, "only 1"},
           Case{"%d of %d", {1}, "1 of %d", false},
           Case{"%s, %s", {nothing, "b"}, "%s, b", false},
           Case{"5% off, 100%", {1}, "5% off, 100%"},
           Case{"%n %p %*d %999999999d %.999999999f %1$s %", {1, 2}, "%n %p %*d %999999999d %.999999999f %1$s %"},
       }) {
    std::string fault;
    const std::string text = fillInList(c.pattern, c.values, &fault);
    EXPECT_EQ(text, c.text);
    EXPECT_EQ(fault.empty(), c.isComplete) << c.pattern;
  }
  // 1e300 has 301 digits before the point; with the point and 99 decimals that makes 401.
  EXPECT_EQ(fillIn("%99.99f", 1e300).size(), 401);
}

TEST(Text, FillsNumberedPlaceholders) {
  const Value names = Value::list({"Ann", "%s0", 3});
  std::string fault;
  // Numbers start at 0. The value put in for %s1 is itself "%s0" and must not be filled again, and
  // a %s without a number stays as it is.
  EXPECT_EQ(fillInNumbered("%s1 beat %s0, %s0 lost %s2%s", names.items(), &fault), "%s0 beat Ann, Ann lost 3%s");
  EXPECT_EQ(fault, "");
  EXPECT_EQ(fillInNumbered("%s0 and %s3", names.items(), &fault), "Ann and %s3");
  EXPECT_NE(fault, "");
}

TEST(Text, ReportsAMissingValueToTheListener) {
  std::string heard;
  const FaultListener former = setFaultListener([&](const std::string& fault) { heard += fault; });
  const std::string name = "Ann";
  EXPECT_EQ(fillIn("%s has %d", name, 2), "Ann has 2");
  EXPECT_EQ(heard, "");
  EXPECT_EQ(fillIn("%s has %d", name), "Ann has %d");
  EXPECT_NE(heard.find("%s has %d"), std::string::npos);
  // The listener refers to the local heard, so it has to be replaced before this test returns.
  setFaultListener(former);
}
}  // namespace
