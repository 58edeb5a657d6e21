// Lists that keep only their latest entries, so that the world doesn't grow without end.
#pragma once
#include "base/Value.h"

// A list with the newest entry first, then as many of the older ones as fit: `most` in all.
inline Value headedBy(const Value& newest, const Value& older, size_t most) {
  Value list = Value::list({newest});
  for (const Value& entry : older.items())
    if (list.size() < most) list.add(entry);
  return list;
}
