/*
 * Hands a PassengerModel records shaped like the server's and checks what it derives from them: a
 * tank's bonus, the lists of free passengers and of material, the sums of the collection, and the
 * progress that StrongModel shows. Most lists are read back as kinds, so an expected list checks
 * the order too.
 */
#include "passenger/PassengerModel.h"
#include "player/UserInfoModel.h"
#include "strong/StrongModel.h"
#include "tests/ui/TestScene.h"

using namespace passenger;

namespace {
using Ids = std::vector<int64_t>;

Ids kindsOf(const std::vector<PassengerPtr>& passengers) {
  Ids ids;
  for (const PassengerPtr& one : passengers) ids.push_back(one->passenger_id);
  return ids;
}

struct PassengerTest : SceneTest {
  PassengerModel crew;
  PassengerTest() { model<player::UserInfoModel>().userInfoEntity = std::make_shared<player::UserInfoEntity>(Value()); }

  // Unique ids count from 1 in each call, so a second hold() speaks of the same first passengers
  // again. A tankUid of 0 leaves them free, with isjoin 200; another one puts them on that tank
  // with 100.
  void hold(const Ids& ids, int64_t tankUid = 0, int64_t level = 1) {
    Value list = Value::list();
    for (const int64_t id : ids)
      list.add(Value::record({{"unique_id", list.size() + 1},
                              {"pass_id", id},
                              {"level", level},
                              {"tank_unique_id", tankUid},
                              {"isjoin", tankUid ? 100 : 200},
                              {"iscomplete", 100}}));
    crew.extract(Value::record({{"passenger", Value::record({{"passengerlist", list}})}}));
  }
};

TEST_F(PassengerTest, TheBonusGrowsWithTheLevel) {
  hold({28}, 7);
  EXPECT_EQ(crew.getAttribute(7), (Bonus{158, 79, 791}));
  hold({28, 30}, 7, 3);
  EXPECT_EQ(crew.getAttribute(7), (Bonus{8 * 280, 8 * 140, 8 * 1400}));
  EXPECT_EQ(crew.getAttribute(8), Bonus{});
}

TEST_F(PassengerTest, MaterialBeginsWithNursesAndSparesTheLegendary) {
  hold({27, 26, 25, 21, 17, 1, 999});
  // Its id of -5 can't meet the ids 1 to 7 from hold(). With iscomplete 200 it stands last among
  // the free ones and is no material; kind 999 turns up in no list.
  crew.addPassenger(Value::record({{"unique_id", -5}, {"pass_id", 5}, {"isjoin", 200}, {"iscomplete", 200}}));
  EXPECT_EQ(kindsOf(crew.enableUse.all), (Ids{25, 27, 26, 17, 1, 21, 5}));
  EXPECT_EQ(kindsOf(crew.getAutoEnablePassenger()), (Ids{26, 27, 21, 17}));
  crew.refreshUpPassengerUse(3);
  crew.refreshUpPassengerUse(4);
  EXPECT_EQ(kindsOf(crew.upPassengerUse.all), (Ids{26, 27, 25, 17, 1}));
}

TEST_F(PassengerTest, AStateWithoutPassengersEmptiesTheList) {
  hold({27, 26});
  crew.Maininit(*Value::parse(R"({"passenger": {"status": 100}})"));
  EXPECT_TRUE(crew.list().all().empty());
  for (const auto& pool : crew.pools) EXPECT_EQ(pool.status, 100);
}

TEST_F(PassengerTest, TheCollectionSumsItsBonuses) {
  crew.collect = Value::list({28, 29, 46, 26});
  EXPECT_EQ(crew.getAddAttr(), (std::map<std::string, int64_t>{{"1", 130}, {"3", 1200}}));
  EXPECT_FALSE(crew.getAddAttrSingle(5));
  EXPECT_EQ(crew.getTujianList().size(), 13);
  EXPECT_EQ(crew.getTujianList()[0][1]["id"], 28);
}

TEST_F(PassengerTest, TheAdviceMeasuresTheCrewByTheCommandersLevel) {
  // The first pair is written with 0.0 so that the list holds pairs of int and double. The levels
  // stand on both sides of each border: 69 and 70, 90 and 91, 100 and 101.
  for (const auto& [level, progress] : {std::pair{69, 0.0}, {70, 1}, {90, 1}, {91, 0.8}, {100, 0.8}, {101, 0.5}}) {
    player::commander().level = level;
    // Parentheses make twelve passengers of kind 5; braces would make one each of 12 and 5.
    hold(Ids(12, 5), 7, 20);
    const auto& routes = model<strong::StrongModel>().StrongFcList;
    ASSERT_EQ(routes.size(), 2);
    EXPECT_DOUBLE_EQ(routes[0].progressNum, progress) << level;
    EXPECT_DOUBLE_EQ(routes[1].progressNum, 0.5);
  }
}
}  // namespace
