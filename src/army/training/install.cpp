#include "core/Holdings.h"
#include "core/Http.h"
#include "core/MainCommand.h"
#include "engine/Layout.h"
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
// Whether a tank has finished its training and can be collected. The client's own list decides that if it is up to
// date. Otherwise the server's record of red dots does, for example before the player has first opened the training
// grounds.
bool isTranHasRedDot() {
  const auto& grounds = model<TrainingModel>();
  return Http::isCurrent("train.get") ? grounds.hasRedDot() : isLit("train");
}

Value heldGrounds() {
  Value held = Value::record({{"rush cost", model<TrainingModel>().rapidCost}});
  for (const TrainAreaEntity& area : model<TrainingModel>().trainList)
    held[Training::positionOf(area.train_index)] = Value::record({{"unique_id", area.tank_unique_id},
                                                                  {"status", area.train_status},
                                                                  {"class", area.quality},
                                                                  {"start_time", area.start_time},
                                                                  {"end_time", area.end_time},
                                                                  {"exp", area.exp}});
  return held;
}

void open(const Value& extendData) {
  const auto show = [tankUid = extendData["tankUid"].whole(-1)](const Value&) { showScreen<TrainingView>(tankUid); };
  afterPictures(picturesOf("csd/view/training/TrainingView"), [show] {
    TrainingService::getTrainInfo({login().life, show});
  });
}
}  // namespace

void install() {
  RedDotCommand::onRule(RedDotType::M_TRAIN, [] { return mark(isTranHasRedDot()); });
  MainCommand::onOpen(ModuleType::TRAINING, open);
  onHoldings("training grounds", "train.get", heldGrounds);
}

}  // namespace training
