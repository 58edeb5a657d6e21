#include "battle/BattleController.h"

#include "battle/BattleCommand.h"
#include "battle/BattleModel.h"
#include "battle/BattleResultView.h"
#include "battle/BattleView.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "engine/Attempt.h"
#include "engine/Stage.h"
#include "ui/BattleScene.h"
#include "ui/ScenesManager.h"

namespace battle {

namespace {
constexpr TextId kHasWon = 5005_text;
constexpr InternationalUtil::Words kNobodyHasWon{"Nobody has won.", "双方战平。"};
constexpr int kDraw = 2;  // the value of `is_win` when nobody has won

bool isHis(const Value& start, const char* side) {
  for (const auto& [position, tank] : start[side]["tank"].fields())
    if (tank["kid"].whole(-1) == spectator().kid) return true;
  return false;
}
}  // namespace

bool playBattle(const Value& combat, Options options) {
  std::optional<CombatRecord> record = CombatRecord::read(combat);
  if (!record || dynamic_cast<BattleScene*>(Stage::current().scene())) return false;
  if (options.enemyPassenger.exists()) record->passengers[Right] = options.enemyPassenger.whole();

  auto& battle = model<BattleModel>();
  battle.isSpectator = false;
  record->is_history |= options.isReport;
  // A stored report's result is told from the view of the player who watches it: attacker, defender or neither.
  if (record->is_history) {
    // A fight in waves may tell the sides only in its waves.
    const Value& start = (combat["start"].isRecord() ? combat : combat["fight"][0])["start"];
    const bool isDrawn = combat["end"]["is_win"].whole() == kDraw;
    const char* winner = record->isWin ? "left" : "right";
    options.outcome = isDrawn ? kNobodyHasWon() : text(kHasWon, start[winner]["user"]["nickname"].text());
    if (!isHis(start, "left")) {
      battle.isSpectator = !isHis(start, "right");
      record->isWin = battle.isSpectator || !(record->isWin || isDrawn);
    }
  }
  battle.showing = std::make_unique<Life>();
  attempt([&] {  // loaded while the curtain closes over the present scene
    BattleCommand::addResources(*record, *battle.showing);
    BattleResultView::preload(*record, *battle.showing);
  });
  battle.record = std::make_shared<const CombatRecord>(std::move(*record));
  battle.options = std::move(options);
  battle.options.replacesScene ? ScenesManager::showBattleScene()
                               : ScenesManager::pushBattleScene(BattleCommand::firstPictures(*battle.record));
  return true;
}

BattleController::BattleController()
    : record_(model<BattleModel>().record),
      then_(model<BattleModel>().options.then),
      showing_(std::move(model<BattleModel>().showing)) {}

void BattleController::onEnter() {
  if (!record_) return confirm();  // a new login has emptied the model meanwhile
  if (dru.isNoviceGuide) {
    listen(EventUtil::BATTLE_RESULT, [this] { showResult(); });
    // If the fight was shorter than the guide's script, the guide asks to continue a fight that has already ended. Then
    // its next sub-step follows a second later, until one asks for the result.
    listen(BATTLE_CONTINUE, [this] {
      if (std::exchange(hasAdvancedGuide_, false)) delayShowResult();
    });
  }
  play(false);
}

void BattleController::onCleanup() {
  if (record_) BattleCommand::removeResources(*record_);
}

void BattleController::play(bool isReplay) {
  if (view_) view_->remove();
  showsResult_ = false;
  const auto show = [&] { view_ = addView<BattleView>(record_, isReplay, [this] { delayShowResult(); }).node(); };
  if (!attempt(show)) confirm();
}

void BattleController::delayShowResult() {
  Stage::current().clock.after(view_->life(), 1, [this] {
    if (!dru.isNoviceGuide) return showResult();
    if (!std::exchange(hasAdvancedGuide_, true)) guideGate().done("the fight stops");
  });
}

void BattleController::showResult() {
  if (std::exchange(showsResult_, true)) return;
  viewOf<BattleView>(*view_).hideControls();
  const auto show = [this] {
    BattleResultView::show({.replay = [this] { play(true); }, .confirm = [this] { confirm(); }});
  };
  if (!attempt(show)) confirm();
}

void BattleController::confirm() {
  if (std::exchange(isLeaving_, true)) return;
  model<BattleModel>().clearGains();
  guideGate().popContainer();
  ScenesManager::popScene();
  Stage& stage = Stage::current();
  stage.speed = 1;
  if (then_) stage.clock.after(login().life, 0, then_);  // scenes are switched before the next frame's timers
}

}  // namespace battle
