// The two sides of the card draws, each with a free draw when that is due, a single one and ten at once. On the right
// a crate bursts before the result is seen, and a chest leads to the milestone prizes.
#pragma once
#include "rules/Draw.h"
#include "ui/BaseView.h"
#include "ui/Countdown.h"

namespace card {

class ExtractionCardView : public BaseView {
 public:
  ExtractionCardView();
  void onEnter() override;

 private:
  void refresh() override;
  void updateCardInfo1(int64_t seconds);  // `seconds`: until the next free draw
  void updateCardInfo2(int64_t seconds);

  void getCards(Draw draw);
  void drawn(Draw draw, const Value& awards);
  void showActions();
  void showResult(Draw draw, const Value& awards);

  bool isDrawing_ = false;  // from the tap until the result is seen, or the draw has failed
  Countdown left_{[this](int64_t seconds) { updateCardInfo1(seconds); }};
  Countdown right_{[this](int64_t seconds) { updateCardInfo2(seconds); }};
  Node& prizes = InjectView("prizes");
};

}  // namespace card
