// The paratrooper invasion: invaders land one after another, and three victories open a chest. The server decides all.
#pragma once
#include "core/BaseModel.h"
#include "core/Http.h"
#include "rules/RewardStatus.h"

namespace challenge {

class InvadeModel : public BaseModel {
 public:
  Value fightData;  // the latest reply: `fight_id`, `left_times`, `win_list`, `is_receive`, `cd_time`

  static const Value& getConfigDataById(const Value& id);  // a row of invade_checkpoint, or nothing
  const Value& invader() const { return getConfigDataById(fightData["fight_id"]); }
  bool hasAttempts() const { return fightData["left_times"].whole() >= 1; }
  RewardStatus chest() const;
  int64_t chestValue() const;  // the diamonds in it so far; 0 once it is claimed
};

namespace InvadeService {
void main(Answer answer);
void fight(int64_t fightId, Answer answer);
void getAward(Answer answer);  // credits the award, and marks the chest as claimed
}  // namespace InvadeService

}  // namespace challenge
