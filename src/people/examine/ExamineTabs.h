// The four tabs with what another commander has. Each shows the commander whom the ExamineModel holds.
#pragma once
#include "examine/ExamineModel.h"
#include "tank/ItemCard.h"
#include "tank/TankInfoList.h"

namespace examine {

// The commander's tanks, and the card, gear and statistics of the chosen one.
class ExamineFormation : public BaseView {
 public:
  ExamineFormation();

 private:
  void showTank(const tank::OtherTankEntity* shown);
  void showSlot(int slot);

  tank::TankInfoList& info = addViewTo<tank::TankInfoList>(InjectView("info"), Size{270, 340});
  tank::ItemCard* card_ = nullptr;
  Loadout loadout_;
};

struct ExamineTech : BaseView {
  ExamineTech();
  void refresh() override;
};

struct ExamineAchievement : BaseView {
  ExamineAchievement();
  void refresh() override;
};

// The commander's tanks, and the souls of the chosen one.
class ExamineSoul : public BaseView {
 public:
  ExamineSoul();

 private:
  void showSouls(const Value& slots);
};

}  // namespace examine
