/*
 * Shows a formation that the player rearranges by taps and drags, and keeps the screen ahead of
 * the server. A drop changes shown_ at once and queues the request in GarageService; showTanks
 * then brings the tank views in line with shown_. The answers arrive in hearBack, which waits
 * until no request is left, compares shown_ with the confirmed formation and rebuilds from that if
 * they differ. A fight that the player starts meanwhile waits for the same queue.
 */
#include "garage/EmbattleDialog.h"

#include <algorithm>
#include <cmath>

#include "core/GuideGate.h"
#include "core/TextUtil.h"
#include "engine/Effect.h"
#include "garage/GarageService.h"
#include "garage/Pulse.h"
#include "garage/TankImg.h"
#include "garage/TankSelectDialog.h"
#include "tank/GarageModel.h"
#include "ui/DialogStyle.h"

namespace garage {
using namespace tank;

namespace {
constexpr TextId kIsLocked = 14001_text, kOpensAt = 14002_text;
constexpr float kSlide = 0.1f;  // seconds in which a tank slides to its position
constexpr float kReach = 20;    // a drop so far beside a position still lands on it
constexpr int kStanding = 1, kLifted = 100;

void sayLocked(int position) {
  hint(text(kIsLocked) + text(kOpensAt, GarageModel::getUnlockLevelByIndex(position)), 0.5f);
}

// A tank in the formation dialog, with the seal of its role and a button to change it for another.
class EmbattleTankImg : public TankImg {
 public:
  EmbattleTankImg(const TankEntity& tank, int position, std::function<void()> onChange)
      : TankImg(tank, kOwnSide, position) {
    for (const char* layer : {"middle", "top"}) InjectView(layer).setPosition(TankEntity::kOffset);
    node().add(make<Sprite>(tank.getSealIcon())).setPosition({-60, 30});
    changeBtn.name = "changeBtn";
    changeBtn.setZ(1);
    // The button must not cover the name of a tank in the next row.
    changeBtn.setPosition({50 + TankEntity::kOffsetX, -38 + TankEntity::kOffsetY});
    changeBtn.onClick = std::move(onChange);
    const Size face = changeBtn.size();
    changeBtn.add(make<Sprite>("Resources/common/txt/genghuan.png")).setPosition({face.width / 2, face.height / 2});
  }

  void lift() {
    // A slide that is still running would pull the tank away from the finger, and the call at its
    // end would put it back to kStanding.
    node().stopMotions();
    node().setZ(kLifted);
    changeBtn.setVisible(false);
  }

  void standAt(Point at, bool isSliding) {
    node().stopMotions();
    // Slides only if there is a way to go. The call at the end comes back with isSliding false and
    // so reaches the lines below, which restore the order and the button. Until then a dropped
    // tank keeps kLifted and passes above the others.
    if (isSliding && at != node().position()) {
      changeBtn.setVisible(false);
      node().run(Sequence(MoveTo(kSlide, at), Call([this, at] { standAt(at, false); })));
      return;
    }
    node().setPosition(at);
    node().setZ(kStanding);
    changeBtn.setVisible(true);
  }

 private:
  Button& changeBtn =
      node().add(make<Button>("Resources/common/button/deploy_0002.png", "Resources/common/button/deploy_0009.png"));
};
}  // namespace

Node& addFormationFrame(BaseView& dialog, const std::string& titleUrl, std::function<void()> onClose) {
  auto& frame = dialog.addView<DialogStyle1>({.size = {916, 580}, .titleUrl = titleUrl, .onClose = std::move(onClose)});
  frame.bg.setPicture("Resources/common/bg/deploy_0006.jpg");
  // Read after setPicture, because the slice has to span the picture that was just set.
  const Size map = frame.bg.picture().size();
  frame.bg.setSlice({0, 0, map.width, map.height});
  return frame.closeBtn;
}

void addGoArrow(Node& goBtn) {
  Effect& arrow = goBtn.add(make<Effect>("fx/ui/yuanzhengjiantou"));
  arrow.setPosition({170, 80});
  arrow.play();
}

EmbattleDialog::EmbattleDialog(FormationContext context)
    : BaseDialog("view/garage/EmbattleDialog"), context_(std::move(context)) {
  guideGate().targets["close the formation"] =
      addFormationFrame(*this, "Resources/common/title/embattle_title.png", [this] { dismiss(); });
  for (int position = 1; position <= kPositions; ++position)
    OnClickForBuilding(place(position), [this, position] { tapPlace(position); }, {.afterDrag = false});

  Node& goBtn = InjectView("goBtn");
  // Without context_.go the button stays hidden, as go() calls that function without checking it.
  goBtn.setVisible(bool(context_.go));
  OnClick(goBtn, [this] { go(); });
  if (context_.go) addGoArrow(goBtn);
  // Fills shown_, which the check of the third place below reads.
  refresh();
  // The guide leaves out a place that is locked or taken, or for which no tank is left.
  const bool isToFill = standing(3) == kEmpty && !model<GarageModel>().unselectedTanks().empty();
  guideGate().targets["third place"] = isToFill ? &place(3) : nullptr;
}

// Hears the answers to all changes, also to those that the player has made just before this dialog opened.
void EmbattleDialog::onEnter() {
  listen(GarageService::ANSWERED, [this](const Value& isSaved) { hearBack(isSaved.flag()); });
}

// --- What the player sees

void EmbattleDialog::refresh() {
  const Value formation = context_.formation();
  // Cleared first, so that positionOfTank finds only what this loop has already placed. A tank
  // told twice thus stands on the lower position alone: with tank 5 in p_1 and p_4, position 4
  // stays empty. So does a position whose tank the GarageModel doesn't know.
  shown_.fill(kEmpty);
  for (int position = 1; position <= kPositions; ++position) {
    const int64_t told = formation[positionKey(position)].whole(kLocked);
    const bool stands = model<GarageModel>().getEntityByUniqueID(told) && !positionOfTank(told);
    if (stands || told == kLocked) standing(position) = told;
  }
  showTanks(Way::AtOnce);
}

void EmbattleDialog::showTanks(Way way) {
  // Removes the node together with its entry, so that tanks_ keeps no view of a tank that has left
  // the formation.
  std::erase_if(tanks_, [this](const auto& shown) {
    const bool isGone = !positionOfTank(shown.first);
    if (isGone) shown.second->remove();
    return isGone;
  });
  // A grip on a tank without a view would block all later drags, since a new grip needs the old
  // one to be gone.
  if (grip_ && !tanks_.contains(grip_->uniqueId)) grip_.reset();

  for (int position = 1; position <= kPositions; ++position) {
    showPlace(position);
    const int64_t uniqueId = standing(position);
    if (uniqueId == kLocked || uniqueId == kEmpty) continue;
    if (!tanks_.contains(uniqueId)) addTank(uniqueId);
    auto& tank = viewOf<EmbattleTankImg>(*tanks_[uniqueId]);
    tank.node().name = "tank" + std::to_string(position);
    if (context_.conditionOf) tank.showCondition(context_.conditionOf(uniqueId));
    // The tank in the player's hand is left alone, so an answer that arrives during a drag doesn't
    // tear it from the finger.
    if (!grip_ || grip_->uniqueId != uniqueId) tank.standAt(place(position).position(), way == Way::Sliding);
  }
}

void EmbattleDialog::showPlace(int position) {
  Sprite& ground = place(position);
  // A place under a tank takes no touches; they are left to the tank and its button.
  ground.setTouchable(standing(position) == kLocked || standing(position) == kEmpty);
  ground.setPicture(standing(position) == kLocked ? "Resources/garage/ZC_1.png" : "Resources/garage/ZC_2.png");
  if (standing(position) != kEmpty) return ground.removeChildren();
  // The marker is there already. Without this check each refresh would put another on top of it.
  if (!ground.children().empty()) return;
  Sprite& marker = ground.add(make<Sprite>("Resources/garage/deploy_0007.png"));
  marker.name = "pTip_" + std::to_string(position);
  marker.setPosition({75, 43});
  marker.run(Pulse());
}

void EmbattleDialog::addTank(int64_t uniqueId) {
  // The position passed here is only the one at the start. The button asks for it again on each
  // tap, because the view stays with its tank when a drag moves that to another position.
  auto& tank =
      addViewTo<EmbattleTankImg>(panel, *model<GarageModel>().getEntityByUniqueID(uniqueId), positionOfTank(uniqueId),
                                 [this, uniqueId] { pickTank(positionOfTank(uniqueId)); });
  tank.body.setTouchHandler(guarded(life(), [this, uniqueId](const Touch& touch) { drag(uniqueId, touch); }));
  tank.body.setSwallowsTouches(false);
  tanks_[uniqueId] = tank.node();
}

// --- What the player does

void EmbattleDialog::tapPlace(int position) {
  if (standing(position) == kLocked) return sayLocked(position);
  if (standing(position) != kEmpty) return;
  pickTank(position);
}

void EmbattleDialog::pickTank(int position) {
  // Calls off a fight that waits for the server; otherwise the next answer could close all dialogs
  // while the player is choosing a tank.
  isLeavingToFight_ = false;
  pickTankFor(position, context_);
}

void EmbattleDialog::drag(int64_t uniqueId, const Touch& touch) {
  // One tank and one finger at a time: a second finger gets no grip while the first still holds a
  // tank.
  if (touch.phase == Touch::Began && !grip_) {
    grip_ = {uniqueId, touch.finger};
    viewOf<EmbattleTankImg>(*tanks_[uniqueId]).lift();
  }
  // From here on only the later phases count, and only from the finger that holds this tank.
  if (!grip_ || grip_->uniqueId != uniqueId || grip_->finger != touch.finger || touch.phase == Touch::Began) return;

  const Point at = panel.fromStage(touch.at);
  if (touch.phase == Touch::Moved) {
    // A touch that isn't a drag yet leaves the tank where it stands, so a tap doesn't shift it.
    if (touch.dragged) tanks_[uniqueId]->setPosition(at);
    return;
  }
  // Released before showTanks, which would otherwise skip this tank. If the touch was cancelled or
  // never became a drag, shown_ is unchanged and the tank returns to its old position.
  grip_.reset();
  if (touch.phase == Touch::Ended && touch.dragged) drop(positionOfTank(uniqueId), positionAt(at));
  showTanks(Way::Sliding);
}

// With a tank on position 2, a drop on an empty position 5 sends 2, 5, while a drop on a tank
// there sends 5, 2. A drop beside all positions, on the old one or on a locked one sends nothing.
void EmbattleDialog::drop(int from, int on) {
  if (!on || on == from) return;
  if (standing(on) == kLocked) return sayLocked(on);
  // Tells the server which two positions have changed. For a move to an empty position the tank's old position comes
  // first. For a swap the position comes first on which the player has dropped the tank.
  const auto [first, second] = standing(on) == kEmpty ? std::pair(from, on) : std::pair(on, from);
  // Comes after the order is chosen, since that depends on whether the target was empty. The swap
  // serves a move as well: kEmpty goes to the position that the tank has left.
  std::swap(standing(from), standing(on));
  isLeavingToFight_ = false;
  model<GarageService>().exchange(context_, first, second);
}

void EmbattleDialog::hearBack(bool isSaved) {
  // A refused change also cancels the waiting fight, so the player doesn't enter it with a
  // formation other than the one he arranged.
  if (!isSaved) isLeavingToFight_ = false;
  // While more changes are under way, the confirmed formation lags behind shown_. Comparing them
  // now would undo moves that are still to be answered.
  if (model<GarageService>().isBusy()) return;
  if (std::exchange(isLeavingToFight_, false)) return go();
  // After accepted drags both agree and nothing is redrawn. A tank that the picker has put in
  // makes a difference, too, and appears through this refresh.
  const Value confirmed = context_.formation();
  for (int position = 1; position <= kPositions; ++position)
    if (confirmed[positionKey(position)].whole(kLocked) != standing(position)) return refresh();
}

void EmbattleDialog::go() {
  // The fight waits until the server has answered the moves that the player has made.
  isLeavingToFight_ = model<GarageService>().isBusy();
  if (isLeavingToFight_) return;
  dismissAllDialogs();
  context_.go();
}

int EmbattleDialog::positionOfTank(int64_t uniqueId) const {
  const auto found = std::ranges::find(shown_, uniqueId);
  // The array counts from 0 and positions count from 1, so a tank at index 2 stands on position 3.
  return found == shown_.end() ? 0 : int(found - shown_.begin()) + 1;
}

int EmbattleDialog::positionAt(Point onPanel) {
  for (int position = 1; position <= kPositions; ++position) {
    const Point off = onPanel - place(position).position();
    const Size half = place(position).size() * 0.5f;
    // Half the size plus kReach on each side: a place 100 wide at x = 200 catches drops from 130
    // to 270. If two such areas overlap, the lower position wins.
    if (std::abs(off.x) <= half.width + kReach && std::abs(off.y) <= half.height + kReach) return position;
  }
  return 0;
}

}  // namespace garage
