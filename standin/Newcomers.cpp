// What a new player's commander has when he begins.
#include <algorithm>

#include "standin/Game.h"
#include "standin/Tables.h"

// Fills a new commander in a fixed order: first the records below, then what each welcome adds,
// and last `reckon`, which thus finds everything that the welcomes gave.
Commander& Game::enlist(const std::string& nickname, int64_t server) {
  auto& commanders = world.commanders;
  // The last key is the highest, so the new id is one above it. The maximum covers an empty world,
  // and one whose ids all lie below `kFirstPlayerId`.
  const int64_t id = std::max(kFirstPlayerId, commanders.empty() ? 0 : commanders.rbegin()->first + 1);
  Commander& commander = commanders.emplace(id, Commander(*this)).first->second;
  commander["server"] = server;
  commander["joined"] = worldTime();
  commander["baseinfo"] =
      Value::record({{"level", newcomers.level},
                     {"nickname", nickname.empty() ? say("Commander ", "指挥官") + std::to_string(id) : nickname},
                     {"kid", id},
                     {"uid", 0},
                     {"exp", 0},
                     {"fight_power", 0},
                     {"headicon", "head_1"}});
  commander["recharge"] = Value::record({{"diamond", 100},
                                         {"vip_level", 0},
                                         {"is_draw_daily", 0},
                                         {"amount", 0},
                                         {"gift", Value::record()},
                                         {"payment_diamond_added", 0},
                                         {"payment_diamond_added_first", Value::list()}});
  // Currencies whose row has a `record` are left out of `resource`. The loop must come before the
  // lines for silver and energy, or it would set them back to 0.
  for (const auto& [type, currency] : table("currency").fields())
    if (!currency["record"].exists()) commander["resource"][currency["key"].text()] = 0;
  commander["resource"]["silver"] = 10000;
  commander["resource"]["energy"] = 150;
  commander["resource"]["energy_uptime"] = worldTime();
  for (const Welcome& welcome : welcomes_) welcome(commander);
  reckon(commander);
  return commander;
}
