/*
 * Shows or hides the spinner, whose turning and dots run for ever from the constructor on. Only
 * the fading in starts anew with each showing.
 */
#include "ui/ServiceLoading.h"

#include "engine/Motion.h"
#include "engine/Stage.h"

namespace {
constexpr float kSoon = 0.15f, kComes = 0.4f;  // seconds until the spinner fades in, and of its fading in
}

ServiceLoading::ServiceLoading() : BaseView("widget/ServiceLoading") {
  Loading.run(Forever(TurnBy(1.2f, 360)));
  auto say = [this](const char* dots) { return Sequence(Call([=, this] { txt.setText(dots); }), Wait(0.3f)); };
  txt.run(Forever(Sequence(say("."), say(".."), say("..."))));
  node().setVisible(false);
}

void ServiceLoading::setShown(bool isShown) {
  if (isShown == node().visible()) return;
  node().setVisible(isShown);
  const double now = Stage::current().realClock.now();
  if (!isShown) hiddenAt_ = now;
  // True when hiding, and when shown again at the very time of hiding. Then the fade isn't
  // restarted, and the spinner keeps its opacity.
  if (now == hiddenAt_) return;
  container.stopMotions();
  container.setOpacity(0);
  container.run(Sequence(Wait(kSoon), FadeIn(kComes)));
}
