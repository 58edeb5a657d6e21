// The garage: the player looks through the six positions of his formation, sees the tank on one of them with its
// statistics and its gear, and goes on to change, equip, train or advance it.
#pragma once
#include "core/BaseModel.h"
#include "engine/Sprite.h"
#include "engine/TableView.h"
#include "tank/GarageModel.h"
#include "tank/TankInfoList.h"
#include "ui/BaseView.h"

namespace garage {

class GarageTankCell;

// The position whose tank the garage shows: 1 each time it opens. The rules of its red dots ask for this tank, too.
struct Selection : BaseModel {
  int position = 1;
  tank::TankPtr tank() const { return model<tank::GarageModel>().tankAt(position); }
};

class GarageView : public BaseView {
 public:
  GarageView();
  void onEnter() override;

 private:
  void refresh() override;
  void showPosition(GarageTankCell& cell, int position);
  void showTank(const tank::TankPtr& tank);
  void showPicture(const tank::TankEntity& tank);
  void showGear(const tank::TankPtr& tank, int slot);

  void select(int position);
  void changeTank();
  void openSlot(int slot);
  void loadBestGear();
  void train();
  void advance();
  void showTip();

  Node& slotNode(int slot) { return InjectView("equip_" + std::to_string(slot + 1)); }

  TableView& tankList = InjectView<TableView>("tankList");
  Sprite& tankImg = InjectView<Sprite>("tankImg");
  tank::TankInfoList& infoList = addViewTo<tank::TankInfoList>(InjectView("infoListPanel"), Size{270, 475});
};

}  // namespace garage
