#include "training/install.h"

#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "engine/Stage.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"
#include "tank/GarageModel.h"
#include "training/TrainingService.h"
#include "training/TrainingView.h"
#include "ui/BaseScene.h"

namespace training {
using namespace reddot;

namespace {
// Until the grounds were first opened only the server knows.
bool isTranHasRedDot() {
  const auto& grounds = model<TrainingModel>();
  return grounds.trainList.empty() ? model<RedDotModel>().count("train") == 1 : grounds.hasRedDot();
}

// The backdrop and the first tanks of the list are read while the server answers.
void preload() {
  const auto load = [](const std::string& picture) { Stage::current().pictures->load(picture, login().life, [] {}); };
  load("Resources/training/XL_5.jpg");
  for (const tank::TankPtr& tank : model<tank::GarageModel>().selectedTanks()) {
    load(tank->getIconBg());
    load(tank->getIcon());
  }
}

void open(const Value& extendData) {
  preload();
  const auto show = [tankUid = extendData["tankUid"].whole(-1)](const Value&) {
    showScreen<TrainingView>(tankUid);
    guideGate().next();
  };
  TrainingService::getTrainInfo({login().life, show});
}
}  // namespace

void install() {
  RedDotCommand::onRule(RedDotType::M_TRAIN, [] { return mark(isTranHasRedDot()); });
  MainCommand::onOpen(ModuleType::TRAINING, open);
}

}  // namespace training
