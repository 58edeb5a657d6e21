// What the commander's rises in level bring: positions in the formation, awards, a dialog for each gained level, and at
// last the way to what has opened.
//
// The dialogs come at once, one after the other. Only after a fight, or with awards that have a screen of their own, do
// they wait, for the campaign's scene or for the next rise.
#pragma once
#include <deque>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "engine/Node.h"

namespace levelup {

// Event: these positions of the formation are open now, such as ["p_3"]. The record doesn't have the new level yet.
inline constexpr char FORMATION_OPENED[] = "formationOpened";

// From one level to the next.
struct LevelStep {
  int64_t level, energy, newEnergy;
};

class RoleUpgradeModel : public BaseModel {
 public:
  void setRoleUpgradeData(const Value& reply);  // while the player's record is still the old one

  bool isRoleUpgrade() const { return !steps_.empty(); }  // there are levels that the player hasn't seen
  bool isCelebrating() const { return dialog_ && dialog_->isOnStage(); }  // not from beneath a battle
  void redirectRoleUpgrade();  // shows the next one; after the last, what it leads to

 private:
  void leadOn();

  std::deque<LevelStep> steps_;
  std::vector<int64_t> gained_;  // levels, since the player was last led to something
  Ref<> dialog_;
};

}  // namespace levelup
