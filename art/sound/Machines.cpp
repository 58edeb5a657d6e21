#include "Machines.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>

namespace {
constexpr size_t kStep = 32;  // samples between two looks at what the driver does

Moment at(const Ride& ride, float seconds) {
  const auto next = std::find_if(ride.begin(), ride.end(), [&](const Moment& m) { return m.at > seconds; });
  if (next == ride.begin() || next == ride.end()) return next == ride.end() ? ride.back() : *next;
  const Moment &from = *std::prev(next), &to = *next;
  const float part = (seconds - from.at) / (to.at - from.at);
  return {seconds, std::lerp(from.turns, to.turns, part), std::lerp(from.load, to.load, part),
          std::lerp(from.speed, to.speed, part)};
}

// An exhaust pipe. Hot gas rushes in, and its pressure wave runs to the open end and comes back inverted. What leaves
// the pipe is heard.
class Exhaust {
 public:
  explicit Exhaust(float thereAndBack) : way_(size_t(thereAndBack * kRate)) {}

  void push(float strength) { pressure_ += strength; }

  float operator()(float loss) {
    pressure_ *= loss;
    flow_ += (pressure_ - flow_) * .06f;
    dull_ += (way_[at_] - dull_) * .14f;
    const float now = flow_ * (1 + .3f * chance(-1, 1)) - .6f * dull_, heard = now - before_;
    before_ = way_[at_] = now;
    at_ = (at_ + 1) % way_.size();
    return heard;
  }

 private:
  std::vector<float> way_;
  size_t at_ = 0;
  float pressure_ = 0, flow_ = 0, dull_ = 0, before_ = 0;
};

// A link of manganese steel, held by its neighbours: it clanks and doesn't ring.
Wave link() {
  Wave wave = metal(chance(330, 560), .07f, 9).gain(.5f);
  wave.add(metal(chance(1200, 2300), .045f, 8), 0, .6f);
  wave.add(noise(.03f).band(chance(900, 2400), .5f).decay(.03f), 0, 1.6f);
  return wave.add(tone({160, 75}, .06f).decay(.06f), 0, .5f);
}
}  // namespace

Wave engine(const Ride& ride, float size) {
  constexpr int kCylinders = 12;
  struct Cylinder {
    float late, strength;
  };
  std::vector<Cylinder> cylinders;  // none quite like the next
  for (int i = 0; i < kCylinders; ++i) cylinders.push_back({chance(-.12f, .12f), chance(.7f, 1.25f)});
  Exhaust pipes[] = {Exhaust(.0068f * size), Exhaust(.0081f * size)};

  Wave blast(ride.back().at), knocks = blast, gears = blast;
  double fired = 0;  // cylinders so far
  float knock = 0, hunt = 0, goal = 0, turned = 0;
  int next = 0;
  Moment now{};
  for (size_t i = 0; i < blast.samples.size(); ++i) {
    if (i % kStep == 0) now = at(ride, float(i) / kRate);
    if (i % 4000 == 0) goal = chance(-.025f, .025f);  // the governor never holds the speed quite steady
    hunt += (goal - hunt) * .0005f;
    const float turns = now.turns * (1 + hunt);
    fired += turns / 2 * kCylinders / kRate;
    if (const Cylinder& c = cylinders[next % kCylinders]; fired >= next + 1 + c.late) {
      const float rough = .35f - .2f * now.load;  // idling, many a charge burns badly
      const float strength = c.strength * chance(1 - rough, 1 + rough) * (.3f + .7f * now.load);
      pipes[next++ % 2].push(strength);
      knock += strength * chance(.4f, 1.2f);
    }
    const float loss = 1 - 1 / ((.0011f + .025f / turns) * kRate);
    blast.samples[i] = pipes[0](loss) + .45f * pipes[1](loss);  // the second pipe is on the far side
    knock *= 1 - 1 / (.0035f * kRate);
    knocks.samples[i] = knock * chance(-1, 1);
    turned += turns / kRate;
    turned -= std::floor(turned);
    if (!now.speed) continue;
    const float turn = 2 * std::numbers::pi_v<float> * turned;
    gears.samples[i] = (std::sin(19 * turn) + .5f * std::sin(38 * turn + 1) + .4f * std::sin(31 * turn)) *
                       (1 + .5f * std::sin(turn)) * now.load * std::min(1.f, now.speed / 5);
  }
  return blast.low(1000, .5f).gain(12).add(knocks.band(1200, .5f).low(3800), 0, .4f).add(gears, 0, .015f).high(45);
}

Wave tracks(const Ride& ride) {
  constexpr double kLink = .17;
  std::vector<Wave> links;
  for (int i = 0; i < 9; ++i) links.push_back(link());
  Wave wave(ride.back().at), ground = noise(ride.back().at).low(230, .8f);
  double way = 0, next = 0;  // meters
  float speed = 0;
  for (size_t i = 0; i < ground.samples.size(); ++i) {
    const float seconds = float(i) / kRate;
    if (i % kStep == 0) speed = at(ride, seconds).speed;
    ground.samples[i] *= speed / 6;
    way += speed / kRate;
    if (way < next) continue;
    const int passed = int(way / kLink + .5f);
    next = (passed + 1 + chance(-.16f, .16f)) * kLink;
    // The wheel grips every second link.
    const float blow = (passed % 2 ? .35f : 1) * chance(.5f, 1.2f) * std::pow(speed / 6, .8f);
    wave.add(links[size_t(chance(0, 8.99f))], seconds, blow);
  }
  return wave.add(ground, 0, 2.2f).low(5200, .6f);
}
