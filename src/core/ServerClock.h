// The server's clock, in seconds since 1970: what the last reply said, and the real time that has passed since.
#pragma once
#include <cstdint>
#include <string>

int64_t serverTime();  // 0 before the first reply
void setServerTime(int64_t seconds);
int64_t secondsUntil(int64_t moment);  // 0 once the moment has passed

// A time of the server in the device's zone, by a pattern of strftime: "%Y-%m-%d %H:%M".
std::string localTime(int64_t seconds, const std::string& pattern);
