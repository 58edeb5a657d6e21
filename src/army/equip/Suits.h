// Suits: four pieces that belong together, and give more when two, three or all of them are worn.
#pragma once
#include <string>
#include <vector>

#include "engine/Effect.h"
#include "equip/EquipEntity.h"
#include "ui/BaseView.h"

namespace equip {

// The words for a suit's bonuses. Each of its tiers has a title and its bonuses: "2-piece:", "Attack+50", "Defense+50".
// Empty for an id that is no suit's.
std::vector<std::vector<std::string>> getSuitReward(int64_t suitId);
bool hasSixProper(int64_t suitId);  // whether all four pieces together bring six bonuses; most suits bring four
std::vector<EquipPtr> getSuitEquipBySuitId(int64_t suitId);  // the four pieces of the suit, ordered by slot

// Writes a suit's bonuses into the view's labels `reward_1`, `reward_1_1` and so on. The tiers that `pieces` pieces
// reach are bright.
void showSuitRewards(BaseView& view, int64_t suitId, int pieces);

// The suit of a piece of gear. The pieces that the same tank wears are in flames, the others grey.
class SuitCell : public BaseView {
 public:
  SuitCell() : BaseView("view/equip/SuitCell") {}
  void update(const EquipEntity& gear);
  float getHeight() const { return 265; }

 private:
  void showPiece(const EquipEntity& piece, bool isLit);
  Ref<Effect> flames_[Gear::kSlots];
};

// The fifth and the sixth bonus of a suit, shown below the other four.
class SuitCell2 : public BaseView {
 public:
  SuitCell2() : BaseView("view/equip/SuitCell2") {}
  void update(int64_t suitId, int pieces);
  float getHeight() const { return 30; }
};

}  // namespace equip
