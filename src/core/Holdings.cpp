/*
 * Gathers what features tell of their parts and finds the first place where two such records
 * differ. Features register functions, not values, so holdings() asks them anew at each call.
 * firstDifference is strict about which parts exist, then differenceAt descends record by record
 * and treats empty values as equal.
 */
#include "core/Holdings.h"

#include <set>

#include "core/Http.h"
#include "core/Registry.h"

namespace {
Registry<std::string, std::function<Value()>> parts("part of the holdings");

// The names of both sides, sorted, so that a field which one side lacks is compared too.
std::set<std::string> fieldsOf(const Value& client, const Value& server) {
  std::set<std::string> names;
  for (const Value& side : {client, server})
    for (const auto& [name, field] : side.fields()) names.insert(name);
  return names;
}

bool isNothing(const Value& value) { return !value.exists() || value == Value(0) || value == Value(""); }
std::string shown(const Value& value) { return value.exists() ? value.json() : "nothing"; }

std::optional<std::string> differenceAt(const std::string& path, const Value& client, const Value& server) {
  // Client {"24": 0} and server {} agree: under "24", 0 meets an absent value, and both are
  // nothing.
  if (client == server || (isNothing(client) && isNothing(server))) return std::nullopt;
  if (!client.isRecord() || !server.isRecord())
    return path + ": the client holds " + shown(client) + ", the server " + shown(server);
  for (const std::string& name : fieldsOf(client, server))
    if (auto difference = differenceAt(path + "/" + name, client[name], server[name])) return difference;
  return std::nullopt;
}
}  // namespace

void onHoldings(const std::string& name, std::function<Value()> tell) { parts.add(name, std::move(tell)); }

void onHoldings(const std::string& name, const std::string& question, std::function<Value()> tell) {
  // Checked whenever the holdings are gathered, not at registration.
  onHoldings(name, [question, tell = std::move(tell)] { return Http::isCurrent(question) ? tell() : kNotFetched; });
}

Value holdings() {
  Value all = Value::record();
  for (const auto& [name, tell] : parts.all()) all[name] = tell();
  return all;
}

std::optional<std::string> firstDifference(const Value& client, const Value& server) {
  for (const std::string& name : fieldsOf(client, server)) {
    if (client[name].exists() != server[name].exists())
      return name + ": only the " + (client[name].exists() ? "client" : "server") + " tells what it holds";
    // Stands after the test above, so a part not fetched must still be told by the server.
    if (client[name] == Value(kNotFetched)) continue;
    if (auto difference = differenceAt(name, client[name], server[name])) return difference;
  }
  return std::nullopt;
}
