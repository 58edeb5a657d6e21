/*
 * Puts tanks into a commander's formations, swaps their positions, and tells whether a tank is in
 * use. For each request a short-lived object asks the mode that keeps the formation where it lies
 * and which tanks are dead, then takes a copy of it. Checks and swaps read that copy, while
 * changes go straight to the commander's record. The reply is read from the record again, so it
 * shows the change and whatever the listeners to the deed have done.
 */
#include "standin/garage/Lineup.h"

#include <algorithm>

#include "rules/Expedition.h"
#include "standin/tank/Tanks.h"

namespace garage {
namespace {
using namespace tank;

// One call of formation.lineup.
class Lineup {
 public:
  // Each of the last three members is built from the one before it, so they must stay declared in
  // this order. `field_` is empty if no mode has named a formation for this type, and `change`
  // then refuses everything.
  Lineup(const Game& game, Commander& commander, int64_t type)
      : game_(game),
        commander_(commander),
        isMain_(type == kMainFormation),
        kept_(game.record(formationOfType(type), commander)),
        field_(kept_["field"].text()),
        formation_(formationOf(commander, field_)) {}

  Value change(const Value& p) {
    const int64_t way = p["lineup_type"].whole();
    if (!field_.empty() && way == LineupType::PUT) return put(p["param1"].text(), p["param2"].whole());
    if (!field_.empty() && way == LineupType::EXCHANGE) return exchange(p["param1"].text(), p["param2"].text());
    return game_.refuse("The formation can't be changed like that.", "无法这样调整阵型。");
  }

 private:
  Value put(const std::string& position, int64_t uniqueId) {
    if (standing(position) == kLocked) return refuseLocked();
    // All the checks come before the first write, so a refused request leaves the formation as it
    // was.
    if (!commander_["tank"][uniqueId].exists()) return game_.refuse(Refusal::kNoSuchTank);
    for (const auto& [other, tank] : formation_.fields())
      if (tank.whole() == uniqueId) return game_.refuse("This tank is already in the formation.", "该战车已上阵。");
    if (std::ranges::count(kept_["dead"].items(), Value(uniqueId)))
      return game_.refuse("Revive this tank first.", "请先复活这辆战车。");

    // Either the tank that has to leave or, for a free position, kEmpty, which replyWith skips.
    const int64_t replaced = standing(position);
    commander_[field_][position] = uniqueId;
    // Only the main formation reports the deed. It comes after the write and before the reply, so
    // listeners see the new formation and the reply shows both tanks as they left them.
    if (isMain_) commander_.did(kPutTank, 1, Value::record({{"unique_id", uniqueId}, {"replaced", replaced}}));
    return replyWith({uniqueId, replaced});
  }

  Value exchange(const std::string& one, const std::string& other) {
    if (standing(one) == kLocked || standing(other) == kLocked) return refuseLocked();
    // A tank can't stand on two positions, so equal values mean that both positions are empty or
    // that the same one was named twice.
    if (standing(one) == standing(other)) return game_.refuse("There is no tank to move.", "没有可移动的战车。");
    // The swap needs no temporary variable: `standing` reads the copy taken at the start, which
    // this write doesn't touch.
    commander_[field_][one] = standing(other);
    commander_[field_][other] = standing(one);
    return replyWith({standing(one), standing(other)});
  }

  // The tank on that position before the change. Names that aren't positions count as locked.
  int64_t standing(const std::string& position) const { return formation_[position].whole(kLocked); }
  Value refuseLocked() const {
    return game_.refuse("Still locked. Raise your commander level.", "该位置尚未解锁，请先提升指挥官等级。");
  }

  // Takes the formation from the commander anew, since `formation_` still shows it before the
  // change. `concerned` may contain kEmpty, for which there is no tank to tell of.
  Value replyWith(std::initializer_list<int64_t> concerned) const {
    Value reply = Value::record({{"formation", formationOf(commander_, field_)}, {"tank", Value::record()}});
    for (const int64_t uniqueId : concerned)
      if (uniqueId != kEmpty)
        reply["tank"][std::to_string(uniqueId)] = tankRecord(game_, commander_, commander_["tank"][uniqueId]);
    return reply;
  }

  // The references are only good for the length of one call, which is why lineUp makes a new
  // object for each request.
  const Game& game_;
  Commander& commander_;
  const bool isMain_;
  const Value kept_;
  const std::string field_;
  const Value formation_;
};
}  // namespace

Value lineUp(const Game& game, Commander& commander, const Value& p) {
  return Lineup(game, commander, p["type"].whole()).change(p);
}

// Looks through the main formation and the one that the expedition names, then falls back on the
// tank's own training flag. A formation kept by some other mode doesn't count.
bool serves(const Game& game, Commander& commander, const Value& tank) {
  const Value expedition = game.record(formationOfType(Expedition::kFormation), commander);
  // With as_const the fields are only read through the const operator, though the commander was
  // passed in as changeable.
  for (const std::string& field : {std::string("formation"), expedition["field"].text()})
    for (const auto& [position, uniqueId] : std::as_const(commander)[field].fields())
      if (uniqueId == tank["unique_id"]) return true;
  return tank["is_train"].flag();
}

}  // namespace garage
