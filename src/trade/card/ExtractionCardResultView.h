// The result of a draw: the awards fly in, and a rare tank lands in a light of its own. The player can repeat the draw
// here.
#pragma once
#include "engine/Button.h"
#include "rules/Draw.h"
#include "ui/BaseView.h"

namespace card {

class ExtractionCardResultView : public BaseView {
 public:
  ExtractionCardResultView(Draw draw, const Value& awards);
  void onEnter() override;

 private:
  void dealAwards(const Value& awards);
  void showOne(const Value& award);
  void showInGrid(const Value& award, int index, bool isLast);
  void celebrate(const Value& award, Node& view, float scale);
  void shineBehind(const Node& view, int64_t quality, float scale);
  void refresh() override;  // shows what the player can pay with

  void getCards();

  const Draw again_;  // the draw that the button repeats; never a free one
  Node& itemContainer = InjectView("itemContainer");
  Button& replayBtn = InjectView<Button>("replayBtn");
};

}  // namespace card
