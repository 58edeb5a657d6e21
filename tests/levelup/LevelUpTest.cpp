// Rises in level, from the reply that reports them to the last dialog and what it leads to.
#include "account/LoginModel.h"
#include "app/features.h"
#include "award/Winnings.h"
#include "core/Dru.h"
#include "core/GuideGate.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "engine/Label.h"
#include "events/Event.h"
#include "levelup/RoleUpgradeModel.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Commander.h"
#include "rules/modules/Front.h"
#include "rules/modules/Home.h"
#include "tests/TestStorage.h"
#include "tests/ui/TestScene.h"
#include "ui/BattleScene.h"

using namespace account;
using namespace player;
using levelup::RoleUpgradeModel;

namespace {
struct LevelUp : SceneTest {
  TestStorage storage;
  // Each level for which the guide was asked to lead on, and "binding" if the dialog for binding an account was opened.
  std::string ledTo;

  LevelUp() {
    dru.storage = &storage;
    installFeatures({"player", "levelup"});
    // A level is noted even if the guide declines it. Returning true from 23 on means that it has
    // led somewhere, and the levels after that one have to wait for another visit.
    guideGate().leadTo = [this](int64_t level) {
      ledTo += " " + std::to_string(level);
      return level >= 23;
    };
    MainCommand::onOpen(ModuleType::BIND_ACCOUNT, [this](const Value&) { ledTo += " binding"; });
  }
  // The gate and the opener call back into this fixture and dru points to its storage, so the
  // globals are reset while the members still exist.
  ~LevelUp() override {
    endLogin();
    launchModels() = {};
    guideGate() = {};
    dru = {};
  }

  // Closes dialogs that an earlier login left open, then logs in with 100 energy. `risen` is the
  // number of levels gained while away, and another `kid` makes it another commander.
  void logIn(int level, int kid = 1, int risen = 0) {
    dismissAllDialogs();
    startLogin("cid", "sign");
    Value main = state(level, 100);
    main["baseinfo"]["kid"] = kid;
    passLogin(Value::record({{"main", main}, {"user_exp", Value::record({{"upgrade_level", risen}})}}));
  }
  static Value state(int64_t level, int energy) {
    return Value::record(
        {{"baseinfo", Value::record({{"level", level}})}, {"resource", Value::record({{"energy", energy}})}});
  }
  // Lets the commander gain this many levels by a reply, which also has these `fields`.
  void rise(int levels, const char* fields = "{}") {
    // Each level adds 10 energy: from level 20 with 100, a rise by 2 reports level 22 and 120.
    Value reply = state(commander().level + levels, int(commander().energy) + 10 * levels);
    reply["user_exp"] = Value::record({{"upgrade_level", levels}});
    // These fields are set last, so a `user_exp` among them replaces the one above and has to
    // repeat upgrade_level.
    for (const auto& [name, field] : Value::parse(fields)->fields()) reply[name] = field;
    passReply(reply, "some.method");
    frames(2);
  }

  bool isShown() { return runningScene().dialogStack.size() > 0; }
  std::string read(const char* label) {
    // Casting to a reference throws if the node isn't a Label, so a wrong name can't be read as
    // empty text.
    return dynamic_cast<Label&>(*runningScene().dialogStack.currentView()->find(label)).text();
  }
  // Closes all dialogs, one after the other, and returns the new level that each has shown.
  std::string tapThrough() {
    std::string levels;
    while (isShown()) {
      // Read before the tap, which closes this dialog and may bring up the next. Levels 21 and 22
      // give " 21 22".
      levels += " " + read("level");
      seconds(0.6);
      tap({640, 100});
    }
    return levels;
  }
};
}  // namespace

TEST_F(LevelUp, WaitsUntilHeHasSeenWhatHeHasWon) {
  logIn(20);
  // The award is empty, so there is nothing to wait for.
  rise(1, R"({"award": []})");
  EXPECT_TRUE(isShown()) << "nothing tells of the award";
  tapThrough();

  Node& award = runningScene().add(make<Node>());
  // As long as this node exists, it counts as showing the winnings and holds the dialog back;
  // removing it lets the waiting level appear.
  model<award::Winnings>().areShownOn(award);
  rise(1);
  EXPECT_FALSE(isShown());
  award.remove();
  frames(2);
  EXPECT_EQ(tapThrough(), " 22");

  rise(1, R"({"fight_result": {}})");
  EXPECT_FALSE(isShown()) << "he is still in the fight";
  // This reply holds no fight, so here it is the running scene alone that keeps the dialog away.
  change(make<BattleScene>());
  rise(1);
  EXPECT_FALSE(isShown()) << "midnight has come during a fight";
}

TEST_F(LevelUp, LevelsThatWaitAddUpAndLeadOnOnce) {
  logIn(20);
  rise(1, R"({"fight_result": {}})");
  rise(2, R"({"fight_result": {}})");
  EXPECT_FALSE(isShown());
  MainCommand::viewRedirectByModuleType(ModuleType::ROLE_UPGRADE);  // as the campaign does
  // Energy has already risen to 130 in all, but the first dialog tells only of its own level, from
  // 100 to 110.
  EXPECT_EQ(read("lastEnergy") + read("num_2"), "Vitality 100Vitality 110");
  rise(1);  // while the player still looks at the first dialog
  EXPECT_EQ(tapThrough(), " 21 22 23 24");
  // The guide declines 21 and 22 and accepts 23, which ends the round. Level 24 has been shown but
  // still waits to lead on.
  EXPECT_EQ(ledTo, " 21 22 23");

  // The first visit takes level 24, and the second must find nothing left.
  for (int visit = 0; visit < 2; ++visit) model<RoleUpgradeModel>().showWaiting(), frames(2);
  EXPECT_FALSE(isShown());
  EXPECT_EQ(ledTo, " 21 22 23 24") << "each level leads on once, one at a visit to the city";
}

TEST_F(LevelUp, LeadsOnWhenHeIsBackInTheCity) {
  logIn(22);
  showScreen<BaseView>();  // the city
  showScreen<BaseView>();
  rise(1);
  EXPECT_EQ(tapThrough(), " 23");
  // With a screen still open above the city the level is shown, but the guide isn't asked yet.
  EXPECT_EQ(ledTo, "");
  dismissAllScreens();
  model<RoleUpgradeModel>().showWaiting();
  frames(2);
  EXPECT_EQ(ledTo, " 23");
}

TEST_F(LevelUp, LeadsOnAfterTheNextLoginIfHeLeftBefore) {
  logIn(22);
  rise(1);
  // The dialog for 23 was never tapped away. The new login closes it, yet the step to the guide
  // must survive.
  logIn(23);
  model<RoleUpgradeModel>().showWaiting();
  frames(2);
  EXPECT_FALSE(isShown()) << "he has seen his level";
  EXPECT_EQ(ledTo, " 23");
  logIn(23);
  model<RoleUpgradeModel>().showWaiting();
  frames(2);
  EXPECT_EQ(ledTo, " 23") << "once";
}

TEST_F(LevelUp, ShowsInTheCityWhichLevelsHeHasGainedWhileHeWasAway) {
  // The reply gives only the level reached and the number gained: 22 after 2 levels means 21 and
  // 22.
  logIn(22, 1, 2);
  EXPECT_FALSE(isShown()) << "he isn't there yet";
  model<RoleUpgradeModel>().showWaiting();
  frames(2);
  EXPECT_EQ(tapThrough(), " 21 22");
  EXPECT_EQ(ledTo, " 21 22");
}

TEST_F(LevelUp, ShowsWhatIsStillToOpen) {
  events::installDispatcher();
  events::onEvent(ModuleType::CLASSIC_BATTLE, {.open = [] {}});
  logIn(14);
  rise(1);  // to 15, where technology opens
  EXPECT_EQ(read("open_name") + read("open_level"), "Classic Battles(Lv.17)");
  // The limit for gear is twice the level here: 28 at 14 and 30 at 15.
  EXPECT_EQ(read("lastEquip") + read("num_4"), "Gear's Max Level 28Gear's Max Level 30");
  logIn(15, 2);
  rise(2, R"({"user_exp": {"upgrade_level": 2, "upgrade_level_list": {"16": {"award": [{"type": 3, "num": 50}]}}}})");
  EXPECT_EQ(model<levelup::RoleUpgradeModel>().getFunctionInfo(), "Replay famous battles for steel.");
  // The awards follow the levels gained, so the first entry belongs to level 16.
  EXPECT_EQ(model<levelup::RoleUpgradeModel>().awardData[0][0]["num"], 50);
  logIn(59);
  rise(1);
  EXPECT_FALSE(runningScene().dialogStack.currentView()->find("next_open_bg")->visible()) << "nothing is left";
}

TEST_F(LevelUp, AVisitorOfLevel14IsAskedToBindHisAccount) {
  for (const AccountKind kind : {AccountKind::Visitor, AccountKind::Named}) {
    model<LoginModel>().updateVisitorStatus(kind);
    logIn(13);
    rise(1);
    tapThrough();
  }
  // Both accounts reach level 14, but only the visitor adds an entry. Levels passed to the guide
  // would show here as well, so it isn't asked in either case.
  EXPECT_EQ(ledTo, " binding");
}
