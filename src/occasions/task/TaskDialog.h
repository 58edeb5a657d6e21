// Where the player sees his tasks, goes to where one is done, and claims the reward of one that he has finished.
#pragma once
#include "engine/TableView.h"
#include "task/TaskModel.h"
#include "ui/BaseDialog.h"
#include "ui/TabButtonGroup.h"

namespace task {

class TaskDialog : public BaseDialog {
 public:
  TaskDialog();
  void onEnter() override;

 private:
  void choose(TaskModel::List list);
  void refresh() override;
  void goTo(const TaskEntity& task);
  void claim(const TaskEntity& task);

  TaskModel::List shown_ = TaskModel::OfToday;
  std::vector<TaskEntity> rows_;  // a copy: a new day's lists may replace the model's at any time, without an event
  TabButtonGroup* tabs_ = nullptr;
  TableView& table = InjectView<TableView>("list");
};

}  // namespace task
