/*
 * Checks how numbers, durations, days and coloured markup are turned into what the player reads.
 * Much of it depends on dru.language, which the tests switch between English and Chinese, and on
 * the server's time, which one test sets itself.
 */
#include <gtest/gtest.h>

#include "core/ColorMapUtil.h"
#include "core/ColorMarkup.h"
#include "core/InternationalUtil.h"
#include "core/NumberUtil.h"
#include "core/ServerClock.h"
#include "tests/engine/TestStage.h"

namespace {
class NumberTest : public testing::Test {
 protected:
  TestStage test;
  // Puts the global settings back, so that a language chosen here doesn't leak into other tests.
  ~NumberTest() { dru = {}; }
};

TEST_F(NumberTest, DurationsReadAsAsked) {
  using namespace NumberUtil;
  constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
  struct Case {
    int64_t seconds;
    TimeForm form;
    const char *english, *chinese;
  };
  // Hours are rounded down, so -5 seconds read as hour -1 plus 59:55. MinutesClock drops whole
  // hours: 3700 seconds become 01:40. A day of exactly 24 hours still reads as hours in most
  // forms; 25 hours become one day and one hour. LargestUnit keeps a single unit, so 50 hours are
  // 2 days and 59 seconds are 0 minutes.
  for (const Case& c : {Case{25 * hour + 61, Clock, "25:01:01", "25:01:01"},
                        {-5, Clock, "-1:59:55", "-1:59:55"},
                        {hour + 100, MinutesClock, "01:40", "01:40"},
                        {hour + 100, MinutesInWords, "01m 40s", "01分40秒"},
                        {day, HoursInWords, "24h 00", "24时00分"},
                        {day + hour, HoursInWords, "1d 01h 00", "1天01时00分"},
                        {hour + 61, DaysInWords, "0d 01h 01", "0天01小时01分钟"},
                        {day, DaysClock, "24:00:00", "24:00:00"},
                        {day + hour, DaysClock, "1d 01:00:00", "1天01:00:00"},
                        {hour + 61, ShortDaysClock, "1:01:01", "1:01:01"},
                        {day + hour + 61, ShortDaysClock, "1d 1:01:01", "1天1:01:01"},
                        {59, LargestUnit, "0m ", "0分钟"},
                        {24 * hour, LargestUnit, "24h ", "24小时"},
                        {50 * hour, LargestUnit, "2d ", "2天"},
                        {2 * hour, AllInWords, "0d 02h 00m 00s", "0天02小时00分00秒"},
                        {day + 2 * hour, AllInWords, "1d 2h 00m 00s", "1天2小时00分00秒"}}) {
    dru.language = "en";
    EXPECT_EQ(secondsToTimeStr(c.seconds, c.form), c.english);
    dru.language = "cn";
    EXPECT_EQ(secondsToTimeStr(c.seconds, c.form), c.chinese);
  }
}

TEST_F(NumberTest, LargeAmountsAreShortened) {
  EXPECT_EQ(InternationalUtil::getResNumString(9'999'999), "9999999");
  EXPECT_EQ(InternationalUtil::getResNumString(12.5), "12.5");
  // Amounts given as text are shortened too. The rest is cut off, not rounded: 12345.678 thousands
  // read 12345K, and in Chinese 1234.5678 units of ten thousand read 1234W.
  EXPECT_EQ(InternationalUtil::getResNumString("12345678"), "12345K");
  dru.language = "cn";
  EXPECT_EQ(InternationalUtil::getResNumString(12'345'678), "1234W");
}

TEST_F(NumberTest, DaysChangeAtMidnightOfTheDevice) {
  // The last second of 2025 in the device's time zone; tm_year counts from 1900, and -1 lets
  // mktime find out about daylight saving time.
  tm parts{.tm_sec = 59, .tm_min = 59, .tm_hour = 23, .tm_mday = 31, .tm_mon = 11, .tm_year = 125, .tm_isdst = -1};
  const time_t newYearsEve = mktime(&parts);
  setServerTime(newYearsEve);
  // 80,000 seconds earlier it was 01:46:39 on the same day.
  EXPECT_FALSE(NumberUtil::isOtherDay(newYearsEve - 80'000));
  EXPECT_TRUE(NumberUtil::isOtherDay(newYearsEve + 1));
  // The same day and month one year earlier, so comparing these two without the year would fail
  // here.
  EXPECT_TRUE(NumberUtil::isOtherDay(newYearsEve - 365 * 86'400));
  EXPECT_TRUE(NumberUtil::isOtherDay(""));
}

TEST_F(NumberTest, MarkupColoursItsParts) {
  const Color white, grey{164, 164, 164}, green{46, 190, 83}, beige{216, 197, 157};
  struct Case {
    const char* markup;
    std::vector<std::pair<std::string, Color>> parts;
  };
  // `&` separates the parts and `#` with a number gives a part its quality. Of two numbers the
  // first counts, so "odd#2#5" is green. "#02" and "#x" are no valid qualities: they vanish from
  // the text, which stays white. Empty parts are kept.
  for (const Case& c :
       {Case{"", {{"", white}}},
        {"&%s0#10& has bought #1&%s2#2", {{"", white}, {"%s0", beige}, {" has bought ", white}, {"%s2", green}}},
        {"odd#2#5&#0&odd#02&odd#x&", {{"odd", green}, {"", grey}, {"odd", white}, {"odd", white}, {"", white}}}}) {
    std::vector<std::pair<std::string, Color>> parts;
    for (const auto& part : ColorMarkup::read(c.markup))
      parts.emplace_back(part.text, ColorMapUtil::qualityMapColor(part.quality));
    EXPECT_EQ(parts, c.parts) << c.markup;
  }
  RichText line;
  // A percent sign that begins no placeholder must come through unchanged, even with no arguments
  // to fill in.
  ColorMarkup::add(line, ColorMarkup::read("50% off: &Tiger#5"), {});
  EXPECT_EQ(line.words(), "50% off: Tiger");
}
}  // namespace
