// Suits: four pieces of gear that belong together, and give more when a tank wears two, three or all of them.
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
bool hasSixProper(int64_t suitId);  // whether the fourth piece brings six bonuses; with most suits it brings four
std::vector<EquipPtr> getSuitEquipBySuitId(int64_t suitId);  // the four pieces of the suit, ordered by slot

// Writes a suit's bonuses into the view's labels `reward_1`, `reward_1_1` and so on. The tiers that `pieces` pieces
// reach are bright.
void showSuitRewards(BaseView& view, int64_t suitId, int pieces);

// The suit of a piece of gear. In flames are the pieces that the same tank wears, or this piece alone if no tank wears
// it. The others are grey.
class SuitCell : public BaseView {
 public:
  SuitCell() : BaseView("view/equip/SuitCell") {}
  void update(const EquipEntity& gear);
  float getHeight() const { return 265; }

 private:
  void showPiece(const EquipEntity& piece, bool isLit);
  Ref<Effect> flames_[Gear::kSlots];
};

// The fifth and the sixth bonus that a suit's fourth piece brings, shown below the other four.
class SuitCell2 : public BaseView {
 public:
  SuitCell2() : BaseView("view/equip/SuitCell2") {}
  void update(int64_t suitId, int pieces);
  float getHeight() const { return 30; }
};

}  // namespace equip
