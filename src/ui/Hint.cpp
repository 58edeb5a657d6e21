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
#include "ui/WaysOut.h"

namespace {
constexpr int kToastZ = 20;
constexpr size_t kMostToasts = 8;  // a server may flood him with words; then the oldest go
constexpr Size kAroundWords{56, 16};
constexpr float kLongestLine = 680, kLongWord = 60, kApart = 6;
constexpr float kHeader = 56;  // of the window's upper edge: there stand a screen's title and the city's purse
constexpr float kWordsHeight = 0.8f, kAwardHeight = 0.6f;      // of the window
constexpr float kStartsAt = 0.85f;                             // of its size
constexpr float kOpens = 0.1f, kRises = 0.5f, kFades = 0.15f;  // seconds

Point at(float across, float up) {
  Size window = Stage::current().size();
  return {window.width * across, window.height * up};
}

Sprite& plate(BaseView& toast) { return toast.InjectView<Sprite>("bg"); }

// The plate is as large as what stands on it; a badge stands left of the words.
void frame(BaseView& toast, Size words, int critMultiple = 0) {
  Sprite& bg = plate(toast);
  bg.setSize({words.width + kAroundWords.width, words.height + kAroundWords.height});
  if (critMultiple <= 1) return;
  auto& crit = toast.InjectView<Sprite>("crit");
  crit.setPicture(fillIn("Resources/toast/bj_ty_%d.png", critMultiple));
  const float room = crit.size().width;
  crit.setPosition({-(words.width + room) / 2, crit.position().y});
  bg.setSize({bg.size().width + room, bg.size().height});
  bg.setPosition({bg.position().x - room / 2, bg.position().y});
}

// Long words wrap into lines of about the same length.
void write(BaseView& toast, Label& label, const std::string& text, int critMultiple = 0) {
  label.setText(text);
  label.setAlignment({0.5f, 0.5f});
  const float width = label.size().width, lines = std::ceil(width / kLongestLine);
  if (lines > 1) label.setSize({std::min(kLongestLine, width / lines + kLongWord), 0});
  frame(toast, label.size(), critMultiple);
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
    frame(*this, {tipLabel.size().width + room + num.size().width, tipLabel.size().height}, told.critMultiple);
  }
};

struct Toast3 : BaseView {
  explicit Toast3(const TextToast& told) : BaseView("view/common/Toast3") {
    write(*this, InjectView<Label>("text"), told.text, told.critMultiple);
  }
};

float readingTime(const std::string& text) {
  constexpr float kLetter = 0.05f, kWideLetter = 0.14f;  // seconds
  const auto wide = float(std::ranges::count_if(text, [](char byte) { return uint8_t(byte) >= 0xe0; }));
  return wide * kWideLetter + (float(text.size()) - 3 * wide) * kLetter;
}

// When the dialog or question came that was opened last.
std::optional<double> lastOpened() {
  const auto& questions = alert().node().children();
  const Node* dialog = runningScene().dialogStack.currentView();
  return std::max(questions.empty() ? std::nullopt : questions.back()->seenSince(),
                  dialog ? dialog->seenSince() : std::nullopt);
}
// What comes in the same frame stands over it.
bool isCovered(double since) { return lastOpened() > since; }

// The sums in a purse, as layouts call them.
bool isInPurse(const Node& node) {
  constexpr std::string_view sums[] = {"silverTxt",  "diamondTxt",  "energyTxt", "coinTxt",    "diamond",
                                       "silver_num", "diamond_num", "blueIron",  "purpleIron", "orangeIron"};
  return std::ranges::count(sums, node.name);
}

// The upper edge of what would reach up to `top`, once it hides no purse and no close button.
float clearOfButtons(float top, Size size) {
  const Size window = Stage::current().size();
  top = std::min(top, window.height - kHeader);
  for (const Node* kept :
       shownNodes(runningScene(), [](const Node& node) { return leadsOut(node) || isInPurse(node); })) {
    const Point low = kept->toStage({0, 0}), high = kept->toStage({kept->size().width, kept->size().height});
    const bool isBeside = low.x > (window.width + size.width) / 2 || high.x < (window.width - size.width) / 2;
    if (!isBeside && low.y - kApart < top && high.y + kApart > top - size.height) top = low.y - 2 * kApart;
  }
  return top;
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

// Half of the time it is gone already. One that stays longer comes and goes no slower.
Motion stamp(float seconds) {
  const float change = std::min(seconds, 1.f) / 6;
  return Sequence(Together(ScaleTo(change / 2, 1).eased(powerOut(change / 2)), FadeIn(change)),
                  Wait(seconds / 2 - 2 * change), FadeOut(change), Remove());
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
    if (isCovered(since)) return;
    change.hasMark = true;
    hint().showImageToast(create<Attribute>(change), ToastMotion::Rise, 1.5f, position);
  }

  std::deque<Waiting> waiting_;
};
}  // namespace

Toast::Toast(const std::string& text) : BaseView("widget/Toast") {
  write(*this, InjectView<Label>("Text_title"), text);
}

void Hint::onEnter() {
  Stage::current().realClock.every(node().visit(), 0, [this](float) {
    for (size_t i = node().children().size(); i-- > 0;)
      if (Node& toast = *node().children()[i]; toast.seenSince() && isCovered(*toast.seenSince())) toast.remove();
  });
}

void Hint::show(const std::string& text, float seconds) {
  if (!text.empty())
    floatToast(create<Toast>(text), std::max(seconds, readingTime(text)), at(0.5f, kWordsHeight), text);
}
void Hint::show(const TextToast& toast, float seconds, std::optional<Point> position) {
  floatToast(create<Toast3>(toast), std::max(seconds, readingTime(toast.text)),
             position.value_or(at(0.5f, kAwardHeight)), toast.text);
}
void Hint::show(const AwardToast& toast, float seconds, std::optional<Point> position) {
  floatToast(create<Toast2>(toast), seconds, position.value_or(at(0.5f, kAwardHeight)));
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
  toast->makeSheet();  // tells since when it is seen
  Sprite& bg = plate(viewOf<BaseView>(*toast));
  told_.push_back({*toast, place, bg.size().height, place.y, words, now + kOpens + seconds});
  toast->setScale(kStartsAt);
  toast->run(ScaleTo(kOpens, 1));
  pile(place);
  toast->run(Sequence(Wait(kOpens + seconds), Call([this, &it = *toast, place] { leave(it, place); })));
  node().add(std::move(toast), kToastZ);
  DRUPlaySound::playEffect(SoundType::CHANNEL_2_TIPS);
}

// The latest comes from beneath, together with those that it pushes up. Where they have no room left above, it stands
// lower.
void Hint::pile(Point place) {
  Size whole{0, -kApart};
  for (const Told& told : told_) {
    if (told.place != place) continue;
    whole.width = std::max(whole.width, told.toast->find("bg")->size().width);
    whole.height += told.height + kApart;
  }
  Told& latest = told_.back();
  float top = clearOfButtons(place.y - latest.height / 2 + whole.height, whole), push = 0;
  for (Told& told : told_) {
    if (told.place != place) continue;
    const float y = top - told.height / 2;
    top -= told.height + kApart;
    if (&told != &latest)
      push = std::max(0.f, y - told.y);
    else
      told.toast->setPosition({place.x, y - push});
    told.toast->run(MoveBy(kOpens, {0, push}));
    told.y = &told == &latest ? y : told.y + push;
  }
}

// It rises no farther than the uppermost of its pile can.
void Hint::leave(Node& toast, Point place) {
  const float width = toast.find("bg")->size().width;
  float way = 80;
  for (const Told& told : told_) {
    if (!told.toast || told.place != place) continue;
    const float top = told.y + told.height / 2;
    way = std::min(way, clearOfButtons(top + way, {width, way}) - top);
  }
  toast.run(Sequence(
      Together(MoveBy(kRises, {0, std::max(0.f, way)}), Sequence(Wait(kRises - kFades), FadeOut(kFades))), Remove()));
}

void Hint::showImageToast(Own<Node> toast, ToastMotion motion, float seconds, std::optional<Point> position,
                          float ratio) {
  if (!toast) return;
  const Point from = position.value_or(at(0.5f, 0.7f));
  toast->setPosition(from);
  toast->setOpacity(motion == ToastMotion::Rise ? 125 : 0);
  toast->makeSheet();
  if (motion == ToastMotion::Stamp) {
    if (stamp_) stamp_->remove();
    stamp_ = *toast;
    toast->setScale(3);
  }
  toast->run(motion == ToastMotion::Rise   ? rise(from, seconds, ratio)
             : motion == ToastMotion::Roll ? roll(viewOf<Attribute>(*toast), from, seconds)
                                           : stamp(seconds));
  node().add(std::move(toast), kToastZ);
}

Hint& hint() { return runningScene().hintLine; }

void showSomeImageToast(const std::vector<Attribute::Params>& changes, Point position) {
  for (const Attribute::Params& change : changes) model<RisingNumbers>().add(change, position);
}
