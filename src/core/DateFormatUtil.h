// More ways in which a duration reads; NumberUtil has the others.
#pragma once
#include <cstdint>
#include <string>

namespace DateFormatUtil {

// As an example, a day, two hours, three minutes and four seconds in English.
enum DateForm {
  DaysInWords,  // 1d 02h 03
  DaysClock,    // 1d 2:03:04
};
std::string toDateString(int64_t seconds, DateForm form);

}  // namespace DateFormatUtil
