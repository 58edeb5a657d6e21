/*
 * Keeps the time last told and the real clock's reading at that moment, and works out the present
 * from the two.
 */
#include "core/ServerClock.h"

#include <algorithm>
#include <cmath>
#include <ctime>

#include "engine/Stage.h"

namespace {
constexpr int64_t kLastMoment = 253'402'300'799;  // the end of the year 9999
int64_t told = 0;
double toldAt = 0;
}  // namespace

// The millionth makes up for rounding: 2.9999999 seconds passed count as 3, not 2.
int64_t serverTime() { return told ? told + int64_t(std::floor(Stage::current().realClock.now() - toldAt + 1e-6)) : 0; }

void setServerTime(int64_t seconds) {
  // A value of 0 or less puts the clock back to its untold state.
  told = std::clamp<int64_t>(seconds, 0, kLastMoment);
  toldAt = Stage::current().realClock.now();
}

int64_t secondsUntil(int64_t moment) {
  const int64_t now = serverTime();
  return moment > now ? moment - now : 0;
}

std::string localTime(int64_t seconds, const std::string& pattern) {
  const std::time_t time = seconds;
  std::tm parts{};
  char text[64];
  if (!localtime_r(&time, &parts)) return "";
  // A result that doesn't fit into `text` comes out empty.
  return {text, std::strftime(text, sizeof text, pattern.c_str(), &parts)};
}
