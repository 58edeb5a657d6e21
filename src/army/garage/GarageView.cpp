/*
 * Runs the garage screen around one shared value, the position in Selection. A tap in the list
 * changes it in select, and refresh then draws the list, the tank, its gear and the dots from the
 * models; changes made elsewhere arrive as events and take the same way. The buttons that act on a
 * tank look it up at the moment of the tap, and give a hint or do nothing if there is none.
 */
#include "garage/GarageView.h"

#include "award/AwardItem.h"
#include "core/DRUPlaySound.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Effect.h"
#include "engine/Stage.h"
#include "garage/Dots.h"
#include "garage/EmbattleDialog.h"
#include "garage/GarageTankCell.h"
#include "garage/GearGate.h"
#include "garage/PreView.h"
#include "garage/Pulse.h"
#include "garage/TankSelectDialog.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/AwardType.h"
#include "rules/modules/Army.h"
#include "ui/Alert.h"
#include "ui/HelpDialog.h"
#include "ui/Hint.h"

namespace garage {
using namespace reddot;
using namespace tank;

namespace {
constexpr TextId kNoTankToEquip = 14007_text, kNoTankToTrain = 14008_text, kNoBetterGear = 14009_text,
                 kLockedPosition = 14011_text, kAdvanceOpensLater = 40049_text;
constexpr int kAdvanceLevel = 40, kRules = 1;

TankPtr selectedTank() { return model<Selection>().tank(); }
}  // namespace

GarageView::GarageView() : BaseView("view/garage/GarageView") {
  // The model is shared and would keep the position of the last visit. It is reset before the list
  // is set up, because showPosition compares each cell with it.
  model<Selection>() = {};
  OnClick("changeTankBtn", [this] { changeTank(); });
  OnClick("changeFormationBtn", [] { showDialog<EmbattleDialog>(mainFormation()); });
  for (int slot = 0; slot < kSlots; ++slot) OnClick(slotNode(slot), [this, slot] { openSlot(slot); });
  OnClick("equipmentBtn", [this] { loadBestGear(); });
  OnClick("updateTankBtn", [this] { train(); });
  OnClick("advanceBtn", [this] { advance(); });
  OnClick(
      "ImgBtn", [this] { showTip(); }, kFirmTap);
  OnClick("helpBtn", [] { showDialog<HelpDialog>(kRules); });
  OnClose("exitBtn");

  Node& hall = InjectView("hall");
  NodeUtil::growToCover(hall, node().size().width);
  infoList.node().setPosition({15, 500});
  InjectView("infoTips").run(Pulse());
  // Rows count from 0 and positions from 1, so both callbacks add 1: row 0 is position 1.
  tankList.show({.count = [] { return kPositions; },
                 .size = {210, 125},
                 .make = [] { return create<GarageTankCell>(); },
                 .fill = [this](Node& row, int index) { showPosition(viewOf<GarageTankCell>(row), index + 1); },
                 .tap = [this](int index) { select(index + 1); }});
}

void GarageView::onEnter() {
  EventUtil::dispatch(EventUtil::SERVICE_LOADING_HIDE);
  listen(EventUtil::LINEUP_SUCCESS, [this] { refresh(); });
  listen(EventUtil::GARAGE_UPDATE, [this] { refresh(); });

  guideGate().targets["first gear slot"] = slotNode(0);
  guideGate().targets["leave the garage"] = InjectView("exitBtn");
  // The nodes are tied to their keys before refresh, which ends by emitting the signals for the
  // gear.
  RedDotCommand::addSignal(RedDotType::G_CHANGE, InjectView("changeTankBtn"));
  RedDotCommand::addSignal(RedDotType::G_LOAD, InjectView("equipmentBtn"));
  for (int slot = 0; slot < kSlots; ++slot) RedDotCommand::addSignal(RedDotType::G_EQUIP[slot], slotNode(slot));
  refresh();
}

// --- What the player sees

void GarageView::refresh() {
  const TankPtr tank = selectedTank();
  tankList.reload();
  showTank(tank);
  for (int slot = 0; slot < kSlots; ++slot) showGear(tank, slot);
  // The rules for the gear ask for the selected tank, so their dots have to be renewed after each
  // change of the selection, too.
  emitGearDots();
}

void GarageView::showPosition(GarageTankCell& cell, int position) {
  const auto& garage = model<GarageModel>();
  if (const TankPtr tank = garage.tankAt(position)) {
    cell.render(*tank);
    // Set after render, which hides the dot. The same holds for the light below, which each of the
    // three branches switches off.
    cell.redDot.setVisible(hasRedDotOnTankIcon(tank->unique_id));
  } else if (garage.isOpen(position)) {
    cell.renderEmpty();
  } else {
    cell.renderLocked(position);
  }
  cell.light.setVisible(position == model<Selection>().position);
}

void GarageView::showTank(const TankPtr& tank) {
  InjectView("freeTips").setVisible(!tank);
  InjectView("advanceBtn").setVisible(tank && hasStarUp(tank->tank_id));
  infoList.node().setVisible(bool(tank));
  if (!tank) return tankImg.setVisible(false);
  infoList.render(*tank);
  // The tank's large picture comes a moment later: reading it takes longer than showing all the rest.
  Stage::current().pictures->load(tank->getImg(), life(), [this, tank] {
    // The player may have gone on to another tank while the picture was loading. A late picture is
    // then dropped instead of replacing the one he chose.
    if (tank == selectedTank()) showPicture(*tank);
  });
}

void GarageView::showPicture(const TankEntity& tank) {
  tankImg.setVisible(true);
  tankImg.setPicture(tank.getImg());
  // In a narrow window the panels would cover a long gun, so the tank is made smaller. Its foot stays where it is.
  constexpr float panels = 600, longestTank = 640;
  constexpr Point ground{480, 290};
  // From a width of 1240 on the tank has its full size. At 920 the scale is (920 - 600) / 640 =
  // 0.5.
  NodeUtil::scaleInShape(tankImg, std::min(1.f, (node().size().width - panels) / longestTank));
  // The distance from the ground shrinks with the tank: at a scale of 0.5 a picture meant for
  // (480, 390) moves to (480, 340). This reads the scale that was just set, so it can't come
  // earlier.
  const Point fromGround = tank.getImgPosition() - ground;
  tankImg.setPosition(ground + Point{fromGround.x * tankImg.scaleX(), fromGround.y * tankImg.scaleY()});
}

void GarageView::showGear(const TankPtr& tank, int slot) {
  const std::string number = std::to_string(slot + 1);
  // Stands for an empty slot as well as for a position without a tank. The pictures count from 1,
  // so slot 0 shows equip_d1.
  const WornGear nothing{"Resources/garage/equip_d" + number + ".png", award::itemFrame(1)};
  const WornGear gear = tank ? gearGate().worn(tank->unique_id, slot).value_or(nothing) : nothing;
  InjectView<Sprite>("equip_" + number).setPicture(gear.iconBg);
  auto& icon = InjectView<Sprite>("equip_icon_" + number);
  icon.setPicture(gear.icon);
  Node* const burning = icon.child("Flame");
  // Nothing to change, so a flame that already burns goes on without a restart. Past this line the
  // two differ: a flame that is there has to go, and a missing one is added.
  if (bool(burning) == gear.isOfSuit) return;
  if (burning) return burning->remove();
  Effect& flame = icon.add(make<Effect>("fx/ui/Flame"));
  flame.name = "Flame";
  flame.setPosition({51, 49});
  flame.play();
}

// --- What the player does

void GarageView::select(int position) {
  if (model<GarageModel>().isOpen(position)) {
    // The exchange returns the former position, so a tap on the chosen cell makes no sound but
    // still refreshes.
    if (std::exchange(model<Selection>().position, position) != position)
      DRUPlaySound::playEffect(SoundType::SWITCH_TANK);
    refresh();
    // An open position without a tank leads straight to the picker. refresh has run by then, so
    // the garage behind it already shows the new choice.
    if (!selectedTank()) changeTank();
  } else {
    hint(text(kLockedPosition), 0.5f);
  }
}

void GarageView::changeTank() { pickTankFor(model<Selection>().position, mainFormation()); }

void GarageView::openSlot(int slot) {
  const TankPtr tank = selectedTank();
  if (!tank) return hint(text(kNoTankToEquip));
  MainCommand::viewRedirectByModuleType(
      ModuleType::EQUIP, Value::record({{"type", kComponents[slot]}, {"selectTankUid", tank->unique_id()}}));
}

void GarageView::loadBestGear() {
  const TankPtr tank = selectedTank();
  // Asked again on the tap, since the button can be pressed without a dot. One hint serves both a
  // missing tank and a tank that already has the best gear.
  if (!tank || !gearGate().hasBetter(tank->unique_id)) return hint(text(kNoBetterGear));
  gearGate().loadBest(tank->unique_id, {life(), [this](const Value&) { refresh(); }});
}

void GarageView::train() {
  const TankPtr tank = selectedTank();
  if (!tank) return hint(text(kNoTankToTrain));
  MainCommand::viewRedirectByModuleType(ModuleType::TRAINING, Value::record({{"tankUid", tank->unique_id()}}));
}

void GarageView::advance() {
  // The level is checked before the tank: below 40 the hint comes even on an empty position, while
  // from 40 on a missing tank is passed over in silence.
  if (player::commander().level < kAdvanceLevel) return hint(text(kAdvanceOpensLater));
  const TankPtr tank = selectedTank();
  if (!tank) return;
  const Value entity = Value::record({{"unique_id", tank->unique_id()}, {"tank_id", tank->tank_id()}});
  MainCommand::viewRedirectByModuleType(ModuleType::ADVANCE, Value::record({{"entity", entity}}));
}

void GarageView::showTip() {
  const TankPtr tank = selectedTank();
  if (!tank) return;
  // Only the kind of the tank goes into this record, so the tip isn't told the level or the refits
  // of the tank on show.
  const Value kind = Value::record({{"type", AwardType::TANK}, {"tank_id", tank->tank_id()}});
  alert().showTip(award::createTipContent(award::getItemData(kind)));
}

}  // namespace garage
