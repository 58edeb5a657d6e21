/*
 * Shows on one page what motions can do. In the lanes, tokens run the same way with different
 * easing, so that the courses can be compared side by side. In the yard, each icon of a grid
 * repeats one motion or a combination of several. A button changes the speed of the whole stage.
 */
#include "base/Text.h"
#include "engine/Button.h"
#include "engine/Digits.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "engine/demo/Pages.h"

namespace {
constexpr Color kCaption{200, 205, 195};

// Returns the label so that the caller can go on to adjust it, as the lanes do with the anchor.
Label& addName(Node& to, const char* name, Point at) {
  Label& label = to.add(make<Label>(name, TextStyle{.size = 16, .color = kCaption}));
  label.setPosition(at);
  return label;
}

// Shows the courses that a motion can take: in each lane a token goes from left to right, all in the same time.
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
      {"powerOut(3)", powerOut(3)},
  };
  float y = lanes.size().height;
  for (const auto& [name, course] : courses) {
    // Lowered before use, so the lanes fill the height from the top and the last one lies at 0.
    // With 11 courses and a height of 550, y goes 500, 450 and so on down to 0.
    y -= lanes.size().height / std::size(courses);
    addName(lanes, name, {0, y + 16}).setAnchor({0, 0.5f});
    Sprite& line = lanes.add(make<Sprite>("Resources/common/img/line.png"));
    line.setPosition({300, y + 4});
    Sprite& token = lanes.add(make<Sprite>("tank/little_icon/14.png"));
    const Point start{190, y + 18};
    token.setPosition(start);
    // A round takes 0.4 + 1.6 + 0.6 = 2.6 seconds in every lane, which keeps the tokens in step.
    // Place brings the token back, for MoveTo has a fixed goal and the second round would
    // otherwise have no way to go.
    token.run(
        Forever(Sequence(Wait(0.4f), MoveTo(1.6f, start + Point{220, 0}).eased(course), Wait(0.6f), Place(start))));
  }
}

void showMotions(Node& yard) {
  constexpr int columns = 4;
  constexpr Size cell{120, 143};
  // The motions below go on after this function has returned. They may refer to the number and the
  // launcher because both belong to the yard.
  auto& number = yard.add(make<Digits>("Resources/common/num/2.png", "-+0123456789%"), 1);
  auto& launcher = yard.add(make<Node>(), 1);
  // Each motion that changes its icon ends as it began, since it is repeated for ever: a MoveBy
  // without its way back would carry the icon off a little farther each round. In "moves add up"
  // both parts last 1.6 seconds, 2 times 0.8 and 4 times 0.4, so they come home together.
  const std::pair<const char*, Motion> motions[] = {
      {"MoveBy", Sequence(MoveBy(0.6f, {0, 30}), MoveBy(0.6f, {0, -30}))},
      {"ScaleTo", Sequence(ScaleTo(0.5f, 1.4f), ScaleTo(0.5f, -1, 1), ScaleTo(0.5f, 1))},
      {"TurnBy", TurnBy(2, 360)},
      {"FadeOut, FadeIn", Sequence(FadeOut(0.7f), FadeIn(0.7f))},
      {"Repeat, Wait", Sequence(Repeat(3, Sequence(MoveBy(0.1f, {0, 18}), MoveBy(0.1f, {0, -18}))), Wait(0.8f))},
      {"Together", Together(TurnBy(1.2f, -360), Sequence(ScaleTo(0.6f, 0.6f), ScaleTo(0.6f, 1)))},
      {"moves add up", Together(Sequence(MoveBy(0.8f, {50, 0}), MoveBy(0.8f, {-50, 0})),
                                Repeat(4, Sequence(MoveBy(0.2f, {0, 20}), MoveBy(0.2f, {0, -20}))))},
      {"Follow",
       Sequence(Follow(1.2f, [&](float way) { number.setText(std::to_string(int(way * 999))); }), Wait(0.5f))},
      {"Call, Remove", Sequence(Call([&] {
                                  // A round lasts 0.4 seconds and a star 0.9, so up to three stars
                                  // are in the air at once. Without Remove, the faded ones would
                                  // pile up in the launcher.
                                  auto& star = launcher.add(make<Sprite>("Resources/common/icon/JDZ_4.png"));
                                  star.run(Sequence(Together(MoveBy(0.9f, {0, 50}), FadeOut(0.9f)), Remove()));
                                }),
                                Wait(0.4f))},
  };
  for (size_t i = 0; i < std::size(motions); ++i) {
    // The division i / columns is one of whole numbers and gives the row. For i = 5 that is column
    // 1 and row 1, so the middle lies 180 from the left and 214.5 below the top.
    Point middle{(i % columns + 0.5f) * cell.width, yard.size().height - (i / columns + 0.5f) * cell.height};
    addName(yard, motions[i].first, middle - Point{0, 55});
    Sprite& icon = yard.add(make<Sprite>(fillIn("Resources/common/icon/b%d.png", int(1 + i % 5))));
    icon.setPosition(middle);
    icon.run(Forever(motions[i].second));
    number.setPosition(middle - Point{cell.width, 0});  // after the loop, the number stands on the last icon but one
    launcher.setPosition(middle);
  }
}
}  // namespace

void showMotion(Node& page) {
  showCourses(*page.find("lanes"));
  showMotions(*page.find("yard"));
  auto& speed = part<Button>(page, "speedBtn");
  speed.onClick = [&speed] {
    float& now = Stage::current().speed;
    // `now` refers to the stage's own speed, so this changes it for the whole stage: from 1 to 2,
    // then 3, then back to 1.
    now = now < 3 ? now + 1 : 1;
    speed.setPicture(fillIn("Resources/battle/btn_speed%d.png", int(now)));
  };
}
