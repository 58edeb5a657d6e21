#include "ui/Hint.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "base/Text.h"
#include "core/BaseModel.h"
#include "core/DRUPlaySound.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "ui/Alert.h"
#include "ui/BaseScene.h"

namespace {
constexpr int kToastZ = 20;
// A server may flood him with words. Then the oldest go of those that float at a place, and of those that take turns
// the newest aren't told.
constexpr size_t kMostToasts = 30;
constexpr Size kOnStrip{560, 36};  // what words may cover of their strip, which fades towards its ends
constexpr float kLongestLine = 760;
constexpr float kUsualHeight = 0.6f, kAboveQuestions = 0.82f;  // of the window

Point at(float across, float up) {
  Size window = Stage::current().size();
  return {window.width * across, window.height * up};
}

// Long words wrap, and their strip grows with them.
void write(BaseView& toast, Label& label, const std::string& text) {
  label.setText(text);
  label.setAlignment({0.5f, 0.5f});
  if (label.size().width > kLongestLine) label.setSize({kLongestLine, 0});
  Node& strip = toast.InjectView("bg");
  const float moreLines = std::max(0.f, label.size().height - kOnStrip.height);
  strip.setScale(std::max(1.f, label.size().width / kOnStrip.width), strip.scaleY() + moreLines / strip.size().height);
}

// Left of the words, which begin there.
void setCrit(BaseView& toast, int multiple, float left) {
  if (multiple <= 1) return;
  auto& crit = toast.InjectView<Sprite>("crit");
  crit.setPicture(fillIn("Resources/toast/bj_ty_%d.png", multiple));
  crit.setPosition({left - 60, crit.position().y});
}

struct Toast2 : BaseView {
  explicit Toast2(const AwardToast& told) : BaseView("view/common/Toast2") {
    auto& tipLabel = InjectView<Label>("tipLabel");
    auto& icon = InjectView<Sprite>("icon");
    auto& num = InjectView<Label>("num");
    if (!told.tipTxt.empty()) tipLabel.setText(told.tipTxt);
    icon.setPicture(told.icon);
    icon.setScale(told.iconScale);
    num.setText("x " + numberText(told.num));

    constexpr float room = 100;  // for the icon; the three stand together in the middle
    float x = (tipLabel.size().width - room - num.size().width) / 2;
    tipLabel.setPosition({x, tipLabel.position().y});
    icon.setPosition({x + room / 2, icon.position().y});
    num.setPosition({x + room, num.position().y});
    setCrit(*this, told.critMultiple, x - tipLabel.size().width);
  }
};

struct Toast3 : BaseView {
  explicit Toast3(const TextToast& told) : BaseView("view/common/Toast3") {
    auto& text = InjectView<Label>("text");
    write(*this, text, told.text);
    setCrit(*this, told.critMultiple, -text.size().width / 2);
  }
};

float usualHeight() { return alert().node().children().empty() ? kUsualHeight : kAboveQuestions; }

float readingTime(const std::string& text) {
  constexpr float kLetter = 0.05f, kWideLetter = 0.14f;  // seconds
  const auto wide = float(std::ranges::count_if(text, [](char byte) { return uint8_t(byte) >= 0xe0; }));
  return wide * kWideLetter + (float(text.size()) - 3 * wide) * kLetter;
}

void raise(Node& layer, Own<Node> toast, Point from, float seconds, std::function<void()> gone) {
  toast->setPosition(from);
  toast->setScale(1, 0.1f);
  toast->run(Sequence(ScaleTo(0.1f, 1), Wait(seconds), MoveBy(0.5f, {0, 80}), Call(std::move(gone)), Remove()));
  layer.add(std::move(toast), kToastZ);
  DRUPlaySound::playEffect(SoundType::CHANNEL_2_TIPS);
}

// It keeps its pace while it fades, or the next one would run into it.
Motion rise(Point from, float seconds, float ratio) {
  const float way = (Stage::current().size().height + from.y) / ratio - from.y;
  return Sequence(Together(MoveBy(seconds / 2, {0, way}), FadeIn(seconds / 2)),
                  Together(MoveBy(seconds / 3, {0, way * 2 / 3}), ScaleTo(seconds / 3, 1.1f), FadeOut(seconds / 3)),
                  Remove());
}

// 1, 2, 4, 7, 12 ... up to its value, one step a frame, then away.
Motion roll(Attribute& number, Point from, float seconds) {
  const double target = number.number();
  number.update(1);
  auto show = [&number](double value) {
    return Sequence(Call([=, &number] { number.update(value); }), Wait(1 / 60.f));
  };
  std::vector<Motion> steps{FadeIn(0.1f)};
  for (double value = 2; value < target; value = std::ceil(value * 1.7)) steps.push_back(show(value));
  steps.push_back(show(target));
  steps.push_back(Together(MoveTo(seconds / 3, {from.x, Stage::current().size().height * 0.9f}), FadeOut(seconds / 3),
                           ScaleTo(seconds / 6, 1.1f)));
  steps.push_back(Remove());
  return InTurn(std::move(steps));
}

Motion stamp(float seconds) {
  return Sequence(Together(ScaleTo(seconds / 12, 1).eased(powerOut(seconds / 12)), FadeIn(seconds / 6)),
                  Wait(seconds / 6), FadeOut(seconds / 6), Remove());
}

// All lists wait in one line, or the numbers of two would rise through each other. Under a busy finger they come faster
// than they can be read, so those of a kind add up while they wait, and the line stays short.
class RisingNumbers : public BaseModel {
 public:
  void add(const Attribute::Params& change, Point position) {
    if (waiting_.empty()) awaitTurn();
    const auto alike = std::ranges::find_if(waiting_, [&](const Waiting& other) {
      return other.change.attributeImg == change.attributeImg && other.change.numType == change.numType;
    });
    if (alike == waiting_.end())
      waiting_.push_back({change, position});
    else
      alike->change.value = alike->change.value.number() + change.value.number();
  }

 private:
  struct Waiting {
    Attribute::Params change;
    Point position;
  };
  static constexpr float kApart = 0.3f;  // seconds

  void awaitTurn() {
    Stage::current().clock.after(login().life, kApart, [this] { raiseFirst(); });
  }

  void raiseFirst() {
    auto [change, position] = waiting_.front();
    waiting_.pop_front();
    if (!waiting_.empty()) awaitTurn();
    change.hasMark = true;
    hint().showImageToast(create<Attribute>(change), ToastMotion::Rise, 1.5f, position);
  }

  std::deque<Waiting> waiting_;
};
}  // namespace

Toast::Toast(const std::string& text) : BaseView("widget/Toast") {
  write(*this, InjectView<Label>("Text_title"), text);
}

void Hint::show(const std::string& text, float seconds) {
  if (!text.empty()) floatToast(create<Toast>(text), std::max(seconds, readingTime(text)), {}, text);
}
void Hint::show(const TextToast& toast, float seconds, std::optional<Point> position) {
  floatToast(create<Toast3>(toast), std::max(seconds, readingTime(toast.text)), position, toast.text);
}
void Hint::show(const AwardToast& toast, float seconds, std::optional<Point> position) {
  floatToast(create<Toast2>(toast), seconds, position);
}

// What is being told already isn't told twice, however often he taps.
void Hint::floatToast(Own<Node> toast, float seconds, std::optional<Point> position, const std::string& words) {
  if (position && node().children().size() >= kMostToasts) node().children().front()->remove();
  if (position) return raise(node(), std::move(toast), *position, seconds, [] {});
  if (waiting_.size() >= kMostToasts) return;
  const bool isShown = shown_ && shownWords_ == words;
  if (!words.empty() && (isShown || std::ranges::count(waiting_, words, &Waiting::words))) return;
  waiting_.push_back({std::move(toast), seconds, words});
  if (!shown_) showFirst();
}

void Hint::showFirst() {
  if (waiting_.empty()) return;
  auto [toast, seconds, words] = std::move(waiting_.front());
  waiting_.pop_front();
  shown_ = *toast;
  shownWords_ = words;
  raise(node(), std::move(toast), at(0.5f, usualHeight()), seconds, [this] {
    shown_ = nullptr;
    showFirst();
  });
}

void Hint::giveWay() {
  const float goal = at(0.5f, kAboveQuestions).y;
  if (shown_ && shown_->position().y < goal) shown_->run(MoveBy(0.1f, {0, goal - shown_->position().y}));
}

void Hint::showImageToast(Own<Node> toast, ToastMotion motion, float seconds, std::optional<Point> position,
                          float ratio) {
  if (!toast) return;
  const Point from = position.value_or(at(0.5f, 0.7f));
  toast->setPosition(from);
  toast->setOpacity(motion == ToastMotion::Rise ? 125 : 0);
  if (motion == ToastMotion::Stamp) toast->setScale(3);
  toast->run(motion == ToastMotion::Rise   ? rise(from, seconds, ratio)
             : motion == ToastMotion::Roll ? roll(viewOf<Attribute>(*toast), from, seconds)
                                           : stamp(seconds));
  node().add(std::move(toast), kToastZ);
}

Hint& hint() { return runningScene().hintLine; }

void showSomeImageToast(const std::vector<Attribute::Params>& changes, Point position) {
  for (const Attribute::Params& change : changes) model<RisingNumbers>().add(change, position);
}
