// The fight that is being shown, and what it has brought the player. These gains are taken as soon as the server's
// reply comes, so `playBattle` must not clear them when it stores the fight here afterwards.
#pragma once
#include <memory>

#include "battle/CombatRecord.h"
#include "battle/playBattle.h"
#include "core/BaseModel.h"
#include "player/UserInfoEntity.h"

namespace battle {

// The player's commander. In the developers' gallery (app/Gallery.h), which plays fights without a login, a made-up one
// of level 0.
const player::UserInfoEntity& spectator();

class BattleModel : public BaseModel {
 public:
  static constexpr int kExperience = -1;  // the type of the award that stands for the commander's experience

  std::shared_ptr<const CombatRecord> record;  // nothing before the first fight
  Options options;
  bool isSpectator = false;  // the player has no part in this fight: the result tells who has won, and nothing of him
  std::unique_ptr<Life> showing;  // keeps the fight's pictures loaded; BattleController takes it over

  int64_t add_exp = 0, upgrade_level = 0;
  Value awardList = Value::list();  // after a campaign fight it begins with the experience

  void takeGains(const Value& reply);  // replies without a fight change nothing
  void clearGains();                   // the next record may come without gains
};

}  // namespace battle
