// What the client knows of the commander, in a form that can be compared with what the server knows. The command
// `agree` of a drive, which plays the game by a file, does so. A feature tells its part in its `install`, and its
// counterpart in standin/ adds the same to the record "holdings":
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

void onHoldings(const std::string& name, std::function<Value()> tell);  // each name belongs to one feature
Value holdings();                                                       // all parts by their names

// A part's value while the client hasn't asked for that part, which the login doesn't bring. It agrees with anything.
inline constexpr char kNotFetched[] = "not fetched";
// For a part that only the answer to `question` brings: it is told while that answer holds (Http::isCurrent), else
// kNotFetched.
void onHoldings(const std::string& name, const std::string& question, std::function<Value()> tell);

// A record of these properties, each under the server's name for it.
template <class... Properties>
Value recordOf(const Properties&... properties) {
  return Value::record({{properties.name(), properties()}...});
}

// All records by their ids, each in the form that `tell` gives it.
template <class T, class Tell>
Value holdingsOf(const Records<T>& records, Tell tell) {
  Value held = Value::record();
  for (const auto& [id, record] : records.all()) held[std::to_string(id)] = tell(*record);
  return held;
}

// The first difference, such as "tanks/3/level: the client holds 1, the server 2". A part that only one side tells is a
// difference, too.
std::optional<std::string> firstDifference(const Value& client, const Value& server);
