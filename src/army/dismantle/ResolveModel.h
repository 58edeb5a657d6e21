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
  void switchTo(Tab tab);  // with nothing selected
  void update();           // lists the offer anew; what has left it is no longer selected
  Tab tab() const { return tab_; }
  const std::vector<Candidate>& getList() const { return offer_; }

  void select(const Candidate& candidate);  // or deselects it
  void selectAll();                         // all up to blue quality
  void clearSelectList() { selected_.clear(); }
  bool testSelect(const Candidate& candidate) const { return selected_.contains(candidate.uniqueId()); }
  size_t selectedCount() const { return selected_.size(); }

  Value getRewardData() const;          // a list of awards
  std::string getSelectParams() const;  // "12,57," for tanks; for gear with the slots, "1-12,3-57,"

 private:
  Tab tab_ = Tab::Tanks;
  std::vector<Candidate> offer_;
  std::set<int64_t> selected_;
};

}  // namespace dismantle
