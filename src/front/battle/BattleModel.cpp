/*
 * Takes what a fight has brought out of the server's reply, and gives the commander whose level
 * and experience the battle screens show.
 */
#include "battle/BattleModel.h"

#include <algorithm>

#include "player/UserInfoModel.h"

namespace battle {

const player::UserInfoEntity& spectator() {
  static const player::UserInfoEntity nobody{Value()};
  const auto& commander = model<player::UserInfoModel>().userInfoEntity;
  return commander ? *commander : nobody;
}

void BattleModel::takeGains(const Value& reply) {
  if (!reply["fight_result"].exists() && !reply["combat"].exists()) return;
  add_exp = std::max<int64_t>(0, reply["user_exp"]["add_exp"].whole());
  upgrade_level = std::max<int64_t>(0, reply["user_exp"]["upgrade_level"].whole());
  // The list starts anew before the check for awards, so that a fight without any doesn't keep
  // those of the fight before.
  awardList = Value::list();
  if (!reply["award"].exists()) return;
  if (reply["fight_result"]["fight_type"].whole() == FightType::CAMPAIGN)
    awardList.add(Value::record({{"type", kExperience}, {"num", add_exp}}));
  for (const Value& award : reply["award"].items()) awardList.add(award);
}

void BattleModel::clearGains() {
  add_exp = upgrade_level = 0;
  awardList = Value::list();
}

}  // namespace battle
