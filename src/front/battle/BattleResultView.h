// The end of every fight. A victory shows what it has brought; a defeat, and a draw, how to grow stronger. The player
// may share the fight or watch it again, and leaves with a tap anywhere, or by claiming a classic battle's prize.
#pragma once
#include <functional>

#include "battle/CombatRecord.h"
#include "battle/playBattle.h"
#include "engine/Sprite.h"
#include "ui/BaseDialog.h"

namespace battle {

class BattleResultView : public BaseDialog {
 public:
  // One of them is called, once the dialog has gone.
  struct Delegate {
    std::function<void()> replay, confirm;
  };
  static void preload(const CombatRecord& record, const Life& owner);  // its large pictures, in the background
  static void show(Delegate delegate);  // of the model's fight, in the variant of the build's language

  explicit BattleResultView(Delegate delegate, std::string_view layout = "view/battle/BattleResultView");
  void onEnter() override;
  void onExit() override;

 protected:
  // --- What the Chinese variant does differently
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

// Three screens that make a commander of that level stronger. Where this client lacks one, he is sent to one for those
// of lower levels.
struct Advice {
  std::string name;
  int64_t link;  // the screen's id
};
std::vector<Advice> adviceFor(int64_t level);

// The Chinese variant, whose tips suit the commander's level and lead to their screens.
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
