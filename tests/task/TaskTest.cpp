/*
 * Feeds the task model blocks of server JSON and reads its lists and tips back. The fixture hears
 * kLists before each test, and listed() prints category:task_id pairs in the order of the list, so
 * one string checks content and sorting together.
 */
#include <gtest/gtest.h>

#include "core/Config.h"
#include "core/Dru.h"
#include "task/TaskModel.h"
#include "tests/ui/TestScene.h"

namespace task {
namespace {

struct TaskTest : SceneTest {
  TaskModel tasks;
  TaskTest() {
    dru.language = "en";
    hear(kLists);
  }
  // dru outlives a test, so a language or product set here would leak into the next one.
  ~TaskTest() override { dru = {}; }

  static constexpr char kLists[] = R"({"action":"getlist",
      "daily_task_list":[{"task_id":5,"status":0},{"task_id":1,"status":1},{"task_id":999,"status":1}],
      "rand_list":[{"task_id":5,"status":0}],"one_times_list":[{"task_id":22,"status":0},{"task_id":38,"status":0}]})";
  void hear(const char* block) { tasks.updateTask(*Value::parse(block)); }
  std::string listed(TaskModel::List list) const {
    std::string all;
    for (const TaskEntity& task : tasks.getTaskListByIdx(list))
      all += std::to_string(task.category) + ":" + std::to_string(task.task_id) + " ";
    return all;
  }
};

TEST_F(TaskTest, ChangesReachOnlyListedTasksOfTheirCategory) {
  EXPECT_EQ(listed(TaskModel::OfToday), "1:1 3:5 1:5 ") << "done, random, daily; none that no table knows";
  // Daily task 5 is now done and leads, while random task 5 keeps its state. Task 1 leaves with
  // status 2, and one-time task 23 was never listed, so its change adds nothing.
  hear(R"({"daily_task_list":[{"task_id":5,"status":1},{"task_id":1,"status":2}],
           "one_times_list":[{"task_id":23,"status":1}]})");
  EXPECT_EQ(listed(TaskModel::OfToday), "1:5 3:5 ");
  EXPECT_EQ(listed(TaskModel::OneTime), "2:22 2:38 ");
}

TEST_F(TaskTest, OneEditionHasNoMonthCard) {
  EXPECT_EQ(config("one_times_task_group")[9]["task_id"], 38);
  dru.product = "lumo";
  hear(kLists);
  EXPECT_EQ(listed(TaskModel::OneTime), "2:22 ");
}

TEST_F(TaskTest, TheStripGoesRoundBothLists) {
  EXPECT_EQ(tasks.getNextTips(true), "Drill");
  for (const char* tip : {"Drill", "Veterans", "Standing Order", "Roll Call (Done!)"})
    EXPECT_EQ(tasks.getNextTips(false), tip);
  // A getlist without lists empties the strip.
  hear(R"({"action":"getlist"})");
  EXPECT_EQ(tasks.getNextTips(false), "");
}

}  // namespace
}  // namespace task
