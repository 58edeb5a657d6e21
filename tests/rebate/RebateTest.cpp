// How the rows of the rebates, the fund and the military supply stand after what the server tells.
#include "app/features.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "engine/net/StandInNativeSide.h"
#include "events/OperatingActivities.h"
#include "rebate/FundModel.h"
#include "rebate/GiftDialogs.h"
#include "rebate/MilitaryModel.h"
#include "rebate/RebateDialog.h"
#include "rebate/RebateModel.h"
#include "rules/modules/Occasions.h"
#include "tests/ui/TestScene.h"

using namespace rebate;
using enum RewardStatus;

namespace {
// Logs in before each test. native belongs to the fixture, so it outlives endLogin() in the
// destructor's body and ends before stage, whose mailroom it was given.
struct RebateRows : SceneTest {
  StandInNativeSide native{NativeSide::Platform::Desktop, stage.mailroom};
  RebateRows() {
    dru.native = &native;
    startLogin("cid", "sign");
  }
  ~RebateRows() override { endLogin(); }
  static Value json(const char* text) { return Value::parse(text).value(); }
};

TEST_F(RebateRows, ClaimedRebatesGoLastAndTheFirstUnreachedOneTellsWhatIsLacking) {
  auto& rebates = model<RebateModel>();
  // extends_data names the claimed amounts. Of these 10 is reached and claimed, 60 isn't reached
  // with a cash of 30 and stays Unreached, and 7 belongs to no row.
  rebates.init(ModuleType::TOTAL_PAY, json(R"({"cash": 30, "extends_data": [10, 60, 7],
      "award": [{"cash": 10}, {"cash": 100}, {"cash": 30}, {"cash": 60}]})"));
  const auto rows = [&] {
    std::vector<std::pair<int64_t, RewardStatus>> all;
    for (const RebateRow& row : rebates.rebate(ModuleType::TOTAL_PAY).rows)
      all.emplace_back(row.cash.whole(), row.status);
    return all;
  };
  EXPECT_EQ(rows(), (decltype(rows()){{100, Unreached}, {30, Claimable}, {60, Unreached}, {10, Claimed}}));
  // Measured at the first unreached row in the list, 100 - 30, and not at the nearer one of 60.
  EXPECT_EQ(rebates.rebate(ModuleType::TOTAL_PAY).lessCash, 70);
  // The row of 30 changes its status where it stands; it isn't sorted behind the others as init()
  // does it.
  rebates.markClaimed(ModuleType::TOTAL_PAY, "30-1");
  EXPECT_EQ(rows(), (decltype(rows()){{100, Unreached}, {30, Claimed}, {60, Unreached}, {10, Claimed}}));
}

TEST_F(RebateRows, AGiftGoesOnlyWhenItTurnsOutToBeClaimedMeanwhile) {
  assets().addFolder(DRAWN_FOLDER "/en");
  auto& events = model<events::OperatingActivitiesModel>();
  const auto tell = [&events](int is_have_pay) {
    events.initInfo(ModuleType::FIRST_PAY,
                    Value::record({{"activity_info", Value::record({{"is_have_pay", is_have_pay}})}}));
  };
  // Even a gift that is claimed already, status 2, opens its dialog and keeps it. Status 1 comes
  // last because its dialog has to stay open for the refresh below.
  for (const int status : {2, 0, 1}) {
    tell(status);
    showDialog<FirstPayDialog>();
    EXPECT_EQ(runningScene().dialogStack.size(), 1) << status;
    if (status != 1) dismissAllDialogs();
  }
  tell(2);  // the player's claim succeeded, and its answer was lost
  // It is the change from 1 to 2 under an open dialog that closes it on refresh.
  viewOf<BaseView>(*runningScene().dialogStack.currentView()).refresh();
  EXPECT_EQ(runningScene().dialogStack.size(), 0);
}

TEST_F(RebateRows, AVipLevelMarksTheCheapestRowThatReachesIt) {
  const auto price = [](int level) { return config("vip_price")[level]["amount"].number(); };
  Value info;
  // With p as the price of level 2, p + 0.02 and p + 0.01 both reach it. The cheaper one gets the
  // mark although it comes later, and the other's vip_lv stays empty.
  for (const double cash : {price(3), price(2) + 0.02, price(2) + 0.01})
    info["award"].add(Value::record({{"cash", cash}}));
  model<RebateModel>().init(ModuleType::PAY_REBATE_VIP, info);
  std::vector<std::string> levels;
  for (const RebateRow& row : model<RebateModel>().rebate(ModuleType::PAY_REBATE_VIP).rows)
    levels.push_back(row.vip_lv);
  EXPECT_EQ(levels, (std::vector<std::string>{"3", "", "2"}));
}

TEST_F(RebateRows, AFundRowKeepsItsPlaceUntilTheNextOpeningAndItsClaimUntilTheNextLogin) {
  auto& fund = model<FundModel>();
  // The claims on 1 and 10 count for nothing while the fund isn't bought.
  fund.initFund(json(R"({"is_have_buy": 0, "extends_data": [1, 10]})"));
  EXPECT_FALSE(fund.is_have_buy);
  EXPECT_EQ(std::ranges::count(fund.fundList, true, &UpFundEntity::isClaimed), 0);
  fund.takeClaim(1, {});
  EXPECT_TRUE(fund.fundList.front().isClaimed);
  // The claims may come as a list or as a record by level, where false means unclaimed. Only now
  // does the claimed row of level 1 move to the end, which brings level 10 to the front.
  fund.initFund(json(R"({"is_have_buy": true, "extends_data": {"1": 1, "10": false}})"));
  EXPECT_TRUE(fund.is_have_buy);
  EXPECT_EQ(fund.fundList.front().level, 10);
  EXPECT_EQ(fund.fundList.back().level, 1);

  endLogin();
  startLogin("other", "sign");
  // The model is asked for anew after the change of login, and the reference fund isn't used any
  // more. Level 1 in front shows that the claim wasn't carried over.
  model<FundModel>().initFund(Value::record());
  EXPECT_EQ(model<FundModel>().fundList.front().level, 1);
}

TEST_F(RebateRows, TheMilitarySupplyDerivesEachKindsStatus) {
  using namespace MilitarySupply;
  // Each case gives one part of the reply and the status of one row. A day that is listed but not
  // reached is Unreached, is_draw outweighs a num of 0, and a discount the player has bought is
  // Claimed at 29 sales on the server but SoldOut at 30.
  const struct {
    Kind kind;
    int64_t id;
    const char* part;
    RewardStatus status;
  } cases[] = {
      {Logins, 2, R"({"days": 1, "list": [2]})", Unreached},
      {Recharge, 1, R"({"diamond": 60, "list": [60]})", Claimable},
      {Task, 1, R"({"task": [{"task_id": 1, "num": 1}]})", Claimable},
      {Task, 2, R"({"task": [{"task_id": 2, "num": 4}]})", Unreached},
      {Task, 2, R"({"task": [{"task_id": 2, "num": 0, "is_draw": 1}]})", Claimed},
      {Discount, 1, R"({"list": [{"id": 1, "num": 1}], "server_list": [{"id": 1, "buyed_num": 29}]})", Claimed},
      {Discount, 1, R"({"list": [{"id": 1, "num": 1}], "server_list": [{"id": 1, "buyed_num": 30}]})", SoldOut},
      {Shop, 3, R"({"list": [{"id": 3, "num": 5}]})", SoldOut},
      {Shop, 4, R"({"list": [{"id": 4, "num": 99}]})", Claimable},
  };
  auto& supply = model<MilitaryModel>();
  for (const auto& c : cases) {
    supply.initMilitarySupplyData(json(R"({"end_time": 500})"));
    Value reply;
    reply["military_supply"][partOf(c.kind)] = json(c.part);
    supply.updateMilitaryData(reply);
    // Rows lie in the order of their ids, which begin at 1.
    EXPECT_EQ(supply.rows(c.kind).at(c.id - 1).status, c.status) << c.part;
    EXPECT_EQ(supply.endTime, 500) << "a reply without one leaves it";
  }
}

TEST_F(RebateRows, ATaskInAModeWithoutScreensIsListedAndLeadsNowhere) {
  constexpr int64_t kManyStages = 10, kTwoEscorts = 11, kBossPlace = 15;
  auto& supply = model<MilitaryModel>();
  supply.initMilitarySupplyData(json("{}"));
  const auto& tasks = supply.rows(MilitarySupply::Task);
  ASSERT_EQ(tasks.size(), 15u);
  EXPECT_FALSE(tasks[kManyStages - 1].leadsNowhere());
  for (int64_t id = kTwoEscorts; id <= kBossPlace; ++id) EXPECT_TRUE(tasks[id - 1].leadsNowhere()) << id;
}

TEST_F(RebateRows, ARowShowsAllItsAwardsBesideItsButton) {
  installFeatures({"player", "award", "recharge"});
  assets().addFolder(DRAWN_FOLDER "/en");
  // Hides the fixture's native and ends with this body, hence dru.native is emptied below before
  // the fixture's destructor logs out.
  StandInNativeSide native(NativeSide::Platform::Desktop, stage.mailroom);
  dru.native = &native;
  for (const int count : {1, 3, 5, 8}) {
    Value row = Value::record({{"cash", 10}});
    for (int i = 0; i < count; ++i) row["award"].add(json(R"({"type": 3, "id": 0, "num": 100})"));
    model<RebateModel>().init(ModuleType::TOTAL_PAY, Value::record({{"award", Value::list({row})}}));
    const Node& dialog = showDialog<TotalPayDialog>().node();
    frames(2);
    ASSERT_TRUE(dialog.find("awards"));
    const auto& icons = dialog.find("awards")->children().at(0)->children();
    ASSERT_EQ(icons.size(), count);
    // The right edge of the last icon and the left edge of the button belong to different nodes,
    // so both are compared in stage coordinates.
    const Node& last = *icons.back()->find("fatherSprite");
    EXPECT_LE(last.toStage({last.size().width, 0}).x, dialog.find("getBtn")->toStage({}).x) << count;
  }
  dismissAllDialogs();
  dru.native = nullptr;
}
}  // namespace
