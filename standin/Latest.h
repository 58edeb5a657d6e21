// Lists that keep only their latest entries, so that the world doesn't grow without end.
#pragma once
#include <algorithm>

#include "base/Value.h"

// A list with the newest entry first, then as many of the older ones as fit: `most` in all.
inline Value headedBy(const Value& newest, const Value& older, size_t most) {
  Value list = Value::list({newest});
  for (const Value& entry : older.items())
    if (list.size() < most) list.add(entry);
  return list;
}

// The same for a list to which several players add: whoever has written a third of a full one loses his own oldest
// entry instead of another's. `writerOf` tells an entry's writer.
Value headedBy(const Value& newest, const Value& older, size_t most, const auto& writerOf) {
  const auto isHis = [&](const Value& entry) { return writerOf(entry) == writerOf(newest); };
  auto own = std::ranges::count_if(older.items(), isHis);
  if (older.size() < most || 3 * size_t(own) < most) return headedBy(newest, older, most);
  Value list = Value::list({newest});
  for (const Value& entry : older.items())
    if (!isHis(entry) || --own > 0) list.add(entry);
  return list;
}
