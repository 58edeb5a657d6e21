#include "standin/task/Tasks.h"

#include <algorithm>
#include <random>

#include "standin/Tables.h"
#include "standin/task/Kinds.h"

namespace task {
namespace {
enum Category { Daily = 1, OneTime, Random };
enum Status { Open, Done, Claimed };
constexpr const char* kLists[] = {"", "daily_task_list", "one_times_list", "rand_list"};  // by category
constexpr size_t kRandomADay = 2;
constexpr char kSpared[] = "spared tasks";  // the daily tasks that the commander can't do today
constexpr char kFinished[] = "finished";    // by group, the latest one-time task that he has been told as done

std::string keyOf(int64_t category, int64_t id) { return std::to_string(category) + "_" + std::to_string(id); }

struct Task {
  Category category;
  Value row;
  int64_t done;  // the progress, at most what the task asks for

  Task(const Commander& commander, Category category, const Value& row)
      : category(category),
        row(row),
        done(std::min((category == OneTime ? doneEver : doneToday)(commander, row["type"].whole()),
                      row["arg"].whole())) {
    if (category == OneTime && commander["tasks"][kFinished][row["task_group"].text()] == row["id"])
      done = row["arg"].whole();
  }
  std::string key() const { return keyOf(category, row["id"].whole()); }
  Status status() const { return done < row["arg"].whole() ? Open : Done; }
  Value entry(Status status) const {
    return Value::record(
        {{"task_id", row["id"]}, {"complete_times", done}, {"status", int(status)}, {"type", row["type"]}});
  }
};

// Deals the day's random tasks. They stay the same even if the commander rises a level. They are drawn by random
// numbers of their own, and so don't change what the commander draws elsewhere.
void dealTasks(Commander& commander) {
  if (commander["today"]["random tasks"].size()) return;
  commander["today"][kSpared] = Value::record();
  for (const auto& [id, row] : table("daily_task").fields())
    if (!canBeDone(commander, row)) commander["today"][kSpared][id] = true;
  std::vector<Value> rows;
  for (const auto& [id, row] : table("random_task").fields())
    if (row["min_level"].whole() <= commander.level() && commander.level() <= row["max_level"].whole() &&
        canBeDone(commander, row))
      rows.push_back(row);
  std::mt19937_64 lots(commander.id() * 100'000 + today());
  for (size_t dealt = 0; dealt < kRandomADay && !rows.empty(); ++dealt) {
    int64_t weights = 0;
    for (const Value& row : rows) weights += row["weight"].whole();
    int64_t lot = int64_t(lots() % weights);
    const auto drawn = std::ranges::find_if(rows, [&](const Value& row) { return (lot -= row["weight"].whole()) < 0; });
    commander["today"]["random tasks"].add((*drawn)["id"]);
    rows.erase(drawn);
  }
}

// The group that begins the chain to which this group belongs. A chain is one group of tasks, or two, of which the
// second `continues` the first. The commander's place in the chain is kept under the first group.
const Value& chainOf(const Value& group) {
  const int64_t first = group["continues"].whole();
  return first ? table("one_times_task_group")[first] : group;
}

// The group's task that is open to the commander, if any. When he has finished a chain, its last task is kept as a
// negative number, so that he goes on if the table gets further ones. Older worlds kept 0 instead; there `former_end`
// tells where the chain ended.
const Value& openLinkOf(const Commander& commander, const Value& group) {
  const Value &links = table("one_times_task"), &chain = chainOf(group);
  int64_t link = commander["tasks"]["links"][chain["task_group_id"].text()].whole(chain["task_id"].whole());
  if (!link) link = -chain["former_end"].whole();
  if (link < 0) {
    const Value& ended = links[-link];
    link = (ended["task_group"] == group["continues"] ? group["task_id"] : ended["next_task_id"]).whole();
  }
  return links[links[link]["task_group"] == group["task_group_id"] ? link : 0];
}

// The commander's tasks, without those whose award he has claimed.
std::vector<Task> tasksOf(const Commander& commander) {
  std::vector<Task> tasks;
  for (const auto& [id, row] : table("daily_task").fields())
    if (commander.level() >= row["open_level"].whole() && !commander["today"][kSpared][id].flag())
      tasks.emplace_back(commander, Daily, row);
  for (const Value& id : commander["today"]["random tasks"].items())
    if (const Value& row = table("random_task")[id.whole()]; row.exists()) tasks.emplace_back(commander, Random, row);
  std::erase_if(tasks, [&](const Task& task) { return commander["today"]["claimed tasks"][task.key()].flag(); });

  for (const auto& [id, group] : table("one_times_task_group").fields()) {
    const Value& link = openLinkOf(commander, group);
    if (link.exists() && commander.level() >= group["open_level"].whole()) tasks.emplace_back(commander, OneTime, link);
  }
  return tasks;
}

// Notes what the client is told of a task. A one-time task that is done stays so, even if the commander then puts a
// weaker tank into his formation.
void noteTold(Commander& commander, const Task& task) {
  commander["today"]["told tasks"][task.key()] = task.done;
  if (task.category == OneTime && task.status() == Done)
    commander["tasks"][kFinished][task.row["task_group"].text()] = task.row["id"];
}
}  // namespace

Value fullLists(Commander& commander) {
  dealTasks(commander);
  Value block = Value::record({{"action", "getlist"}});
  commander["today"]["told tasks"] = Value::record();
  for (const Category category : {Daily, OneTime, Random}) block[kLists[category]] = Value::list();
  for (const Task& task : tasksOf(commander)) {
    block[kLists[task.category]].add(task.entry(task.status()));
    noteTold(commander, task);
  }
  return block;
}

// Tells the client which tasks have changed. It takes changes only for tasks that it lists already, so a new day's
// tasks are told as a whole.
void tellChanges(Commander& commander, Value& reply) {
  const Value told = commander["today"]["told tasks"];
  if (!told.exists()) return void(reply["task"] = fullLists(commander));
  for (const Task& task : tasksOf(commander)) {
    if (told[task.key()].whole(task.done) == task.done) continue;
    reply["task"][kLists[task.category]].add(task.entry(task.status()));
    noteTold(commander, task);
  }
}

void tellHoldings(const Commander& commander, Value& held) {
  held["tasks"] = Value::record();
  for (const Task& task : tasksOf(commander))
    if (commander["today"]["told tasks"][task.key()].exists())
      held["tasks"][task.key()] = Value::record({{"done", task.done}, {"status", int(task.status())}});
  constexpr int kMonthCardTask = 38;  // the lumo edition's client doesn't list this task
  if (commander["client"]["edition"].text() == "lumo") held["tasks"].remove(keyOf(OneTime, kMonthCardTask));
}

Value claim(const Game& game, Commander& commander, const Value& p) {
  const std::vector<Task> tasks = tasksOf(commander);
  const auto task = std::ranges::find(tasks, keyOf(p["category"].whole(), p["task_id"].whole()), &Task::key);
  if (task == tasks.end() || task->status() != Done)
    return game.refuse("This task has no reward waiting.", "该任务没有可领取的奖励。");
  if (task->category == OneTime) {
    const int64_t next = task->row["next_task_id"].whole();
    const Value& chain = chainOf(table("one_times_task_group")[task->row["task_group"].whole()]);
    commander["tasks"]["links"][chain["task_group_id"].text()] = next ? next : -task->row["id"].whole();
  } else {
    commander["today"]["claimed tasks"][task->key()] = true;
  }

  commander.learn(task->row["exp"].whole());  // before the award, which the client reckons at the new level
  Value reply = Value::record({{"award", commander.receive(task->row["award"])}});
  reply["task"][kLists[task->category]].add(task->entry(Claimed));
  commander.did(kClaimedTask, 1, Value::record({{"task_id", task->row["id"]}, {"category", int(task->category)}}));
  return reply;
}

// An award that is multiplied by the commander's level, turned into a fixed number: the level at which he earned it
// counts, however late he opens the letter.
Value fixed(const Commander& commander, Value award) {
  if (!goesByLevel(award)) return award;
  award["num"] = award["num"].whole() * commander.level();
  award["id"] = 0;
  return award;
}

// Adds the awards of finished daily tasks to what is mailed. No letter can carry experience, so the commander gets that
// at once.
void takeUnclaimed(Commander& commander, Value& awards) {
  // On a day without the commander nothing is mailed. One task only asks him to come, and would count as finished.
  if (!commander["today"]["told tasks"].exists()) return;
  for (const Task& task : tasksOf(commander)) {
    if (task.category == OneTime || task.status() != Done) continue;
    commander["today"]["claimed tasks"][task.key()] = true;
    for (const Value& award : task.row["award"].items()) awards.add(fixed(commander, award));
    commander.learn(task.row["exp"].whole());
  }
}

}  // namespace task
