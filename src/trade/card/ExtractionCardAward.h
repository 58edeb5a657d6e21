// The milestone prizes of card extraction, a card for each, side by side. The player earns them by his draws on the
// right side of the extraction screen, the free ones included.
#pragma once
#include "card/ExtractionCardModel.h"
#include "engine/Button.h"
#include "ui/BaseView.h"

namespace card {

class ExtractionCardAward : public BaseView {
 public:
  ExtractionCardAward();
  void onEnter() override;

 private:
  void refresh() override;
};

class ExtractionCardAwardCell : public BaseView {
 public:
  ExtractionCardAwardCell();
  void render(const ExtractionCardAwardEntity& milestone);

 private:
  void showTank(const Value& award);
  void showGoods(const Value& awards);
  void refresh() override;  // shows whether the prize is claimed
  void claim();

  ExtractionCardAwardEntity milestone_{};
  Node& prize = InjectView("prize");
  Label& worth = InjectView<Label>("worth");
  Label& free = InjectView<Label>("free");
  Button& claimBtn = InjectView<Button>("Button_1");
  Node& claimedStamp = InjectView("D_12");
};

}  // namespace card
