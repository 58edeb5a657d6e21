// The world's time, in seconds since 1970. Levers move it; without them the machine's clock counts.
#pragma once
#include <cstdint>

int64_t worldTime();

// Something that comes back with time: one in each period, until there are as many as the limit tells. What lies above
// it stays.
struct Stock {
  int64_t count, since;
};
Stock grown(Stock stock, int64_t period, int64_t limit);  // up to the present
