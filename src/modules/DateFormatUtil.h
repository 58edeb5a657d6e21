// Durations spelt out in full, for the screens of downloaded modules. The forms that countdowns use are in
// NumberUtil.h.
#pragma once
#include <cstdint>
#include <string>

namespace DateFormatUtil {

// The forms of a duration. Each example is a day, two hours, three minutes and four seconds in English. Days are told
// even when there are none.
enum DateForm {
  TimeOfDay,         // 2:03:04, without the days
  DaysAndTime,       // 1d 2:03:04
  Colons,            // 1:02:03:04
  LettersToMinutes,  // 1d02h03min, in every language
  Letters,           // 1d02h03m04s, in every language
  Words,             // 1d 2h 03m 04s
  PaddedWords,       // 1d 02h 03m 04s
  WordsWithoutDays,  // 26h 03m 04s
};
std::string toDateString(int64_t seconds, DateForm form);  // a duration below 0 is shown as 0

}  // namespace DateFormatUtil
