/*
 * Fills a mobilize model from JSON lists and checks the order it keeps, what may be founded or
 * joined beside the running entries, and how new offers replace the old. The model is filled anew
 * by init for each case, while updateForJoin, removeOneMobi and updateForCreate change the list in
 * place.
 */
#include "mobilize/LeMobilizeModel.h"
#include "player/UserInfoModel.h"
#include "tests/ui/TestScene.h"

using namespace mobilize;
using enum LeMobilizeModel::Leave;

namespace {
Value json(const std::string& text) { return *Value::parse(text); }

struct MobilizeTest : SceneTest {
  LeMobilizeModel all;
  MobilizeTest() { model<player::UserInfoModel>().userInfoEntity = std::make_shared<player::UserInfoEntity>(Value()); }

  std::string order() const {
    std::string ids;
    for (const LeMobilizeEntity& entity : all.mobiList) ids += entity.unique_id;
    return ids;
  }
};

TEST_F(MobilizeTest, PrizesComeFirstAndANewOneAboveThem) {
  all.init(json(R"({"list":{"a":{"id":20},"b":{"id":21,"status":2},"c":{"id":22,"status":1},"d":{"id":25},
                            "e":{"id":26,"status":2},"unknown":{"id":999}}})"));
  // Status 2 stands before status 1, and that before entries without a status. Within a status the
  // higher id leads, so e (26) precedes b (21). The entry with the id 999 is dropped.
  EXPECT_EQ(order(), "ebcda");
  all.updateForJoin("a");
  EXPECT_EQ(order(), "ebcad");
  all.removeOneMobi("e");
  all.updateForCreate(8);
  EXPECT_EQ(order(), "0bcad");
}

TEST_F(MobilizeTest, OnlyABetterOneOfARunningTypeMayBeFounded) {
  struct Case {
    const char* list;
    int64_t id;
    LeMobilizeModel::Leave founding, responding;
  };
  for (const Case& c :
       {Case{R"("a":{"id":20})", 28, CAN_CREATE_JOIN, ONLY_JOIN}, Case{R"("a":{"id":20})", 20, ONLY_JOIN, ONLY_JOIN},
        Case{R"("a":{"id":28,"status":2})", 20, CAN_CREATE_JOIN, ONLY_JOIN},
        Case{R"("a":{"id":28,"status":2},"b":{"id":28})", 28, ONLY_JOIN, ONLY_JOIN},
        Case{R"("a":{"id":20,"status":1})", 36, NOT_CREATE_JOIN, NOT_CREATE_JOIN},
        Case{R"("a":{"id":20,"status":1})", 21, CAN_CREATE_JOIN, ONLY_JOIN}}) {
    all.init(json(std::string(R"({"list":{)") + c.list + "}}"));
    EXPECT_EQ(all.getCreateStatus(c.id), c.founding) << c.list << ' ' << c.id;
    EXPECT_EQ(all.getJoinStatus(c.id), c.responding) << c.list << ' ' << c.id;
  }
}

TEST_F(MobilizeTest, OffersAreReplacedAndTheFreeRefreshStaysUntilTold) {
  all.updateInitiate(json(R"({"initiate":[25,33],"is_free":1})"));
  EXPECT_TRUE(all.hasRefreshTips());
  all.updateInitiate(json(R"({"initiate":[25,999,32]})"));
  EXPECT_EQ(all.initiate, (std::vector<int64_t>{25, 32}));
  EXPECT_FALSE(all.hasRefreshTips());
  // The second reply says nothing of is_free, so the flag keeps its value although the tip has
  // gone.
  EXPECT_TRUE(all.is_free);
}
}  // namespace
