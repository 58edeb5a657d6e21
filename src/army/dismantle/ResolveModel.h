// What can be dismantled, what the player has selected of it, and what that would give back. The tanks and the gear
// themselves are in the GarageModel and the EquipModel.
#pragma once
#include <set>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "equip/EquipEntity.h"

namespace dismantle {

enum class Tab { Tanks = 1, Gear };

// Something that can be dismantled: either a tank or a piece of gear; the other pointer is empty.
struct Candidate {
  tank::TankPtr tank;
  equip::EquipPtr gear;

  int64_t uniqueId() const { return tank ? tank->unique_id() : gear->unique_id(); }
  int64_t quality() const { return tank ? tank->quality() : gear->getQuality(); }
  int64_t level() const { return tank ? tank->level() : gear->level(); }
};

class ResolveModel : public BaseModel {
 public:
  void switchTo(Tab tab);  // also clears the selection
  void update();           // lists anew what can be dismantled, and deselects what no longer can
  Tab tab() const { return tab_; }
  const std::vector<Candidate>& getList() const { return offer_; }

  void select(const Candidate& candidate);  // selects it, or deselects it if it is selected
  void selectAll();                         // selects everything up to blue quality
  void clearSelectList() { selected_.clear(); }
  bool testSelect(const Candidate& candidate) const { return selected_.contains(candidate.uniqueId()); }
  size_t selectedCount() const { return selected_.size(); }

  Value getRewardData() const;  // what dismantling the selection would give back: a list of awards
  // The selection in the form for the request: the unique ids of tanks, "12,57,", or the slots and unique ids of gear,
  // "1-12,3-57,".
  std::string getSelectParams() const;

 private:
  Tab tab_ = Tab::Tanks;
  std::vector<Candidate> offer_;
  std::set<int64_t> selected_;
};

}  // namespace dismantle
