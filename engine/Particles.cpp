/*
 * Moves and draws swarms of short-lived pictures, whose look and motion come from one table row
 * for each kind. After entered(), the clock calls goOn(), which moves the particles, removes those
 * whose life is over and lets emit() add new ones. draw() changes none of them, but works out
 * width and colour from each particle's age. Positions are kept in the node's own space, or in the
 * stage's for a kind that trails, and emit() and draw() must agree on that.
 */
#include "engine/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

#include "engine/Painter.h"
#include "engine/Stage.h"

namespace {
constexpr float kRadian = std::numbers::pi_v<float> / 180;

// Two limits, between which random() picks a number.
struct Range {
  // As `to` follows `from`, a range that a table row leaves out runs from 0 to 0, and random()
  // then gives 0.
  float from = 0, to = from;
  float middle() const { return (from + to) / 2; }
};

float random(Range range) {
  static std::minstd_rand numbers;  // the same numbers in each run, so that the same moment always looks the same
  return std::uniform_real_distribution<float>(0, 1)(numbers) * (range.to - range.from) + range.from;
}

// `t` has to stay within 0 and 1, or a channel could leave the range of a byte. The added half
// rounds to the nearest number, as the cast only cuts off: 255 to 0 at 0.5 gives 128, not 127.
Color mix(Color a, Color b, float t) {
  auto channel = [t](uint8_t from, uint8_t to) { return uint8_t(from + (to - from) * t + 0.5f); };
  return {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b), channel(a.a, b.a)};
}
}  // namespace

// A row of the table names only what differs from these defaults, and must name it in the order of
// these fields, as C++ demands.
struct Particles::Course {
  float emits = 0;                         // seconds during which particles begin; 0: until stopped
  Range life;                              // seconds
  Range direction{0, 360};                 // degrees: 0 is right, 90 is up
  float sweep = 0;                         // degrees a second by which `direction` turns
  Range speed;                             // units a second
  Point scatter;                           // how far from the middle a particle may begin, to each side
  Point pull;                              // speed that a particle gains each second, the same everywhere
  float outward = 0, around = 0;           // speed gained away from its start, and to the left of that way
  Range size;                              // a particle's first width, in units
  float grows = 1;                         // a particle's last width, as a multiple of the first
  Range spin;                              // degrees a second
  Color first[2], last{255, 255, 255, 0};  // a particle's first colour lies between the two of `first`
  bool glows = true, trails = false;
};

// The kind is used as an index, so the rows must stand in the order of Kind's values.
const Particles::Course& Particles::courseOf(Kind kind) {
  static const Course courses[] = {
      // Snow
      {.life = {7, 10},
       .direction = {260, 280},
       .speed = {60, 110},
       .scatter = {800, 0},
       .pull = {2, -2},
       .size = {12, 28},
       .spin = {-40, 40},
       .first = {{255, 255, 255, 230}, {220, 235, 255, 150}},
       .last = {255, 255, 255, 120},
       .glows = false},
      // Meteor
      {.life = {0.7f, 1.3f},
       .speed = {5, 25},
       .scatter = {3, 3},
       .pull = {-60, 60},
       .size = {30, 60},
       .grows = 0.2f,
       .first = {{255, 200, 110, 255}, {255, 120, 40, 200}},
       .last = {120, 30, 60, 0},
       .trails = true},
      // Smoke
      {.life = {2.5f, 4.5f},
       .direction = {74, 100},
       .speed = {45, 85},
       .scatter = {10, 4},
       .pull = {9, 0},
       .size = {16, 52},
       .grows = 3,
       .spin = {-30, 30},
       .first = {{168, 162, 154, 170}, {34, 32, 31, 190}},
       .last = {120, 116, 112, 0},
       .glows = false},
      // Explosion
      {.emits = 0.1f,
       .life = {0.6f, 1.8f},
       .speed = {40, 330},
       .pull = {0, -60},
       .size = {14, 40},
       .grows = 0.3f,
       .first = {{255, 235, 150, 255}, {255, 110, 30, 255}},
       .last = {120, 20, 0, 0}},
      // Fire
      {.life = {0.6f, 1.3f},
       .direction = {80, 100},
       .speed = {60, 110},
       .scatter = {22, 4},
       .pull = {0, 40},
       .size = {40, 64},
       .grows = 0.25f,
       .first = {{200, 110, 35, 160}, {190, 70, 15, 160}},
       .last = {120, 10, 0, 0}},
      // Fireworks
      {.life = {2, 3.2f},
       .direction = {70, 110},
       .speed = {230, 330},
       .pull = {0, -120},
       .size = {20, 34},
       .grows = 0.4f,
       .first = {{255, 90, 60, 255}, {90, 160, 255, 255}},
       .last = {255, 230, 120, 0}},
      // Flower
      {.life = {2.5f, 4},
       .speed = {60, 100},
       .outward = -45,
       .around = 15,
       .size = {30, 50},
       .grows = 0.5f,
       .first = {{255, 110, 160, 200}, {255, 190, 90, 200}},
       .last = {140, 30, 160, 0}},
      // Galaxy
      {.life = {3, 4.5f},
       .speed = {50, 70},
       .outward = -60,
       .around = 65,
       .size = {20, 50},
       .grows = 0.6f,
       .first = {{70, 100, 255, 200}, {160, 120, 255, 200}},
       .last = {30, 50, 140, 0}},
      // Spiral
      {.life = {3, 3},
       .direction = {0, 10},
       .sweep = 300,
       .speed = {60, 60},
       .size = {34, 40},
       .grows = 0.4f,
       .first = {{255, 210, 90, 220}, {255, 170, 60, 220}},
       .last = {60, 90, 220, 0}},
      // Sun
      {.life = {0.8f, 1.4f},
       .speed = {10, 35},
       .scatter = {5, 5},
       .size = {60, 90},
       .grows = 0.6f,
       .first = {{200, 90, 25, 140}, {220, 130, 40, 140}},
       .last = {110, 20, 0, 0}},
      // Rain
      {.life = {1, 1.4f},
       .direction = {262, 264},
       .speed = {620, 760},
       .scatter = {800, 40},
       .size = {12, 16},
       .first = {{190, 205, 230, 170}, {160, 180, 210, 120}},
       .last = {180, 200, 230, 120},
       .glows = false},
  };
  return courses[kind];
}

// A negative `most` counts as 0, for the cast to size_t would turn it into a huge number.
Particles::Particles(Kind kind, std::string_view picture, int most)
    : course_(courseOf(kind)), picture_(Stage::current().pictures->find(picture)), most_(size_t(std::max(most, 0))) {}

void Particles::entered() {
  ticking_ = Stage::current().clock.every(life(), 0, [this](float seconds) { goOn(seconds); });
}

void Particles::left() { ticking_.stop(); }

void Particles::goOn(float seconds) {
  if (isOver()) return;
  for (Particle& p : particles_) {
    p.age += seconds;
    Point way = p.at - p.start;
    float far = std::hypot(way.x, way.y);
    // A particle still on its start has no way out yet. It gets a zero direction instead of a
    // division by zero, so only `pull` moves it on.
    Point out = far > 0 ? way * (1 / far) : Point{};
    // {-out.y, out.x} is `out` turned a quarter to the left: {1, 0} becomes {0, 1}. So a Flower
    // particle to the right of its start gains 45 a second back towards it and 15 upwards.
    p.speed += (course_.pull + out * course_.outward + Point{-out.y, out.x} * course_.around) * seconds;
    // Uses the speed just changed. A Fire particle rising at 60 has 64 after a step of 0.1
    // seconds, and so moves by 6.4.
    p.at += p.speed * seconds;
    p.turn += p.spin * seconds;
  }
  // Comes before emit(), so that places which fall free are filled in the same step. It also keeps
  // age / life below 1 for draw().
  std::erase_if(particles_, [](const Particle& p) { return p.age >= p.life; });
  if (emitting_) emit(seconds);
  changed();
}

void Particles::emit(float seconds) {
  const Course& c = course_;
  // Without `emits`, the rate keeps about `most_` particles alive: 70 of Smoke, which live 3.5
  // seconds on average, make 20 a second. With it, all are due within that time. Fractions are
  // carried over, so steps that add 0.4 let the first particle begin at the third. The cap keeps a
  // long step from piling up more than one full swarm.
  due_ = std::min(due_ + seconds * most_ / (c.emits ? c.emits : c.life.middle()), float(most_));
  for (; due_ >= 1 && particles_.size() < most_; --due_) {
    // The sweep follows the time spent emitting: at Spiral's 300 degrees a second, a full turn
    // takes 1.2 seconds.
    float direction = (random(c.direction) + c.sweep * emitted_) * kRadian;
    Point at{random({-c.scatter.x, c.scatter.x}), random({-c.scatter.y, c.scatter.y})};
    // From here on the particle no longer follows the node. Its speed isn't converted, so it
    // counts in the stage's units and directions.
    if (c.trails) at = toStage(at);
    particles_.push_back({.at = at,
                          .start = at,
                          .speed = Point{std::cos(direction), std::sin(direction)} * random(c.speed),
                          .life = random(c.life),
                          .size = random(c.size),
                          .spin = random(c.spin),
                          .color = mix(c.first[0], c.first[1], random({0, 1}))});
  }
  emitted_ += seconds;
  // Checked after the loop, so that even a single step longer than `emits` still lets the
  // particles begin.
  if (c.emits && emitted_ >= c.emits) stop();
}

void Particles::draw(Painter& painter) {
  if (!picture_) return;
  Painter::Brush before = painter.brush;
  Transform space = before.transform;
  if (course_.trails) {
    Transform own = toStage();
    if (!own.canInvert()) return;
    // Leads from the stage to the node and on to the window's pixels, as the right-hand transform
    // applies first. A node whose transform can't be inverted draws nothing.
    space = space * own.inverse();
  }
  float shape = picture_.size().height / picture_.size().width;
  for (const Particle& p : particles_) {
    // The width goes evenly from `size` to `size` times `grows`: a Smoke particle of 20 is 40 wide
    // at half its life, as 1 + (3 - 1) * 0.5 is 2.
    float part = p.age / p.life, width = p.size * (1 + (course_.grows - 1) * part), turn = -p.turn * kRadian;
    float along = std::cos(turn) * width, across = std::sin(turn) * width;
    // Starts again from the node's brush, so that no particle's tint or place carries over to the
    // next.
    painter.brush = before;
    // Scales and turns a square of side 1 around its middle. `shape` belongs to the picture's
    // upright side only, so a picture of 40 by 20 drawn 30 wide is 15 high at any turn.
    painter.brush.transform = space * Transform{along, across, -across * shape, along * shape, p.at.x, p.at.y};
    Color color = mix(p.color, course_.last, part);
    painter.brush.dye(color, color.a);
    painter.brush.glows = course_.glows;
    painter.draw(picture_, {-0.5f, -0.5f, 1, 1});
  }
  painter.brush = before;
}
