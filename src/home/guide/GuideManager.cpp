#include "guide/GuideManager.h"

#include "battle/BattleCommand.h"
#include "battle/BattleService.h"
#include "core/Analytics.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"
#include "engine/net/NativeSide.h"
#include "engine/net/Storage.h"
#include "guide/CGView.h"
#include "guide/GuideCommand.h"
#include "guide/GuideService.h"
#include "rules/modules/Commander.h"
#include "rules/modules/Occasions.h"
#include "ui/Alert.h"
#include "ui/LargePictures.h"

namespace guide {

namespace {
// The opening film is made for the long screens of phones; elsewhere it isn't shown.
bool showsFilm() {
  const bool isPad = dru.storage->read("device_model").text().starts_with("iPad");
  return dru.native->platform() != NativeSide::Platform::Desktop && !isPad;
}

GuideCommand& command() { return model<GuideCommand>(); }

void setTriggerGuide(bool runs) {
  dru.isTriggerGuide = runs;
  EventUtil::dispatch(GuideGate::CHANGED);
}
}  // namespace

// --- The novice guide

void GuideManager::start() {
  if (!dru.isNoviceGuide || std::exchange(hasStarted_, true)) return;
  if (state_.current.step != Guide::kFirstBattle) return beginAt(state_.current);
  const auto fight =
      guarded(life(), [this, awaited = orderPictures()] { afterPictures(awaited, [this] { startFirstBattle(); }); });
  if (showsFilm())
    showDialog<CGView>(fight);
  else
    runningScene().curtain.close(fight);
}

// Begins to load the pictures of the first battle and of what follows it, while the film plays or the curtain closes.
// Returns those without which the battle can't begin.
std::vector<std::string> GuideManager::orderPictures() {
  const auto record = battle::CombatRecord::read(state_.getFirstBattleData());
  if (record) battle::BattleCommand::addResources(*record, untilFirstBattle_);
  for (const char* backdrop : {"Resources/guide/xsyd_0012.jpg", "Resources/guide/xsyd_0013.jpg"})
    Stage::current().pictures->keep(backdrop, life());
  return record ? battle::BattleCommand::firstPictures(*record) : std::vector<std::string>{};
}

void GuideManager::beginAt(Position position) {
  state_.firstStep = position.step;
  const std::optional<Position> first = state_.getNextStep({position.step, position.subStep - 1});
  first && first->step == Guide::kFirstBattle ? startFirstBattle() : play(first);
}

void GuideManager::startFirstBattle() {
  Position position{Guide::kFirstBattle, 1};
  // If the battle's record can't be shown, the guide goes on with the last sub-step of this big step, in which the
  // player chooses his name.
  if (!battle::playBattle(state_.getFirstBattleData(), {.replacesScene = true}))
    while (GuideModel::rowAt({position.step, position.subStep + 1}).exists()) ++position.subStep;
  untilFirstBattle_.end();
  play(position);
  battle::BattleService::getGuideBattle(life());
}

void GuideManager::next() {
  if (!dru.isNoviceGuide) return;
  const std::optional<Position> position = state_.getNextStep(state_.current);
  if (position) Analytics::onEvent(fillIn("GUIDE_%d_%d", position->step, position->subStep));
  play(position);
}

void GuideManager::done(const std::string& what) {
  if (GuideModel::rowAt(state_.current)["des"].text() == what) next();
}

void GuideManager::play(std::optional<Position> position) {
  awaiting_.stop();
  if (!position) return ended();
  state_.current = *position;
  state_.setThroughSteps(*position);
  command().gotoAndPlay(GuideModel::rowAt(*position));
}

void GuideManager::ended() {
  dru.isNoviceGuide = false;
  command().removeAllGuideLayer();
  EventUtil::dispatch(GuideGate::CHANGED);
  MainCommand::viewRedirectByModuleType(ModuleType::FINISH_GUIDE);
  GuideService::guideComplete();
  state_.submitGuideStep();
}

// Goes on with the next big step, because all sub-steps of one build on each other. Each big step can be begun from the
// city.
void GuideManager::passOver() {
  if (!dru.isNoviceGuide) return nextTiggerGuide();
  alert().node().removeChildren();
  dismissAllDialogs();
  dismissAllScreens();
  beginAt({GuideModel::getNextBigStep(state_.current.step)});
}

void GuideManager::awaitChange() {
  if (awaiting_.isRunning()) return;  // after a double tap the change may have come already
  awaiting_ = Stage::current().realClock.every(life(), 0, [this, before = Ref<>(frontmost())](float) {
    if (frontmost() != before && (dru.isTriggerGuide || GuideCommand::foresees())) goOn();
  });
}

void GuideManager::catchUp() {
  const auto targetAt = [](Position position) { return GuideModel::rowAt(position)["des"].text(); };
  if (!dru.isNoviceGuide || awaiting_.isRunning() || GuideCommand::isOnTop(targetAt(state_.current))) return;
  for (auto later = state_.getNextStep(state_.current); later && later->step == state_.current.step;
       later = state_.getNextStep(*later))
    if (const std::string target = targetAt(*later); !target.empty() && GuideCommand::isOnTop(target))
      return play(later);
}

// --- A trigger guide

bool GuideManager::startTiggerGuide(int64_t level) {
  if (dru.isNoviceGuide || !state_.beginTriggerGuide(level)) return false;
  command().removeAllGuideLayer();  // an earlier guide's pointer would lie over the announcement
  setTriggerGuide(true);
  awaiting_.stop();
  MainCommand::viewRedirectByModuleType(
      ModuleType::FUNCTION_OPEN_TIP,
      Value::record({{"name", state_.getTriggerGuideIcon()}, {"isGuided", state_.isNeedTriggerGuide()}}));
  awaitChange();
  return true;
}

void GuideManager::nextTiggerGuide() {
  if (dru.isNoviceGuide || !dru.isTriggerGuide) return;
  awaiting_.stop();
  const Value& row = state_.nextTriggerStep();
  if (row.exists()) return command().playTriggerGuide(row);
  command().removeAllGuideLayer();
  setTriggerGuide(false);
}

}  // namespace guide
