// Where the player takes supplies. Each is a small event with a tank's picture and a story, and shows what it has
// brought: silver and experience or, with luck, items with a seal on them.
#pragma once
#include "award/Price.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "ui/BaseDialog.h"

namespace supply {

// What one supply has brought.
class SupplyAwardCell : public BaseView {
 public:
  SupplyAwardCell() : BaseView("view/supply/SupplyAwardCell") {}
  void render(const Value& reply, bool isSpecial);

 private:
  void showSealAnim();

  Node& normal = InjectView("normal");
  Node& special = InjectView("special");
  Node& items = InjectView("items");
  Sprite& sealSprite = InjectView<Sprite>("sealSprite");
  Label& expNum = InjectView<Label>("expNum");
  Label& silverNum = InjectView<Label>("silverNum");
  Label& earningsTxt = InjectView<Label>("earningsTxt");
};

class SupplyDialog : public BaseDialog {
 public:
  SupplyDialog();
  void onEnter() override;

 private:
  void refresh() override;
  void supply();
  void showResult(const Value& reply);
  void showEvent(const Value& event);

  SupplyAwardCell& result;
  Node& freeTip = InjectView("freeTip");
  Node& priceTip = InjectView("priceTip");
  Node& redDot = InjectView("redDot");
  Label& tankName = InjectView<Label>("tankName");
  Node& plate = InjectView("di5_2");
  award::PricedButton supplyBtn{InjectView("supplyBtn")};
  Sprite& tankIcon = InjectView<Sprite>("tankIcon");
  Label& describe = InjectView<Label>("describe");
};

}  // namespace supply
