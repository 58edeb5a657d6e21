/*
 * Paints a head turned partly to the right, from curves written as text: points "x,y" in head
 * units, with y running down and the eyes near y 0. Small functions turn a person's traits into
 * such curves or into numbers, and the painters combine these with the tones of skin and hair.
 * drawFace works from the skin outwards: shades, wrinkles and marks first, then eyes and brows,
 * and last the parts that overlap the outline. Nothing is remembered between calls, so the order
 * of painting alone decides what hides what.
 */
#include "faces/Face.h"

namespace {
using Curve = Pen::Curve;
using Head = Person::Head;
using Eyes = Person::Eyes;
using Nose = Person::Nose;
using Mood = Person::Mood;
using Beard = Person::Beard;
using Mark = Person::Mark;

// Lists the front and underside of the face, from the brow past cheek and chin to a point below
// the ear. outlineOf puts the skull before these points and the joint at the ear after them, so
// each list must run in this same direction, or the outline would cross itself. The larger the
// greatest y, the lower the chin: 121 for Heavy, 105 for Round.
const char* jawOf(Head head) {
  switch (head) {
    case Head::Square:
      return "72,-20 68,1 73,24 68,52 64,80 59,103 47,114 16,115 -6,108 -49,80 -60,58";
    case Head::Lean:
      return "71,-20 66,1 73,22 64,50 59,78 54,105 43,118 22,118 0,107 -44,72 -58,50";
    case Head::Heavy:
      return "71,-20 69,1 76,28 77,60 70,90 55,111 30,121 -8,117 -48,97 -64,64";
    case Head::Young:
      return "70,-20 67,1 72,26 67,56 59,84 50,104 33,111 6,106 -42,77 -58,54";
    case Head::Oval:
      return "69,-22 66,0 71,24 66,52 55,80 45,99 31,106 10,102 -30,79 -54,52";
    case Head::Round:
      return "69,-22 67,0 73,28 70,56 58,83 46,99 28,105 2,101 -36,81 -57,54";
  }
  return "";
}

// The first piece is made a Curve because jawOf gives a plain char pointer, which can't be joined
// to a literal with +.
Curve outlineOf(const Person& person) {
  return Curve("-80,10! -90,-35 -74,-84 -12,-112 44,-98 66,-58 ") + jawOf(person.head) + " -64,30!";
}

// Closes the outline of a shade behind the head.
const Curve kBehind = " 70,140! -110,140! -110,-120!";

// Lays two bands from the crown to the chin, the half tone first and the darker shade over it. The
// shade's front edge lies further back, at x -41 against -31 at y 34, so a strip of half tone
// remains between light and dark. Both bands reach far outside the head and need drawFace's
// outline to cut them off.
void womansShade(const Pen& pen, const Tones& skin) {
  pen.fill("-16,-120! -29,-60 -33,-20 -35,8 -31,34 -20,58 -6,80 12,95 32,100 54,92!" + kBehind, skin.half);
  pen.fill("-36,-120! -44,-50 -45,0 -41,34 -25,64 -4,93 26,108!" + kBehind, skin.shade);
  // The far cheek's oval is narrower, 13 against 20, since that side is turned away.
  for (const Curve& cheek : {Pen::oval({-10, 35}, 20, 11), Pen::oval({66, 34}, 13, 13)})
    pen.fill(cheek, 0xe0504a, .13f);
  pen.fill("21,-12! 19,0 16,8! 8,0 -10,-6 -30,0! -24,-11 -4,-16", skin.half, .6f);
  pen.fill("38,-8! 52,-15 68,-12! 66,0! 52,-6", skin.half, .75f);
}

// `isFull` picks the middle of both front edges: a full cheek keeps the edge in a smooth bow,
// while a lean one lets it jump forward under the cheekbone, from x -27 to -9 in the half tone.
// The ends are shared, so both variants meet the same forehead and chin.
void mansShade(const Pen& pen, const Tones& skin, bool isFull) {
  pen.fill(Curve("-16,-120! -27,-70 -33,-38 -31,-16 -35,6 ") + (isFull ? "-32,34 -22,62" : "-27,24 -9,42! -13,64") +
               " -6,88 8,104 32,108 62,98!" + kBehind,
           skin.half);
  pen.fill(Curve("-38,-120! -45,-66 -48,-36 -41,-12! -47,8 ") + (isFull ? "-46,36 -37,66" : "-41,27 -23,47! -29,66") +
               " -20,91 2,109 34,116!" + kBehind,
           skin.shade);
  pen.fill("24,-16! 19,0 15,16! 5,7 -12,8 -36,6! -36,-12 -12,-19", skin.half);
  pen.fill("20,-13! 15,-3 11,6! 3,-5 -12,-8 -29,-3! -26,-13 -6,-16", skin.shade, .8f);
  pen.fill("35,-14! 50,-18 72,-15! 69,7! 52,7 38,6!", skin.half);
  pen.strokes("70,30 61,48 59,74", 7, skin.half);
  pen.fill("27,95 38,92 50,95 46,103 34,103", skin.light);
}

// Heavy and Young heads get the full cheek, but only on men. A woman's lights on forehead and near
// cheek are thinned, which softens the contrast, while the far cheek keeps its full light.
void lightAndShade(const Pen& pen, const Person& person) {
  const Tones& skin = person.skin;
  if (person.woman())
    womansShade(pen, skin);
  else
    mansShade(pen, skin, person.head == Head::Heavy || person.head == Head::Young);
  pen.fill("0,-74 34,-82 56,-66 61,-42 54,-30 32,-25! 14,-32 2,-48", skin.light, person.woman() ? .5f : 1);
  pen.fill("-22,16! -6,18 9,19! 2,29 -7,31", skin.light, person.woman() ? .6f : 1);
  pen.fill("48,15! 60,14 69,15! 67,26 58,32!", skin.light);
}

// Lines add up with age: each threshold adds a set and keeps the earlier ones. A smiling man has
// the folds beside the mouth at any age, and a shout counts as a smile here because it stretches
// the face too. The chin lines of Heavy and Square heads don't depend on age.
void wrinkles(const Pen& pen, const Person& person) {
  const Tones& skin = person.skin;
  const bool smiles = person.mood == Mood::Smile || person.mood == Mood::Grin || person.mood == Mood::Shout;
  // A woman's lines are thinner and paler: a width of 2.8 becomes 2.1.
  const auto lines = [&](const Curve& curves, float width) {
    pen.strokes(curves, person.woman() ? .75f * width : width,
                person.woman() ? blend(skin.half, skin.shade, .4f) : skin.shade);
  };
  if (person.age >= (person.woman() ? 45 : 32) || (smiles && !person.woman()))
    lines("9,42 -2,55 -7,74; 52,47 58,57 59,70", 2.8f);
  // A woman of 43 gets these but not yet the folds above, which start at 45 for her.
  if (person.age >= 42) {
    lines("5,12 -8,16 -24,12; 42,12 52,15 63,11", 2);
    lines(smiles ? "-33,-4 -40,-8 -46,-8; -33,2 -40,3 -46,7" : "-14,-42 18,-46 56,-42; 24,-32 26,-22 25,-12", 2);
  }
  if (person.age >= 55)
    lines(
        "-10,-55 20,-59 52,-55; -30,2 -36,0 -43,-4; -30,6 -36,9 -41,14; -3,78 -6,90 -2,102; 4,20 -8,27 -22,24;33,-31 "
        "32,-22 33,-14",
        2.1f);
  if (person.head == Head::Heavy) lines("0,100 26,109 52,101", 3);
  if (person.head == Head::Square) lines("36,98 37,105 36,112", 2.4f);
}

// Curves about the middle of an eye. `upper` runs from the outer corner to the one at the nose and
// `lower` runs back, so that both can be joined into one closed opening. `fold` may be empty, and
// then no crease is drawn.
struct Lids {
  Curve upper, lower, fold;
};
Lids lidsOf(Eyes eyes) {
  switch (eyes) {
    case Eyes::Steady:
      return {"-16,1 -8,-5 3,-6.5 11,-3 16,3", "6,4.5 -6,5", "-18,-3 -7,-10 5,-11 15,-4"};
    case Eyes::Narrow:
      return {"-17,1 -8,-3.5 3,-4.5 11,-2 16,2", "6,3.4 -6,3.6", "-21,1 -9,-7 5,-8 15,-5"};
    case Eyes::Wide:
      return {"-16,1 -9,-6.5 2,-8.5 11,-4.5 16,3", "6,6 -7,6", "-17,-5 -7,-12 5,-13 15,-6"};
    case Eyes::Heavy:
      return {"-16,3 -8,-2.5 3,-4 11,-2 16,2", "6,5.5 -6,6.5", "-18,-1 -8,-9 5,-11 15,-4"};
    case Eyes::Almond:
      return {"-17,-2 -8,-5.5 3,-5.5 11,-2 16,4", "6,4 -7,3.5", ""};
  }
  return {};
}

// The pen's origin is the middle of the eye, and x runs towards the nose; `side` tells which way that is on paper.
void eye(const Pen& pen, const Person& person, float side) {
  // The eyeball is filled first, then iris and glint are painted inside the opening, and the lines
  // of the lids come last to cover the cut edges.
  const Tones& skin = person.skin;
  const Lids lids = lidsOf(person.eyes);
  const Curve opening = lids.upper + "! " + lids.lower;
  pen.fill(opening, blend(kPaper, skin.base, .15f));
  // The iris is taller than most openings, so the lids must cut it. Its dark ring spans y -8.2 to
  // 6.2, while the Steady lids leave only about -6.5 to 5.
  pen.within(opening, [&] {
    // The far eye's pen is mirrored, so a positive x moves either iris towards the nose.
    const V2 iris{side > 0 ? 2.f : 1.f, -1};
    pen.fill(Pen::oval(iris, 7.4f, 7.2f), kInk);
    pen.fill(Pen::oval(iris + V2{0, .6f}, 5.8f, 5.6f), person.iris);
    pen.fill(Pen::oval(iris, 3.4f, 3.4f), kInk);
    // The lid's own curve, moved down a little, serves as the shadow it casts on the eyeball.
    pen.at({0, 1.5f}).strokes(lids.upper, 4, blend(kInk, skin.shade, .4f));
    // Here `side` cancels the mirroring, so the glints fall on the same side of both eyes on
    // paper, as from a single lamp.
    pen.fill(Pen::oval(iris + V2{2.8f * side, -.6f}, 1.7f, 1.7f), 0xffffff);
  });
  pen.strokes(lids.upper, person.woman() ? 4.2f : 3.6f);
  // `lower` holds only the middle of the lid, so the corners are added here.
  pen.strokes("15,3.5 " + lids.lower + " -16,2", 1.7f, skin.shade);
  if (!lids.fold.empty()) pen.strokes(lids.fold, 1.7f, skin.shade);
  if (person.woman()) pen.fill("-4,-6! -14,-4.5 -22,-6.5! -18,0 -14,2.5! -11,-2", kInk);
}

struct Mien {
  float brows;            // degrees by which their inner ends sink
  float near, far, open;  // how high the mouth's near and far corner are pulled, and how far the lips open
};
// Positive corners go up. Only Grin and Shout part the lips; every other mood leaves `open` at 0,
// which makes mouth draw a closed line instead of teeth. Wry pulls the corners in opposite
// directions, 6 up and 1 down.
Mien mienOf(Mood mood) {
  switch (mood) {
    case Mood::Firm:
      return {4, -1, -.5f, 0};
    case Mood::Smile:
      return {-2, 5, 4, 0};
    case Mood::Grin:
      return {-3, 7, 6, 9};
    case Mood::Stern:
      return {11, -5, -4, 0};
    case Mood::Wry:
      return {3, 6, -1, 0};
    case Mood::Shout:
      return {13, -5, -4, 19};
  }
  return {};
}

// The far brow comes with a mirrored pen, so the same angle sinks the inner ends of both. `lift`
// raises one brow above the other. From the age of 60 less ink is mixed in, so the brows come
// closer to the hair's own colour. The person's brow thickness is applied to men only.
void brow(const Pen& pen, const Person& person, float lift) {
  const uint32_t colour = blend(person.dye.base, kInk, person.age >= 60 ? .4f : .66f);
  const Pen at = pen.at({0, -17 - lift}, {1, person.woman() ? 1 : person.brows}, mienOf(person.mood).brows);
  if (person.woman())
    at.fill("18,1! 17,-3.5 2,-7 -11,-8 -23,0! -10,-4.5 2,-2.5", colour);
  else
    at.fill("20,4! 19,-4! 4,-6 -13,-7! -25,3! -12,0 3,1.5", colour);
}

// `ridge` is the profile from between the eyes to below the tip. `wing` becomes the origin of the
// nose's underside and `spread` its scale in x.
struct Form {
  Curve ridge;
  V2 wing;  // where the nose's near side meets the cheek
  float spread;
};
// Wing and spread are matched so that a wide nose grows towards the cheek and not past the tip.
// The nostril's point at x 21 lands at 4 + 21 * 1.25 = 30.25 for Broad and at 16 + 21 * .76 =
// 31.96 for Fine.
Form formOf(Nose nose) {
  switch (nose) {
    case Nose::Straight:
      return {"33,-6 36,10 43,28 49,41 45,49", {10, 44}, 1};
    case Nose::Hooked:
      return {"33,-8 40,6 50,22 54,42 47,53", {11, 45}, 1.05f};
    case Nose::Broad:
      return {"33,-4 35,12 42,26 51,37 50,48", {4, 44}, 1.25f};
    case Nose::Snub:
      return {"33,-2 33,12 39,26 47,35 44,44", {12, 40}, .92f};
    case Nose::Fine:
      return {"33,0 34,14 39,28 44,38 41,45", {16, 41}, .76f};
  }
  return {};
}

// The patch of plain skin comes first, as it has to hide whatever the nose stands before, such as
// the top of a moustache. Shades and light go on it, and the ink lines last.
void nose(const Pen& pen, const Person& person) {
  const Tones& skin = person.skin;
  const Form form = formOf(person.nose);
  const Pen base = pen.at(form.wing, {form.spread, person.woman() ? .8f : 1});
  pen.fill(form.ridge + " 30,46! 22,30! 26,0!", skin.base);
  pen.fill(
      person.woman() ? "21,-4! 26,14 30,32 27,43! 17,40! 20,24" : "22,-14! 27,6 33,28 34,40 28,47! 10,44! 15,28 16,12",
      skin.half, person.woman() ? .65f : 1);
  base.fill(person.woman() ? "0,2! 12,1 24,3 35,0! 28,9 14,11" : "-1,0! 10,0 24,2 37,0! 30,9 16,16 2,12",
            person.woman() ? skin.half : skin.shade);
  // The highlight is the ridge again, shifted back and slightly shortened, so it follows any nose.
  // It goes before the ridge's line, which would otherwise be painted over.
  pen.at({-4.5f, -2}, {1, .92f}).strokes(form.ridge, 5, skin.light);
  pen.strokes(form.ridge, person.woman() ? 2.1f : 2.8f, person.woman() ? skin.shade : kInk);
  base.strokes("5,-10 -1,-2 3,6", person.woman() ? 1.6f : 2.3f);
  base.strokes("6,5 13,3.5 21,7", 3.4f);
  base.strokes("21,7 29,7.5 36,3", 2);
}

// The lips' corners lie at -1 and 1.
float towardsCorner(float x) { return x / (x < 0 ? 28 : 21); }
// The share by which the lips part there: all in the middle, nothing at the corners.
float parted(float x) {
  // The limit of 1 keeps points beyond a corner from getting a negative share. The cube holds the
  // mouth open over most of its width: x 14 lies two thirds of the way to the far corner, and
  // still 1 - .30 = .70 of the opening remains.
  const float out = std::min(1.f, std::abs(towardsCorner(x)));
  return 1 - out * out * out;
}

// One set of curves serves all moods, because the pens bend them. `lips` places and scales the
// mouth, `upper` adds the pull of the corners, and `lower` adds the drop of the jaw on top of
// that.
void mouth(const Pen& face, const Person& person) {
  const Tones& skin = person.skin;
  const Mien mien = mienOf(person.mood);
  const bool isWoman = person.woman();
  const Pen lips = face.at({31, isWoman ? 66.f : 71.f}, {person.mouthWidth * (isWoman ? .86f : 1), person.lips});
  // The lift grows with the square of the distance, so the middle stays calm while the corners
  // move. In a Grin the near corner at (-28, 0) goes to x -28 * 1.08 = -30.24 and y -7 - 9 * .15 =
  // -8.35.
  const Pen upper = lips.warped([=](V2 p) {
    const float out = towardsCorner(p.x), lift = out * out * (p.x < 0 ? mien.near : mien.far);
    return V2{p.x * (mien.near > 0 ? 1.08f : 1), p.y - lift - mien.open * .15f};
  });
  // The drop is nothing at the corners, so both lips still meet there however wide the mouth
  // opens.
  const Pen lower = upper.warped([=](V2 p) { return V2{p.x, p.y + mien.open * parted(p.x)}; });
  const Tones red = Tones::of(isWoman ? blend(person.lipstick, skin.shade, .25f) : blend(skin.half, 0xb85848, .25f));
  lower.fill("-15,12! 0,12 14,10! 8,17 -4,18", isWoman ? skin.half : skin.shade);
  if (mien.open)
    upper.warped([=](V2 p) {
           // clamp01 ties the top of the hole, at y 0 or less, to the upper lip and everything
           // from y 1 down to the lower lip. A single outline thus stretches with the mouth. The
           // teeth use `upper` and so don't drop with the jaw.
           return V2{p.x, p.y + clamp01(p.y) * mien.open * parted(p.x)};
         })
        .shape("-28,0! -10,-1 8,-1 21,0! 17,1 8,1 -10,1 -22,1", 0x4a1820,
               [&] { upper.fill("-23,-4! 19,-4! 17,6! 0,7.5 -21,6!", kPaper); });  // teeth
  lower.fill(isWoman ? "-27,0! -10,1 8,1 20,0! 13,9 0,12.5 -14,9" : "-22,1! 0,1.5 18,1! 12,8 0,10 -12,8", red.base);
  lower.strokes("-6,5 2,5.5 10,4", 3, isWoman ? blend(red.light, kPaper, .4f) : skin.light);
  upper.fill(isWoman ? "-28,0! -14,-5 -4,-8.5 2,-6! 7,-8.5 15,-4.5 21,0! 2,1"
                     : "-27,0! -12,-3.5 -3,-5.5 2,-4! 7,-5.5 21,0! 2,1",
             isWoman ? red.half : blend(red.half, skin.shade, .6f));
  if (!mien.open) upper.strokes("-29,0 -14,0 -4,-.6 2,1 8,-.6 22,0", isWoman ? 2.2f : 3);
  upper.strokes("-28,-3.5 -30,0 -29,4", 2.2f, skin.shade);
}

// The full beard covers the mouth's place, starting at about y 55, so the mouth must be painted
// after it. Kinds other than Full and Goatee draw nothing here.
void beard(const Pen& pen, const Person& person) {
  const Tones& hair = person.dye;
  // The lines are copied so that the returned drawing doesn't refer to a parameter that is already
  // gone.
  auto combed = [&](const Curve& lines) { return [&, lines] { pen.strokes(lines, 2, hair.shade); }; };
  if (person.beard == Beard::Full)
    pen.solid(
        "-62,10! -51,10! -42,40 -20,56 2,56 30,53 56,55 71,40! 74,70 68,106 56,130! 52,126! 38,142! 30,135! 18,140! "
        "-12,126 -50,94 -64,56",
        hair, 16,
        combed(
            "-30,68 -24,92 -8,114; -6,88 2,110 14,130; 24,102 27,118 30,134; 46,98 47,112 42,130; 62,76 62,96 56,116"));
  if (person.beard == Beard::Goatee)
    pen.solid("26,88! 40,88! 42,96! 57,94! 52,118 36,138! 16,120 8,96! 24,97!", hair, 7,
              combed("24,104 27,116 33,128; 42,104 42,114 39,126"));
}

// Full and Goatee fall to the default and get a drooping moustache to go with the beard. Stubble
// is left to skinMarks, since it belongs to the skin.
void moustache(const Pen& pen, const Person& person) {
  const Tones& hair = person.dye;
  switch (person.beard) {
    case Beard::None:
    case Beard::Stubble:
      return;
    case Beard::Pencil:
      return pen.strokes("4,67 16,61 30,60; 35,60 45,60 54,66", 5, hair.shade);
    case Beard::Handlebar:
      return pen.solid(
          "33,55! 46,53 58,60 70,58 76,46! 76,64 62,72 46,69 33,64! 18,70 -2,73 -18,65 -22,48! -12,59 2,60 18,53", hair,
          4, [&] { pen.strokes("26,58 12,65 -4,67; 40,58 52,65 64,66", 1.6f, hair.shade); });
    default:
      pen.solid("33,55! 46,54 56,62 60,76! 48,70 33,67! 16,70 -3,78! 3,63 17,54", hair, 4,
                [&] { pen.strokes("14,58 9,65 6,73; 24,57 21,63 19,69; 43,57 46,63 48,69", 1.6f, hair.shade); });
  }
}

// Two thin layers with different edges make the growth fade in towards the cheek. The fixed seed
// puts the hairs in the same places on each drawing. Hairs are strewn over a plain rectangle, and
// the clip drops those above the beard's edge.
void stubble(const Pen& pen, const Person& person) {
  const Tones& skin = person.skin;
  const uint32_t colour = blend(person.dye.base, 0x283040, .6f);
  const Curve below = " 80,140! -70,140!";
  pen.fill("-70,14! -50,16 -36,46 -10,58 12,56 34,54 58,56 80,40!" + below, colour, .13f);
  pen.fill("-70,30! -50,34 -34,60 -10,68 8,60 34,56 56,62 80,54!" + below, colour, .16f);
  Rng random(5);
  pen.within("-70,22! -50,24 -36,52 -10,62 12,58 34,55 58,58 80,46!" + below, [&] {
    for (int hair = 0; hair < 130; ++hair)
      pen.at({random(-66, 70), random(24, 118)}).strokes("0,-2 .6,0 .4,3", 1.5f, blend(colour, skin.shade, .4f));
  });
}

// Paints only what lies in the skin; things worn or held are left to drawMark. The scar's long
// line is broken between y -12 and 10 to spare the eye.
void skinMarks(const Pen& pen, const Person& person) {
  const Tones& skin = person.skin;
  if (person.beard == Beard::Stubble) stubble(pen, person);
  if (person.mark == Mark::Scar) {
    pen.strokes("-24,-38 -20,-20 -19,-12; -17,10 -15,30 -19,54", 4, blend(skin.shade, 0xa03030, .4f));
    pen.strokes("-22,22 -16,22 -9,20; -22,34 -16,35 -9,34", 2, skin.shade);
  }
  if (person.mark == Mark::Soot)
    pen.strokes("-30,34 -14,28 4,27; -26,42 -12,37 0,36; 52,30 60,26 70,26", 6, blend(skin.shade, kInk, .3f));
  if (person.mark == Mark::Freckles)
    for (V2 at :
         {V2{-18, 24}, {-9, 29}, {-2, 21}, {6, 27}, {-14, 34}, {16, 20}, {26, 22}, {54, 24}, {61, 29}, {64, 20}})
      pen.fill(Pen::oval(at, 1.6f, 1.5f), skin.shade, .8f);
}

void ear(const Pen& pen, const Tones& skin) {
  pen.shape("-60,4 -68,-8 -79,-7 -83,8 -78,28 -69,43 -60,40", skin.half, [&] {
    pen.fill("-62,8 -71,1 -76,10 -71,26 -63,31 -66,19", skin.shade);
    pen.strokes("-63,6 -72,-2 -78,7 -73,26", 1.8f);
  });
}
}  // namespace

// The shades run past the neck's outline and rely on it to cut them. The neck reaches down to y
// 270 so that a collar can overlap it without a gap.
void drawNeck(const Pen& pen, const Person& person) {
  const Tones& skin = person.skin;
  pen.shape("-70,10! -67,70 -72,116 -100,150! 10,270! 76,160! 44,136 37,110 40,60!", skin.base, [&] {
    pen.fill("50,60! 46,134! 22,146 -8,150! -10,200 0,270! -120,200! -120,0!", skin.half);
    pen.fill("50,60! 44,120! 16,134 -22,126! -40,150 -40,220! -120,200! -120,0!", skin.shade);
    if (!person.woman()) pen.strokes("-34,118 -14,150 4,176; 32,140 24,160 18,178", 3, skin.shade);
  });
}

void drawFace(const Pen& pen, const Person& person, const Pen::Drawing& above) {
  const Tones& skin = person.skin;
  const Curve outline = outlineOf(person);
  pen.shape(outline, skin.base, [&] {
    lightAndShade(pen, person);
    wrinkles(pen, person);
    skinMarks(pen, person);
    // A hat throws its shadow 14 down, bare hair only 6. This comes before the eyes, which
    // therefore stay bright under a brim.
    pen.silhouette(above, {-3, person.hat == Person::Hat::None ? 6.f : 14.f}, skin.shade, .8f);
    const float size = person.eyeSize * (person.woman() ? 1.08f : 1), y = person.woman() ? 2 : 0;
    eye(pen.at({-10, y}, {size, size}), person, 1);
    // The negative x scale mirrors the eye, and its smaller size makes it narrower, as the far
    // side is turned away.
    eye(pen.at({51, y}, {-.76f * size, .96f * size}), person, -1);
    brow(pen.at({-9, 0}), person, 0);
    brow(pen.at({53, 0}, {-.78f, 1}), person, person.mood == Mood::Wry ? 5 : 0);
  });
  // From here on each part covers the one before: the mouth lies on the beard, the moustache on
  // the upper lip, and the nose on the moustache.
  ear(pen, skin);
  beard(pen, person);
  mouth(pen, person);
  moustache(pen, person);
  nose(pen, person);
}

// Marks that belong to the skin fall to the default, as skinMarks has painted them already.
void drawMark(const Pen& pen, const Person& person) {
  auto lens = [&](const Curve& rim, uint32_t metal) {
    pen.fill(rim, 0xcfe8f0, .2f);
    // The rim's first point is repeated at the end, because a cord is an open line and would leave
    // a gap.
    pen.cord(rim + rim.substr(0, rim.find(' ')), 1.3f, metal);
  };
  switch (person.mark) {
    case Mark::Glasses:
      lens(Pen::oval({-8, 3}, 23, 20), 0x6a4a2a), lens(Pen::oval({57, 3}, 18, 19), 0x6a4a2a);
      return pen.strokes("14,-1 27,-6 40,-1; -30,-1 -48,-4 -68,-6", 3.4f);
    case Mark::Shades:
      for (const Pen& glass : {pen.at({-8, 0}), pen.at({56, 0}, {-.8f, 1})})
        glass.shape("-24,-8 0,-12 22,-8 20,8 4,22 -16,22 -26,8", 0x22343a,
                    [&] { glass.strokes("-18,14 -8,0 4,-12", 8, 0x5c8088); });
      return pen.cord("-66,-6 -32,-9 27,-11 74,-10", 1.6f, tone::brass);
    case Mark::Monocle:
      lens(Pen::oval({-9, 2}, 21, 19), tone::brass);
      return pen.strokes("-27,13 -38,60 -36,110 -22,150", 2.2f, tone::brass);
    case Mark::Patch:
      // The band goes first so that the patch covers it where they cross.
      pen.cord("-80,-14 -46,-6 -10,-10 30,-32 64,-50", 2.4f, kInk);
      return pen.solid("-31,-9! -10,-14 11,-13! 10,8 -8,20 -26,10", Tones::of(0x302a2c), 5);
    case Mark::Pipe:
      pen.cord("44,73 62,80 76,98 92,102", 4.5f, 0x2c2224);
      pen.solid("84,72! 112,72! 112,96 100,110 85,102", Tones::of(0x8a4a26), 7);
      return pen.shape(Pen::oval({98, 72}, 14, 4), 0x3a2018);
    case Mark::Cigar:
      pen.cord("46,73 94,84", 10, 0x744424);
      pen.cord("92,83.5 99,85", 9, 0xe8762c);
      return pen.strokes("102,78 110,60 102,42 110,20", 5, kPaper);
    default:
      return;
  }
}
