// The eight battlefields, and the heath on which clans fight. The lane in which tanks drive is pale, dull and flat, so
// that they stand out whatever their paint; colour, shadow and landmarks keep to its sides.
#include "Family.h"
#include "machines/Aircraft.h"
#include "places/Land.h"
#include "places/Scenery.h"

using namespace scenery;

namespace {
// ---- What the grounds are mixed from

template <uint32_t kHex>
const Rgb hue = rgb(kHex);  // worked out once, not for every pixel

// The result is 1 within half - soft of the middle and 0 from half + soft on: the airfield's side
// line, band(y, 13, .16, .04), is full up to .12 from 13 and gone at .2. Where soft is wider than
// half, as in the cracks of winter's ice, even the middle stays below 1.
float band(float y, float middle, float half, float soft = .3f) {
  return ramp(half + soft, half - soft, std::fabs(y - middle));
}

// The y of a point, give or take a little, so that whatever ends at a certain y gets a ragged edge.
float ragged(const Land& land, V3 p, float by = 3) { return p.y + by * (land.patches(p, 2.6f, 4) - .5f); }

// The noise lies around .5, so taking that away lets the ground sink as well as rise about level
// 0.
float swell(const Land& land, V3 p) { return .9f * (land.patches(p, 6, 3) - .5f); }

// Two colours in broad patches, with a fine grain.
Rgb soil(const Land& land, V3 p, Rgb one, Rgb other) {
  // Noise below .36 gives the one colour pure and above .64 the other; they blend only between.
  // The grain's factor is 1 where its noise is .5, so it roughens the colour without darkening it
  // as a whole.
  return mix(one, other, ramp(.36f, .64f, land.patches(p, 5, 5, 1.6f))) * (.84f + .32f * land.patches(p, .22f, 2));
}

// Patches are smaller than in soil and the grain is stronger: for noise from 0 to 1 the factor
// runs from .5 to 1.5, against .84 to 1.16 there.
Rgb grass(const Land& land, V3 p, Rgb one, Rgb other) {
  return mix(one, other, ramp(.3f, .7f, land.patches(p, 2.1f, 3))) * (.5f + land.patches(p, .2f, 2, .5f));
}

// Where tanks have driven before, 0..1.
float treads(const Land& land, V3 p) {
  // The strongest track wins instead of all being summed, so the result cannot pass 1 where two of
  // them come close.
  float most = 0;
  for (float y : {-9.5f, -3.f, 2.5f, 9.f}) {
    // A rut reaches at most .9 of sway + 1.1 + .26 + .08 = 2.34 metres from its track's y, so this
    // test cuts nothing off and spares the work for points farther away.
    if (std::fabs(p.y - y) > 2.6f) continue;
    // One wave takes the whole length of the land, so a track ends at the y at which it began. y *
    // 5 shifts the wave, or the four tracks would sway in step.
    const float aside = std::fabs(p.y - y - .9f * land.wave(p.x + y * 5, land.length));
    // The distance has lost its sign, so this one band at 1.1 metres makes two ruts, one on either
    // side of the track's middle.
    most = std::max(most, band(aside, 1.1f, .26f, .08f));
  }
  // The short wave along x prints the marks of the links, and the patches let the track fade out
  // in places. Off the tracks the noise is not worked out at all.
  return most > 0 ? most * (.7f + .3f * land.wave(p.x, .33f)) * ramp(.3f, .6f, land.patches(p, 4, 2, 3)) : 0;
}

// The radius is that of the rim, in metres. The earth is raised out to 1.8 radii and can be burnt
// out to 2.6, so a hole near a road or a wall touches more than its own size.
struct Hole {
  V2 at;
  float radius;
};

// Heights go with the radius: a hole of 1.5 metres is about .36 * 1.5 = .54 deep in the middle and
// has a rim of .16 * 1.5 = .24, each times .5 to 1.5 by the noise. The rim has come down to nought
// at 1.8 radii, so the cut there leaves no step. Overlapping holes add up.
float dug(const Land& land, V3 p, const std::vector<Hole>& holes) {
  float z = 0;
  for (const Hole& hole : holes)
    if (const float d = land.distance(p, hole.at) / hole.radius; d < 1.8f)
      z += hole.radius * (.16f * ramp(.5f, 1, d) * ramp(1.8f, 1, d) - .36f * ramp(.95f, .1f, d)) *
           (.5f + land.patches(p, .6f, 2));
  return z;
}

// The noise moves the edge by up to .7 radii either way. Burning ends at 1.9, so beyond 1.9 + .7 =
// 2.6 nothing can be burnt and the hole is skipped. Unlike depth, burns do not add up: the
// strongest counts.
float burnt(const Land& land, V3 p, const std::vector<Hole>& holes) {
  float most = 0;
  for (const Hole& hole : holes)
    if (const float d = land.distance(p, hole.at) / hole.radius; d < 2.6f)
      most = std::max(most, ramp(1.9f, .5f, d + 1.4f * (land.patches(p, .5f) - .5f)));
  return most;
}

// Sizes come from land.rng, which the fields also use for places and seeds. Adding, dropping or
// moving one such call therefore changes whatever is drawn from it afterwards, for the same
// recipe.
void pebbles(Land& land, int count, uint32_t colour) {
  land.scatter(count, -28, 28, [&](uint32_t seed) { return boulder(land.rng(.05f, .15f), colour, seed); });
}

void tufts(Land& land, int count, float fromY, float toY, float height, uint32_t colour) {
  land.scatter(count, fromY, toY, [&](uint32_t seed) { return tuft(height, colour, seed); });
}

// The step is the fitted distance and not `every` itself, so a thing that must reach its neighbour
// has to be built with land.fitted(every) too. The .1 keeps rounding in the sum of steps from
// setting one more thing at the far end.
void line(Land& land, float y, float every, const Solid& thing) {
  for (float x = 0; x < land.length - .1f; x += land.fitted(every)) land.put(thing, {x, y});
}

// The row runs along x in steps of 2.1 metres: three from {26, -18} stand at x = 26, 28.1 and
// 30.2, each up to half a metre off the line.
void tankTraps(Land& land, V2 from, int count) {
  for (int i = 0; i < count; ++i) land.put(tankTrap(), from + V2{2.1f * i, land.rng(-.5f, .5f)}, land.rng(0, 120));
}

// ---- The fields

void farmland(Land& land) {  // stubble, between a village road and a green crop
  // The functions given to land run later, when the picture is drawn, and this list is gone by
  // then. They must capture it by value, as [=, &land] does.
  const std::vector<Hole> holes{{{5, 13}, 1.3f}, {{26, -13.6f}, 1.5f}, {{29.5f, -12.4f}, .8f}, {{33, 12.8f}, .9f}};
  // The swell dies out between y = 12 and 15, so the road at 16.6 lies level but for its two ruts,
  // .8 metres either side of its middle. Beyond -18 the field is furrowed, with a ridge about
  // every metre (2 pi / 6).
  land.height = [=, &land](V3 p) {
    return dug(land, p, holes) + 1.5f * swell(land, p) * ramp(15, 12, p.y) -
           .1f * band(std::fabs(p.y - 16.6f), .8f, .25f, .2f) + .12f * std::sin(p.y * 6) * ramp(-18, -18.6f, p.y);
  };
  // Each mix covers those before it, so their order is that of the layers. The burnt ground comes
  // before the road: the hole at y = 13 can burn as far as 13 + 2.6 * 1.3 = 16.4, and the road
  // hides that part.
  land.colour = [=, &land](V3 p) {
    const float y = ragged(land, p);
    Rgb c = soil(land, p, hue<0xccb484>, hue<0xb49c74>) * (.88f + .24f * land.patches(p, .2f, 2, 9));
    c = mix(c, grass(land, p, hue<0x9ca068>, hue<0xaca870>), .8f * ramp(.54f, .62f, land.patches(p, 3.3f, 5, 2)));
    c = mix(c, hue<0x8c7650>, .7f * treads(land, p));
    c = mix(c, grass(land, p, hue<0x647c38>, hue<0x8a9848>), ramp(11.5f, 14.5f, std::fabs(y)));
    c = mix(c, hue<0x64503a>, .85f * burnt(land, p, holes));
    const float ruts = band(std::fabs(p.y - 16.6f), .8f, .2f, .2f);
    c = mix(c, soil(land, p, hue<0xc4ac84>, hue<0xb09470>) * (1 - .35f * ruts), band(ragged(land, p, 1), 16.6f, 1.7f));
    // The same sine as in the height, so that the plants stand on the ridges and bare earth shows
    // in the furrows.
    const float crop = ramp(-.2f, .4f, std::sin(p.y * 6) + 2 * (land.patches(p, .3f, 2) - .5f));
    return mix(c, mix(hue<0x6c5238>, grass(land, p, hue<0x5c8434>, hue<0x84a040>), crop), ramp(-18, -18.4f, p.y));
  };
  land.put(house({6.5f, 4, 2.3f}, plaster(0xe8dcc0), 0xb05a38), {6, 21.6f});
  land.put(house({5, 4.4f, 2.2f}, boards(0x84603c), 0xa8905c), {27, 22}, 0);
  land.put(fence(10, 1), {16, 19}), land.put(fence(8, 2), {37, 19});
  land.put(fence(14, 3), {8, -17.2f}), land.put(fence(9, 4), {30, -17.2f});
  for (V2 at : {V2{18, 21}, V2{20.5f, 22.5f}, V2{19, -16.8f}, V2{21.6f, -17.4f}}) land.put(haystack(), at);
  for (V2 at : {V2{13, 23}, V2{34, 21.5f}, V2{38.5f, 23}, V2{43, 21}, V2{39, -20}})
    land.put(leafyTree(land.rng(4.2f, 5.2f), 0x62843a, land.rng.next()), at);
  land.scatter(12, 26, 31, [&](uint32_t seed) { return leafyTree(land.rng(4, 5.5f), 0x527436, seed); });
  land.scatter(7, -17, -15.5f, [&](uint32_t seed) { return bush(land.rng(.9f, 1.4f), 0x5c7c38, seed); });
  line(land, 18.6f, 11, telegraphPole(land.fitted(11)));
  tufts(land, 220, -14, 14, .26f, 0xc0ac6c), tufts(land, 160, -17, -12, .45f, 0x8c9c4c),
      tufts(land, 90, 12, 14.8f, .45f, 0x8c9c4c);
  pebbles(land, 160, 0x988c74);
}

void riverBank(Land& land) {  // gravel, between a fir wood and the water
  constexpr float kWater = -.6f;
  // Metres from the shore, above nought on land and below it in the water. On the average the
  // shore lies at y = -15.6 and sways by .9 along the land.
  auto inland = [&](V3 p) { return ragged(land, p, 1.4f) + 15.6f + .9f * land.wave(p.x, land.length); };
  // Where inland is 0 the bank is halfway between -1.2 and the level ground, at about -.6, which
  // is kWater. So the flat surface that max makes begins just where the colour turns to water;
  // change one of these numbers and the other has to follow.
  land.height = [=, &land](V3 p) {
    return std::max(
        kWater, mix(-1.2f, .5f * swell(land, p), ramp(-2.5f, 2.5f, inland(p))) + 1.2f * ramp(14, 20, ragged(land, p)));
  };
  land.colour = [=, &land](V3 p) {
    const float shore = inland(p);
    Rgb c = soil(land, p, hue<0xb8b098>, hue<0xa4a488>) * (1 - .28f * treads(land, p));
    c = mix(c, grass(land, p, hue<0x8c9c6c>, hue<0x9ca478>), .7f * ramp(.52f, .66f, land.patches(p, 3.4f, 5, 2)));
    c = mix(c, grass(land, p, hue<0x486a38>, hue<0x70884a>), ramp(11.5f, 15, ragged(land, p, 5)));
    c = c * mix(.55f, 1, ramp(0, 1.4f, shore));
    // Below this line c serves as the bed: it shows through the shallows and is covered by green
    // water 1.5 metres out, which then darkens until 6 metres.
    if (shore > .1f) return c;
    Rgb water = mix(mix(c, hue<0x5c8880>, ramp(.4f, -1.5f, shore)), hue<0x34586c>, ramp(-1, -6, shore));
    const float ripples = land.patches(p, .33f, 3, 4);
    water = mix(water * (.7f + .6f * ripples), hue<0xb8d8e4>, .35f * ramp(.62f, .8f, ripples));
    // Foam lies just outside the shoreline, and the ripples in its distance break it up.
    return mix(water, hue<0xe8f0ec>, band(shore + ripples - .5f, -.1f, .1f, .12f) * .8f);
  };
  land.put(jetty(7), {12, -19}, 90), land.put(boat(0x3c6c8c), {15, -20.5f}, 70),
      land.put(boat(0xa84830), {33, -17.2f}, -25);
  land.put(house({5, 3.6f, 2.1f}, boards(0x7c5838), 0x5c646c), {20, 18.4f}), land.put(stores(2), {25.5f, 16.5f});
  for (int i = 0; i < 13; ++i) land.put(fir(land.rng(3.4f, 5), land.rng.next()), {28 + i * 2.6f, land.rng(16.5f, 20)});
  land.scatter(46, 21.5f, 32, [&](uint32_t seed) { return fir(land.rng(4, 6), seed); });
  land.scatter(14, -19, -14.5f, [&](uint32_t seed) { return boulder(land.rng(.3f, .9f), 0x98988c, seed); });
  land.scatter(9, 14.5f, 17, [&](uint32_t seed) { return boulder(land.rng(.4f, 1), 0x98988c, seed); });
  // Reeds repeat the sway of the shore from inland, without its ragged part, so that they follow
  // the water's edge.
  for (float x : {2, 23, 39})
    for (int i = 0; i < 30; ++i)
      land.put(tuft(1.3f, 0x849444, land.rng.next()),
               {x + land.rng(-2.5f, 2.5f), -15.8f - .9f * land.wave(x, land.length) + land.rng(-.8f, .8f)});
  tufts(land, 160, -14, 16, .28f, 0x98a46c);
  // These stay within 15 metres of the middle, where pebbles would strew them as far as y = -28,
  // into the river.
  land.scatter(300, -15, 15, [&](uint32_t seed) { return boulder(land.rng(.05f, .14f), 0xb8b4a4, seed); });
}

// Strips of fields from edge to edge, for battles between clans, whose members duel on three tracks.
void heath(Land& land) {
  // This keeps battleground from shelling the heath, whose craters are the ones listed here.
  land.hasOneLane = false;
  const std::vector<Hole> holes{{{5, 9}, 1.1f}, {{22, -7}, 1.3f}, {{33, 17}, .8f}, {{14, -19}, .9f}, {{36, -4}, 1.5f}};
  land.height = [=, &land](V3 p) {
    return dug(land, p, holes) + swell(land, p) + .07f * std::sin(p.y * 5) * ramp(-20, -21, ragged(land, p, 1));
  };
  land.colour = [=, &land](V3 p) {
    const float y = ragged(land, p, 1.4f);
    const Rgb dry = soil(land, p, hue<0xb8a478>, hue<0xa08c68>) * (.88f + .24f * land.patches(p, .2f, 2, 9));
    const Rgb turf = grass(land, p, hue<0x7c8444>, hue<0xa89c58>);
    // Fine noise is added to the broad one before the threshold, which frays the edges of the
    // turf.
    Rgb c = mix(dry, turf, .9f * ramp(.48f, .54f, land.patches(p, 4.5f, 5, 2) + .2f * (land.patches(p, .2f, 2) - .5f)));
    const float rows = .5f + .5f * std::sin(p.y * 7 + land.patches(p, .5f));
    // The strips are laid by y: stubble from about 6 to 18, turf from -20 to -10 and from 20 on,
    // ploughed land beyond -21. The tufts below stand in thin rows near these borders, so both
    // have to be moved together.
    c = mix(c, mix(hue<0xc0a468>, hue<0xac9460>, rows) * (.84f + .3f * land.patches(p, .2f, 2)), band(y, 12, 6));
    c = mix(c, turf * 1.04f, .8f * std::max(ramp(19.5f, 20, y), band(y, -15, 5)));
    c = mix(c, mix(hue<0x8c7454>, hue<0xa48c68>, rows) * (.84f + .3f * land.patches(p, .3f, 2)), ramp(-20.5f, -21, y));
    c = mix(c, hue<0x7c6848>, .6f * treads(land, p));
    return mix(c, hue<0x64503a>, .85f * burnt(land, p, holes));
  };
  // Each track has things of its own in its middle: a haystack and stores, a dead tree, tank traps.
  land.put(haystack(), {.4f, 13}), land.put(stores(3), {44.6f, 10.6f});
  land.put(deadTree(2.6f, 4), {37.6f, -2}), land.put(rubble(1, 0x8c7c64, 2), {38.6f, -4.4f});
  tankTraps(land, {26, -18}, 3);
  for (float y : {5.f, 19.f, -9.5f, -20.5f}) tufts(land, 130, y - .6f, y + .6f, .5f, 0x8c9450);
  tufts(land, 400, -34, 34, .34f, 0x9ca45c), pebbles(land, 200, 0x988c74);
}

void desert(Land& land) {  // flat ground between dunes, and a fort at a well
  // Being static, it needs no capture by value: the functions below capture by reference and still
  // find it when the picture is drawn.
  static constexpr V2 kFort{14, 19};
  land.height = [&](V3 p) {
    // The whole part of crest counts the dunes, about one every 11 metres along x, and the rest,
    // `up`, says how far across its dune a point lies. The term in y slants them and the noise
    // bends them.
    const float crest = p.x / land.fitted(11) + p.y * .09f + 1.1f * land.patches(p, 7, 2),
                up = crest - std::floor(crest);
    // A dune climbs gently over 72 hundredths of its width and drops steeply over the other 28.
    // Both halves give 1 at .72, and 0 at the ends, so the ground has no break.
    const float dune = up < .72f ? std::pow(up / .72f, 1.4f) : std::pow((1 - up) / .28f, 1.2f);
    // In the lane the dunes are only .16 high; beyond 20 metres they reach 2.26. Within 6 metres
    // of the fort they are held down as well, or sand would bury its walls.
    return swell(land, p) +
           dune * (.16f + 2.1f * ramp(12.5f, 20, std::fabs(p.y)) * ramp(6, 12, land.distance(p, kFort)));
  };
  land.colour = [&](V3 p) {
    const float ripples = std::sin(2 * kPi * p.x / land.fitted(.55f) + p.y * 4 + 22 * land.patches(p, 2.4f, 2));
    Rgb c = mix(soil(land, p, hue<0xdcc498>, hue<0xd0b488>), hue<0xe0ac68>, ramp(11, 17, std::fabs(ragged(land, p))));
    c = c * (1 + .11f * ripples * ramp(.35f, .65f, land.patches(p, 5.5f, 2)) - .26f * treads(land, p));
    // Here ragged - p.y leaves nothing but its noise, up to 2.5 metres either way, which roughens
    // the edge of the green around {21.5, 19}, where the palms stand.
    return mix(c, grass(land, p, hue<0x8c9048>, hue<0xb0a05c>),
               ramp(4, 1.5f, land.distance(p, kFort + V2{7.5f, 0}) + ragged(land, p, 5) - p.y));
  };
  land.put(ruin({8, 4.5f, 3.6f}, bricks(0xd8b484), 4), kFort + V2{0, .5f});
  for (V2 at : {V2{20.5f, 17.5f}, V2{23, 19.5f}, V2{21, 21.5f}, V2{7.5f, 18}, V2{30, -20}, V2{32.5f, -21.5f}})
    land.put(palm(land.rng(3.2f, 4.6f), land.rng.next()), at);
  land.put(tent(0xd0c4a0), {3.5f, 16.4f}), land.put(stores(3), {25.5f, 15.4f}), land.put(sandbags(), {9, -15.6f});
  tankTraps(land, {14, -15.8f}, 3);
  for (float y : {-17, 15})
    land.scatter(7, y - 1, y + 2, [&](uint32_t seed) { return boulder(land.rng(.3f, .9f), 0xb88c60, seed); });
  tufts(land, 70, -20, 20, .4f, 0xb0a064), pebbles(land, 120, 0xc0a078);
}

void winter(Land& land) {  // snow, between a hamlet in the wood and a frozen stream
  auto ice = [&](V3 p) { return band(ragged(land, p, 1.6f) + land.wave(p.x, 20), -18.4f, 2.2f, .5f); };
  // Drifts grow only outside the lane. Where ice is 1 the mix leaves a flat -.3, whatever the snow
  // would have been.
  land.height = [=, &land](V3 p) {
    const float drifts = 1.5f * ramp(12, 17, std::fabs(p.y)) * land.patches(p, 3, 2, 1.5f);
    return mix(swell(land, p) + drifts + .1f * land.patches(p, .9f, 2), -.3f, ice(p));
  };
  land.colour = [=, &land](V3 p) {
    Rgb c = mix(hue<0xe4eaf4>, soil(land, p, hue<0xd4dce8>, hue<0xbcc8da>), ramp(15, 11, std::fabs(ragged(land, p))));
    c = mix(c, hue<0x8490a4>, .6f * treads(land, p));
    // The noise crosses .5 along thin winding lines, and these are the cracks.
    const float crack = band(land.patches(p, 2.2f), .5f, .004f, .008f);
    const Rgb frozen = mix(mix(hue<0x4c708c>, hue<0x94b4c8>, land.patches(p, 1.1f, 3, 3)), hue<0xe0f0f8>, .7f * crack);
    // The colour of ice starts only at .75, where the ground is already almost flat, so the
    // sloping banks stay snowy.
    return mix(c, frozen, ramp(.75f, 1, ice(p)));
  };
  land.put(snowedOn(house({5.5f, 4, 2.2f}, boards(0x84583a), 0x54483c)), {8, 19});
  land.put(snowedOn(house({4, 3.4f, 2}, boards(0x94402c), 0x54483c)), {16, 20.5f});
  land.put(snowedOn(fence(13, 5)), {12, 15.4f}), land.put(snowedOn(stores(4)), {20.5f, 17});
  auto snowyFir = [&](uint32_t seed) { return snowedOn(fir(land.rng(3.4f, 5.4f), seed)); };
  for (int i = 0; i < 7; ++i) land.put(snowyFir(i), {24 + i * 2.3f, land.rng(16.5f, 20)});
  land.scatter(30, 22.5f, 32, snowyFir), land.scatter(10, -29, -23, snowyFir);
  land.scatter(8, -16, -14.5f, [&](uint32_t seed) { return snowedOn(boulder(land.rng(.4f, .9f), 0x70747c, seed)); });
  tufts(land, 70, -16, -13.5f, .7f, 0xa08c64), tufts(land, 50, -14, 16, .3f, 0xb0a488);
}

void railway(Land& land) {  // a goods yard in the steppe
  // The two beds at -16.2 and -20 overlap around -18. max keeps them at one height there, where a
  // sum would pile them up.
  auto bed = [](float y) { return std::max({band(y, 16.4f, 1.8f), band(y, -16.2f, 1.8f), band(y, -20, 1.8f)}); };
  // The swell has ended at 14 metres, before the first bed begins, so that the rails and wagons
  // lie level.
  land.height = [=, &land](V3 p) { return swell(land, p) * ramp(14, 11, std::fabs(p.y)) + .25f * bed(p.y); };
  land.colour = [=, &land](V3 p) {
    Rgb c = soil(land, p, hue<0xbc9c80>, hue<0xa89480>) * (1 - .32f * treads(land, p));
    const float weeds = land.patches(p, 3, 5, 2) + .3f * ramp(10, 15, std::fabs(p.y));
    c = mix(c, grass(land, p, hue<0xa89c68>, hue<0x94905c>), .8f * ramp(.56f, .72f, weeds));
    const Rgb ballast = mix(hue<0x807c78>, hue<0x746458>, land.patches(p, 2)) * (.4f + 1.2f * land.patches(p, .12f, 1));
    return mix(c, ballast, bed(ragged(land, p, .9f)));
  };
  // Each piece of rail is as long as the step of line, so that the pieces join without a gap.
  for (float y : {16.4f, -16.2f, -20.f}) line(land, y, 10, rails(land.fitted(10)));
  land.put(wagon(Load::Closed, 0x984830), {4, 16.4f}), land.put(wagon(Load::Oil, 0x9c9c94), {10.7f, 16.4f});
  land.put(wagon(Load::Closed, 0x546c58), {17.4f, 16.4f});
  land.put(wagon(Load::Logs, 0x7c5c3c), {20, -20}), land.put(wagon(Load::Oil, 0x4c5054), {26.7f, -20});
  land.put(waterTower(), {25, 20}), land.put(house({7, 4, 2.5f}, bricks(0xa86448), 0x58606c), {33, 21.4f});
  land.put(stores(5), {38.5f, 19.4f}), land.put(stores(6), {8, -23.5f});
  line(land, 19, 10, telegraphPole(land.fitted(10)));
  land.scatter(9, 25, 31, [&](uint32_t seed) { return leafyTree(land.rng(3.6f, 5), 0x7c8840, seed); });
  land.scatter(10, -29, -23.5f, [&](uint32_t seed) { return bush(land.rng(1, 1.9f), 0x7c8840, seed); });
  tufts(land, 240, -28, 28, .35f, 0xb0a46c), pebbles(land, 200, 0xa49484);
}

void town(Land& land) {  // a paved avenue between ruins
  const std::vector<Hole> holes{{{12, -15}, 1.6f}, {{31, 14.6f}, 1.3f}};
  land.height = [=, &land](V3 p) { return .16f * ramp(14.1f, 14.4f, std::fabs(p.y)) + dug(land, p, holes); };
  land.colour = [=, &land](V3 p) {
    // Gives a brightness to multiply by, for slabs `size` deep and about 1.4 times as long. row /
    // 2 shifts every second row by half a slab, as in brickwork. Each slab has a shade of its own,
    // and within 6 centimetres of a joint it darkens.
    auto paved = [&](float size, float joint) {
      const float along = land.fitted(size * 1.4f), row = std::floor(p.y / size), x = p.x / along + row / 2;
      const float edge = std::min(std::fabs(std::remainder(x, 1.f)) * along, std::fabs(std::remainder(p.y, size)));
      return (.9f + .2f * lattice(land.slab(x, along), int(row), 0, 1)) * (1 - joint * ramp(.06f, .01f, edge));
    };
    Rgb c = soil(land, p, hue<0xaeaaa0>, hue<0xa09e98>) * paved(.5f, .3f);
    if (std::fabs(p.y) > 14.2f) c = soil(land, p, hue<0xb0a898>, hue<0x988c80>) * paved(1.1f, .5f);
    c = c * (1 - .5f * band(std::fabs(p.y), 14.05f, .12f, .1f));
    // The nested distances give four rails, at y = 1.05 and 2.35 and the same below nought, which
    // makes two tracks.
    c = mix(c, hue<0x6c6a6c>, .75f * band(std::fabs(std::fabs(p.y) - 1.7f), .65f, .05f, .03f));  // the tram's rails
    const float dust = land.patches(p, 3.2f, 5) + .45f * ramp(13, 19, std::fabs(p.y));
    c = mix(c, soil(land, p, hue<0xb4a898>, hue<0xa09080>), .85f * ramp(.5f, .76f, dust));
    return mix(c, hue<0x40362e>, .85f * burnt(land, p, holes));
  };
  const Paint walls[] = {plaster(0xe0c898), bricks(0xb06448), plaster(0xc8ccc4), plaster(0xd8a890)};
  for (int i = 0; i < 4; ++i) {
    const float x = land.length * i / 4;
    land.put(ruin({7.8f, 4.8f, land.rng(5, 6.5f)}, walls[i], 11 + i), {x, 19.4f});
    land.put(house({7.5f, 4.5f, 3}, walls[3 - i], i % 2 ? 0x585c68 : 0x9c5438), {x + 3, 27});
    land.put(ruin({7.2f, 4.8f, 3}, walls[(i + 1) % 4], 21 + i), {x + 4, -21});
    land.put(house({8, 4.5f, 3}, walls[(i + 2) % 4], i % 2 ? 0x9c5438 : 0x585c68), {x + 7, -28.5f});
    land.put(streetLamp(), {x + 4.8f, 15}), land.put(rubble(1.7f, 0xa86c50, i), {x + 1, i % 2 ? 15.6f : -16.4f});
  }
  land.put(sandbags(), {25, -15.6f}, 180), tankTraps(land, {30, -16}, 3);
  pebbles(land, 240, 0xa88870);
}

void airfield(Land& land) {  // a runway
  land.height = [&](V3 p) { return .5f * swell(land, p) * ramp(14, 18, std::fabs(p.y)); };
  land.colour = [&](V3 p) {
    const float slab = land.fitted(4.6f), y = std::fabs(p.y);
    // Half is added before rounding down, so that a row of slabs is centred on y = 0 and the
    // painted line runs along its middle. The joints below use the matching shift of 2.3 and fall
    // at y = 2.3, 6.9 and so on.
    Rgb c = soil(land, p, hue<0xbcbcb4>, hue<0xb0b2ac>) *
            (.93f + .14f * lattice(land.slab(p.x / slab, slab), int(std::floor(p.y / 4.6f + .5f)), 0, 2));
    const float joint = std::min(std::fabs(std::remainder(p.x, slab)), std::fabs(std::remainder(p.y + 2.3f, 4.6f)));
    c = mix(c, hue<0x686c58>, ramp(.08f, .02f, joint) * land.patches(p, 1.3f));
    const float worn = ramp(.25f, .5f, land.patches(p, .5f));
    // Paint shows only where the wave is above nought, which makes dashes about 5 metres long with
    // gaps as long.
    c = mix(c, hue<0xf4f0e4>, .8f * worn * band(y, 0, .3f, .04f) * ramp(-.05f, .05f, land.wave(p.x, 10)));
    c = mix(c, hue<0xe0b848>, .85f * worn * band(y, 13, .16f, .04f));
    c = c * (1 - .25f * ramp(.55f, .8f, land.patches(p, .4f, 2, 40)) * ramp(11, 3, y));  // where planes touch down
    // tanh flattens the sine into almost even stripes of light and dark, each about 2.2 metres
    // wide, as a mower leaves them.
    const Rgb lawn = grass(land, p, hue<0x5e7844>, hue<0x7c8c54>) * (1 + .08f * std::tanh(4 * std::sin(p.y * 1.4f)));
    return mix(c, lawn, ramp(13.8f, 14, std::fabs(ragged(land, p, .9f))));
  };
  Solid parked;
  parked.add(bomber(false), {{0, 0, 1.2f}, 0, 7, 0, .8f});
  land.put(parked, {6, 19}, -105), land.put(parked, {24, -20}, 120);
  land.put(hut(7), {20, 19.5f}, 90), land.put(hut(7), {26, 19.5f}, 90);
  land.put(stores(7), {31.5f, 16.4f}), land.put(tent(0x8c8c60), {35, 19}), land.put(stores(8), {13, -16.6f});
  land.put(sandbags(), {5, -16.4f}, 180), land.put(tent(0x8c8c60), {37, -19});
  land.scatter(12, 26, 32, [&](uint32_t seed) { return leafyTree(land.rng(3.8f, 5), 0x4c7438, seed); });
  tufts(land, 120, -15.5f, -14, .35f, 0x7c9c50), tufts(land, 120, 14, 15.5f, .35f, 0x7c9c50);
}

void trenches(Land& land) {  // clay between the trenches of both sides, in autumn
  const std::vector<Hole> holes{{{6, 14.2f}, 1.4f}, {{29, -14.4f}, 1.5f}, {{9, -22}, 2}, {{33, 22}, 1.8f}};
  // The arcsine turns the smooth wave into a zigzag, so a trench runs in straight stretches, its
  // middle between about 16.2 and 19 metres from y = 0. The outer fabs mirrors it to the other
  // side.
  auto fromTrench = [&](V3 p) { return std::fabs(std::fabs(p.y) - 17.6f - .9f * std::asin(land.wave(p.x, 10))); };
  land.height = [=, &land](V3 p) {
    const float d = fromTrench(p);
    return 1.3f * swell(land, p) + dug(land, p, holes) - 1.3f * ramp(.95f, .6f, d) +
           .8f * band(d, 1.3f, .5f, .6f) * land.patches(p, .6f, 2);
  };
  land.colour = [=, &land](V3 p) {
    const float d = fromTrench(p), aside = ramp(10, 17, std::fabs(ragged(land, p)));
    Rgb c = soil(land, p, hue<0xb8a68c>, hue<0xa2927c>) * (1 - .4f * treads(land, p));
    c = mix(c, grass(land, p, hue<0x847844>, hue<0x9c7440>), aside);
    // Only peaks of fine noise become leaves. `aside` lifts the noise by .14, so more of them lie
    // at the sides than in the lane.
    c = mix(c, hue<0xc88434>, ramp(.8f, .86f, land.patches(p, .2f, 1) + .14f * aside - .08f) * .7f);  // fallen leaves
    const float wet = land.patches(p, 1.9f, 4, 2.2f) - aside * .2f;
    // One noise makes the whole puddle: the clay darkens from .62, water stands from .72, and its
    // middle grows paler up to .82.
    c = mix(c * (1 - .25f * ramp(.62f, .71f, wet)), mix(hue<0x6c6658>, hue<0xa8b0b4>, ramp(.73f, .82f, wet)),
            .85f * ramp(.72f, .74f, wet));
    c = mix(c, soil(land, p, hue<0x84684a>, hue<0x6c543c>), ramp(2.2f, 1.5f, d));
    c = mix(c, hue<0x94784f> * (.8f + .5f * land.wave(p.x, .45f)), ramp(.95f, .8f, d));  // boards
    return mix(c, hue<0x483828>, .8f * burnt(land, p, holes));
  };
  land.put(bunker(), {17.5f, 20.4f}), land.put(sandbags(), {27.5f, 14.8f}), land.put(sandbags(), {17.5f, -15}, 180);
  tankTraps(land, {11, 14.6f}, 3), tankTraps(land, {1, -14.8f}, 3);
  auto autumnTree = [&](uint32_t seed) {
    constexpr uint32_t kLeaves[] = {0xd89830, 0xc06428, 0xa8442c, 0xc8a83c};
    return leafyTree(land.rng(3.6f, 5), kLeaves[seed % 4], seed);
  };
  land.scatter(19, 23, 31, autumnTree), land.scatter(9, -29, -23, autumnTree);
  for (V2 at : {V2{2, 21.5f}, V2{9, 21}, V2{27, 21}}) land.put(autumnTree(land.rng.next()), at);
  land.scatter(5, -22, -20.5f, [&](uint32_t seed) { return deadTree(4, seed); });
  tufts(land, 200, -15, 15, .33f, 0xa89458), pebbles(land, 120, 0x94846c);
}

// Adds craters and burnt ground to the lane.
void shell(Land& land) {
  std::vector<Hole> holes;
  for (int i = 0; i < 8; ++i) holes.push_back({{land.rng(0, land.length), land.rng(-11, 11)}, land.rng(.5f, 1.4f)});
  // `flat` is a copy of the function as it was. Calling land.height inside instead would call this
  // very function without end. The colour below is wrapped in the same way, so shell must run
  // after the field has set both.
  land.height = [=, &land, flat = land.height](V3 p) { return flat(p) + .8f * dug(land, p, holes); };
  land.colour = [=, &land, clean = land.colour](V3 p) {
    const Rgb c = clean(p);
    // A quarter of the ground's own colour remains, so burnt spots differ a little from field to
    // field.
    return mix(c, c * .25f + hue<0x2c2620> * .3f, .75f * burnt(land, p, holes));
  };
}

struct Field {
  const char* name;
  void (*layOut)(Land&);
};
// The names are those that a recipe gives as land=.
constexpr Field kFields[] = {{"farmland", farmland}, {"river", riverBank},   {"desert", desert},
                             {"winter", winter},     {"railway", railway},   {"town", town},
                             {"airfield", airfield}, {"trenches", trenches}, {"heath", heath}};

// The field's functions refer to this local land, so the picture has to be drawn before it goes.
Canvas battleground(const Recipe& r) {
  Land land({r.number("dx"), r.number("dy")}, r.number("lane"), r.seed());
  chosen(r, "land", kFields).layOut(land);
  if (land.hasOneLane) shell(land);
  return land.picture(r.w, r.h);
}
}  // namespace

FamilyGroup battlefieldFamilies() { return {{"battleground", battleground}}; }
