// Numbers as the player reads them.
#pragma once
#include <cstdint>
#include <string>

#include "base/Value.h"
#include "engine/Geometry.h"

class Label;

namespace NumberUtil {

// The forms of a duration. Each example is a day, two hours, three minutes and four seconds in English; unless told
// otherwise, days are counted from 25 hours on.
enum TimeForm {
  Clock,           // 26:03:04
  MinutesClock,    // 03:04, without the hours
  MinutesInWords,  // 03m 04s, without the hours
  HoursInWords,    // 1d 02h 03, in English without an "m" behind the minutes
  DaysInWords,     // 1d 02h 03, here with days from 24 hours on, and 0d below that
  DaysClock,       // 1d 02:03:04
  ShortDaysClock,  // 1d 2:03:04, here with days from 24 hours on
  LargestUnit,     // 1d
  AllInWords,      // 1d 2h 03m 04s, and 0d when there are no days
};
std::string secondsToTimeStr(int64_t seconds, TimeForm form = Clock);

// Whether this moment lies on another day than the server's present time, by the device's calendar.
bool isOtherDay(const Value& time);

// Flashes a number that has just changed; ColorMapUtil has the colours for a gain and a loss.
void numRefreshAnim(Label& label, Color color);

}  // namespace NumberUtil
