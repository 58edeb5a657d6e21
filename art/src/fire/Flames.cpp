/*
 * Draws fire that loops as `phase` goes from 0 to 1. The frame and the disc build a list of
 * tongues from the seed, the same for every phase, and add up their heat at each pixel; the blaze
 * shapes its heat from scrolling noise instead. All three turn heat into a pixel through one
 * shared function, and the first two then paint embers on top. Anything that moves must come back
 * to its start after a whole phase, or the loop shows a jump.
 */
#include "fire/Flames.h"

#include "drawing/Brush.h"
#include "fire/Billows.h"

namespace {
// A flame that grows from its root, waves, and leaves it as a thinning wisp. Pixels, y up.
struct Tongue {
  V2 root;
  float height, width, lean;
  float born;  // the phase, from 0 to 1, at which it begins to grow
};

float heatAt(V2 p, const std::vector<Tongue>& tongues, float phase) {
  float sum = 0;
  for (const Tongue& t : tongues) {
    const V2 d = p - t.root;
    if (std::fabs(d.x) > t.width + t.height * .5f) continue;
    // Adding 2 keeps the age positive before it wraps. Strength is 0 at both ends of a life, which
    // hides the jump from old tip to new root.
    const float age = std::fmod(phase - t.born + 2, 1.f), strength = std::sin(age * kPi);
    // The foot follows the cube of the age: it stays near the root at first, then climbs to about
    // half the height, so the flame tears loose. The tip stays above it, so the division below is
    // sound.
    const float foot = t.height * .55f * age * age * age - t.width, tip = t.height * (.35f + .75f * age);
    const float up = (d.y - foot) / (tip - foot);
    if (up <= 0 || up >= 1) continue;
    const float risen = std::max(0.f, d.y) / t.height;
    const float sway = t.height * risen * (t.lean + .11f * std::sin(risen * 6.5f - 2 * kPi * (age + t.born * 7)));
    // The factor 2.9 makes the curve peak near 1, about a quarter of the way up, so `width` is
    // roughly the half width at full strength.
    const float belly = t.width * (.35f + .65f * strength) * 2.9f * std::sqrt(up) * std::pow(1 - up, 1.4f);
    const float aside = (d.x - sway) / belly;
    const float heat = std::max(0.f, 1 - aside * aside) * (1 - .72f * up) * std::sqrt(strength) * ramp(0, .15f, up);
    sum += heat * heat;
  }
  return std::sqrt(sum);
}

// Fire over a glow of its own light.
Canvas::Px burning(float heat, float glow) {
  // Flame laid over glow: covers .5 and glow .4 give alpha .7, of which the flame's colour has .5
  // / .7. The tiny addend avoids 0 / 0 where there is neither.
  const float covers = ramp(.04f, .34f, heat), alpha = covers + (1 - covers) * glow;
  const Rgb k = mix(rgb(0xd8380a), flameColour(.3f + .56f * std::tanh(heat * 1.05f)), covers / (alpha + 1e-6f));
  return Canvas::Px::of(k, alpha);
}

void ember(Canvas& c, V2 from, float rise, float age) {
  const V2 at{from.x + 3 * std::sin(age * 7 + from.x), from.y - rise * age};
  // Dark at ages 0 and 1, so nobody sees the ember return to its start.
  const double bright = std::sin(age * kPi);
  setGlow(c, at, 2.6, {{0, 0xfff4c0, bright}, {.4, 0xffa030, bright * .8}, {1, 0xff5010, 0}});
  cairo_paint(c);
}
}  // namespace

Canvas burningFrame(int w, int h, float icon, float phase, uint32_t seed) {
  const float half = icon / 2;
  Rng rng(seed);
  std::vector<Tongue> tongues;
  constexpr int kEachSide = 18;
  for (int i = 0; i < kEachSide; ++i) {
    // Steps of .382, wrapped at 1, give births of 0, .382, .764, .146 and so on, so that
    // neighbours never flare together.
    const float along = half * ((i + .5f) / kEachSide * 2 - 1), born = std::fmod(i * .382f, 1.f);
    tongues.push_back({{along, half}, icon * rng(.17f, .31f), icon * .052f, rng(-.1f, .1f), born});
    tongues.push_back({{along, -half}, icon * rng(.09f, .16f), icon * .04f, rng(-.1f, .1f), born});
    for (float side : {-1, 1})
      tongues.push_back({{side * half, along}, icon * rng(.18f, .27f), icon * .036f, side * rng(.1f, .42f), rng()});
  }
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const V2 at{x + .5f - w * .5f, h * .5f - y - .5f};
    const float corner = 6, a = std::fabs(at.x) - half + corner, b = std::fabs(at.y) - half + corner;
    // Signed distance to a square with corners rounded by 6 pixels: negative inside, 0 on the
    // outline, positive outside.
    const float outside = std::hypot(std::max(a, 0.f), std::max(b, 0.f)) + std::min(std::max(a, b), 0.f) - corner;
    const float rim = .95f * std::exp(-outside * outside / 5);  // never goes out, so the frame stays whole
    // Flames fade out within 7 pixels inside the outline, except in the lowest fifth of the icon,
    // where they may lick over it.
    const float licks = heatAt(at, tongues, phase) * (at.y < -half * .6f ? 1 : ramp(-7, -1, outside));
    p = burning(std::hypot(rim, licks * .85f), .55f * std::exp(-outside * outside / (outside > 0 ? 90 : 45)));
  });
  for (int i = 0; i < 8; ++i)
    ember(c, {w * .5f + half * rng(-1.1f, 1.1f), h * .5f - half}, icon * .36f, std::fmod(phase + i / 8.f, 1.f));
  return c;
}

Canvas burningDisc(int size, float phase, uint32_t seed) {
  const float radius = size * .41f;
  Rng rng(seed);
  std::vector<Tongue> tongues;
  constexpr int kCount = 26;
  for (int i = 0; i < kCount; ++i) {
    // Roots lie along the lower arc, up to about 83 degrees to either side of the bottom; outer
    // tongues are shorter and lean inwards.
    const float along = (i + .5f) / kCount * 2 - 1, angle = along * 1.5f;
    tongues.push_back({{radius * .92f * std::sin(angle), -radius * .8f * std::cos(angle)},
                       radius * rng(1.15f, 1.7f) * (1 - .2f * std::fabs(along)),
                       radius * .17f,
                       -.12f * along,
                       std::fmod(i * .382f, 1.f)});
  }
  Canvas c(size, size);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const V2 at{x + .5f - size * .5f, size * .5f - y - .5f};
    const float out = std::hypot(at.x, at.y) / radius;
    p = burning(heatAt(at, tongues, phase) * .7f,
                .04f + .45f * ramp(radius, -radius * .4f, at.y) + .3f * ramp(.7f, 1, out));
    // Trims flames and glow to the disc. The embers come later and escape this, but their paths
    // end at most .39 of the size from the middle, give or take a small sway, against a radius of
    // .41.
    p.a *= ramp(1.02f, .98f, out);
  });
  for (int i = 0; i < 6; ++i)
    ember(c, {size * rng(.25f, .75f), size * .5f}, size * .3f, std::fmod(phase + i / 6.f, 1.f));
  return c;
}

Canvas blaze(int w, int h, float phase, uint32_t seed) {
  constexpr int kRound = 3;  // cells of noise that rise past while `phase` runs from 0 to 1
  Canvas c(w, h);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float up = (h * .9f - y - .5f) / (h * .9f), gust = .16f * std::sin(2 * kPi * (phase - up * .8f)) * up;
    const float aside = (x + .5f) / w * 2 - 1 - gust, belly = .3f + .42f * std::sqrt(clamp01(up * 5)) * (1 - .75f * up);
    // Scrolls exactly `kRound` cells a phase through noise that repeats after as many, so the end
    // meets the beginning. The 9 is a multiple of 3 and keeps the coordinate positive.
    const float torn = cloud({-up * 2.3f + phase * kRound + 9, aside * 3, 0}, seed, 4, kRound) - .5f;
    const float depth = 1 - std::pow(std::fabs(aside) / belly, 1.6f);
    // Noise counts for more higher up, 1.3 at the ground against 3.7 at the top, which frays the
    // tips; the last term puts out the fire before the upper border.
    const float heat = .8f * depth * (1 - .6f * up) + torn * (1.3f + 2.4f * up) - .35f * up - .6f * ramp(.75f, 1, up);
    p = burning(heat, 0);
    const float foot = .35f * aside * aside;  // the fire's root is round and thin
    // Adding the gust back gives the pixel's own place across, so the fade at the sides stays put
    // while the fire sways.
    p.a *= ramp(foot - .02f, foot + .2f, up) * ramp(1, .8f, std::fabs(aside + gust));
  });
  return c;
}
