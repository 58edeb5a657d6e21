// A member's tanks on their track, under his name and one bar for the blood of all.
#pragma once
#include "groupwar/GroupWar.h"
#include "rules/Formation.h"
#include "tank/Avatar.h"
#include "tank/Bars.h"

namespace groupwar {

float looseness();  // a wide window has room for looser ranks

class Squad : public BaseView {
 public:
  Squad(Side side, const Value& duel, int64_t mostWins);

  void showState(const Value& duel);  // as he comes to it
  void showWins(int64_t wins);
  void fire();
  void suffer(const Value& round);
  void leave();    // for good
  void fall();     // its wrecks stay, and burn ...
  void burnOut();  // ... until others take their place

  const int64_t kid;

 private:
  struct Tank {
    int64_t icon = 0;  // 0 for an empty position, and for a wreck
    Ref<Sprite> body, barrel;
  };
  void addTank(int pos, int64_t icon);
  void wreck(Tank& tank);
  void showBlood(int64_t blood, bool smooth);
  tank::Avatar avatarOf(int64_t icon) const { return {icon, side_ == Att}; }

  const Side side_;
  const float ahead_;  // 1 where the enemy stands to the right, else -1
  const int64_t mostWins_;
  int64_t maxBlood_ = 1;
  Node &hulls = InjectView("hulls"), &effects = InjectView("effects");
  tank::BattleBloodBar& bar = addViewTo<tank::BattleBloodBar>(InjectView("bar"));
  std::array<Tank, kPositions> tanks_;
};

}  // namespace groupwar
