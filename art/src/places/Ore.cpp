/*
 * Makes ore out of noise: paints that choose rock or metal by position, stones that are dented
 * spheres, and heaps of such stones laid over a cone. `heap` calls `stone` for its lumps, and both
 * draw from one random sequence, so an added or removed draw changes all stones after it.
 */
#include "places/Ore.h"

Paint ore(uint32_t colour) {
  return [metal = rgb(colour)](V3 p, V3 n, float) {
    // A vein runs where the noise lies within about .03 of its middle value, which gives thin
    // sheets; the second noise breaks them up. `vein` then drives colour, gloss, metal and
    // roughness together.
    const float grain = .5f * cloud(p * 5, 4, 3) + .5f * noise(p * 1.6f, 6),
                vein = ramp(.07f, .03f, std::fabs(cloud(p * 1.6f, 9, 3) - .5f)) * ramp(.5f, .62f, noise(p * 4, 2));
    const Rgb stone = mix(rgb(0x2a2827), rgb(0x787068), grain),
              dusty = mix(stone, rgb(0x807468), .3f * ramp(.5f, 1, n.z));
    const Rgb ore = mix(dusty, metal * .62f, vein);
    return Finish{.colour = ore, .gloss = .1f + .7f * vein, .metal = .8f * vein, .rough = .35f * (1 - vein)};
  };
}

Paint nugget(uint32_t colour) {
  return [metal = rgb(colour)](V3 p, V3, float) {
    return Finish{.colour = metal * (.4f + .6f * noise(p * 6, 5)), .gloss = .85f, .metal = .9f, .rough = .05f};
  };
}

// A stone that was broken and has rolled, so that no edge is left sharp.
Solid stone(float size, const Paint& paint, Rng& rng) {
  constexpr int kAround = 8, kRings = 5;
  const uint32_t seed = rng.next();
  const V3 shape{rng(.85f, 1.2f), rng(.75f, 1), rng(.65f, .9f)};
  // Rings run from pole to pole, and odd ones are turned by half a step so that the triangles
  // interlock.
  const auto corner = [](int ring, int turn) {
    const float down = kPi * ring / kRings;
    return around(2 * kPi * (turn + .5f * (ring % 2)) / kAround, std::sin(down), std::cos(down));
  };
  // The dent depends on the direction alone, so faces that meet get the same corner and leave no
  // gap.
  const auto at = [&](V3 way) {
    const V3 out = way * (size * (.45f + .9f * noise(way * 1.3f + V3{3, 3, 3}, seed)));
    return out * shape;
  };
  Solid s;
  s.use(paint);
  const auto face = [&](V3 a, V3 b, V3 c) {
    const V3 flat = unit(cross(at(b) - at(a), at(c) - at(a)));
    const auto rounded = [&](V3 way) { return unit(flat + way * .6f); };
    s.triSmooth(at(a), at(b), at(c), rounded(a), rounded(b), rounded(c));
  };
  for (int ring = 0; ring < kRings; ++ring)
    for (int turn = 0; turn < kAround; ++turn) {
      const int aside = ring % 2;
      const V3 a = corner(ring, turn), b = corner(ring, turn + 1), c = corner(ring + 1, turn + aside),
               d = corner(ring + 1, turn + aside - 1);
      // At the poles two of the four corners coincide. These tests skip the triangles without
      // area, which have no normal.
      if (ring + 1 < kRings) face(a, d, c);
      if (ring > 0) face(a, c, b);
    }
  return s;
}

Solid heap(float radius, float lump, const Paint& paint, uint32_t seed, const Paint& bare) {
  const float high = kSteep * radius;
  Rng rng(seed);
  Solid s;
  // A plain cone, a little smaller than the heap, fills the gaps between the lumps.
  s.use(paint).lathe({}, kUp, {{0, radius * .97f}, {high * .93f, .05f}}, 24);
  // The count follows radius² / lump²: 4 and 1 give 144 stones.
  for (int i = 0; i < 9 * radius * radius / (lump * lump); ++i) {
    // The root spreads stones evenly over the area; without it they would crowd round the middle.
    const float out = std::sqrt(rng(0, 1)), turn = rng(0, 2 * kPi);
    const bool isBare = bare && rng.chance(.28f);
    const Solid one = stone(lump * rng(.4f, isBare ? .7f : 1), isBare ? bare : paint, rng);
    s.add(one, {.at = around(turn, radius * out, high * (1 - out)), .yaw = rng(0, 360)});
  }
  return s;
}

Canvas fromTheHill(const Solid& solid, int w, int h, float pixelsPerMetre, float foot, bool castsShadow) {
  DrawOptions o;
  o.samples = 2, o.shadow = castsShadow, o.shadowMap = 900, o.skyLights = 10, o.keyLights = 4, o.exposure = .5f;
  return Canvas(draw(solid, Camera::slanted(kHill, pixelsPerMetre, {w / 2.f, h * foot}), w, h, o));
}
