/*
 * Builds motions as trees of steps and runs them on a node. A step is started, then advanced by
 * the seconds of each frame; it answers with a negative number while it runs, or with the seconds
 * it had left over, which the enclosing step hands on to whatever comes next. Steps hold their own
 * progress, so combining or easing motions copies them rather than sharing them. After each
 * child's turn the groups ask whether the motion may go on, since a child can stop it or take the
 * node off the stage.
 */
#include "engine/Motion.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Attempt.h"
#include "engine/MotionStep.h"
#include "engine/Node.h"

namespace {
constexpr float kHalfTurn = std::numbers::pi_v<float>;
// Must be negative: an ended step returns 0 or more, and 0 means that it used up the frame
// exactly.
constexpr float kStillRunning = -1;

// The base of motions that take some time. `Kind` has a function `show` for how the node looks at each moment between
// start and end.
template <class Kind>
struct Timed : MotionStep {
  float length = 0, time = 0;
  Ease course;

  explicit Timed(float seconds) : length(std::max(0.f, seconds)) {}
  std::unique_ptr<MotionStep> copy() const override {
    // Copies as the derived type, so that its goal and functions come along; only the clock is set
    // back.
    auto fresh = std::make_unique<Kind>(static_cast<const Kind&>(*this));
    fresh->time = 0;
    return fresh;
  }
  void ease(const Ease& ease) override { course = ease; }
  void start(RunningMotion& run) override {
    time = 0;
    static_cast<Kind*>(this)->begin(*run.node);
  }
  // With length 0.5 and time 0.48, a frame of 0.05 shows the end state and returns 0.03. The end
  // is always shown with exactly 1, and a length of 0 ends at once without being divided by.
  float advance(RunningMotion& run, float seconds) override {
    time += seconds;
    bool done = time >= length;
    float passed = done ? 1 : time / length;
    static_cast<Kind*>(this)->show(*run.node, course ? course(passed) : passed);
    return done ? time - length : kStillRunning;
  }
};

// The base of moves. A move only adds its own share to the node's position, so that several moves, and calls of
// setPosition() meanwhile, add up.
template <class Kind>
struct Travel : Timed<Kind> {
  using Timed<Kind>::Timed;
  Point travelled;
  void begin(Node&) { travelled = {}; }
  // Moves the node only by what is new since the last call: if 30 were travelled and 40 are due,
  // it adds 10 to wherever the node is now.
  void goTo(Node& node, Point sofar) {
    node.setPosition(node.position() + (sofar - travelled));
    travelled = sofar;
  }
};

// The distance is measured when the step starts, not when the motion is built, so a MoveTo after
// another move sets out from where that one ended.
struct MoveStep : Travel<MoveStep> {
  Point goal, by;
  bool absolute;
  Point end;  // where the move ends if nothing else moves the node
  MoveStep(float seconds, Point goal, bool absolute) : Travel(seconds), goal(goal), absolute(absolute) {}
  void begin(Node& node) {
    Travel::begin(node);
    by = absolute ? goal - node.position() : goal;
    end = absolute ? goal : node.position() + by;
  }
  void show(Node& node, float progress) {
    goTo(node, by * progress);
    // The shares add up with small rounding errors. A move that nothing else has disturbed ends exactly where it
    // should.
    Point off = node.position() - end;
    // Only a tiny deviation is corrected. A larger one means that something else moved the node,
    // and snapping to the end would undo that.
    if (progress == 1 && std::abs(off.x) < 0.01f && std::abs(off.y) < 0.01f) node.setPosition(end);
  }
};

struct CurveStep : Travel<CurveStep> {
  Point control1, control2, goal;
  Point c1, c2, by;
  CurveStep(float seconds, Point control1, Point control2, Point goal)
      : Travel(seconds), control1(control1), control2(control2), goal(goal) {}
  void begin(Node& node) {
    Travel::begin(node);
    const Point from = node.position();
    // The control points and the goal are given as positions, but are kept relative to the start.
    // That makes the start the zero point, so its term drops out of the cubic Bézier formula
    // below.
    c1 = control1 - from, c2 = control2 - from, by = goal - from;
  }
  void show(Node& node, float t) {
    float u = 1 - t;
    goTo(node, c1 * (3 * u * u * t) + c2 * (3 * u * t * t) + by * (t * t * t));
  }
};

// A motion that leads from the node's present values, such as its scale, to others.
struct Change : Timed<Change> {
  using Values = std::vector<float>;
  using Read = Values (*)(const Node&);
  using Write = void (*)(Node&, const Values&);
  Read read;
  Write write;
  Values goal, from;
  bool relative;
  Change(float seconds, Read read, Write write, Values goal, bool relative = false)
      : Timed(seconds), read(read), write(write), goal(std::move(goal)), relative(relative) {}
  void begin(Node& node) { from = read(node); }
  void show(Node& node, float progress) {
    Values now = from;
    // From a rotation of 30, a relative 90 stands at 75 halfway, an absolute 90 at 60. The goal
    // needs as many values as the reader returns.
    for (size_t i = 0; i < now.size(); ++i) now[i] += progress * (relative ? goal[i] : goal[i] - from[i]);
    write(node, now);
  }
};

struct FollowStep : Timed<FollowStep> {
  std::function<void(float)> progress;
  FollowStep(float seconds, std::function<void(float)> progress) : Timed(seconds), progress(std::move(progress)) {}
  void begin(Node&) {}
  void show(Node&, float t) {
    // An empty function is allowed: the step then merely lets time pass, which is how Wait works.
    if (progress) attempt([&] { progress(t); });
  }
};

struct CallStep : MotionStep {
  std::function<void(Node&)> function;
  explicit CallStep(std::function<void(Node&)> function) : function(std::move(function)) {}
  std::unique_ptr<MotionStep> copy() const override { return std::make_unique<CallStep>(function); }
  float advance(RunningMotion& run, float seconds) override {
    if (function) attempt([&] { function(*run.node); });
    // A call takes no time, so the whole rest of the frame goes to the next step.
    return seconds;
  }
};

std::vector<std::unique_ptr<MotionStep>> copyAll(const std::vector<std::unique_ptr<MotionStep>>& steps) {
  std::vector<std::unique_ptr<MotionStep>> fresh;
  for (const auto& step : steps) fresh.push_back(step->copy());
  return fresh;
}

struct TurnsStep : MotionStep {
  std::vector<std::unique_ptr<MotionStep>> steps;
  size_t current = 0;
  bool started = false;
  std::unique_ptr<MotionStep> copy() const override {
    auto fresh = std::make_unique<TurnsStep>();
    fresh->steps = copyAll(steps);
    return fresh;
  }
  // Each step is eased on its own, not the sequence as a whole.
  void ease(const Ease& ease) override {
    for (auto& step : steps) step->ease(ease);
  }
  void start(RunningMotion&) override { current = 0, started = false; }
  float advance(RunningMotion& run, float seconds) override {
    while (current < steps.size()) {
      // A step is started only when its turn comes, because it reads the node's position or values
      // at that moment.
      if (!started) steps[current]->start(run);
      started = true;
      // What one step leaves over feeds the next in the same frame: a wait of 0.1 in a frame of
      // 0.16 leaves 0.06 for the following move, so sequences don't lag behind.
      seconds = steps[current]->advance(run, seconds);
      if (seconds < 0) return kStillRunning;
      ++current, started = false;
      // Asked before the next step touches the node. The index has already moved on, so the ended
      // step isn't run twice.
      if (!run.mayGoOn()) return kStillRunning;
    }
    return seconds;
  }
};

struct AtOnceStep : MotionStep {
  std::vector<std::unique_ptr<MotionStep>> steps;
  std::vector<bool> ended;
  std::unique_ptr<MotionStep> copy() const override {
    auto fresh = std::make_unique<AtOnceStep>();
    fresh->steps = copyAll(steps);
    return fresh;
  }
  void ease(const Ease& ease) override {
    for (auto& step : steps) step->ease(ease);
  }
  void start(RunningMotion& run) override {
    ended.assign(steps.size(), false);
    for (auto& step : steps) step->start(run);
  }
  float advance(RunningMotion& run, float seconds) override {
    float left = seconds;
    bool running = false;
    for (size_t i = 0; i < steps.size(); ++i) {
      // A step that ended in an earlier frame must not be advanced again; it would show its end
      // state once more and count its time as unused.
      if (ended[i]) continue;
      float unused = steps[i]->advance(run, seconds);
      ended[i] = unused >= 0;
      running |= !ended[i];
      // The group lasts as long as its longest step, so the smallest rest counts: 0.07 and 0.02
      // left over give 0.02. A group without steps gives back all its time.
      left = std::min(left, unused);
      if (!run.mayGoOn()) return kStillRunning;
    }
    return running ? kStillRunning : left;
  }
};

struct RepeatStep : MotionStep {
  std::unique_ptr<MotionStep> step;
  int times, done = 0;  // 0 times means for ever
  RepeatStep(std::unique_ptr<MotionStep> step, int times) : step(std::move(step)), times(times) {}
  std::unique_ptr<MotionStep> copy() const override { return std::make_unique<RepeatStep>(step->copy(), times); }
  void ease(const Ease& ease) override { step->ease(ease); }
  void start(RunningMotion& run) override {
    done = 0;
    step->start(run);
  }
  float advance(RunningMotion& run, float seconds) override {
    for (;;) {
      float unused = step->advance(run, seconds);
      if (unused < 0) return kStillRunning;
      // The count is only touched when there is a limit; the last round returns its rest without
      // starting another.
      if (times && ++done == times) return unused;
      if (!run.mayGoOn()) return kStillRunning;
      step->start(run);
      // Without this the loop would never end, as no time is used up. The step has been started
      // again already, so the next frame can advance it.
      if (!times && unused == seconds) return kStillRunning;  // an endless motion that takes no time runs once a frame
      seconds = unused;
    }
  }
};

template <class Step, class... Arguments>
Motion motion(Arguments&&... arguments) {
  return Motion(std::make_shared<Step>(std::forward<Arguments>(arguments)...));
}

// Eased values can overshoot: 280 becomes 255 here, where a bare conversion to 8 bits would wrap
// it to 24.
uint8_t channel(float value) { return uint8_t(std::clamp(std::lround(value), 0l, 255l)); }
}  // namespace

bool RunningMotion::mayGoOn() const { return !stopped && node->isOnStage(); }

void MotionHandle::stop() {
  // The handle doesn't keep the motion alive; once that is gone, stopping does nothing. Otherwise
  // only a flag is set, which the steps notice through mayGoOn.
  if (auto motion = motion_.lock()) motion->stopped = true;
}
bool MotionHandle::isRunning() const {
  auto motion = motion_.lock();
  return motion && !motion->stopped;
}

// Eases a copy, so that the motion it was called on keeps its own course.
Motion Motion::eased(const Ease& ease) const {
  std::shared_ptr<MotionStep> step = step_->copy();
  step->ease(ease);
  return Motion(step);
}

Motion MoveTo(float seconds, Point to) { return motion<MoveStep>(seconds, to, true); }
Motion MoveBy(float seconds, Point by) { return motion<MoveStep>(seconds, by, false); }
Motion CurveTo(float seconds, Point control1, Point control2, Point to) {
  return motion<CurveStep>(seconds, control1, control2, to);
}

Motion ScaleTo(float seconds, float both) { return ScaleTo(seconds, both, both); }
Motion ScaleTo(float seconds, float x, float y) {
  return motion<Change>(
      seconds,
      [](const Node& n) {
        return Change::Values{n.scaleX(), n.scaleY()};
      },
      [](Node& n, const Change::Values& v) { n.setScale(v[0], v[1]); }, Change::Values{x, y});
}

namespace {
Motion turn(float seconds, float degrees, bool relative) {
  return motion<Change>(
      seconds, [](const Node& n) { return Change::Values{n.rotation()}; },
      [](Node& n, const Change::Values& v) { n.setRotation(v[0]); }, Change::Values{degrees}, relative);
}
}  // namespace
// Turns along the plain difference of the numbers, not the shorter way round: from 350 to 10 it
// goes back by 340.
Motion TurnTo(float seconds, float degrees) { return turn(seconds, degrees, false); }
Motion TurnBy(float seconds, float degrees) { return turn(seconds, degrees, true); }

Motion FadeTo(float seconds, int opacity) {
  return motion<Change>(
      seconds, [](const Node& n) { return Change::Values{float(n.opacity())}; },
      [](Node& n, const Change::Values& v) { n.setOpacity(channel(v[0])); }, Change::Values{float(opacity)});
}
Motion FadeIn(float seconds) { return FadeTo(seconds, 255); }
Motion FadeOut(float seconds) { return FadeTo(seconds, 0); }
Motion Follow(float seconds, std::function<void(float)> progress) {
  return motion<FollowStep>(seconds, std::move(progress));
}

Motion Place(Point at) {
  return motion<CallStep>([at](Node& node) { node.setPosition(at); });
}
Motion Wait(float seconds) { return Follow(seconds, nullptr); }
Motion Call(std::function<void()> function) {
  return motion<CallStep>([function = std::move(function)](Node&) { function(); });
}
Motion Remove() {
  return motion<CallStep>([](Node& node) { node.remove(); });
}

Motion InTurn(std::vector<Motion> motions) {
  auto step = std::make_shared<TurnsStep>();
  // The copy lets one motion stand in several places, or twice in the same list, without its
  // clocks getting mixed up.
  for (const Motion& motion : motions) step->steps.push_back(motion.step().copy());
  return Motion(step);
}
Motion AtOnce(std::vector<Motion> motions) {
  auto step = std::make_shared<AtOnceStep>();
  for (const Motion& motion : motions) step->steps.push_back(motion.step().copy());
  return Motion(step);
}
Motion Repeat(int times, Motion repeated) {
  // Has to be caught here, because RepeatStep takes 0 for endless.
  if (times <= 0) return Wait(0);
  return motion<RepeatStep>(repeated.step().copy(), times);
}
Motion Forever(Motion repeated) { return motion<RepeatStep>(repeated.step().copy(), 0); }

float sineIn(float t) { return 1 - std::cos(t * kHalfTurn / 2); }
float sineOut(float t) { return std::sin(t * kHalfTurn / 2); }
float sineInOut(float t) { return (1 - std::cos(t * kHalfTurn)) / 2; }
// The formula alone gives about 0.001 at 0 and, in its mirrored form, 0.999 at 1. The special
// cases make both ends exact, so that a motion neither jumps at its start nor stops short.
float exponentialIn(float t) { return t <= 0 ? 0 : std::pow(2.f, 10 * (t - 1)); }
float exponentialOut(float t) { return t >= 1 ? 1 : 1 - std::pow(2.f, -10 * t); }
float exponentialInOut(float t) { return t < 0.5f ? exponentialIn(2 * t) / 2 : (1 + exponentialOut(2 * t - 1)) / 2; }
namespace {
constexpr float kOvershoot = 1.70158f;
// Negative for small t and exactly 1 at 1. With kOvershoot it dips to about -0.1 near t = 0.42, so
// the node first draws back a little.
float back(float t, float overshoot) { return t * t * ((overshoot + 1) * t - overshoot); }
}  // namespace
float backIn(float t) { return back(t, kOvershoot); }
float backOut(float t) { return 1 - back(1 - t, kOvershoot); }
float backInOut(float t) {
  constexpr float wide = kOvershoot * 1.525f;  // halved below, so that each end overshoots as far as backIn does
  return t < 0.5f ? back(2 * t, wide) / 2 : 1 - back(2 - 2 * t, wide) / 2;
}
// Rates above 1 start fast and slow down: with rate 2, a quarter of the time covers half the way.
// The rate must not be 0.
Ease powerOut(float rate) {
  return [rate](float t) { return std::pow(t, 1 / rate); };
}
