// The four things that one sees of another commander. Each shows the one whom the model holds.
#pragma once
#include "examine/ExamineModel.h"
#include "tank/ItemCard.h"
#include "tank/TankInfoList.h"

namespace examine {

// His tanks, and of the chosen one its card, gear and statistics.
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

// His tanks, and the souls of the chosen one.
class ExamineSoul : public BaseView {
 public:
  ExamineSoul();

 private:
  void showSouls(const Value& slots);
};

}  // namespace examine
