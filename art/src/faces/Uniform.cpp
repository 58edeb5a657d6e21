/*
 * Draws what a person wears, in the coordinates of Person.h, where y grows downwards. drawCoat
 * paints the body with its sleeves, then the signs of rank, then the collar and whatever else
 * tells one coat from another; drawArms adds the forearms and hands that folded or saluting arms
 * need, and drawHat the hat. Later shapes cover earlier ones, so nearly every function works from
 * the back to the front. The right side is the far one and is drawn narrower, and it is also the
 * lighter one. roomForHair gives the area in which hair may show under each hat.
 */
#include "faces/Uniform.h"

namespace {
using Curve = Pen::Curve;
using Hat = Person::Hat;
using Coat = Person::Coat;
using Arms = Person::Arms;

const Tones kGold = Tones::of(0xdcaa44), kLeather = Tones::of(0x5c3a24), kBlack = Tones::of(0x2c2a30),
            kLinen = {0xfffaea, 0xefe4ca, 0xcbbfae, 0x968e94}, kFleece = Tones::of(0xdcc498),
            kSteel = Tones::of(0x9aa0a0);

// Drawn around the pen's own origin, so callers place, shrink and turn it with pen.at. One outline
// serves for both wings: the factor -1 mirrors the near one, which reaches to -34, and .8 shortens
// the far one to about 27. The lozenge comes last and covers the roots of the wings.
void badge(const Pen& pen, const Person& person, bool winged) {
  if (winged)
    for (float side : {-1.f, .8f})
      pen.at({}, {side, 1}).shape("4,-5! 34,-12! 29,-3! 23,-2! 21,4! 14,4! 11,9! 4,8!", kGold.base);
  pen.shape("0,-15! 11,0! 0,15! -11,0!", kGold.light, [&] { pen.fill("0,-15! 0,15! -11,0!", kGold.half); });
  pen.fill("0,-7! 5,0! 0,7! -5,0!", person.trim.base);
}

void button(const Pen& pen, V2 at) { pen.solid(Pen::oval(at, 7, 7.5f), kGold, 2.5f); }

// Drawn around the point between the eyes, so the caller has to lift the pen to the forehead. The
// far glass is squeezed to .76 of its width and spans about 33 to 78, which leaves a narrow gap to
// the near one, whose edge is at 31.
void goggles(const Pen& pen) {
  pen.cord("-98,22 -66,6 -20,0 70,0", 11, kLeather.half);
  for (const Pen& glass : {pen.at({56, 0}, {.76f, .96f}), pen.at({2, 0})}) {
    glass.solid("-30,-4 -20,-19 6,-21 27,-14 29,6 16,19 -16,19", kSteel, 4);
    glass.shape("-22,-3 -15,-13 5,-15 20,-10 22,4 12,13 -12,13", 0x2c5560, [&] {
      glass.fill("-8,16! 10,-18! 22,-18! 4,16!", 0xa8dcdc);
      glass.fill("-16,16! 2,-18! 5,-18! -13,16!", 0x68a4ac);
    });
  }
}

// Sits over the near ear. The metal cap lies 4 further left than the cushion, which makes it look
// as if it stood out from the head.
void earphone(const Pen& pen, const Tones& tones) {
  pen.solid(Pen::oval({-73, 16}, 23, 31), tones, 7);
  pen.solid(Pen::oval({-77, 16}, 11, 16), kSteel, 4);
}

// Short curved strokes all over a shape.
void fur(const Pen& pen, V2 from, V2 to, const Tones& tones) {
  // The fixed seed gives the same tufts on each call, whoever wears them. The tufts stand on a
  // grid of 17 by 15, moved by up to 6 and 5 to hide its rows. Light ones occur only to the right
  // of x = 10, the side that faces the light.
  Rng random(7);
  for (float y = from.y; y < to.y; y += 15)
    for (float x = from.x; x < to.x; x += 17)
      pen.at({x + random(-6, 6), y + random(-5, 5)}, {1, 1}, random(-30, 30))
          .strokes("-2,-6 1,0 -1,7", 2.6f, x > 10 && random.chance(.5f) ? tones.light : tones.half);
}

// ---------------------------------------------------------------- what all coats share

void farArm(const Pen& pen, const Tones& cloth, bool folded) {
  // Both sleeves share the shoulder and upper arm. The folded one ends at the elbow, at y = 470,
  // where foldedArms goes on; the other hangs down to 820, also while the near arm salutes. One
  // side of the + must be a Curve, as two plain string literals can't be added.
  const Curve outline = "120,170! 160,186 184,232 198,330 " +
                        Curve(folded ? "210,420 190,470 110,470!" : "204,470 196,620 186,820! 110,820!");
  pen.solid(outline, cloth, 18, [&] {
    pen.fill("150,230! 170,330 166,480 164,820! 100,820!", cloth.shade);
    pen.strokes("166,450 184,470 202,466; 164,486 180,500 200,502", 4);
  });
}

// The shapes reach out to x = -220, well past the edge of the chest at -184, so this belongs
// inside the callback of the chest's shape, which cuts them off. The shade has to follow the half
// tone, since it covers the left part of it.
void folds(const Pen& pen, const Tones& cloth) {
  pen.fill("50,130! 156,176! 156,226! 116,200 60,186!", cloth.light);
  pen.fill("84,236! 150,250! 156,330! 128,290", cloth.light, .6f);
  pen.fill("-20,120! -50,230 -96,262! -70,270! -104,330 -84,420 -50,470! -84,462! -70,560 -80,820! -220,820! -220,120!",
           cloth.half);
  pen.fill("-70,110! -104,190 -140,240! -122,244! -134,340 -116,430 -92,500! -118,484! -118,820! -220,820! -220,120!",
           cloth.shade);
  pen.strokes("-60,540 -50,500 -28,460; 96,540 108,490 132,440; 70,544 70,516 78,490", 8, cloth.half);
  pen.strokes("32,290 36,420 30,560 32,820", 3.4f);
}

// Each pocket is drawn in its own coordinates, so the far one's flap and button are squeezed and
// turned along with it. The flap's shadow goes down before the flap, which leaves only its lower
// rim in sight.
void pocketsAndButtons(const Pen& pen, const Tones& cloth) {
  for (const Pen& pocket : {pen.at({-62, 322}), pen.at({104, 318}, {.76f, 1}, -2)}) {
    pocket.strokes("-40,10 -39,84 -30,92! 32,92! 40,82 41,10", 3);
    pocket.fill("-44,10! 44,10! 40,30! -4,44! -44,30!", cloth.shade, .7f);
    pocket.shape("-43,0! 43,0! 43,20! 0,32! -43,20!", cloth.base);
    button(pocket, {0, 18});
  }
  // The row runs at x = 22 instead of 0 because the body is turned to the right. It stops at 500,
  // above the belt, which begins at 540.
  for (float y : {350.f, 425.f, 500.f}) button(pen, {22, y});
}

// Painted inside the chest's shape, whose edges trim the strap's ends. The leather patch inside
// the buckle makes the gold look like an open frame.
void belt(const Pen& pen) {
  pen.solid("-170,540! 0,552 150,540! 150,580! 0,594 -170,580!", kLeather, 9);
  pen.solid("2,546! 54,545! 54,597! 2,598!", kGold, 5,
            [&] { pen.shape("13,557! 43,556! 43,586! 13,587!", kLeather.half); });
}

// Draws the whole sleeve only for an upright arm. A folded one stops at y = 440, where the forearm
// of foldedArms covers its end, and a saluting one runs out to the elbow near x = -340, where the
// forearm of salute begins. Changing an end here means changing the matching shape there.
void nearArm(const Pen& pen, const Tones& cloth, Arms arms) {
  switch (arms) {
    case Arms::Upright:
      return pen.solid(
          "-178,166! -212,192 -232,256 -242,370 -246,480 -232,630 -214,820! -140,820! -152,620 -158,470 -150,330 "
          "-156,230",
          cloth, 26, [&] {
            pen.strokes("-156,330 -180,310 -204,270; -160,456 -190,474 -226,462; -160,490 -186,508 -220,510", 4.5f);
          });
    case Arms::Folded:
      return pen.solid("-178,166! -214,192 -236,256 -244,350 -240,440! -146,440! -148,330 -156,230", cloth, 26,
                       [&] { pen.strokes("-154,320 -180,300 -204,262", 4.5f); });
    case Arms::Salute:
      pen.solid("-150,152! -200,160 -270,160 -330,170! -346,220 -318,256 -240,276 -176,318! -150,240", cloth, 18, [&] {
        pen.fill("-350,226! -250,246 -160,250! -160,330! -350,300!", cloth.shade);
        pen.strokes("-170,290 -196,240 -200,190; -214,262 -232,226 -234,196", 4.5f);
      });
  }
}

// Paints the far arm, the chest and the near arm in this order, so that the chest covers the far
// shoulder and the near sleeve covers the chest. The neckline supplies the first points of the
// chest's outline.
void body(const Pen& pen, const Person& person, const Curve& neckline) {
  farArm(pen, person.cloth, person.arms == Arms::Folded);
  // The space at the start keeps the neckline's last point apart from the first one here when the
  // two strings are joined.
  const Curve chest =
      " 100,158 152,180! 158,260 162,340 146,460 134,560 152,820! -172,820! -152,560 -180,340 -184,168! -124,142";
  pen.shape(neckline + chest, person.cloth.base, [&] {
    folds(pen, person.cloth);
    // A sweater has no pockets or buttons, and an apron would hide most of them.
    if (person.coat != Coat::Sweater && person.coat != Coat::Apron) pocketsAndButtons(pen, person.cloth);
    belt(pen);
  });
  nearArm(pen, person.cloth, person.arms);
}

// Goes over the finished body, from the back to the front: the far forearm, its hand, the near
// forearm, which hides that hand's wrist, and last the near hand on top.
void foldedArms(const Pen& pen, const Person& person) {
  pen.solid("204,372! 212,430 186,474 90,484 -40,470 -150,420! -140,350! -20,384 120,380", person.cloth, 14, [&] {
    pen.fill("220,400! 100,440 -20,490! -160,490! -160,340! 200,340!", person.cloth.shade);
    pen.strokes("196,420 170,446 130,456", 4.5f);
  });
  // The far arm's hand comes up from beneath the near forearm and holds the near upper arm.
  pen.solid("-150,330! -124,322 -100,334 -84,362 -70,400! -150,410!", person.skin, 8,
            [&] { pen.fill("-112,320! -96,350 -92,410! -60,410! -60,320!", person.skin.shade, .8f); });
  // Counting down draws the lowest finger first, so each finger overlaps the one below it. The
  // factor makes finger 1 the longest: from 0 to 3 they get .99, 1.08, .99 and .9 of the length.
  for (int finger = 3; finger >= 0; --finger)
    pen.at({-134.f + finger * 3, 338.f + finger * 17}, {1.08f - std::abs(finger - 1) * .09f, 1}, 12)
        .solid("2,-9! -18,-12 -42,-12 -60,-6 -65,2 -57,9 -34,7 -14,9 4,10!", person.skin, 5);
  // The back of the hand has no outline of its own, so it hides the roots of the fingers without
  // drawing a line across them.
  pen.fill("-137,331! -122,328 -112,350 -108,400! -128,398 -132,366", person.skin.base);
  pen.solid("-243,384! -200,396 -150,392! -40,372 84,338! 104,372 106,416! -20,458 -150,492 -214,488 -242,450",
            person.cloth, 20, [&] {
              pen.fill("-250,440! -170,456 -30,430 110,392! 110,500! -250,500!", person.cloth.half);
              pen.fill("-250,462! -170,476 -30,448 110,408! 110,500! -250,500!", person.cloth.shade);
              pen.strokes("-150,392 -176,416 -206,424; -120,390 -136,420 -164,440; 48,346 68,386 68,430", 4.5f);
              // Any rank above 0 puts a gold stripe on the cuff. salute does the same, so that the
              // sign doesn't depend on the pose.
              if (person.rank) pen.strokes("30,340 52,390 50,446", 9, kGold.base);
            });
  // The near arm's hand lies on the far arm, its thumb along that arm.
  for (int finger = 3; finger >= 0; --finger)
    pen.at({150.f, 334.f + finger * 16}, {1 - std::abs(finger - 1) * .08f, 1}, -3.f + 4 * finger)
        .solid("-6,-9! 20,-11 44,-9 58,-3 60,4 50,9 22,8 -6,9!", person.skin, 4);
  // The thumb goes over the fingers, and the back of the hand then covers the roots of both.
  pen.solid("112,340! 124,322 140,304 154,296 164,300 162,310 150,326 144,344!", person.skin, 5);
  // The uneven right edge follows the knuckles. It stays without a line, and the strokes below
  // draw only the upper and lower edges, so that the fingers seem to grow out of the hand.
  pen.fill("88,346! 112,336 138,327 158,325! 164,336 160,342 165,352 161,358 163,368 158,374 156,390! 105,406! 102,374",
           person.skin.base);
  pen.fill("88,346! 100,342 114,372 117,403! 105,406! 102,374", person.skin.shade, .8f);
  pen.strokes("88,346 100,341 114,337; 155,391 132,399 105,406", 3.4f);
}

// The hand has its own pen, set at the wrist and turned by -27 degrees. This brings the
// fingertips, about 155 along the hand, to roughly (-67, -45), next to the brow. The sleeve is
// drawn last, in the body's coordinates, and covers the wrist.
void salute(const Pen& pen, const Person& person) {
  const Pen hand = pen.at({-200, 36}, {1, 1}, -27);
  hand.solid("14,14! 60,20 94,28 92,38 52,40 18,28", person.skin, 9);
  hand.solid(
      "-20,-14! 6,-20 40,-27 74,-29 114,-24 146,-18 155,-12 150,-7! 161,-1 153,5! 150,12 134,15! 126,22 78,27 38,29 "
      "4,22 -16,26!",
      person.skin, 5, [&] {
        hand.fill("-30,14! 40,16 80,14 136,15! 136,40! -30,40!", person.skin.half);
        hand.strokes("86,-14 120,-11 150,-7; 88,0 120,3 153,5; 86,13 110,15 134,15", 2.4f);
      });
  pen.solid("-220,12! -196,32 -178,66! -226,130 -272,200 -310,246 -342,234 -350,190 -296,104", person.cloth, 16, [&] {
    pen.strokes("-244,38 -218,58 -198,94; -272,196 -292,190 -314,196; -256,168 -278,158 -298,160", 4);
    if (person.rank) pen.strokes("-264,46 -230,72 -204,118", 9, kGold.base);
  });
}

// Rank 0 wears nothing of this. Ranks 1 and 2 get boards in the trim colour and three ribbons,
// rank 3 gold boards, six ribbons and two cords across the chest.
void honours(const Pen& pen, const Person& person) {
  static constexpr uint32_t kRibbons[] = {0xc23a30, 0xe8c460, 0x3a6aa4, 0x4a8a50, 0xefe4ca, 0x8a3a74};
  if (!person.rank) return;
  const Tones board = person.rank == 3 ? kGold : person.trim;
  pen.solid("-104,128! -192,160! -186,182! -96,146!", board, 4,
            [&] { pen.strokes("-104,139 -146,154 -188,171", 4, kGold.light); });
  pen.solid("84,144! 158,172! 152,188! 78,158!", board, 4,
            [&] { pen.strokes("84,152 120,166 154,180", 4, kGold.light); });
  // The ribbons stand in rows of three, and the second row lies 14 higher. Taking off i % 3 as
  // well lets each row climb slightly to the right: ribbon 4 stands at x = 98, y = 283. The number
  // must not exceed the six colours, as `i` is used as an index without a check.
  const int ribbons = person.rank == 3 ? 6 : 3;
  for (int i = 0; i < ribbons; ++i) {
    const Pen bar = pen.at({76.f + i % 3 * 22, 298.f - i / 3 * 14 - i % 3});
    bar.shape("0,0! 21,-1! 21,11! 0,12!", kRibbons[i],
              [&] { bar.fill("8,-2! 13,-2! 13,13! 8,13!", kRibbons[(i + 4) % 6]); });
  }
  // The cords hang from the near shoulder to the middle of the chest, and later parts of the coat
  // may cover their ends.
  if (person.rank < 3) return;
  for (const char* loop : {"-168,186 -150,290 -70,318 14,268", "-160,186 -128,262 -60,282 14,262"})
    pen.cord(loop, 6, kGold.base);
}

// The collar's two wings come after the tie and its knot, so the knot seems to sit between them.
// The knot takes less ink than the tie, .25 against .35, and so stands out from it.
void shirtAndTie(const Pen& pen, const Person& person) {
  pen.solid("-64,112! -26,146 14,160! 44,128! 60,170! 28,310! -50,190!", kLinen, 10);
  pen.solid("10,182! 26,182! 40,260! 28,310! 6,256!", Tones::of(blend(person.trim.base, kInk, .35f)), 6);
  pen.solid("4,160! 28,158! 27,184! 9,185!", Tones::of(blend(person.trim.base, kInk, .25f)), 5);
  pen.solid("-68,102! -30,138 14,158! -14,194! -54,158 -72,126!", kLinen, 7);
  pen.solid("42,120! 34,144 18,158! 46,186! 54,150", kLinen, 3);
}

// ---------------------------------------------------------------- coats

void tunic(const Pen& pen, const Person& person) {
  // Kept in a variable because it is used twice: first moved by (-6, 9) in the shade colour, as
  // the shadow it casts on the coat, then as the lapel itself. The near lapel follows the far one
  // and overlaps it where they meet at y = 308.
  const Curve lapel = "-72,110! -50,170 -10,246 30,308! -30,274 -82,220! -62,200! -96,192! -92,140";
  shirtAndTie(pen, person);
  pen.at({-6, 9}).fill(lapel, person.cloth.shade);
  pen.solid("46,126! 56,180 46,250 28,308! 70,262 98,212! 80,198! 100,186! 76,150", person.cloth, 6);
  pen.solid(lapel, person.cloth, 8);
  badge(pen.at({-72, 172}, {.8f, .8f}, -20), person, false);
  badge(pen.at({76, 174}, {.6f, .8f}, 16), person, false);
}

void dressUniform(const Pen& pen, const Person& person) {
  pen.fill("-84,140! 56,160! 20,196 -40,186", person.cloth.shade);
  pen.strokes("20,170 28,230 33,300", 3.4f);
  // These two carry on the row of pocketsAndButtons upwards. Their x of 14 and 19 leads to its 22,
  // along the curve of the closed front.
  button(pen, {14, 212}), button(pen, {19, 280});
  pen.solid("-72,94! -30,124 18,138! 44,116! 54,152! 20,178! -36,164 -82,134!", person.cloth, 9, [&] {
    pen.shape("-40,129! 10,146! 11,167! -44,151!", person.trim.base);
    pen.shape("26,143! 45,128! 50,148! 27,165!", person.trim.light);
    pen.strokes("-36,141 -14,150 8,156; 28,153 38,146 47,138", 7, kGold.base);
    pen.strokes("18,136 19,158 20,180", 3);
  });
}

// The far half of the collar is drawn before the near one. The rectangle given to fur spans both
// halves, and each outline cuts out its own part of the tufts.
void furJacket(const Pen& pen, const Person& person) {
  pen.solid("-64,112! -20,142 42,130! 54,170! 28,290! -50,190!", person.trim, 10,
            [&] { pen.strokes("-50,146 -6,168 48,158", 3); });
  for (const char* side : {"42,112! 70,118 104,156 122,204 100,226 70,226! 54,262 30,292! 52,200",
                           "-70,84! -52,140 -14,214 28,292! -18,266 -46,232! -92,240 -130,206 -124,148 -100,100"})
    pen.solid(side, kFleece, 12, [&] { fur(pen, {-130, 90}, {125, 290}, kFleece); });
}

// Needs the open neckline that drawCoat picks for this coat. The striped shirt fills that opening
// down to its tip near (18, 234), and the turned-out collar then covers the shirt's edges.
void overalls(const Pen& pen, const Person& person) {
  pen.shape("-46,168! -4,186 42,176! 18,234!", kLinen.base,
            [&] { pen.strokes("-50,182 -4,197 50,186; -40,200 0,213 50,204", 7, person.trim.base); });
  pen.strokes("18,230 28,260 33,300", 3.4f);
  pen.fill("-70,130! 16,236! -30,214! -70,226! -102,160!", person.cloth.shade);
  pen.solid("44,120! 46,176 20,232! 56,196! 90,204! 78,152", person.cloth, 5);
  pen.solid("-70,98! -44,160 18,232! -26,200! -62,214! -92,164 -88,124", person.cloth, 8);
}

// The hanging ends come first, so that the loop around the neck hides where they start.
void scarf(const Pen& pen, const Person& person) {
  pen.solid("-8,170! 34,170! 62,250 66,316! 42,298! 16,322! 8,250", person.trim, 10,
            [&] { pen.strokes("18,190 32,240 42,296", 3.4f, person.trim.shade); });
  pen.solid("-72,92! -30,120 14,130 46,116! 64,140 56,176 10,196 -48,180 -90,140 -88,108", person.trim, 13, [&] {
    pen.strokes("-76,116 -24,150 50,144; -60,152 -10,176 44,168", 4, person.trim.shade);
    pen.strokes("-14,138 18,142 52,130", 6, person.trim.light);
  });
}

// The strap runs from the near shoulder down to the belt, which begins at y = 540. It is drawn
// before the collar, and so are the shadows under it. The ribs of the collar stand 13 apart.
void sweater(const Pen& pen, const Person& person) {
  pen.cord("-150,160 -40,330 120,540", 26, kLeather.base);
  pen.fill("-84,140! 58,160! 20,196 -40,186", person.cloth.shade);
  pen.solid("-72,96! -28,124 14,132 44,120! 54,142 52,166! 10,180 -40,168 -84,138!", person.cloth, 11, [&] {
    for (float x = -60; x < 50; x += 13) pen.at({x, 0}).strokes("2,110 0,146 0,184", 2.2f, person.cloth.shade);
  });
}

// Lies over the belt and its buckle, which body has already drawn, so the strap shows only at the
// sides.
void apron(const Pen& pen, const Person& person) {
  pen.solid("-124,142! -96,132! -58,280! 84,278! 88,152! 110,162! 122,300 112,560! 140,820! -110,820! -80,560! -92,300",
            kLinen, 16);
  pen.solid("44,122! 34,150 16,164! 44,194 68,178 62,146", kLinen, 4);
  pen.solid("-70,104! -32,144 16,164! -10,198 -56,184 -84,140", kLinen, 8);
  badge(pen.at({16, 176}, {.9f, .9f}), person, false);
}

// ---------------------------------------------------------------- hats

void peakedCap(const Pen& pen, const Person& person) {
  // Shows all the ranks: from 1 the cord above the peak is gold instead of leather, from 2 the
  // edge of the crown is gold too, and at 3 the peak gets gold braid. The crown comes first, as
  // the band and then the peak overlap it.
  pen.solid("-96,-58! -118,-80 -116,-100 -60,-126 10,-148 60,-152 96,-134 96,-110 73,-76! -20,-70", person.felt, 16,
            [&] {
              pen.fill("-124,-88! -60,-98 0,-122! -24,-94 10,-84! -100,-50!", person.felt.shade, .75f);
              pen.strokes("-120,-88 -56,-104 10,-132 60,-140 98,-124", 3.5f,
                          person.rank > 1 ? kGold.base : person.felt.shade);
            });
  pen.solid("-94,-28! -97,-62! -30,-80 30,-88 74,-80! 73,-52! 30,-58 -30,-48", person.trim, 14);
  pen.solid("-54,-42! -10,-55 36,-60 73,-53! 92,-40 98,-28! 62,-25 14,-29 -24,-36", kBlack, 6, [&] {
    pen.strokes("20,-42 54,-43 84,-35", 6, person.rank == 3 ? kGold.base : 0x78808c);
    if (person.rank == 3) pen.strokes("-26,-43 -4,-43 16,-39", 5, kGold.half);
  });
  pen.cord("-54,-49 -10,-60 36,-64 72,-58", 4, person.rank ? kGold.base : kLeather.base);
  button(pen.at({-56, -49}, {.7f, .7f}), {});
  badge(pen.at({40, -104}, {1, 1}, -3), person, true);
}

void sideCap(const Pen& pen, const Person& person) {
  pen.solid("-97,-40! -102,-84 -88,-118! -34,-128 10,-144 42,-146! 60,-112 64,-78! 16,-64 -40,-48", person.felt, 16,
            [&] {
              // The same line follows twice, first in shade and 4 higher, then in the light trim
              // colour, which makes the fold look raised.
              pen.strokes("-88,-112 -24,-116 42,-142", 6, person.felt.shade);
              pen.at({0, -4}).strokes("-104,-76 -40,-88 14,-108 46,-104 64,-82", 6, person.felt.shade);
              pen.strokes("-104,-76 -40,-88 14,-108 46,-104 64,-82", 4.5f, person.trim.light);
            });
  badge(pen.at({30, -87}, {.8f, .8f}, -8), person, false);
}

void beret(const Pen& pen, const Person& person) {
  pen.cord("-91,-38 -40,-56 20,-68 66,-64", 8, kBlack.base);
  pen.solid("-82,-42! -112,-30 -130,-52 -108,-100 -36,-136 40,-140 76,-114 69,-69! 20,-74 -40,-62", person.felt, 20,
            [&] { pen.strokes("-104,-56 -60,-84 -6,-96; -70,-62 -40,-74 -10,-80", 5, person.felt.shade); });
  // Only a beret makes the wings depend on the rank; the peaked cap has them at any rank and the
  // other hats not at all.
  badge(pen.at({38, -100}, {.9f, .9f}, -4), person, person.rank > 0);
}

void helmet(const Pen& pen, const Person& person) {
  // The strap has to come before the shell, whose rim hides its upper end. Its lowest point, at y
  // = 113, passes just under the chin.
  pen.cord("-58,-14 -54,40 -36,88 4,113 34,117", 6, kLeather.light);
  pen.solid(
      "-114,0! -108,-30 -102,-80 -64,-124 0,-138 56,-120 83,-80 89,-52 100,-34! 60,-40 10,-39 -36,-32 -62,-16 -86,-4",
      person.felt, 26, [&] {
        pen.fill("14,-122 44,-112 66,-86 58,-78 38,-98 14,-108", person.felt.light);
        pen.strokes("-114,-10 -66,-25 -30,-41 20,-48 96,-44", 3, person.felt.shade);
        pen.cord("-110,-44 -50,-64 20,-72 90,-64", 7, kLeather.light);
      });
}

void tankerHelmet(const Pen& pen, const Person& person) {
  pen.solid(
      "71,-40! 40,-50 0,-50 -34,-42 -46,-16 -47,30 -40,74 -52,88 -82,68 -100,20 -104,-40 -86,-98 -30,-128 30,-123 "
      "68,-96 78,-64",
      person.felt, 18, [&] {
        for (const char* rib : {"-24,-56 -44,-92 -72,-110", "14,-60 2,-100 -26,-126", "50,-58 44,-96 20,-124"})
          pen.cord(rib, 12, person.felt.base);
        pen.strokes("-50,70 -56,10 -44,-44 0,-58 74,-50", 2.4f, person.felt.light);
      });
  // The earphone and goggles go on top of the finished helmet, so the strap of the goggles runs
  // across its ribs.
  earphone(pen, person.felt);
  goggles(pen.at({0, -76}));
}

void furHat(const Pen& pen, const Person& person) {
  pen.solid("-96,-60! -90,-116 -30,-146 40,-142 76,-110! 70,-60!", person.cloth, 16);
  // The near ear flap is drawn first and the front flap over it. Both take their tufts from one
  // rectangle that is large enough for either.
  for (const char* flap : {"-104,-14 -112,-60 -102,-112 -66,-120 -40,-90 -36,-44 -66,-24",
                           "-40,-44 -46,-84 -36,-118 20,-128 74,-120 86,-86 80,-46 24,-48"})
    pen.solid(flap, person.felt, 12, [&] { fur(pen, {-110, -126}, {90, -14}, person.felt); });
  badge(pen.at({32, -88}), person, false);
}

void fieldCap(const Pen& pen, const Person& person) {
  pen.solid("-95,-30! -98,-76 -88,-112! -20,-126 36,-132 70,-120! 74,-54! 20,-58 -40,-46", person.felt, 20,
            [&] { pen.strokes("-92,-106 -10,-110 72,-118; -98,-56 -30,-72 30,-80 76,-74", 3, person.felt.shade); });
  pen.solid("-34,-47! 20,-60 73,-57! 98,-46 108,-34! 66,-29 14,-35", person.felt, 6);
  badge(pen.at({38, -98}, {.8f, .8f}), person, false);
}

void kerchief(const Pen& pen, const Person& person) {
  for (const char* piece :
       {"-78,16! -102,-10 -106,-60 -80,-108 -20,-132 40,-124 72,-94 74,-64! 36,-88 -10,-78 -48,-44 -64,-12",
        "26,-116! 0,-152 -26,-156! -14,-128", "30,-116! 52,-152 80,-150! 62,-122"})
    pen.solid(piece, person.trim, 11, [&] {
      // Makes 11 rows of 8 dots, 25 apart, with every second row moved by 12. Dot 13 is in row 1,
      // column 5, at x = -108 + 125 + 12 = 29 and y = -142. The grid covers all three pieces, so
      // the pattern runs on from one to the next.
      for (int i = 0; i < 88; ++i)
        pen.fill(Pen::oval({-108.f + i % 8 * 25 + i / 8 % 2 * 12, -160.f + i / 8 * 18}, 3.6f, 3.4f), kPaper, .9f);
    });
  // The knot comes last, to hide where the two ends meet the cloth.
  pen.solid(Pen::oval({28, -116}, 14, 12), person.trim, 5);
}

void nurseCap(const Pen& pen, const Person& person) {
  pen.solid("-70,-74! -82,-128! -20,-150 40,-150 76,-134! 62,-88! 26,-98 -24,-94", kLinen, 14,
            [&] { pen.strokes("-90,-114 -20,-138 40,-139 84,-121", 6, person.trim.base); });
  badge(pen.at({20, -117}, {.8f, .8f}), person, false);
}

void headset(const Pen& pen) {
  // The band ends behind the earphone, which is therefore drawn after it, as is the wire that
  // hangs from there.
  pen.cord("-76,-10 -72,-70 -44,-116 -6,-131", 9, kBlack.light);
  pen.cord("-74,44 -82,100 -66,170 -80,260", 2, kBlack.light);
  earphone(pen, kBlack);
}
}  // namespace

// body comes first because the rest lies on it, and honours before the coat's own parts, so that
// collars and lapels cover the inner ends of the shoulder boards.
void drawCoat(const Pen& pen, const Person& person) {
  // Both necklines start at (-72, 116) and end at (46, 132), so either fits the outline in body.
  // The open one dips to y = 232 instead of 160.
  const Curve closed = "-72,116! -26,150 16,160 46,132!", open = "-72,116! -40,170 18,232! 42,180 46,132!";
  body(pen, person, person.coat == Coat::Overalls ? open : closed);
  honours(pen, person);
  switch (person.coat) {
    case Coat::Tunic:
      return tunic(pen, person);
    case Coat::Dress:
      return dressUniform(pen, person);
    case Coat::Jacket:
      return furJacket(pen, person);
    case Coat::Overalls:
      return overalls(pen, person);
    case Coat::Scarf:
      return scarf(pen, person);
    case Coat::Sweater:
      return sweater(pen, person);
    case Coat::Apron:
      return apron(pen, person);
  }
}

// Completes the sleeves that nearArm leaves short, and so must follow drawCoat. Upright arms are
// already whole, and nothing is drawn for them.
void drawArms(const Pen& pen, const Person& person) {
  if (person.arms == Arms::Folded) foldedArms(pen, person);
  if (person.arms == Arms::Salute) salute(pen, person);
}

// A new hat needs a case here, and one in roomForHair too unless it covers the hair as a helmet
// does, since the default there cuts the hair off low.
void drawHat(const Pen& pen, const Person& person) {
  switch (person.hat) {
    case Hat::None:
      return;
    case Hat::Peaked:
      return peakedCap(pen, person);
    case Hat::Side:
      return sideCap(pen, person);
    case Hat::Beret:
      return beret(pen, person);
    case Hat::Helmet:
      return helmet(pen, person);
    case Hat::Tanker:
      return tankerHelmet(pen, person);
    case Hat::Fur:
      return furHat(pen, person);
    case Hat::Field:
      return fieldCap(pen, person);
    case Hat::Kerchief:
      return kerchief(pen, person);
    case Hat::Nurse:
      return nurseCap(pen, person);
    case Hat::Goggles:
      return goggles(pen.at({0, -66}));
    case Hat::Headset:
      return headset(pen);
  }
}

// Gives the area below a line that runs across the head. The line lies beneath the hat and not at
// its rim: for the side cap it passes x = 40 at y = -136, where the cap covers it. The hat
// therefore has to be drawn over the hair to hide the cut.
Pen::Curve roomForHair(const Person& person) {
  // The lower corners are the same for every hat. The space in front separates them from the
  // points they are joined to.
  const Curve below = " 200,300! -200,300! ";
  switch (person.hat) {
    case Hat::None:
    case Hat::Nurse:
    case Hat::Goggles:
    case Hat::Headset:
      return "-200,-200! 200,-200!" + below;
    case Hat::Side:
      return "-200,20! -96,-44! -80,-100! 40,-136! 200,-136!" + below;
    case Hat::Kerchief:
      return "-200,60! -96,-10! -70,-100! 40,-116! 70,-88! 200,40!" + below;
    default:
      return "-200,60! -96,-34! -60,-70! 30,-84! 70,-66! 200,120!" + below;
  }
}
