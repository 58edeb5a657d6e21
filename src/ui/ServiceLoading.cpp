#include "ui/ServiceLoading.h"

#include "engine/Motion.h"

ServiceLoading::ServiceLoading() : BaseView("widget/ServiceLoading") {
  Loading.run(Forever(TurnBy(1.2f, 360)));
  auto say = [this](const char* dots) { return Sequence(Call([=, this] { txt.setText(dots); }), Wait(0.3f)); };
  txt.run(Forever(Sequence(say("."), say(".."), say("..."))));
}
