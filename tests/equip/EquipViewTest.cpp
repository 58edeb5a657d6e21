// The gear screen, with a server whose replies come only when the test lets them.
#include "app/features.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "engine/Boxes.h"
#include "engine/Label.h"
#include "engine/TableView.h"
#include "equip/EquipModel.h"
#include "equip/Gains.h"
#include "rules/modules/Army.h"
#include "tests/core/TestGame.h"
#include "tests/ui/TestScene.h"
#include "ui/Hint.h"

namespace {
// The strengthen button is held for gun 1, and its first request is under way. Gun 2 lies in the second row.
struct EquipViewTest : SceneTest {
  TestGame game;

  EquipViewTest() {
    assets().addFolder(DRAWN_FOLDER "/en");
    installFeatures({"player", "equip"});
    startLogin("cid", "sign");
    passLogin(*Value::parse(R"({"main":{"baseinfo":{"level":20},"equip":{"gun":[
        {"unique_id":1,"equip_id":25,"level":5},{"unique_id":2,"equip_id":9,"level":3}]}}})"));
    MainCommand::viewRedirectByModuleType(ModuleType::EQUIP);
    for (int i = 0; i < 2000 && !find("strength_btn"); ++i) usleep(1000), frames(1);  // waits for the screen's pictures
    game.server.pull(R"(answer equip.strengthen 200 {"equip":{"gun":[{"unique_id":1,"equip_id":25,"level":6}]}})");
    stage.touch(Touch::Began, middleOf(*find("strength_btn")));
    seconds(1);
  }
  ~EquipViewTest() override { endLogin(); }

  Node* find(std::string_view name) { return stage.scene()->find(name); }
  Node& row(int index) { return *dynamic_cast<TableView&>(*find("equipList")).row(index); }
  void tapWithSecondFinger(const Node& node) {
    for (const auto phase : {Touch::Began, Touch::Ended}) stage.touch(phase, middleOf(node), 1), frames(1);
  }

  // Whether the test's reply has led to another request. The server refuses that request, which shows a hint.
  bool asksAgain() {
    game.mailroom.deliver();
    game.server.pull("refuse equip.strengthen 1 Again.");
    seconds(1);
    dru.hint = &game;
    game.mailroom.deliver();
    return !game.hints.empty();
  }
};

TEST_F(EquipViewTest, TheHoldGoesOnAfterALateReply) { EXPECT_TRUE(asksAgain()); }

TEST_F(EquipViewTest, ChoosingAnotherPieceEndsTheHold) {
  tapWithSecondFinger(row(1));
  EXPECT_FALSE(asksAgain());
  EXPECT_EQ(row(0).find("level")->words(), "6");
  EXPECT_EQ(find("infoList")->find("level")->words(), "3");
}

TEST_F(EquipViewTest, GainsThatComeTooFastAddUp) {
  for (int reply = 0; reply < 4; ++reply)
    equip::showGains(equip::IMG_STRENG_SUCCESS, {equip::attributeToast(Gear::kAttack, 20)});
  seconds(1);
  std::vector<double> shown;
  for (const auto& toast : hint().node().children())
    if (toast->name == "Attribute") shown.push_back(viewOf<Attribute>(*toast).number());
  EXPECT_EQ(shown, std::vector{80.});
}

TEST_F(EquipViewTest, AfterClosingTheReplyReachesOnlyTheModel) {
  tapWithSecondFinger(*find("exitBtn"));
  ASSERT_FALSE(find("equipList"));
  EXPECT_FALSE(asksAgain());
  EXPECT_EQ(model<equip::EquipModel>().totalEquipList.find(1)->level(), 6);
}
}  // namespace
