// Awards of every kind: how they look, where they go, and how the player hears of them.
#include "app/features.h"
#include "award/AwardCommand.h"
#include "award/ItemIcon.h"
#include "award/Price.h"
#include "base/Log.h"
#include "core/Dru.h"
#include "core/LoginSteps.h"
#include "core/ReplySteps.h"
#include "equip/AlloyModel.h"
#include "equip/EquipModel.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "soul/SoulModel.h"
#include "storage/StorageModel.h"
#include "tank/GarageModel.h"
#include "tests/TestStorage.h"
#include "tests/ui/TestScene.h"

using namespace award;
using namespace equip;
using namespace reddot;
using namespace soul;
using namespace storage;
using namespace tank;

namespace {
// Every test starts logged in at level 30 with the listed features installed. Members are built in
// the order of their declaration, so faults exists before the listener that writes to it is set.
struct AwardTest : SceneTest {
  TestStorage device;
  std::vector<std::string> faults;
  FaultListener former = setFaultListener([this](const std::string& fault) { faults.push_back(fault); });

  AwardTest() {
    dru.storage = &device;
    installFeatures({"player", "award", "tank", "storage", "equip", "soul", "passenger", "achievement"});
    startLogin("cid", "sign");
    passLogin(*Value::parse(R"({"main":{"baseinfo":{"level":30}}})"));
    // Faults reported during the login are dropped, so a test counts only those it causes itself.
    faults.clear();
  }
  ~AwardTest() override {
    // The listener captures this and dru.storage points to device, so both ties are cut here,
    // before the members themselves are destroyed.
    setFaultListener(former);
    endLogin();
    dru = {};
  }
  static Value parse(const std::string& json) { return *Value::parse(json); }
};
}  // namespace

TEST_F(AwardTest, ALightShowsTheChosenOne) {
  Node& item = runningScene().add(createAwardView(parse(R"({"type":3,"num":500})")));
  // The last false checks that a light which has been on goes out again. Before the first
  // selection the light may not exist at all, and the test takes that as unlit.
  for (const bool isSelected : {false, true, false}) {
    viewOf<AwardView>(item).setSelected(isSelected);
    const Node* light = item.child("light");
    EXPECT_EQ(light && light->visible(), isSelected);
  }
}

TEST_F(AwardTest, EveryKindTellsWhatItIs) {
  struct Case {
    const char* award;
    int64_t num;
    const char *name, *icon;
  };
  // The count depends on the type. A whole piece of equipment counts as 1 even where num says 5,
  // while its fragment keeps the 5. Without num, type 25 gives 1 and type 26 gives 0. Ids and
  // counts may also arrive as text, as in the type 14 case.
  for (const Case& c : {
           // With id 1 the 500 becomes 15000, which is 500 times the level 30 set by the fixture;
           // with id 0 it stays 500.
           Case{R"({"type":3,"id":1,"num":500})", 15000, "Silver", "Resources/common/icon/coin/3.png"},
           Case{R"({"type":3,"id":0,"num":500})", 500, "Silver", "Resources/common/icon/coin/3.png"},
           Case{R"({"type":12,"id":20,"num":5})", 1, "Warrior - V-2 Diesel Engine", "equip/icon/20.png"},
           Case{R"({"type":12,"id":9,"equip":{"equip_id":20}})", 1, "Warrior - V-2 Diesel Engine", "equip/icon/20.png"},
           Case{R"({"type":13,"equip_id":20,"num":5})", 5, "Warrior - V-2 Diesel Engine Fragment", "equip/icon/20.png"},
           Case{R"({"type":14,"id":"1","num":"2"})", 2, "Beef Can", "props/1.png"},
           Case{R"({"type":16,"id":7,"num":2})", 2, "Lv.7 Defense Alloy", "equip/alloy/alloy_defense_3.png"},
           Case{R"({"type":22,"soul_id":40,"num":1,"quality":false,"name":false})", 1, "Immortal Shield",
                "res/soul/8_5.png"},
           Case{R"({"type":25,"id":30})", 1, "General Varga", "res/passenger/30_1.png"},
           Case{R"({"type":26,"id":30})", 0, "General Varga Fragment", "res/passenger/30_1.png"},
           Case{R"({"type":11,"id":26,"num":1})", 1, "M10 Wolverine", "tank/icon/icon_t26.png"},
       }) {
    const ItemData item = getItemData(parse(c.award));
    EXPECT_EQ(item.num, c.num) << c.award;
    EXPECT_EQ(item.name, c.name);
    EXPECT_EQ(item.icon, c.icon);
    EXPECT_TRUE(item.callback) << c.award;
  }
  EXPECT_TRUE(faults.empty());
}

TEST_F(AwardTest, WhatNobodyKnowsIsAnEmptyFrame) {
  // Unknown types, known types with unknown ids, and a text in place of a record all have to end
  // the same way: a frame with a picture, and one fault rather than none or several.
  for (const char* award : {R"({"type":92,"num":3})", R"({"type":14,"id":9999})", R"({"type":12,"id":9999})",
                            R"({"type":15,"id":11})", R"({"type":22,"id":41,"quality":3})",
                            R"({"type":25,"id":999,"quality":3})", R"({"type":11,"id":9999})", R"("nonsense")"}) {
    faults.clear();
    auto view = createAwardView(parse(award));
    EXPECT_TRUE(viewOf<AwardView>(*view).fatherSprite.picture()) << award;
    EXPECT_EQ(faults.size(), 1) << award;
  }
}

TEST_F(AwardTest, EachGoesToItsStore) {
  // This second login brings the stock that the awards below are added to.
  startLogin("cid", "sign");
  passLogin(parse(R"({"main":{"tank":[{"unique_id":1,"tank_id":2,"level":9}],
                              "equip":{"gun":[{"unique_id":2,"equip_id":9,"level":5}]},
                              "equip_fragment":[{"equip_id":29,"num":5},{"equip_id":20,"num":1}],
                              "alloy":[{"unique_id":3,"alloy_id":1,"level":4}],
                              "soul":[{"unique_id":4,"soul_id":38,"level":2}]}})"));
  // These references are read after each call of add, so they show the lists as they are at that
  // moment.
  const auto& tanks = model<GarageModel>().tanks();
  const auto& gear = model<EquipModel>().totalEquipList;
  const auto& alloys = model<AlloyModel>().totalAlloyList;
  const auto& souls = model<SoulModel>().list();
  Node& garageBtn = stage.scene()->add(make<Node>());
  RedDotCommand::addSignal(RedDotType::M_GARAGE, garageBtn);

  passReply(parse(R"({"handbook":[26]})"), "");
  // The counts follow from the stock. Fragment 20 goes from 1 to 0 and its entry disappears, while
  // 29 goes from 5 to 7, whether the award names it by equip_id or id. The soul carries the
  // unique_id 4 that is already there, so it replaces that record and raises the level from 2 to 3
  // instead of adding a second one.
  AwardCommand::add(parse(R"([{"type":11,"num":1,"tank":{"unique_id":5,"tank_id":2}},
                              {"type":12,"num":1,"equip":{"unique_id":6,"equip_id":9}},
                              {"type":13,"num":-1,"equip_id":20},{"type":13,"num":2,"id":29},
                              {"type":15,"num":3,"alloy":{"unique_id":7,"alloy_id":1,"level":2}},
                              {"type":22,"num":1,"soul":{"unique_id":4,"soul_id":38,"level":3}}])"));
  // A tank with tank_id 2 was already owned, so this one is not new and lights no dot. Equipment
  // is judged differently: piece 6 is new although another piece with equip_id 9 was there.
  EXPECT_FALSE(tanks.find(5)->isNew);
  EXPECT_FALSE(garageBtn.child(RedDotType::M_GARAGE));
  EXPECT_FALSE(gear.find(2)->isNew);
  EXPECT_TRUE(gear.find(6)->isNew);
  EXPECT_EQ(model<EquipModel>().fragments, (std::map<int64_t, int64_t>{{29, 7}}));
  EXPECT_EQ(alloys.all().size(), 2) << "one piece is one record, whatever its count";
  EXPECT_EQ(alloys.find(7)->level(), 2);
  EXPECT_EQ(souls.all().size(), 1);
  EXPECT_EQ(souls.find(4)->level(), 3);

  // Entries that can't be credited must not stop those after them: the tank in the last entry
  // still arrives. The garage then holds the tanks 1, 5 and 8, and since no tank with tank_id 26
  // was owned before, the dot appears.
  AwardCommand::add(parse(R"([{"type":11,"id":26,"num":1},{"type":92,"num":5},{"type":1,"num":5},
                              {"type":11,"num":1,"tank":{"unique_id":8,"tank_id":26}}])"));
  // A value that isn't a list of awards has to be tolerated and change nothing.
  AwardCommand::add(5);
  EXPECT_EQ(tanks.all().size(), 3) << "without its record a tank cannot be credited";
  EXPECT_TRUE(tanks.find(8)->isNew);
  EXPECT_TRUE(garageBtn.child(RedDotType::M_GARAGE));
  garageBtn.remove();
}

TEST_F(AwardTest, OneCurrencyFloatsByAndTheRestIsWorthADialog) {
  struct Case {
    const char *awards, *shown;
  };
  // Awards with a count of zero are left out before the choice is made, so silver 0 with 50 of
  // type 1 is a single currency and floats by. Two currencies, or type 4 alone, open the dialog.
  // When nothing positive remains, nothing is shown and the callback is not run either.
  for (const Case& c :
       {Case{R"([{"type":3,"num":0},{"type":1,"num":50}])", "Toast2 then"},
        Case{R"([{"type":3,"id":1,"num":100}])", "Toast2 then"}, Case{R"([{"type":4,"num":5}])", "AwardGetDialog"},
        Case{R"([{"type":1,"num":100},{"type":3,"num":500}])", "AwardGetDialog"}, Case{R"([{"type":3,"num":-5}])", ""},
        Case{"[]", ""}, Case{"null", ""}}) {
    AwardCommand::show(parse(c.awards), {.callback = [] { tell("then"); }});
    std::string shown;
    // What was shown is removed at once, so that the next case can't find it. For the dialog no
    // "then" is expected, because its callback has not run by the time it is taken away.
    for (const char* name : {"Toast2", "AwardGetDialog"})
      if (Node* node = stage.scene()->find(name)) shown = name, node->remove();
    const std::string heard = story();
    EXPECT_EQ(shown + (heard.empty() ? "" : " ") + heard, c.shown) << c.awards;
  }
}

// Lists reuse the icons of their cells for other awards.
TEST_F(AwardTest, IconForgetsWhatItShowed) {
  ItemData gun = getItemData(parse(R"({"type":13,"id":29,"num":5})"));
  gun.callback = [] { tell("tapped"); };
  Node& place = stage.scene()->add(create<ItemIcon>(gun));
  place.setPosition({400, 300});
  frames(1);
  tap({400, 300});
  EXPECT_EQ(story(), "tapped");
  // The measures are taken while the fragment is shown, to compare them with those after the icon
  // has been reused.
  auto& icon = viewOf<ItemIcon>(place);
  const float height = icon.name.size().height;
  const size_t parts = icon.fatherSprite.children().size();

  ItemData silver = getItemData(parse(R"({"type":3})"));
  silver.callback = nullptr;
  // The new data has neither a count nor a callback. The old number, the longer name, the extra
  // parts and the old tap action must all go, or a reused cell would act for the wrong award.
  icon.setData(silver);
  tap({400, 300});
  EXPECT_EQ(story(), "");
  EXPECT_EQ(icon.num.text(), "");
  EXPECT_LT(icon.name.size().height, height);
  EXPECT_LT(icon.fatherSprite.children().size(), parts) << "it still burns";
  // Going back to the first award has to restore the same height, so changes of size must not add
  // up over several reuses.
  icon.setData(gun);
  EXPECT_EQ(icon.name.size().height, height);
}

TEST_F(AwardTest, StorageKeepsItsOrderAndNothingBelowOne) {
  auto& storage = model<StorageModel>();
  // This local story hides the recorder of the same name and writes the stock as id, "x" and
  // count.
  const auto story = [&] {
    std::string all;
    for (const auto& item : storage.totalList()) all += item->id() + "x" + std::to_string(item->num) + " ";
    return all;
  };
  storage.init(parse(R"({"chest":{"20":{"num":1},"21":{"num":2},"24":{"num":1},"27":{"num":1},"9":{"num":0}},
                         "props":{"26":{"num":3},"10":{"num":1}}})"));
  // The order is neither that of the ids nor that of arrival, and item 9 with its count of 0 is
  // not listed.
  EXPECT_EQ(story(), "27x1 21x2 20x1 24x1 26x3 10x1 ");
  // Item 10 goes from 1 to 6 and 21 from 2 to 1, each keeping its place. Item 5 is new and comes
  // last. Item 24 would fall to -2, so it leaves the list.
  AwardCommand::add(parse(R"([{"type":14,"id":10,"num":5},{"type":14,"id":"21","num":-1},{"type":14,"id":5,"num":1},
                              {"type":14,"id":24,"num":-3}])"));
  EXPECT_EQ(story(), "27x1 21x1 20x1 26x3 10x6 5x1 ");
  // Only 3 pieces are there. Asking for 4, then for 3, then for one more must leave no entry with
  // a zero or negative count.
  storage.remove("26", 4);
  storage.remove(26, 3);
  storage.remove(26, 1);
  EXPECT_EQ(story(), "27x1 21x1 20x1 10x6 5x1 ");
  // Having exactly the wanted number is enough: 6 of 6 passes, 7 of 6 doesn't.
  EXPECT_TRUE(storage.enough("10", 6));
  EXPECT_FALSE(storage.enough(10, 7));
}

TEST_F(AwardTest, AButtonWaitsUntilItsNewPriceCanBeRead) {
  Node& node = stage.scene()->add(make<Node>());
  node.setSize({100, 100});
  PricedButton button(node);
  int bought = 0;
  // The price is 0 after no purchase and after one, and becomes 1 after the second.
  const auto showPrice = [&] { button.setPrice(std::max(bought - 1, 0)); };  // the first two purchases are free
  node.setTouchHandler([&](const Touch& touch) {
    if (touch.phase == Touch::Ended) ++bought, showPrice();
  });
  showPrice();
  // The first two presses go through because the price stays 0. The second raises it to 1, and the
  // button then ignores the other two.
  for (int press = 0; press < 4; ++press) tap({50, 50});
  EXPECT_EQ(bought, 2);
  seconds(1);
  // After the wait the first tap buys at price 1 and changes the price to 2, which blocks the
  // second tap again.
  tap({50, 50}), tap({50, 50});
  EXPECT_EQ(bought, 3);
}
