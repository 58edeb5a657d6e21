/*
 * Gives each VIP level a page with its privileges and its gift, and builds the pages only as the
 * player comes near them. The constructor first adds an empty sheet per level, then turns to the
 * opening page; turnTo() and the scroll callback both lead to fillPagesInReach(), which puts a
 * VipPrivilegeCell on the sheets around the current page. A sheet, its page number and its record
 * in VipModel share one index, so the three must stay in step.
 */
#include "recharge/VipPrivilegeView.h"

#include <algorithm>

#include "award/AwardList.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/RichText.h"
#include "player/UserInfoModel.h"
#include "recharge/RechargeModel.h"
#include "recharge/VipService.h"
#include "recharge/VipStrip.h"
#include "rules/modules/Trade.h"
#include "ui/ViewStyle1.h"
#include "vip/VipModel.h"

namespace recharge {

namespace {
constexpr TextId kPrivileges = 120002_text, kGift = 120003_text, kMoneyPrice = 120004_text, kDiamondPrice = 120005_text,
                 kForFree = 120006_text, kNoLevel = 120007_text;
constexpr float kLineHeight = 35, kGiftHeight = 84;
constexpr Size kGiftCell{135, 110};

// The texts and the gift are fixed for a level and built once in the constructor. Only the claim
// button and the claimed mark change, so refresh() is limited to them.
class VipPrivilegeCell : public BaseView {
 public:
  explicit VipPrivilegeCell(const vip::VipLevelRecord& record)
      : BaseView("view/vip/VipPrivilegeCell"), level_(record.level) {
    InjectView<Label>("title").setText(text(kPrivileges, level_));
    InjectView<Label>("award_title").setText(text(kGift, level_));
    showPrivileges(record);
    showGift(record);
    OnClick("getAwardBtn", [this] { VipService::drawGiftAward(level_); });
  }

  void onEnter() override {
    listen(EventUtil::USER_RECHARGE_DATA_UPDATE, [this] { refresh(); });
    refresh();
  }

 private:
  void refresh() override {
    const Value gifts = player::commander().gift;
    // Claimed gifts are keyed by the level as text, and the key's presence alone counts: for level
    // 3 it is enough that gifts["3"] exists, whatever it holds.
    const bool isDrawn = gifts[std::to_string(level_)].exists();
    // Below the level neither the button nor the mark shows, and once the gift is claimed only the
    // mark does.
    InjectView("getAwardBtn").setVisible(!isDrawn && player::commander().vipLevel >= level_);
    InjectView("drawIcon").setVisible(isDrawn);
  }

  void showPrivileges(const vip::VipLevelRecord& record) {
    // Lines go downwards from the container's origin: the first lies at y = 0, the third at -70.
    // Only the x depends on the language settings in InternationalUtil.
    Point place{float(InternationalUtil::getVipPrivilegeCellX()), 0};
    for (const auto& [type, param, desc] : record.privilege) {
      auto& line = InjectView("container").add(make<RichText>());
      const float size = InternationalUtil::getPrivilegeTxt();
      line.add("• ", {.size = size, .color = {238, 198, 116}});
      // A line consists of pieces with a colour each. desc.color is read by the index of desc.txt,
      // so it needs an entry for every piece; an entry without a value gives the default colour.
      for (size_t i = 0; i < desc.txt.size(); ++i)
        line.add(desc.txt[i], {.size = size, .color = desc.color[i].value_or(Color())});
      // The anchor makes `place` the left edge at half height, so lines of different lengths start
      // at the same x.
      line.setAnchor({0, 0.5f});
      line.setPosition(place);
      place.y -= kLineHeight;
    }
  }

  void showGift(const vip::VipLevelRecord& record) {
    auto& gift = addView<award::AwardList>({.award = record.gift_award,
                                            .hasName = false,
                                            .len = 4,
                                            .type = award::AwardList::Left,
                                            .cellSize = kGiftCell,
                                            .itemScale = 0.85f});
    gift.node().setPosition(
        {float(InternationalUtil::getVipPrivilegeCellAwardListX()) - 40, kGiftHeight + kGiftCell.height});

    auto& price = InjectView<Label>("priceLabel");
    // This sum doesn't contain the store's factor yet. updateRechargeData() applies it for the
    // store with its own currency; elsewhere the factor is 1, so the sum can be printed as it is.
    const double money = RechargeModel::inStoreMoney(record.price);
    if (RechargeModel::hasStoreCurrency())
      RechargeModel::updateRechargeData(price, money, MoneyPlace::VipPrivilegeCell);
    else
      price.setText(dru.language == "cn"
                        ? text(kDiamondPrice, record.diamond)
                        : text(kMoneyPrice, RechargeModel::getHwprice_currency_code(), numberText(money)));
    InjectView<Label>("priceLabel_0").setText(text(kForFree));
  }

  const int64_t level_;
};
}  // namespace

VipPrivilegeView::VipPrivilegeView(const Params& params) : BaseView("view/vip/VipPrivilegeView") {
  addView<ViewStyle1>({.titleUrl = "Resources/vip/privileges_title.png", .onExit = [this] { dismiss(); }});
  InjectCustomView<VipStrip>("strip");
  OnClick("toLeft", [this] { turnTo(pages.page() - 1); });
  OnClick("toRight", [this] { turnTo(pages.page() + 1); });
  OnClick("rechargeBtn", [this, params] {
    // If the recharge screen lies beneath, closing is enough. Opening it again would let the two
    // screens pile up with every switch between them.
    if (params.isRechargeView) return dismiss();
    MainCommand::viewRedirectByModuleType(ModuleType::RECHARGE, Value::record({{"isVipView", true}}));
  });

  // All sheets are added before the first turn, because pages.count() limits the opening page
  // below and the range in fillPagesInReach().
  const auto& vip = model<vip::VipModel>();
  while (sheets_.size() < vip.list.size()) sheets_.push_back(pages.addPage(make<Node>()));
  // The arrows fill the pages through turnTo(); this covers a player who scrolls by hand.
  pages.onScroll = [this] { fillPagesInReach(); };
  // The default index of -1, like 0, names no level, and the model picks the page.
  const int64_t level = params.index > 0 ? params.index : vip.getShowPrivileIndex();
  // Levels count from 1 and pages from 0: with 12 levels, level 5 opens page 4, and level 20 is
  // cut to 12 and opens page 11. The 0 seconds make the first turn immediate.
  turnTo(int(std::min<int64_t>(level, pages.count())) - 1, 0);
}

void VipPrivilegeView::onEnter() {
  listen(EventUtil::USER_RECHARGE_DATA_UPDATE, [this] { refresh(); });
  refresh();
}

void VipPrivilegeView::refresh() {
  // Level 0 stays valid here: it has a picture of its own, v0.png, and a text instead of a number.
  const int64_t level = std::clamp<int64_t>(player::commander().vipLevel, 0, pages.count());
  InjectView<Sprite>("VIP_4_91").setPicture(fillIn("Resources/main_city/vip/v%d.png", level));
  InjectView<Label>("vip_level").setText(level > 0 ? fillIn("VIP%d", level) : text(kNoLevel));
}

void VipPrivilegeView::turnTo(int page, float seconds) {
  pages.turnTo(page, seconds);
  fillPagesInReach();
}

void VipPrivilegeView::fillPagesInReach() {
  // Covers the current page and its neighbours, so the next one is ready before it slides in: on
  // page 5 these are 4 to 6, on page 0 only 0 and 1. A sheet that has content is skipped, so
  // repeated calls while scrolling build each cell just once.
  for (int page = std::max(pages.page() - 1, 0); page <= pages.page() + 1 && page < pages.count(); ++page)
    if (sheets_[page]->children().empty())
      addViewTo<VipPrivilegeCell>(*sheets_[page], model<vip::VipModel>().list[page]);
}

}  // namespace recharge
