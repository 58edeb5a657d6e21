/*
 * Reads and shows what the player can pay with, and offers recruit orders when he has too few. The
 * extraction screen and the result screen share these functions, so each passes itself in as the
 * owner of labels, listeners and callbacks.
 */
#include "card/Purse.h"

#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "player/UserInfoModel.h"
#include "shop/PropShopModel.h"
#include "shop/PurchaseDialog.h"
#include "shop/ShopService.h"
#include "storage/StorageModel.h"

namespace card {
using namespace shop;

namespace {
constexpr TextId kTooFewOrders = 12001_text, kBought = 12002_text;
}

int64_t recruitOrders() { return model<storage::StorageModel>().getPropNumByID(Draw::kRecruitOrder); }

bool hasOrdersFor(Draw draw, BaseView& screen, std::function<void()> onBought) {
  if (recruitOrders() >= draw.price()) return true;
  hint(text(kTooFewOrders));
  const Answer bought(screen.life(), [onBought](const Value& reply) {
    // The hint needs `consume` in the reply, but onBought runs either way.
    if (reply["consume"].exists()) hint(text(kBought) + "x" + reply["consume"]["num"].text());
    onBought();
  });
  // If the shop doesn't sell the orders, the player gets only the hint above.
  if (const ShopPropEntity* goods = model<PropShopModel>().getShopPropsOfItem(Draw::kRecruitOrder))
    showDialog<PurchaseDialog>(*goods,
                               [id = goods->id, bought](int64_t count) { ShopService::buyProp(id, count, bought); });
  // A purchase doesn't resume the draw: the caller gets false at once, and the player has to tap
  // again.
  return false;
}

void showPurse(BaseView& screen) {
  screen.InjectView<Label>("silverTxt").setText(InternationalUtil::getResNumString(player::commander().silver()));
  screen.InjectView<Label>("diamondTxt").setText(InternationalUtil::getResNumString(player::commander().diamond()));
}

void listenToPurse(BaseView& screen) {
  for (const char* event : {EventUtil::USER_RESOURCE_DATA_UPDATE, EventUtil::USER_RECHARGE_DATA_UPDATE})
    screen.listen(event, [&screen] { showPurse(screen); });
}

}  // namespace card
