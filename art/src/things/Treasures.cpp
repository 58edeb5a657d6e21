/*
 * Builds models of money, jewels, honours, chests and supplies. buildTreasure finds the model's
 * method by its name, copies the Treasure into a Shop and runs the method. The Shop is workbench
 * and order in one, so its methods read grade, colour and glyph directly while they add shapes to
 * a single solid, which is moved out at the end. at() runs a block within a pose, and such blocks
 * nest, so a part can be written in its own coordinates. Parts such as coin, sack and crate serve
 * several models, and whatever is scattered draws from one seeded rng.
 */
#include "things/Treasures.h"

#include <map>
#include <stdexcept>

#include "drawing/Studio.h"
#include "drawing/Workbench.h"
#include "things/Gear.h"

namespace {
constexpr uint32_t kDiamond = 0x58c0ff, kCrimson = 0xb01c18, kAlloys[] = {0xff3828, 0x3890ff, 0x40d848};
constexpr float kGoldenAngle = 137.5f;  // degrees from one thing to the next; fills a disc evenly

// Leans by 90 degrees: x stays across, y becomes the height and z points out of the box towards
// -y. A positive z within such a block thus stands out from the front.
Pose front(V3 at) { return {at, 0, 0, 90}; }  // for ornaments on the front of a box

struct Shop : Workbench, Treasure {
  explicit Shop(const Treasure& t) : Treasure(t) {}
  // The bases are complete before these initialisers run, so colour and grade can be read here.
  // Any grade other than 1 and 2 gives gold.
  const int paint = enamel(colour), precious = grade == 1 ? copper : grade == 2 ? silver : gold;
  // The fixed seed makes a model come out alike each time. The draws follow one another, so one
  // coin more shifts the look of what is scattered after it.
  Rng rng{7};

  // ---------------------------------------------------------------- money

  void coin(int metal, Pose pose) {
    at(pose, [&] {
      // Made with a radius of 1 and scaled by the pose. The upper face is sunk to .03 within a rim
      // of .1, and the star lies on that floor; the underside is flat.
      lathe(metal, {}, kUp, {{-.1f, 0}, {-.1f, .94f}, {0, 1}, {.1f, .96f}, {.1f, .8f}, {.03f, .76f}, {.03f, 0}}, 22);
      star(metal, {0, 0, .035f}, .66f);
    });
  }

  void stack(int metal, V3 foot, int count, float radius) {
    // The radius scales the shift and the height, but not the foot. With a radius of .56 the third
    // coin lies (.12 + .5) * .56, or about .35, above it. Coins are .2 thick at a step of .25, so
    // a thin gap sets them apart.
    for (int i = 0; i < count; ++i)
      coin(metal, {foot + V3{rng(-.08f, .08f), rng(-.08f, .08f), .12f + .25f * i} * radius, 0, 0, 0, radius});
  }

  void heap(int metal, V3 middle, V2 half, int count) {
    for (int i = 0; i < count; ++i) {
      // The square root gives each coin an equal share of the area, and the height falls with the
      // square of the distance, which makes a dome. Of 14 coins the first lies .19 of the way out
      // and .35 up, the last .98 out and about .01 up.
      const float out = std::sqrt((i + .5f) / count);
      const V3 p = onCircle(i * kGoldenAngle, out);
      coin(metal, {middle + V3{p.x * half.x, p.y * half.y, .36f * (1 - out * out)}, rng(-40, 40), rng(-20, 20),
                   rng(10, 55), .22f});
    }
  }

  void coins() {
    stack(silver, {-.45f, .45f, 0}, 8, .56f), stack(silver, {-.62f, -.4f, 0}, 3, .5f);
    at(facing({.35f, -.6f, .7f}, -8, -10), [&] { medallion(silver, silver, "star", {}, .76f); });
  }

  void bar(int metal, Pose pose) {
    at(pose, [&] {
      slab(metal, {{-.85f, -.38f}, {.85f, -.38f}, {.85f, .38f}, {-.85f, .38f}}, 0, .4f, .26f);
      star(metal, {0, 0, .4f}, .22f);
      for (float x : {-.5f, .5f}) rod(metal, {x, -.17f, .39f}, {x, .17f, .39f}, .035f);
    });
  }

  void bullion() {  // two bars, or a pyramid of as many rows as the grade says
    const int bare = metal(colour);
    // At grade 1 the second bar lies slantwise across the first.
    if (grade == 1) return bar(bare, {{0, .3f, 0}, 30}), bar(bare, {{0, 0, .5f}, -46, -14});
    at({{}, -42}, [&] {
      // Each row has one bar fewer than the one below, so grade 3 takes 3 + 2 + 1 = 6. The step of
      // .41 just clears a bar's height of .4.
      for (int row = 0; row < grade; ++row)
        for (int i = 0; i < grade - row; ++i) bar(bare, {{0, fromMiddle(i, grade - row) * .8f, row * .41f}});
    });
  }

  void girders() {  // a strapped bundle
    const int bare = metal(colour);
    at({{}, -48}, [&] {
      // The bottom row has at least two girders, or grade 1 would show a single one instead of a
      // bundle. Grades 1, 2 and 3 give 2, 3 and 6.
      for (int row = 0; row < grade; ++row)
        for (int i = 0, count = std::max(2, grade) - row; i < count; ++i)
          at({{0, fromMiddle(i, count) * .68f, row * .62f}}, [&] {
            for (float z : {0.f, .48f}) box(bare, {-1, -.3f, z}, {1, .3f, z + .13f});
            // The web runs a little into both flanges, so that no gap shows between them.
            box(bare, {-1, -.07f, .1f}, {1, .07f, .5f}, .01f);
            for (float x : {-.6f, .35f}) box(steel, {x, -.33f, -.01f}, {x + .16f, .33f, .63f});
          });
    });
  }

  void sack(int canvas, const std::string& emblem) {  // open at the height of 1.5
    skin(canvas, 48, 24, [](float u, float v) {
      // Up to v = .78 the sine swells the radius from .42 to .92 and back; the power of .7 brings
      // the widest place down to about v = .29. Beyond, min() holds the neck at .42 while the
      // collar flares. The hoop's height of 1.2 is v = .774, right at the neck, so it must move if
      // these numbers do.
      const float belly = .42f + .5f * std::sin(std::pow(std::min(1.f, v / .78f), .7f) * kPi),
                  collar = ramp(.76f, 1.1f, v) * .36f;
      // The two sines make 9 and 5 whole waves in a round, so the skin meets itself smoothly where
      // u passes from 1 to 0. The factor v * v lets the folds grow from nothing at the ground to
      // their full depth at the mouth.
      return onCircle(u * 360, belly + collar + .055f * v * v * std::sin(u * kPi * 18) + .02f * std::sin(u * kPi * 10),
                      v * 1.55f);
    });
    hoop(brass, kUp * 1.2f, kUp, .46f, .065f);
    at({{.14f, -.93f, .56f}, 9, 0, 80}, [&] { medallion(silver, paint, emblem, {}, .34f); });
  }

  void moneybag() {
    // The sack behind draws its coins first, so the coins in the front sack lie differently at
    // grade 3 than at grade 2.
    if (grade > 2)
      at({{-.8f, .6f, .25f}, 0, 10, 0, .9f}, [&] { sack(leather, ""), heap(silver, kUp * 1.48f, {.42f, .4f}, 12); });
    sack(grade == 1 ? cloth(0xb89c68) : cloth(colour), "star");
    heap(silver, kUp * 1.48f, {.42f, .4f}, 14);
    if (grade > 1) stack(silver, {.95f, -.55f, 0}, 3 + grade * 2, .32f), stack(silver, {.6f, -1.05f, 0}, 3, .32f);
    if (grade > 2) stack(silver, {-.9f, -.7f, 0}, 6, .32f), coin(silver, facing({-.5f, -1.2f, .3f}, 0, 0, .34f));
  }

  // ---------------------------------------------------------------- jewels

  void diamonds() {  // one, a few or a heap, by grade
    const int stone = jewel(kDiamond);
    const auto lay = [&](V3 foot, float size, float lean) {
      at({foot, 0, lean, -6}, [&] { brilliant(stone, {}, size); });
    };
    lay(kUp, 1, grade > 1 ? 0 : -8);
    if (grade > 1) lay({-1.05f, -.6f, .45f}, .58f, 24), lay({1.05f, -.5f, .45f}, .62f, -24);
    // Grades 1, 2 and 3 show 1, 3 and 9 stones. In this row i % 5 is 0 for the first and the last,
    // which lie further back and higher; the four between them lie in front, near the ground.
    if (grade > 2)
      for (int i = 0; i < 6; ++i) lay({(i - 2.5f) * .72f, i % 5 ? -1.3f : .2f, i % 5 ? .1f : .7f}, .48f, rng(-30, 30));
  }

  void crystals(int stone, V3 foot, float size) {
    struct Crystal {
      float lean, high, radius;
    };
    // Squaring the lean gives the third angle the same sign on both sides: 34 makes about 6
    // degrees and -72 about 26, so the outer crystals tip the same way.
    for (const Crystal& c : {Crystal{0, 1.6f, .33f}, {34, 1.1f, .25f}, {-36, 1.2f, .26f}, {-72, .7f, .18f}})
      at({foot, 12, c.lean, c.lean * c.lean / 200, size}, [&] {
        const std::vector<V2> outline = polygon(6, c.radius);
        // Shaft and point overlap between .7 and .72 of the height, so they join without a crack.
        // The taper follows radius over height, about .62 for the tallest.
        solid.use(stone).prism(outline, 'z', 0, c.high * .72f, .02f);
        solid.prism(outline, 'z', c.high * .7f, c.high * 1.2f, .02f, c.radius * 3 / c.high);
      });
  }

  void alloy() {  // by grade: a raw stone, a cut one, one that is set in gold
    const int stone = jewel(colour);
    // A raw stone on its rock ends here; the cut stones below share one setting.
    if (grade == 1) return crystals(stone, {}, 1), slab(iron, polygon(7, .62f), -.15f, .2f);
    at(facing(kUp), [&] {
      const int sides = grade == 2 ? 6 : 8;
      if (grade > 2) star(gold, {0, 0, -.3f}, 1.42f, 8, .68f);
      // The plate is turned by half a step, 180 / sides, and the beads stand at i + .5 steps, so
      // each bead belongs to a corner. With six sides that is 30, 90, 150 degrees and so on.
      slab(precious, polygon(sides, 1.06f, 180.f / sides), -.2f, 0), brilliant(stone, {0, 0, .03f}, .78f, sides);
      for (int i = 0; i < sides; ++i) ball(precious, onCircle((i + .5f) * 360 / sides, .87f, .04f), .1f);
    });
  }

  void casket() {  // for one to three alloys
    enum { Tin, Case, Shrine };
    // Grades 1 to 9 run through three forms with one to three stones each: grade 5 gives (5 - 1) /
    // 3 = 1, a Case, and (5 - 1) % 3 + 1 = 2 stones. The remainder keeps the stones within the
    // three colours of kAlloys.
    const int form = (grade - 1) / 3, stones = (grade - 1) % 3 + 1,
              rim = form == Tin    ? steel
                    : form == Case ? silver
                                   : gold;
    const std::vector<V2> plan = form == Tin    ? polygon(4, 1.2f, 45)
                                 : form == Case ? polygon(6, 1.05f)
                                                : polygon(8, 1.05f, 22.5f);
    at({{}, form == Tin ? -8.f : 9.f}, [&] {
      // Walls, rims, lining and lid are all scaled from the one plan, so they keep matching
      // corners in each form. The black slab ends .01 above the rim and reads as the open inside.
      slab(rim, scaled(plan, 1.08f), 0, .14f), slab(paint, scaled(plan, .96f), .1f, .6f, 0);
      slab(rim, plan, .56f, .7f, 0), slab(black, scaled(plan, .86f), .6f, .71f, 0);
      for (V2 p : plan) {
        rod(rim, {p.x * .95f, p.y * .95f, .1f}, {p.x * .95f, p.y * .95f, .6f}, .07f);
        if (form != Tin) ball(rim, {p.x, p.y, form == Shrine ? .74f : 0}, .12f);
      }
      at({{0, 1.1f, 1.2f}, 0, 0, 74, .9f}, [&] {
        if (form == Shrine) star(rim, {0, 0, -.3f}, 1.35f, 12, .7f);
        slab(rim, scaled(plan, .92f), -.1f, 0), slab(cloth(colour), scaled(plan, .76f), 0, .03f);
      });
    });
    for (int i = 0; i < stones; ++i) {
      // The sizes are .73, .60 and .47 for one, two and three stones. A place of 0 means a lone
      // stone or the middle one of three, which on a cushioned form is set higher and further
      // back. The stones are outside the block above and don't share its turn.
      const float place = fromMiddle(i, stones), size = .86f - .13f * stones;
      const int stone = jewel(kAlloys[i]);
      if (form == Tin)
        crystals(stone, {place * .6f, -.2f, .65f}, size * 1.45f);
      else
        at(facing({place * size * 1.5f, -.35f + (place == 0) * .2f, place == 0 ? 1.35f : 1.1f}),
           [&] { brilliant(stone, {}, size, form == Case ? 6 : 8); });
    }
  }

  // ---------------------------------------------------------------- honours

  void token() {
    at(facing(kUp, 0, 14), [&] { medallion(precious, paint, glyph, {}, 1); });
  }

  void order() {  // a star that is worn on the breast
    at(facing(kUp), [&] {
      // Integer division makes grade / 3 * 3 add nothing below grade 3 and then 3 up to grade 5,
      // so grades 1 to 5 have 5, 7, 12, 14 and 16 points.
      star(precious, {0, 0, -.3f}, 1.2f, 3 + grade * 2 + grade / 3 * 3, .52f + .06f * grade);
      if (grade > 2) laurel(gold, {0, 0, -.05f}, .74f);
      medallion(precious, paint, glyph, {}, .6f);
    });
  }

  void medal() {
    at(facing(kUp, -8), [&] {
      slab(cloth(colour), {{0, .4f}, {.58f, .85f}, {.5f, 1.45f}, {-.5f, 1.45f}, {-.58f, .85f}}, -.1f, -.04f, 0);
      for (float x : {-.26f, .14f}) box(ivory, {x, .62f, -.05f}, {x + .12f, 1.44f, -.03f}, 0);
      rod(precious, {-.58f, 1.45f, 0}, {.58f, 1.45f, 0}, .08f), hoop(precious, {0, .55f, 0}, kUp, .12f, .04f);
      if (grade > 2) star(gold, {0, -.2f, -.12f}, .98f, 8, .6f);
      // From grade 3 the disc shrinks from .7 to .56, so that the gold star behind it shows round
      // the edge.
      medallion(precious, grade > 2 ? paint : iron, "star", {0, -.2f, 0}, grade > 2 ? .56f : .7f);
    });
  }

  void tag(bool broken) {  // a soul, or a fragment if `broken`; its emblem tells what it strengthens
    const int rim = grade < 3 ? steel : grade == 3 ? silver : gold;
    // The factor 1 - luma darkens bright colours more than dark ones, and p.z lightens the face
    // towards the top. The colour is captured by value because the paint outlives the Shop.
    const int face = solid.addPaint([c = rgb(colour)](V3 p, V3, float) {  // dark, for the emblem to shine on
      return Finish{.colour = c * ((.12f + .12f * p.z) * (1 - luma(c))), .gloss = 0};
    });
    // The upper corners run from right to left. Either ending goes on from the left side and comes
    // back on the right, so the outline keeps one direction all the way round.
    std::vector<V2> plate{{.72f, .62f}, {.4f, .95f}, {-.4f, .95f}, {-.72f, .62f}};
    if (broken)
      plate.insert(plate.end(), {{-.72f, -.2f}, {.1f, -.7f}, {.72f, .05f}});
    else
      plate.insert(plate.end(), {{-.72f, -.62f}, {-.4f, -.95f}, {.4f, -.95f}, {.72f, -.62f}});
    at(facing(kUp, grade > 3 ? 0 : -12), [&] {
      // 13 steps of 27.7 degrees make 360.1, so the beads close into a ring.
      for (int i = 0; i < 13; ++i) ball(rim, V3{0, 1.08f, .05f} + onCircle(i * 27.7f, .24f), .06f);
      if (grade == 3) laurel(rim, {0, 0, -.1f}, .86f);
      // The last number is .85 at grade 4 and 1.15 at grade 5, where a laurel is added again.
      if (grade > 3) wings(rim, {0, .1f, -.2f}, .4f, grade * .3f - .35f);
      if (grade > 4) laurel(rim, {0, -.15f, -.1f}, .86f);
      slab(rim, plate, 0, .12f), slab(face, scaled(plate, grade > 1 ? .8f : .88f), .1f, .14f);
      relief(metal(grade > 3 ? 0xfff0c0 : 0xffffff), glyph, {0, broken ? .2f : 0, .14f}, broken ? .8f : 1.05f);
    });
  }
  void dogtag() { tag(false); }
  void brokenTag() { tag(true); }

  void cards() {  // a hand of as many cards as the grade says
    for (int i = 0; i < grade; ++i)
      at(facing({0, 0, 0}), [&] {
        // The cards turn about the origin, near their lower edge. The step shrinks as the hand
        // grows, 18 degrees for two cards and 15 for five. Each lies .07 above the one before,
        // more than the .06 to which a card rises, so they don't cut into each other.
        at({{0, 0, i * .07f}, -fromMiddle(i, grade) * (20.f - grade) - 4}, [&] {
          box(grade == 3 ? silver : gold, {-.66f, -.1f, 0}, {.66f, 1.8f, .05f}, .02f);
          box(paint, {-.56f, 0, .03f}, {.56f, 1.7f, .06f}, 0);
          // Leaves this block, not the loop: just the last card, which lies on top, gets its
          // emblems.
          if (i + 1 < grade) return;
          relief(silver, "tank", {0, .62f, .06f}, 1), relief(gold, "chevrons", {0, 1.34f, .06f}, .54f);
        });
      });
  }

  void tickets() {
    for (int i = 0; i < 2; ++i)
      at(facing(kUp), [&] {
        // The second ticket lies .12 higher and is turned by 14 degrees instead of 34, so that the
        // first still shows beneath it.
        at({{0, -.25f * i, .12f * i}, 34.f - 20 * i}, [&] {
          const std::vector<V2> cut{{-1.1f, -.42f}, {-.94f, -.6f}, {.94f, -.6f}, {1.1f, -.42f},
                                    {1.1f, .42f},   {.94f, .6f},   {-.94f, .6f}, {-1.1f, .42f}};
          slab(gold, cut, 0, .06f), slab(paint, scaled(cut, .9f), .03f, .075f);
          relief(silver, glyph, {.22f, 0, .075f}, .95f);
          at({{-.73f, 0, .07f}}, [&] { slab(gold, polygon(6, .18f), 0, .05f); });
          for (int hole = -2; hole <= 2; ++hole) ball(gold, {-.46f, hole * .2f, .07f}, .04f);
        });
      });
  }

  void manual() {
    at(facing(kUp, 6, 24), [&] {
      box(cloth(0xf0e4c0), {-.7f, -.9f, -.36f}, {.68f, .9f, 0});
      for (float z : {-.42f, 0.f}) box(paint, {-.76f, -.98f, z}, {.76f, .98f, z + .07f});
      rod(leather, {-.72f, -.98f, -.17f}, {-.72f, .98f, -.17f}, .27f);
      // With y as 1 or -1, one triangle serves both outer corners.
      for (float y : {-1.f, 1.f}) slab(gold, {{.78f, y}, {.36f, y}, {.78f, y * .58f}}, 0, .1f);
      box(gold, {.58f, -.12f, -.42f}, {.8f, .12f, .1f}), medallion(gold, black, glyph, {.04f, 0, .1f}, .5f);
    });
  }

  void torch() {
    at(facing({0, .4f, .9f}), [&] { laurel(gold, {}, .85f); });
    lathe(gold, {}, kUp, {{-.3f, 0}, {-.2f, .12f}, {-.1f, .08f}, {.7f, .17f}, {.8f, .36f}, {1.05f, .46f}, {1.05f, 0}});
    lathe(leather, {}, kUp, {{.05f, .13f}, {.55f, .18f}});
    struct Flame {
      uint32_t colour;
      float x, front, high, radius;
    };
    for (const Flame& f : {Flame{0xe85410, 0, 0, 1.15f, .4f},
                           {0xf08018, -.2f, 0, .8f, .24f},
                           {0xf08018, .22f, 0, .7f, .22f},
                           {0xffd850, 0, -.25f, .62f, .26f}})
      skin(light(f.colour), 14, 16, [&](float u, float v) {
        // The sway grows with v, so the foot of a flame stays in the bowl, and x shifts its phase,
        // so the side flames bend differently. The radius starts at .7 of its value, swells and
        // reaches 0 at v = 1, where the flame closes.
        return V3{f.x + .14f * v * std::sin(v * 7 + f.x * 9), f.front, 1} +
               onCircle(u * 360, f.radius * (1 - v) * (.7f + 1.1f * std::sin(v * kPi)), v * f.high);
      });
  }

  // ---------------------------------------------------------------- chests and packs

  void lid(int body, int bands) {  // its hinge is the x axis
    // An arch from y = -1.24 to 0, the depth of the box, so that a turn about the x axis opens it
    // at the back edge. `grow` widens the outline, and the bands thus stand out from the body.
    const auto arch = [&](int material, float from, float to, float grow) {
      std::vector<V2> outline;
      for (int i = 0; i <= 10; ++i)
        outline.push_back({-.62f - std::cos(i * kPi / 10) * (.62f + grow), std::sin(i * kPi / 10) * (.55f + grow)});
      solid.use(material).prism(outline, 'x', from, to, .025f);
    };
    arch(body, -.95f, .95f, 0);
    for (float x : {-.88f, .88f}) arch(bands, x - .11f, x + .11f, .05f);
    if (grade > 1)
      for (float x : {-.36f, .36f}) arch(bands, x - .06f, x + .06f, .04f);
  }

  void filling() {
    // The glyph tells the contents here: "gem" gives diamonds, and any other text, or none, gives
    // gold.
    if (glyph != "gem")
      return box(gold, {-.9f, -.56f, .8f}, {.9f, .56f, .86f}), heap(gold, kUp * .92f, {.8f, .46f}, 34);
    const int stone = jewel(kDiamond);
    for (int i = 0; i < 14; ++i) {
      // Without the half step that heap() adds, the first stone lies right in the middle, at a
      // height of 1.45; the last comes down to about .97.
      const float out = std::sqrt(i / 14.f);
      const V3 p = onCircle(i * kGoldenAngle, out);
      at({{p.x * .78f, p.y * .45f, 1.45f - .5f * out}, 0, rng(-30, 30), 15}, [&] { brilliant(stone, {}, .32f); });
    }
  }

  void trunk(bool open) {
    const int bands = grade == 1 ? steel : precious, body = grade == 1 ? wood : paint;
    at({{}, -12}, [&] {
      box(body, {-.95f, -.62f, .04f}, {.95f, .62f, .8f});
      for (float z : {0.f, .7f}) box(bands, {-1, -.67f, z}, {1, .67f, z + .13f});
      // The hinge lies along the upper back edge of the box, just over the rim at .83.
      at({{0, .62f, .84f}, 0, 0, open ? -70.f : 0}, [&] { lid(body, bands); });
      for (float x : {-.88f, .88f}) {
        box(bands, {x - .11f, -.68f, 0}, {x + .11f, .68f, .8f});
        for (float z : {.24f, .56f}) ball(bands, {x, -.68f, z}, .06f);
        if (grade > 1) ball(bands, {x, -.58f, -.04f}, .16f), ball(bands, {x, .58f, -.04f}, .16f);
      }
      // On an open chest the lock moves down: with its radius of .3 it ends at .78, below the rim.
      // On a closed one it reaches to 1.0 and overlaps the lid.
      at(front({0, -.73f, open ? .48f : .7f}), [&] {
        if (grade > 2) wings(bands, {}, .15f, .66f);
        medallion(bands, paint, grade > 1 ? "" : "star", {0, 0, .06f}, .3f);
        if (grade > 1) brilliant(jewel(grade > 2 ? kAlloys[0] : kDiamond), {0, 0, .15f}, .22f);
      });
      if (open) filling();
    });
  }
  void chest() { trunk(false); }
  void openChest() { trunk(true); }

  void gift() {
    at({{}, -26}, [&] {
      box(paint, {-.75f, -.75f, 0}, {.75f, .75f, 1}), box(paint, {-.83f, -.83f, .95f}, {.83f, .83f, 1.22f});
      // The ribbons reach .02 beyond the lid at the sides and on top, or they would be hidden in
      // it.
      box(gold, {-.16f, -.85f, 0}, {.16f, .85f, 1.24f}), box(gold, {-.85f, -.16f, 0}, {.85f, .16f, 1.24f});
      at(front({0, -.88f, .55f}), [&] { star(gold, {}, .5f); });
    });
    for (float lean : {22.f, 68.f, 112.f, 158.f})
      at({kUp * 1.26f, 9, lean}, [&] {
        // x and z are 0 at both ends of u, so each loop leaves the knot and returns to it. At u =
        // .25 it is .53 out and .18 up, at .5 it is .75 out, and at .75 it comes back as far
        // below.
        skin(gold, 20, 2, [](float u, float v) {
          return V3{.75f * std::sin(u * kPi), (v - .5f) * .4f, .2f * std::sin(u * 2 * kPi) * std::sin(u * kPi) * 1.3f};
        });
      });
  }

  void crate(float high, const std::string& emblem) {  // open, 1.8 wide
    // The bound of high - .1 keeps a rounding error in z from adding a board on top: a height of
    // .6 gives two boards, .9 three and 1.2 four.
    for (float z = 0; z < high - .1f; z += .3f) box(wood, {-.9f, -.55f, z}, {.9f, .55f, z + .28f});
    // The crate isn't hollow. This black block ends .01 below the posts and passes for its dark
    // inside; whatever is put in must rise above it to be seen.
    box(black, {-.8f, -.46f, 0}, {.8f, .46f, high - .01f}, 0);
    for (float x : {-.84f, .84f})
      for (float y : {-.5f, .5f}) box(steel, {x - .1f, y - .09f, 0}, {x + .1f, y + .09f, high});
    if (!emblem.empty()) at(front({0, -.6f, high / 2}), [&] { medallion(silver, paint, emblem, {}, high * .45f); });
  }

  void bottle(Pose pose) {
    at(pose, [&] {
      // The shoulder narrows from .5 to .16 between v = .52 and .78, at heights of about .99 to
      // 1.48. The black label ends below it, at .92, and its radius of .51 just covers the body.
      skin(metal(0xe08420), 24, 30,
           [](float u, float v) { return onCircle(u * 360, mix(.5f, .16f, ramp(.52f, .78f, v)), v * 1.9f); });
      rod(gold, kUp * 1.72f, kUp * 2.02f, .19f), rod(black, kUp * .2f, kUp * .92f, .51f);
      for (float z : {.2f, .92f}) hoop(gold, kUp * z, kUp, .5f, .03f);
      at({{.08f, -.52f, .56f}, 9, 0, 90}, [&] { star(gold, {}, .3f); });
    });
  }

  void whisky() {
    if (grade == 1) return bottle({{}, 0, -16});
    at({{}, -10}, [&] {
      crate(.6f, "");
      // The feet at .42 are hidden in the crate's black block, which reaches .59. The outer two
      // bottles lean by 7 degrees, to opposite sides, and the middle one is larger.
      for (int i = -1; i <= 1; ++i) bottle({{i * .55f, -.1f, .42f}, 0, i * -7.f, 0, i ? .6f : .68f});
    });
  }

  void cogs() {
    if (grade > 1) at({{}, -10}, [&] { crate(.6f, ""); });
    at(facing(kUp, 0, 10), [&] { cog(steel, {-.3f, .2f, -.1f}, .76f, 10), cog(gold, {.55f, -.15f, .15f}, .52f, 8); });
  }

  void outfit() {  // the gear of one set; the grade tells which
    // The gear comes with its own paints and is added outside at(). The grade is used as the
    // number of the set, so it must lie between 1 and kGearSets.
    solid.add(buildGear(Slot::Armor, grade), {{-.42f, .1f, .65f}, 0, 10, 0, .68f});
    solid.add(buildGear(Slot::Gun, grade), {{.3f, -.05f, .55f}, 0, 18, 0, .68f});
    at({{}, -10}, [&] { crate(.6f, ""); });
    solid.add(buildGear(Slot::Shell, grade), {{.5f, -.85f, 0}, 0, 0, 0, .45f});
  }

  void backpack() {
    const int canvas = cloth(0x9a8a50), flap = cloth(0x6a6c38);
    at({{}, -12}, [&] {
      box(canvas, {-.72f, -.4f, 0}, {.72f, .4f, 1.4f}, .24f);
      box(flap, {-.76f, -.48f, .75f}, {.76f, .42f, 1.46f}, .18f);
      // With a radius of .28 around 1.68 the roll rests on the pack's top at 1.4. The leather
      // hoops below share this height and must move with it.
      rod(cloth(colour), {-.95f, 0, 1.68f}, {.95f, 0, 1.68f}, .28f);
      for (float x : {-1.f, 1.f}) {
        box(flap, {x * .82f - .18f, -.3f, .1f}, {x * .82f + .18f, .3f, .75f}, .12f);
        box(leather, {x * .46f - .07f, -.51f, .15f}, {x * .46f + .07f, 0, 1.4f});
        hoop(leather, {x * .46f, 0, 1.68f}, {1, 0, 0}, .27f, .06f);
        hoop(gold, {x * .46f, -.53f, .6f}, {0, 1, 0}, .1f, .04f);
      }
      at(front({0, -.54f, .95f}), [&] { medallion(gold, paint, "compass", {}, .34f); });
    });
  }

  // ---------------------------------------------------------------- supplies

  void jerrycan(Pose pose) {
    at(pose, [&] {
      // The cut corner between 1.3 and 1.6 is the seat of the spout.
      solid.use(paint).prism({{-.66f, 0}, {.66f, 0}, {.66f, 1.3f}, {.36f, 1.6f}, {-.66f, 1.6f}}, 'y', -.28f, .28f, .1f);
      for (float lean : {-1.f, 1.f}) rod(paint, {lean * .48f, -.26f, .2f}, {lean * -.48f, -.26f, 1.25f}, .06f);
      pipe(steel, {-.52f, 0, 1.55f}, {-.25f, 0, 2.15f}, {.15f, 0, 1.55f}, .07f);
      rod(brass, {.42f, 0, 1.4f}, {.66f, 0, 1.7f}, .17f);
      at(front({0, -.33f, .72f}), [&] {
        relief(light(0xe8b020), "bolt", {}, 1.05f), rod(black, {0, 0, -.05f}, {}, .46f);
      });
    });
  }

  void fuel() {  // as many cans as the grade says
    // The can with i = 0 stands in front; 1 goes behind it at x = -.75 and 2 behind it at .8.
    for (int i = grade - 1; i >= 0; --i)
      jerrycan({{i == 1 ? -.75f : i * .4f, i ? .6f : 0, i ? .12f : 0}, i == 1 ? 20.f : -14.f});
  }

  void drum() {
    rod(paint, {}, kUp * 1.7f, .64f), rod(ivory, kUp * .58f, kUp * 1.12f, .645f);
    for (float z : {.03f, .56f, 1.14f, 1.7f}) hoop(steel, kUp * z, kUp, .64f, .045f);
    rod(brass, {.25f, -.15f, 1.7f}, {.25f, -.15f, 1.8f}, .13f);
    at({{.1f, -.7f, .86f}, 9, 0, 90}, [&] { medallion(gold, black, "flame", {}, .36f); });
  }

  void grain() {
    sack(cloth(0xd0b884), "wheat");
    const int straw = enamel(0xf0bc48);
    ball(straw, kUp * 1.2f, .48f);
    for (int ear = -2; ear <= 2; ++ear)
      at({kUp * 1.2f, 9, ear * 21.f}, [&] {
        rod(straw, {}, kUp * 1.25f, .025f);
        // The grains alternate between both sides of the stalk and shrink from .085 to .061
        // towards the tip.
        for (int i = 0; i < 9; ++i) ball(straw, {i % 2 ? .06f : -.06f, 0, .62f + i * .07f}, .085f - i * .003f);
      });
  }

  void medkit() {
    at({{}, -14}, [&] {
      box(ivory, {-.95f, -.35f, 0}, {.95f, .35f, 1.35f}, .14f);
      box(steel, {-.97f, -.06f, -.02f}, {.97f, .06f, 1.37f}, .1f);
      pipe(leather, {-.42f, 0, 1.3f}, {0, 0, 2.1f}, {.42f, 0, 1.3f}, .08f);
      // The upright bar stands .001 further out than the crossbar, so that their front faces don't
      // coincide where they cross.
      box(paint, {-.46f, -.4f, .52f}, {.46f, 0, .84f}), box(paint, {-.16f, -.401f, .22f}, {.16f, 0, 1.14f});
      for (float x : {-.68f, .68f}) box(brass, {x - .09f, -.38f, 1.05f}, {x + .09f, .1f, 1.39f});
    });
  }

  void ammunition() {  // a belt hangs out of its box
    at({{}, -14}, [&] {
      box(olive, {-.9f, -.4f, 0}, {.9f, .4f, .9f}, .06f), box(steel, {-.94f, -.44f, .8f}, {.94f, .44f, .92f});
      at(front({-.3f, -.41f, .42f}), [&] { star(gold, {}, .34f); });
      // Rounds 0 to 4 stand in the box along a gentle wave. Rounds 5 to 7 lie in front of it at
      // heights of .7, .4 and .1, as the end of the belt that hangs down.
      for (int i = 0; i < 8; ++i)
        at(i < 5 ? Pose{{-.68f + i * .31f, 0, .7f + .12f * std::sin(i * .8f)}}
                 : Pose{{.2f, -.6f, (7 - i) * .3f + .1f}, 0, -82},
           [&] {
             lathe(gold, {}, kUp, {{0, 0}, {0, .14f}, {.62f, .14f}, {.72f, .1f}}, 14);
             lathe(copper, {}, kUp, {{.72f, .1f}, {.9f, .08f}, {1.08f, 0}}, 14);
             rod(black, kUp * .3f, kUp * .42f, .155f);
           });
    });
  }

  void parachute() {
    const int silk[] = {cloth(0xf4ecd8), cloth(colour)};
    at({{}, 0, -10}, [&] {
      for (int gore = 0; gore < 12; ++gore) {
        skin(silk[gore % 2], 4, 10, [=](float u, float v) {
          // puff is 0 at both edges of a gore, so neighbours meet without a gap at each 30
          // degrees. rise ends at a quarter turn, where the radius is 0 and the canopy closes at a
          // height of 2.55.
          const float puff = std::sin(u * kPi), rise = v * kPi / 2;
          return onCircle((gore + u) * 30, (1.15f + .07f * puff) * std::cos(rise),
                          1.75f + .8f * std::sin(rise) + .1f * puff * (1 - v));
        });
        // The six cords end at z = .5, inside the crate's lid, which spans about .48 to .55 at its
        // scale of .55. A change of that scale must move this end too.
        if (gore % 2) rod(silk[0], onCircle(gore * 30.f, 1.14f, 1.75f), kUp * .5f, .014f);
      }
      at({{}, -16, 0, 0, .55f}, [&] { crate(.9f, "star"), box(wood, {-.92f, -.58f, .88f}, {.92f, .58f, 1}); });
    });
  }

  void stores() {  // what a convoy has unloaded
    at({{-1.25f, .5f, 0}}, [&] { drum(); });
    // The coins are heaped at 1.22, just over the crate's height of 1.2, so they seem to fill it.
    at({{.35f, .4f, 0}, -12}, [&] { crate(1.2f, "star"), heap(silver, kUp * 1.22f, {.7f, .38f}, 26); });
    at({{1.35f, -.6f, 0}, 0, 0, 0, .62f}, [&] { ammunition(); });
    at({{-.75f, -.7f, 0}, 0, 0, 0, .6f}, [&] { medkit(); });
    stack(silver, {.25f, -.9f, 0}, 4, .24f);
  }

  // ---------------------------------------------------------------- the order shown when the player gains a level

  void promotion() {
    // The parts are layered along z, from the ribbons at -.7 to the jewel at .2. A part further
    // back is covered by what lies before it, so new ones need a z that fits this order.
    at(facing(kUp), [&] {
      const int silk = enamel(kCrimson);
      for (float side : {-1.f, 1.f}) {
        at({{side * .25f, -.6f, -.7f}, side * 20}, [&] {
          // Two mirrored halves make a ribbon with a notched end, 1.45 long at its edges and 1.2
          // in the middle.
          for (float half : {-1.f, 1.f}) {
            slab(silk, {{0, 0}, {half * .3f, 0}, {half * .3f, -1.45f}, {0, -1.2f}}, 0, .04f, 0);
            rod(gold, {half * .3f, 0, .04f}, {half * .3f, -1.45f, .04f}, .03f);
            rod(gold, {0, -1.2f, .04f}, {half * .3f, -1.45f, .04f}, .03f);
          }
        });
      }
      star(silver, {0, 0, -.62f}, 1.62f, 24, .78f);
      wings(gold, {0, .45f, -.28f}, .72f, 1.5f, 8);
      rod(black, {0, 0, -.2f}, {0, 0, -.05f}, 1.2f), hoop(gold, {0, 0, -.05f}, kUp, 1.2f, .04f);
      laurel(gold, {0, 0, .04f}, 1.04f, 10);
      rod(solid.addPaint([](V3 p, V3, float) {  // enamel over engraved rays
        // The paint gets the position in the finished solid, so the centre given to facing() is
        // taken off again; if the order moves, this must follow. 36 whole waves fit the circle, so
        // no seam shows where atan2 jumps.
        const V3 d = p - kUp;
        const float ray = .9f + .1f * std::sin(std::atan2(d.z, d.x) * 36);
        return Finish{.colour = mix(rgb(0xb82018), rgb(0x400608), ramp(0, 1, length(d))) * ray * .55f, .gloss = 0};
      }),
          {}, {0, 0, .08f}, .84f);
      hoop(gold, {0, 0, .1f}, kUp, .85f, .055f);
      // 48 steps of 7.5 degrees make the full circle.
      for (int i = 0; i < 48; ++i) ball(gold, onCircle(i * 7.5f, .765f, .08f), .018f);
      star(gold, {0, 1.3f, .2f}, .46f);
      for (float side : {-1.f, 1.f}) star(gold, {side * .56f, 1.14f, .15f}, .25f);
      medallion(gold, black, "", {0, -1.08f, .16f}, .19f), brilliant(jewel(kAlloys[0]), {0, -1.08f, .2f}, .14f);
    });
  }
};
}  // namespace

Solid buildTreasure(const Treasure& treasure) {
  static const std::map<std::string, void (Shop::*)()> models = {
      {"coins", &Shop::coins},         {"bullion", &Shop::bullion},
      {"girders", &Shop::girders},     {"moneybag", &Shop::moneybag},
      {"diamonds", &Shop::diamonds},   {"alloy", &Shop::alloy},
      {"casket", &Shop::casket},       {"token", &Shop::token},
      {"order", &Shop::order},         {"medal", &Shop::medal},
      {"cards", &Shop::cards},         {"torch", &Shop::torch},
      {"tickets", &Shop::tickets},     {"manual", &Shop::manual},
      {"dogtag", &Shop::dogtag},       {"brokentag", &Shop::brokenTag},
      {"chest", &Shop::chest},         {"openchest", &Shop::openChest},
      {"gift", &Shop::gift},           {"whisky", &Shop::whisky},
      {"cogs", &Shop::cogs},           {"outfit", &Shop::outfit},
      {"backpack", &Shop::backpack},   {"fuel", &Shop::fuel},
      {"drum", &Shop::drum},           {"grain", &Shop::grain},
      {"medkit", &Shop::medkit},       {"ammunition", &Shop::ammunition},
      {"parachute", &Shop::parachute}, {"stores", &Shop::stores},
      {"promotion", &Shop::promotion}};
  // The name is checked before a Shop is made, and an unknown one throws. A new model needs its
  // method and an entry in the table.
  const auto model = models.find(treasure.model);
  if (model == models.end()) throw std::runtime_error("no treasure is called " + treasure.model);
  Shop shop(treasure);
  (shop.*model->second)();
  // A member isn't moved out by a plain return, so std::move spares a copy of the whole solid. The
  // Shop ends here, and its paints must not refer to it.
  return std::move(shop.solid);
}
