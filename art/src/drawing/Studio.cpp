/*
 * Turns a solid into a finished picture, framed to fit and worked on at twice the wanted size
 * until the last step shrinks it. photograph() first measures the solid through the camera, then
 * has polish() wrap its paints, which need both the camera and the solid's extent. After drawing,
 * inked() lays a shadow and a dark outline under the result, and sparkle() adds glints on top.
 */
#include "drawing/Studio.h"

#include "drawing/Lights.h"

namespace {
constexpr V3 kEye{1.2f, -7.5f, 4.2f}, kTarget{0, 0, .7f};
constexpr float kBare = .7f;  // a finish with more metal than this is polished

// How bright the studio is from its floor (-1) to its ceiling (1). The hard step is what the eye takes for metal.
float lamps(float height) {
  static constexpr V2 stops[] = {{-1.3f, .75f}, {-.85f, .50f}, {-.55f, .16f}, {-.30f, .07f},
                                 {-.16f, .42f}, {.08f, .85f},  {.26f, 2.4f},  {.42f, 1.0f},
                                 {.62f, .36f},  {.82f, .80f},  {1.05f, 2.2f}, {1.4f, .9f}};
  size_t i = 1;
  while (i + 1 < std::size(stops) && stops[i].x < height) ++i;
  // The search starts at 1 and stops at the last entry, so both neighbours exist for any height.
  // Height 0 falls between the stops at -.16 and .08.
  return mix(stops[i - 1].y, stops[i].y, ramp(stops[i - 1].x, stops[i].x, height));
}

void polish(Solid& solid, const Camera& camera, V3 middle, float radius) {
  const V3 upLeft = camera.up * .8f - camera.right * .6f, back = camera.back;
  for (Paint& paint : solid.paints)
    paint = [=, dull = std::move(paint)](V3 p, V3 n, float edge) {
      const Finish f = dull(p, n, edge);
      if (f.metal < kBare) return f;
      // What a point mirrors depends on its place, too, so that a streak of light runs across flat faces.
      const V3 mirrored = n * (2 * dot(n, back)) - back;
      const float light =
          lamps(dot(mirrored, upLeft) * .9f + dot(p - middle, upLeft) / radius * .6f + .16f) + edge * .4f;
      // Squaring deepens the weaker channels while the strongest keeps its value: {.8, .6, .4}
      // becomes {.8, .45, .2}.
      const Rgb deep = f.colour * f.colour * (1 / std::max({f.colour.x, f.colour.y, f.colour.z}));
      const Rgb colour =
          mix(deep, f.colour, ramp(0, .9f, light)) * light + Rgb{1, 1, 1} * (.3f * ramp(1.2f, 2.6f, light));
      return Finish{.colour = colour, .gloss = 0, .metal = 1, .glow = .56f};
    };
}

Canvas inked(const Canvas& thing, float width) {
  Canvas ink(thing.w(), thing.h()), out(thing.w(), thing.h());
  for (int i = 0; i < 12; ++i) ink.paste(thing, width * std::cos(i * kPi / 6), width * std::sin(i * kPi / 6));
  ink.eachPixel([](int, int, Canvas::Px& p) { p = {.05f, .04f, .03f, p.a}; });
  out.paste(ink, width * .5f, width * 1.2f, 1, .5f);
  // Has to come before the next two pastes: so far `out` holds only the shifted shadow, and the
  // outline and the thing must stay sharp.
  out.blur(int(width));
  out.paste(ink, 0, 0, 1, .85f);
  out.paste(thing, 0, 0);
  return out;
}

// Puts glints of light on the brightest places, well apart.
void sparkle(Canvas& c, int count) {
  const int size = std::min(std::min(c.w(), c.h()) * 3 / 8, 220), margin = size / 3;
  std::vector<V2> taken;
  for (int i = 0; i < count; ++i) {
    V2 best;
    float brightest = 0;
    c.eachPixel([&](int x, int y, Canvas::Px& p) {
      const float bright = (p.r + p.g + p.b) * p.a - .3f * float(y) / float(c.h());
      if (bright <= brightest || std::min({x, y, c.w() - x, c.h() - y}) < margin) return;
      if (std::ranges::any_of(taken, [&](V2 t) { return std::hypot(t.x - x, t.y - y) < size; })) return;
      brightest = bright, best = {float(x), float(y)};
    });
    taken.push_back(best);
    // Later glints are smaller: a size of 220 gives 220, 165 and 132.
    const int own = size * 3 / (3 + i);
    c.paste(glint(own, 0xfff4d0), best.x - own * .5f, best.y - own * .5f);
  }
}
}  // namespace

// The roll of 66 and the yaw of 9 take the z axis to about {.14, -.90, .41}, which is the
// direction from kTarget to kEye. Changing either of those means changing these angles.
Pose facing(V3 at, float lean, float turn, float size) { return {at, 9 + turn, lean, 66, size}; }

Canvas photograph(Solid solid, int w, int h, int glints) {
  const int W = w * 2, H = h * 2;
  Camera camera = Camera::lens(kEye, kTarget, 100, {0, 0});
  V2 lo{1e9f, 1e9f}, hi{-1e9f, -1e9f};
  V3 low{1e9f, 1e9f, 1e9f}, high = -low;
  for (const Tri& t : solid.tris)
    for (V3 p : t.p) {
      const V2 seen = camera.project(p);
      lo = least(lo, seen), hi = most(hi, seen);
      low = least(low, p), high = most(high, p);
    }
  // The trial camera has its centre at 0, so the measured bounds only need scaling. The tighter
  // direction decides, and a tenth of it stays free for outline and shadow.
  const float fit = .9f * std::min(W / (hi.x - lo.x), H / (hi.y - lo.y));
  camera.scale *= fit;
  camera.centre = V2{W * .5f, H * .5f} - (lo + hi) * (.5f * fit);
  polish(solid, camera, (low + high) * .5f, length(high - low) * .4f);

  DrawOptions o;
  o.samples = 2, o.exposure = .66f, o.skyLights = 14, o.keyLights = 5, o.keyFrom = {-.66f, -.45f, .72f};
  o.shadowMap = float(std::max(360, W));
  o.extra = {{{.9f, .35f, .3f}, {.7f, .9f, 1.3f}, false}};  // a cold rim light from behind
  Canvas large = inked(Canvas(draw(solid, camera, W, H, o)), std::clamp(std::min(W, H) / 80.f, 1.5f, 4.f));
  sparkle(large, glints);
  Canvas out(w, h);
  out.paste(large, 0, 0, .5f);
  return out;
}
