/*
 * Checks how the shop models join the goods they know with prices from the server, and how goods
 * are looked up by their id or by what they sell.
 */
#include "shop/PropShopModel.h"
#include "shop/TankShopModel.h"
#include "tests/ui/TestScene.h"

using namespace shop;

namespace {
using ShopTest = SceneTest;

TEST_F(ShopTest, PricesAreTakenForTheGoodsThatExist) {
  PropShopModel shop;
  // Goods 99 don't exist, so their price is passed over; goods 2 aren't named and keep 98. An id
  // may be asked for as a string or a number.
  shop.updateAllConsume(*Value::parse(R"([{"9": 40}, {"1": 520, "99": 5}])"));
  EXPECT_EQ(shop.getShopPropsEntityById("9")->number, 40);
  EXPECT_EQ(shop.getShopPropsEntityById(1)->number, 520);
  EXPECT_EQ(shop.getShopPropsEntityById(2)->number, 98);
  EXPECT_FALSE(shop.getShopPropsEntityById(99));
}

TEST_F(ShopTest, GoodsAreFoundByWhatTheySell) {
  PropShopModel items;
  EXPECT_EQ(items.getShopPropsOfItem(4)->id, 1);  // the row that sells item 4, not the earlier one that sells gear 4
  EXPECT_FALSE(items.getShopPropsOfItem(2));
  EXPECT_FALSE(items.getShopPropsOfItem(Shop::kAlloyChest)) << "alloys have no use yet";
  EXPECT_EQ(items.getAlloyChestIdx(), 1);

  const TankShopModel tanks;
  // The place in the list is not the id: place 36 holds 46.
  EXPECT_EQ(tanks.list[36].id, 46);
  EXPECT_EQ(tanks.getTankNeedMeterials(81), 2400);
  EXPECT_FALSE(tanks.getTankNeedMeterials(1));
}
}  // namespace
