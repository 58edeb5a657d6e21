// What the garage needs to know about gear. It can't include the feature `equip`, which stands above it; that fills
// this in when it is installed. Until then all slots are empty. Slots count from 0, in the order of kComponents. A tap
// on one opens the door EQUIP with `type`, the component, and `selectTankUid`.
//
// The red dots G_LOAD and G_EQUIP and those of the garage's cells depend on this, too. The garage asks anew on each
// GARAGE_UPDATE.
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

  std::function<bool(int64_t tankUid)> hasBetter = [](int64_t) { return false; };  // whether any better gear lies free
  // Puts the best free gear on a tank, and floats the stamp and the gains. The garage then shows the tank anew.
  std::function<void(int64_t tankUid, Answer answer)> loadBest = [](int64_t, Answer) {};

  // Takes the `equip` of a reply to formation.lineup. The garage has already taken tanks and formation from that reply.
  std::function<void(const Value& reply)> takeLineup = [](const Value&) {};
};
inline GearGate& gearGate() {
  static GearGate gate;
  return gate;
}

}  // namespace garage
