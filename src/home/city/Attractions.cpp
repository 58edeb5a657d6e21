#include "city/Attractions.h"

#include "core/Dru.h"
#include "engine/FrameAnimation.h"
#include "engine/Motion.h"
#include "engine/Stencil.h"
#include "player/UserInfoModel.h"

namespace city {
using namespace player;

namespace {
constexpr char kName[] = "attraction";
constexpr float kSweep = 1, kPause = 5;

Own<Node> flames(const Node& button) {
  auto flames = make<FrameAnimation>("Resources/main_city/a{}.png", 13, 0.125f);
  flames->setPosition({button.size().width / 2, button.size().height / 2});
  flames->start();
  return flames;
}

// Only within the button's shape.
Own<Node> sweepingLight(const Node& button, std::string_view shape) {
  auto stencil = make<Stencil>(shape);
  const Size size = button.size();
  stencil->shape().setPosition({size.width / 2, size.height / 2});
  Sprite& light = stencil->add(make<Sprite>("Resources/main_city/q2.png"));
  const float out = light.size().width / 2;
  const Point from{-out, size.height / 2}, to{size.width + out, size.height / 2};
  stencil->run(Forever(Sequence(Call([&light, from, to] {
                                  light.setPosition(from);
                                  light.run(MoveTo(kSweep, to));
                                }),
                                Wait(kSweep + kPause))));
  return stencil;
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
  show("campaignBtn", level < 10, flames);
  show("activityBtn2", level >= 10 && level < 20 && !dru.isAudit,
       [](const Node& button) { return sweepingLight(button, "Resources/common/img/shade2.png"); });
  show("activityBtn1", level >= 20 && level <= 35,
       [](const Node& button) { return sweepingLight(button, "Resources/main_city/q1.png"); });
}

}  // namespace city
