// A tank with its five seats, the chosen passenger, and the free ones. The player drags a passenger onto the tank to
// load him, or off the tank to unload him. A button does the same.
#pragma once
#include "passenger/Pieces.h"
#include "tank/ItemCard.h"

namespace passenger {

class CrewPage : public BaseView {
 public:
  CrewPage();
  void refresh() override;

 private:
  int64_t tankUid() const;
  void showTank();
  void showChosen();
  void turnTo(int64_t tankNumber);

  void handle(const PassengerCell& cell, const Touch& touch);
  void drop(Point onStage);
  void loadOrUnload();
  void upgrade();

  std::vector<tank::TankPtr> tanks_;  // the tanks of the formation, then the other tanks that have a crew
  // The number of the shown tank. The model keeps it, so that the player finds this tank again when he comes back from
  // another tab.
  int64_t& tankNumber_ = model<PassengerModel>().tankNumber;
  int64_t chosen_ = 0;
  std::optional<int> finger_;  // the finger that holds the chosen passenger

  std::vector<PassengerCell*> seats_;
  PassengerGrid& free_;
  Pager& tankPager_;
  tank::ItemCard& tankCard = addViewTo<tank::ItemCard>(InjectView("tank"), tank::TankEntity());
  BonusRows& crewBonus = addViewTo<BonusRows>(InjectView("crewBonus"));
  PassengerCard& card = addViewTo<PassengerCard>(InjectView("card"));
  BonusRows& ownBonus = addViewTo<BonusRows>(InjectView("ownBonus"));
  PassengerCell& inHand = addView<PassengerCell>();
};

}  // namespace passenger
