// What the commander's rises in level bring: positions in the formation, awards, a dialog for each gained level, and in
// the city a guide that leads the player to what has opened.
//
// The dialogs come one after the other, once the player has seen what else the reply has brought (award/Winnings.h).
// After a fight they wait until he is back from it.
#pragma once
#include <deque>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "engine/Node.h"

namespace levelup {

// The event that positions of the formation have opened; it carries their keys, such as ["p_3"]. The commander's record
// still has the old level then.
inline constexpr char FORMATION_OPENED[] = "formationOpened";

// A rise from `level` to the next one, and the commander's energy before and after it. If he gains several levels at
// once, the first step brings all the energy.
struct LevelStep {
  int64_t level, energy, newEnergy;
};

class RoleUpgradeModel : public BaseModel {
 public:
  // Takes the reply of a login. It may tell of levels that the commander has gained since the player was here; the
  // device remembers for which others he is still to be led to what has opened.
  void begin(const Value& reply);
  // Takes a rise in level from a reply, while the player's record still has the old level.
  void setRoleUpgradeData(const Value& reply);

  void showWaiting();          // shows the dialogs of new levels that he hasn't seen yet
  void redirectRoleUpgrade();  // shows the next level's dialog; after the last one, leads to what has opened

  // The next two members are for dialogs of downloaded modules. The client's own screens don't use them.
  std::vector<Value> awardData;         // what the latest rise has brought: a list of awards for each gained level
  std::string getFunctionInfo() const;  // describes the first function that the new levels have opened; "" if none

 private:
  void gain(int64_t from, int64_t count, int64_t energy, int64_t newEnergy);
  void leadOn();
  void keepGained() const;

  std::string gainedKey_;
  std::deque<LevelStep> steps_;
  // Levels for which the player is still to be led to what has opened. The device remembers them, as he may close the
  // game before.
  std::deque<int64_t> gained_;
  Ref<> dialog_;
};

}  // namespace levelup
