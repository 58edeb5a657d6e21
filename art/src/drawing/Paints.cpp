/*
 * Makes paints as functions that hold their linear colours, converted once, and vary them by place
 * and edge.
 */
#include "drawing/Paints.h"

Paint plain(uint32_t hex, float gloss, float metal, float rough) {
  Rgb c = rgb(hex);
  return [=](V3 p, V3, float edge) {
    float n = cloud(p * 5.f, 77, 3);
    // Cloud noise is mostly near .5, where .82 + .18 = 1 keeps the given colour; a full edge adds
    // a quarter.
    return Finish{.colour = c * (.82f + .36f * n + .25f * edge), .gloss = gloss, .metal = metal, .rough = rough};
  };
}

Paint wornSteel(uint32_t hex, uint32_t seed) {
  Rgb c = rgb(hex), rust = rgb(0x5a3a22), bright = rgb(0x9a9a94);
  return [=](V3 p, V3, float edge) {
    float r = ramp(.5f, .72f, cloud(p * 3.f, seed, 4)), e = edge * ramp(.3f, .6f, noise(p * 12.f, seed + 3));
    Rgb k = mix(mix(c, rust, r * .55f), bright, e * .6f);
    return Finish{.colour = k, .gloss = .35f, .metal = .45f * (1 - r), .rough = .12f};
  };
}
