// The arena's rewards: a card after five wins, and a reward for the rank of each night.
#pragma once
#include <vector>

#include "ui/BaseDialog.h"

namespace arena {

class ArenaAwardCard : public BaseView {
 public:
  explicit ArenaAwardCard(std::function<void()> onClick);
  void playFx();  // turns the card over

  Node& card = InjectView("card");
};

// Five cards that lie face down. The server has given the award already, so whichever card the player picks shows it.
class ArenaAwardView : public BaseView {
 public:
  ArenaAwardView(const Value& awards, const Value& show_awards);

 private:
  void deal(int place);
  void choose(int chosen);
  void reveal(int place, const Value& award);
  void setCardsTouchable(bool touchable);

  const Value awards_, show_awards_;
  std::vector<ArenaAwardCard*> cards_;
  Node& panel = InjectView("panel");  // covers the whole window: at the end a tap anywhere closes the view
};

class AwardPreviewCell : public BaseView {
 public:
  AwardPreviewCell() : BaseView("view/arena/AwardPreviewCell") {}
  void render(const Value& band);
};

class AwardPreviewDialog : public BaseDialog {
 public:
  AwardPreviewDialog();

 private:
  void refresh() override;
};

}  // namespace arena
