// What the client holds of the commander, in a form that can be laid beside the server's: a drive's `agree` does so.
// A feature tells its part in its `install`, and its counterpart in standin/ adds the same to the record "holdings":
//
//   onHoldings("items", [] { return Value::record({{"24", 3}}); });
//
// Keep things in records by their ids, so that no order matters. Within a part 0, "" and what is absent are alike.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "base/Value.h"
#include "core/Records.h"

void onHoldings(const std::string& name, std::function<Value()> tell);  // one owner for each name
Value holdings();                                                       // all parts by their names

// Told for a part that the login does not bring, until the client has asked for it. It agrees with anything.
inline constexpr char kNotFetched[] = "not fetched";
// For a part that only the answer to `question` brings: it is told while that answer holds (Http::isCurrent), else
// kNotFetched.
void onHoldings(const std::string& name, const std::string& question, std::function<Value()> tell);

// Properties of a record, under the names that the server has for them.
template <class... Properties>
Value recordOf(const Properties&... properties) {
  return Value::record({{properties.name(), properties()}...});
}

// Records by their ids, each as `tell` gives it.
template <class T, class Tell>
Value holdingsOf(const Records<T>& records, Tell tell) {
  Value held = Value::record();
  for (const auto& [id, record] : records.all()) held[std::to_string(id)] = tell(*record);
  return held;
}

// "tanks/3/level: the client holds 1, the server 2". A part that only one side tells is a difference, too.
std::optional<std::string> firstDifference(const Value& client, const Value& server);
