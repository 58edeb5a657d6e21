// The server's clock, in seconds since 1970: what the last reply said, and the real time that has passed since.
#pragma once
#include <cstdint>

int64_t serverTime();  // 0 before the first reply
void setServerTime(int64_t seconds);
