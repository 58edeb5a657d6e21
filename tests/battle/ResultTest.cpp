// The result of a fight: when it can be closed, what it offers, the claim, the advice and the experience bar.
#include "battle/BattleExpBar.h"
#include "battle/BattleModel.h"
#include "battle/BattleResultView.h"
#include "battle/BattleShareDialog.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "engine/Boxes.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Army.h"
#include "tests/TestStorage.h"
#include "tests/ui/TestScene.h"

using namespace battle;
using namespace player;

namespace {
// Shows results without a server or a fight and taps them as a player would. show() puts a
// handmade record into BattleModel and opens the view, whose callbacks tell() a word; story()
// gives the words told since it was last read, so the tests compare what happened and in which
// order. seconds() lets time pass, on which the checks of early and late taps rest. The tests also
// set the global dru and guideGate(), which the destructor resets.
struct Result : SceneTest {
  TestStorage storage;
  Answer claimed;  // the latest claim's callbacks; the tests call them in the server's place

  Result() {
    for (const char* words : {"/en", "/cn"}) assets().addFolder(DRAWN_FOLDER + std::string(words));
    dru.storage = &storage;
    dru.isAudit = false;
    startLogin("cid", "sign");
    model<UserInfoModel>().userInfoEntity = std::make_shared<UserInfoEntity>(Value());
    commander().level = 55;
  }
  // The dialogs go while the login still stands. dru is reset here in the body, before the member
  // storage, to which it points, is destroyed.
  ~Result() override {
    dismissAllDialogs();
    endLogin();
    guideGate() = {};
    dru = {};
  }

  // Earlier dialogs go first, so that the new result is alone on the stack: part() searches just
  // the current view.
  void show(int64_t type, bool isWin, bool isStored = false, Options options = {}) {
    dismissAllDialogs();
    auto record = std::make_shared<CombatRecord>();
    record->fight_type = type;
    record->isWin = isWin;
    record->is_history = isStored;
    model<BattleModel>().record = record;
    model<BattleModel>().options = options;
    BattleResultView::show({[] { tell("replay"); }, [] { tell("confirm"); }});
  }
  void showPrize() {
    // The claim isn't answered here. Its callbacks are kept, and the test calls onSuccess or
    // onError when it wants the reply to come.
    const Claim claim{3, [this](int times, Answer answer) {
                        tell("claim " + std::to_string(times));
                        claimed = answer;
                      }};
    show(FightType::CLASSIC, true, false, {.claim = claim});
    seconds(3);
  }
  Node& part(const char* name) { return *runningScene().dialogStack.currentView()->find(name); }
  void press(const char* name) { tap(middleOf(part(name))); }
  void tapAnywhere() { tap({20, 700}); }
};
}  // namespace

TEST_F(Result, ATapLeavesOnlyAfterALook) {
  struct Case {
    int64_t type;
    bool isWin, isStored;
    double from;
  };
  for (const char* language : {"en", "cn"})
    for (const Case& c : {Case{FightType::CAMPAIGN, true, false, 1.5}, Case{FightType::CLASSIC, false, false, 1.5},
                          Case{FightType::ARENA, true, true, 1.5}, Case{FightType::CLASSIC, true, true, 0.5}}) {
      SCOPED_TRACE(std::string(language) + " " + std::to_string(c.type));
      dru.language = language;
      show(c.type, c.isWin, c.isStored);
      EXPECT_EQ(&*guideGate().targets["leave the result"], &part("mask"));
      // With 1.5 the first tap comes at about 1.4 s and must do nothing, the second at about 1.6 s
      // and must leave. The stored classic victory has 0.5, so its taps come at about 0.4 s and
      // 0.6 s.
      seconds(c.from - 0.1);
      tapAnywhere();
      EXPECT_EQ(story(), "");
      seconds(0.2);
      tapAnywhere();
      EXPECT_EQ(story(), "confirm");
      // Once left, the result must no longer offer its mask to the guide as a target.
      EXPECT_FALSE(guideGate().targets["leave the result"]);
    }
}

TEST_F(Result, ALateTapOnTheFightsControlsDoesNothing) {
  // Serves only to tell where the fight's buttons lie on the stage, below the result.
  const BaseView fight("view/battle/BattleView");
  for (const char* language : {"en", "cn"})
    for (const bool isWin : {true, false})
      for (const char* control : {"skipBtn", "speedBtn"}) {
        dru.language = language;
        show(FightType::CAMPAIGN, isWin);
        seconds(1);
        const Rect box = boxOnStage(*fight.node().find(control));
        // Three points just inside one edge of the button: left, middle and right. After 1 s a tap
        // anywhere can't close the result yet, so a word in the story would come from something
        // under the finger.
        for (const float x : {box.x + 1, middleOf(box).x, box.x + box.width - 1}) tap({x, box.y + box.height - 1});
        EXPECT_EQ(story(), "") << control << ", " << language;
        EXPECT_EQ(runningScene().dialogStack.size(), 1) << control << ", " << language;
      }
}

TEST_F(Result, OffersSharingAndReplayWhereTheyBelong) {
  struct Case {
    const char* when;
    bool share, replay = true;
    int64_t type = FightType::CAMPAIGN;
    bool isStored = false, isAudit = false, isGuided = false;
  };
  // Each case changes one thing against the live campaign victory, so a failure names the
  // condition that went wrong. Only the guide takes the replay away too.
  for (const Case& c : {Case{"live", true}, Case{.when = "stored", .share = false, .isStored = true},
                        Case{.when = "across servers", .share = false, .type = FightType::CROSS_SERVER},
                        Case{.when = "in review", .share = false, .isAudit = true},
                        Case{.when = "guided", .share = false, .replay = false, .isGuided = true}}) {
    dru.isAudit = c.isAudit;
    dru.isNoviceGuide = c.isGuided;
    show(c.type, true, c.isStored);
    seconds(0.6);
    EXPECT_EQ(part("shareBtn").visible(), c.share) << c.when;
    EXPECT_EQ(part("replayBtn").visible(), c.replay) << c.when;
  }
}

TEST_F(Result, AClassicVictoryIsLeftByItsClaim) {
  EventUtil::add(EventUtil::BATTLE_AWARDS_SHOW, login().life, [](const Value& reply) { tell(reply["award"].text()); });
  showPrize();
  tapAnywhere();
  // The triple claim needs 60 diamonds: with 59 the button must not even ask for it. The tap
  // before must not close the result either, although 3 s have passed.
  commander().diamond = 59;
  press("getBtn3");
  EXPECT_EQ(story(), "");

  commander().diamond = 60;
  press("getBtn3");
  claimed.onSuccess(Value::record({{"award", "prize"}}));
  // Success leaves the result at once, while the award is announced a moment later, within 0.3 s.
  EXPECT_EQ(story(), "claim 3 confirm");
  seconds(0.3);
  EXPECT_EQ(story(), "prize");
}

TEST_F(Result, ARefusedClaimLetsThePlayerGo) {
  showPrize();
  press("getBtn");
  // A refused claim brings back the tap anywhere as the way out, so the player isn't held by a
  // prize that he can't get.
  claimed.onError(Value());
  tapAnywhere();
  EXPECT_EQ(story(), "claim 1 confirm");
}

TEST_F(Result, AdviceSuitsTheLevelAndLeadsToItsScreen) {
  using Links = std::vector<int64_t>;
  // The advice changes between 14 and 15. The higher levels are there to show that it then stays
  // the same, also beyond 50 and 150.
  for (const auto& [level, links] : {std::pair{0, Links{4, 5, 6}},
                                     {14, {4, 5, 6}},
                                     {15, {18, 4, 6}},
                                     {49, {18, 4, 6}},
                                     {50, {18, 4, 6}},
                                     {151, {18, 4, 6}}}) {
    Links advised;
    for (const Advice& advice : adviceFor(level)) advised.push_back(advice.link);
    EXPECT_EQ(advised, links) << level;
  }

  dru.language = "cn";
  MainCommand::onOpen(ModuleType::EQUIP, [](const Value&) { tell("gear"); });
  commander().level = 20;
  show(FightType::CAMPAIGN, false);
  seconds(1);  // a tap anywhere wouldn't close the result yet
  press("item2");
  EXPECT_EQ(story(), "confirm");
  showDialog<BattleShareDialog>();  // stands for a dialog that is still open on the screen to which the player returns
  // The advised screen opens only after the result has been left, and by then the dialog left open
  // must be gone, or it would cover that screen.
  seconds(0.3);
  EXPECT_EQ(story(), "gear");
  EXPECT_EQ(runningScene().dialogStack.size(), 0);
}

TEST_F(Result, ExperienceHasASegmentForEachLevel) {
  using Segments = std::vector<ExpSegment>;
  const int64_t ten = model<UserInfoModel>().toNextLevelNeedExp(10),
                eleven = model<UserInfoModel>().toNextLevelNeedExp(11),
                twelve = model<UserInfoModel>().toNextLevelNeedExp(12);
  // A segment is {from, to, needed for the level}. 200 points that end at 500 without a new level
  // began at 300.
  EXPECT_EQ(expSegments(12, 500, 200, 0), (Segments{{300, 500, twelve}}));
  // With one new level, 50 of the 200 points lie in level 12, so the other 150 filled the end of
  // level 11.
  EXPECT_EQ(expSegments(12, 50, 200, 1), (Segments{{eleven - 150, eleven, eleven}, {0, 50, twelve}}));
  // Two new levels: 50 points lie in level 12 and a whole bar in level 11, which leaves 10 for the
  // end of level 10.
  EXPECT_EQ(expSegments(12, 50, eleven + 60, 2),
            (Segments{{ten - 10, ten, ten}, {0, eleven, eleven}, {0, 50, twelve}}));
  // Gains that no fight can have brought.
  EXPECT_EQ(expSegments(12, 50, 999'999, 0), (Segments{{0, 50, twelve}}));
  // 50 of the 60 points lie in level 2 and 10 in level 1. The absurd number of new levels must
  // neither add segments nor keep a loop running.
  EXPECT_EQ(expSegments(2, 50, 60, INT64_MAX).size(), 2u);
}
