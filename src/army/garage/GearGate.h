// What the garage needs to know about gear. The garage can't include the feature `equip`, which builds on it; instead
// `equip` fills in these functions when it is installed. Until then all slots are empty. Slots count from 0, in the
// order of kComponents. A tap on a slot opens ModuleType::EQUIP with `type`, the slot's component, and `selectTankUid`.
//
// The red dots on the garage's cells, on the gear slots (G_EQUIP) and on the button that puts on the best gear (G_LOAD)
// depend on these functions, too. The garage calls them again on each GARAGE_UPDATE.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "base/Value.h"
#include "core/Http.h"
#include "rules/Gear.h"

namespace garage {

using Gear::kComponents, Gear::kSlots;

struct WornGear {
  std::string icon, iconBg;  // names of pictures
  bool isOfSuit = false;
};

struct GearGate {
  std::function<std::optional<WornGear>(int64_t tankUid, int slot)> worn = [](int64_t, int) { return std::nullopt; };
  std::function<bool(int64_t tankUid, int slot)> hasDot = [](int64_t, int) { return false; };

  // Whether there is better gear that no tank wears.
  std::function<bool(int64_t tankUid)> hasBetter = [](int64_t) { return false; };
  // Puts the best free gear on a tank, and tells the player that this is done and what the tank gains by it. The garage
  // then shows the tank anew.
  std::function<void(int64_t tankUid, Answer answer)> loadBest = [](int64_t, Answer) {};

  // Takes the `equip` of a reply to formation.lineup. The garage has already taken tanks and formation from that reply.
  std::function<void(const Value& reply)> takeLineup = [](const Value&) {};
};
inline GearGate& gearGate() {
  static GearGate gate;
  return gate;
}

}  // namespace garage
