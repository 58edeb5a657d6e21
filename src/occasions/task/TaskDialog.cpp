/*
 * Shows one of the two task lists at a time and lets the player go to a task or claim its reward.
 * Choosing a tab sets `shown_`, and `refresh` copies that list from `TaskModel` into `rows_`, from
 * which the table draws its cells. Claims go to `TaskService`, and their answer shows the reward
 * and refreshes. The dialog also refreshes on `TASK_REWARD_UPDATE`, which the model sends when
 * single tasks change.
 */
#include "task/TaskDialog.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "award/AwardItem.h"
#include "core/EventUtil.h"
#include "core/TextUtil.h"
#include "functions/FunctionOpen.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "ui/DialogStyle.h"

namespace task {
using namespace award;
using namespace reddot;

namespace {
constexpr float kIconHeight = 42, kGap = 6;
constexpr TextId kDailyTasks = 123001_text, kOneTimeTasks = 123002_text;

struct TaskCell : BaseView {
  TaskCell() : BaseView("view/task/TaskCell") {}

  void render(const TaskEntity& task) {
    InjectView<Sprite>("icon").setPicture(task.getIcon());
    InjectView("cornerSprite").setVisible(task.category == TaskEntity::Random);
    InjectView<Label>("name").setText(task.getTaskName());
    InjectView<Label>("times").setText(fillIn("%d / %d", task.complete_times, task.getNeedCompleteTimes()));
    InjectView<Label>("content").setText(task.getContent());
    // The two controls exclude each other: an open task can offer the way to its view, if it has
    // one, and a done task offers the claim.
    InjectView("toBtn").setVisible(task.status == TaskEntity::Open && task.getViewId());
    InjectView("receiveTips").setVisible(task.status == TaskEntity::Done);
    const Value awards = task.getAward();
    // Slots count from 1 as in the layout's names, and the list from 0. A task with one award
    // passes a missing value for slot 2, which hides that slot.
    for (const int slot : {1, 2}) showAward(slot, awards[slot - 1]);
  }

  void showAward(int slot, const Value& award) {
    auto& icon = InjectView<Sprite>(fillIn("icon_%d", slot));
    auto& number = InjectView<Label>(fillIn("award_%d", slot));
    // Visibility is set both ways each time, because the cell may have shown another task before.
    icon.setVisible(award.exists());
    number.setVisible(award.exists());
    if (!award.exists()) return;
    const ItemData item = getItemData(award);
    // Each icon is as high as the line, and the number stands behind it: tanks are wider than other awards.
    icon.setPicture(item.icon);
    // `max` lets icons shrink but never grow: a height of 84 gives a scale of 0.5, and a height of
    // 30 gives 42 / 42 = 1.
    icon.setScale(kIconHeight / std::max(kIconHeight, icon.size().height));
    // This needs the picture and the scale set above. An icon 120 wide at a scale of 0.5 puts the
    // number 60 + 6 to the right of the icon's position.
    number.setPosition({icon.position().x + icon.size().width * icon.scaleX() + kGap, icon.position().y});
    // A reward of gear always counts as one piece or more, even if the award names no number.
    number.setText("x" + std::to_string(std::max<int64_t>(award["num"].whole(), item.num)));
  }
};
}  // namespace

TaskDialog::TaskDialog() : BaseDialog("view/task/TaskDialog") {
  addView<DialogStyle2>({.size = {890, 600}, .titleUrl = "Resources/task/title.png", .onClose = [this] { dismiss(); }});
  const auto fill = [this](Node& row, int index) {
    TaskCell& cell = viewOf<TaskCell>(row);
    cell.render(rows_[index]);
    // The handlers hold their own copy of the task, because `refresh` may replace `rows_` before
    // the click comes.
    cell.OnClick("toBtn", [this, task = rows_[index]] { goTo(task); });
    cell.OnClick("receiveTips", [this, task = rows_[index]] { claim(task); });
  };
  table.show({.count = [this] { return int(rows_.size()); },
              .size = {837, 150},
              .make = create<TaskCell>,
              .fill = fill,
              .tap = [this](int index) { claim(rows_[index]); }});

  const auto& tasks = model<TaskModel>();
  // The dialog opens on the one-time tasks only if a reward waits there and none waits among
  // today's. In every other case it opens on today's.
  const bool onlyOneTimeWaits = tasks.hasReward(TaskModel::OneTime) && !tasks.hasReward(TaskModel::OfToday);
  // The tabs' places are used as `TaskModel::List` values, here and in `onEnter`, so the titles
  // must stand in the order of that enum.
  tabs_ = &addViewTo<TabButtonGroup>(InjectView("tabs"),
                                     {.tabs = {text(kDailyTasks), text(kOneTimeTasks)},
                                      .onChosen = [this](int tab) { choose(TaskModel::List(tab)); },
                                      .idx = onlyOneTimeWaits ? TaskModel::OneTime : TaskModel::OfToday});
}

void TaskDialog::onEnter() {
  listen(EventUtil::TASK_REWARD_UPDATE, [this] { refresh(); });
  RedDotCommand::addSignal(RedDotType::T_TAB_1, tabs_->btns[TaskModel::OfToday]->button);
  RedDotCommand::addSignal(RedDotType::T_TAB_2, tabs_->btns[TaskModel::OneTime]->button);
}

void TaskDialog::choose(TaskModel::List list) {
  shown_ = list;
  refresh();
  // Only a change of tab goes back to the top. `refresh` does not scroll by itself, as it also
  // runs after a claim.
  table.scrollTo({});
}

void TaskDialog::refresh() {
  // The copy must come before the reload, since the table's callbacks read `rows_`.
  rows_ = model<TaskModel>().getTaskListByIdx(shown_);
  table.reload();
  InjectView("allDone").setVisible(rows_.empty());
}

void TaskDialog::goTo(const TaskEntity& task) {
  functions::ModuleUtil::viewRedirectByViewId(task.getViewId(), guarded(life(), [this] { dismiss(); }));
}

void TaskDialog::claim(const TaskEntity& task) {
  // A tap anywhere on a row ends here, whatever the task's status, so tasks that are not done must
  // be turned away.
  if (task.status != TaskEntity::Done) return;
  // The callback must not use `task`: a tap passes a reference into `rows_`, which `refresh`
  // replaces.
  TaskService::getReward(task, {life(), [this](const Value& reply) {
                                  AwardCommand::show(TaskService::rewardOf(reply));
                                  refresh();
                                }});
}

}  // namespace task
