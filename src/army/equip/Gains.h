// Shows how changed gear has changed the tank: first a stamp such as "Strengthened", then each gain and loss as a
// number that floats upwards.
#pragma once
#include <vector>

#include "rules/Gear.h"
#include "ui/Attribute.h"

namespace equip {

inline constexpr char LOAD_EQUIP[] = "Resources/toast/loaded.png", IMG_E_UNLOAD[] = "Resources/toast/unloaded.png",
                      IMG_STRENG_SUCCESS[] = "Resources/toast/strengthened.png",
                      IMG_STRENG_CRIT[] = "Resources/toast/critical_success.png";

Attribute::Params attributeToast(Gear::Raised points, double change);
Attribute::Params fightPowerToast(int64_t change, bool looksLikeGain);

// `across` is where stamp and numbers appear, from 0 at the window's left edge to 1 at its right.
constexpr float kOverDetails = 2 / 3.f;  // over the details on the right of the gear screen
void showGains(const char* stamp, const std::vector<Attribute::Params>& changes, float across = 0.5f);

}  // namespace equip
