/*
 * Draws the sign-in sheet, five days to a row, with a button for signing in and one for the extra
 * award. The constructor sets up the fixed parts and the grid, and `refresh` then redraws whatever
 * depends on the shared `SignModel`. Each claim goes through `SignService` with `showingAward` as
 * its answer, which shows the award and refreshes. That refresh relies on the service having put
 * the reply into the model by then.
 */
#include "task/SignDialog.h"

#include "award/AwardCommand.h"
#include "award/AwardView.h"
#include "award/ClaimButton.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "engine/Button.h"
#include "task/SignModel.h"
#include "ui/HelpDialog.h"

namespace task {
using namespace award;

namespace {
constexpr TextId kSignedSoFar = 123003_text, kExtraFor = 123004_text, kRulesTitle = 123005_text, kRules = 123006_text,
                 kDouble = 123007_text, kDoubleForVip = 123008_text;
// The row's layout must have the anchors Node_1 to Node_5, because `showRow` looks them up by this
// count.
constexpr int kInRow = 5;
constexpr float kRowHeight = 106, kExtraWidth = 84, kHalfIcon = 0.46f, kHalfWay = 25;

Own<Node> iconOf(const Value& award, float scale, std::function<void()> callback = {}) {
  ItemData item = getItemData(award);
  item.bgScale = scale;
  item.fontSize *= scale;
  // Days other than today's come with an empty callback and keep whatever `getItemData` has set.
  if (callback) item.callback = std::move(callback);
  Own<Node> icon = createAwardView(item);
  viewOf<AwardView>(*icon).showTitle(false);
  return icon;
}

struct ItemNodeView : BaseView {
  ItemNodeView(int64_t number, std::function<void()> signIn) : BaseView("view/signIn/ItemNodeView") {
    const auto& sheet = model<SignModel>();
    const Value& row = config("sign_award")[number];
    // With a count of 7 and no sign-in yet today, days 1 to 7 are past and day 8 is today's. After
    // signing in the count is 8, and day 9 is not marked as long as `isSignedToday` holds.
    const bool isPast = number <= sheet.count, isToday = number == sheet.count + 1 && !sheet.isSignedToday;
    const auto signsToday = isToday ? signIn : nullptr;
    const Value &award = row["single_award"][0], &second = row["double_award"][0];
    Node& icons = InjectView("daoju");
    // A second award that is missing or the same as the first gives one large icon in the middle.
    // Otherwise two smaller ones stand 25 to either side.
    if (second == award || !second.exists()) {
      icons.add(iconOf(award, 0.7f, signsToday));
    } else {
      icons.add(iconOf(award, kHalfIcon, signsToday)).setPosition({-kHalfWay, 0});
      icons.add(iconOf(second, kHalfIcon, signsToday)).setPosition({kHalfWay, 0});
    }
    if (isPast) icons.setTint({120, 120, 120});
    InjectView("isGou").setVisible(isPast);
    InjectView("daojuBox").setVisible(isToday);
    const int64_t vip = row["vip_level"].whole();
    InjectView<Label>("double").setText(vip ? text(kDoubleForVip, vip) : text(kDouble));
  }
};

void showRules() { showDialog<HelpDialog>(Value::record({{"title", text(kRulesTitle)}, {"content", text(kRules)}})); }
}  // namespace

SignDialog::SignDialog() : BaseDialog("view/signIn/MainView") {
  OnClose("close");
  OnClick("Button_2", showRules);
  OnClick("signBtn", [this] { SignService::sign(showingAward()); });
  OnClick("extraBtn", [this] { SignService::getExtra(showingAward()); });

  InjectView<Label>("extraTitle").setText(text(kExtraFor, SignModel::extra()["sum"]));
  for (int place = 0; const Value& award : SignModel::extra()["single_award"].items())
    InjectView("extraAwards").add(iconOf(award, 0.66f)).setPosition({kExtraWidth * place++, 0});

  // The division rounds up, so a last row that is not full still counts: 31 days give 35 / 5 = 7
  // rows, 30 days give 34 / 5 = 6.
  grid.show({.count = [] { return int(model<SignModel>().days + kInRow - 1) / kInRow; },
             .size = {540, kRowHeight},
             .make = [] { return create<BaseView>("view/signIn/ItemView"); },
             .fill = [this](Node& row, int index) { showRow(viewOf<BaseView>(row), index); }});
  // The count is also the index, from zero, of the next day to sign. With 12 the next is day 13 in
  // row 2, and the grid scrolls to row 1, so that one earlier row stays in view. `max` keeps the
  // offset from going below zero.
  const int64_t todaysRow = model<SignModel>().count / kInRow;
  grid.scrollTo({0, kRowHeight * std::max<int64_t>(todaysRow - 1, 0)});
  refresh();
}

void SignDialog::refresh() {
  const auto& sheet = model<SignModel>();
  InjectView<Label>("Text_1").setText(text(kSignedSoFar, sheet.count));
  InjectView<Button>("signBtn").setBright(!sheet.isSignedToday);
  award::showClaim(rewardStatus(sheet.isExtraWaiting(), sheet.isExtraClaimed), InjectView<Button>("extraBtn"),
                   InjectView("extraClaimed"));
  grid.reload();
}

void SignDialog::showRow(BaseView& row, int index) {
  for (int place = 1; place <= kInRow; ++place) {
    // A row can be filled again after a reload, so the old day has to go first.
    Node& anchor = row.InjectView(fillIn("Node_%d", place));
    anchor.removeChildren();
    // In a month of 31 days, row 6 shows day 31 at its first anchor and leaves the other four
    // empty.
    if (const int number = index * kInRow + place; number <= model<SignModel>().days)
      anchor.add(create<ItemNodeView>(number, [this] { SignService::sign(showingAward()); }));
  }
}

Answer SignDialog::showingAward() {
  return {life(), [this](const Value& reply) {
            AwardCommand::show(reply["award"]);
            refresh();
          }};
}

}  // namespace task
