// Dust that billows: many puffs, each with a life of its own, drawn together as one lit cloud.
#include "Family.h"
#include "drawing/Movement.h"
#include "fire/Billows.h"

namespace {
struct Thickness {  // of the cloud at each pixel
  int w, h;
  std::vector<float> all = std::vector<float>(size_t(w) * h, 0.f);

  float& at(int x, int y) { return all[size_t(std::clamp(y, 0, h - 1)) * w + std::clamp(x, 0, w - 1)]; }

  // Each puff has a shape of its own, which slowly boils.
  void add(const Puff& puff, float age, V2 middle, uint32_t shape, uint32_t seed) {
    constexpr float kReach = 1.25f;  // in radii
    const float spent = age / puff.life;
    const auto [x, y] = puff.at(age, middle);
    const float radius = mix(puff.small, puff.large, std::sqrt(spent));
    const float density = puff.density * std::pow(1 - spent, 1.3f) * ramp(0, .06f, spent + .03f);
    const V3 turn{float(shape % 91), float(shape % 57), age * 1.6f};
    const int left = std::max(0, int(x - radius * kReach)), right = std::min(w - 1, int(x + radius * kReach)),
              top = std::max(0, int(y - radius * kReach)), bottom = std::min(h - 1, int(y + radius * kReach));
    for (int j = top; j <= bottom; ++j)
      for (int i = left; i <= right; ++i) {
        const float a = (i + .5f - x) / radius, b = (j + .5f - y) / radius, out = std::sqrt(a * a + b * b);
        if (out > kReach) continue;
        const float lump = cloud(V3{a * 1.5f, b * 1.5f, 0} + turn, seed, 3) - .5f;
        all[size_t(j) * w + i] += density * ramp(1.02f, .22f, out + lump * 1.25f);
      }
  }
};

// The cloud at one moment. `middle` is the point from which the puffs' places count, in pixels from the picture's upper
// left corner. With `period` every puff is born again each time so many seconds have passed, so that the pictures of
// one period join without a seam.
Canvas dustAt(float time, const std::vector<Puff>& puffs, int w, int h, V2 middle, uint32_t colour, uint32_t seed,
              float period) {
  Thickness thick{w, h};
  uint32_t shape = seed;
  for (const Puff& puff : puffs) {
    shape += 17;
    float age = time - puff.born;
    if (period > 0) age = std::fmod(age + 8 * period, period);
    if (age >= 0 && age < puff.life) thick.add(puff, age, middle, shape, seed);
  }
  const Rgb tone = rgb(colour);
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float here = thick.at(x, y);
    if (here < .004f) return;
    const float lit = clamp01(.5f + 1.1f * (thick.at(x + 3, y + 4) - thick.at(x - 3, y - 4)) / (.35f + here));
    const float edge = ramp(0, 10, float(std::min({x, y, w - 1 - x, h - 1 - y})));
    p = Canvas::Px::of(tone * (.3f + 1.0f * lit), (1 - std::exp(-2.6f * here)) * edge);
  });
  return c;
}

// `middle` is where the effect's middle lies in the pictures of the film.
void writeDust(const Recipe& r, Output& out, const std::vector<Puff>& puffs, int w, int h, V2 middle, float length,
               bool loops) {
  EffectFile effect(r.file);
  const auto film = effect.film(length, [&](float t) {
    return dustAt(loops ? t : t + .03f, puffs, w, h, middle, r.colour("colour", "b7a27c"), r.seed(),
                  loops ? length : 0);
  });
  effect.add({length, loops, {{film, {{0, {w * .5f - middle.x, middle.y - h * .5f}}}}}});
  effect.write(out);
}

void dust(const Recipe& r, Output& out) {  // a cloud that spreads over the ground and settles
  constexpr int kPuffs = 22;
  const float size = r.number("size", 90), length = r.number("length", .8f), up = r.number("up", .3f);
  const int w = int(size * 1.5f), h = int(size * (.9f + up));
  Rng rng(r.seed());
  std::vector<Puff> puffs;
  for (int i = 0; i < kPuffs; ++i) {
    const V2 away = towards(i * 360.f / kPuffs + rng(-8, 8), size * rng(.9f, 2.2f));
    Puff& puff = puffs.emplace_back();
    puff.speed = {away.x, away.y * .45f + size * up * rng(0, 1.2f)}, puff.drag = 5, puff.rise = size * up;
    puff.born = rng(0, .05f), puff.life = length * rng(.6f, 1), puff.density = r.number("density", .95f);
    puff.small = size * .08f, puff.large = size * rng(.17f, .26f);
  }
  writeDust(r, out, puffs, w, h, {w * .5f, h * .68f}, length, false);
}

void trail(const Recipe& r, Output& out) {  // behind a track that drives to the upper right
  constexpr int kPuffs = 20;
  constexpr float kLength = 1;
  const float size = r.number("size", 150);
  const int w = int(size * 1.3f), h = int(size * .95f);
  Rng rng(r.seed());
  std::vector<Puff> puffs;
  for (int i = 0; i < kPuffs; ++i) {
    Puff& puff = puffs.emplace_back();
    puff.from = towards(rng(0, 360), size * .05f);
    puff.speed = towards(200.7f + rng(-16, 16), size * rng(.8f, 1.7f)), puff.drag = 2.2f, puff.rise = size * .22f;
    puff.born = kLength * i / kPuffs, puff.life = kLength * rng(.6f, .95f), puff.density = .42f;
    puff.small = size * .06f, puff.large = size * rng(.14f, .24f);
  }
  writeDust(r, out, puffs, w, h, {w * .78f, h * .58f}, kLength, true);
}
}  // namespace

FamilyGroup dustFamilies() { return {{"dust", nullptr, dust}, {"trail", nullptr, trail}}; }
