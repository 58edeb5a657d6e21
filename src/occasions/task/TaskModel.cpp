/*
 * Keeps the player's tasks in two lists, fills in their texts and awards from the config tables,
 * and sends the requests about them. The lists change only in `updateTask`, which reads a block's
 * three sources, merges each entry through `take` and then sorts. The requests do not touch the
 * lists themselves, so a claimed task stays until a block reports it as claimed.
 */
#include "task/TaskModel.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/TextUtil.h"
#include "rules/AwardType.h"

namespace task {

namespace {
constexpr TextId kDone = 34003_text;
constexpr int kMonthCardTask = 38;

struct Source {
  TaskEntity::Category category;
  const char *field, *table;
};
// `row` finds a task's table at index `category - 1`, so these entries must keep the order of the
// enum's values 1, 2 and 3.
constexpr Source kSources[] = {{TaskEntity::Daily, "daily_task_list", "daily_task"},
                               {TaskEntity::OneTime, "one_times_list", "one_times_task"},
                               {TaskEntity::Random, "rand_list", "random_task"}};

// Experience gets the shape of an ordinary award, so that it can be shown in the same list as the
// others.
Value experience(int64_t amount) { return Value::record({{"type", AwardType::USER_EXP}, {"id", 0}, {"num", amount}}); }

bool isOffered(const TaskEntity& task) {
  // Both parts are needed: a daily or random task with the number 38 comes from another table and
  // is not meant.
  const bool isMonthCard = task.category == TaskEntity::OneTime && task.task_id == kMonthCardTask;
  return task.row().exists() && !(isMonthCard && dru.product == "lumo");
}
}  // namespace

// --- One task

const Value& TaskEntity::row() const { return config(kSources[category - 1].table)[task_id]; }

std::string TaskEntity::getTaskName() const {
  // A one-time task bears the name of its group, so tasks of one group share it. Content and icon
  // still come from the task's own row.
  return tableText(category == OneTime ? config("one_times_task_group")[row()["task_group"].whole()] : row(), "name");
}

std::string TaskEntity::getContent() const { return tableText(row(), "content"); }

std::string TaskEntity::getIcon() const { return fillIn("Resources/common/icon/task/%s.jpg", row()["img"]); }

Value TaskEntity::getAward() const {
  Value awards = Value::list();
  if (const int64_t exp = row()["exp"].whole(); exp > 0) awards.add(experience(exp));
  for (const Value& award : row()["award"].items()) awards.add(award);
  return awards;
}

// --- The lists of all tasks

void TaskModel::updateTask(const Value& block) {
  const bool isFullList = block["action"].text() == "getlist";
  // A full list starts from nothing, so tasks that it no longer names disappear. Changes are
  // merged into what is there.
  if (isFullList) taskList_ = {};
  for (const Source& source : kSources)
    for (const Value& entry : block[source.field].items())
      take({source.category, entry["task_id"].whole(), entry["complete_times"].whole(), entry["status"].whole(),
            entry["type"].whole()},
           isFullList);
  // Descending order puts done tasks (1) before open ones (0), and within a status random tasks
  // (3) before daily ones (1). Equal tasks keep the order in which they came.
  for (auto& list : taskList_)
    std::ranges::stable_sort(list, std::greater(),
                             [](const TaskEntity& task) { return std::pair(task.status, task.category); });
  if (!isFullList) EventUtil::dispatch(EventUtil::TASK_REWARD_UPDATE);
}

void TaskModel::take(TaskEntity task, bool isFullList) {
  auto& list = taskList_[task.category == TaskEntity::OneTime ? OneTime : OfToday];
  // The number alone does not identify a task, since each category has its own table.
  const auto listed = std::ranges::find_if(
      list, [&](const TaskEntity& other) { return other.category == task.category && other.task_id == task.task_id; });
  if (listed == list.end()) {
    // Only a full list can add tasks. A change to a task that is not listed is dropped.
    if (isFullList && isOffered(task)) list.push_back(task);
  } else if (task.status == TaskEntity::Claimed) {
    list.erase(listed);
  } else {
    *listed = task;
  }
}

bool TaskModel::hasReward(List list) const {
  return std::ranges::count(taskList_[list], TaskEntity::Done, &TaskEntity::status) > 0;
}

std::string TaskModel::getNextTips(bool beginsAnew) {
  // The names follow the order of the `List` enum, which is also the index into `taskList_`.
  const auto& [ofToday, oneTime] = taskList_;
  const size_t count = ofToday.size() + oneTime.size();
  if (!count) return "";
  if (beginsAnew) cursor_ = 1;
  // Starting anew sets 1 and then steps on to 2, or back to 1 if there is just one task. If the
  // lists have shrunk from 5 tasks to 3 while the cursor stood at 5, it also returns to 1.
  cursor_ = cursor_ >= count ? 1 : cursor_ + 1;
  // With 3 tasks of today and 2 one-time tasks, cursor 4 means `oneTime[0]`.
  const TaskEntity& task = cursor_ <= ofToday.size() ? ofToday[cursor_ - 1] : oneTime[cursor_ - ofToday.size() - 1];
  return task.getTaskName() + (task.status == TaskEntity::Done ? text(kDone) : "");
}

// --- Requests

void TaskService::getList(Answer answer) { Http::ask("DailyTask.index", Value::record(), {}, std::move(answer)); }

void TaskService::getReward(const TaskEntity& task, Answer answer) {
  Http::send(
      "DailyTask.getReward", Value::record({{"task_id", task.task_id}, {"category", int(task.category)}}),
      [](const Value& reply) { award::AwardCommand::add(reply["award"]); }, std::move(answer));
}

Value TaskService::rewardOf(const Value& reply) {
  Value awards = reply["award"];
  // A claim reports its experience apart from the awards, so it is added here for display.
  if (reply["user_exp"].exists()) awards.add(experience(reply["user_exp"]["add_exp"].whole()));
  return awards;
}

}  // namespace task
