/*
 * Shows the products as a table of columns with two tiles each, beneath the VIP badge and strip.
 * The table asks RechargeModel for rows whenever it fills a column, and each tile then follows
 * purchases by itself. The screen's own refresh() therefore touches only the diamond balance and
 * the button for refused orders.
 */
#include "recharge/RechargeView.h"

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "engine/Label.h"
#include "player/UserInfoModel.h"
#include "player/VipNode.h"
#include "recharge/Orders.h"
#include "recharge/RechargeItem.h"
#include "recharge/RefusedDialog.h"
#include "recharge/VipStrip.h"
#include "rules/modules/Trade.h"
#include "ui/Paging.h"
#include "ui/ViewStyle1.h"

namespace recharge {

namespace {
constexpr Size kColumn{305, 470};
constexpr float kBadgeHeight = 562, kTurnTime = 0.3f;

// Rounds up, so an odd product still gets a column: 7 products make 4 columns.
int columnCount() { return (model<RechargeModel>().getPaymentDataNum() + 1) / 2; }

struct RechargeCell : BaseView {
  RechargeCell() : BaseView("view/recharge/RechargeCell") {}

  void render(int column) {
    // Columns count from 0 but products from 1: column 0 shows products 1 and 2, column 3 shows 7
    // and 8. Where there is no eighth, the model returns an empty row and the lower tile hides
    // itself.
    upper.render(model<RechargeModel>().getPaymentDataByIndex(2 * column + 1));
    lower.render(model<RechargeModel>().getPaymentDataByIndex(2 * column + 2));
  }

  RechargeItem& upper = InjectCustomView<RechargeItem>("item_1");
  RechargeItem& lower = InjectCustomView<RechargeItem>("item_2");
};
}  // namespace

// column_ is computed from products, which works because the header declares products first.
// createList() and the paging buttons then share this one width.
RechargeView::RechargeView(bool isVipView)
    : BaseView("view/recharge/RechargeView"), column_(spreadCells(products, kColumn.width)) {
  addView<ViewStyle1>({.titleUrl = "Resources/common/title/recharge_title.png", .onExit = [this] { dismiss(); }});
  createList();
  OnClick("toLeft", [this] { moveAreaLogic(false); });
  OnClick("toRight", [this] { moveAreaLogic(true); });
  OnClick("refusedBtn", [] { showDialog<RefusedDialog>(); });
  OnClick("privilegeBtn", [this, isVipView] {
    // When the privileges lie beneath, closing this screen already leads back to them. Otherwise
    // they are opened with isRechargeView, so that their own button closes them instead of
    // stacking another recharge screen on top.
    if (isVipView) return dismiss();
    MainCommand::viewRedirectByModuleType(ModuleType::VIP, Value::record({{"isRechargeView", true}}));
  });

  InjectCustomView<VipStrip>("strip");
  Node& badge = addViewTo<player::VipNode>(InjectView("panel")).node();
  badge.setPosition({float(InternationalUtil::getRechargeViewVip()), kBadgeHeight});
  // With isAudit set, everything about VIP disappears together, including the button that leads to
  // the privileges.
  for (Node* ofVip : {&badge, &InjectView("band"), &InjectView("strip"), &InjectView("privilegeBtn")})
    ofVip->setVisible(!dru.isAudit);
}

void RechargeView::onEnter() {
  for (const char* event :
       {EventUtil::USER_RECHARGE_DATA_UPDATE, EventUtil::USER_RESOURCE_DATA_UPDATE, Orders::CHANGED})
    listen(event, [this] { refresh(); });
  refresh();
}

void RechargeView::refresh() {
  InjectView<Label>("diamond").setText(std::to_string(player::commander().diamond));
  InjectView("refusedBtn").setVisible(!Orders::refused().empty());
}

void RechargeView::createList() {
  // The count is passed as a function, so the table can ask for the current number. Cells are made
  // without a product and get their column only in fill, so render() must set all that a cell
  // shows.
  products.show({.count = columnCount,
                 .size = {column_, kColumn.height},
                 .make = [] { return create<RechargeCell>(); },
                 .fill = [](Node& cell, int column) { viewOf<RechargeCell>(cell).render(column); }});
}

void RechargeView::moveAreaLogic(bool forwards) {
  forwards ? pageForward(products, column_, products.rightEdge().x, kTurnTime) : pageBack(products, column_, kTurnTime);
}

}  // namespace recharge
