// Fights that the player only watches: those that the server has stored, and the guide's first battle.
#include "battle/BattleService.h"

#include "app/features.h"
#include "battle/BattleModel.h"
#include "tests/core/TestGame.h"
#include "tests/ui/TestScene.h"

using namespace battle;

namespace {
// Has the local server answer with stored or guided fights and checks what reaches BattleModel. A
// test first sets up a reply with answer(), then calls BattleService, and plays() delivers the
// mail before it looks for a record. Server, mailroom and screen belong to the fixture, and the
// login lasts from its constructor to its destructor.
struct Fetched : SceneTest {
  TestGame game;
  Life screen;

  Fetched() {
    for (const char* words : {"/en", "/cn"}) assets().addFolder(DRAWN_FOLDER + std::string(words));
    startLogin("cid", "sign");
    installFeatures({"battle"});
  }
  ~Fetched() override { endLogin(); }

  void answer(const std::string& method, const char* field) {
    Value reply = *Value::parse(R"({"award": [{"type": 3, "num": 50}]})");
    reply[field] = *Value::parse(*readFile(assets().find("battles/shots.json")));
    reply[field]["fight_type"] = FightType::CAMPAIGN;
    game.server.pull("answer " + method + " 200 " + reply.json());
  }
  bool plays() {
    game.mailroom.deliver();
    return model<BattleModel>().record != nullptr;
  }
};
}  // namespace

TEST_F(Fetched, AKeptFightPlaysWithItsAwardsAlone) {
  // The refusal comes first, while the model holds no record yet: after a fight has arrived,
  // plays() could be true whatever the server said.
  game.server.pull(R"(answer user.show_combat 200 {"error_code": 1, "error_msg": "Gone."})");
  BattleService::showCombat(6, screen);
  EXPECT_FALSE(plays());

  answer("user.show_combat", "combat");
  BattleService::showCombat(7, screen);
  EXPECT_TRUE(plays());
  EXPECT_TRUE(game.server.pull(R"(asked user.show_combat "combat_id":7)"));
  EXPECT_EQ(model<BattleModel>().awardList.json(), R"([{"type":3,"num":50}])");
}

TEST_F(Fetched, ARenewalDoesNotFetchAWatchedFightAgain) {
  answer("user.show_combat", "combat");
  BattleService::showCombat(7, screen);
  ASSERT_TRUE(plays());
  // Emptied, so that an award found at the end must come from the repeated question.
  model<BattleModel>().clearGains();
  answer("user.show_combat", "combat");
  Http::repeatQuestions(Http::All, [](bool) {});
  game.mailroom.deliver();
  EXPECT_EQ(model<BattleModel>().awardList.size(), 0) << "its awards would replace those of a later fight";
}

TEST_F(Fetched, TheGuideKeepsItsOwnFirstBattle) {
  // The guided round goes first, because the record that the other one leaves would make plays()
  // true.
  for (const bool isGuided : {true, false}) {
    dru.isNoviceGuide = isGuided;
    answer("guide.fight", "fight_result");
    BattleService::getGuideBattle(screen);
    EXPECT_EQ(plays(), !isGuided);
  }
}
