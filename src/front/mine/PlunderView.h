// Five mines to plunder, each for a unit of oil. The player may ask for other ones, and raise the share that he takes.
#pragma once
#include <vector>

#include "award/Price.h"
#include "mine/Common.h"
#include "mine/MineModel.h"

namespace mine {

class PlunderCell : public BaseView {
 public:
  explicit PlunderCell(std::function<void()> onTap);
  void updateCell(const PlunderTarget& target);
};

class PlunderView : public BaseView {
 public:
  PlunderView();
  void onEnter() override { refresh(); }

 private:
  void refresh() override;
  void askForNewTargets();
  void plunder(size_t index);
  void showFight(const Value& reply);
  void upgradePlunderLevel();

  award::PricedButton refreshBtn{InjectView("refreshBtn")};
  std::vector<PlunderCell*> plunderViewList_;
};

}  // namespace mine
