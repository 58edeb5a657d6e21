/*
 * Turns the season named in a recipe into a palette, and shapes props, trees and farmland by it. A
 * caller takes the Season from seasonOf first and hands it on to propOf, treeOf and farmed, which
 * look at its snow flag or its colours. fieldAt works from place and seed alone, so farmed and a
 * caller that plants hedges agree on where the edges lie, provided both pass the same seed. burn
 * comes last, as it paints in pixels on a canvas and not on the land.
 */
#include "places/Countryside.h"

#include "fire/Flames.h"
#include "fire/Smoke.h"
#include "places/Landscape.h"
#include "places/Props.h"
#include "places/Scenery.h"

Season seasonOf(const Recipe& r) {
  // The rows must stand in the order of the names given to choice() below, for its answer is the
  // index.
  constexpr Season seasons[] = {
      {{0x6c9040, 0x90a850}, {0xb0bc58, 0xd8c858, 0x907450}, {0x508030, 0x709838}, 0xc0ac84, 0x38748c, 0x5c6848},
      {{0x788c40, 0xa0a458}, {0xd8b860, 0xc09c50, 0x8c9c48}, {0x48702c, 0x688034}, 0xc8b088, 0x386c84, 0x5c6844},
      {{0x888448, 0xa89860}, {0x806044, 0xb89858, 0x988850}, {0x94642c, 0x847c34}, 0xb09870, 0x40647c, 0x6c5c44},
      {{0xb09c60, 0xc8b078}, {0xd8b458, 0xa88850, 0x989050}, {0x687038, 0x808040}, 0xd8c498, 0x346884, 0x907c58},
      {{0xc8d4e0, 0xecf0f4}, {0xd8e0e8, 0xbcc4cc, 0xe8e8e8}, {0x98908c, 0xb8bcc0}, 0x988c80, 0x3c607c, 0x8c98a4, true},
  };
  return seasons[r.choice("season", {"spring", "summer", "autumn", "drought", "winter"}, 1)];
}

Solid propOf(const Recipe& r, const Season& season, const std::string& name, uint32_t seed) {
  const std::optional<Solid> thing = prop(name, seed);
  if (!thing) r.fault("there is no prop " + name);
  return season.snow && name != "ours" && name != "theirs" ? scenery::snowedOn(*thing) : *thing;
}

// In winter the leaves are as grey as twigs: from afar the crowns look bare.
Solid treeOf(const Season& season, bool isFir, float height, float detail, uint32_t seed) {
  const Solid tree =
      isFir ? scenery::fir(height, seed, detail) : scenery::leafyTree(height, season.leaves[seed % 2], seed, detail);
  return season.snow ? scenery::snowedOn(tree) : tree;
}

DrawOptions countryLight() {
  DrawOptions o;
  o.samples = 2, o.exposure = .33f, o.skyLights = 8, o.keyLights = 3;
  o.key = {3.7f, 3.15f, 2.35f}, o.sky = {.5f, .62f, .86f}, o.bounce = {.36f, .34f, .3f};
  o.keyFrom = {-.7f, -.42f, .46f};
  return o;
}

Field fieldAt(V2 p, uint32_t seed) {
  constexpr float kWide = 30, kDeep = 19;
  const V2 turned = V2{.9f * p.x + .44f * p.y, .9f * p.y - .44f * p.x} + V2{1, 1} * (14 * patches(p, 70, seed + 5, 1));
  // Each row is shifted by its own share of a field, so cross hedges do not line up. floor() keeps
  // places below nought right too: at y = -4 the row is -1 and the point lies 15 metres into it.
  const float row = std::floor(turned.y / kDeep), x = turned.x / kWide + lattice(int(row), 0, 0, seed);
  const V2 at{(x - std::floor(x)) * kWide, turned.y - row * kDeep};
  return {at, std::min({at.x, at.y, kWide - at.x, kDeep - at.y}),
          latticeHash(int(std::floor(x)), int(row), 1, seed) % 5};
}

Rgb farmed(const Season& season, V2 p, Rgb meadow, uint32_t seed) {
  const Field field = fieldAt(p, seed);
  const Rgb rim = meadow * .6f;
  // Fallow fields must leave here, since crops holds three colours and is indexed by the crop
  // further down.
  if (field.crop >= 3) return mix(rim, meadow * (field.crop == 3 ? .9f : 1.06f), ramp(.2f, 1.2f, field.hedge));
  const float furrow = std::sin(4.2f * (field.crop == 1 ? field.at.x : field.at.y));
  const float ripe = .8f + .4f * patches(p, 9, seed + 10);
  return mix(rim, mix(meadow, rgb(season.crops[field.crop]), .7f) * (ripe + .08f * furrow),
             ramp(.5f, 1.1f, field.hedge));
}

void burn(Canvas& c, V2 at, float size, Rng& rng) {
  // From the farthest puff to the nearest, so that nearer ones cover those behind. At size 17 the
  // last is pasted about 48 pixels to the right and 60 up.
  for (int i = 9; i >= 0; --i) {
    const float wide = size * (1 + .22f * i);
    c.paste(puff(int(wide), 0x302c2c + 0x050505 * i, rng.next()), at.x + size * .035f * i * i - wide / 2,
            at.y - size * (.3f + .36f * i) - wide / 2, 1, 1 - .08f * i);
  }
  c.eachPixel([&](int x, int y, Canvas::Px& p) {  // the fire's light
    const float light = .6f * std::exp(-2.5f * length(V2{float(x), float(y)} - at) / (size * .8f));
    p.r = clamp01(p.r + light), p.g = clamp01(p.g + light * .5f), p.b = clamp01(p.b + light * .12f);
  });
  const Canvas flames = blaze(int(size * 1.1f), int(size * 1.5f), rng(), rng.next());
  c.paste(flames, at.x - flames.w() * .5f, at.y - flames.h() * .75f);
}
