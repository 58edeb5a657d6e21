/*
 * Cuts a count of seconds into days, hours, minutes and seconds and fills them into the pattern of
 * the wanted form. The unit words come from the text table by id, whereas the forms with Latin
 * letters have theirs in the pattern.
 */
#include "modules/DateFormatUtil.h"

#include <algorithm>

#include "core/TextUtil.h"

namespace {
constexpr TextId kDays = 70014_text, kHours = 70015_text, kMinutes = 70016_text, kSeconds = 70017_text;
constexpr TextId kHourUnit = 70024_text, kMinuteUnit = 70025_text, kSecondUnit = 70026_text;
constexpr TextId kDaysBeforeTime = 23005_text;
}  // namespace

std::string DateFormatUtil::toDateString(int64_t seconds, DateForm form) {
  const int64_t left = std::max<int64_t>(seconds, 0);
  // For 93784 seconds this gives d = 1, h = 26 % 24 = 2, m = 1563 % 60 = 3 and s = 4.
  const int64_t d = left / 86400, h = left / 3600 % 24, m = left / 60 % 60, s = left % 60;
  switch (form) {
    case TimeOfDay:
      return fillIn("%d:%02d:%02d", h, m, s);
    case DaysAndTime:
      return fillIn("%d%s %d:%02d:%02d", d, text(kDaysBeforeTime), h, m, s);
    case Colons:
      return fillIn("%d:%02d:%02d:%02d", d, h, m, s);
    case LettersToMinutes:
      return fillIn("%dd%02dh%02dmin", d, h, m);
    case Letters:
      return fillIn("%dd%02dh%02dm%02ds", d, h, m, s);
    case Words:
    case PaddedWords:
      return fillIn(form == Words ? "%d%s%d%s%02d%s%02d%s" : "%d%s%02d%s%02d%s%02d%s", d, text(kDays), h, text(kHours),
                    m, text(kMinutes), s, text(kSeconds));
    case WordsWithoutDays:
      // With no days to show, the hours aren't cut at 24: 93784 seconds give 26 here, not `h`,
      // which is 2.
      return fillIn("%02d%s%02d%s%02d%s", left / 3600, text(kHourUnit), m, text(kMinuteUnit), s, text(kSecondUnit));
  }
  return "";
}
