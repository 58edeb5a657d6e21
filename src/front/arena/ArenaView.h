// The arena: the player challenges commanders near him on the ladder, looks at the best ones, and opens the box for
// five wins. From here he gets to the arena's shop.
#pragma once
#include <array>

#include "arena/ArenaModel.h"
#include "engine/Effect.h"
#include "engine/TableView.h"
#include "garage/GarageTankCell.h"
#include "ui/BaseScene.h"

namespace arena {

enum Tab { Challenge, Ranking };

class ArenaCell : public BaseView {
 public:
  ArenaCell(Tab tab, std::function<void(int64_t rank)> challenge);
  void render(const Entity& entity);

 private:
  bool isOwn() const;
  void look() const;
  void highlight(bool isPressed);

  const Tab tab_;
  int64_t kid_ = 0, rank_ = 0;
  std::array<garage::GarageTankCell*, 4> tankList_;
  Sprite& bg = InjectView<Sprite>("bg");
};

class ArenaView : public BaseView {
 public:
  ArenaView();
  void onEnter() override;

 private:
  Own<Node> createContent(Tab tab);
  void refresh() override;
  void showOwnRow();
  void challenge(int64_t rank);
  void buyAttempt();
  void openBox();

  Tab tab_ = Challenge;
  std::array<Ref<TableView>, 2> lists_;
  Effect& glow = InjectView("awardIcon").add(make<Effect>("fx/ui/campaign/ui_fx_xiangziguang"), -1);
};

}  // namespace arena
