#include "places/Land.h"

namespace {
constexpr float kScale = 24, kTilt = 38;  // pixels a metre; degrees above the horizon, as the tanks are seen

V3 onGround(V2 pixels) { return V3{pixels.x, pixels.y / std::sin(radians(kTilt)), 0} * (1 / kScale); }
}  // namespace

Land::Land(V2 step, float lane, uint32_t seed)
    : length(::length(onGround(step))), rng(seed), step_(step), lane_(lane), seed_(seed) {}

float Land::patches(V3 p, float size, int octaves, float stretch) const {
  const float along = fitted(size * stretch);
  return cloud({p.x / along, p.y / size + .37f, 0}, seed_ + uint32_t(size * 1000), octaves,
               int(std::lround(length / along)));
}

void Land::put(const Solid& thing, V2 at, float yaw) {
  things_.push_back({thing.turned(yaw), {at.x, at.y, height({at.x, at.y, 0})}});
}

void Land::scatter(int count, float fromY, float toY, const std::function<Solid(uint32_t)>& make) {
  for (int i = 0; i < count; ++i) {
    const V2 at{length * (i + rng()) / count, rng(fromY, toY)};
    put(make(rng.next()), at);
  }
}

Solid Land::seenBy(const Camera& camera, V2 size) const {
  auto inSight = [&](V3 p, float margin) {
    const V2 at = camera.project(p);
    return at.x > -margin && at.x < size.x + margin && at.y > -margin && at.y < size.y + margin;
  };
  Solid s([this](V3 p, V3, float) { return Finish{.colour = colour(p), .gloss = 0}; });
  // The ground is a net of heights. One repeat of it is worked out, and laid down wherever it is seen.
  constexpr int kRepeats = 3;
  constexpr float kFarthest = 90;
  const float cell = fitted(.25f);
  const int columns = int(std::lround(length / cell)), rows = int(2 * kFarthest / cell);
  std::vector<float> heights(size_t(columns) * rows);
  for (int j = 0; j < rows; ++j)
    for (int i = 0; i < columns; ++i) heights[size_t(j) * columns + i] = height({i * cell, j * cell - kFarthest, 0});
  auto knot = [&](int i, int j) {
    return V3{i * cell, j * cell - kFarthest, heights[size_t(j) * columns + (i % columns + columns) % columns]};
  };
  for (int j = 1; j < rows - 2; ++j)
    for (int i = -kRepeats * columns; i < kRepeats * columns; ++i)
      if (inSight(knot(i, j), 60)) s.netCell(i, j, knot);
  for (const Thing& thing : things_)
    for (int k = -kRepeats; k <= kRepeats; ++k)
      if (const V3 at = thing.at + V3{length * k, 0, 0}; inSight(at, 300)) s.add(thing.solid.posed({at}), {});
  return s;
}

Canvas Land::picture(int w, int h) const {
  // The picture is made of equal strips, each moved by `step_` from the one on its left. So only one is drawn, which
  // reaches below the picture's lower edge.
  const int wide = int(step_.x), strips = (w + wide - 1) / wide, high = h + (strips - 1) * int(step_.y);
  const V3 march = onGround(step_);
  const Pose intoLand{{}, -heading(march)};
  Camera camera = Camera::slanted(kTilt, kScale, {0, h - lane_});
  for (V3* way : {&camera.right, &camera.up, &camera.back}) *way = intoLand(*way);
  DrawOptions o;
  o.samples = 2, o.exposure = .3f, o.shadowMap = 2000, o.skyLights = 12, o.keyLights = 5;
  o.key = {2.6f, 2.4f, 2.05f}, o.sky = {.58f, .66f, .8f}, o.keyFrom = {-.62f, -.36f, .68f};
  o.bounce = {.6f, .54f, .44f};
  Canvas strip(draw(seenBy(camera, {float(wide), float(high)}), camera, wide, high, o));
  const V3 ahead = unit(march);
  strip.eachPixel([&](int x, int y, Canvas::Px& p) {
    const Rgb was{p.r, p.g, p.b};
    const float grey = luma(was), loud = std::max({was.x, was.y, was.z}) - std::min({was.x, was.y, was.z});
    // Red, green and blue are each raised to a power. This darkens the land, makes its colours deeper instead of
    // greyer, and leaves the brightest tones to tanks and fire. Colours are muted, strong ones more than weak ones, and
    // more in the lane than beside it, so that tanks stand out.
    const V3 at = onGround({float(x), h - lane_ - y});
    const float beside = hasOneLane ? ramp(10, 20, std::fabs(ahead.x * at.y - ahead.y * at.x)) : 0;
    const float depth = mix(1.5f, 1.7f, beside);
    const Rgb calm = mix(was, {grey, grey, grey}, mix(.16f, 0, beside) + .45f * loud) * .95f;
    const Rgb seen{std::pow(calm.x, depth), std::pow(calm.y, depth), std::pow(calm.z, depth)};
    p = {seen.x, seen.y, seen.z, 1};
  });
  strip.grain(.014f, seed_);  // without it smooth ground would show bands
  Canvas c(w, h);
  for (int i = 0; i < strips; ++i) c.paste(strip, step_.x * i, -step_.y * i);
  return c;
}
