// The one fight that is being shown, and what it has brought the commander. A reply tells the gains before its mode
// hands the record over, so a new record leaves them alone.
#pragma once
#include <memory>

#include "battle/CombatRecord.h"
#include "battle/playBattle.h"
#include "core/BaseModel.h"
#include "player/UserInfoEntity.h"

namespace battle {

// The commander; one of level 0 in the gallery, which plays fights before anybody has logged in.
const player::UserInfoEntity& spectator();

class BattleModel : public BaseModel {
 public:
  static constexpr int kExperience = -1;  // the type of the award that stands for the commander's experience

  std::shared_ptr<const CombatRecord> record;  // nothing before the first fight
  Options options;
  bool isSpectator = false;       // the commander has no part in it: it tells who has won, and nothing of himself
  std::unique_ptr<Life> showing;  // keeps the fight's pictures; its screen takes it over

  int64_t add_exp = 0, upgrade_level = 0;
  Value awardList = Value::list();  // after a campaign fight it begins with the experience

  void takeGains(const Value& reply);  // of a reply with a fight in it; any other changes nothing
  void clearGains();                   // the next record may come without a reply of its own
};

}  // namespace battle
