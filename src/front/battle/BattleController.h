// The root view of the battle scene. It plays the fight that BattleModel holds and shows its result, from which the
// player watches the fight again or goes back.
#pragma once
#include "battle/CombatRecord.h"
#include "battle/playBattle.h"
#include "ui/BaseView.h"

namespace battle {

class BattleController : public BaseView {
 public:
  BattleController();

  void onEnter() override;
  void onCleanup() override;

 private:
  void play(bool isReplay);
  void delayShowResult();
  void showResult();
  void confirm();

  const std::shared_ptr<const CombatRecord> record_;
  const std::function<void()> then_;
  const std::unique_ptr<Life> showing_;
  Ref<> view_;
  bool hasAdvancedGuide_ = false, showsResult_ = false, isLeaving_ = false;
};

}  // namespace battle
