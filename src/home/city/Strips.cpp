/*
 * Fills three strips from their models and rotates the task text in an endless motion. Each of the
 * four events redraws all strips, which also takes the task text back to the first task. The
 * motion is started once and then left running, and it asks the city gate for the next task while
 * the text is out of sight. onExit has to stop it and put the label back, because every position
 * in it is counted from atRest_.
 */
#include "city/Strips.h"

#include "core/ActivitiesCommand.h"
#include "core/CityGate.h"
#include "core/EventUtil.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "functions/FunctionOpen.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Front.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"
#include "supply/SupplyModel.h"

namespace city {
using namespace player;
using namespace reddot;

namespace {
constexpr float kReading = 15, kTurn = 0.2f;  // seconds
constexpr float kAbove = 26, kBelow = -29;    // distances from the text's place at which it is out of sight
constexpr float kRoom = 206;
constexpr TextId kRankBefore = 50011_text, kRankAfter = 50012_text;
}  // namespace

Strips::Strips() {
  OnClick("taskBtn", [] { MainCommand::viewRedirectByModuleType(ModuleType::TASK); }, {.afterDrag = false});
  OnClick("supplyBtn", [] { MainCommand::viewRedirectByModuleType(ModuleType::SUPPLY); }, {.afterDrag = false});
  OnClick("arenaBtn", [] { ActivitiesCommand::showActivity(ModuleType::ARENA); });
}

void Strips::onEnter() {
  for (const char* event :
       {EventUtil::TASK_REWARD_UPDATE, EventUtil::SUPPLY_NUM_UPDATE, EventUtil::ARENA_RANK_UPDATE, LEVEL_CHANGED})
    listen(event, [this] { refresh(); });
  RedDotCommand::addSignal(RedDotType::M_TASK, InjectView("taskBtn"));
  refresh();
}

void Strips::onExit() {
  // Stopped between two tasks, the label could stand above or below its strip, and the next
  // onEnter would show it there.
  taskTips.stopMotions();
  taskTips.setPosition(atRest_);
}

void Strips::refresh() {
  showTask();
  supplyTips.setText(model<supply::SupplyModel>().getMainViewSupplyTxt());
  const int64_t rank = model<RedDotModel>().count("arena_rank");
  arena.setVisible(commander().level >= functions::getLevelOfOpenArena());
  // A rank of 0 or less counts as no rank and is shown as "20000+".
  arenaTips.setText(text(kRankBefore) + (rank > 0 ? std::to_string(rank) : "20000+") + text(kRankAfter));
}

void Strips::showTask() {
  // The scale returns to 1 first, so that each text is fitted from full size and not from what a
  // longer one before it left.
  const auto tell = [this](bool fromTheFirst) {
    taskTips.setText(cityGate().nextTask(fromTheFirst));
    taskTips.setScale(1);
    NodeUtil::shrinkToFit(taskTips, kRoom);
  };
  tell(true);
  // A second motion would pull the same label about, so a refresh during the rotation changes just
  // the text.
  if (taskTips.isMoving()) return;
  const auto next = [tell] { tell(false); };
  // One round lasts 15 + 0.2 + 0.2 + 15 = 30.4 s. The text slides up 26, jumps to 29 below its
  // place, changes there unseen and slides in. The first task thus stays 15 s, later ones 30 s:
  // the end of one round and the start of the next.
  taskTips.run(
      Forever(Sequence(Wait(kReading), MoveTo(kTurn, atRest_ + Point{0, kAbove}), Place(atRest_ + Point{0, kBelow}),
                       Call(next), MoveTo(kTurn, atRest_), Wait(kReading))));
}

}  // namespace city
