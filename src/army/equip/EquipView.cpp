/*
 * Runs the gear screen: a list of pieces, with details and buttons for the selected one. The rows
 * come from gear_, and selectEquipIdx_ points into it, so showGear replaces both before it reloads
 * the list. refresh keeps the rows where they are, while showMoved takes over the model's own
 * order after a piece was put on or taken off. A press on the strengthen button goes to hold_,
 * which calls strengthen; the reply goes back to hold_.answered and on to showStrengthened.
 * Tapping another row, loading, unloading and leaving the screen release hold_ first.
 */
#include "equip/EquipView.h"

#include <algorithm>
#include <map>

#include "core/DRUPlaySound.h"
#include "core/Dru.h"
#include "core/GuideGate.h"
#include "engine/Stage.h"
#include "equip/EquipInfoCell.h"
#include "equip/EquipService.h"
#include "equip/Gains.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "ui/Alert.h"
#include "ui/ViewStyle1.h"

namespace equip {
namespace {
constexpr TextId kAskUnload = 9003_text, kNotice = 9004_text, kCancel = 9005_text, kConfirm = 9006_text,
                 kAskMove = 9007_text, kAtCap = 9009_text;
constexpr Point kLeft{136, 42}, kMiddle{254, 42}, kRight{372, 42};  // places of the buttons
constexpr Size kRow{510, 158};
}  // namespace

// gear_ must hold a piece before onEnter, because refresh looks up selected(), which is gear_[0]
// at first. For a slot without gear, open in install.cpp shows a hint instead of this screen.
EquipView::EquipView(int slot, int64_t selectTankUid)
    : BaseView("view/equip/EquipView"),
      slot_(slot),
      tankUid_(selectTankUid),
      gear_(model<EquipModel>().listOf(slot, selectTankUid)),
      hold_(Stage::current().clock, [this](const EquipPtr& gear) { return strengthen(gear); }),
      exitBtn_(
          addView<ViewStyle1>({.titleUrl = "Resources/common/title/equip_title.png", .onExit = [this] { dismiss(); }})
              .exitBtn) {
  // The callbacks read gear_ and selectEquipIdx_ at the time they are called, so a change to
  // either needs no new list.show, just a reload.
  list.show({.count = [this] { return int(gear_.size()); },
             .size = kRow,
             .make = [this] { return create<EquipInfoCell>(tankUid_); },
             .fill =
                 [this](Node& row, int index) {
                   viewOf<EquipInfoCell>(row).render(gear_[index]);
                   viewOf<EquipInfoCell>(row).setSelected(index == selectEquipIdx_);
                   // A piece counts as seen once its row is filled, even if the player doesn't
                   // select it.
                   seen_.insert(gear_[index]);
                 },
             .tap = [this](int index) { select(index); }});
  OnClick(equipBtn, [this] { loadOrUnload(); }, {.isScale = false});
  // The press begins in beganFunc, so the click that ends it has nothing to do but stop the
  // repetition. A cancelled touch must stop it too, or the piece would go on being strengthened
  // with no finger down.
  const auto release = [this] { hold_.release(); };
  OnClick(strengthBtn, release,
          {.isScale = false, .beganFunc = [this] { hold_.press(selected()); }, .canceledFunc = release});
}

void EquipView::onEnter() {
  auto& targets = guideGate().targets;
  targets["wear"] = equipBtn;
  targets["strengthen"] = strengthBtn;
  targets["leave the gear"] = exitBtn_;
  refresh();
}

// Gear that the player has seen here loses its mark as new when he leaves.
void EquipView::onExit() {
  hold_.release();
  // The marks go before the signal, because the rule for M_EQUIP, markOfGear in install.cpp, reads
  // isNew.
  for (const EquipPtr& gear : seen_) gear->isNew = false;
  reddot::RedDotCommand::emitSignal(reddot::RedDotType::M_EQUIP);
}

// --- What is shown

// Shows the gear anew, but leaves each piece in its row even if the order has changed: the player may be strengthening
// one.
void EquipView::refresh() {
  const auto nameOf = [](const EquipPtr& gear) { return std::pair(gear->unique_id(), gear->equip_id()); };
  std::map<std::pair<int64_t, int64_t>, size_t> rows;
  // The map's size before each insertion serves as the row number, starting at 0.
  for (const EquipPtr& gear : gear_) rows.emplace(nameOf(gear), rows.size());
  auto gear = model<EquipModel>().listOf(slot_, tankUid_);
  // Pieces that weren't in the list go to its end, in the model's order. If the rows were A, B, C
  // and the model now gives C, A, D, B, the result is A, B, C, D.
  std::ranges::stable_sort(gear, {}, [&](const EquipPtr& one) {
    const auto row = rows.find(nameOf(one));
    return row == rows.end() ? rows.size() : row->second;
  });
  // Looks for the selected piece by its ids, not its pointer, so it is found even if the model has
  // made a new object for it. If it is gone, the first row is selected.
  const auto place = std::ranges::find(gear, nameOf(selected()), nameOf);
  showGear(gear, place == gear.end() ? 0 : int(place - gear.begin()));
}

// With an empty list it returns before gear_ is replaced, so selected() still has a piece to refer
// to while the screen closes.
void EquipView::showGear(const std::vector<EquipPtr>& gear, int selectedRow) {
  if (gear.empty()) return dismiss();  // this screen needs a piece to show, and doesn't open without gear either
  gear_ = gear;
  selectEquipIdx_ = selectedRow;
  list.reload();
  showSelected();
}

void EquipView::select(int index) {
  DRUPlaySound::playEffect(SoundType::COMMON_CLICK);
  if (index == selectEquipIdx_) return;
  // A repetition still waiting would otherwise go on with the piece that was selected before.
  hold_.release();
  // A braced list is evaluated from left to right, so this visits the former row, then the new
  // one, with selectEquipIdx_ already changed. A row for which the list gives null is skipped; the
  // fill callback sets its highlight when it is built.
  for (const int changed : {std::exchange(selectEquipIdx_, index), index})
    if (Node* row = list.row(changed)) viewOf<EquipInfoCell>(*row).setSelected(changed == index);
  showSelected();
}

void EquipView::showSelected() {
  const EquipEntity& gear = *selected();
  info.update(gear);

  const bool isWorn = slot_ && gear.isWornBy(tankUid_);
  InjectView("formationTitle").setVisible(gear.isFragment());
  equipBtn.setVisible(slot_);
  equipBtn.setPosition(isWorn ? kLeft : kMiddle);
  InjectView<Sprite>("btn_txt").setPicture(isWorn ? "Resources/common/txt/xiexia.png"
                                                  : "Resources/common/txt/zhuangzai.png");
  // In a slot, a piece can be strengthened once this tank wears it, and then both buttons show,
  // left and right. From the city, where slot_ is 0, the button stands alone in the middle and is
  // hidden for fragments.
  strengthBtn.setVisible(slot_ ? isWorn : !gear.isFragment());
  strengthBtn.setPosition(isWorn ? kRight : kMiddle);
  InjectView("redDot").setVisible(gear.hasRedDot());
  if (isWorn) guideGate().done("wear");
}

// --- Loading and unloading

void EquipView::loadOrUnload() {
  hold_.release();
  // A copy of the pointer, not a reference into gear_: the question may stay open while the list
  // is replaced.
  const EquipPtr gear = selected();
  if (gear->isWornBy(tankUid_))
    ask(kAskUnload, [this, gear] { unload(*gear); });
  else if (gear->isLoad())
    ask(kAskMove, [this, gear] { load(*gear); });
  else
    load(*gear);
}

void EquipView::ask(TextId question, std::function<void()> goOn) {
  alert().show({.title = text(kNotice),
                .content = text(question),
                .size = {533, 250},
                .flags = {{text(kCancel)}, {text(kConfirm)}},
                .btnClickFunc = guarded(life(), [goOn](int button) {
                  if (button == 1) goOn();
                })});
}

void EquipView::load(const EquipEntity& gear) {
  // Types count from 1 and places from 0, so a piece of type 3 goes to place 2. The other places
  // stay zero.
  GearIds selectEquip{};
  selectEquip[gear.getType() - 1] = gear.unique_id;
  // Keeps the id by value, since the reference to the gear may not last until the reply.
  const auto loaded = [this, uniqueId = gear.unique_id()](const Value&) { showMoved(LOAD_EQUIP, uniqueId); };
  EquipService::loadEquipment(tankUid_, selectEquip, {node().visit(), loaded});
}

void EquipView::unload(const EquipEntity& gear) {
  EquipService::unload(
      gear, {node().visit(), [this, uniqueId = gear.unique_id()](const Value&) { showMoved(IMG_E_UNLOAD, uniqueId); }});
}

// Sorts the list after a piece was put on or taken off, and scrolls to that piece's new row.
void EquipView::showMoved(const char* stamp, int64_t uniqueId) {
  hold_.release();
  const auto gear = model<EquipModel>().listOf(slot_, tankUid_);
  const auto moved = std::ranges::find(gear, uniqueId, [](const EquipPtr& one) { return one->unique_id(); });
  const int row = moved == gear.end() ? 0 : int(moved - gear.begin());
  showGear(gear, row);
  // Puts the middle of the row in the middle of the list. With a list 600 high, row 5 gives 158 *
  // 5.5 - 300 = 569, while row 0 gives 79 - 300 = -221, which is clamped to 0.
  const float centred = kRow.height * (float(row) + 0.5f) - list.size().height / 2;
  list.scrollTo({0, std::clamp(centred, 0.f, list.bottomEdge().y)});
  showGains(stamp, model<EquipModel>().getAddAttribute(), kOverDetails);
}

// --- Strengthening

bool EquipView::strengthen(const EquipPtr& gear) {
  if (gear->isAtCap()) {
    hint(text(kAtCap));
    // The guide's step counts as done here too, or the guide would wait for a success that a piece
    // at its cap can't bring.
    guideGate().done("strengthen");
    return false;
  }
  const auto succeeded = [this, gear](const Value&) {
    // Told even if the screen is off the stage, because hold_ accepts no new press until its
    // request is answered. During the novice guide one press strengthens just once.
    hold_.answered(!dru.isNoviceGuide);
    if (node().isOnStage()) showStrengthened(gear);
  };
  const auto failed = [this](auto&&...) { hold_.answered(false); };
  EquipService::strengthenEquip(*gear, dru.isNoviceGuide, {life(), succeeded, failed, failed});
  return true;
}

// Shows that a piece has been strengthened. The player may have selected another piece meanwhile.
void EquipView::showStrengthened(const EquipPtr& gear) {
  auto& equips = model<EquipModel>();
  DRUPlaySound::playEffect(SoundType::EQUIP_STRENGTH);
  if (gear == selected()) info.showStrengEffert();
  // Reloads this one row, so the list neither reorders nor loses its place under the finger.
  if (const auto row = std::ranges::find(gear_, gear); row != gear_.end()) list.reload(int(row - gear_.begin()));
  showSelected();
  showGains(equips.isStrengthenCrit() ? IMG_STRENG_CRIT : IMG_STRENG_SUCCESS, equips.getAddAttribute(), kOverDetails);
  guideGate().done("strengthen");
}

}  // namespace equip
