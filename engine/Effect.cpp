/*
 * Reads effect files into plans, which effects of the same name share, and plays the movements in
 * them. plan() parses a file and caches the result. play() and loop() lead to start(), which picks
 * a movement and looks up its pictures; from then on goOn() moves the time ahead and draw() mixes
 * each part's poses for that time. Times inside a plan and in time_ are those of the file, and
 * speed_ turns seconds on the stage into them. An effect holds its plan, since movement_ points
 * into it.
 */
#include "engine/Effect.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <numbers>

#include "base/Files.h"
#include "base/Log.h"
#include "base/Value.h"
#include "engine/Assets.h"
#include "engine/Motion.h"
#include "engine/Painter.h"
#include "engine/Stage.h"

namespace {
constexpr float kLongest = 3600;  // seconds that a movement may take
// In seconds. It bounds both divisors in frameAt(), so that neither can be zero.
constexpr float kShortestFrame = 1e-3f;
constexpr float kGlow = 0.5f;  // a glowing part hides only half of what lies beneath; 0 would hide all, 1 nothing

struct Pose {
  float time = 0;
  Point at;
  float turn = 0, lean = 0;
  Point scale{1, 1};
  float opacity = 255;
  Ease ease;  // how the part gets to the next pose; an empty one is linear
};

// An unknown or missing name gives an empty ease, which between() takes as even movement.
Ease easeOf(const std::string& name) {
  static const std::map<std::string, Ease> eases{{"sineIn", sineIn},
                                                 {"sineOut", sineOut},
                                                 {"sineInOut", sineInOut},
                                                 {"exponentialIn", exponentialIn},
                                                 {"exponentialOut", exponentialOut},
                                                 {"exponentialInOut", exponentialInOut},
                                                 {"backIn", backIn},
                                                 {"backOut", backOut},
                                                 {"backInOut", backInOut}};
  auto ease = eases.find(name);
  return ease == eases.end() ? nullptr : ease->second;
}

Point pointOf(const Value& value, Point other) {
  return {float(value[0].number(other.x)), float(value[1].number(other.y))};
}

std::vector<Pose> readPoses(const Value& list) {
  std::vector<Pose> poses;
  // The same pose is carried from key to key, so what a key leaves out keeps the value of the key
  // before it in the file, even if the sort below then moves them apart. Only the ease is set
  // afresh each time.
  Pose pose;
  for (const Value& item : list.items()) {
    pose.time = float(item["t"].number(pose.time));
    pose.at = pointOf(item["at"], pose.at);
    pose.turn = float(item["turn"].number(pose.turn));
    pose.lean = float(item["lean"].number(pose.lean));
    pose.scale = pointOf(item["scale"], pose.scale);
    pose.opacity = float(item["opacity"].number(pose.opacity));
    pose.ease = easeOf(item["ease"].text());
    poses.push_back(pose);
  }
  // between() and frameAt() read the first pose unasked, so there must be one.
  if (poses.empty()) poses.emplace_back();
  // Keys with equal times stay in the file's order. That allows a sudden change: between() moves
  // towards the first of them, and from that time on goes by the last.
  std::stable_sort(poses.begin(), poses.end(), [](const Pose& a, const Pose& b) { return a.time < b.time; });
  return poses;
}

Pose between(const std::vector<Pose>& poses, float time) {
  auto next =
      std::upper_bound(poses.begin(), poses.end(), time, [](float t, const Pose& pose) { return t < pose.time; });
  if (next == poses.begin()) return poses.front();
  const Pose& from = next[-1];
  if (next == poses.end()) return from;
  // The divisor is above zero, as upper_bound() makes next->time later than `time`, and from.time
  // is not.
  float way = (time - from.time) / (next->time - from.time);
  if (from.ease) way = from.ease(way);
  auto mix = [way](float a, float b) { return a + (b - a) * way; };
  return {time,
          from.at + (next->at - from.at) * way,
          mix(from.turn, next->turn),
          mix(from.lean, next->lean),
          from.scale + (next->scale - from.scale) * way,
          mix(from.opacity, next->opacity)};
}

// The first and the last time at which a part can be seen; before and after, it is wholly transparent.
std::pair<float, float> spanOfSight(const std::vector<Pose>& poses) {
  constexpr float kEver = std::numeric_limits<float>::infinity();
  // The same limit as in draw(), which skips a part whose opacity is below 1.
  const auto isSeen = [](const Pose& pose) { return pose.opacity >= 1; };
  const auto first = std::find_if(poses.begin(), poses.end(), isSeen);
  const auto hidden = std::find_if(poses.rbegin(), poses.rend(), isSeen).base();  // the pose after the last seen one
  // A part with no visible pose gets a span that ends before it begins, so draw() skips it at any
  // time.
  if (first == poses.end()) return {kEver, -kEver};
  // The span reaches one pose beyond the visible ones on either side, because the part fades in
  // and out there. Opacities 0, 0, 255, 0 at times 0, 1, 2, 3 give 1 to 3. If the first or last
  // pose is visible, the span is open on that side, as that pose holds on.
  return {first == poses.begin() ? -kEver : first[-1].time, hidden == poses.end() ? kEver : hidden->time};
}
}  // namespace

struct Effect::Part {
  std::vector<size_t> frames;  // indices into the movement's `pictures`
  float every;                 // seconds for each frame; 0 spreads the frames over the movement
  bool glows, lights;
  // Sorted by time and never empty. It must be declared before the two times below, which are
  // worked out from it as the part is initialised.
  std::vector<Pose> poses;
  // The times between which the part can be seen. In a long effect most parts appear for a moment only, so draw() can
  // skip them before and after.
  float seenFrom = spanOfSight(poses).first, seenUntil = spanOfSight(poses).second;

  // With two frames of 0.1 seconds, 0.25 seconds after the first key gives 2.5, wrapped round to
  // 0.5: frame 0. Four frames spread over 0.8 seconds give 2.5 after 0.5 seconds: frame 2. At the
  // very end the spread gives 4, which the last line brings back to frame 3.
  size_t frameAt(float time, float length) const {
    float start = poses.front().time, passed = std::max(0.f, time - start), count = float(frames.size());
    float frame = every ? std::fmod(passed / every, count) : passed / std::max(kShortestFrame, length - start) * count;
    return std::min(size_t(frame), frames.size() - 1);
  }
};

struct Effect::Movement {
  std::string name;
  float length;
  bool loops;
  std::vector<std::string> pictures;  // each listed once, however many parts show it
  std::vector<Part> parts;
};

// Not changed once plan() has returned it, so pointers to its movements stay good as long as the
// plan lives.
struct Effect::Plan {
  std::string sheet;
  std::vector<Movement> movements;
};

std::map<std::string, std::shared_ptr<const Effect::Plan>> Effect::plans_;

// Never returns null: a file that can't be read gives a plan without movements.
std::shared_ptr<const Effect::Plan> Effect::plan(const std::string& name) {
  if (auto known = plans_.find(name); known != plans_.end()) return known->second;
  auto plan = std::make_shared<Plan>();
  std::string path = assets().find(name + ".effect"), fault;
  auto text = path.empty() ? std::nullopt : readFile(path);
  auto file = text ? Value::parse(*text, &fault) : std::nullopt;
  if (!file) {
    reportFault(text ? "effect " + name + " cannot be read: " + fault : "no such effect: " + name);
    // This empty plan isn't cached, so the next call looks for the file again.
    return plan;
  }
  plan->sheet = (*file)["sheet"].text();
  for (const Value& from : (*file)["movements"].items()) {
    float length = std::clamp(float(from["length"].number()), 0.f, kLongest);
    Movement& movement =
        plan->movements.emplace_back(Movement{from["name"].text(), length, from["loop"].flag(), {}, {}});
    // Gives each picture name its index in movement.pictures. Frames "a", "b", "a" become 0, 1, 0,
    // and the movement lists "a" and "b".
    std::map<std::string, size_t> known;
    const auto add = [&](Part& part, const std::string& picture) {
      const auto [at, isNew] = known.emplace(picture, known.size());
      if (isNew) movement.pictures.push_back(picture);
      part.frames.push_back(at->second);
    };
    for (const Value& item : from["parts"].items()) {
      // A time given in the file is raised above 0, because 0 stands for frames spread over the
      // movement.
      float every = item["every"].exists() ? std::max(float(item["every"].number()), kShortestFrame) : 0;
      Part& part = movement.parts.emplace_back(
          Part{{}, every, item["glows"].flag(), item["lights"].flag(), readPoses(item["keys"])});
      for (const Value& frame : item["frames"].items()) add(part, frame.text());
      // Each part gets at least one frame, as frameAt() subtracts 1 from their number.
      if (part.frames.empty()) add(part, item["picture"].text());
    }
  }
  return plans_[name] = plan;
}

// `ready` is handed on even if the plan is empty, as nothing here calls it.
void Effect::load(const std::string& name, Life& owner, std::function<void()> ready) {
  Stage::current().pictures->loadSheet(plan(name)->sheet, owner, std::move(ready));
}

void Effect::keep(const std::string& name, const Life& owner) {
  Stage::current().pictures->keep(plan(name)->sheet, owner);
}

// Effects that hold the plan keep it alive after it leaves the cache. The sheet must be removed
// first, since its name is read from that entry.
void Effect::forget(const std::string& name) {
  auto known = plans_.find(name);
  if (known == plans_.end()) return;
  Stage::current().pictures->removeSheet(known->second->sheet);
  plans_.erase(known);
}

// No movement is chosen yet, so nothing is drawn until play().
Effect::Effect(const std::string& name) : plan_(plan(name)) {}

int Effect::movementCount() const { return int(plan_->movements.size()); }

// An unknown number starts the empty movement, which ends at the next tick.
void Effect::play(int movement, Times times) {
  if (movementCount() == 1) movement = 0;  // the only movement plays whatever number the caller gives
  start(movement >= 0 && movement < movementCount() ? &plan_->movements[movement] : nullptr, times);
}

void Effect::play(std::string_view name, Times times) {
  const auto& all = plan_->movements;
  auto movement = std::find_if(all.begin(), all.end(), [&](const Movement& m) { return m.name == name; });
  start(movement == all.end() ? nullptr : &*movement, times);
}

void Effect::loop(int movement) {
  if (movementCount() == 1) movement = 0;
  // Checked before the comparison below, which would otherwise index past the movements. After
  // showMoment() playing_ is false, so the movement begins anew.
  const bool isKnown = movement >= 0 && movement < movementCount();
  if (!isKnown || !playing_ || !loops_ || movement_ != &plan_->movements[movement]) play(movement, ForEver);
}

void Effect::showMoment(float seconds) {
  playing_ = false;
  // At speed 0.5, one second on the stage is 0.5 in the file's time.
  time_ = seconds * speed_;
  changed();
}

void Effect::start(const Movement* movement, Times times) {
  // Stands in for an unknown movement. Its length is 0, so goOn() ends it at once and calls onEnd,
  // even when it was asked to loop.
  static const Movement nothing{};
  movement_ = movement ? movement : &nothing;
  loops_ = times == AsMade ? movement_->loops : times == ForEver;
  time_ = 0;
  playing_ = true;
  // Must be refilled whenever movement_ changes, as the parts' frames are indices into this list.
  pictures_.clear();
  if (!plan_->sheet.empty()) Stage::current().pictures->addSheet(plan_->sheet);  // the sheet may be unloaded by now
  for (const std::string& picture : movement_->pictures) pictures_.push_back(Stage::current().pictures->find(picture));
  changed();
}

// The time only moves on while the effect is on the stage: left() stops the ticking, and entering
// again resumes where it stood.
void Effect::entered() {
  ticking_ = Stage::current().clock.every(life(), 0, [this](float seconds) { goOn(seconds); });
}

void Effect::left() { ticking_.stop(); }

void Effect::goOn(float seconds) {
  if (!playing_) return;
  changed();
  time_ += seconds * speed_;
  float length = movement_->length;
  if (time_ < length) return;
  // A movement of length 0 can't loop, as fmod() by 0 gives no number; it ends below instead.
  if (loops_ && length > 0) {
    // Keeps what ran over the end, so the loop stays in time: 0.85 in a movement of 0.8 goes on at
    // 0.05.
    time_ = std::fmod(time_, length);
    return;
  }
  time_ = length;
  playing_ = false;
  // A copy, as the handler may replace onEnd or remove the effect. It is called last, so that a
  // play() in it isn't undone and nothing here touches the effect afterwards.
  auto hear = onEnd;
  if (hear) hear();
}

void Effect::draw(Painter& painter) {
  if (!movement_) return;
  for (const Part& part : movement_->parts) {
    if (time_ < part.seenFrom || time_ > part.seenUntil) continue;
    Pose now = between(part.poses, time_);
    if (now.opacity < 1) continue;
    const Picture& picture = pictures_[part.frames[part.frameAt(time_, movement_->length)]];
    if (!picture) continue;
    // The file turns clockwise in degrees, while sine and cosine turn the other way in radians,
    // hence the minus. A turn of 90 gives along 0 and across -1: the picture's right side points
    // down.
    float turn = -now.turn * std::numbers::pi_v<float> / 180, along = std::cos(turn), across = std::sin(turn);
    // Put back after drawing, so that the next part doesn't inherit this one's transform, opacity
    // or light.
    Painter::Brush before = painter.brush;
    painter.brush.transform = before.transform * Transform{along * now.scale.x,
                                                           across * now.scale.x,
                                                           (now.lean - across) * now.scale.y,
                                                           along * now.scale.y,
                                                           now.at.x,
                                                           now.at.y};
    painter.brush.dye({}, int(std::min(now.opacity, 255.f)));
    painter.brush.glows = part.glows ? kGlow : 0;
    painter.brush.lights = part.lights;
    Size size = picture.size();
    // Drawn around the origin, so that it turns and grows about its middle.
    painter.draw(picture, {-size.width / 2, -size.height / 2, size.width, size.height});
    painter.brush = before;
  }
}
