// Who the player is and what he owns, along the upper edge: the commander's panel and the bar of his resources.
#pragma once
#include "engine/Digits.h"
#include "engine/Label.h"
#include "engine/ProgressBar.h"
#include "player/UserInfoEntity.h"
#include "ui/BaseView.h"

namespace city {

class CommanderPanel : public BaseView {
 public:
  CommanderPanel();
  void onEnter() override;

 private:
  void refresh() override;

  Label& nameTxt = InjectView<Label>("nameTxt");
  Label& lvTxt = InjectView<Label>("lvTxt");
  Digits& fightPower = InjectView<Digits>("fightPower");
  ProgressBar& userExpBar = InjectView<ProgressBar>("userExpBar");
  Label& userExpPercent = InjectView<Label>("userExpPercent");
  Sprite& headImg = InjectView<Sprite>("headImg");
  Sprite& vipBtn = InjectView<Sprite>("vipBtn");
};

// The bar of the commander's resources. Numbers that a reply has changed flash, but diamonds that change alone don't.
class ResourceBar : public BaseView {
 public:
  ResourceBar();
  void onEnter() override;
  void onExit() override;

 private:
  void refresh() override;
  void flashChanges();
  Label& labelOf(player::ResourceType type);

  Label& energyTxt = InjectView<Label>("energyTxt");
  Label& silverTxt = InjectView<Label>("silverTxt");
  Label& diamondTxt = InjectView<Label>("diamondTxt");
};

}  // namespace city
