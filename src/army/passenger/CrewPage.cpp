/*
 * Keeps one tank and one chosen passenger in view and moves passengers between the seats and the
 * free grid. Display goes through refresh, which settles tanks_, tankNumber_ and chosen_ before
 * showTank, showChosen and the grid draw from them. A drag ends in drop, which calls the same
 * loadOrUnload as the button, and the server's reply leads back to refresh.
 */
#include "passenger/CrewPage.h"

#include "core/Config.h"
#include "core/TextUtil.h"
#include "engine/Button.h"
#include "passenger/PassengerService.h"
#include "passenger/UpgradeDialog.h"
#include "tank/GarageModel.h"

namespace passenger {
using namespace Passenger;

namespace {
constexpr TextId kLoad = 119523_text, kUnload = 119524_text, kOnlyMaterial = 119525_text, kNotWhole = 119526_text,
                 kFullyTrained = 119527_text;

// Shows the hint that says why not, so a caller just returns on false.
bool canServe(const PassengerEntity& passenger) {
  if (passenger.isWhole() && !passenger.isNurse()) return true;
  hint(passenger.isWhole() ? text(kOnlyMaterial) : text(kNotWhole, kFragmentsOfOne));
  return false;
}
}  // namespace

CrewPage::CrewPage()
    : BaseView("passenger/ui/CrewPage"),
      free_(
          addViewTo<PassengerGrid>(InjectView("free"), crew().enableUse, [this](int64_t id) { return id == chosen_; })),
      tankPager_(addViewTo<Pager>(InjectView("tankPager"), [this](int by) { turnTo(tankNumber_ + by); })) {
  // seats_ has to be full before turnTo runs below, because showTank indexes it by kind: kind 3 is
  // seats_[2].
  for (int kind = 1; kind <= kSeats; ++kind)
    seats_.push_back(&addViewTo<PassengerCell>(InjectView(fillIn("seat%d", kind))));
  for (const auto& cells : {seats_, free_.cells})
    for (PassengerCell* cell : cells)
      cell->frame.setTouchHandler([this, cell](const Touch& touch) { handle(*cell, touch); });
  inHand.node().setVisible(false);
  OnClick("loadBtn", [this] { loadOrUnload(); });
  OnClick("upgradeBtn", [this] { upgrade(); });
  turnTo(tankNumber_);
}

// --- What the player sees

int64_t CrewPage::tankUid() const { return tanks_.empty() ? 0 : tanks_[tankNumber_ - 1]->unique_id(); }

void CrewPage::turnTo(int64_t tankNumber) {
  tankNumber_ = tankNumber;
  // A seated passenger belongs to the tank being left, so the choice is dropped and refresh picks
  // one for the new tank. A free one stays chosen and can be loaded there.
  if (const PassengerPtr chosen = crew().find(chosen_); chosen && chosen->isMounted()) chosen_ = 0;
  refresh();
}

void CrewPage::refresh() {
  tanks_ = model<tank::GarageModel>().selectedTanks();
  for (const tank::TankPtr& tank : model<tank::GarageModel>().unselectedTanks())
    if (!crew().atTank(tank->unique_id).empty()) tanks_.push_back(tank);
  // With 4 tanks a step to 5 gives 4. With none the inner result is 0 and the outer makes it 1;
  // std::clamp couldn't do this, as its upper bound would lie below the lower.
  tankNumber_ = std::max<int64_t>(std::min<int64_t>(tankNumber_, std::ssize(tanks_)), 1);
  crew().enableUse.setPage(crew().enableUse.page);
  if (!crew().find(chosen_))
    if (const PassengerPtr first = crew().getSelectPassengerEntity(tankUid(), {}, PassengerModel::OnTank))
      chosen_ = first->unique_id;
  showTank();
  showChosen();
  free_.refresh();
}

void CrewPage::showTank() {
  if (!tanks_.empty()) tankCard.update(*tanks_[tankNumber_ - 1], {.hasLevel = true});
  tankPager_.render(int(tankNumber_), int(tanks_.size()));
  // Each seat is emptied first, so that one whose passenger has left doesn't keep showing him.
  for (int kind = 1; kind <= kSeats; ++kind) seats_[kind - 1]->render(nullptr, false, typeName(kind));
  for (const PassengerPtr& seated : crew().atTank(tankUid()))
    if (!seated->isNurse()) seats_[seated->passengerType() - 1]->render(seated, seated->unique_id == chosen_);
  crewBonus.render(crew().getAttribute(tankUid()));
}

void CrewPage::showChosen() {
  const PassengerPtr chosen = crew().find(chosen_);
  InjectView("chosen").setVisible(bool(chosen));
  InjectView("nobody").setVisible(crew().list().all().empty());
  if (!chosen) return;
  card.render(chosen->row());
  ownBonus.render(chosen->getAttr1());
  InjectView<Button>("loadBtn").caption().setText(text(chosen->isMounted() ? kUnload : kLoad));
  for (const char* button : {"loadBtn", "upgradeBtn"})
    InjectView<Button>(button).setBright(chosen->isWhole() && !chosen->isNurse());
}

// --- What the player does

void CrewPage::handle(const PassengerCell& cell, const Touch& touch) {
  if (touch.phase == Touch::Began && !finger_ && cell.shown()) {
    finger_ = touch.finger;
    chosen_ = cell.shown()->unique_id;
    inHand.render(cell.shown());
    return refresh();
  }
  // With no finger held, an empty finger_ differs from any number, so stray moves end here too.
  if (finger_ != touch.finger) return;
  inHand.node().setVisible(touch.phase == Touch::Moved && touch.dragged);
  inHand.node().setPosition(node().fromStage(touch.at));
  if (touch.phase == Touch::Moved) return;
  // Any phase but Moved frees the finger, but only an Ended drag drops the passenger.
  finger_.reset();
  if (touch.phase == Touch::Ended && touch.dragged) drop(touch.at);
}

// The player may drop a passenger anywhere on the tank's side of the screen: the passenger's kind decides the seat.
void CrewPage::drop(Point onStage) {
  const PassengerPtr chosen = crew().find(chosen_);
  // Acts only when the place contradicts the state: a free passenger on the tank's side is loaded,
  // a seated one outside it is unloaded, and the other two cases change nothing.
  if (chosen && chosen->isMounted() != InjectView("tankSide").contains(onStage)) loadOrUnload();
}

void CrewPage::loadOrUnload() {
  const PassengerPtr chosen = crew().find(chosen_);
  if (!chosen || !canServe(*chosen)) return;
  PassengerService::joinformation(!chosen->isMounted(), tankUid(), chosen_,
                                  {life(), [this](const Value&) { refresh(); }});
}

void CrewPage::upgrade() {
  const PassengerPtr chosen = crew().find(chosen_);
  if (!chosen || !canServe(*chosen)) return;
  if (isAtTop(config("passenger_level"), chosen->level)) return hint(text(kFullyTrained));
  showDialog<UpgradeDialog>(chosen_, guarded(life(), [this] { refresh(); }));
}

}  // namespace passenger
