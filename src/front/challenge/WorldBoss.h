// The world boss, whom all players attack during its daily windows. Those windows and the call to them are the city's
// (city/Notices.h). The mode's screens are no part of this client.
#pragma once
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"

namespace challenge {

// How a fight of many against one boss stands.
struct BossFight {
  double attack_plus = 0;
  int64_t inspire1 = 0, inspire2 = 0, cd = 0;
  Value list = Value::list();  // the ranking by damage
  int64_t my_rank = 0, my_hurt = 0, left_blood = 0;
  int64_t rank = 0;  // his screen's own; no reply changes it

  void update(const Value& reply);  // what it doesn't carry stays
};

class WorldBossModel : public BaseModel, public BossFight {
 public:
  struct Prize {
    std::string range;  // of ranks, in words
    Value award;
  };

  std::vector<Prize> awardList;

  void init(const Value& reply);
};

namespace WorldBossService {
void getList(Answer answer);
void inspire(int type, Answer answer);
void reset(Answer answer);
void attack(Answer answer);   // and plays the fight
void refresh(Answer answer);  // the server's clock
}  // namespace WorldBossService

}  // namespace challenge
