// The world's time, in seconds since 1970: the machine's clock, as moved by levers (commands that tests give the
// server), plus the whole days by which the calendar keeps the world ahead of it.
#pragma once
#include <cstdint>
#include <optional>

constexpr int64_t kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour, kWeek = 7 * kDay;

int64_t worldTime();

// Days are those of the machine's time zone, as they are for the client.
int64_t zoneShift(int64_t time);                                                // seconds ahead of Greenwich
inline int64_t dayOf(int64_t time) { return (time + zoneShift(time)) / kDay; }  // counted from 1970
inline int64_t secondOfDay(int64_t time) { return (time + zoneShift(time)) % kDay; }
inline int64_t today() { return dayOf(worldTime()); }
// The moment when clocks show this time on this day, also on the days when summer time begins or ends.
int64_t timeOn(int64_t day, int64_t secondOfDay);
inline int64_t midnightOf(int64_t day) { return timeOn(day, 0); }  // the midnight with which the day begins
inline int64_t midnight() { return midnightOf(today()); }

// Weeks begin on Monday, and 1970 began on a Thursday.
constexpr int64_t kThursday = 3;
inline int64_t thisWeek() { return (today() + kThursday) / 7; }
inline int64_t daysSinceMonday() { return (today() + kThursday) % 7; }

// Something that grows back with time: by one in each period, up to a limit. A count above the limit stays as it is.
struct Stock {
  int64_t count, since;
};
Stock grown(Stock stock, int64_t period, int64_t limit);  // up to the present

// --- For levers and the calendar

void setWorldTime(int64_t time);  // time stands there until moveWorldTime moves it
void moveWorldTime(int64_t seconds);
void resetWorldTime();
int64_t clockTime();                           // the machine's time, or what levers have made of it
void stayAhead(int64_t days, int64_t latest);  // from now on worldTime() is never before `latest`

class TimeStandsAt {
 public:
  explicit TimeStandsAt(int64_t time);
  ~TimeStandsAt();

 private:
  const std::optional<int64_t> before_;
};
