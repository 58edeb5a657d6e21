// What the arena pays: a card for five wins, and a reward for each night's rank.
#pragma once
#include <vector>

#include "ui/BaseDialog.h"

namespace arena {

class ArenaAwardCard : public BaseView {
 public:
  explicit ArenaAwardCard(std::function<void()> onClick);
  void playFx();  // turns it over; what lies beneath is seen then

  Node& card = InjectView("card");
};

// Five cards face down. The award is his already: whichever he picks shows it.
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
  Node& panel = InjectView("panel");  // the whole window: a tap anywhere leaves at last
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
