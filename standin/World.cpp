#include "standin/World.h"

#include <algorithm>

Commander* World::loggedIn(const std::string& cid, const std::string& sign) {
  for (auto& [id, commander] : commanders)
    if (!cid.empty() && commander.cid == cid && commander.sign == sign) return &commander;
  return nullptr;
}

Commander* World::latest() {
  const auto logins = [](const auto& entry) { return entry.second["login"].whole(); };
  const auto latest = std::ranges::max_element(commanders, {}, logins);
  return latest == commanders.end() ? nullptr : &latest->second;
}

std::string World::json() const {
  Value everybody = Value::record();
  for (const auto& [id, commander] : commanders) everybody[std::to_string(id)] = commander;
  return Value::record({{"accounts", accounts}, {"commanders", everybody}}).json();
}

std::optional<World> World::read(const std::string& json) {
  const auto record = Value::parse(json);
  if (!record || !(*record)["accounts"].isRecord() || !(*record)["commanders"].isRecord()) return std::nullopt;
  World world;
  world.accounts = (*record)["accounts"];
  for (const auto& [id, commander] : (*record)["commanders"].fields())
    world.commanders[Value(id).whole()] = Commander(commander);
  return world;
}
