// The result of every fight. After a victory it shows what that has brought, after a defeat or a draw how to grow
// stronger. The player may share the fight or watch it again. He leaves by a tap anywhere, or by claiming the prize of
// a classic battle.
#pragma once
#include <functional>

#include "battle/CombatRecord.h"
#include "battle/playBattle.h"
#include "engine/Sprite.h"
#include "ui/BaseDialog.h"

namespace battle {

class BattleResultView : public BaseDialog {
 public:
  // One of these is called when the dialog has closed.
  struct Delegate {
    std::function<void()> replay, confirm;
  };
  static void preload(const CombatRecord& record, const Life& owner);  // loads the large pictures in the background
  static void show(Delegate delegate);  // shows the result of the model's fight, in the variant of this language

  explicit BattleResultView(Delegate delegate, std::string_view layout = "view/battle/BattleResultView");
  void onEnter() override;
  void onExit() override;

 protected:
  // --- What the variant for the Chinese game does differently
  virtual void dressTitle();
  virtual bool animatesExp() const { return record_->fight_type == FightType::CAMPAIGN; }
  virtual void showTip(Node& item, int index);
  virtual void share();

  void leave();

  const std::shared_ptr<const CombatRecord> record_;
  const Options options_;
  Sprite& title = InjectView<Sprite>("title");

 private:
  void showButtons();
  void renderWin();
  void celebrate();
  void showExpBar();
  void showAward();
  void showAddition();
  void renderFail();
  void letGo();
  void claim(int times);
  void after(float seconds, std::function<void()> step);

  const Delegate delegate_;
  bool canLeave_ = false;
};

// A screen in which a commander can grow stronger. `adviceFor` gives the three that suit his level. In place of screens
// that this client doesn't have it takes those for lower levels.
struct Advice {
  std::string name;
  int64_t link;  // the screen's id
};
std::vector<Advice> adviceFor(int64_t level);

// The variant for the Chinese game. Its tips suit the player's level and lead to their screens.
class BattleResultView1 : public BattleResultView {
 public:
  explicit BattleResultView1(Delegate delegate);

 private:
  void dressTitle() override;
  bool animatesExp() const override { return true; }
  void showTip(Node& item, int index) override;
  void share() override;
  void follow(int64_t viewId);
};

}  // namespace battle
