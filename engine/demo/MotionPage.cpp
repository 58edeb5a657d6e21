#include "base/Text.h"
#include "engine/Button.h"
#include "engine/Digits.h"
#include "engine/Stage.h"
#include "engine/demo/Pages.h"

namespace {
constexpr Color kPale{200, 205, 195}, kRed{255, 120, 90};

Label& addName(Node& to, const char* name, Point at) {
  Label& label = to.add(make<Label>(name, TextStyle{.size = 16, .color = kPale}));
  label.setPosition(at);
  return label;
}

// Each course carries its token from left to right in the same time.
void showCourses(Node& lanes) {
  const std::pair<const char*, Ease> courses[] = {
      {"linear", nullptr},
      {"sineIn", sineIn},
      {"sineOut", sineOut},
      {"sineInOut", sineInOut},
      {"exponentialIn", exponentialIn},
      {"exponentialOut", exponentialOut},
      {"exponentialInOut", exponentialInOut},
      {"backIn", backIn},
      {"backOut", backOut},
      {"backInOut", backInOut},
      {"powerIn(3)", powerIn(3)},
      {"powerOut(3)", powerOut(3)},
      {"powerInOut(3)", powerInOut(3)},
  };
  float y = lanes.size().height;
  for (const auto& [name, course] : courses) {
    y -= lanes.size().height / std::size(courses);
    addName(lanes, name, {0, y + 16}).setAnchor({0, 0.5f});
    Sprite& line = lanes.add(make<Sprite>("Resources/common/img/line.png"));
    line.setPosition({300, y + 4});
    Sprite& token = lanes.add(make<Sprite>("tank/little_icon/14.png"));
    const Point start{190, y + 18};
    token.setPosition(start);
    token.run(Forever(Sequence(Wait(0.4f), MoveTo(1.6f, start + Point{220, 0}).eased(course), Wait(0.6f), Place(start))));
  }
}

void showMotions(Node& yard) {
  struct Kind {
    const char* name;
    Motion motion;
  };
  auto& number = yard.add(make<Digits>("Resources/common/num/2.png", "-+0123456789%"));
  const Kind kinds[] = {
      {"MoveBy", Sequence(MoveBy(0.6f, {0, 30}), MoveBy(0.6f, {0, -30}))},
      {"CurveBy", Sequence(CurveBy(0.8f, {-60, 40}, {60, 40}, {0, 0}), Wait(0.4f))},
      {"ScaleTo", Sequence(ScaleTo(0.5f, 1.4f), ScaleTo(0.5f, -1, 1), ScaleTo(0.5f, 1))},
      {"TurnBy", TurnBy(2, 360)},
      {"SkewTo", Sequence(SkewTo(0.6f, {25, 0}), SkewTo(0.6f, {-25, 0}))},
      {"FadeOut, FadeIn", Sequence(FadeOut(0.7f), FadeIn(0.7f))},
      {"TintTo", Sequence(TintTo(0.7f, kRed), TintTo(0.7f, {}))},
      {"Repeat, Wait", Sequence(Repeat(3, Sequence(MoveBy(0.1f, {0, 18}), MoveBy(0.1f, {0, -18}))), Wait(0.8f))},
      {"Together", Together(TurnBy(1.2f, -360), Sequence(ScaleTo(0.6f, 0.6f), ScaleTo(0.6f, 1)))},
      {"Follow", Sequence(Follow(1.2f, [&number](float way) { number.setText(std::to_string(int(way * 999))); }), Wait(0.5f))},
  };
}
}  // namespace

void showMotion(Node& page) {
  showCourses(*page.find("lanes"));
  showMotions(*page.find("yard"));
  auto& speed = part<Button>(page, "speedBtn");
  speed.onClick = [&speed] {
    float& now = Stage::current().speed;
    now = now < 3 ? now + 1 : 1;
    speed.setPicture(fillIn("Resources/battle/btn_speed%d.png", int(now)));
  };
}
