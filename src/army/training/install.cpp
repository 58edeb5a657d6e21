#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Army.h"
#include "training/TrainingService.h"
#include "training/TrainingView.h"
#include "ui/BaseScene.h"
#include "ui/LargePictures.h"

namespace training {
using namespace reddot;

namespace {
// Until the grounds were first opened only the server knows.
bool isTranHasRedDot() {
  const auto& grounds = model<TrainingModel>();
  return grounds.trainList.empty() ? model<RedDotModel>().count("train") == 1 : grounds.hasRedDot();
}

void open(const Value& extendData) {
  const auto show = [tankUid = extendData["tankUid"].whole(-1)](const Value&) {
    showScreen<TrainingView>(tankUid);
    guideGate().next();
  };
  afterPictures({"Resources/training/XL_5.jpg"}, [show] { TrainingService::getTrainInfo({login().life, show}); });
}
}  // namespace

void install() {
  RedDotCommand::onRule(RedDotType::M_TRAIN, [] { return mark(isTranHasRedDot()); });
  MainCommand::onOpen(ModuleType::TRAINING, open);
}

}  // namespace training
