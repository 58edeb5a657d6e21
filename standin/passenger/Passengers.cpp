/*
 * Manages the passengers who sit on a commander's tanks: how they come, where they sit, how they
 * learn and what they add. Each is a piece in the commander's record that names his tank by
 * `tank_unique_id`; the tank itself knows nothing of him here, so questions about a crew go
 * through `tankOf`. New passengers come in through `welcome`, which also enters them in the
 * collection. The requests `mount` and `upgrade` answer with the whole crew from `crewOf`,
 * `recruit` with the pools as well.
 */
#include "standin/passenger/Passengers.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "rules/FeatureAwards.h"
#include "rules/Passenger.h"
#include "standin/Tables.h"
#include "standin/events/Event.h"
#include "standin/tank/Tanks.h"

namespace passenger {
using namespace Passenger;

namespace {
const Value& rowOf(const Value& passenger) { return table("passenger")[passenger["pass_id"].whole()]; }
int64_t kindOf(const Value& passenger) { return rowOf(passenger)["type"].whole(); }
Training trainingOf(const Value& passenger) { return {passenger["level"].whole(), passenger["exp"].whole()}; }

// The tank on which a passenger sits; 0 when he is free. He is also free if his tank has left the garage.
int64_t tankOf(const Commander& commander, const Value& passenger) {
  // Reads the id from the tank and not from the passenger, so a tank that is gone gives 0 without
  // anyone having to clear the passenger's field.
  return commander["tank"][passenger["tank_unique_id"].whole()]["unique_id"].whole();
}

Value crewOf(const Commander& commander) {
  Value list = Value::list(), collect = Value::list(), join = Value::list();
  for (Value told : piecesOf(commander, "passenger").items()) {
    const int64_t tankUid = tankOf(commander, told);
    told["tank_unique_id"] = tankUid;
    told["isjoin"] = tankUid ? kYes : kNo;
    // His kind is also his seat, which is why a tank holds one passenger of each kind.
    told["pos"] = tankUid ? kindOf(told) : 0;
    told["iscomplete"] = kYes;
    told["num"] = 1;
    list.add(told);
    if (tankUid) join.add(told["unique_id"]);
  }
  // Fragments stand in the same list as passengers. Their negative ids keep them apart: fragments
  // of passenger 20 get the unique id -20.
  for (const auto& [key, count] : commander["passenger_fragments"].fields())
    if (const int64_t id = Value(key).whole(); count.whole() > 0)
      list.add(
          Value::record({{"unique_id", -id}, {"pass_id", id}, {"num", count}, {"isjoin", kNo}, {"iscomplete", kNo}}));
  for (const auto& [id, isCollected] : commander["passengers_collected"].fields()) collect.add(Value(id).whole());
  // The pools' record comes into being with the first free recruitment, so until then this is his
  // first.
  const bool isFirst = !commander["passenger_pools"].exists();
  return Value::record(
      {{"passenger", Value::record({{"passengerlist", list}, {"collect", collect}, {"first", isFirst}})},
       {"joinlist", Value::record({{"join", join}, {"property", Value::list()}})}});
}

// Gives 0 for a pool that was never used, a moment long past, so the first recruitment there is
// free.
int64_t freeFrom(const Commander& commander, const Pool& pool) {
  return commander["passenger_pools"][pool.name].whole();
}

// The attributes that a collected passenger can raise, by his row's `tujian_type`, which counts from 1.
constexpr double TankBonus::*kCollectionKinds[] = {&TankBonus::attack,   &TankBonus::defense,   &TankBonus::blood,
                                                   &TankBonus::wear,     &TankBonus::morale,    &TankBonus::antiWear,
                                                   &TankBonus::hit,      &TankBonus::dodge,     &TankBonus::crit,
                                                   &TankBonus::critHurt, &TankBonus::disarmAnti};

Value refuseUnknown(const Game& game) { return game.refuse("You don't have that passenger.", "没有该乘员。"); }
}  // namespace

// Which of several equal passengers is the leader depends on the commander, so that two who meet seldom show the same
// face.
int64_t leaderOf(const Commander& commander, const Value& formation) {
  // Compared from left to right: generals come first, then quality, then level. Between equals,
  // the ids decide: for commander 7, passengers 20 and 25 give 27 % 10 = 7 and 32 % 10 = 2, so 20
  // leads; for commander 3 they give 3 and 8, so 25 does.
  std::tuple<bool, int64_t, int64_t, int64_t, int64_t> best;
  // An empty position has to be skipped by its 0, or it would match the free passengers, whose
  // tank is 0 too.
  for (const auto& [id, one] : commander["passenger"].fields())
    for (const auto& [position, tankUid] : formation.fields())
      if (tankUid.whole() > 0 && tankUid.whole() == tankOf(commander, one))
        best = std::max(best, {kindOf(one) == kGeneral, rowOf(one)["quality"].whole(), one["level"].whole(),
                               (one["pass_id"].whole() + commander.id()) % 10, one["pass_id"].whole()});
  // Stays 0 if no passenger sits on a tank of the formation.
  return std::get<4>(best);
}

// Adds up two sources: the collection, which raises every tank of the commander alike, and the
// crew that sits on this one.
TankBonus bonusOf(const Commander& commander, const Value& tank) {
  TankBonus sum;
  for (const auto& [id, isCollected] : commander["passengers_collected"].fields()) {
    const Value& row = table("passenger")[id];
    // A row whose kind lies outside the list, such as 0 for none, adds nothing.
    const int64_t kind = row["tujian_type"].whole();
    if (kind >= 1 && kind <= std::ssize(kCollectionKinds))
      sum.*kCollectionKinds[kind - 1] += row["tujian_val"].number();
  }
  Passenger::Bonus crew;
  for (const auto& [id, one] : commander["passenger"].fields())
    if (tankOf(commander, one) == tank["unique_id"].whole()) crew += bonusAt(rowOf(one), one["level"].whole());
  sum += {.attack = double(crew.atk), .defense = double(crew.def), .blood = double(crew.hp)};
  return sum;
}

Value welcome(Commander& commander, const Value& award) {
  const auto newRecord = [](int64_t id) { return Value::record({{"pass_id", id}, {"level", 1}, {"exp", 0}}); };
  // The collection keeps a passenger even after he is used up for an upgrade. An award of 0, as
  // `gatherFragments` often passes on, mustn't enter him.
  if (award["num"].whole() > 0) commander["passengers_collected"][award["id"].text()] = true;
  return pieceGoods("passenger", newRecord).credit(commander, award);
}

Value gatherFragments(Commander& commander, const Value& award) {
  const int64_t id = award["id"].whole();
  // Never falls below 0, even if the award's number is negative. Whole passengers are then split
  // off: if 10 fragments made one, 7 held and 15 more would give two passengers and leave 2.
  const int64_t count = std::max<int64_t>(commander["passenger_fragments"][id].whole() + award["num"].whole(), 0);
  commander["passenger_fragments"][std::to_string(id)] = count % kFragmentsOfOne;
  welcome(commander, awardOf(AwardType::PASSENGER, id, count / kFragmentsOfOne));
  // Tells of the fragments only, not of the passengers they became.
  return Value::list({award});
}

void furnishPassengers(Commander& commander) {
  // Each pair is a usual passenger: how many levels after the opening of this feature he comes, and his id. The first
  // two are like those that signing in soon brings to every player. The others are recruited with time.
  constexpr std::pair<int64_t, int64_t> kUsual[] = {{0, 20}, {0, 25}, {15, 8}, {25, 13}};
  // Every tank gets passengers of its own. If the feature opened at level 20, a commander of level
  // 36 would have 20, 25 and 8 on each tank, but not yet 13, who comes at 45.
  for (int position = 1; position <= kPositions; ++position)
    for (const auto& [later, id] : kUsual)
      if (const Value tank = tank::tankAt(commander, position);
          tank.exists() && commander.level() >= events::openingLevel("passenger") + later) {
        // The unique id is given only when the passenger is credited, so it is taken from the
        // answer of `welcome`.
        const int64_t uniqueId =
            welcome(commander, awardOf(AwardType::PASSENGER, id, 1))[0]["passenger"]["unique_id"].whole();
        commander["passenger"][std::to_string(uniqueId)]["tank_unique_id"] = tank["unique_id"];
      }
}

bool isOpenTo(const Commander& commander) { return commander.level() >= events::openingLevel("passenger"); }

Value stateOf(const Commander& commander) {
  Value state = crewOf(commander);
  for (const Pool& pool : kPools) {
    const int64_t moment = freeFrom(commander, pool);
    // `cdtime` is the moment at which the pool is free again, not the time that is left.
    state["extract"][pool.name] = Value::record({{"status", moment <= worldTime() ? kYes : kNo}, {"cdtime", moment}});
  }
  return state;
}

Value recruit(const Game& game, Commander& commander, const Value& p) {
  const Pool* pool = std::ranges::find(kPools, p["type"].whole(), &Pool::type);
  if (pool == std::end(kPools)) return game.refuse("Nobody is recruited there.", "没有这种招募。");
  // Only a free recruitment starts the cooldown; a paid one leaves the time of the next free one
  // as it is.
  if (freeFrom(commander, *pool) <= worldTime())
    commander["passenger_pools"][pool->name] = worldTime() + pool->cooldown;
  else
    commander.pay(pool->currency, pool->price);
  const Value award = commander.receive(commander.drawRow(table(pool->table))["award"]);
  commander.did(kRecruited, 1, Value::record({{"type", pool->type}}));
  // Told after the award has come in, so that the new passenger and the pool's new time are in it.
  Value reply = stateOf(commander);
  reply["award"] = award;
  return reply;
}

// Seats a passenger if `type` is `kYes`, and takes him off if it is `kNo`. Seating him elsewhere
// needs no dismounting first, as his one field is overwritten.
Value mount(const Game& game, Commander& commander, const Value& p) {
  const Value passenger = commander["passenger"][p["passengid"].whole()];
  const int64_t tankUid = p["tankid"].whole();
  const auto seat = [&](const Value& whom, int64_t on) {
    commander["passenger"][whom["unique_id"].text()]["tank_unique_id"] = on;
  };
  if (!passenger.exists()) return refuseUnknown(game);
  if (!commander["tank"][tankUid].exists()) return game.refuse(Refusal::kNoSuchTank);
  if (p["type"].whole() != kYes) {
    if (p["type"].whole() != kNo || tankOf(commander, passenger) != tankUid)
      return game.refuse("That passenger isn't on this tank.", "该乘员不在这辆战车上。");
    seat(passenger, 0);
    return crewOf(commander);
  }
  if (kindOf(passenger) == kNurse)
    return game.refuse("Nurses can only be used up for upgrades.", "护士不能上车，可用来给其他乘员升级。");
  // Frees the seat for his kind. If he already sits there himself, he is put off as well, so he
  // must be seated after this loop.
  for (const Value& other : piecesOf(commander, "passenger").items())
    if (tankOf(commander, other) == tankUid && kindOf(other) == kindOf(passenger)) seat(other, 0);
  seat(passenger, tankUid);
  commander.did(kMounted, 1, passenger);
  return crewOf(commander);
}

Value upgrade(const Game& game, Commander& commander, const Value& p) {
  const Value& levels = table("passenger_level");
  Value pupil = commander["passenger"][p["passengid"].whole()];
  if (!pupil.exists()) return refuseUnknown(game);
  if (kindOf(pupil) == kNurse || isAtTop(levels, trainingOf(pupil).level))
    return game.refuse("That passenger can't be upgraded.", "该乘员无法升级。");
  if (!p["material"].isList() || p["material"].size() < 1 || p["material"].size() > kMostMaterial)
    return game.refuse("Choose one to four passengers to use up.", "请选择1至4名乘员作为材料。");

  int64_t exp = 0;
  for (const Value& id : p["material"].items()) {
    const Value material = commander["passenger"][id.whole()];
    // Each material is removed as soon as it is counted, so an id that is named twice isn't found
    // the second time and is refused. Passengers on a tank can't be used up.
    if (!material.exists() || material == pupil || tankOf(commander, material))
      return game.refuse("That passenger can't be used up.", "该乘员不能用作材料。");
    exp += worthOf(levels, rowOf(material), trainingOf(material));
    commander["passenger"].remove(material["unique_id"].text());
  }
  // The material's worth is added up first and learned in one go, starting from his present level
  // and experience.
  const Training reached = afterLearning(levels, rowOf(pupil), trainingOf(pupil), exp);
  pupil["level"] = reached.level;
  pupil["exp"] = reached.exp;
  commander["passenger"][pupil["unique_id"].text()] = pupil;
  commander.did(kUpgraded, 1, pupil);
  return crewOf(commander);
}

void handCrewOver(Commander& commander, int64_t from, int64_t to) {
  // Free passengers count as on tank 0, so without this check a `from` of 0 would seat them all on
  // `to`.
  if (!commander["tank"][from].exists()) return;
  std::set<int64_t> taken;
  const Value passengers = piecesOf(commander, "passenger");
  for (const Value& one : passengers.items())
    if (tankOf(commander, one) == to) taken.insert(kindOf(one));
  // Whoever finds his seat taken stays behind: if `to` has a general, the general of `from` keeps
  // his place.
  for (const Value& one : passengers.items())
    if (tankOf(commander, one) == from && !taken.contains(kindOf(one)))
      commander["passenger"][one["unique_id"].text()]["tank_unique_id"] = to;
}

Value heldCrew(const Commander& commander) {
  Value held = Value::record();
  // `crew` is named in the loop's head so that the list outlives the loop. Fragments are in it
  // too, under their negative ids; as they have no level, they are told as level 1.
  for (const Value crew = crewOf(commander); const Value& one : crew["passenger"]["passengerlist"].items())
    held[one["unique_id"].text()] = Value::record({{"pass_id", one["pass_id"]},
                                                   {"num", one["num"]},
                                                   {"level", one["level"].whole(1)},
                                                   {"exp", one["exp"]},
                                                   {"tank", one["tank_unique_id"]}});
  return held;
}

}  // namespace passenger
