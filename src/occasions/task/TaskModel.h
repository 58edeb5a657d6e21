// The player's tasks. The server deals them and counts his deeds; any reply may bring a task's new progress.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"

namespace task {

struct TaskEntity {
  enum Category { Daily = 1, OneTime, Random };
  enum Status { Open, Done, Claimed };

  Category category;
  int64_t task_id, complete_times, status;
  int64_t type;  // which kind of deed the server counts for this task

  const Value& row() const;  // in the table of its category
  std::string getTaskName() const;
  std::string getContent() const;
  std::string getIcon() const;
  int64_t getNeedCompleteTimes() const { return row()["arg"].whole(); }
  int64_t getViewId() const { return row()["view_id"].whole(); }
  Value getAward() const;  // commander experience first
};

class TaskModel : public BaseModel {
 public:
  enum List { OfToday, OneTime };  // OfToday holds the daily and the random tasks

  // Takes a reply's block `task`: full lists, or changes to listed tasks. Tasks that no table knows are left out.
  void updateTask(const Value& block);

  const std::vector<TaskEntity>& getTaskListByIdx(List list) const { return taskList_[list]; }  // the done ones first
  bool hasReward(List list) const;
  // The task that the city's button for tasks names next; after the last one comes the first. "" if there is none.
  // `beginsAnew` starts over, with the second task.
  std::string getNextTips(bool beginsAnew);

 private:
  void take(TaskEntity task, bool isFullList);

  std::array<std::vector<TaskEntity>, 2> taskList_;
  size_t cursor_ = 0;  // the place of the task shown last, counted from 1 through both lists
};

namespace TaskService {
void getList(Answer answer);
void getReward(const TaskEntity& task, Answer answer);
Value rewardOf(const Value& reply);  // what a claim's reply has paid, to be shown; commander experience comes last
}  // namespace TaskService

}  // namespace task
