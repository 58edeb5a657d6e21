// Each section of the special events, played against the local server: as it is after the event was fetched, and after
// the player did something there.
#include "app/features.h"
#include "core/ActivitiesCommand.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "events/OperatingActivities.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Occasions.h"
#include "specials/ModuleStates.h"
#include "specials/Sections.h"
#include "specials/SpecialsService.h"
#include "storage/StorageModel.h"
#include "tests/core/Visitor.h"
#include "tests/ui/TestScene.h"

using namespace specials;
using namespace SpecialsService;
using namespace ModuleType;

namespace {
// Joins the parts' JSON with spaces, so a string keeps its quotes and a list its brackets in the
// expected texts.
std::string words(const auto&... parts) {
  std::string all;
  ((all += (all.empty() ? "" : " ") + Value(parts).json()), ...);
  return all;
}

struct Specials : SceneTest {
  TestGame game;

  Specials() {
    assets().addFolder(DRAWN_FOLDER "/en");
    dru.language = "en";
    installFeatures({"player", "award", "tank", "storage", "equip", "soul", "events", "specials"});
    // The lever holds for those who are enlisted later, so it comes before the login.
    pull("newcomer guide off");
    logInVisitor(game, 50);
  }
  // An empty scene takes the place of the section's views first, so that none of them is shown
  // when the login ends.
  ~Specials() override {
    change(make<Scene>());
    endLogin();
  }
  void pull(const std::string& lever) { EXPECT_TRUE(game.server.pull(lever)) << lever; }
  void open(const std::string& name) {
    ActivitiesCommand::showActivity(name);
    game.mailroom.deliver();
  }
  // Delivers its own answer, so claims joined by commas below are settled one after the other. An
  // empty id is for claims that name no row.
  void claim(const std::string& name, Value id = {}, Value op = {}) {
    events::OperatingActivitiesService::getCommonGiftAward(name, {.id = id, .op = op, .isShowAward = false}, {});
    game.mailroom.deliver();
  }
};

TEST_F(Specials, SectionsFollowTheServer) {
  ASSERT_TRUE(isLoggedIn()) << testing::PrintToString(game.hints);
  // Unlike claim() it doesn't deliver; the caller or the loop below has to.
  const auto aid = [](int type) {
    doWarAidAction(Value::record({{"type", type}, {"id", 2}, {"box", 3}, {"num", 2}}), {});
  };
  // read puts a section's state into words, which must equal prepared once the event is opened,
  // and afterwards once act is done and delivered. refusals is how many hints act has to leave,
  // neither more nor fewer.
  struct Case {
    const char* name;
    std::function<std::string()> read;
    const char* prepared;
    std::function<void()> act;
    const char* afterwards;
    int refusals = 0;
  };
  // They share one commander and one server, so the order matters: a case finds what those before
  // it spent or won. The last one moves the clock by 260000 seconds, three days and 800 seconds,
  // and whatever stood after it would run at that later time.
  const Case cases[] = {
      {BONUS,
       [] {
         // Of the four claims only the first is granted. Row 1 leaves its place, the rows behind
         // it move up, and the seventh place passes from 6 to 8.
         const auto& list = model<Bonus>().bonusList;
         return words(list.at(0).idx, list.at(1).idx, list.at(6).idx);
       },
       "7 1 6", [&] { claim(BONUS, 1), claim(BONUS, 1), claim(BONUS, 2), claim(BONUS, 7), open(BONUS); }, "7 2 8", 3},
      {ALL_RECHARGE, [] { return words(model<AllRecharge>().nums, model<ClaimedSteps>().award_list); }, "120 []",
       [&] { claim(ALL_RECHARGE, 1), claim(ALL_RECHARGE, 2); }, "120 [1]", 1},
      {GROUPPURCHASE,
       [] { return words(model<GroupPurchase>().groupPurchaseList.size(), model<GroupPurchase>().goodlist); }, "10 []",
       [&] { claim(GROUPPURCHASE, 1), claim(GROUPPURCHASE, 10), getGroupPurchase(2, {}); }, "10 [1,2]", 1},
      {DISCOUNT_SALE,
       [] {
         // Claiming and BuyDicountSale() each count as one time, which makes 2. The second answer
         // is delivered by the loop below.
         return words(model<DiscountSale>().getDiscountNum(), model<DiscountSale>().getDiscountByIndex(2)["times"]);
       },
       "8 0", [&] { claim(DISCOUNT_SALE, 2), BuyDicountSale(2, {}); }, "8 2"},
      {NEWYEAR_SUPPLY,
       [] {
         return words(model<NewYearSupply>().getNewYearSupplyIdx(),
                      int(model<NewYearSupply>().newYearSupplyList.at(2).status));
       },
       "3 2", [&] { claim(NEWYEAR_SUPPLY, "diamond900"), claim(NEWYEAR_SUPPLY, "diamond60"), open(NEWYEAR_SUPPLY); },
       "1 3", 1},
      {PAY_EVERYDAY, [] { return words(model<events::OperatingActivitiesModel>().record(PAY_EVERYDAY)["award_list"]); },
       "[]", [&] { claim(PAY_EVERYDAY, 110), claim(PAY_EVERYDAY, 110), open(PAY_EVERYDAY); }, "[110]", 1},
      {KELUBO_TREASURY,
       [] {
         // One granted claim on row 1 takes 180 of its 1800; the repeated one and that on row 2
         // are refused. The event is opened again before the record is read.
         const Value record = model<events::OperatingActivitiesModel>().record(KELUBO_TREASURY);
         return words(record["cash"], record["list"]["1"]["left"]);
       },
       "120 1800",
       [&] { claim(KELUBO_TREASURY, 1), claim(KELUBO_TREASURY, 1), claim(KELUBO_TREASURY, 2), open(KELUBO_TREASURY); },
       "120 1620", 2},
      {MARKET,
       [] {
         // The ticks are optional, so only the first two, which have a value here, are read.
         return words(Market::getFreeRefreshTimes(), Market::getCellInfoByIndex(2)["is_buy"],
                      *Market::getTickVisible()[0], *Market::getTickVisible()[1]);
       },
       "3 0 true true",
       [&] { refreshMarket("1-3", {}), game.mailroom.deliver(), open(MARKET), claim(MARKET, 2), claim(MARKET, 2); },
       "2 1 false true", 1},
      {PUB,
       [] {
         const Pub& pub = model<Pub>();
         return words(pub.pubTotalTimes, pub.pubAtType(1)["id"], pub.pubGetIdx().has_value(),
                      pub.getMyRank().value_or(0), int(pub.pubAchieveList.at(0).status), pub.testPubAwardRedPoint());
       },
       "0 100 false 0 0 false",
       [&] {
         getTenCheers({}), game.mailroom.deliver();
         pubAchieveReward(10, {}), game.mailroom.deliver();
         // Ten cheers at once and nine single ones make 19. The twentieth is left for the check
         // after the loop, where its award is due.
         for (int cheer = 0; cheer < 9; ++cheer) claim(PUB);
       },
       "19 200 true 1 2 false"},
      {IRON_MINE,
       [] {
         // -1 is written for a mine without an earlier count. Afterwards that count is 0, beside a
         // present one of 1.
         const IronMine& mine = model<IronMine>();
         return words(mine.oldIronMineTimes.value_or(-1), *mine.ironMineTimes, mine.ironMinePrice);
       },
       "-1 0 0", [&] { claim(IRON_MINE, 2, 1), claim(IRON_MINE, 2, 1), claim(IRON_MINE, 2, 2); }, "0 1 36", 1},
      {LUCKY_CAT, [] { return words(model<LuckyCat>().luckyCatTimes, model<LuckyCat>().luckyCatLog.size()); }, "0 0",
       [&] { claim(LUCKY_CAT); }, "1 1"},
      {HEAD_TREASURE,
       [] { return words(model<HeadTreasure>().headTreasureTimes, model<HeadTreasure>().headTreasureList[3].size()); },
       "4 20", [&] { claim(HEAD_TREASURE, 3), claim(HEAD_TREASURE, 2); }, "1 20", 1},
      {EARTH_SOUL, [] { return words(model<EarthSoul>().earthSoulMyRank, model<EarthSoul>().earthSoulLeftTimes); },
       R"("Unranked" 1)", [&] { claim(EARTH_SOUL), claim(EARTH_SOUL, 1); }, "1 0", 1},
      {OUTSTANDING,
       [] { return words(model<OutStanding>().outStandingList.size(), model<OutStanding>().outStandingData["times"]); },
       "9 0", [&] { claim(OUTSTANDING, 1); }, "9 0", 1},
      {SEARCH_TREASURE,
       [] {
         const auto& hunt = model<SearchTreasure>();
         return words(hunt.times, hunt.diamond, hunt.myrank, model<ClaimedSteps>().award_list);
       },
       "0 0 0 []", [&] { claim(SEARCH_TREASURE), claim(SEARCH_TREASURE), claim(SEARCH_TREASURE, "rank"); }, "2 50 1 []",
       1},
      {ACHIEVE_SHARE, [] { return words(model<AchieveShare>().getLocalShareByIndex(6)["id"]); }, "6",
       [&] { claim(ACHIEVE_SHARE, 1), setAchieveSharestatus(1, {}), game.mailroom.deliver(), claim(ACHIEVE_SHARE, 1); },
       "1", 1},
      {WAR_AID, [] { return words(WarAid::getPropNumArr()[2], model<WarAid>().getWarAidInfo("coast")["gifts"]); },
       "2 0", [&] { aid(1), game.mailroom.deliver(), aid(2); }, "1 9"},
      {RECHARGE_DOYEN,
       [] { return words(model<RechargeDoyen>().rechargeMyRank, model<RechargeDoyen>().rechargeDoyendDrawAward); },
       "1 false", [&] { claim(RECHARGE_DOYEN), pull("pass 260000"), claim(RECHARGE_DOYEN); }, "1 true", 1},
  };
  // The events are offered before the recharge and the grants, so that these fall into their time.
  for (const Case& c : cases) pull(std::string("offer ") + c.name);
  for (const char* lever : {"recharge 20", "grant diamonds 50000", "grant blue_iron 500", "grant purple_iron 500",
                            "grant orange_iron 500", "award 14 54 2"})
    pull(lever);

  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    open(c.name);
    EXPECT_EQ(c.read(), c.prepared);
    // Hints from opening the section are no refusals, so only those of act are counted.
    game.hints.clear();
    c.act();
    game.mailroom.deliver();
    EXPECT_EQ(c.read(), c.afterwards);
    // This hint doesn't stand for a refused claim and would spoil the count.
    std::erase(game.hints, "This isn't in the game yet.");
    EXPECT_EQ(game.hints.size(), c.refusals) << testing::PrintToString(game.hints);
  }

  const auto goldBricks = [] { return model<storage::StorageModel>().getPropNumByID(4); };
  claim(PUB);
  // Read after the cheer, so that a prize from the cheer itself can't pass for the award.
  const int64_t before = goldBricks();
  pubAchieveReward(20, {});
  game.mailroom.deliver();
  EXPECT_EQ(goldBricks(), before + 1) << "the twentieth cheer's award is credited";
}

TEST_F(Specials, AModulesStateIsThereBeforeItStarts) {
  const Value nobody = Value::list();
  for (const char* name : {FAME, OFFER_A_REWARD, WAR_PICTURE, PAY_EVERYDAY, KELUBO_TREASURY, BEAT_ENEMY, OLYMPIC}) {
    pull(std::string("offer ") + name);
    open(name);
    // open() has delivered once; this brings the answers to requests sent upon that.
    game.mailroom.deliver();
  }
  const Value states = model<ModuleStates>().of;
  for (const char* module : {"fame", "offer_a_reward", "war_picture"})
    EXPECT_EQ(states[module]["list"], nobody) << module;
  EXPECT_EQ(states["pay_everyday"]["award_list"], nobody);
  EXPECT_TRUE(states["kelubo_treasury"]["list"]["3"]["left"].exists());
  EXPECT_TRUE(states["beat_enemy"]["end_time"].exists());
  EXPECT_TRUE(model<OlympicModel>().reply["activity_info"].exists());
}

TEST_F(Specials, TheDeviceRemembersTheMarketsTicksOnlyWithTheFirst) {
  using Ticks = std::array<std::optional<bool>, 3>;
  const auto store = [&](const char* tick, const char* value) {
    // The commander's id is part of the key, so each commander has his own ticks on a device. The
    // spelling has to match the one Market reads, letter by letter.
    game.storage.write(std::to_string(player::commander().kid()) + "_maket_t_" + tick, value);
  };
  store("2", "1");
  // The second tick is stored, but without the first the device's memory is passed over and all
  // three are false.
  EXPECT_EQ(Market::getTickVisible(), (Ticks{false, false, false}));
  store("1", "0");
  // With the first one there, each is read by itself: "0" is false, "1" is true, and the third,
  // which isn't stored, has no value.
  EXPECT_EQ(Market::getTickVisible(), (Ticks{false, true, std::nullopt}));
}

TEST_F(Specials, WarAidCountsDownToItsEndAndThenToThatOfItsAwards) {
  WarAid& aid = model<WarAid>();
  const auto timeText = [&](int64_t aidLeft, int64_t awardsLeft) {
    aid.initWarAidData(
        Value::record({{"end_time", serverTime() + aidLeft}, {"award_end_time", serverTime() + awardsLeft}}));
    const std::string left = aid.getAidEndTime();
    // Keeps hours and minutes. The odd 30 seconds in 3630 and 150 leave room for a second that
    // passes meanwhile: 01:00:30 reads 01:00, and 00:02:30 reads 00:02.
    return left.substr(0, 5) + (aid.isEndOfWarAid() ? " ended" : "");
  };
  EXPECT_EQ(timeText(-1, 3630), "01:00 ended");
  EXPECT_EQ(timeText(150, 3630), "00:02");
  // Called to set both ends in the past. Its result is cut to five characters, so the whole text
  // is asked for again below.
  timeText(-2, -1);
  EXPECT_EQ(aid.getAidEndTime(), text(121901_text));
}
}  // namespace
