/*
 * Connects the tasks and the sign-in to login, replies, red dots, the city's task button and the
 * events hub. Task blocks come in by two ways, with the login state and with later replies, and
 * both end in `takeTasks`, which updates the model and then the dots. The dot rules, the button
 * and the holdings read the same model whenever they are asked.
 */
#include "base/Text.h"
#include "core/CityGate.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "events/Event.h"
#include "events/OperatingActivities.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Occasions.h"
#include "task/SignDialog.h"
#include "task/SignModel.h"
#include "task/TaskDialog.h"

namespace task {
using namespace reddot;

namespace {
TaskModel& tasks() { return model<TaskModel>(); }

void takeTasks(const Value& reply) {
  if (!reply["task"].exists()) return;
  tasks().updateTask(reply["task"]);
  // The signals must follow the update, because the rules behind them read the model. All three
  // are sent, since one block can change both lists.
  for (const char* key : {RedDotType::M_TASK, RedDotType::T_TAB_1, RedDotType::T_TAB_2}) RedDotCommand::emitSignal(key);
}

void addDotRules() {
  using RedDotCommand::onRule;
  using enum TaskModel::List;
  onRule(RedDotType::M_TASK, [] { return mark(tasks().hasReward(OfToday) || tasks().hasReward(OneTime)); });
  onRule(RedDotType::T_TAB_1, [] { return mark(tasks().hasReward(OfToday)); });
  onRule(RedDotType::T_TAB_2, [] { return mark(tasks().hasReward(OneTime)); });
}

Value heldTasks() {
  Value held = Value::record();
  // The key joins category and number, as in "1_38", so that tasks with the same number in
  // different categories do not overwrite each other.
  for (const auto list : {TaskModel::OfToday, TaskModel::OneTime})
    for (const TaskEntity& task : tasks().getTaskListByIdx(list))
      held[fillIn("%d_%d", int(task.category), task.task_id)] =
          Value::record({{"done", task.complete_times}, {"status", task.status}});
  return held;
}

void openTasks(const Value&) {
  // `getList` has no handler of its own for the reply. The lists reach the model through the
  // `onReply` step in `install`, and the dialog is opened from the answer.
  TaskService::getList({login().life, [](const Value&) { showDialog<TaskDialog>(); }});
}

void fetchSignIn(Answer answer) {
  // The event's record is asked for first and the sheet second. The caller's success handler waits
  // for the sheet, while its error handler serves both requests.
  const auto fetchDays = [answer](const Value&) { SignService::get(answer); };
  events::OperatingActivitiesService::getInfo(ModuleType::SIGN, {login().life, fetchDays, answer.onError});
}
}  // namespace

void install() {
  // The login reply carries the task block inside `main`, other replies carry it at the top.
  onState(LoginStep::Tasks, [](const Value& reply) { takeTasks(reply["main"]); });
  onReply(ReplyStep::Task, [](const Value& reply, const std::string&) { takeTasks(reply); });
  addDotRules();
  cityGate().nextTask = [](bool fromTheFirst) { return tasks().getNextTips(fromTheFirst); };
  MainCommand::onOpen(ModuleType::TASK, openTasks);
  events::onEvent(ModuleType::SIGN,
                  {.fetch = fetchSignIn, .module = "sign", .layouts = {"csd/view/signIn/MainView"}, .open = [] {
                     showDialog<SignDialog>();
                   }});
  onHoldings("tasks", heldTasks);
}

}  // namespace task
