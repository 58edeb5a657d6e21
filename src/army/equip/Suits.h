// Suits: four pieces that belong together, and give more when two, three or all of them are worn.
#pragma once
#include <string>
#include <vector>

#include "engine/Effect.h"
#include "equip/EquipEntity.h"
#include "ui/BaseView.h"

namespace equip {

// For each tier its title and its bonuses: "2-piece:", "Attack+50", "Defense+50". Nothing for what is no suit.
std::vector<std::vector<std::string>> getSuitReward(int64_t suitId);
bool hasSixProper(int64_t suitId);                           // its last tier has two bonuses more than the others
std::vector<EquipPtr> getSuitEquipBySuitId(int64_t suitId);  // by slot

// Writes them into the labels reward_1, reward_1_1 and so on of a view, bright as far as so many pieces reach.
void showSuitRewards(BaseView& view, int64_t suitId, int pieces);

// The suit of a piece: what its tank wears of it burns, the rest is grey.
class SuitCell : public BaseView {
 public:
  SuitCell() : BaseView("view/equip/SuitCell") {}
  void update(const EquipEntity& gear);
  float getHeight() const { return 265; }

 private:
  void showPiece(const EquipEntity& piece, bool isLit);
  Ref<Effect> flames_[Gear::kSlots];
};

// The fifth and the sixth bonus, beneath the others.
class SuitCell2 : public BaseView {
 public:
  SuitCell2() : BaseView("view/equip/SuitCell2") {}
  void update(int64_t suitId, int pieces);
  float getHeight() const { return 30; }
};

}  // namespace equip
