/*
 * Builds a head and shoulders from lofts, lathes and boxes, each in the paint that the last
 * s.use() chose, and renders them to a picture. One random stream from the seed decides the
 * features, and its draws come in the order of the code, so a draw added or dropped in the middle
 * changes the choices after it for old seeds. The figure is built facing +x and turned towards the
 * camera just before it is drawn. With a backdrop the cut-out is laid on a painted ground; without
 * one it is returned as it is.
 */
#include "People.h"

#include "Paints.h"
#include "Solid.h"

// The face looks along +x; the head's middle is the origin and about 2 units high.
Canvas bust(int w, int h, uint32_t seed, std::optional<uint32_t> backdrop) {
  Rng r(seed * 7919 + 13);
  Solid s;
  const uint32_t skins[] = {0xd9a47c, 0xc98f68, 0xe0b08c, 0xa9744e, 0xd29a74},
                 hairs[] = {0x2a211b, 0x4a3524, 0x6e5236, 0x8d8a84, 0x1c1a1a, 0x94713e};
  const uint32_t cloths[] = {0x5c6350, 0x6d6545, 0x4c5558, 0x7c7050, 0x474c3a};
  bool woman = r.chance(.3f);
  int hat = r.pick(5);  // 0 peaked cap, 1 steel helmet, 2 tanker's cap, 3 side cap, 4 beret
  // Rank 0 to 2 shows in several places below: the band of the peaked cap, the colour of the
  // beret, the collar tabs, the shoulder straps and the row on the chest.
  int rank = r.pick(3);
  float old = r(), wide = r(.94f, 1.07f) * (woman ? .93f : 1);
  // Above .75 the hair is grey and no hair colour is drawn from the stream, so the cloth then
  // takes the draw that the hair would have had.
  Rgb skin = rgb(skins[r.pick(5)]), hairC = rgb(old > .75f ? 0x9a968e : hairs[r.pick(6)]),
      cloth = rgb(cloths[r.pick(5)]);
  int flesh = s.addPaint([=](V3 p, V3 n, float) {
    Rgb c = skin * (.92f + .14f * cloud(p * 4.f, seed, 3));
    // fabs(p.y) serves both cheeks with one formula: the red is strongest at y = .42 on either
    // side and z = -.18, and even there it is mixed in by half.
    float cheek = std::exp(-8 * ((std::fabs(p.y) - .42f) * (std::fabs(p.y) - .42f) + (p.z + .18f) * (p.z + .18f)));
    c = mix(c, c * Rgb{1.12f, .74f, .68f}, cheek * .5f);
    if (!woman)
      c = mix(c, hairC * .6f + c * .5f, .34f * ramp(-.42f, -.72f, p.z) * (n.x > -.3f ? 1 : 0));  // shaved beard
    // Shades the sockets around |y| = .33, z = .19, close to where the eyes are set below. The
    // test on p.x keeps the same spots at the back of the head from darkening.
    c = c * (1 - .45f *
                     std::exp(-26 * ((std::fabs(p.y) - .33f) * (std::fabs(p.y) - .33f) + (p.z - .19f) * (p.z - .19f)) *
                              1.1f) *
                     (p.x > .3f ? 1 : 0));
    return Finish{c, .22f, 0, .04f, .05f};
  });
  int hair = s.addPaint([=](V3 p, V3, float) {
    return Finish{hairC * (.6f + .8f * noise({p.y * 14, p.x * 3, p.z * 3}, 4)), .35f, 0, 0, .25f};
  });
  int wool = s.addPaint([=](V3 p, V3, float e) {
    return Finish{cloth * (.72f + .4f * cloud(p * 2.5f, 5, 4) + .3f * e), .05f, 0, 0, .22f};
  });
  int dark = s.addPaint([](V3, V3, float) { return Finish{rgb(0x15110f), 0}; });
  // Seeds that divide by three get blue-grey eyes, the others brown.
  int iris = s.addPaint([c = rgb(seed % 3 ? 0x4a3626 : 0x4a6678)](V3, V3, float) { return Finish{c, 0, 0, .15f}; });
  int spark = s.addPaint([](V3, V3, float) { return Finish{{1, 1, 1}, 0, 0, .9f}; });
  int leather = s.addPaint([](V3 p, V3, float e) {
    return Finish{rgb(0x33271d) * (.8f + .6f * noise(p * 4.f, 2) + .5f * e), .55f};
  });
  int white = s.addPaint([](V3, V3, float) { return Finish{rgb(0xe6ded0), .5f, 0, .12f}; });
  int brass = s.addPaint([](V3, V3, float) { return Finish{rgb(0xd0a040), .7f, .7f}; });
  int red = s.addPaint([](V3 p, V3, float) { return Finish{rgb(0x9a2e22) * (.8f + .4f * noise(p * 5.f, 6)), .1f}; });
  int steel = s.addPaint([](V3 p, V3, float e) {
    return Finish{mix(rgb(0x59604e), rgb(0x7a7460), .5f * noise(p * 3.f, 9)) * (.9f + .6f * e), .3f, .1f, 0, .1f};
  });

  float jaw = woman ? .84f : r(.94f, 1.1f);
  s.use(flesh);
  // A row gives the height, the x of the middle, the reach forward, the reach back and half the
  // width. At z = .20 the head thus runs from x = -1 to .74. The parts of the face below are
  // placed by these numbers, so a change here can bury them or leave them floating.
  s.loft({{-1.10f, .34f, .20f, .26f, .22f * jaw, 2.2f},
          {-1.02f, .28f, .36f, .42f, .38f * jaw, 2.4f},
          {-.80f, .12f, .58f, .66f, .58f * jaw * wide, 2.4f},
          {-.50f, .04f, .70f, .82f, .67f * wide, 2.3f},
          {-.20f, 0, .76f, .92f, .73f * wide, 2.2f},
          {.05f, 0, .77f, .97f, .75f * wide, 2.2f},
          {.20f, 0, .74f, 1.f, .75f * wide, 2.2f},
          {.36f, 0, .81f, 1.f, .75f * wide, 2.2f},
          {.62f, 0, .77f, .98f, .72f, 2.1f},
          {.86f, -.04f, .58f, .80f, .58f, 2},
          {1.02f, -.08f, .3f, .45f, .32f, 2}},
         48);
  float nose = r(.9f, 1.12f) * (woman ? .82f : 1);
  s.loft({{-.32f, .74f, .10f, .2f, .14f, 2},
          {-.26f, .78f, .22f * nose, .2f, .17f, 2},
          {-.16f, .78f, .25f * nose, .2f, .13f, 2},
          {.02f, .76f, .17f * nose, .2f, .085f, 2},
          {.22f, .74f, .07f, .2f, .07f, 2},
          {.34f, .74f, .05f, .2f, .07f, 2}},
         18);
  // Mirrored parts take `side` into both their place and their turn; the ears also take `wide`, so
  // that they stay on the head when it is broad or narrow.
  for (float side : {-1.f, 1.f}) {
    s.use(flesh);
    s.loft({{-.28f, -.05f, .08f, .10f, .05f, 2},
            {-.05f, -.06f, .14f, .17f, .09f, 2},
            {.16f, -.06f, .13f, .19f, .09f, 2},
            {.27f, -.05f, .05f, .08f, .05f, 2}},
           14, {{0, side * .76f * wide, 0}});
    s.use(white);  // eyes
    V3 eye{.655f, side * .30f, .17f};
    s.loft({{-.085f, 0, .05f, .05f, .09f, 2},
            {-.03f, 0, .095f, .05f, .145f, 2},
            {.03f, 0, .095f, .05f, .145f, 2},
            {.08f, 0, .05f, .05f, .09f, 2}},
           18, {eye});
    s.use(iris);
    // Iris, pupil and spark are shallow caps stacked along x so that each shows before the one
    // beneath: the white ends at .75, the iris at .756, the pupil at .761 and the spark at .767.
    s.lathe(eye + V3{.055f, -side * .015f, .0f}, {1, 0, 0}, {{0, .080f}, {.042f, .074f}, {.046f, 0}}, 18);
    s.use(dark);
    s.lathe(eye + V3{.060f, -side * .015f, .0f}, {1, 0, 0}, {{0, .044f}, {.044f, .040f}, {.046f, 0}}, 14);
    s.use(spark);
    // The shift of .028 has no `side`, so the spark sits off the middle in the same direction in
    // both eyes, as the glint of one light does.
    s.lathe(eye + V3{.066f, -side * .015f + .028f, .034f}, {1, 0, 0}, {{0, .018f}, {.045f, .014f}, {.046f, 0}}, 8);
    s.use(flesh);  // lids
    // Before its tilt the upper lid reaches x = .78, further than the spark, while the lower one
    // ends at .745 and leaves the eye free.
    s.box({-.05f, -.165f, 0}, {.125f, .165f, .055f}, .02f, {eye + V3{0, 0, .060f}, 0, 12, side * -6.f});
    s.box({-.05f, -.150f, -.04f}, {.090f, .150f, 0}, .02f, {eye + V3{0, 0, -.072f}, 0, -10, side * 4.f});
    s.use(hair);
    s.box({-.05f, -.17f, 0}, {.045f, .17f, woman ? .035f : .06f}, .015f,
          {{.765f, side * .31f, .35f}, side * 14.f, 0, side * (woman ? -8.f : 7.f)});
  }
  int lips = s.addPaint([=](V3, V3, float) {
    return Finish{woman ? rgb(0xa8483e) : skin * Rgb{.78f, .55f, .50f}, .25f};
  });
  s.use(lips);  // mouth: two lips and the line between them
  s.loft({{-.60f, .665f, .06f, .1f, .10f, 2}, {-.565f, .68f, .085f, .1f, .17f, 2}, {-.545f, .68f, .065f, .1f, .19f, 2}},
         18);
  s.loft({{-.535f, .68f, .065f, .1f, .20f, 2}, {-.51f, .68f, .075f, .1f, .16f, 2}, {-.48f, .67f, .05f, .1f, .08f, 2}},
         18);
  s.use(dark);
  // The dark line spans z = -.548 to -.533 and so fills the gap between the lips, from -.545 to
  // -.535. It reaches x = .74, the edges of the lips .745, so it shows in the gap alone.
  s.loft({{-.548f, .66f, .08f, .1f, .195f, 2}, {-.533f, .66f, .08f, .1f, .195f, 2}}, 18);
  s.use(flesh);
  s.loft({{-.66f, .66f, .075f, .1f, .12f, 2}, {-.62f, .67f, .095f, .1f, .15f, 2}, {-.575f, .68f, .07f, .1f, .15f, 2}},
         16);
  // A moustache. For a woman the test stops before chance(), so no draw is used up.
  if (!woman && r.chance(.45f)) {
    s.use(hair);
    for (float side : {-1.f, 1.f})
      s.loft({{0, 0, .10f, .08f, .17f, 2}, {.07f, 0, .12f, .08f, .15f, 2}, {.12f, 0, .07f, .08f, .08f, 2}}, 14,
             {{.75f, side * .12f, -.50f}, side * 12.f, 0, side * -10.f});
  }
  // Hair at the back and sides.
  s.use(hair);
  // Both shapes end well behind the face: at z = .2 the man's hair comes forward to x = .28 and
  // the woman's to .16, where the skin reaches .74. The woman's also hangs down to -.75 instead of
  // -.30.
  if (woman)
    s.loft({{-.75f, -.48f, .30f, .48f, .74f, 2.4f},
            {-.35f, -.40f, .40f, .70f, .88f, 2.3f},
            {.2f, -.30f, .46f, .80f, .90f, 2.2f},
            {.62f, -.20f, .62f, .88f, .84f, 2.1f},
            {.98f, -.14f, .5f, .7f, .62f, 2},
            {1.12f, -.12f, .2f, .3f, .3f, 2}},
           34);
  else
    s.loft({{-.30f, -.42f, .22f, .56f, .68f, 2.2f},
            {-.05f, -.32f, .36f, .70f, .775f, 2.2f},
            {.2f, -.30f, .58f, .74f, .795f, 2.2f},
            {.45f, -.2f, .70f, .84f, .80f, 2.2f},
            {.62f, -.18f, .78f, .86f, .78f, 2.1f},
            {.92f, -.12f, .58f, .72f, .60f, 2},
            {1.08f, -.12f, .2f, .3f, .3f, 2}},
           34);

  // Head-dress.
  if (hat == 0) {
    s.use(leather);
    s.loft({{.50f, 0, .86f, 1.02f, .80f, 2.1f}, {.56f, 0, .88f, 1.04f, .82f, 2.1f}, {.72f, 0, .88f, 1.04f, .82f, 2.1f}},
           44);
    // This band lies .015 outside the leather and covers it from .58 up, so that only a strip of
    // leather is left below.
    s.use(rank ? red : wool);
    s.loft({{.58f, 0, .895f, 1.055f, .835f, 2.1f}, {.80f, 0, .90f, 1.06f, .84f, 2.1f}}, 44);
    s.use(wool);
    s.loft({{.80f, 0, .91f, 1.07f, .85f, 2.1f},
            {.98f, .03f, 1.10f, 1.18f, 1.06f, 2.1f},
            {1.14f, .04f, 1.18f, 1.22f, 1.14f, 2.1f},
            {1.24f, .02f, 1.06f, 1.14f, 1.04f, 2.1f},
            {1.28f, 0, .6f, .7f, .6f, 2}},
           48);
    s.use(leather);  // visor
    for (int i = 0; i < 20; ++i) {
      // Point k of 20 on an arc of 1.1 radians to either side of the front, moved outwards and
      // down from the edge of the cap.
      auto rim = [&](int k, float out, float drop) {
        float a = (k / 20.f - .5f) * 2.2f;
        return V3{std::cos(a) * (.86f + out), std::sin(a) * (.80f + out * .55f), .58f - drop};
      };
      // The sines are 0 at the ends of the arc and 1 in its middle, which gives the visor its
      // crescent shape. At the front it reaches x = .86 + .40 = 1.26 and drops to z = .58 - .20 =
      // .38.
      float t0 = std::sin(kPi * i / 20), t1 = std::sin(kPi * (i + 1) / 20);
      V3 a = rim(i, 0, 0), b = rim(i + 1, 0, 0), c = rim(i + 1, .40f * t1, .20f * t1), d = rim(i, .40f * t0, .20f * t0),
         z{0, 0, -.035f};
      // The top, the underside .035 lower and the front edge. Top and underside run round in
      // opposite directions, as they face opposite ways.
      s.quad(a, d, c, b), s.quad(a + z, b + z, c + z, d + z), s.quad(d, d + z, c + z, c);
    }
    s.use(brass);
    for (int i = 0; i < 12; ++i) {
      float a = (i / 12.f - .5f) * 2.1f, b = ((i + 1) / 12.f - .5f) * 2.1f;
      s.tube({{std::cos(a) * .915f, std::sin(a) * .86f, .62f}, {std::cos(b) * .915f, std::sin(b) * .86f, .62f}}, .022f,
             6);
    }
    for (int i = 0; i < 10; ++i) {
      // Even points lie .15 from the middle, odd ones .07, which makes a star of five rays with
      // the first one upright. Point 10 falls on point 0 and closes it, and the shared tip at x =
      // 1.20 raises it like a low pyramid.
      auto pt = [&](int k) {
        float a = kPi * k / 5 + kPi / 2, q = k % 2 ? .07f : .15f;
        return V3{1.12f + .0f * q, std::cos(a) * q, 1.0f + std::sin(a) * q};
      };
      s.tri({1.20f, 0, 1.0f}, pt(i), pt(i + 1));
    }
  } else if (hat == 1) {
    s.use(steel);
    s.loft({{.40f, -.02f, 1.06f, 1.20f, 1.02f, 2.1f},
            {.45f, -.02f, 1.08f, 1.22f, 1.04f, 2.1f},
            {.56f, -.02f, .98f, 1.12f, .93f, 2.1f},
            {.80f, -.03f, .93f, 1.06f, .88f, 2.05f},
            {1.06f, -.04f, .78f, .90f, .74f, 2},
            {1.26f, -.05f, .48f, .56f, .46f, 2},
            {1.34f, -.05f, .2f, .2f, .2f, 2}},
           48);
    s.use(leather);
    // Both halves of the chin strap end at the same point with y = 0, so they meet under the chin.
    for (float side : {-1.f, 1.f})
      s.tube({{.12f, side * .86f, .5f}, {.22f, side * .74f, -.55f}, {.36f, side * .40f, -1.04f}, {.42f, 0, -1.14f}},
             .03f, 6);
  } else if (hat == 2) {
    s.use(leather);
    s.loft({{.42f, -.02f, .86f, 1.06f, .86f, 2.1f},
            {.62f, -.02f, .92f, 1.10f, .90f, 2.1f},
            {.90f, -.04f, .80f, .96f, .78f, 2},
            {1.12f, -.05f, .5f, .62f, .5f, 2},
            {1.22f, -.05f, .2f, .2f, .2f, 2}},
           40);
    // Five padded ridges run from front to back. The arch falls with the square of i, .78 in the
    // middle, then .68 and .38, to follow the cap as it slopes to the sides.
    for (int i = -2; i <= 2; ++i) {
      std::vector<V3> ridge;
      for (int k = 0; k <= 12; ++k) {
        float a = kPi * (k / 12.f) - .0f;
        ridge.push_back({std::cos(a) * 1.0f - .05f, i * .30f, .52f + std::sin(a) * (.78f - .10f * i * i)});
      }
      s.tube(ridge, .065f, 7);
    }
    for (float side : {-1.f, 1.f}) {
      s.use(leather);
      s.loft({{-.55f, 0, .2f, .24f, .06f, 2.4f}, {0, 0, .28f, .34f, .12f, 2.4f}, {.5f, 0, .28f, .36f, .1f, 2.4f}}, 18,
             {{-.12f, side * .84f, 0}});
    }
    s.use(dark);
    s.tube({{.72f, -.74f, .66f}, {.98f, -.3f, .72f}, {1.0f, .3f, .72f}, {.72f, .74f, .66f}}, .045f, 6);
    for (float side : {-1.f, 1.f}) {
      s.use(brass);
      s.lathe({.90f, side * .34f, .74f}, unit(V3{1, side * .3f, .25f}),
              {{0, 0}, {0, .27f}, {.12f, .27f}, {.14f, .22f}, {.1f, .2f}}, 24, .02f);
      s.use(steel);
      s.lathe({.98f, side * .35f, .76f}, unit(V3{1, side * .3f, .25f}), {{0, .22f}, {.03f, .12f}, {.04f, 0}}, 20);
    }
  } else if (hat == 3) {
    s.use(wool);
    // The cap, its turned-up edge and the badge all go through this one pose; a part placed
    // without it would stand off the tilted cloth.
    Pose tilt{{-.04f, .10f, .60f}, 0, 4, -10};
    s.prism({{-1.0f, 0}, {.92f, -.04f}, {.86f, .40f}, {.2f, .66f}, {-.8f, .58f}}, 'y', -.50f, .50f, .12f, 0, tilt);
    s.prism({{-1.05f, -.02f}, {.96f, -.06f}, {.93f, .22f}, {-1.02f, .30f}}, 'y', -.58f, .58f, .12f, 0, tilt);
    s.use(brass);
    s.lathe(tilt({.93f, 0, .30f}), {1, 0, .1f}, {{0, .09f}, {.05f, .07f}, {.07f, 0}}, 14);
  } else {
    s.use(rank == 1 ? red : wool);
    s.loft({{.56f, 0, .84f, 1.00f, .80f, 2.1f},
            {.70f, 0, .88f, 1.03f, .84f, 2.1f},
            {.84f, -.04f, 1.02f, 1.10f, 1.04f, 2},
            {1.00f, -.04f, .96f, 1.06f, 1.0f, 2},
            {1.10f, -.04f, .5f, .6f, .6f, 2}},
           44, {{0, .14f, 0}, 0, 0, -13});
    s.use(brass);
    s.lathe({.90f, .34f, .82f}, {1, .3f, 0}, {{0, .12f}, {.05f, .1f}, {.07f, 0}}, 16);
  }

  // Neck, collar, shoulders.
  s.use(flesh);
  s.lathe({-.12f, 0, -1.75f}, {.08f, 0, 1}, {{0, .52f}, {1.0f, .48f}}, 26);
  s.use(white);
  s.lathe({-.10f, 0, -1.60f}, {.1f, 0, 1}, {{0, .62f}, {.22f, .56f}, {.22f, .48f}}, 30);
  s.use(wool);
  s.loft({{-3.2f, -.1f, .86f, .9f, 1.85f, 2.6f},
          {-2.5f, -.1f, .86f, .9f, 1.82f, 2.6f},
          {-2.05f, -.12f, .76f, .8f, 1.55f, 2.3f},
          {-1.78f, -.14f, .60f, .66f, 1.0f, 2},
          {-1.58f, -.14f, .58f, .6f, .66f, 2}},
         50);
  s.lathe({-.10f, 0, -1.70f}, {.12f, 0, 1}, {{0, .72f}, {.34f, .66f}, {.36f, .58f}, {.2f, .55f}}, 34);
  for (float side : {-1.f, 1.f}) {
    s.use(wool);  // lapels
    s.prism({{side * .06f, -2.9f}, {side * .62f, -2.15f}, {side * .44f, -1.62f}, {side * .16f, -1.80f}}, 'x', .70f,
            .84f, .03f, 0, {{-.02f, 0, 0}, 0, -4});
    s.use(rank == 2 ? brass : red);  // collar tabs
    s.box({0, -.13f, -.09f}, {.05f, .13f, .09f}, .01f, {{.56f, side * .38f, -1.50f}, side * 34.f});
    s.use(brass);  // shoulder straps
    // Rank 0 has no straps.
    if (rank) s.box({-.34f, -.42f, 0}, {.34f, .42f, .09f}, .03f, {{-.12f, side * 1.18f, -1.92f}, 0, 0, side * -31.f});
    for (int i = 0; i < 2; ++i)
      s.lathe({.80f, side * .22f, -2.25f - i * .4f}, {1, 0, 0}, {{0, .07f}, {.05f, .05f}, {.06f, 0}}, 12);
  }
  s.use(dark);
  s.prism({{-.10f, -1.75f}, {.10f, -1.75f}, {.16f, -2.6f}, {-.16f, -2.6f}}, 'x', .68f, .80f, .02f);
  // Rank 1 gets three plates and rank 2 five, brass and red by turns. The rank also shifts the
  // start, from y = .64 to .46, so that the longer row grows to both sides.
  if (rank)
    for (int i = 0; i < 1 + rank * 2; ++i) {
      s.use(i % 2 ? red : brass);
      s.box({0, 0, 0}, {.04f, .17f, .12f}, .01f, {{.80f, .82f + .0f + i * .19f - rank * .18f, -2.42f}, 10});
    }

  // A turn of -90 brings the face from +x to the camera at -y; the seed then turns it 24 degrees
  // further to one side or the other. Normals are turned with the points, or the light would fall
  // as if the head still looked along +x.
  for (Tri& t : s.tris) {
    Pose p{{}, -90.f + r(0, 0) + (seed % 2 ? 24.f : -24.f)};
    for (int i = 0; i < 3; ++i) t.p[i] = p(t.p[i]), t.n[i] = p.turn(t.n[i]);
  }
  DrawOptions o;
  o.samples = 4, o.exposure = .52f, o.keyFrom = {-.72f, -.52f, .62f}, o.shadowMap = 520, o.key = {2.9f, 2.4f, 1.8f},
  o.sky = {.34f, .40f, .50f};
  o.extra = {{{.8f, .55f, .25f}, {.55f, .62f, .75f}, false}};
  // Pixels for one unit at the distance of the head, so that 3.5 units fill the shorter side: 350
  // by 420 gives 100. The lens stands 11 units away, hence size * 11.
  float size = std::min(w / 3.5f, h / 3.5f);
  Shot shot = draw(s, Camera::lens({0, -11, .35f}, {0, 0, -.28f}, size * 11, {w * .5f, h * .50f}), w, h, o);
  if (!backdrop) return Canvas(shot);
  Canvas c(w, h);
  float br = (*backdrop >> 16 & 255) / 255.f, bg = (*backdrop >> 8 & 255) / 255.f, bb = (*backdrop & 255) / 255.f;
  // The ground is brightest, 1.3 times the colour, left of and above the middle at u = .36, v =
  // .32, and falls to .55 far from there, with some cloud on top. Alpha 1 makes it opaque before
  // the figure is laid on it.
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float u = float(x) / w, v = float(y) / h,
          k = .55f + .75f * std::exp(-3.2f * ((u - .36f) * (u - .36f) + (v - .32f) * (v - .32f)) * 2) +
              (cloud({u * 5, v * 5, 0}, 3, 3) - .5f) * .3f;
    p = {br * k, bg * k, bb * k, 1};
  });
  c.paste(Canvas(shot), 0, 0);
  return c;
}
