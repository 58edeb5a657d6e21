/*
 * Turns a row of the guide's table into an overlay on the latest layer. The row's target is stored
 * before the overlay is fetched, because `giveWay` compares it with what lies on top, at once and
 * then in every frame. A layer must be registered before a sub-step is played.
 */
#include "guide/GuideCommand.h"

#include <algorithm>

#include "core/Dru.h"
#include "core/GuideGate.h"
#include "engine/Stage.h"
#include "guide/ClickGuide.h"
#include "guide/CreateRole.h"
#include "guide/DialogueGuide.h"
#include "guide/GuideModel.h"
#include "guide/SelectOneTank.h"
#include "ui/BaseScene.h"

namespace guide {

// An overlay of the same kind is kept with its state. The timer is bound to the overlay's life, so
// it ends with it.
template <class Overlay>
Overlay& GuideCommand::overlay() {
  if (!overlay_ || !dynamic_cast<Overlay*>(overlay_->view())) {
    removeAllGuideLayer();
    overlay_ = containers_.back()->add(create<Overlay>());
    Stage::current().realClock.every(overlay_->life(), 0, [this](float) { giveWay(); });
  }
  giveWay();
  return viewOf<Overlay>(*overlay_);
}

void GuideCommand::giveWay() { overlay_->setVisible(foresees(target_)); }

bool GuideCommand::isOnTop(const std::string& target) {
  return std::ranges::any_of(guideGate().targets, [&](const auto& known) {
    const auto& [name, node] = known;
    return (target.empty() || name == target) && node && node->isWithin(*frontmost());
  });
}

// With a dialog over the first screen, `frontmost()` differs from the current view, and only a
// target on that dialog counts.
bool GuideCommand::foresees(const std::string& target) {
  const ViewStack& screens = runningScene().controllerStack;
  return (screens.size() <= 1 && frontmost() == screens.currentView()) || isOnTop(target);
}

void GuideCommand::registerContainer(Node& layer) {
  containers_.push_back(layer);
  changeContainer();
}

void GuideCommand::popContainer() {
  if (!containers_.empty()) containers_.pop_back();
  changeContainer();
}

// The old overlay and target belong to the former layer, so both go before a new overlay is made.
void GuideCommand::changeContainer() {
  removeAllGuideLayer();
  target_.clear();
  std::erase_if(containers_, [](const Ref<>& layer) { return !layer; });
  if (dru.isNoviceGuide && !containers_.empty()) overlay<ClickGuide>();
}

void GuideCommand::gotoAndPlay(const Value& row) {
  // Other kinds of rows name no target, so any registered one on top will do.
  target_ = row["type"].whole() == Click ? row["des"].text() : "";
  switch (row["type"].whole()) {
    case Dialogue:
      return overlay<DialogueGuide>().update(row);
    case FirstTank:
      return void(overlay<SelectOneTank>());
    case Naming:
      return void(overlay<CreateRole>());
    default:
      // A reused overlay may still show the former sub-step's pulsing mark.
      overlay<ClickGuide>().hideMark();
      // Comes last, for it may already move the guide on and enter this method again.
      overlay<ClickGuide>().updateRect(row);
  }
}

void GuideCommand::playTriggerGuide(const Value& row) {
  target_ = row["des"].text();
  overlay<ClickGuide>().updateRect(row);
}

void GuideCommand::removeAllGuideLayer() {
  if (overlay_) overlay_->remove();
}

}  // namespace guide
