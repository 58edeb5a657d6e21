/*
 * Shows one rating beside a fixed picture; the constructor already reads the player's own rating,
 * so his record must exist even if another's value follows.
 */
#include "player/FightPower.h"

#include "player/UserInfoModel.h"

namespace player {

FightPower::FightPower()
    : number_(
          addView<Attribute>(Attribute::Params{.attributeImg = "Resources/toast/battle_rating.png", .numType = 20})) {
  update();
}

void FightPower::update(std::optional<int64_t> value) { number_.update(value.value_or(commander().fightPower)); }

float FightPower::middle() const { return (number_.left() + number_.right()) / 2; }

}  // namespace player
