#include "ui/Hint.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "base/Text.h"
#include "core/BaseModel.h"
#include "core/DRUPlaySound.h"
#include "engine/Boxes.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Painter.h"
#include "engine/Stage.h"
#include "engine/TextBox.h"
#include "ui/Alert.h"
#include "ui/BaseScene.h"
#include "ui/ShownNodes.h"
#include "ui/TapAnswer.h"
#include "ui/WaysOut.h"

namespace {
constexpr int kToastZ = 20;
constexpr size_t kMostToasts = 30;  // a server may flood him with words; then the oldest go
constexpr Size kOnStrip{560, 36};   // what words may cover of their strip
constexpr float kLongestLine = 760, kApart = 6;
constexpr float kHeader = 56;  // of the window's upper edge: there stand a screen's title and the city's purse
constexpr float kUsualHeight = 0.6f, kAboveQuestions = 0.87f, kBeneathChoices = 0.0625f;  // of the window
constexpr float kOpens = 0.1f, kRises = 0.5f;                                             // seconds
constexpr double kTogether = 0.1;  // what comes so soon after each other came at once

Point at(float across, float up) {
  Size window = Stage::current().size();
  return {window.width * across, window.height * up};
}

// What he has to choose from ends with a button to cancel it, and fills its dialog up to the close button.
bool hasChoices(Node& dialog) {
  const auto isCancel = [](const Node& node) { return node.name.find("cancel") != std::string::npos; };
  return !shownNodes(dialog, isCancel).empty();
}

bool isForm(Node& dialog) {
  return !shownNodes(dialog, [](const Node& node) { return dynamic_cast<const TextBox*>(&node) != nullptr; }).empty();
}

// A question must be read before it is answered, choices be seen by whoever is told to choose, and so must what he has
// written, also when the server finds the fault in it.
Point usualPlace() {
  if (alert().isOpen()) return at(0.5f, kAboveQuestions);
  Node* dialog = runningScene().dialogStack.currentView();
  const bool isBeneath = dialog && (isForm(*dialog) || (TapAnswer::isGiven() && hasChoices(*dialog)));
  return at(0.5f, isBeneath ? kBeneathChoices : kUsualHeight);
}

float heightOf(Node& toast) {
  const Node& strip = *toast.find("bg");
  return strip.size().height * strip.scaleY();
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

// It is there before the words on it and goes after them, so that nothing shines through while they fade.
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

// The sums in a purse, as layouts call them.
bool isInPurse(const Node& node) {
  constexpr std::string_view sums[] = {"silverTxt",  "diamondTxt",  "energyTxt", "coinTxt",    "diamond",
                                       "silver_num", "diamond_num", "blueIron",  "purpleIron", "orangeIron"};
  return std::ranges::count(sums, node.name);
}

// Where a pile may end whose upper edge would be `top`, so that its words hide no purse and no close button.
float clearOfButtons(float top, float height, float middle = Stage::current().centre().x,
                     float width = kOnStrip.width) {
  const Size window = Stage::current().size();
  const Rect words{middle - width / 2, 0, width, window.height};
  const auto isKept = [](const Node& node) { return leadsOut(node) || isInPurse(node); };
  std::vector<std::pair<float, float>> kept;  // from the uppermost
  for (const Node* node : shownNodes(runningScene(), isKept)) {
    const Rect box = boxOnStage(*node);
    if (common(box, words).width >= 0 && box.y > window.height / 2) kept.push_back({box.y, box.y + box.height});
  }
  std::ranges::sort(kept, std::greater());
  for (const auto& [foot, head] : kept)
    if (foot - kApart < top && head + kApart > top - height) top = foot - 2 * kApart;
  return top;
}

float clearOfTitle(float top, float height) {
  return clearOfButtons(std::min(top, Stage::current().size().height - kHeader), height);
}

// Where a number ends that would rise so far.
float endOfRise(Point end) {
  constexpr Size kNumber{250, 40};
  return clearOfButtons(end.y + kNumber.height / 2, kNumber.height, end.x, kNumber.width) - kNumber.height / 2;
}

// It keeps its pace while it fades, or the next one would run into it.
Motion rise(Point from, float seconds, float ratio) {
  const float whole = ((Stage::current().size().height + from.y) / ratio - from.y) * 5 / 3;
  const float way = (whole > 0 ? std::max(0.f, endOfRise({from.x, from.y + whole}) - from.y) : whole) * 3 / 5;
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
  steps.push_back(Together(MoveTo(seconds / 3, {from.x, endOfRise({from.x, Stage::current().size().height * 0.9f})}),
                           FadeOut(seconds / 3), ScaleTo(seconds / 6, 1.1f)));
  steps.push_back(Remove());
  return InTurn(std::move(steps));
}

Motion stay(float seconds) { return Sequence(Wait(seconds / 6), FadeOut(seconds / 6), Remove()); }
Motion stamp(float seconds) {
  return Sequence(Together(ScaleTo(seconds / 12, 1).eased(powerOut(seconds / 12)), FadeIn(seconds / 6)), stay(seconds));
}

// All lists wait in one line, or the numbers of two would rise through each other. Under a busy finger they come faster
// than they can be read, so those of a kind add up while they wait, and the line stays short.
class RisingNumbers : public BaseModel {
 public:
  void add(const Attribute::Params& change, Point position) {
    if (waiting_.empty()) awaitTurn();
    const double now = Stage::current().realClock.now();
    const auto alike = std::ranges::find_if(waiting_, [&](const Waiting& other) {
      return other.change.attributeImg == change.attributeImg && other.change.numType == change.numType;
    });
    if (alike == waiting_.end()) return waiting_.push_back({change, position, now});
    alike->change.value = alike->change.value.number() + change.value.number();
    alike->since = now;
  }

 private:
  struct Waiting {
    Attribute::Params change;
    Point position;
    double since;
  };
  static constexpr float kApart = 0.3f;  // seconds

  void awaitTurn() {
    Stage::current().clock.after(login().life, kApart, [this] { raiseFirst(); });
  }

  void raiseFirst() {
    auto [change, position, since] = waiting_.front();
    waiting_.pop_front();
    if (!waiting_.empty()) awaitTurn();
    if (hint().isCovered(since)) return;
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
  Stage::current().realClock.every(node().visit(), 0, [this](float) {
    const auto& questions = alert().node().children();
    const size_t open = size_t(runningScene().dialogStack.size()) + questions.size();
    const Ref<> front = questions.empty() ? runningScene().dialogStack.currentView() : questions.back().get();
    const Ref<> screen = runningScene().controllerStack.currentView();
    if (open > open_ || (open && open == open_ && front != front_))
      giveWay();  // one may take another's place
    else if (open < open_ || screen != screen_)
      forgetAnswers();
    open_ = open;
    front_ = front;
    screen_ = screen;
  });
}

void Hint::onExit() {
  node().removeChildren();  // or they would go on when the scene comes back
}

bool Hint::isCovered(double since) const { return since + kTogether < openedAt_; }

// A dialog or a question has opened. What was told before ends, and what came together with it makes room.
void Hint::giveWay() {
  openedAt_ = Stage::current().realClock.now();
  for (const Shown& shown : std::vector(shown_))
    if (shown.toast && isCovered(shown.since)) shown.toast->remove();
  const Point usual = at(0.5f, kUsualHeight);
  const float way = at(0.5f, kAboveQuestions).y - usual.y;
  for (Told& told : told_) {
    if (!told.toast || told.place != usual) continue;
    told.place.y += way;
    told.y += way;
    told.toast->run(MoveBy(kOpens, {0, way}));
  }
  if (alert().isOpen()) clearPictures();
}

// What he has gained shows beneath the question, too.
void Hint::clearPictures() {
  std::vector<Ref<>> pictures;
  for (const auto& toast : node().children())
    if (std::ranges::none_of(told_, [&](const Told& told) { return told.toast.get() == toast.get(); }))
      pictures.push_back(*toast);
  for (const Ref<>& picture : pictures) picture->remove();
}

// Where he has tapped is gone, and so is what was said of it. What came together with the change is still to be read.
void Hint::forgetAnswers() {
  const double now = Stage::current().realClock.now();
  for (const Shown& shown : std::vector(shown_))
    if (shown.toast && shown.answersTap && shown.since + kTogether < now) shown.toast->remove();
}

void Hint::add(Own<Node> toast) {
  std::erase_if(shown_, [](const Shown& shown) { return !shown.toast; });
  shown_.push_back({*toast, Stage::current().realClock.now(), TapAnswer::isGiven()});
  node().add(std::move(toast), kToastZ);
}

void Hint::show(const std::string& text, float seconds) {
  if (!text.empty()) floatToast(create<Toast>(text), std::max(seconds, readingTime(text)), usualPlace(), text);
}
void Hint::show(const TextToast& toast, float seconds, std::optional<Point> position) {
  floatToast(create<Toast3>(toast), std::max(seconds, readingTime(toast.text)), position.value_or(usualPlace()),
             toast.critMultiple > 1 ? "" : toast.text);
}
void Hint::show(const AwardToast& toast, float seconds, std::optional<Point> position) {
  floatToast(create<Toast2>(toast), seconds, position.value_or(usualPlace()));
}

// What is being told already isn't told twice, however often he taps.
void Hint::floatToast(Own<Node> toast, float seconds, Point place, const std::string& words) {
  const double now = Stage::current().clock.now();
  std::erase_if(told_, [](const Told& told) { return !told.toast; });
  for (const Told& told : told_) {
    if (!words.empty() && told.words == words && told.until > now) return;
    if (told.place == place) seconds = std::max(seconds, float(told.until - now));  // or it would rise into that one
  }
  if (told_.size() >= kMostToasts) {
    told_.front().toast->remove();
    told_.erase(told_.begin());
  }
  told_.push_back({*toast, place, heightOf(*toast), place.y, words, now + kOpens + seconds});
  pile(place);
  toast->setScale(1, 0.1f);
  toast->run(Sequence(ScaleTo(kOpens, 1), Wait(seconds), Call([this, &it = *toast] { leave(it); })));
  add(std::move(toast));
  DRUPlaySound::playEffect(SoundType::CHANNEL_2_TIPS);
}

// The latest comes from beneath, together with those that it pushes up; no words peep out between them. Where they have
// no room left above, it stands lower.
void Hint::pile(Point place) {
  float height = 0;
  for (const Told& told : told_)
    if (told.place == place) height += told.height;
  Told& latest = told_.back();
  float top = clearOfTitle(place.y - latest.height / 2 + height, height), push = 0;
  for (Told& told : told_) {
    if (told.place != place) continue;
    const float y = top - told.height / 2;
    top -= told.height;
    if (&told != &latest)
      push = std::max(0.f, y - told.y);
    else
      told.toast->setPosition({place.x, y - push});
    told.toast->run(MoveBy(kOpens, {0, push}));
    told.y = &told == &latest ? y : told.y + push;
  }
}

// It rises no farther than the uppermost of its pile can.
void Hint::leave(Node& toast) {
  const auto it = std::ranges::find_if(told_, [&](const Told& told) { return told.toast.get() == &toast; });
  const Point place = it->place;
  float top = 0;
  for (const Told& told : told_)
    if (told.toast && told.place == place) top = std::max(top, told.y + told.height / 2);
  const float way = clearOfTitle(top + 80, 80) - top;
  toast.run(Sequence(MoveBy(kRises, {0, std::max(0.f, way)}), Remove()));
}

void Hint::showImageToast(Own<Node> toast, ToastMotion motion, float seconds, std::optional<Point> position,
                          float ratio) {
  if (!toast || alert().isOpen()) return;
  if (motion == ToastMotion::Stamp && isStamped(*toast, seconds)) return;
  const Point from = position.value_or(at(0.5f, 0.7f));
  toast->setPosition(from);
  toast->setOpacity(motion == ToastMotion::Rise ? 125 : 0);
  if (motion == ToastMotion::Stamp) toast->setScale(3);
  toast->run(motion == ToastMotion::Rise   ? rise(from, seconds, ratio)
             : motion == ToastMotion::Roll ? roll(viewOf<Attribute>(*toast), from, seconds)
                                           : stamp(seconds));
  add(std::move(toast));
}

// Under a busy finger the same stamp comes again before the former has gone: that one stays longer.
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
  const float fades = std::max(50.f, (right - left) / 3);  // beyond either end
  auto strip = make<Strip>("Resources/common/img/tip_detail.png");
  strip->setSize({right - left + 2 * fades, std::max(height, 42.f)});
  strip->setPosition({(left + right) / 2, middle});
  toast.add(std::move(strip), -1);
}

void showSomeImageToast(const std::vector<Attribute::Params>& changes, Point position) {
  for (const Attribute::Params& change : changes) model<RisingNumbers>().add(change, position);
}
