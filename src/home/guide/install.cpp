/*
 * Connects the guide with the login, the clock and GuideGate, so that other modules can drive it
 * without knowing its classes. The login step fills GuideModel, and the gate's functions work on
 * that state afterwards. Each of them looks up its model only when it is called.
 */
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/ServerClock.h"
#include "guide/GuideCommand.h"
#include "guide/GuideManager.h"
#include "guide/GuideModel.h"

namespace guide {

void install() {
  onLogin(LoginStep::Guide, [](const Value& reply) { model<GuideModel>().initData(reply); });
  onHoldings("guided", [] { return Value(dru.isNoviceGuide); });
  // The event may come as often as it likes, since the model itself keeps the 30 seconds between
  // submissions.
  EventUtil::add(EventUtil::RACING_TIME, dru.life,
                 [](const Value&) { model<GuideModel>().submitGuideStepLogic(serverTime()); });

  GuideGate& gate = guideGate();
  gate.registerContainer = [](Node& layer) { model<GuideCommand>().registerContainer(layer); };
  gate.popContainer = [] { model<GuideCommand>().popContainer(); };
  gate.start = [] { model<GuideManager>().start(); };
  gate.done = [](const std::string& what) { model<GuideManager>().done(what); };
  gate.leadTo = [](int64_t level) { return model<GuideManager>().startTiggerGuide(level); };
  gate.getTriggerGuideIcon = [] { return model<GuideModel>().getTriggerGuideIcon(); };
  gate.bigStep = [] { return model<GuideModel>().getCurrentBigStep(); };
  // Needs both conditions, as the big step keeps its value even when the novice guide is off.
  gate.beginsWithBattle = [] {
    return dru.isNoviceGuide && model<GuideModel>().getCurrentBigStep() == Guide::kFirstBattle;
  };
}

}  // namespace guide
