// The expedition's map: a chain of enemies and chests, which the player passes one after the other. Fog covers those
// further ahead. From here he also encourages his crews, visits the depot and restarts the expedition.
#pragma once
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "ui/BaseView.h"

namespace expedition {

class FightJapanView : public BaseView {
 public:
  FightJapanView();
  void onEnter() override;
  void onExit() override;

 private:
  void refresh() override;
  void goOn();  // shows how far the expedition has come
  void updateArrowPosition();
  void announceTheEnd();
  void moveListToRight();

  void tapChest(int position);
  void showPrize(const Value& awards);
  void encourage();
  void offerRestart();
  void leave();

  Node& slot(int position) { return InjectView("enemy_" + std::to_string(position)); }

  ScrollView& mapScrollView = InjectView<ScrollView>("mapScrollView");
  Node& fogPic = InjectView("fogPic");
  Node& arrowTip = InjectView("arrowTip");
  Node& encourageBtn = InjectView("encourageBtn");
  Label& leftTimeTxt = InjectView<Label>("leftTimeTxt");
  int pointedAt_ = 0;  // the position to which the arrow points
};

}  // namespace expedition
