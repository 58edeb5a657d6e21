#include "standin/Clock.h"

#include <algorithm>
#include <ctime>
#include <utility>

#include "base/Clock.h"

namespace {
std::optional<int64_t> told;  // the time that a drive has set
int64_t movedBy = 0, daysAhead = 0, notBefore = 0;
std::optional<int64_t> standing;
}  // namespace

int64_t worldTime() { return standing.value_or(std::max(clockTime() + daysAhead * kDay, notBefore)); }

int64_t zoneShift(int64_t time) {
  const std::time_t moment = time;
  std::tm parts{};
  localtime_r(&moment, &parts);
  return parts.tm_gmtoff;
}

// As summer time ends, an hour comes twice: the first one counts. As it begins, an hour is left out: its times fall
// into the next one.
int64_t timeOn(int64_t day, int64_t secondOfDay) {
  const int64_t wall = day * kDay + secondOfDay;
  const auto [winter, summer] = std::minmax({zoneShift(wall - kDay), zoneShift(wall + kDay)});
  return zoneShift(wall - summer) == summer ? wall - summer : wall - winter;
}

Stock grown(Stock stock, int64_t period, int64_t limit) {
  const int64_t periods = std::max<int64_t>(0, worldTime() - stock.since) / period;
  if (stock.count + periods >= limit) return {std::max(stock.count, limit), worldTime()};
  return {stock.count + periods, stock.since + periods * period};  // the part of a period that has passed isn't lost
}

void setWorldTime(int64_t time) { told = time; }
void moveWorldTime(int64_t seconds) { movedBy += seconds; }

int64_t clockTime() { return told.value_or(int64_t(wallTime())) + movedBy; }
void stayAhead(int64_t days, int64_t latest) { daysAhead = days, notBefore = latest; }

void resetWorldTime() {
  told.reset();
  movedBy = daysAhead = notBefore = 0;
}

TimeStandsAt::TimeStandsAt(int64_t time) : before_(std::exchange(standing, time)) {}
TimeStandsAt::~TimeStandsAt() { standing = before_; }
