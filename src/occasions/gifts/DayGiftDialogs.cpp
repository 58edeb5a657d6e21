/*
 * Lists daily gifts for three events and lets the player claim them. showDays() ties a dialog's
 * table to the DayGiftsModel list stored under the event's module name. Rows keep no gift of their
 * own: they look it up by index whenever they render or are tapped. A claim goes out with the
 * gift's day, and its answer reloads the table. The login dialog also handles a final prize, which
 * has its own status and request.
 */
#include "gifts/DayGiftDialogs.h"

#include "award/ClaimButton.h"
#include "core/MainCommand.h"
#include "engine/Digits.h"
#include "engine/Label.h"
#include "events/ClaimRow.h"
#include "events/OperatingActivities.h"
#include "gifts/GiftsModel.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"

namespace gifts {
using namespace events;

namespace {
constexpr Size kLoginRow{500, 155}, kServerRow{635, 147}, kSpringRow{485, 148};
constexpr float kAwardsInRow = 3, kAwardWidth = 122;  // how many awards fill a row, and how wide each of them is
constexpr int kVipLevel = 5;                          // the VIP level that the layout's text names

// A row for one day's gift. All three events claim it in the same way, but differ in what the row shows beside the
// button.
class DayRow : public ClaimRow {
 public:
  using Claim = std::function<void(int64_t day)>;

 protected:
  DayRow(std::string_view layout, const Nodes& nodes, const char* name, Claim claim)
      : ClaimRow(layout, nodes), name_(name), claim_(std::move(claim)) {}
  virtual void showGift(const DayGift& gift) = 0;

 private:
  const DayGift& giftAt(int index) const { return model<DayGiftsModel>().daysOf(name_).at(index); }
  void render(int index) final {
    const DayGift& gift = giftAt(index);
    showGift(gift);
    showStatus(gift.status, Caption::kClaim);
    button.setOffered(gift.status == RewardStatus::Claimable);
  }
  // The index is a place in the sorted list, not a day. With day 1 claimed and day 2 claimable,
  // the spring event's index 0 is day 2, so the day must be read from the gift.
  void tapped(int index) final { claim_(giftAt(index).day); }

  // Kept as a bare pointer, so the text has to outlive the row; the dialogs pass ModuleType
  // constants.
  const char* const name_;
  const Claim claim_;
};

struct LoginGiftCell : DayRow {
  LoginGiftCell(const char* name, Claim claim)
      : DayRow("view/operatingActivities/loginGift/LoginGiftCell", {"toReceiveBtn"}, name, std::move(claim)) {}
  void showGift(const DayGift& gift) override {
    InjectView<Digits>("day").setText(std::to_string(gift.day));
    showAwards(gift.award, true);
  }
};

struct ServerGiftCell : DayRow {
  ServerGiftCell(const char* name, Claim claim)
      : DayRow("view/operatingActivities/openServerGift/ServerGiftCell", {"toReceiveBtn"}, name, std::move(claim)) {}
  void showGift(const DayGift& gift) override {
    InjectView<Digits>("day").setText(std::to_string(gift.day));
    // Centres a short row: with 2 awards one is missing, which shifts the group by 1 * 122 / 2 =
    // 61. Three or more awards give 0 and no shift.
    const float missing = std::max(0.f, kAwardsInRow - float(gift.award.size()));
    InjectView("awards").setPosition({missing * kAwardWidth / 2, 0});
    showAwards(gift.award, true);
  }
};

struct GiftCell : DayRow {
  GiftCell(const char* name, Claim claim)
      : DayRow("spring_gift/ui/GiftCell", {.button = "btn", .stamp = "has_icon"}, name, std::move(claim)) {}
  void showGift(const DayGift& gift) override {
    InjectView<Label>("title").setText(gift.title);
    showAwards(gift.award);
  }
};

// Fills the dialog's table `list`.
template <class Row>
void showDays(BaseDialog& dialog, const char* name, Size size) {
  TableView& list = dialog.InjectView<TableView>("list");
  // reload() draws from the model, so the claim has to be entered there before this runs.
  const auto claimed = [&list](const Value&) { list.reload(); };
  const auto claim = [&dialog, name, claimed](int64_t day) {
    OperatingActivitiesService::getCommonGiftAward(name, {.id = day}, {dialog.life(), claimed});
  };
  showClaimRows<Row>(
      list, size, [name] { return int(model<DayGiftsModel>().daysOf(name).size()); }, name, claim);
}
}  // namespace

LoginGiftDialog::LoginGiftDialog() : GiftDialog("view/operatingActivities/loginGift/LoginGiftDialog") {
  addFrame<DialogStyle1>({910, 572}, "Resources/common/title/login_gift.png", kPicture);
  showDays<LoginGiftCell>(*this, ModuleType::LOGIN_GIFT, kLoginRow);
  // refresh() relies on getSevenDayAward() having already marked the prize as claimed in the
  // event's record.
  OnClick("btn", [this] { getSevenDayAward({life(), [this](const Value&) { refresh(); }}); });
  // The click handler runs after the constructor has ended, so it copies the door and the data
  // instead of referring to them.
  const auto addShortcut = [this](const char* node, const char* door, const Value& extendData = {}) {
    OnClick(node, [=, this] {
      dismiss();
      MainCommand::viewRedirectByModuleType(door, extendData);
    });
  };
  addShortcut("extCardBtn", ModuleType::EXTRACTION_CARD);
  addShortcut("rechargeBtn", ModuleType::VIP, Value::record({{"index", kVipLevel}}));
  addShortcut("tankFactoryBtn", ModuleType::TANK_SHOP);
  refresh();
}

// The status is read anew each time, so the same steps serve the opening of the dialog and the
// claim.
void LoginGiftDialog::refresh() {
  const RewardStatus status = finalPrizeStatus();
  const bool isClaimable = status == RewardStatus::Claimable;
  Button& button = InjectView<Button>("btn");
  award::showClaim(status, button, InjectView("re_icon"));
  button.setEnabled(isClaimable);
  InjectView<Sprite>("btn_txt").setPicture(isClaimable ? "Resources/common/txt/lijilingqu.png"
                                                       : "Resources/common/txt/weidacheng2.png");
}

ServerGiftDialog::ServerGiftDialog() : GiftDialog("view/operatingActivities/openServerGift/ServerGiftDialog") {
  addFrame<DialogStyle2>({696, 604}, "Resources/common/title/open_server_gift.png", kPicture).headBg.setVisible(false);
  showDays<ServerGiftCell>(*this, ModuleType::OPEN_SERVER_GIFT_BAG, kServerRow);
}

SpringGDialog::SpringGDialog() : BaseDialog("spring_gift/ui/SpringGDialog") {
  // This dialog adds no frame that could supply a close button, so it uses the one in its layout.
  OnClose("close_btn", {}, {.audioType = SoundType::BTN_CLOSE});
  showDays<GiftCell>(*this, ModuleType::SPR_GIT, kSpringRow);
}

}  // namespace gifts
