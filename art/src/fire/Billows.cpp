/*
 * Draws fire and smoke as a small volume of air. `billowsAt` clears a block of cells, lets `blow`
 * write the density and heat of the living puffs into it, then goes through the cells behind each
 * pixel from front to back until the rest is hidden. Shadows pass from one row of pixels to the
 * next, so the pixels must come row by row, from the left. The cells are kept for each thread, but
 * nothing in them outlasts a call.
 */
#include "fire/Billows.h"

namespace {
// A block of packed bubbles with smaller ones on them, which repeats to all sides: high on a bubble, low in a fold.
class Lumps {
 public:
  Lumps() : values_(kSide * kSide * kSide) {
    for (int i = 0; i < int(values_.size()); ++i) {
      const V3 p = V3{float(i % kSide), float(i / kSide % kSide), float(i / kSide / kSide)} * (1.f / kSide);
      values_[i] = .6f * bubbles(p, 3) + .3f * bubbles(p, 7) + .15f * bubbles(p, 14);
    }
  }
  float at(V3 p) const {  // around 0; a large bubble is about 1 across
    // Three units span the block. 1024 is a multiple of 64, so it leaves the pattern as it is, yet
    // keeps places down to -48 positive, for which `int` rounds down.
    p = p * (kSide / 3.f) + V3{1024, 1024, 1024};
    const int x = int(p.x), y = int(p.y), z = int(p.z);
    auto row = [&](int j, int k) {
      const float* values = &values_[((k & (kSide - 1)) * kSide + (j & (kSide - 1))) * kSide];
      return mix(values[x & (kSide - 1)], values[(x + 1) & (kSide - 1)], p.x - x);
    };
    return mix(mix(row(y, z), row(y + 1, z), p.y - y), mix(row(y, z + 1), row(y + 1, z + 1), p.y - y), p.z - z);
  }

 private:
  static constexpr int kSide = 64;
  static float bubbles(V3 p, int count) {
    p = p * float(count);
    float nearest = 1;
    for (int i = 0; i < 27; ++i) {
      const int x = int(p.x) + i % 3 - 1, y = int(p.y) + i / 3 % 3 - 1, z = int(p.z) + i / 9 - 1;
      // Wrapped, as the neighbour before the first cell is the last one; without this the block
      // would show a seam where it repeats.
      const uint32_t h = latticeHash((x + count) % count, (y + count) % count, (z + count) % count, count);
      const V3 d = V3{x + (h & 255) / 255.f, y + (h >> 8 & 255) / 255.f, z + (h >> 16 & 255) / 255.f} - p;
      nearest = std::min(nearest, dot(d, d));
    }
    return .3f - nearest;
  }
  std::vector<float> values_;
};

// The air behind the picture: for each pixel a row of cells, the nearest first.
struct Air {
  static constexpr float kCell = 2.5f;  // pixels deep
  struct Cell {
    float density = 0, heat = 0;
  };
  int w, h, deep;
  std::vector<Cell>& cells;
  Cell* behind(int x, int y) { return &cells[(size_t(y) * w + x) * deep]; }
};

void blow(Air& air, const Puff& puff, float age, V2 middle, Rng rng) {
  static const Lumps lumps;
  const float spent = age / puff.life;
  const float radius = mix(puff.small, puff.large, .75f * (1 - std::exp(-16 * age)) + .45f * spent);
  const V2 seen = puff.at(age, middle);
  const V3 centre{seen.x, seen.y, air.deep * Air::kCell / 2 + rng(-.6f, .6f) * radius};
  // Heat is gone at .8 of the life, density only at its end, so a puff leaves as smoke and without
  // a jump.
  const float heat = puff.heat * std::exp(-age / puff.cooling) * ramp(.8f, .25f, spent), glows = ramp(.03f, .3f, heat);
  const float density = puff.density * std::pow(ramp(1, .4f, spent), 2.f), soft = mix(.08f, .55f, spent * spent);
  const float roll = std::copysign(1.5f * age, -puff.speed.x), cos = std::cos(roll), sin = std::sin(roll);
  const V3 own{rng(0, 3), rng(0, 3), rng(0, 3) + .7f * age};
  const float reach = radius * 1.25f;
  for (int y = std::max(0, int(centre.y - reach)); y < std::min(air.h, int(centre.y + reach)); ++y)
    for (int x = std::max(0, int(centre.x - reach)); x < std::min(air.w, int(centre.x + reach)); ++x) {
      const float a = (x - centre.x) / radius, b = (y - centre.y) / radius, aside = a * a + b * b;
      if (aside > 1.56f) continue;
      const float half = radius * std::sqrt(1.56f - aside);
      Air::Cell* cells = air.behind(x, y);
      const int last = std::min(air.deep - 1, int((centre.z + half) / Air::kCell));
      for (int z = std::max(0, int((centre.z - half) / Air::kCell)); z <= last; ++z) {
        const float c = (z * Air::kCell - centre.z) / radius;
        const float lump = lumps.at(V3{a * cos - b * sin, a * sin + b * cos, c} * 1.15f + own);
        // Lumps push the ball's skin in and out: 1.1 radii from the middle, a lump of .2 on a new
        // puff gives -.1 + .19, which is still inside.
        const float inside = 1 - std::sqrt(aside + c * c) + lump * (.95f + spent);
        if (inside <= 0) continue;
        const float here = density * ramp(0, soft, inside);
        // Folds, where `lump` is low, glow most: with `glows` 1 and `inside` .2, a lump of -.3
        // adds .38, and one of .2 takes away .2.
        const float hot = heat * (1 - .36f * aside) + glows * (.55f * inside - 1.15f * lump - .08f);
        Air::Cell& cell = cells[z];
        // Must come before the density changes, since the new heat is weighed against what the
        // cell held so far. Density then takes the larger value, not the sum, so that crowded
        // puffs do not grow ever thicker.
        cell.heat = mix(cell.heat, hot, here / (cell.density + here + 1e-6f));
        cell.density = std::max(cell.density, here);
      }
    }
}
}  // namespace

V2 Puff::at(float age, V2 middle) const {
  // The speed dies away, so it carries a puff no further than speed / drag: 400 pixels a second
  // with a drag of 4 make 100 pixels.
  const float way = (1 - std::exp(-drag * age)) / drag;
  return {middle.x + from.x + speed.x * way, middle.y - from.y - speed.y * way - rise * age * (age / life)};
}

Rgb flameColour(float heat) {
  static const Rgb steps[] = {rgb(0x1c0c08), rgb(0x6e1606), rgb(0xd2400a), rgb(0xff8416),
                              rgb(0xffc23c), rgb(0xfff09a), rgb(0xffffff)};
  // Stops short of 6, so that `int(at) + 1` is still the last colour when heat is 1.
  const float at = std::min(clamp01(heat) * 6, 5.999f);
  return mix(steps[int(at)], steps[int(at) + 1], at - int(at));
}

Canvas billowsAt(float time, const std::vector<Puff>& puffs, int w, int h, V2 middle, uint32_t smoke, uint32_t seed) {
  float largest = 1;
  for (const Puff& puff : puffs) largest = std::max(largest, puff.large);
  thread_local std::vector<Air::Cell> cells;  // so large that getting it anew for each frame costs more than drawing
  Air air{w, h, int(largest * 3.6f / Air::kCell), cells};
  cells.assign(size_t(w) * h * air.deep, {});
  for (const Puff& puff : puffs) {
    // Counted on for unborn and spent puffs, too: each keeps its own numbers from frame to frame,
    // or its shape would jump when another puff ends.
    const Rng own(++seed);
    if (const float age = time - puff.born; age >= 0 && age < puff.life) blow(air, puff, age, middle, own);
  }

  // The sun stands at the upper left, a little before the picture: each row of pixels hands its shadow down to the
  // next.
  std::vector<float> above(size_t(w + 1) * (air.deep + 1)), shadow(above.size());
  const Rgb soot = rgb(smoke), sun{3.2f, 2.9f, 2.5f}, sky{.15f, .15f, .17f};
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    if (x == 0) above.swap(shadow);
    const Air::Cell* row = air.behind(x, y);
    const float* before = &above[size_t(x) * (air.deep + 1)];
    // Written one column to the right and one cell deeper, so that the next row finds at its own x
    // what its upper left neighbour left. Column 0 and the first cell of each column stay 0: there
    // the light comes in unshaded.
    float* after = &shadow[size_t(x + 1) * (air.deep + 1) + 1];
    Rgb seen;
    float clear = 1;
    for (int z = 0; z < air.deep; ++z) {
      const auto [density, heat] = row[z];
      // Must come before the `continue`: empty and hidden cells hand the shadow on, too.
      after[z] = (before[z] + before[z + 1]) / 2 + density;
      if (density <= 0 || clear < .004f) continue;
      const float hides = 1 - std::exp(-density * .8f);
      const Rgb lit = soot * (sky + sun * std::exp(-after[z] * .42f));
      // Fire turns to smoke while it is still orange: dark red among pale smoke would look like flesh.
      seen += mix(lit, flameColour(heat), ramp(.16f, .34f, heat)) * (clear * hides);
      clear *= 1 - hides;
    }
    if (clear > .996f) return;
    // The colours were summed by how much they cover; this gives back the plain colour. The return
    // above keeps the divisor from coming near 0.
    seen = seen * (1 / (1 - clear));
    const float edge = ramp(0, 10, float(std::min({x, y, w - 1 - x, h - 1 - y})));
    p = Canvas::Px::of(seen, (1 - clear) * edge);
  });
  return c;
}
