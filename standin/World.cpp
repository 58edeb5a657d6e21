#include "standin/World.h"

#include <algorithm>

Commander* World::find(int64_t id) {
  const auto found = commanders.find(id);
  return found == commanders.end() ? nullptr : &found->second;
}

Commander* World::named(const std::string& nickname) {
  for (auto& [id, commander] : commanders)
    if (commander.nickname() == nickname) return &commander;
  return nullptr;
}

Commander* World::loggedIn(const std::string& cid, const std::string& sign) {
  for (auto& [id, commander] : commanders)
    if (!cid.empty() && commander.cid == cid && commander.sign == sign) return &commander;
  return nullptr;
}

Commander* World::latest() {
  const auto logins = [](const auto& entry) { return entry.second["login"].whole(); };
  const auto latest = std::ranges::max_element(commanders, {}, logins);
  return latest == commanders.end() || !logins(*latest) ? nullptr : &latest->second;
}

void World::returnTo(const World& earlier) {
  accounts = earlier.accounts;
  shared = earlier.shared;
  std::erase_if(commanders, [&](const auto& entry) { return !earlier.commanders.contains(entry.first); });
  for (const auto& [id, commander] : earlier.commanders) commanders.insert_or_assign(id, commander);
}

std::string World::json() const {
  Value everybody = Value::record();
  for (const auto& [id, commander] : commanders) everybody[std::to_string(id)] = commander;
  return Value::record({{"accounts", accounts}, {"commanders", everybody}, {"shared", shared}}).json();
}

bool World::read(const std::string& json, const Game& game) {
  const Value record = Value::parse(json).value_or(Value());
  if (!record["accounts"].isRecord() || !record["commanders"].isRecord()) return false;
  accounts = record["accounts"];
  if (record["shared"].isRecord()) shared = record["shared"];
  for (const auto& [id, commander] : record["commanders"].fields())
    commanders.emplace(Value(id).whole(), Commander(game, commander));
  return true;
}
