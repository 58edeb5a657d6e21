/*
 * Checks that technology levels outlast a state that says nothing of them. Each test runs inside a
 * login, and hear() sends a state through passState, after which the model is asked for its
 * record.
 */
#include "technology/TechnologyModel.h"

#include "app/features.h"
#include "core/Http.h"
#include "core/LoginSteps.h"
#include "tests/ui/TestScene.h"

using namespace technology;

namespace {
struct TechnologyTest : SceneTest {
  TechnologyTest() {
    installFeatures({"technology"});
    startLogin("cid", "sign");
  }
  ~TechnologyTest() override { endLogin(); }

  static void hear(const std::string& technology) {
    // The fragment brings its own leading comma, so an empty one still leaves valid JSON.
    passState(*Value::parse(R"({"main":{"constant":{})" + technology + "}}"));
  }
};

TEST_F(TechnologyTest, StayWhenTheStateDoesNotTellThem) {
  hear(R"(,"technology":{"2":{"id":2,"level":20}})");
  for (const char* untold : {"", R"(,"technology":false)"}) {
    hear(untold);
    EXPECT_EQ(model<TechnologyModel>().getCurrentTechUserData(2).level, 20) << untold;
  }
  hear(R"(,"technology":[{"id":2,"level":21}])");  // some servers write records whose ids follow each other as a list
  EXPECT_EQ(model<TechnologyModel>().getCurrentTechUserData(2).level, 21);
}
}  // namespace
