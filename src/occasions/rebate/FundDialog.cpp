/*
 * Shows the growth fund's levels as a list of claimable rows, with an offer to buy the fund above
 * what is already owned. FundModel holds the rows and the purchase flag, and both the rows and the
 * dialog read them from there. A tap on a row goes through ItemView to onReward, which answers
 * with a hint or sends a claim. Purchases and claims both come back to refresh, which reloads the
 * list.
 */
#include "rebate/FundDialog.h"

#include "core/MainCommand.h"
#include "events/ClaimRow.h"
#include "events/OperatingActivities.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"

namespace rebate {
using namespace events;

namespace {
constexpr TextId kClaimedAlready = 63005_text, kLevelTooLow = 63006_text, kBuyFirst = 63007_text, kBought = 63008_text,
                 kNeedsVip = 63009_text;
constexpr char kNotBought[] = "Resources/common/txt/not_bought.png";
constexpr int64_t kVipLevel = 2;
constexpr Size kLevelRow{600, 106};
const TapOptions kTap{.audioType = SoundType::BTN_CLOSE, .isScale = false, .afterDrag = false};

class ItemView : public ClaimRow {
 public:
  explicit ItemView(std::function<void(const UpFundEntity&)> onReward)
      : ClaimRow("view/operatingActivities/growthFund/ItemView", {"Btn_get", "TitleBtn", "hasGot"}, kTap),
        onReward_(std::move(onReward)) {}

 private:
  // The checks run from the strongest state down: claimed, then claimable, which needs both the
  // purchase and the level, then out of reach. A row whose level is reached but whose fund isn't
  // bought shows the not-bought picture, to tell it from a row whose level is still too high.
  void render(int index) override {
    const auto& fund = model<FundModel>();
    const UpFundEntity& row = fund.fundList.at(index);
    level.setPicture("Resources/growthFund/" + row.title_icon + ".png");
    showAwards(Value::list({Value::record({{"type", AwardType::DIAMOND}, {"id", 0}, {"num", row.diamond}})}));
    if (row.isClaimed) return showStatus(RewardStatus::Claimed, Caption::kClaim);
    if (fund.is_have_buy && row.levelEnough()) return showStatus(RewardStatus::Claimable, Caption::kClaim);
    showStatus(RewardStatus::Unreached, row.levelEnough() ? kNotBought : Caption::kNotReached);
    button.setBright(false);
  }
  void tapped(int index) override { onReward_(model<FundModel>().fundList.at(index)); }

  const std::function<void(const UpFundEntity&)> onReward_;
  Sprite& level = InjectView<Sprite>("Level");
};
}  // namespace

FundDialog::FundDialog() : BaseDialog("view/operatingActivities/growthFund/MainDialog") {
  isCanceledOnTouchOutside = true;
  OnClose("Close", {}, kTap);
  OnClick(
      "Btn_buy", [this] { buy(); }, kTap);
  showClaimRows<ItemView>(
      list, kLevelRow, [] { return int(model<FundModel>().fundList.size()); },
      [this](const UpFundEntity& row) { onReward(row); });
  refresh();
}

void FundDialog::refresh() {
  // The buy button and the text beside it belong to the offer, so both go once the fund is bought.
  for (const char* offer : {"Btn_buy", "timeTxt"}) InjectView(offer).setVisible(!model<FundModel>().is_have_buy);
  list.reload();
}

// Buying needs VIP level 2. A player at level 1 gets a hint and is taken to the recharge screen,
// and no purchase is sent.
void FundDialog::buy() {
  if (player::commander().vipLevel < kVipLevel) {
    dismiss();
    hint(text(kNeedsVip));
    return MainCommand::viewRedirectByModuleType(ModuleType::RECHARGE);
  }
  FundModel::buyFund({life(), [this](const Value&) {
                        refresh();
                        hint(text(kBought));
                      }});
}

// Each condition that render shows is checked again here, with a hint of its own for a refusal.
// The purchase is checked before the level, so a player without the fund is told to buy it even if
// his level is too low as well.
void FundDialog::onReward(const UpFundEntity& row) {
  if (row.isClaimed) return hint(text(kClaimedAlready));
  if (!model<FundModel>().is_have_buy) return hint(text(kBuyFirst));
  if (!row.levelEnough()) return hint(text(kLevelTooLow));
  // The entry is made on the first claim of that level. References into a std::map stay valid when
  // other levels are added, so several claims can be under way at once.
  Pending& claiming = claiming_[row.level];
  if (claiming) return;
  OperatingActivitiesService::getCommonGiftAward(ModuleType::UP_FUND, {.id = row.level, .isShowLoading = false},
                                                 claiming.until({life(), [this](const Value&) { refresh(); }}));
}

}  // namespace rebate
