/*
 * Makes trees, bushes, grass and rocks from a seeded stream of random numbers, so the same
 * arguments give the same plant only while the order of the draws stays as it is. A leafy tree
 * first grows boughs, which hand back sprays, and then scatters leaves around each spray; a bush
 * is the upper part of such a tree. Firs, palms and tufts set their leaves directly. The leaf
 * paints read a shade stored with each triangle, so one paint serves light and dark leaves.
 */
#include "places/Scenery.h"

#include "drawing/Brush.h"
#include "drawing/Paints.h"

namespace scenery {
namespace {
Paint timber() { return plain(0x6c563c, .05f, 0, .2f); }

// One colour, which is darker or lighter on each triangle: the triangle's `edge` tells how much.
Paint foliage(uint32_t colour) {
  return [c = rgb(colour)](V3, V3, float shade) { return Finish{.colour = c * (.55f + .8f * shade), .gloss = .04f}; };
}

Paint sunnyLeaves(Rgb colour) {  // warm where they are bright
  return [=](V3, V3, float shade) {
    return Finish{
        .colour = colour * mix(Rgb{.4f, .43f, .44f}, Rgb{1.95f, 1.55f, .95f}, shade), .gloss = .04f, .glow = .12f};
  };
}

// A bunch of leaves. Its size is a share of the tree's height.
struct Spray {
  // `at` is already in metres while `size` is still a share, so growLeaf multiplies only the size
  // by the height.
  V3 at;
  float size;
};

struct TreeKind {
  float wide, low;
  Rgb tint;
};
const TreeKind kTreeKinds[] = {{.34f, .2f, {1, 1, 1}},  // a lime; the others are an oak, an ash and a birch
                               {.42f, .17f, {.84f, .88f, .82f}},
                               {.3f, .24f, {1.05f, .96f, .8f}},
                               {.24f, .26f, {1.2f, 1.1f, .95f}}};

// Hands back two sprays per bough, at its end and above its bend. The random numbers are drawn
// whether or not the boughs are seen, so hiding them does not change the crown.
std::vector<Spray> growBoughs(Solid& tree, const TreeKind& kind, float height, bool areSeen, Rng& rng) {
  constexpr int kBoughs = 19;
  std::vector<Spray> sprays;
  for (int i = 0; i < kBoughs; ++i) {
    const float up = (i + .5f) / kBoughs, turn = i * 2.4f + rng(-.4f, .4f);
    // `up` stays between 0 and 1, so the sine's angle stays between .16 and .96 of pi and its root
    // is real. The crown is widest at up = .425.
    const float reach = kind.wide * std::sqrt(std::sin(kPi * (.16f + .8f * up))) * rng(.5f, 1.12f);
    const V3 from{0, 0, kind.low + .45f * up}, out = around(turn, reach, .1f + .18f * up);
    const V3 bend = (from + out * .5f - V3{0, 0, .02f}) * height, end = (from + out) * height;
    if (areSeen) tree.tube({from * height, bend, mix(bend, end, .8f)}, .0035f * height, 4);
    sprays.push_back({end, rng(.1f, .15f)}), sprays.push_back({bend + V3{0, 0, .05f * height}, rng(.09f, .13f)});
  }
  return sprays;
}

// Inner leaves are large and dark, or one would look through the tree.
void growLeaf(Solid& tree, const Spray& spray, float height, float detail, bool isInner, Rng& rng) {
  // Leaves shrink with the root of `detail` while their number grows with it, which keeps the
  // covered area alike: detail 4 means four times the leaves at half the length.
  const float reach = spray.size * height, size = (isInner ? .024f : .009f) * height / std::sqrt(detail);
  const V3 way = unit({rng(-1, 1), rng(-1, 1), rng(-.7f, 1)}) * (isInner ? rng(0, .6f) : std::sqrt(rng(.2f, 1.2f)));
  const V3 at = spray.at + way * V3{reach, reach, .62f * reach};
  const V3 half = unit({rng(-1, 1), rng(-1, 1), rng(-.5f, .5f)}) * size;
  const V3 tip = unit(cross(half, {rng(-1, 1), rng(-1, 1), 1})) * (size * (isInner ? 2 : 3.2f));
  // The normal follows the way out of the spray and out of the crown, not the leaf's own plane, so
  // light falls on round masses of leaves.
  const V3 n = unit(way * .7f + unit(at - V3{0, 0, .5f * height}) * .8f + V3{0, 0, .3f});
  const float shade = .45f * (at.z / height - .35f) + .22f * way.z + rng(0, .4f);
  tree.triSmooth(at - half, at + half, at + tip, n, n, n, isInner ? .05f : clamp01(shade));
}
}  // namespace

Solid leafyTree(float height, uint32_t leaves, uint32_t seed, float detail) {
  Rng rng(seed);
  const TreeKind& kind = kTreeKinds[rng.pick(4)];
  Solid s(timber());
  s.lathe({}, kUp, {{-.2f, .04f * height}, {.06f * height, .026f * height}, {.8f * height, .006f * height}}, 7);
  const std::vector<Spray> sprays = growBoughs(s, kind, height, detail > 1, rng);
  s.use(sunnyLeaves(rgb(leaves) * kind.tint));
  for (const Spray& spray : sprays)
    for (int i = 0; i < 95 * detail; ++i) growLeaf(s, spray, height, detail, i % 6 == 0, rng);
  return s;
}

Solid bush(float height, uint32_t leaves, uint32_t seed) {  // the crown of a tree
  Solid s;
  // Sinking the tree by .7 brings its 1.7 heights back to 1. Below, a triangle goes whole if even
  // one of its corners is under the ground.
  s.add(leafyTree(1.7f * height, leaves, seed), {{0, 0, -.7f * height}});
  std::erase_if(s.tris, [](const Tri& t) { return std::min({t.p[0].z, t.p[1].z, t.p[2].z}) < 0; });
  return s;
}

Solid fir(float height, uint32_t seed, float detail) {
  Solid s;
  Rng rng(seed);
  s.use(timber()).lathe({}, kUp, {{0, .03f * height}, {height * .9f, 0}}, 6);
  s.use(foliage(blend(0x34503c, 0x4c5c38, rng())));
  for (int i = 0; i < 1000 * detail; ++i) {  // hanging twigs, in tiers
    // The root puts more twigs on the lower, longer tiers, and 13.99 keeps the tier's number from
    // reaching 14.
    const float down = (1 + int(13.99f * std::sqrt(rng())) + rng(-.25f, .25f)) / 14, angle = rng(0, 2 * kPi);
    const float reach = height * (.015f + .2f * down) * rng(.5f, 1.1f);
    const V3 out = around(angle), side = V3{-out.y, out.x, 0} * (height * .016f / std::sqrt(detail));
    const V3 root{0, 0, height * (1.04f - .84f * down)}, tip = root + out * reach - V3{0, 0, height * .09f};
    const V3 widest = mix(root, tip, .68f) + V3{0, 0, height * .015f}, n = unit(out + V3{0, 0, rng(.5f, 1.6f)});
    const float shade = rng(.1f, .45f);
    s.triSmooth(root, widest - side, widest + side, n, n, n, shade);
    s.triSmooth(tip, widest + side, widest - side, out, n, n, shade + .2f);
  }
  return s;
}

Solid deadTree(float height, uint32_t seed) {
  Rng rng(seed);
  Solid s(timber());
  // Each bough grows three shorter ones until `forks` is 0, where it ends in a point: 3 forks make
  // 1 + 3 + 9 + 27 = 40 boughs.
  const std::function<void(V3, V3, float, int)> bough = [&](V3 from, V3 way, float length, int forks) {
    const float thick = .07f * length;
    s.lathe(from, way, {{0, thick}, {length, forks > 0 ? .6f * thick : 0}}, 5);
    for (int i = 0; i < (forks > 0 ? 3 : 0); ++i) {
      const V3 aside{rng(-1, 1), rng(-1, 1), rng(-.3f, .5f)};
      bough(from + way * (length * rng(.55f, .97f)), unit(way + aside * .9f), length * rng(.45f, .75f), forks - 1);
    }
  };
  bough({0, 0, -.2f}, unit({rng(-.1f, .1f), rng(-.1f, .1f), 1}), .5f * height, 3);
  return s;
}

Solid palm(float height, uint32_t seed) {
  Solid s;
  Rng rng(seed);
  const V3 top{rng(-.7f, .7f), rng(-.7f, .7f), height};
  std::vector<V3> trunk;
  // Ten steps of .1f need not add up to exactly 1; the limit of 1.01 makes sure of the point under
  // the crown.
  for (float t = 0; t < 1.01f; t += .1f) trunk.push_back({top.x * t * t, top.y * t * t, height * t});
  s.use(boards(0x8a7050)).tube(trunk, .13f);
  s.use(foliage(0x5c7a38));
  for (int frond = 0; frond < 15; ++frond) {
    const V3 out = around(frond * 2.4f), side{-out.y, out.x, 0};
    const float lift = rng(.5f, 2), shade = rng(0, .8f);
    auto rib = [&](float t) { return top + out * (1.9f * t) + V3{0, 0, lift * t - 1.6f * t * t}; };
    for (float t = .08f; t < 1; t += .07f)
      for (float way : {-1, 1})
        s.tri(rib(t), rib(t + .08f), rib(t + .12f) + (side * way - V3{0, 0, .5f}) * (.38f * std::sin(t * 2.6f + .3f)),
              shade);
  }
  return s;
}

Solid tuft(float height, uint32_t colour, uint32_t seed) {
  Rng rng(seed);
  Solid s(foliage(colour));
  for (int i = 0; i < 12; ++i) {
    const V3 root{rng(-.15f, .15f), rng(-.15f, .15f), 0}, side{.035f, -.025f, 0};
    s.triSmooth(root - side, root + side, root * 2.6f + kUp * (height * rng(.5f, 1)), kUp, kUp, kUp, rng(.3f, 1));
  }
  return s;
}

// Cuts a convex body out of half-spaces, each given by a normal and a distance from the origin,
// hence the dot(n, at). `paint` must come from addPaint of the same solid.
void rock(Solid& solid, V3 at, float size, int paint, uint32_t seed) {
  Rng rng(seed);
  std::vector<Solid::Plane> planes;
  for (int i = 0; i < 13; ++i) {
    const float up = rng(-.3f, 1), turn = rng(0, 6.283f);
    const V3 n = around(turn, std::sqrt(1 - up * up), up);
    planes.push_back({n, size * rng(.7f, 1.f) * (up > .6f ? .6f : 1) + dot(n, at)});
  }
  // These five and the bottom plane close the body even where the random planes leave a side open.
  for (V3 n : {V3{1, 0, 0}, V3{-1, 0, 0}, V3{0, 1, 0}, V3{0, -1, 0}, kUp})
    planes.push_back({n, size * (n.z > 0 ? .62f : 1.05f) + dot(n, at)});
  planes.push_back({-kUp, size * .3f - at.z});
  solid.use(paint).convex(planes, size * .08f);
}

Solid boulder(float size, uint32_t colour, uint32_t seed) {
  Solid s;
  rock(s, {}, size, s.addPaint(plain(colour, .05f, 0, .2f)), seed);
  return s;
}
}  // namespace scenery
