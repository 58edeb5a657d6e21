#include "guide/ClickGuide.h"

#include <algorithm>

#include "battle/playBattle.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/Http.h"
#include "engine/Boxes.h"
#include "engine/Button.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "guide/GuideManager.h"

namespace guide {

namespace {
// Seconds for a target to appear, as screens take a moment to bring their buttons. Then there is nothing left to do
// with it, such as a free draw that has been used up, and the guide leaves out the sub-step.
constexpr float kPatience = 5;
constexpr float kHalt = 0.5f;  // a halt of the whole game counts as no more: nothing could appear in it
constexpr int kMostTries = 3;  // after so many taps without effect on its target the guide leaves out the sub-step
constexpr double kOneTry = 2;  // seconds in which several taps count as one try
constexpr float kFar = 10000, kHair = 0.01f;

// Where the arrow points, by the column `arrow_direc` of the guides' tables, which counts from 1: upwards, then on
// clockwise.
constexpr Point kDirections[] = {{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
constexpr float kBesideEdge = 90, kBesideCorner = 50, kBounce = 12;

double now() { return Stage::current().realClock.now(); }

Node* registered(const std::string& name) {
  const auto found = guideGate().targets.find(name);
  return found == guideGate().targets.end() ? nullptr : found->second.get();
}

bool isInBattle() { return registered(battle::kSpeedButton); }

// The node's box at its full size, whatever its scale.
Rect boxOf(const Node& node) {
  const Size size = node.size();
  const Point at = node.parent()->toStage(node.position());
  return {at.x - node.anchor().x * size.width, at.y - node.anchor().y * size.height, size.width, size.height};
}

std::optional<Rect> boxInView(const Node* node) {
  if (!node || !node->isSeen()) return std::nullopt;
  const Rect box = boxOf(*node);
  const Size window = Stage::current().size();
  return Rect{0, 0, window.width, window.height}.contains(middleOf(box)) ? std::optional(box) : std::nullopt;
}

void stretch(Node& node, Point from, Point to) {
  node.setPosition(from);
  node.setSize({to.x - from.x, to.y - from.y});
}
}  // namespace

ClickGuide::ClickGuide() : BaseView("view/guide/noviceGuide/ClickGuide") {
  for (Node*& shield : shields_) {
    shield = &node().add(make<Node>());
    shield->name = "shield";
    shield->setTouchHandler([this](const Touch& touch) {
      if (touch.phase == Touch::Began) touchedOutside();
    });
  }
  opening.setTouchHandler([this](const Touch& touch) { touchedInside(touch); });
  opening.setSwallowsTouches(false);
  fitSpeakers(*this);
  open(std::nullopt);
}

void ClickGuide::onEnter() {
  // A tap whose answer was lost is no try.
  listen(Http::DOUBT, [this](const Value& why) {
    if (why != int(Http::Outdated)) tries_ = std::max(0, tries_ - 1);
  });
}

void ClickGuide::updateRect(const Value& row) {
  row_ = row;
  target_.reset();
  tries_ = 0;
  looking_.stop();
  hideArrow();
  opening.name = row["step_key"].text();
  speak();
  open(isInBattle() ? std::optional(boxOf(*registered(battle::kSpeedButton))) : std::nullopt);

  // A battle that is only just opening hears no events before it is on the stage. So BATTLE_PLAY is sent by a motion,
  // which doesn't start before the stage shows this node.
  switch (row["type"].whole()) {
    case BattleStart:
      node().run(Sequence(Wait(0.1f), Call([] {
                            if (!isInBattle()) return model<GuideManager>().passOver();
                            EventUtil::dispatch(battle::BATTLE_PLAY);
                          })));
      break;
    case BattleResume:
      EventUtil::dispatch(battle::BATTLE_CONTINUE);
      break;
    case BattleResult:
      node().run(Sequence(Wait(1), Call([] {
                            EventUtil::dispatch(EventUtil::BATTLE_RESULT);
                            model<GuideManager>().next();
                          })));
      break;
    default:
      followTarget();
  }
}

// --- What the player sees

void ClickGuide::speak() {
  const int64_t side = row_["role_pos"].whole();
  InjectView("left").setVisible(side == OnLeft);
  InjectView("right").setVisible(side == OnRight);
  if (side != OnLeft && side != OnRight) return;

  Sprite& figure = InjectView<Sprite>(side == OnLeft ? "leftFigure" : "rightFigure");
  figure.setPicture(getGuideImg(row_[dru.isNoviceGuide ? "role_res" : "res"].text()));
  DialogueCell*& bubble = bubbles_[side - 1];
  if (!bubble) {
    const float width = figure.size().width * figure.scaleX(), beside = figure.size().width / 2;
    bubble = &addViewTo<DialogueCell>(*figure.parent());
    bubble->node().setPosition({side == OnLeft ? width + beside : -width - 180, 260});
  }
  bubble->updateViewData(row_, false);
}

// Follows the target in every frame: it may appear late, slide in, be scrolled away or vanish. An opening that stayed
// where the target was would let touches through to something else.
void ClickGuide::followTarget() {
  auto look = [this, waited = 0.f](float passed = 0) mutable {
    waited += std::min(passed, kHalt);
    if (!node().visible()) {
      aimAt(std::nullopt);
      waited = 0;
      return model<GuideManager>().catchUp();
    }
    const Node* target = registered(row_["des"].text());
    const auto* button = dynamic_cast<const Button*>(target);
    if (button && button->isSeen() && !button->bright()) return model<GuideManager>().goOn();
    aimAt(boxInView(target));
    if (target_ || row_["des"].text().empty()) waited = 0;
    if (waited <= kPatience) return;
    if (!guideGate().targets.contains(row_["des"].text()))
      reportFault("no screen has registered the guide's target " + row_["des"].text());
    model<GuideManager>().passOver();
  };
  looking_ = Stage::current().realClock.every(life(), 0, look);
  look();  // comes last, for it may end this sub-step
}

void ClickGuide::aimAt(const std::optional<Rect>& box) {
  if (box == target_) return;
  const bool isNew = !std::exchange(target_, box);
  hideArrow();
  open(box);
  if (box && point(*box) && isNew) playRings();
}

void ClickGuide::open(const std::optional<Rect>& box) {
  const Rect rect = box.value_or(Rect{-500, -500, 0, 0});
  const Point low{rect.x - kHair, rect.y - kHair}, high{rect.x + rect.width + kHair, rect.y + rect.height + kHair};
  opening.setVisible(box.has_value());
  stretch(opening, low, high);
  stretch(*shields_[0], {-kFar, -kFar}, {low.x, kFar});
  stretch(*shields_[1], {high.x, -kFar}, {kFar, kFar});
  stretch(*shields_[2], {low.x, -kFar}, {high.x, low.y});
  stretch(*shields_[3], {low.x, high.y}, {high.x, kFar});
  mark.setPosition(middleOf(rect));
  tip.setPosition(middleOf(rect));
}

bool ClickGuide::point(const Rect& box) {
  const int64_t direction = row_["arrow_direc"].whole() - 1;
  if (direction < 0 || direction >= std::ssize(kDirections)) return false;
  const Point way = kDirections[direction], bounce = way * kBounce;
  const float gap = way.x != 0 && way.y != 0 ? kBesideCorner : kBesideEdge;
  arrow.setRotation(180 + 45 * float(direction));
  arrow.setPosition(middleOf(box) - Point{way.x * (box.width / 2 + gap), way.y * (box.height / 2 + gap)});
  arrow.setVisible(true);
  arrow.run(Forever(Sequence(MoveBy(0.2f, bounce), MoveBy(0.2f, Point{} - bounce))));
  return true;
}

void ClickGuide::hideArrow() {
  arrow.stopMotions();
  arrow.setVisible(false);
}

void ClickGuide::playRings() {
  tip.stopMotions();
  addRing();
  tip.run(Sequence(Wait(0.1f), Call([this] { addRing(); })));
}

// A ring that closes in on the target.
void ClickGuide::addRing() {
  Sprite& ring = tip.add(make<Sprite>("Resources/guide/lead_24.png"));
  ring.setScale(6);
  ring.setOpacity(0);
  Stage::current().realClock.every(ring.life(), 0, [&ring](float) {
    if (ring.scaleX() <= 0.3f) return ring.remove();
    ring.setScale(ring.scaleX() - 0.18f);
    ring.setRotation(ring.rotation() + 7);
    ring.setOpacity(std::min(255, ring.opacity() + 20));
  });
  if (markIcon.visible()) return;
  markIcon.setVisible(true);
  markIcon.run(Forever(Sequence(ScaleTo(1, 1.2f), ScaleTo(1, 1))));
}

void ClickGuide::hideMark() {
  markIcon.stopMotions();
  markIcon.setScale(1);
  markIcon.setVisible(false);
}

// --- What the player does

void ClickGuide::touchedInside(const Touch& touch) {
  opening.setSwallowsTouches(false);
  if (touch.phase != Touch::Began) return;
  model<GuideManager>().awaitChange();
  tip.stopMotions();
  tip.removeChildren();
  if (isInBattle() || (tries_ > 0 && now() - triedAt_ < kOneTry)) return;
  triedAt_ = now();
  if (++tries_ <= kMostTries) return;
  opening.setSwallowsTouches(true);
  model<GuideManager>().passOver();
}

void ClickGuide::touchedOutside() {
  if (target_)
    playRings();
  else if (!dru.isNoviceGuide)
    model<GuideManager>().passOver();
}

}  // namespace guide
