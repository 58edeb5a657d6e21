#include "ui/Renewal.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "base/Clock.h"
#include "core/BaseModel.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Http.h"
#include "core/LoginSteps.h"
#include "core/Runtime.h"
#include "core/ServerClock.h"
#include "engine/Attempt.h"
#include "engine/Stage.h"
#include "engine/TableView.h"
#include "ui/MainScene.h"
#include "ui/ScrollPlaces.h"

namespace {
// Seconds from a lost answer to the next try, at first and at most. The pause grows, as the line may be down.
constexpr float kFirstPause = 0.5f, kLongestPause = 30;
constexpr float kLookAgain = 0.5f;  // seconds to the next try while a renewal isn't possible
constexpr int kLookAround = 10;     // seconds between two looks at what other players do

void collect(Node& family, std::vector<Ref<>>& nodes) {
  if (dynamic_cast<BaseView*>(family.view()) || dynamic_cast<TableView*>(&family)) nodes.emplace_back(family);
  for (const auto& child : family.children()) collect(*child, nodes);
}

// Refreshes all open views, the outer ones first, as they may replace the views that they hold. All tables show their
// rows anew, too.
void refreshViews() {
  const ScrollPlaces places(*Stage::current().scene());
  std::vector<Ref<>> nodes;
  collect(*Stage::current().scene(), nodes);
  for (const Ref<>& node : nodes) {
    if (!node || !node->isOnStage()) continue;
    if (auto* view = dynamic_cast<BaseView*>(node->view())) attempt([&] { view->refresh(); });
    if (auto* table = dynamic_cast<TableView*>(node.get())) attempt([&] { table->reload(); });
  }
}

// Whether the player's state can be renewed now.
bool isPossible() { return dynamic_cast<MainScene*>(Stage::current().scene()); }

class Doubts : public BaseModel {
 public:
  void raise(Http::Reason why) {
    isDoubtful_ = true;
    isAwaited_ |= why == Http::HeldAct;
    if (isAsking_ || (why == Http::LostAnswer && next_.isRunning())) return;
    lookIn(why == Http::LostAnswer ? pause_ : 0);
  }

  // Called each second. Every ten seconds this asks the server what other players have changed. If the player has sent
  // an act before the answer comes, the answer is out of date, and this asks again a second later. While a finger is
  // down it asks nothing, so that nothing changes under the finger.
  void lookAround() {
    if (++sinceLook_ < kLookAround || isAsking_ || next_.isRunning() || !isPossible()) return;
    if (Http::traffic().underWay || Stage::current().isTouched()) return;
    sinceLook_ = 0;
    isAsking_ = true;
    const auto show = [this, news = Http::traffic().news](bool) {
      isAsking_ = false;
      if (Http::traffic().sent != sent_) sinceLook_ = kLookAround;
      if (Http::traffic().news != news) refreshViews();
      if (isDoubtful_) lookIn(pause_);
    };
    Http::repeatQuestions(Http::Shared, show);
    sent_ = Http::traffic().sent;
  }

 private:
  void lookIn(float seconds) {
    next_.stop();
    next_ = Stage::current().realClock.after(login().life, seconds, [this] { look(); });
  }

  void look() {
    if (!isPossible()) Http::allowActs();
    if (!isPossible() || Http::traffic().underWay) return lookIn(kLookAgain);
    isDoubtful_ = false;
    isAsking_ = true;
    const auto take = [this](const Value& reply) {
      if (Http::traffic().sent != sent_) return again(0);  // the reply may be older than the latest request
      passState(Value::record({{"main", reply}}));
      Http::repeatQuestions(Http::All, [=, this](bool isAnswered) {
        if (!isAnswered) return failed();
        if (Http::traffic().sent != sent_) return again(0);
        succeeded();
      });
      sent_ = Http::traffic().sent;
    };
    const auto fail = [this] { failed(); };
    const bool isAwaited = std::exchange(isAwaited_, false);
    Http::ask("user.main", Value::record(), {}, {login().life, take, [=](const Value&) { fail(); }, fail},
              {.showLoading = isAwaited, .essentials = {"tank"}, .isSilent = !isAwaited, .isRepeated = false});
    sent_ = Http::traffic().sent;
  }

  void succeeded() {
    // One of the questions may fail each time, and so raise the next doubt. The pause grows then, too.
    pause_ = isDoubtful_ ? longerPause() : kFirstPause;
    isAsking_ = isAwaited_ = false;
    Http::trustActs();
    refreshViews();
    EventUtil::dispatch(Renewal::DONE);
    if (isDoubtful_) lookIn(pause_);
  }
  void failed() { again(pause_ = longerPause()); }
  float longerPause() const { return std::min(2 * pause_, kLongestPause); }
  void again(float seconds) {
    isAsking_ = false;
    isDoubtful_ = true;
    lookIn(seconds);
  }

  bool isDoubtful_ = false, isAsking_ = false;
  bool isAwaited_ = false;  // an act was held back, so the player is told if the renewal fails
  int sinceLook_ = 0;       // seconds since the last look at what other players do
  int64_t sent_ = 0;        // Traffic::sent after the renewal's latest request; it grows if another follows
  float pause_ = kFirstPause;
  Timetable::Handle next_;
};

// Whether the device has slept since the last call. A laptop's sleep isn't told otherwise: the stage's clock stands
// still meanwhile, and with it serverTime(), but the wall clock goes on.
bool hasSlept() {
  constexpr double kNap = 3;  // seconds; less is a clock that is being corrected, or a long frame
  static double ahead = 0;    // how far the wall clock is ahead of the stage's
  const double before = std::exchange(ahead, wallTime() - Stage::current().realClock.now());
  return ahead - before > kNap;
}

void noticeMidnight() {
  static std::string today;
  const std::string day = localTime(serverTime(), "%F");
  if (!today.empty() && day != today && isLoggedIn()) model<Doubts>().raise(Http::Outdated);
  today = day;
}

// While the device slept, serverTime() may have stood still. The renewal's reply puts it right.
void wake() {
  if (isLoggedIn()) model<Doubts>().raise(Http::LostAnswer);
}
}  // namespace

void Renewal::start() {
  hasSlept();  // the device's sleep counts from now on
  EventUtil::add(Http::DOUBT, dru.life, [](const Value& why) { model<Doubts>().raise(Http::Reason(why.whole())); });
  EventUtil::add(Runtime::TIMER_UPDATE, dru.life, [](const Value&) {
    noticeMidnight();
    if (hasSlept()) wake();
    if (isLoggedIn()) model<Doubts>().lookAround();
  });
  EventUtil::add(EventUtil::TO_FOREGROUND, dru.life, [](const Value&) {
    hasSlept();  // so that the same sleep isn't noticed once more
    wake();
  });
}
