/*
 * Counts the reports of PreloadCommand and shows them as a bar, a marker and a text. Entering
 * starts the loads after a short pause; the last report changes the message and, after another
 * pause, dispatches the event that ends this screen's work.
 */
#include "ui/PreloadView.h"

#include <algorithm>
#include <cmath>

#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "ui/PreloadCommand.h"

namespace {
constexpr TextId kLoading = 26001_text, kCounter = 26002_text, kReady = 26003_text;
constexpr float kPause = 0.5f;
constexpr InternationalUtil::Words kGathering{"Assembling the troops. This uses no mobile data.",
                                              "部队集结中,不消耗流量"};
constexpr InternationalUtil::Words kGathered{"Troops ready. Let's roll!", "部队集结完成，即将进入游戏"};

// For the product "lumo" each id but kReady gives the gathering words.
std::string message(TextId id) {
  if (dru.product != "lumo") return text(id);
  return id == kReady ? kGathered() : kGathering();
}
}  // namespace

PreloadView::PreloadView() : BaseView("view/preload/PreloadView") { say(kLoading); }

// The text is set first, since the ground is measured by it. The ground only grows: at a width of
// 300, a text of 280 widens it to 330, while one of 200 leaves it.
void PreloadView::say(TextId id) {
  constexpr float kMargin = 50;
  loadingTxt.setText(message(id));
  Node& ground = InjectView("loadingBg");
  ground.setSize({std::max(ground.size().width, loadingTxt.size().width + kMargin), ground.size().height});
}

void PreloadView::onEnterFinish() {
  count_ = 0;
  node().run(Sequence(Wait(kPause), Call([this] { PreloadCommand::start(node().life(), [this] { report(); }); })));
}

// The cast keeps the fraction: report 15 of 29 gives about 0.517, and so 51.7 percent, where whole
// numbers would give 0.
void PreloadView::report() {
  constexpr int total = PreloadCommand::total;
  const float part = float(++count_) / total;
  perTxt.setText(text(kCounter) + fillIn(" %s / %s", count_, total));
  LoadingBar.setPercent(part * 100);
  loadingTips.setVisible(count_ < total);
  loadingTips.setPosition({std::floor(part * LoadingBar.size().width) - 15, 20});
  // Only the report that reaches the total passes here, so the event is dispatched once.
  if (count_ < total) return;
  say(kReady);
  node().run(Sequence(Wait(kPause), Call([] { EventUtil::dispatch(EventUtil::PRELOAD_RES); })));
}
