/*
 * Keeps the effects on three city buttons in step with the commander's level. It can be called
 * again at any time, because each effect is a named child of its button, added when missing and
 * removed when no longer wanted.
 */
#include "city/Attractions.h"

#include "core/Dru.h"
#include "engine/FrameAnimation.h"
#include "engine/Motion.h"
#include "player/UserInfoModel.h"
#include "ui/Rest.h"
#include "ui/SweepingLight.h"

namespace city {
using namespace player;

namespace {
constexpr char kName[] = "attraction";
constexpr float kPause = 5;

Own<Node> flames(const Node& button) {
  auto flames = make<FrameAnimation>("Resources/main_city/a{}.png", 13, 0.125f);
  flames->setPosition({button.size().width / 2, button.size().height / 2});
  flames->start();
  restBeneathDialogs(*flames);
  return flames;
}

Own<Node> lightOver(const Node& button, std::string_view shape) {
  return sweepingLight(shape, {button.size().width / 2, button.size().height / 2}, kPause);
}
}  // namespace

void showAttractions(BaseView& mainView) {
  const int64_t level = commander().level;
  const auto show = [&](const char* name, bool isWanted, auto make) {
    Node& button = mainView.InjectView(name);
    Node* shown = button.child(kName);
    if (shown && !isWanted) shown->remove();
    if (!shown && isWanted) button.add(make(button)).name = kName;
  };
  // The level ranges don't overlap, so at most one button is marked: level 19 lights activityBtn2
  // unless isAudit is set, 20 and 35 light activityBtn1, and from 36 on nothing is shown.
  show("campaignBtn", level < 10, flames);
  show("activityBtn2", level >= 10 && level < 20 && !dru.isAudit,
       [](const Node& button) { return lightOver(button, "Resources/common/img/shade2.png"); });
  show("activityBtn1", level >= 20 && level <= 35,
       [](const Node& button) { return lightOver(button, "Resources/main_city/q1.png"); });
}

}  // namespace city
