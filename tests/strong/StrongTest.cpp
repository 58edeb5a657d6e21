/*
 * Checks the advice pages and where their routes lead. The first test loads one page after another
 * and looks at the rows that remain; the second replaces the screens' openers and the event
 * dispatcher with recorders, then follows routes from the "strong" table and compares what was
 * opened.
 */
#include "core/ActivitiesCommand.h"
#include "core/Config.h"
#include "core/MainCommand.h"
#include "core/Registry.h"
#include "strong/StrongModel.h"
#include "tests/ui/TestScene.h"

using namespace strong;

namespace {
using StrongTest = SceneTest;

TEST_F(StrongTest, APageHoldsItsOwnRoutesByNumber) {
  StrongModel advice;
  advice.initStrongData(StrongModel::FightPower);
  // Loading a second page must replace the first. Rows come in strictly rising order of id, which
  // also rules out duplicates.
  advice.initStrongData(StrongModel::Resources);
  ASSERT_FALSE(advice.strongData.empty());
  for (int64_t former = 0; const Value& row : advice.strongData) {
    EXPECT_EQ(row["index"].whole(), StrongModel::Resources);
    EXPECT_GT(row["id"].whole(), former);
    former = row["id"].whole();
  }
}

TEST_F(StrongTest, ARouteLeadsToItsScreen) {
  std::string opened;
  // Clears openers registered earlier, so that only the recorders below answer.
  forgetRegistrations();
  // The name is captured by copy because the loop's variable is gone by the time a route opens the
  // screen. The tab's index is appended, so "passenger2" means the passenger screen with idx1 at
  // 2.
  for (const std::string door : {"passenger", "mine_view", "garage"})
    MainCommand::onOpen(door, [&, door](const Value& tab) { opened = door + tab["idx1"].text(); });
  ActivitiesCommand::dispatcher.show = [&](const std::string& name, auto...) { opened = "event " + name; };

  // The recorded name isn't reset between routes. Neighbouring rows expect different screens, so a
  // route that opens nothing still fails.
  for (const auto& [route, screen] : {std::pair{1, "garage"},
                                      {3, "passenger2"},
                                      {4, "passenger"},
                                      {10, "event arena"},
                                      {18, "mine_view"},
                                      {33, "passenger2"}}) {
    StrongModel::viewRedirectByModuleType(config("strong")[route]);
    EXPECT_EQ(opened, screen) << "route " << route;
  }
  // The recorders refer to a local string, so they must be gone before the test returns.
  ActivitiesCommand::dispatcher = {};
  forgetRegistrations();
}
}  // namespace
