/*
 * Splits a number of seconds into days, hours, minutes and seconds and writes them in one of two
 * forms.
 */
#include "core/DateFormatUtil.h"

#include "core/Dru.h"
#include "core/TextUtil.h"

namespace {
constexpr int kDays = 70014, kHours = 70015, kMinutes = 70016;
constexpr int64_t kDay = 86400;
}  // namespace

std::string DateFormatUtil::toDateString(int64_t seconds, DateForm form) {
  // 93784 seconds are 1 day and 7384 seconds, hence 2 hours; 93784 % 3600 is 184, hence 3 minutes,
  // with 4 seconds left.
  const int64_t days = seconds / kDay, hours = seconds % kDay / 3600, minutes = seconds % 3600 / 60;
  if (form == DaysInWords) {
    return fillIn("%d%s%02d%s%02d%s", days, text(kDays), hours, text(kHours), minutes,
                  dru.language == "en" ? "" : text(kMinutes));
  }
  return (days ? fillIn("%dd ", days) : "") + fillIn("%d:%02d:%02d", hours, minutes, seconds % 60);
}
