#include "guide/GuideCommand.h"

#include "core/Dru.h"
#include "engine/Stage.h"
#include "guide/ClickGuide.h"
#include "guide/CreateRole.h"
#include "guide/DialogueGuide.h"
#include "guide/GuideModel.h"
#include "guide/SelectOneTank.h"
#include "levelup/RoleUpgradeModel.h"

namespace guide {

namespace {
// Hides the overlay while a level-up is celebrated. The player may rise a level at any moment of the guide, so its
// script can't foresee that dialog.
void giveWayToLevelUps(Node& overlay) {
  const auto look = [&overlay](float = 0) { overlay.setVisible(!model<levelup::RoleUpgradeModel>().isCelebrating()); };
  look();
  Stage::current().realClock.every(overlay.life(), 0, look);
}
}  // namespace

template <class Overlay>
Overlay& GuideCommand::overlay() {
  if (!overlay_ || !dynamic_cast<Overlay*>(overlay_->view())) {
    removeAllGuideLayer();
    overlay_ = containers_.back()->add(create<Overlay>());
    giveWayToLevelUps(*overlay_);
  }
  return viewOf<Overlay>(*overlay_);
}

void GuideCommand::registerContainer(Node& layer) {
  containers_.push_back(layer);
  changeContainer();
}

void GuideCommand::popContainer() {
  if (!containers_.empty()) containers_.pop_back();
  changeContainer();
}

void GuideCommand::changeContainer() {
  removeAllGuideLayer();
  std::erase_if(containers_, [](const Ref<>& layer) { return !layer; });
  if (dru.isNoviceGuide && !containers_.empty()) overlay<ClickGuide>();
}

void GuideCommand::gotoAndPlay(const Value& row) {
  switch (row["type"].whole()) {
    case Dialogue:
      return overlay<DialogueGuide>().update(row);
    case FirstTank:
      return void(overlay<SelectOneTank>());
    case Naming:
      return void(overlay<CreateRole>());
    default:
      overlay<ClickGuide>().hideMark();
      overlay<ClickGuide>().updateRect(row);
  }
}

void GuideCommand::playTriggerGuide(const Value& row) { overlay<ClickGuide>().updateRect(row); }

void GuideCommand::removeAllGuideLayer() {
  if (overlay_) overlay_->remove();
}

}  // namespace guide
