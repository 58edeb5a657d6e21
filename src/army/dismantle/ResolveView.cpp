/*
 * Draws the dismantling screen, its rows and the preview, which all read the one `ResolveModel`
 * and keep no selection of their own. A tap on a row changes the model first and then redraws the
 * tick and the counter. The preview gets the sending of the request as a function, and hands it in
 * turn a function that closes the preview. Once the answer is there, the screen is listed anew,
 * the preview closes and the awards are shown.
 */
#include "dismantle/ResolveView.h"

#include "award/AwardCommand.h"
#include "core/ColorMapUtil.h"
#include "core/TextUtil.h"
#include "dismantle/ResolveService.h"
#include "rules/AwardType.h"
#include "tank/Marks.h"
#include "tank/TankTip.h"
#include "ui/DialogStyle.h"
#include "ui/HelpDialog.h"
#include "ui/ViewStyle1.h"

namespace dismantle {
using namespace award;

namespace {
// The texts that differ between the tabs; `rules` is the number that the help dialog is opened
// with.
struct TabWords {
  TextId chooseFirst, allChosen, chosen;
  int rules;
};
constexpr TabWords kOfTanks{28001_text, 28003_text, 28005_text, 8}, kOfGear{28002_text, 28004_text, 28006_text, 9};

ResolveModel& offer() { return model<ResolveModel>(); }
// Looks at the model's tab at each call, so hints and help follow a change of tab without further
// steps.
const TabWords& words() { return offer().tab() == Tab::Tanks ? kOfTanks : kOfGear; }
}  // namespace

// --- A row

TankItem::TankItem(std::function<void()> onSelected) : BaseView("view/resolve/TankItem") {
  gearIcon.node().setPosition({124, 75});
  // The model must change before `showTick` and `onSelected`, which read the selection back.
  // `candidate_` is read at the moment of the tap, so a row that has been filled again acts on
  // what it shows now.
  const auto select = [this, onSelected] {
    offer().select(candidate_);
    showTick();
    onSelected();
  };
  OnClickForBuilding("Btn_select", select, {.audioType = SoundType::BTN_CLOSE, .afterDrag = false});
}

void TankItem::setData(const Candidate& candidate) {
  candidate_ = candidate;
  const auto& [tank, gear] = candidate;
  tankItem.node().setVisible(bool(tank));
  gearIcon.node().setVisible(bool(gear));
  tank ? showTank(tank) : showGear(*gear);

  level.setText(fillIn("Lv.%d", candidate.level()));
  for (Label* label : {&name, &level}) label->setColor(ColorMapUtil::qualityMapColor(candidate.quality()));
  // Gear is given 0 stars and 0 refits, so that a row that showed a tank before doesn't keep the
  // tank's marks.
  tank::showStars(*this, tank ? tank->star() : 0);
  tank::showRefits(*this, tank ? tank->reform_stage() : 0);
  showTick();
}

void TankItem::showTank(const tank::TankPtr& tank) {
  name.setText(tank->name() + (tank->advance_level > 0 ? fillIn("   +%d", tank->advance_level()) : ""));
  // The callback holds its own pointer to the tank, since it runs long after this call.
  tankItem.update(
      *tank,
      {.callback = [tank] { showDialog<tank::TankTip2>(*tank); }, .scale = 1, .namePos = tank::TankItem::kNameInside});
}

void TankItem::showGear(const equip::EquipEntity& gear) {
  // The icon takes item data, so the gear is described as an award. That needs `equip_id`; the
  // unique id of the single piece wouldn't do.
  const ItemData item = getItemData(Value::record({{"type", AwardType::EQUIP}, {"id", gear.equip_id()}}));
  name.setText(item.name);
  gearIcon.setData(item);
  gearIcon.showTitle(false);
}

void TankItem::showTick() { InjectView("Select").setVisible(offer().testSelect(candidate_)); }

// --- The preview

RewardDialog::RewardDialog(Resolve resolve) : BaseDialog("view/resolve/RewardDialog") {
  addView<DialogStyle5>({.size = {494, 340}});
  isCanceledOnTouchOutside = true;
  OnClose("Btn_cancel");
  // The player can close the dialog while the request is under way. `shown` then no longer holds
  // the node, and `dismiss` isn't called on a dialog that is gone.
  const auto close = [this, shown = Ref<>(node())] {
    if (shown) dismiss();
  };
  OnClick("Btn_verify", [=] { resolve(close); }, {.audioType = SoundType::SALE, .isScale = false});

  const auto makeCell = [this] {
    Own<Node> cell = make<Node>();
    addViewTo<ItemIcon>(*cell).node().setPosition({60, 114});
    return cell;
  };
  const auto fill = [this](Node& cell, int index) {
    ItemData item = getItemData(awards_[index]);
    item.bgScale = 0.9f;
    item.size = {118, 50};
    // `makeCell` adds the icon as the cell's only child, so the first child is the icon.
    ItemIcon& icon = viewOf<ItemIcon>(*cell.children().front());
    icon.setData(item);
    // Lets touches on an icon reach the table too, so that the list can be dragged by its icons.
    icon.fatherSprite.setSwallowsTouches(false);
  };
  // `count` and `fill` read `awards_` when they are called. `refresh` therefore only has to
  // replace the awards and reload, but needs the table to be set up first.
  list.show({.count = [this] { return int(awards_.size()); }, .size = {120, 180}, .make = makeCell, .fill = fill});
  refresh();
}

void RewardDialog::refresh() {
  awards_ = offer().getRewardData();
  list.reload();
  if (!offer().selectedCount()) dismiss();  // nothing is selected any more once the selection has been dismantled
}

// --- The screen

ResolveView::ResolveView() : BaseView("view/resolve/ResolveView") {
  addView<ViewStyle1>({.titleUrl = "Resources/common/title/fenjie.png", .onExit = [this] { dismiss(); }});
  OnClick(
      "Btn_tank", [this] { switchTo(Tab::Tanks); }, kFirmTap);
  OnClick(
      "Btn_equip", [this] { switchTo(Tab::Gear); }, kFirmTap);
  OnClick(
      "Btn_all", [this] { selectAll(); }, kFirmTap);
  OnClick(
      "Btn_verify", [this] { preview(); }, kFirmTap);
  OnClick(
      "helpBtn", [] { showDialog<HelpDialog>(words().rules); }, kFirmTap);
  switchTo(Tab::Tanks);
}

// The model switches first, because the table's callbacks and the counter read its list. The
// button of the open tab is the one that isn't bright.
void ResolveView::switchTo(Tab tab) {
  offer().switchTo(tab);
  InjectView<Button>("Btn_tank").setBright(tab != Tab::Tanks);
  InjectView<Button>("Btn_equip").setBright(tab != Tab::Gear);
  list.show({.count = [] { return int(offer().getList().size()); },
             .size = {1040, 150},
             .make = [this] { return create<TankItem>([this] { showCounter(); }); },
             .fill = [](Node& row, int index) { viewOf<TankItem>(row).setData(offer().getList()[index]); }});
  showCounter();
}

// The model is updated before the table reloads; otherwise rows would be filled from a list that
// still has dismantled pieces.
void ResolveView::refresh() {
  offer().update();
  list.reload();
  showCounter();
}

void ResolveView::showCounter() {
  InjectView<Label>("info").setText(text(words().chosen));
  InjectView<Label>("Num").setText(fillIn("%d / %d", offer().selectedCount(), offer().getList().size()));
  InjectView("nothing").setVisible(offer().getList().empty());
}

void ResolveView::selectAll() {
  offer().selectAll();
  refresh();
  // Stays silent if nothing is selected, as when all that is on offer is above blue and none of it
  // was ticked by hand.
  if (offer().selectedCount()) hint(text(words().allChosen));
}

void ResolveView::preview() {
  // An empty selection ends here, since the preview would dismiss itself in its own constructor.
  if (!offer().selectedCount()) return hint(text(words().chooseFirst));
  showDialog<RewardDialog>(std::bind_front(&ResolveView::resolve, this));
}

void ResolveView::resolve(std::function<void()> closePreview) {
  // The preview is closed from within the answer, and the awards come last, so that they don't
  // appear while it is still open.
  ResolveService::resolve({life(), [this, closePreview](const Value& reply) {
                             refresh();
                             closePreview();
                             AwardCommand::show(reply["award"]);
                           }});
}

}  // namespace dismantle
