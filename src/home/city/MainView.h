// The main city, to which every way leads back: the city's map, and over it the commander, the menus and what is new.
#pragma once
#include "engine/Sprite.h"
#include "ui/BaseView.h"

namespace city {

class MainView : public BaseView {
 public:
  MainView();
  void onEnter() override;

 private:
  void refresh() override;
  void addMenus();
  void addWidgets();
  void openBattleRoom();
  void openEvents();
  void hideAction();
  void showLocks();
  void fadeSigns();
  void showLegionSign();

  bool isHide_ = false;  // the player has put the menus away
  Node& bottomModules = InjectView("bottomModules");
  Node& leftModules = InjectView("leftModules");
  Node& topModules = InjectView("topModules");
  Node& Right = InjectView("Right");
  Node& Btn_LegionWar = InjectView("Btn_LegionWar");
  Sprite& HidePic = InjectView<Sprite>("HidePic");
  Ref<> chatWidget_;
};

}  // namespace city
