/*
 * Writes durations in the forms of `TimeForm`, compares calendar days and flashes a changed
 * number. A duration is first split into hours and a rest below one hour, and each form then joins
 * the pieces it needs with words from the text table.
 */
#include "core/NumberUtil.h"

#include <cmath>
#include <ctime>

#include "core/Dru.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Motion.h"

namespace {
constexpr TextId kDays = 70023_text, kHours = 70024_text, kMinutes = 70025_text, kSeconds = 70026_text;
constexpr TextId kDaysOnly = 70014_text, kHoursOnly = 70015_text, kMinutesOnly = 70016_text;

std::string twoDigits(int64_t number) { return fillIn("%02d", number); }

// Only for comparing, not for showing: the year counts from 1900 and the day from the start of the
// year. Together they name one date in the device's time zone.
std::string dayOf(time_t time) {
  tm parts{};
  localtime_r(&time, &parts);
  return fillIn("%d-%d", parts.tm_year, parts.tm_yday);
}
}  // namespace

std::string NumberUtil::secondsToTimeStr(int64_t seconds, TimeForm form) {
  // Rounding down, not towards zero, keeps `rest` between 0 and 3599 even for negative input: -1
  // gives hour -1 and rest 3599. For 93,784 seconds it gives 26 hours and a rest of 184, thus 03
  // and 04.
  const auto hours = int64_t(std::floor(double(seconds) / 3600));
  const int64_t rest = seconds - hours * 3600;
  const std::string hh = twoDigits(hours), mm = twoDigits(rest / 60), ss = twoDigits(rest % 60);
  // Exactly 24 hours still count as hours here: 86,400 seconds read 24:00:00 in `DaysClock`, and
  // the day appears at 90,000. Forms that count days from 24 hours on don't use this flag.
  const bool hasDays = hours > 24;
  const std::string days = hasDays ? std::to_string(hours / 24) + text(kDays) : "";
  const std::string hoursOfDay = hasDays ? twoDigits(hours % 24) : hh;
  switch (form) {
    case Clock:
      return hh + ":" + mm + ":" + ss;
    // Whole hours vanish without a sign: 3,700 seconds read 01:40.
    case MinutesClock:
      return mm + ":" + ss;
    case MinutesInWords:
      return mm + text(kMinutes) + ss + text(kSeconds);
    case HoursInWords:
      return days + hoursOfDay + text(kHours) + mm + (dru.language == "en" ? "" : text(kMinutes));
    case DaysInWords:
      return std::to_string(hours / 24) + text(kDaysOnly) + twoDigits(hours % 24) + text(kHoursOnly) + mm +
             (dru.language == "en" ? "" : text(kMinutesOnly));
    case DaysClock:
      return days + hoursOfDay + ":" + mm + ":" + ss;
    case ShortDaysClock:
      return (hours >= 24 ? std::to_string(hours / 24) + text(kDaysOnly) : "") + std::to_string(hours % 24) + ":" + mm +
             ":" + ss;
    // Smaller units are cut off, not rounded: 7,199 seconds give 1 hour, and 59 seconds give 0
    // minutes.
    case LargestUnit:
      if (hasDays) return days;
      return hours ? std::to_string(hours) + text(kHoursOnly) : std::to_string(rest / 60) + text(kMinutesOnly);
    case AllInWords:
      return (hasDays ? days + std::to_string(hours % 24) : "0" + text(kDays) + hh) + text(kHoursOnly) + mm +
             text(kMinutes) + ss + text(kSeconds);
  }
  // Reached only by a value that is none of the forms.
  return "";
}

bool NumberUtil::isOtherDay(const Value& time) { return dayOf(time.whole()) != dayOf(serverTime()); }

void NumberUtil::numRefreshAnim(Label& label, Color color) {
  // Ends a flash that is still running, whose last step would otherwise take away the new colour
  // too early. Other motions of the label stop as well.
  label.stopMotions();
  label.setColor(color);
  // The label ends at scale 1 and in the default colour, whatever it had before.
  label.run(Sequence(ScaleTo(0.1f, 1.1f), ScaleTo(0.1f, 1), Call([&label] { label.setColor({}); })));
}
