// The garage in situations that no drive reaches: fingers faster than the server, a formation of damaged tanks, and
// gear that the test makes up.
#include <gtest/gtest.h>

#include "app/features.h"
#include "core/Dru.h"
#include "core/LocalServer.h"
#include "core/LoginSteps.h"
#include "engine/Boxes.h"
#include "engine/net/Fetcher.h"
#include "garage/AdvanceInfoList.h"
#include "garage/EmbattleDialog.h"
#include "garage/GarageService.h"
#include "garage/GarageView.h"
#include "garage/GearGate.h"
#include "garage/PreView.h"
#include "garage/TankSelectDialog.h"
#include "reddot/RedDotType.h"
#include "tests/ServerProcess.h"
#include "tests/TestStorage.h"
#include "tests/ui/TestScene.h"

using namespace garage;
using namespace tank;

namespace {
// As the first base of GarageTest it is constructed before SceneTest, which a member could not be,
// because bases come before members.
struct InEnglish {  // adds the English pictures before a scene asks for them
  InEnglish() { assets().addFolder(DRAWN_FOLDER "/en"); }
};

// The tanks 1 and 2 stand on their positions, 3 and 4 wait outside; position 6 is locked.
struct GarageTest : InEnglish, SceneTest, HintLine {
  TestStorage device;
  Fetcher fetcher{stage.mailroom};
  // Initialising this member also registers the fetcher in dru, before the server below and the
  // constructor's body run.
  Fetcher* const known = dru.fetcher = &fetcher;
  ServerProcess process;
  // Needs the port of `process`, so it has to stay declared after it. Members go in reverse order,
  // so the connection ends before the process does.
  LocalServer server{process.port, stage.mailroom};
  std::string lastHint;

  GarageTest() {
    stage.mailroom.keepStep();
    dru.storage = &device;
    dru.hint = this;
    installFeatures({"player", "award", "tank", "garage"});
    startLogin("cid", "sign");
    // In a formation a positive number is the unique_id of the tank on that position, 0 is an
    // empty position and -1 a locked one. The formations passed to confirm() are written the same
    // way.
    passLogin(*Value::parse(R"({"main": {"baseinfo": {"level": 10}, "tank": [
        {"unique_id": 1, "tank_id": 27}, {"unique_id": 2, "tank_id": 18}, {"unique_id": 3, "tank_id": 49},
        {"unique_id": 4, "tank_id": 2}], "formation": {"p_1": 1, "p_2": 2, "p_3": 0, "p_4": 0, "p_5": 0, "p_6": -1}}})"));
  }
  // The gate and dru are global and may still hold callbacks and pointers into this fixture, so
  // both are emptied here, before the members are destroyed.
  ~GarageTest() override {
    endLogin();
    gearGate() = {};
    dru = {};
  }
  void show(const std::string& words, float) override { lastHint = words; }

  // All visible nodes with this name or these words.
  std::vector<Node*> seen(const std::string& name, const Node* within = nullptr) const {
    // Searches depth first: a node comes before its descendants, and siblings keep the order of
    // children(). The search also goes on below a node that doesn't match or isn't seen itself.
    // Tests that read the result by index rely on this order.
    std::vector<Node*> found;
    for (const auto& child : (within ? within : stage.scene())->children()) {
      if (child->isSeen() && (child->name == name || child->words() == name)) found.push_back(&*child);
      std::ranges::copy(seen(name, &*child), std::back_inserter(found));
    }
    return found;
  }
  // Takes the first match. If nothing matches, at() throws, so a test fails with an exception
  // instead of reading beyond the vector.
  Node& the(const std::string& name) const { return *seen(name).at(0); }
  Point middleOf(const std::string& name) const { return ::middleOf(the(name)); }
  // Unlike flick(), this lets 0.3 seconds pass, so the effect of the tap, and an answer from the
  // server, can be checked right afterwards.
  void press(const std::string& name) { tap(middleOf(name)), seconds(0.3); }

  // Drags without letting a frame pass, so no answer arrives meanwhile.
  void flick(Point from, Point to, Touch::Phase end = Touch::Ended) {
    // Only the start is shifted from the middle, by -20 and 30. The finger is moved and released
    // exactly at `to`, so offsets in a test count from the target's middle.
    stage.touch(Touch::Began, from + kBesideButton);
    stage.touch(Touch::Moved, to);
    stage.touch(end, to);
  }
  static constexpr Point kBesideButton{-20, 30};
  Point place(int position) const { return middleOf("p" + std::to_string(position)); }
  int placeOf(int64_t uniqueId) const {
    // The tank's picture is found by the name of its kind. The node two levels above it is the one
    // whose origin is compared with the middles of p1 to p6; the result is 0 if it is on none of
    // them, as during a drag.
    const std::string name = model<GarageModel>().getEntityByUniqueID(uniqueId)->name();
    const Point at = the(name).parent()->parent()->toStage({});
    for (int position = 1; position <= kPositions; ++position)
      if (std::hypot(at.x - place(position).x, at.y - place(position).y) < 0.1f) return position;
    return 0;
  }
  // Prepares the server's answer, so it has to be called before the move that it answers. The
  // formation given is the whole one after the move. A failed assertion leaves only this helper,
  // not the test that called it.
  void confirm(const std::string& formation) {
    ASSERT_TRUE(server.pull("answer formation.lineup 200 {\"formation\":" + formation + "}"));
  }
};

// The first drop misses position 4 at 95 to the side, while the last one lands at 93.9 to the side
// and 63.9 up or down. The edge of the reach therefore lies between 93.9 and 95 sideways.
TEST_F(GarageTest, ADropLandsUpToTwentyBesideAPosition) {
  showDialog<EmbattleDialog>(mainFormation());
  seconds(0.2);
  flick(place(1), place(4) + Point{95, 0});
  seconds(0.2);
  // The finger is exactly over position 4 here, so only the cancelled touch can keep the tank from
  // moving.
  flick(place(1), place(4), Touch::Cancelled);
  seconds(0.2);
  EXPECT_EQ(placeOf(1), 1);
  // Checked before any valid move, so that a request by either of the two failed drags would be
  // noticed.
  EXPECT_FALSE(server.pull("asked formation.lineup"));

  confirm(R"({"p_1":0,"p_2":2,"p_3":0,"p_4":1,"p_5":0,"p_6":-1})");
  flick(place(1), place(4) + Point{93.9f, -63.9f});
  seconds(0.2);
  EXPECT_EQ(placeOf(1), 4);
}

// Both drags happen before any answer. The second one aims at the position that the first would
// have emptied, and the refusal must not leave tank 2 on top of tank 1 or push it away.
TEST_F(GarageTest, ARefusedMoveTakesNoOtherAlong) {
  showDialog<EmbattleDialog>(mainFormation());
  seconds(0.2);
  ASSERT_TRUE(server.pull("refuse formation.lineup 1 No."));
  flick(place(1), place(4));
  flick(place(2), place(1));
  // No frame has passed since the drags, so the model still holds the formation from the login: a
  // drag alone doesn't change it.
  EXPECT_EQ(model<GarageModel>().tankAt(1)->unique_id, 1);
  seconds(0.3);
  EXPECT_TRUE(server.pull(R"(asked formation.lineup "param1":"p_2","param2":"p_1")"));
  EXPECT_EQ(placeOf(1), 1);  // the server refuses the second move, too: it doesn't know the test's login
  EXPECT_EQ(placeOf(2), 2);
  EXPECT_EQ(seen("pTip_4").size(), 1);
}

// Both moves are still unanswered when the dialog is dismissed. The queue must not depend on the
// dialog: the first answer still reaches the model, and the second request still goes out.
TEST_F(GarageTest, MovesAreSentInTheirOrderAfterTheDialogHasLeft) {
  auto& dialog = showDialog<EmbattleDialog>(mainFormation());
  seconds(0.2);
  confirm(R"({"p_1":0,"p_2":2,"p_3":0,"p_4":1,"p_5":0,"p_6":-1})");
  flick(place(1), place(4));
  flick(place(2), place(1));
  dialog.dismiss();
  seconds(0.3);
  EXPECT_EQ(model<GarageModel>().tankAt(4)->unique_id, 1);
  EXPECT_TRUE(server.pull(R"(asked formation.lineup "param1":"p_2","param2":"p_1")"));
}

TEST_F(GarageTest, ADialogThatOpensBeforeTheAnswerCatchesUp) {
  // This mode works on a formation of its own, which starts like the garage's. Replies go to this
  // variable through `take`, not to the garage's model.
  Value formation = model<GarageModel>().formation();
  const FormationContext ofMode{.type = 2,
                                .formation = [&] { return formation; },
                                .take = [&](const Value& reply) { formation = reply["formation"]; }};
  confirm(R"({"p_1":1,"p_2":2,"p_3":3,"p_4":0,"p_5":0,"p_6":-1})");
  // The request leaves before the dialog exists. The dialog therefore opens while position 3 is
  // still empty, and has to redraw when the answer arrives.
  model<GarageService>().put(ofMode, 3, 3, [](bool) {});
  showDialog<EmbattleDialog>(ofMode);
  seconds(0.3);
  EXPECT_EQ(placeOf(3), 3);
}

// The picker is open for position 1 while tank 1 is on its way from there to position 4. The
// choice must be sent as well, still for position 1, once the move has its answer.
TEST_F(GarageTest, AChoiceWaitsBehindAMove) {
  pickTankFor(1, mainFormation());
  seconds(0.3);
  confirm(R"({"p_1":0,"p_2":2,"p_3":0,"p_4":1,"p_5":0,"p_6":-1})");
  model<GarageService>().exchange(mainFormation(), 1, 4);
  // Touches every visible button without a frame in between, so the choice is made while the move
  // is unanswered. The point is given in the button's own coordinates.
  for (const Node* btn : seen("btn"))
    for (const auto phase : {Touch::Began, Touch::Ended}) stage.touch(phase, btn->toStage({20, 20}));
  seconds(0.3);
  EXPECT_TRUE(server.pull(R"(asked formation.lineup "lineup_type":1,"param1":"p_1","param2":3)"));
}

TEST_F(GarageTest, AModeBringsWoundsRevivalsAndAFight) {
  Value formation = model<GarageModel>().formation();
  // Tanks 1 and 2 are in the formation and tank 3 is outside. Tank 4 has no entry; looking it up
  // with [] creates a default Condition for it.
  std::map<int64_t, Condition> wounds{{1, {.blood = 0.4, .morale = 3}}, {2, {.isDead = true}}, {3, {.isDead = true}}};
  Revival terms{.diamonds = 50, .allowed = 2, .used = 2};
  int64_t foughtWith = 0;
  showDialog<EmbattleDialog>(FormationContext{.type = 2,
                                              .formation = [&] { return formation; },
                                              .take = [&](const Value& reply) { formation = reply["formation"]; },
                                              .conditionOf = [&](int64_t uniqueId) { return wounds[uniqueId]; },
                                              .revivalOf = [&](int64_t) { return terms; },
                                              .revive =
                                                  [&](int64_t uniqueId, Answer answer) {
                                                    wounds[uniqueId] = {};
                                                    answer.onSuccess({});
                                                  },
                                              .go = [&] { foughtWith = formation["p_4"].whole(); }});
  seconds(0.3);
  // Two tanks are dead, but only tank 2 is in the formation, so one wreck is seen. The morale of 3
  // belongs to tank 1 and shows bar3 but not bar4.
  EXPECT_EQ(seen("Wreck").size(), 1);
  EXPECT_EQ(seen("BattleMoraleBar").size(), 1);
  EXPECT_EQ(seen("bar3").size(), 1);
  EXPECT_TRUE(seen("bar4").empty());

  press("p3");
  // Tanks 3 and 4 can be picked. The dead one offers a revival instead, which leaves one button
  // for choosing.
  EXPECT_EQ(seen("btn").size(), 1);
  press("resurrectionBtn");
  press("Revive");
  EXPECT_EQ(lastHint, "No revivals left. Your VIP level allows 2.");
  EXPECT_TRUE(wounds[3].isDead);
  // Without a value there is no limit, so the two revivals already used no longer count against
  // him.
  terms.allowed.reset();
  press("resurrectionBtn");
  press("Revive");
  EXPECT_TRUE(seen("diedSignPanel").empty());

  confirm(R"({"p_1":1,"p_2":2,"p_3":3,"p_4":0,"p_5":0,"p_6":-1})");
  press("btn");
  EXPECT_TRUE(server.pull(R"(asked formation.lineup "type":2,"lineup_type":1,"param1":"p_3","param2":3)"));
  EXPECT_EQ(placeOf(3), 3);
  // The move went to the mode's formation; position 3 in the garage's own one has to stay empty.
  EXPECT_FALSE(model<GarageModel>().tankAt(3));

  // The fight waits for a move that is still under way.
  confirm(R"({"p_1":0,"p_2":2,"p_3":3,"p_4":1,"p_5":0,"p_6":-1})");
  flick(place(1), place(4));
  stage.touch(Touch::Began, middleOf("goBtn"));
  stage.touch(Touch::Ended, middleOf("goBtn"));
  seconds(0.3);
  // `go` reads p_4 at the moment it is called. That is 0 until the answer has been taken and 1
  // afterwards, so a fight that started too early would show here.
  EXPECT_EQ(foughtWith, 1);
  EXPECT_TRUE(seen("EmbattleDialog").empty());
}

TEST_F(GarageTest, APickerThatAsksFirstShowsTheServersTanks) {
  const TankSelectDialog::Params all{.list = TankList::All, .choose = {}};
  // When the question fails, the picker must not open with the tanks known from the login.
  ASSERT_TRUE(server.pull("answer user.main 500"));
  showTankListDialog(all, true);
  frames(3);
  EXPECT_TRUE(seen("TankSelectDialog").empty());

  // This reply replaces the four tanks of the login by two, 4 and 9, so two cells prove that the
  // server's list is shown.
  ASSERT_TRUE(server.pull(R"(answer user.main 200 {"formation":{"p_1":4},)"
                          R"("tank":[{"unique_id":4,"tank_id":2},{"unique_id":9,"tank_id":113}]})"));
  showTankListDialog(all, true);
  frames(3);
  EXPECT_EQ(seen("TankSelectCell").size(), 2);
  EXPECT_GT(middleOf(TankEntity(2).name()).y, middleOf(TankEntity(113).name()).y);
  EXPECT_EQ(seen("s7").size(), 1);
}

TEST_F(GarageTest, SlotsAndDotsFollowWhatGearTells) {
  using namespace reddot::RedDotType;
  // One flag drives the whole gate: until loadBest sets it, slot 2 of tank 1 is empty and has
  // better gear waiting; afterwards it is filled and no dot is due.
  bool isWorn = false;
  gearGate().worn = [&](int64_t tankUid, int slot) -> std::optional<WornGear> {
    if (!isWorn || tankUid != 1 || slot != 2) return {};
    return WornGear{"equip/icon/19.png", "Resources/common/item/item_bg_4.png", true};
  };
  gearGate().hasDot = [&](int64_t tankUid, int slot) { return !isWorn && tankUid == 1 && slot == 2; };
  gearGate().hasBetter = [&](int64_t tankUid) { return !isWorn && tankUid == 1; };
  gearGate().loadBest = [&](int64_t, Answer answer) { isWorn = true, answer.onSuccess({}); };
  const auto dots = [&] { return seen(G_LOAD).size() + seen(G_EQUIP[2]).size() + seen("redDot").size(); };

  showScreen<GarageView>();
  frames(1);
  EXPECT_EQ(dots(), 3);
  press("equipmentBtn");
  EXPECT_EQ(dots(), 0);
  // Slots count from 0 and the nodes from 1, so slot 2 is equip_3.
  EXPECT_EQ(seen("Flame", &the("equip_3")).size(), 1);
  // Kind 18 is tank 2, for which the gate reports no gear, so what was drawn for tank 1 has to
  // vanish.
  press(TankEntity(18).name());
  EXPECT_TRUE(seen("Flame").empty());
}

TEST_F(GarageTest, ThePreviewShowsWhatAKindBecomes) {
  for (const auto& [kind, becomes] : {std::pair(27, 69), std::pair(24, 14)}) {
    openAdvancement(Value::record({{"entity", kind}, {"isTips", true}}));
    const auto names = seen("tankName");
    // Two names also show that the preview of the turn before is closed. They come in tree order,
    // the present kind first and then what it becomes.
    ASSERT_EQ(names.size(), 2);
    EXPECT_EQ(names[0]->words(), TankEntity(kind).name());
    EXPECT_EQ(names[1]->words(), TankEntity(becomes).name());
    press("exitBtn");
  }
}

TEST_F(GarageTest, TheNextLevelNeverLowersAStatistic) {
  using Next = AdvanceInfoList::Next;
  // Builds a fresh list for a tank of kind 27 at the given advance level and returns the words of
  // one label, so no case depends on another.
  const auto shown = [](int level, Next next, const char* label) {
    const TankEntity tank(Value::record({{"tank_id", 27}, {"level", 60}, {"advance_level", level}}));
    return create<AdvanceInfoList>(tank, next)->find(label)->words();
  };
  EXPECT_EQ(shown(0, Next::Gains, "attackAdd"), "+800");
  EXPECT_EQ(shown(2, Next::Gains, "hitAdd"), "+15%");
  // A statistic that the next level doesn't raise has an empty label instead of a gain of zero.
  EXPECT_EQ(shown(2, Next::Gains, "critAdd"), "");
  EXPECT_EQ(shown(10, Next::Gains, "attackAdd"), "+1200");
  // std::stod reads the leading number and ignores what follows it, and throws if there is none.
  // The difference of 15 agrees with the "+15%" above.
  EXPECT_EQ(std::stod(shown(2, Next::Outcome, "hit")), std::stod(shown(2, Next::Nothing, "hit")) + 15);
  for (const char* label : {"attack", "defense", "blood", "crit"})
    EXPECT_GE(std::stod(shown(2, Next::Outcome, label)), std::stod(shown(2, Next::Nothing, label))) << label;
}
}  // namespace
