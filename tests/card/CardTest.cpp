/*
 * Checks that impatient taps on the button for another draw don't pay twice. The fixture logs in
 * against a local server and shows the result screen; the test then counts the requests that leave
 * during a tap, before the answer is delivered.
 */
#include "app/features.h"
#include "card/ExtractionCardResultView.h"
#include "core/Http.h"
#include "engine/Boxes.h"
#include "player/UserInfoModel.h"
#include "tests/core/TestGame.h"
#include "tests/ui/TestScene.h"

namespace {
struct CardTest : SceneTest {
  TestGame game;

  CardTest() {
    assets().addFolder(DRAWN_FOLDER "/en");
    startLogin("cid", "sign");
    installFeatures({"award", "card"});
    model<player::UserInfoModel>().userInfoEntity = std::make_shared<player::UserInfoEntity>(Value());
  }
  // The screen is replaced while the login still stands, and the login ends after that.
  ~CardTest() override {
    change(make<Scene>());
    endLogin();
  }
};

TEST_F(CardTest, ADoubleClickOnDrawAgainPaysForOneDraw) {
  const Value award = *Value::parse(R"([{"type": 1, "num": 5}])");
  showScreen<card::ExtractionCardResultView>(Draw{Draw::Right, Draw::Single}, award);
  seconds(1);
  const Point button = middleOf(*runningScene().find("replayBtn"));
  const auto drawsByATap = [&] {
    game.server.pull("answer recruit.reinforce 200 " + Value::record({{"award", award}}).json());
    const int64_t before = Http::traffic().sent;
    tap(button);
    const int64_t draws = Http::traffic().sent - before;
    game.mailroom.deliver();
    return draws;
  };
  EXPECT_EQ(drawsByATap(), 1);
  // The second tap comes 0.3 seconds after the first answer and must send nothing; 0.6 seconds
  // later the button works again.
  seconds(0.3);
  EXPECT_EQ(drawsByATap(), 0) << "he hasn't seen yet what the first one has brought";
  seconds(0.6);
  EXPECT_EQ(drawsByATap(), 1);
}
}  // namespace
