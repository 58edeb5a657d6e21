/*
 * Shows the rows of MilitaryModel in a list per tab and turns taps on their buttons into claims,
 * purchases or jumps to other screens. The tab's index picks a kind, the kind picks the rows, and
 * a cell renders its row as texts, a status and a caption. A tap goes through the cell's tapped()
 * to act(), and the answer to a claim or purchase ends in refresh(). That rereads the model, since
 * neither the dialog nor its cells keep rows of their own, and skips tabs whose list does not
 * exist yet.
 */
#include "rebate/MilitaryDialog.h"

#include "core/ColorMapUtil.h"
#include "core/MainCommand.h"
#include "events/ClaimRow.h"
#include "functions/FunctionOpen.h"
#include "rebate/ShopDialog.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Trade.h"

namespace rebate {
using namespace events;
using namespace reddot;
using namespace MilitarySupply;

namespace {
constexpr TextId kLoginTab = 90104_text, kRechargeTab = 90111_text, kTaskTab = 90112_text, kDiscountTab = 90113_text;
constexpr TextId kLogInOn = 55001_text, kDays = 90105_text, kRecharge = 90106_text, kDiamonds = 90107_text;
constexpr Size kTab{160, 70}, kList{880, 430}, kTaskRow{880, 180};
constexpr int kBeige = 10;
constexpr Kind kClaimed[] = {Logins, Recharge, Task};  // the kinds of rows that the player claims; he buys the others

// Tabs count from 0 and kinds from 1, so the button of a kind is at kind - 1. The titles given to
// the tab host must therefore stand in the order of kKinds.
Kind kindOf(int tab) { return kKinds[tab]; }

class MilitaryCell : public ClaimRow {
 public:
  MilitaryCell(Kind kind, std::function<void(const MilitarySupplyRow&)> act)
      : ClaimRow("military_supply/ui/MilitaryCell", {"btn", "btn_txt", "get_icon", "bg"}),
        kind_(kind),
        act_(std::move(act)) {}

 private:
  void render(int index) override {
    const MilitarySupplyRow& row = model<MilitaryModel>().rows(kind_).at(index);
    const bool isPack = kind_ == Discount;
    const std::string target = std::to_string(row.target());
    title.setText(titleOf(row));
    diamonds.setText(kind_ == Recharge ? target + text(kDiamonds) : "");
    // Has to follow title.setText(), since the width of the new title decides where the diamonds
    // start.
    diamonds.setPosition(title.position() + Point{title.size().width, 0});
    // A row with 120 of 300 reads "120" and "/ 300". A pack has no progress and shows its bare
    // target next to the currency icon.
    progress.setText(isPack ? "" : std::to_string(row.has_num));
    figure.setText(isPack ? target : "/ " + target);
    figure.setColor(ColorMapUtil::qualityMapColor(isPack ? Value() : Value(kBeige)));
    limit.setText(isPack ? row.limitText() : "");
    currency.setVisible(isPack);
    showAwards(row.config["award"], true);

    // A pack that the player has bought is shown as sold out, not as claimed.
    const RewardStatus status = isPack && row.status == RewardStatus::Claimed ? RewardStatus::SoldOut : row.status;
    info.setVisible(status != RewardStatus::Claimed);
    showStatus(status, captionOf(row, status));
    // Read after showStatus(), so that a reused cell follows the row it shows now and not the one
    // before.
    button.setEnabled(button.bright());
  }
  void tapped(int index) override {
    if (button.bright()) act_(model<MilitaryModel>().rows(kind_).at(index));
  }

  std::string titleOf(const MilitarySupplyRow& row) const {
    if (kind_ == Logins) return fillIn("%s %d %s", text(kLogInOn), row.id(), text(kDays));
    return kind_ == Recharge ? text(kRecharge) : tableText(row.config, kind_ == Task ? "content" : "title");
  }
  // The order of the checks matters: a pack keeps its caption in every status, and only unreached
  // rows get a caption that depends on their kind. An unreached task whose mode has no screens
  // says that it is not open, because act() would have nowhere to lead.
  const char* captionOf(const MilitarySupplyRow& row, RewardStatus status) const {
    if (kind_ == Discount) return Caption::kBuy;
    if (status != RewardStatus::Unreached) return Caption::kClaim;
    if (kind_ == Logins) return Caption::kNotReached;
    return kind_ == Recharge ? Caption::kGoRecharge : row.leadsNowhere() ? Caption::kNotOpen : Caption::kGo;
  }

  const Kind kind_;
  const std::function<void(const MilitarySupplyRow&)> act_;
  Label& title = InjectView<Label>("txt_1");
  Label& diamonds = InjectView<Label>("txt_2");
  Label& progress = InjectView<Label>("num_1");
  Label& figure = InjectView<Label>("num_2");
  Label& limit = InjectView<Label>("num_3");
  Node& currency = InjectView("icon");
  Node& info = InjectView("info_node");
};
}  // namespace

MilitaryDialog::MilitaryDialog()
    : BaseDialog("military_supply/ui/MilitaryDialog"),
      tabs(addViewTo<TabHost>(InjectView("container"),
                              {.csd = "widget/TabButton3",
                               .tabs = {text(kLoginTab), text(kRechargeTab), text(kTaskTab), text(kDiscountTab)},
                               .size = kTab,
                               .onCreate = [this](int tab) { return createContent(tab); },
                               .onTabChange =
                                   [this](int tab) {
                                     taskNote.setVisible(kindOf(tab) == Task);
                                     refresh();
                                   }})) {
  OnClose("close_btn", {}, kUsualTap);
  OnClick("shop_btn", [] { showDialog<ShopDialog>(); });
}

void MilitaryDialog::onEnter() {
  // The marks are attached before refresh() emits their first signals. The tab with the packs gets
  // none, since there Claimable merely means that something is for sale.
  for (const Kind kind : kClaimed)
    RedDotCommand::addSignal(RedDotType::MILI_TAB(kind), tabs.tab.btns[kind - 1]->node());
  refresh();
}

void MilitaryDialog::refresh() {
  const auto& supply = model<MilitaryModel>();
  timeLeft_.runUntil(supply.endTime);
  for (const Kind kind : kClaimed)
    RedDotCommand::emitSignal(RedDotType::MILI_TAB(kind), mark(supply.hasClaimable(kind)));
  for (const Ref<>& list : tabs.views)
    if (list) static_cast<TableView&>(*list).reload();
}

Own<Node> MilitaryDialog::createContent(int tab) {
  const Kind kind = kindOf(tab);
  taskNote.setVisible(kind == Task);
  auto list = make<TableView>(kList);
  list->name = tableOf(kind);
  list->setAnchor({0, 1});
  showClaimRows<MilitaryCell>(
      *list, kTaskRow, [kind] { return int(model<MilitaryModel>().rows(kind).size()); }, kind,
      [this](const MilitarySupplyRow& row) { act(row); });
  return list;
}

// Takes a copy, because the cell passes a reference into the model's rows, which can be updated or
// rebuilt while the claim is under way. The first branch also buys packs, for which Claimable
// means that they are for sale. A task that is not claimable leads to its own screen, and the
// dialog closes only in the callback of that jump; for the remaining rows it closes first and then
// gives way to recharging.
void MilitaryDialog::act(MilitarySupplyRow row) {
  if (row.status == RewardStatus::Claimable)
    return MilitaryModel::doMilitaryAction(row, {life(), [this](const Value&) { refresh(); }});
  if (row.kind == Task)
    return functions::ModuleUtil::viewRedirectByViewId(row.config["view_id"].whole(),
                                                       guarded(life(), [this] { dismiss(); }));
  dismiss();
  MainCommand::viewRedirectByModuleType(ModuleType::RECHARGE);
}

}  // namespace rebate
