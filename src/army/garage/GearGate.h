// Where the garage meets gear, which stands above it. Gear fills this in when it is installed; until then all slots are
// empty. Slots count from 0, in the order of kComponents. A tap on one opens the door EQUIP with `type`, the component,
// and `selectTankUid`.
//
// The garage lights G_LOAD, G_EQUIP and the dots of its cells by what it learns here, and asks anew on GARAGE_UPDATE.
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
  std::string icon, iconBg;  // pictures
  bool isOfSuit = false;
};

struct GearGate {
  std::function<std::optional<WornGear>(int64_t tankUid, int slot)> worn = [](int64_t, int) { return std::nullopt; };
  std::function<bool(int64_t tankUid, int slot)> hasDot = [](int64_t, int) { return false; };

  std::function<bool(int64_t tankUid)> hasBetter = [](int64_t) { return false; };  // lying free, for any slot
  // Puts all of that on and floats the stamp and the gains; the garage then shows the tank anew.
  std::function<void(int64_t tankUid, Answer answer)> loadBest = [](int64_t, Answer) {};

  // A reply of formation.lineup with its `equip`, after tanks and formation have been taken from it.
  std::function<void(const Value& reply)> takeLineup = [](const Value&) {};
};
inline GearGate& gearGate() {
  static GearGate gate;
  return gate;
}

}  // namespace garage
