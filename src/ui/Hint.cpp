#include "ui/Hint.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "base/Text.h"
#include "core/BaseModel.h"
#include "core/DRUPlaySound.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Painter.h"
#include "engine/Stage.h"
#include "ui/Alert.h"
#include "ui/BaseScene.h"

namespace {
constexpr int kToastZ = 20;
constexpr int kMostPiled = 3;  // messages shown at a time, before the oldest goes; more would cover the resources above
constexpr Size kOnStrip{560, 36};  // the part of a toast's dark strip that words may cover
constexpr float kLongestLine = 760, kOneLine = 75;
// Height of the window's upper part, where a screen's title or the city's resources stand.
constexpr float kHeader = 56;
constexpr float kUsualHeight = 0.6f, kBeneathDialogs = 0.047f;  // parts of the window's height
constexpr float kOpens = 0.1f, kRises = 0.5f;                   // seconds
constexpr double kTogether = 0.1;  // seconds; a message this young when a dialog opens belongs to it, and stays

// Whether a dialog or a question is open. Messages then appear beneath it, where they cover nothing that the player
// reads, chooses or writes.
bool isCovered() { return alert().isOpen() || runningScene().dialogStack.size() > 0; }

// The height at which new messages appear.
float usualHeight() { return Stage::current().size().height * (isCovered() ? kBeneathDialogs : kUsualHeight); }

float heightOf(Node& toast) {
  const Node& strip = *toast.find("bg");
  return strip.size().height * strip.scaleY();
}

// Writes a toast's words. Long words wrap, and the strip behind them grows.
void write(BaseView& toast, Label& label, const std::string& text) {
  label.setText(text);
  label.setAlignment({0.5f, 0.5f});
  if (label.size().width > kLongestLine) label.setSize({kLongestLine, 0});
  Node& strip = toast.InjectView("bg");
  const float moreLines = std::max(0.f, label.size().height - kOnStrip.height);
  strip.setScale(std::max(1.f, label.size().width / kOnStrip.width), strip.scaleY() + moreLines / strip.size().height);
}

// Shows the badge of a multiple, such as x2, left of the toast's words, which begin at `left`.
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

    constexpr float room = 100;  // for the icon; words, icon and number stand together in the middle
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

// The strip behind a toast's words. It appears before them and goes after them, so that nothing shines through while
// they fade.
struct Strip : Sprite {
  using Sprite::Sprite;
  void draw(Painter& painter) override {
    constexpr float kAhead = 3;
    const float opacity = painter.brush.opacity;
    painter.brush.opacity = std::min(1.f, kAhead * opacity);
    Sprite::draw(painter);
    painter.brush.opacity = opacity;
  }
};

float readingTime(const std::string& text) {
  constexpr float kLetter = 0.05f, kWideLetter = 0.14f;  // seconds
  const auto wide = float(std::ranges::count_if(text, [](char byte) { return uint8_t(byte) >= 0xe0; }));
  return wide * kWideLetter + (float(text.size()) - 3 * wide) * kLetter;
}

// Lets a toast rise and fade. It goes on rising while it fades, or the next toast would run into it, as far as the
// header.
Motion rise(Point from, float seconds, float ratio) {
  const float height = Stage::current().size().height;
  const float way = (height + from.y) / ratio - from.y;
  const float further = std::min(way * 2 / 3, height - kHeader - from.y - way);
  return Sequence(Together(MoveBy(seconds / 2, {0, way}), FadeIn(seconds / 2)),
                  Together(MoveBy(seconds / 3, {0, further}), ScaleTo(seconds / 3, 1.1f), FadeOut(seconds / 3)),
                  Remove());
}

// Counts a number up to its value, 1, 2, 4, 7, 12 ..., one step a frame; then the number goes away.
Motion roll(Attribute& number, Point from, float seconds) {
  const double target = number.number();
  number.update(1);
  auto show = [&number](double value) {
    return Sequence(Call([=, &number] { number.update(value); }), Wait(1 / 60.f));
  };
  std::vector<Motion> steps{FadeIn(0.1f)};
  for (double value = 2; value < target; value = std::ceil(value * 1.7)) steps.push_back(show(value));
  steps.push_back(show(target));
  steps.push_back(Together(MoveTo(seconds / 3, {from.x, 0.9f * Stage::current().size().height}), FadeOut(seconds / 3),
                           ScaleTo(seconds / 6, 1.1f)));
  steps.push_back(Remove());
  return InTurn(std::move(steps));
}

Motion stay(float seconds) { return Sequence(Wait(seconds / 6), FadeOut(seconds / 6), Remove()); }
Motion stamp(float seconds) {
  return Sequence(Together(ScaleTo(seconds / 12, 1).eased(powerOut(seconds / 12)), FadeIn(seconds / 6)), stay(seconds));
}

// The queue of rising numbers. All lists of changes share it, or the numbers of two lists would rise through each
// other. Numbers of one kind add up while they wait, so the queue stays short however quickly the player taps.
class RisingNumbers : public BaseModel {
 public:
  void add(const Attribute::Params& change, Point position) {
    if (waiting_.empty()) awaitTurn();
    const auto alike = std::ranges::find_if(waiting_, [&](const Waiting& other) {
      return other.change.attributeImg == change.attributeImg && other.change.numType == change.numType;
    });
    if (alike == waiting_.end()) return waiting_.push_back({change, position});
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
    auto number = create<Attribute>(change);
    const Attribute& figures = viewOf<Attribute>(*number);
    layStrip(*number, figures.left(), figures.right());
    hint().showImageToast(std::move(number), ToastMotion::Rise, 1.5f, position);
  }

  std::deque<Waiting> waiting_;
};
}  // namespace

Toast::Toast(const std::string& text) : BaseView("widget/Toast") {
  write(*this, InjectView<Label>("Text_title"), text);
}

void Hint::onEnter() {
  Stage::current().realClock.every(node().visit(), 0, [this](float) { look(); });
}

void Hint::onExit() {
  node().removeChildren();  // or the messages would go on when the scene comes back
  told_.clear();
}

// Called in each frame. When a screen, a dialog or a question has opened or closed, older messages with words go; when
// a question has opened, floating pictures go, too. A message that has appeared at the same moment as the dialog stays
// and moves to where it can be read. Its age is that at the last look, or one long frame would make it an older one.
void Hint::look() {
  const double before = std::exchange(looked_, Stage::current().realClock.now());
  const Ref<> front = frontmost();
  if (front == front_) return;
  front_ = front;
  std::erase_if(told_, [&](const Told& told) {
    const bool isOver = told.words.empty() ? alert().isOpen() && !told.isPiled : told.since + kTogether < before;
    if (isOver && told.toast) told.toast->remove();
    return isOver;
  });
  const float way = usualHeight() - std::exchange(height_, usualHeight());
  for (const Told& told : told_)
    if (told.isPiled && told.toast) told.toast->run(MoveBy(kOpens, {0, way}));
}

void Hint::show(const std::string& text, float seconds) {
  if (!text.empty()) floatToast(create<Toast>(text), std::max(seconds, readingTime(text)), {}, text);
}
void Hint::show(const TextToast& toast, float seconds, std::optional<Point> position) {
  floatToast(create<Toast3>(toast), std::max(seconds, readingTime(toast.text)), position,
             toast.critMultiple > 1 ? "" : toast.text);
}
void Hint::show(const AwardToast& toast, float seconds, std::optional<Point> position) {
  floatToast(create<Toast2>(toast), seconds, position);
}

// Words that are still shown aren't shown twice, however often the player taps. A new message appears beneath the
// others, pushes them up and stays longest. A message that has been pushed up goes without rising further.
void Hint::floatToast(Own<Node> toast, float seconds, std::optional<Point> position, const std::string& words) {
  look();
  height_ = usualHeight();
  const double now = Stage::current().clock.now();
  const bool isPiled = !position;
  const float height = heightOf(*toast), more = (height - kOneLine) / 2;  // further lines grow upwards
  float push = 0;
  std::erase_if(told_, [](const Told& told) { return !told.toast; });
  for (Told& told : told_) {
    if (!words.empty() && told.words == words && told.until > now)
      return void(told.since = Stage::current().realClock.now());
    if (isPiled && told.isPiled) push = height, seconds = std::max(seconds, float(told.until - now));
  }
  if (isPiled && std::ranges::count(told_, true, &Told::isPiled) >= kMostPiled) {
    const auto oldest = std::ranges::find(told_, true, &Told::isPiled);
    oldest->toast->remove();
    told_.erase(oldest);
  }

  const auto leave = [this, isPiled, more, &it = *toast] {
    const bool hasRisen = isPiled && it.position().y > height_ + more + 1;
    hasRisen ? it.remove() : void(it.run(Sequence(MoveBy(kRises, {0, 80}), Remove())));
  };
  toast->setPosition(position.value_or(Point{Stage::current().centre().x, height_ + more - push}));
  toast->setScale(1, 0.1f);
  toast->run(Sequence(ScaleTo(kOpens, 1), Wait(seconds), Call(leave)));
  add(std::move(toast), isPiled, words, now + kOpens + seconds);
  for (const Told& told : told_)
    if (told.isPiled && told.toast) told.toast->run(MoveBy(kOpens, {0, push}));
  DRUPlaySound::playEffect(SoundType::CHANNEL_2_TIPS);
}

void Hint::add(Own<Node> toast, bool isPiled, const std::string& words, double until) {
  told_.push_back({*toast, Stage::current().realClock.now(), isPiled, words, until});
  node().add(std::move(toast), kToastZ);
}

void Hint::showImageToast(Own<Node> toast, ToastMotion motion, float seconds, std::optional<Point> position,
                          float ratio) {
  if (!toast || alert().isOpen()) return;
  if (motion == ToastMotion::Stamp && isStamped(*toast, seconds)) return;
  const Point from = position.value_or(Point{Stage::current().centre().x, 0.7f * Stage::current().size().height});
  toast->setPosition(from);
  toast->setOpacity(motion == ToastMotion::Rise ? 125 : 0);
  if (motion == ToastMotion::Stamp) toast->setScale(3);
  toast->run(motion == ToastMotion::Rise   ? rise(from, seconds, ratio)
             : motion == ToastMotion::Roll ? roll(viewOf<Attribute>(*toast), from, seconds)
                                           : stamp(seconds));
  add(std::move(toast));
}

// Whether the same stamp is still shown, as when the player taps quickly. Then that one stays longer, and no second one
// is shown.
bool Hint::isStamped(const Node& again, float seconds) {
  const auto* picture = dynamic_cast<const Sprite*>(&again);
  for (const auto& toast : node().children()) {
    const auto* former = dynamic_cast<const Sprite*>(toast.get());
    if (!picture || !former || former->picture().file != picture->picture().file) continue;
    toast->stopMotions();
    toast->setScale(1);
    toast->setOpacity(255);
    toast->run(stay(seconds));
    return true;
  }
  return false;
}

Hint& hint() { return runningScene().hintLine; }

void layStrip(Node& toast, float left, float right) {
  layStrip(toast, left, right, toast.size().height / 2, toast.size().height);
}

void layStrip(Node& toast, float left, float right, float middle, float height) {
  const float fades = std::max(50.f, (right - left) / 3);  // how far the strip fades out beyond `left` and `right`
  auto strip = make<Strip>("Resources/common/img/tip_detail.png");
  strip->setSize({right - left + 2 * fades, std::max(height, 42.f)});
  strip->setPosition({(left + right) / 2, middle});
  toast.add(std::move(strip), -1);
}

void showSomeImageToast(const std::vector<Attribute::Params>& changes, Point position) {
  for (const Attribute::Params& change : changes) model<RisingNumbers>().add(change, position);
}
