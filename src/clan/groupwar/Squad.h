// The tanks of one member on a track, with his name and one bar for the strength of all of them.
#pragma once
#include "groupwar/GroupWar.h"
#include "rules/Formation.h"
#include "tank/Avatar.h"
#include "tank/Bars.h"

namespace groupwar {

float looseness();  // how far the tanks stand apart: further in wide windows

class Squad : public BaseView {
 public:
  Squad(Side side, const Value& duel, int64_t mostWins);

  void showState(const Value& duel);  // the squad's state at the beginning of the duel
  void showWins(int64_t wins);
  void fire();
  void suffer(const Value& round);
  void leave();    // drives away, and the squad is removed
  void fall();     // all tanks become burning wrecks
  void burnOut();  // removes the wrecks when another squad takes their place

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
