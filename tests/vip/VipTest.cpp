// The VIP tables, which many features read, and how they are read.
#include <set>

#include "core/Config.h"
#include "player/UserInfoModel.h"
#include "tests/ui/TestScene.h"
#include "vip/VipModel.h"

using namespace vip;

namespace {
struct Vip : SceneTest {
  Vip() { startLogin("cid", "sign"); }
  ~Vip() override { endLogin(); }
  // Gives the player a VIP level and the record of gifts. The gift text must be valid JSON,
  // because the parsed result is dereferenced unchecked.
  static void is(int64_t level, const char* gift = "{}") {
    player::commander().updateRecharge(Value::record({{"vip_level", level}, {"gift", *Value::parse(gift)}}));
  }
};

TEST_F(Vip, TheTablesKeepTheirRules) {
  const VipModel& vips = model<VipModel>();
  // Without a minimum size the loop below would pass on an empty table.
  ASSERT_GE(vips.list.size(), 12u);
  EXPECT_EQ(config("vip_price").size(), vips.list.size());
  EXPECT_EQ(config("vip_award").size(), vips.list.size());

  // For these types the same value may appear at one level only, because they are looked up
  // backwards, from a value to the level that grants it.
  const std::set<int64_t> namedOnce{VipModel::OpensTrainArea, VipModel::UpgradesTrainArea, VipModel::ProductionGrade,
                                    VipModel::PlunderGrade, VipModel::BatchUpAlloy};
  std::set<std::pair<int64_t, int64_t>> named;
  // Starts at zero, so the first record must already have a price and diamonds above 0 and a
  // higher energy limit than level 0.
  VipLevelRecord below{};
  for (const VipLevelRecord& record : vips.list) {
    SCOPED_TRACE(record.level);
    EXPECT_GT(record.price, below.price);
    EXPECT_GT(record.diamond, below.diamond);
    EXPECT_GT(vips.getEnergyLimitByVipLevel(record.level), vips.getEnergyLimitByVipLevel(below.level));
    EXPECT_GE(vips.getRaisedNumByVipLevel(record.level), vips.getRaisedNumByVipLevel(below.level));
    EXPECT_GE(vips.getSoldierWarBuyTimes(record.level), vips.getSoldierWarBuyTimes(below.level));
    for (const Value& awards : {record.daily_award, record.gift_award})
      EXPECT_TRUE(awards.size() >= 1 && awards.size() <= 4) << "a row has room for four";
    const Value& row = config("vip_privilege")[record.level];
    for (const std::string place : {"1", "2", "3", "4", "5", "6"}) {
      const int64_t type = row.optional("type_" + place).whole();
      EXPECT_EQ(row.optional("desc_" + place).exists(), row.optional("desc_" + place + "_cn").exists());
      // Types outside the set pass at once. For the others emplace reports false if an earlier
      // slot or level already named the same pair of type and value.
      EXPECT_TRUE(!namedOnce.contains(type) || named.emplace(type, row["param_" + place].whole()).second) << type;
    }
    below = record;
  }
}

TEST(VipPrivileges, CountsHoldUpwardsAndTheLastNamingWins) {
  const VipPrivileges vips(*Value::parse(R"({
      "1": {"type_1": 3, "param_1": 4},
      "2": {"type_1": 1, "param_1": 200, "type_6": 1, "param_6": 210, "type_2": 6, "param_2": 3},
      "3": {"type_1": 3, "param_1": 4, "type_2": 3, "param_2": 5, "type_3": 18, "type_4": 19, "param_4": 2}})"));
  struct Case {
    int64_t level, energy;
    std::optional<int64_t> revivals;
    int64_t buys;
  };
  // Energy starts at 190. Level 2 names it twice, and slot 6 with 210 beats slot 1 with 200; level
  // 3 doesn't name it and keeps 210. Levels 0 and 4 are not in the table, so they get the plain
  // values and no number of revivals at all.
  for (const Case& c :
       {Case{0, 190, {}, 0}, Case{1, 190, 1, 0}, Case{2, 210, 3, 0}, Case{3, 210, 3, 2}, Case{4, 190, {}, 0}}) {
    EXPECT_EQ(vips.getEnergyLimitByVipLevel(c.level), c.energy) << c.level;
    EXPECT_EQ(vips.getRaisedNumByVipLevel(c.level), c.revivals) << c.level;
    EXPECT_EQ(vips.getSoldierWarBuyTimes(c.level), c.buys) << c.level;
  }
  // Levels 1 and 3 both name area 4, and the later one wins. Area 1 is named nowhere, which gives
  // 0.
  EXPECT_EQ(vips.getTrainAreaOpenVipLevelByIndex(4), 3);
  EXPECT_EQ(vips.getTrainAreaOpenVipLevelByIndex(1), 0);
  EXPECT_EQ(vips.getBatchUpAlloyVipLevel(), 3);
}

TEST_F(Vip, ThePrivilegesOpenAtTheHighestGiftThatWaits) {
  model<player::UserInfoModel>().userInfoEntity = std::make_shared<player::UserInfoEntity>(Value::record());
  struct Case {
    int64_t level;
    const char* gift;
    int64_t page;
  };
  // A gift marked 1 no longer waits. At level 3 with gifts 3 and 1 marked, page 2 opens; at level
  // 2 with both marked, nothing waits and the next level's page 3 opens, just as level 0 opens
  // page 1. Level 99 lies beyond the table and still gets page 12.
  for (const Case& c : {Case{0, "{}", 1}, Case{3, "{}", 3}, Case{3, R"({"3": 1, "1": 1})", 2},
                        Case{2, R"({"1": 1, "2": 1})", 3}, Case{99, "{}", 12}}) {
    is(c.level, c.gift);
    EXPECT_EQ(model<VipModel>().getShowPrivileIndex(), c.page) << c.level << c.gift;
  }
}

TEST_F(Vip, ADescriptionsFirstPieceIsItsKind) {
  // The text is split at each &. Without one the whole text is a single piece of kind "1";
  // otherwise the first piece is the kind and is left out of txt.
  const VipDescInfo single = VipModel::getDescInfoByStr("Skip"), several = VipModel::getDescInfoByStr("2&Up to &200#9");
  EXPECT_EQ(single.type, "1");
  EXPECT_EQ(single.txt, std::vector<std::string>{"Skip"});
  EXPECT_EQ(several.type, "2");
  // Stops the test on a wrong number of pieces, before color is read by index.
  ASSERT_EQ(several.txt, (std::vector<std::string>{"Up to ", "200"}));
  // The flag is true for a piece without a # mark and false for "200", whose mark #9 is also cut
  // from the text.
  EXPECT_TRUE(several.color[0] && !several.color[1]);
}
}  // namespace
