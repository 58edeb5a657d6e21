// Awards of every kind: how they look, where they go, and how the player hears of them.
#include "award/AwardCommand.h"
#include "award/AwardKind.h"
#include "award/ItemIcon.h"
#include "award/install.h"
#include "base/Log.h"
#include "core/Dru.h"
#include "core/LoginSteps.h"
#include "engine/net/Storage.h"
#include "equip/install.h"
#include "passenger/install.h"
#include "player/install.h"
#include "soul/install.h"
#include "storage/StorageModel.h"
#include "storage/install.h"
#include "tank/install.h"
#include "tests/ui/TestScene.h"

namespace {
constexpr int kMedal = 90, kRibbon = 91;

struct AwardTest : SceneTest {
  const std::string file = std::filesystem::temp_directory_path() / ("award" + std::to_string(getpid()));
  Storage device{file};
  std::vector<std::string> faults;
  FaultListener former = setFaultListener([this](const std::string& fault) { faults.push_back(fault); });

  AwardTest() {
    dru.storage = &device;
    for (auto install : {player::install, award::install, tank::install, storage::install, equip::install,
                         soul::install, passenger::install})
      install();
    startLogin("cid", "sign");
    passLogin(*Value::parse(R"({"main":{"baseinfo":{"level":30}}})"));
    faults.clear();
  }
  ~AwardTest() override {
    setFaultListener(former);
    endLogin();
    dru = {};
    std::filesystem::remove(file);
  }
  static Value parse(const std::string& json) { return *Value::parse(json); }
};
}  // namespace

TEST_F(AwardTest, EveryKindTellsWhatItIs) {
  struct Case {
    const char* award;
    int64_t num;
    const char *name, *icon;
  };
  for (const Case& c : {
           Case{R"({"type":3,"id":1,"num":500})", 15000, "Silver", "Resources/common/icon/coin/3.png"},
           Case{R"({"type":3,"id":0,"num":500})", 500, "Silver", "Resources/common/icon/coin/3.png"},
           Case{R"({"type":12,"id":20,"num":5})", 1, "Warrior - V-2 Diesel Engine", "equip/icon/20.png"},
           Case{R"({"type":12,"id":9,"equip":{"equip_id":20}})", 1, "Warrior - V-2 Diesel Engine", "equip/icon/20.png"},
           Case{R"({"type":13,"equip_id":20,"num":5})", 5, "Warrior - V-2 Diesel Engine Fragment", "equip/icon/20.png"},
           Case{R"({"type":14,"id":"1","num":"2"})", 2, "Beef Can", "props/1.png"},
           Case{R"({"type":16,"id":7,"num":2})", 2, "Lv.7 Defense Alloy", "equip/alloy/alloy_defense_3.png"},
           Case{R"({"type":22,"soul_id":40,"num":1})", 1, "Immortal Shield", "res/soul/8_5.png"},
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
  for (const char* award : {R"({"type":92,"num":3})", R"({"type":14,"id":9999})", R"({"type":12,"id":9999})",
                            R"({"type":15,"id":11})", R"({"type":22,"id":41,"quality":3})",
                            R"({"type":25,"id":999,"quality":3})", R"({"type":11,"id":9999})", R"("nonsense")"}) {
    faults.clear();
    auto view = createAwardView(parse(award));
    EXPECT_TRUE(viewOf<AwardView>(*view).fatherSprite.picture()) << award;
    EXPECT_EQ(faults.size(), 1) << award;
  }
}

TEST_F(AwardTest, CreditsAListAndSortsOnce) {
  onAward({kMedal, kRibbon}, {.describe = {},
                              .credit = [](const Value& award) { tell(award["num"].text()); },
                              .finish = [] { tell("sorted"); },
                              .record = "medal"});
  AwardCommand::add(parse(R"([{"type":90,"num":1,"medal":{}},{"type":92,"num":5},{"type":91,"num":2,"medal":{}},
                              {"type":90,"num":3},{"type":90,"num":4,"medal":{}}])"));
  EXPECT_EQ(story(), "1 2 4 sorted");
  AwardCommand::add(5);
  AwardCommand::add(parse(R"([{"type":1,"num":5}])"));
  EXPECT_EQ(story(), "");
}

TEST_F(AwardTest, OneCurrencyFloatsByAndTheRestIsWorthADialog) {
  struct Case {
    const char *awards, *shown;
  };
  for (const Case& c :
       {Case{R"([{"type":3,"num":0},{"type":1,"num":50}])", "Toast2 then"},
        Case{R"([{"type":3,"id":1,"num":100}])", "Toast2 then"}, Case{R"([{"type":4,"num":5}])", "AwardGetDialog"},
        Case{R"([{"type":1,"num":100},{"type":3,"num":500}])", "AwardGetDialog"}, Case{R"([{"type":3,"num":-5}])", ""},
        Case{"[]", ""}, Case{"null", ""}}) {
    AwardCommand::show(parse(c.awards), {.callback = [] { tell("then"); }});
    std::string shown;
    for (const char* name : {"Toast2", "AwardGetDialog"})
      if (Node* node = stage.scene()->find(name)) shown = name, node->remove();
    const std::string heard = story();
    EXPECT_EQ(shown + (heard.empty() ? "" : " ") + heard, c.shown) << c.awards;
  }
}

// Cells of a list keep their icon.
TEST_F(AwardTest, IconForgetsWhatItShowed) {
  ItemData gun = getItemData(parse(R"({"type":13,"id":29,"num":5})"));
  gun.callback = [] { tell("tapped"); };
  Node& place = stage.scene()->add(create<ItemIcon>(gun));
  place.setPosition({400, 300});
  frames(1);
  tap({400, 300});
  EXPECT_EQ(story(), "tapped");
  auto& icon = viewOf<ItemIcon>(place);
  const float height = icon.name.size().height;
  const size_t parts = icon.fatherSprite.children().size();

  ItemData silver = getItemData(parse(R"({"type":3})"));
  silver.callback = nullptr;
  icon.setData(silver);
  tap({400, 300});
  EXPECT_EQ(story(), "");
  EXPECT_EQ(icon.num.text(), "");
  EXPECT_LT(icon.name.size().height, height);
  EXPECT_LT(icon.fatherSprite.children().size(), parts) << "it still burns";
  icon.setData(gun);
  EXPECT_EQ(icon.name.size().height, height);
}

TEST_F(AwardTest, StorageKeepsItsOrderAndNothingBelowOne) {
  auto& storage = model<StorageModel>();
  const auto story = [&] {
    std::string all;
    for (const auto& item : storage.totalList()) all += item->id() + "x" + std::to_string(item->num) + " ";
    return all;
  };
  storage.init(parse(R"({"chest":{"20":{"num":1},"21":{"num":2},"24":{"num":1},"27":{"num":1},"9":{"num":0}},
                         "props":{"26":{"num":3},"10":{"num":1}}})"));
  EXPECT_EQ(story(), "27x1 21x2 20x1 24x1 26x3 10x1 ");
  AwardCommand::add(parse(R"([{"type":14,"id":10,"num":5},{"type":14,"id":"21","num":-1},{"type":14,"id":5,"num":1},
                              {"type":14,"id":24,"num":-3}])"));
  EXPECT_EQ(story(), "27x1 21x1 20x1 26x3 10x6 5x1 ");
  storage.remove("26", 4);
  storage.remove(26, 3);
  storage.remove(26, 1);
  EXPECT_EQ(story(), "27x1 21x1 20x1 10x6 5x1 ");
  EXPECT_TRUE(storage.enough("10", 6));
  EXPECT_FALSE(storage.enough(10, 7));
}
