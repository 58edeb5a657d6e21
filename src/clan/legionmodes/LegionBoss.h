// The boss that a clan attacks together. The city announces it (city/Notices.h).
#pragma once
#include "challenge/WorldBoss.h"

namespace legionmodes {

class LegionBossModel : public BaseModel, public challenge::BossFight {
 public:
  void init(const Value& reply);

  std::vector<Value> awardList;  // the prizes, in the order of the ranks
};

namespace LegionBossService {
void get(Answer answer);
void inspire(int type, Answer answer);
void reset(Answer answer);
void attack(Answer answer);  // attacks the boss and plays the fight
}  // namespace LegionBossService

}  // namespace legionmodes
