/*
 * Logs in with a made-up reply and checks what ResolveModel offers for dismantling, what it
 * selects and which awards it promises. The features installed in the fixture take in the reply,
 * so the login must come after them and before the first switchTo(). The tests then read the
 * selection as the text of its parameters.
 */
#include "app/features.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "core/LoginSteps.h"
#include "dismantle/ResolveModel.h"
#include "rules/AwardType.h"
#include "tests/TestStorage.h"
#include "tests/ui/TestScene.h"

using namespace dismantle;

namespace {
// The reply to a login. Of its tanks only 4 (green) and 5 (purple) can be dismantled, of its gear only 13.
constexpr char kLogin[] = R"({"main": {"baseinfo": {"level": 30}, "formation": {"p_1": 1},
  "tank": [{"unique_id": 1, "tank_id": 1, "level": 1, "equip": {"gun": 11}},
           {"unique_id": 2, "tank_id": 1, "level": 1, "is_train": 1},
           {"unique_id": 3, "tank_id": 1, "level": 1, "expedition_status": 1},
           {"unique_id": 4, "tank_id": 1, "level": 1, "exp": 1999},
           {"unique_id": 5, "tank_id": 29, "level": 1}],
  "equip": {"gun": [{"unique_id": 11, "equip_id": 1, "level": 1, "tank_unique_id": 1},
                    {"unique_id": 12, "equip_id": 1, "level": 1, "expedition_tank_unique_id": 3},
                    {"unique_id": 13, "equip_id": 1, "level": 4, "silver": 700}]}}})";

struct ResolveModelTest : SceneTest {
  TestStorage device;
  ResolveModel offer;

  ResolveModelTest() {
    dru.storage = &device;
    installFeatures({"player", "tank", "equip"});
    startLogin("cid", "sign");
    passLogin(*Value::parse(kLogin));
  }
  // The login ends while the storage is still set; the pointer is cleared because `device` goes
  // with the fixture.
  ~ResolveModelTest() override {
    endLogin();
    dru.storage = nullptr;
  }

  // Gives the amount of the first award of this type, or 0 if none is promised.
  int64_t promised(int type) const {
    for (const Value& award : offer.getRewardData().items())
      if (award["type"] == type) return award["num"].whole();
    return 0;
  }
};

// Tank 1 is in the formation, 2 is training and 3 is on an expedition, which leaves 4 and 5.
TEST_F(ResolveModelTest, OnlySpareTanksAreOfferedAndTheBetterOnesAreChosenByHand) {
  offer.switchTo(Tab::Tanks);
  ASSERT_EQ(offer.getList().size(), 2);
  offer.selectAll();
  EXPECT_EQ(offer.getSelectParams(), "4,");
  EXPECT_EQ(promised(AwardType::EXP_CARD), 1);

  // The front of the list is tank 5, which selectAll() had passed over. Once chosen by hand, it
  // stays chosen when selectAll() runs again.
  offer.select(offer.getList().front());
  offer.selectAll();
  EXPECT_EQ(offer.getSelectParams(), "5,4,");
}

TEST_F(ResolveModelTest, OnlyFreeGearIsOffered) {
  offer.switchTo(Tab::Gear);
  ASSERT_EQ(offer.getList().size(), 1);
  offer.select(offer.getList().front());
  EXPECT_EQ(offer.getSelectParams(), "1-13,");
  // The 700 silver recorded on the gear comes back on top of its price.
  EXPECT_EQ(promised(AwardType::SILVER), config("equip")[1]["price"].whole() + 700);
}
}  // namespace
