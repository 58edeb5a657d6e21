#include "standin/battle/Reports.h"

#include <tuple>

namespace battle {
namespace {
// Under this name, a commander's record keeps his last `fight`, its `summary` and, once he has shared it, its `id`.
constexpr std::string_view kLatest = "latest fight";
// Under this name, the world keeps the `last id` that was given to a fight, and the fights that are `kept`, by id.
constexpr std::string_view kKept = "fights";

// --- Packing: a thing becomes the list of its fields. Add new fields at the end, for saved worlds hold such lists.

auto fieldsOf(Tank& t) {
  return std::tie(t.name, t.kid, t.tankId, t.uniqueId, t.icon, t.quality, t.type, t.level, t.commonSkill, t.compatSkill,
                  t.maxBlood, t.blood, t.morale, t.attack, t.defense, t.wear, t.antiWear, t.hit, t.dodge, t.crit,
                  t.critHurt, t.disarmAnti);
}
auto fieldsOf(Side& s) { return std::tie(s.nickname, s.level, s.passenger, s.tanks); }
auto fieldsOf(Fight& f) {
  return std::tie(f.type, f.left, f.right, f.seed, f.ext, f.laterWaves, f.rounds, f.whenTimeIsUp, f.reinforcements,
                  f.reinforcementRound, f.retreatRound, f.recoveredBlood, f.recoveredMorale);
}

template <class Thing>
Value pack(Thing thing) {
  Value list = Value::list();
  if constexpr (std::is_same_v<Thing, Tank>)
    if (!thing.isAlive()) return list;
  if constexpr (std::is_enum_v<Thing>)
    return int(thing);
  else if constexpr (std::is_constructible_v<Value, Thing>)
    return thing;
  else if constexpr (std::ranges::range<Thing>)
    for (const auto& item : thing) list.add(pack(item));
  else
    std::apply([&](const auto&... field) { (list.add(pack(field)), ...); }, fieldsOf(thing));
  return list;
}

template <class Thing>
void unpack(const Value& packed, Thing& thing) {
  [[maybe_unused]] int64_t index = 0;
  if constexpr (std::is_same_v<Thing, std::vector<Side>>) thing.resize(packed.size());
  if constexpr (std::is_same_v<Thing, Value>)
    thing = packed;
  else if constexpr (std::is_same_v<Thing, std::string>)
    thing = packed.text();
  else if constexpr (std::is_floating_point_v<Thing>)
    thing = packed.number();
  else if constexpr (std::is_scalar_v<Thing>)
    thing = Thing(packed.whole());
  else if constexpr (std::ranges::range<Thing>)
    for (auto& item : thing) unpack(packed[index++], item);
  else
    std::apply([&](auto&... field) { (unpack(packed[index++], field), ...); }, fieldsOf(thing));
}

// --- Sharing

Value share(Game& game, Commander& commander) {
  const Value latest = commander[kLatest];
  if (!latest.exists()) return game.refuse("There is no fight to share yet.", "还没有可分享的战斗。");
  // A fight that is shared twice is kept once, so that nobody crowds out the others' reports.
  if (!game.world.shared[kKept]["kept"][latest["id"].text()].exists())
    commander[kLatest]["id"] = keep(game, unpacked(latest["fight"]));
  Value details = latest["summary"];
  details["combat_id"] = commander[kLatest]["id"];
  commander.did(kShared, 1, details);
  return Value::record();
}
}  // namespace

Value packed(const Fight& fight) { return pack(fight); }

Fight unpacked(const Value& packed) {
  Fight fight;
  unpack(packed, fight);
  return fight;
}

Value historyOf(const Value& packed) {
  Fight fight = unpacked(packed);
  for (const char* mark : {"is_history", "skip"}) fight.ext[mark] = 1;
  return play(fight).record;
}

Result engage(Commander& commander, Fight& fight, const Value& told) {
  fight.seed = commander.draw(INT32_MAX);
  const Result result = play(fight);
  Value summary = Value::record({{"fight_type", fight.type},
                                 {"is_win", int(result.verdict)},
                                 {"rounds", result.rounds},
                                 {"enemy", fight.right.nickname}});
  for (const auto& [name, field] : told.fields()) summary[name] = field;
  commander[kLatest] = Value::record({{"fight", packed(fight)}, {"summary", summary}});
  commander.did(kFought, 1, summary);
  return result;
}

int64_t keep(Game& game, const Fight& fight, const Value& awards) {
  Value& shared = game.world.shared;
  const int64_t id = shared[kKept]["last id"].whole() + 1;
  shared[kKept]["last id"] = id;
  Value kept = Value::record({{"fight", packed(fight)}});
  if (awards.size()) kept["award"] = awards;
  shared[kKept]["kept"][std::to_string(id)] = kept;
  shared[kKept]["kept"].remove(std::to_string(id - int64_t(kKeptFights)));
  return id;
}

// Modes that keep their fights themselves add the packed `fight` to the record "report", whose `combat_id` tells which
// one is asked for.
Value showCombat(const Game& game, Commander& commander, const Value& combatId) {
  Value kept = game.world.shared[kKept]["kept"][combatId.text()];
  if (!kept.exists()) kept = game.record("report", commander, Value::record({{"combat_id", combatId}}));
  if (!kept["fight"].exists()) return game.refuse(Refusal::kReportGone);
  Value reply = Value::record({{"combat", historyOf(kept["fight"])}});
  if (kept["award"].exists()) reply["award"] = kept["award"];
  return reply;
}

void installReports(Game& game) {
  game.onMethod("user.show_combat",
                [&game](Commander& commander, const Value& p) { return showCombat(game, commander, p["combat_id"]); });
  game.onMethod("user.share", [&game](Commander& commander, const Value&) { return share(game, commander); });
}

}  // namespace battle
