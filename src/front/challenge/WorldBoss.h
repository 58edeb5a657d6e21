// The world boss, whom all players can attack at certain hours of the day. The city announces it (city/Notices.h). This
// client has no screens for this mode.
#pragma once
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"

namespace challenge {

// The state of a fight of many players against one boss.
struct BossFight {
  double attack_plus = 0;
  int64_t inspire1 = 0, inspire2 = 0, cd = 0;
  Value list = Value::list();  // the ranking by damage
  int64_t my_rank = 0, my_hurt = 0, left_blood = 0;
  int64_t rank = 0;  // only the mode's screen sets this

  void update(const Value& reply);  // fields that the reply doesn't have keep their value
};

class WorldBossModel : public BaseModel, public BossFight {
 public:
  struct Prize {
    std::string range;  // the ranks that get this prize, in words
    Value award;
  };

  std::vector<Prize> awardList;

  void init(const Value& reply);
};

namespace WorldBossService {
void getList(Answer answer);
void inspire(int type, Answer answer);
void reset(Answer answer);
void attack(Answer answer);   // also plays the fight
void refresh(Answer answer);  // asks for the server's time
}  // namespace WorldBossService

}  // namespace challenge
