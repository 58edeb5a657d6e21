/*
 * Shows the way to the next VIP level as a bar, the part still missing and the total so far.
 * refresh() counts in diamonds if the language is "cn" and in money otherwise, and uses that
 * choice for the sums, the wording and the icon alike. It picks the two sums, and showDiamonds()
 * or showMoney() writes them.
 */
#include "recharge/VipStrip.h"

#include <algorithm>

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/TextUtil.h"
#include "engine/ProgressBar.h"
#include "player/UserInfoModel.h"
#include "recharge/RechargeModel.h"
#include "vip/VipModel.h"

namespace recharge {

namespace {
struct Wording {
  TextId toReach, another, atTop, soFar;
};
constexpr Wording kInDiamonds{27003_text, 27004_text, 27005_text, 27006_text},
    kInMoney{39008_text, 39009_text, 39010_text, 39011_text};
constexpr char kGap[] = "     ";
}  // namespace

void VipStrip::onEnter() {
  listen(EventUtil::USER_RECHARGE_DATA_UPDATE, [this] { refresh(); });
  refresh();
}

void VipStrip::refresh() {
  const auto& levels = model<vip::VipModel>().list;
  // Without levels there is no record to aim at, and levels.back() would be undefined.
  if (levels.empty()) return;
  const auto& he = player::commander();
  // Levels count from 1 and records from 0, so the current level is also the index of the next
  // one: at VIP 3, levels[3] describes level 4. A negative level must be raised to 0 before it
  // becomes unsigned, or it would pass for the top.
  const size_t level = std::max<int64_t>(he.vipLevel, 0);
  const bool isAtTop = level >= levels.size(), countsDiamonds = dru.language == "cn";
  const vip::VipLevelRecord& next = isAtTop ? levels.back() : levels[level];
  const double done = countsDiamonds ? he.payment_diamond_added() : he.amount();
  const double goal = countsDiamonds ? next.diamond : RechargeModel::inStoreMoney(next.price);

  const Wording& words = countsDiamonds ? kInDiamonds : kInMoney;
  InjectView<Label>("next_vip")
      .setText(isAtTop ? text(words.atTop) : fillIn("%s%d %s", text(words.toReach), level + 1, text(words.another)));
  // 30 of 120 fill a quarter of the bar.
  InjectView<ProgressBar>("rechargeBar").setPercent(isAtTop ? 100 : std::clamp(done / goal * 100, 0., 100.));
  countsDiamonds ? showDiamonds(done, goal) : showMoney(done, goal);
  // At the top the goal is the last level's, so the difference may be zero or negative; it is
  // written but hidden.
  need.setVisible(!isAtTop);
  diamond.setVisible(!isAtTop && countsDiamonds);
}

void VipStrip::showDiamonds(double bought, double goal) {
  need.setText(numberText(goal - bought));
  // The icon follows the number, so the text has to be set before its width is read.
  diamond.setPosition({need.position().x + need.size().width + 4, need.position().y});
  progress.setText(text(kInDiamonds.soFar) + kGap + numberText(bought) + "/" + numberText(goal));
}

void VipStrip::showMoney(double paid, double goal) {
  if (RechargeModel::hasStoreCurrency())
    RechargeModel::updateRechargeData(need, goal - paid, MoneyPlace::VipPrivilegeView);
  else
    need.setText(fillIn("%s%.2f", RechargeModel::getHwprice_currency_code(), goal - paid));
  // The factor is applied here as updateRechargeData() does it for `need`, so both texts count in
  // the same currency.
  const auto money = [](double amount) {
    return RechargeModel::getHwprice_currency_code() + numberText(amount * RechargeModel::getHwprice_amount());
  };
  progress.setText(text(kInMoney.soFar) + kGap + money(paid) + "/" + money(goal));
}

}  // namespace recharge
