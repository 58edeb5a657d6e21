/*
 * Hooks the garage into the program: install adds the dot rules and tells MainCommand how to open
 * three modules.
 */
#include "core/MainCommand.h"
#include "engine/Layout.h"
#include "garage/Dots.h"
#include "garage/EmbattleDialog.h"
#include "garage/GarageView.h"
#include "garage/PreView.h"
#include "rules/modules/Army.h"
#include "tank/GarageModel.h"
#include "ui/LargePictures.h"

namespace garage {
using namespace tank;

void install() {
  addDotRules();
  MainCommand::onOpen(ModuleType::GARAGE, [](const Value&) {
    std::vector<std::string> pictures = picturesOf("csd/view/garage/GarageView");
    // The icons depend on the tanks now in the formation, so they join the view's own pictures at
    // each opening; the screen is shown only from the callback of afterPictures.
    for (const TankPtr& tank : model<GarageModel>().selectedTanks())
      pictures.insert(pictures.end(), {tank->getIcon(), tank->getIconBg()});
    afterPictures(pictures, [] { showScreen<GarageView>(); });
  });
  MainCommand::onOpen(ModuleType::EMBATTLE, [](const Value&) { showDialog<EmbattleDialog>(mainFormation()); });
  MainCommand::onOpen(ModuleType::ADVANCE, openAdvancement);
}

}  // namespace garage
