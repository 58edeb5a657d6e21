/*
 * Changes the souls kept in commander["soul"] and works out what they add to a tank. Being mounted
 * is noted only on the soul, by its tank and slot; a tank holds no list, so soulsOn finds its
 * souls by searching all of the owner's. Changes to a soul go through keep, which replaces the
 * whole stored record, and mounting or taking off goes through place. The functions take a copy of
 * a soul, so a change counts only once it has been stored.
 */
#include "standin/soul/Souls.h"

#include "rules/FeatureAwards.h"
#include "rules/Tank.h"
#include "standin/Tables.h"
#include "standin/tank/Tanks.h"

namespace soul {
namespace {
// The fragments that a soul of this level is worth in total, not the price of the last step.
int64_t worthAt(int64_t level) { return table("soul_level")[level]["fragment_num"].whole(); }

Value keep(Commander& commander, const Value& soul) {
  commander["soul"][soul["unique_id"].text()] = soul;
  return soul;
}

// Without the last two arguments it takes the soul off: tank 0 and an empty slot mean that it is
// not mounted.
Value place(Commander& commander, Value soul, int64_t tankUid = 0, const std::string& slot = "") {
  soul["tank_unique_id"] = tankUid;
  soul["pos"] = slot;
  return keep(commander, soul);
}
}  // namespace

Value soulsOn(const Commander& owner, int64_t tankUid) {
  Value slots = Value::record();
  for (const auto& [id, soul] : owner["soul"].fields())
    if (const std::string slot = soul["pos"].text(); !slot.empty() && soul["tank_unique_id"].whole() == tankUid)
      slots[slot] = soul;
  return slots;
}

Soul::Sums sumsOf(const Commander& owner, int64_t tankUid) {
  Soul::Sums sums;
  for (const auto& [slot, soul] : soulsOn(owner, tankUid).fields()) {
    // The type decides which column of the level's row counts, so two souls of one level can add
    // to different sums. Souls of the same type add up.
    const int64_t type = table("soul")[soul["soul_id"].whole()]["type"].whole();
    sums[type] += table("soul_level")[soul["level"].whole()][Soul::columnOf(type)].number();
  }
  return sums;
}

Value refuseUnknown(const Game& game) { return game.refuse("You don't have that soul.", "没有该军魂。"); }

Value load(const Game& game, Commander& commander, const Value& soul, const Value& p) {
  const int64_t tankUid = p["tank_unique_id"].whole();
  const std::string slot = p["pos"].text();
  const Value tank = commander["tank"][tankUid], limit = table("soul_position_limit")[slot];
  if (!tank.exists()) return game.refuse(Refusal::kNoSuchTank);
  // The table counts one higher than the tank's `quality`: a slot with `level` 3 opens at quality
  // 2.
  if (!limit.exists() || tank::rowOf(tank)["quality"].whole() + 1 < limit["level"].whole())
    return game.refuse("That slot isn't open.", "该位置尚未开启。");

  Value changed = Value::list();
  // The soul that was in the slot is taken off first, and both go into the reply. If the same soul
  // is mounted again where it already is, this step is skipped, or it would be listed twice.
  if (const Value former = soulsOn(commander, tankUid)[slot]; former.exists() && former != soul)
    changed.add(place(commander, former));
  // A soul that comes from another tank needs no unloading: its old tank and slot are overwritten,
  // so soulsOn no longer finds it there.
  changed.add(place(commander, soul, tankUid, slot));
  commander.did(kMounted, 1, soul);
  return Value::record({{"soul", changed}});
}

Value unload(const Game& game, Commander& commander, const Value& soul, const Value&) {
  if (soul["pos"].text().empty()) return game.refuse("No tank is using that soul.", "没有战车在使用该军魂。");
  return Value::record({{"soul", Value::list({place(commander, soul)})}});
}

Value upgrade(const Game& game, Commander& commander, const Value& soul, const Value&) {
  const int64_t level = soul["level"].whole(), quality = table("soul")[soul["soul_id"].whole()]["quality"].whole();
  if (level >= table("soul_max_level")[quality]["max_level"].whole())
    return game.refuse("Already at the highest level.", "已达最高等级。");
  // Only the difference is paid. If level 2 is worth 30 fragments and level 3 is worth 50, the
  // step costs 20.
  commander.pay(AwardType::TYPE_SOUL_FRAGMENT, worthAt(level + 1) - worthAt(level));
  Value raised = soul;
  raised["level"] = level + 1;
  // keep returns the raised record, so the deed tells the new level.
  commander.did(kUpgraded, 1, keep(commander, raised));
  return Value::record({{"soul", Value::list({raised})}});
}

Value dismantle(const Game& game, Commander& commander, const Value& ids) {
  int64_t fragments = 0;
  for (const Value& id : ids.items()) {
    const Value soul = commander["soul"][id.whole()];
    if (!soul.exists()) return refuseUnknown(game);
    if (!soul["pos"].text().empty()) return game.refuse("Remove that soul first.", "请先卸下该军魂。");
    fragments += worthAt(soul["level"].whole());
    // Removed within the loop, so that an id named twice isn't paid for twice.
    commander["soul"].remove(soul["unique_id"].text());
  }
  // No fragments also covers an empty list of ids.
  if (!fragments) return refuseUnknown(game);
  commander.did(kDismantled, int64_t(ids.size()));
  return Value::record({{"award", commander.receive(AwardType::TYPE_SOUL_FRAGMENT, 0, fragments)}});
}

// Goes by the present garage, whatever the way in which a tank left it. Souls with tank 0 are
// passed over, as they are on no tank.
void freeStranded(Commander& commander, Value& reply) {
  for (const Value& soul : piecesOf(commander, "soul").items())
    if (const int64_t tankUid = soul["tank_unique_id"].whole(); tankUid && !commander["tank"][tankUid].exists())
      reply["soul"].add(place(commander, soul));
}

bool mountNewSoul(Commander& commander, const Game::Words& words) {
  const int64_t tankUid = tank::tankAt(commander, 1)["unique_id"].whole();
  // Both words are checked before receive, so that a wrong one leaves no new soul behind.
  if (!table("soul")[words[0]].exists() || !table("soul_level")[words[1]].exists()) return false;
  Value soul = commander.receive(AwardType::TYPE_SOUL, Value(words[0]).whole(), 1)[0]["soul"];
  soul["level"] = Value(words[1]).whole();
  // With two souls mounted on the tank, the new one goes to "p_3".
  const std::string slot = "p_" + std::to_string(soulsOn(commander, tankUid).size() + 1);
  commander.news["soul"].add(place(commander, soul, tankUid, slot));
  return table("soul_position_limit")[slot].exists();
}

}  // namespace soul
