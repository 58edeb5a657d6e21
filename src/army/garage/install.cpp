#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "garage/Dots.h"
#include "garage/EmbattleDialog.h"
#include "garage/GarageView.h"
#include "garage/PreView.h"
#include "rules/modules/Army.h"

namespace garage {

void install() {
  addDotRules();
  MainCommand::onOpen(ModuleType::GARAGE, [](const Value&) {
    showScreen<GarageView>();
    guideGate().nextTiggerGuide();
    guideGate().next();
  });
  MainCommand::onOpen(ModuleType::EMBATTLE, [](const Value&) {
    showDialog<EmbattleDialog>(mainFormation());
    guideGate().next();
  });
  MainCommand::onOpen(ModuleType::ADVANCE, openAdvancement);
}

}  // namespace garage
