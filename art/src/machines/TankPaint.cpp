/*
 * Works out the look of a tank's armour one point at a time, from the point's place, its normal
 * and an edge value. camouflage() wraps a Camouflage as the Paint; each call starts from the
 * pattern and passes the colour through fading, joints, dirt, mud, markings and chips, before edge
 * wear and burning settle the finish. Markings add no geometry: each point is tested against a
 * picture of the numerals or the formulas in onSign(). The list of marks is read afresh at each
 * point.
 */
#include "machines/TankPaint.h"

#include <string>

#include "drawing/Canvas.h"

const uint32_t kTrim[7] = {0, 0x9a968c, 0x5fae4a, 0x3f86c8, 0x9a58c4, 0xe0a02c, 0xc8302c};

namespace {
constexpr int kNumeral = 96;  // one numeral's cell in the picture of all ten

// All ten numerals side by side, white with a dark rim that shows on pale paint.
const Canvas& numerals() {
  static const Canvas all = [] {
    Canvas c(kNumeral * 10, kNumeral);
    cairo_select_font_face(c, "Bebas Neue", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
    cairo_set_font_size(c, kNumeral * 1.24);
    cairo_set_line_width(c, kNumeral * .11);
    for (int i = 0; i < 10; ++i) {
      const char text[2] = {char('0' + i), 0};
      cairo_text_extents_t box;
      cairo_text_extents(c, text, &box);
      // Centres the ink by taking off its bearings, so the middle of numeral 3 lies at 96 * 3.5 =
      // 336 whatever its shape.
      cairo_move_to(c, kNumeral * (i + .5) - box.width / 2 - box.x_bearing,
                    -box.y_bearing + (kNumeral - box.height) / 2);
      cairo_text_path(c, text);
      cairo_set_source_rgb(c, 0, 0, 0), cairo_stroke_preserve(c);
      cairo_set_source_rgb(c, 1, 1, 1), cairo_fill(c);
    }
    // Cairo must finish drawing before strokeOfNumber reads the pixels directly.
    cairo_surface_flush(c.surface());
    return c;
  }();
  return all;
}

enum class Stroke { None, Rim, Sign };

// What of a painted number lies at the point u, v, counted from the number's middle in heights of the number.
Stroke strokeOfNumber(const std::string& number, float u, float v) {
  // x counts numerals from the number's left end. In "12", u = .13 gives x = .25 + 1 = 1.25, so i
  // = 1, the numeral 2.
  float x = u / kNumeralStep + number.size() * .5f;
  int i = int(std::floor(x));
  if (i < 0 || i >= int(number.size())) return Stroke::None;
  const Canvas& all = numerals();
  // Cells are a full height wide but numerals stand .52 apart, so just the middle of a cell is
  // read: for that 2, px = (2.5 - .13) * 96 = 227. Digits index the picture, so the number must
  // hold nothing else.
  int px = int((number[size_t(i)] - '0' + .5f + (x - i - .5f) * kNumeralStep) * kNumeral),
      py = int((.5f - v) * kNumeral);
  if (py < 0 || py >= kNumeral) return Stroke::None;
  const unsigned char* at =
      cairo_image_surface_get_data(all.surface()) + py * cairo_image_surface_get_stride(all.surface()) + px * 4;
  // Byte 3 is the alpha, as in cairo's ARGB32 on little-endian machines; byte 0, the blue, tells
  // white ink from black rim.
  return at[3] < 128 ? Stroke::None : at[0] < 128 ? Stroke::Rim : Stroke::Sign;
}

Stroke strokeOf(const Marking& mark, V3 p, V3 n) {
  if (std::fabs(n.y) < .55f || n.y * mark.at.y < 0) return Stroke::None;
  const float u = (p.x - mark.at.x) * (n.y > 0 ? -1 : 1) / mark.size;  // reads the right way on both sides
  const float v = (p.z - mark.at.z) / mark.size;
  // 1.3 to each side holds five numerals, 5 * .52 = 2.6. A ring widened by .1 reaches 1.1 / 2 =
  // .55, just inside .56.
  if (std::fabs(v) > .56f || std::fabs(u) > 1.3f) return Stroke::None;
  if (mark.sign < TankDesign::Star) return strokeOfNumber(std::to_string(mark.sign), u, v);
  return onSign(mark.sign, u, v, 0) ? Stroke::Sign : onSign(mark.sign, u, v, .1f) ? Stroke::Rim : Stroke::None;
}

const Rgb kMud = rgb(0x6b5a3e), kPrimer = rgb(0xa8a596), kBlack = rgb(0x1d1a17), kRust = rgb(0x6e3d22),
          kGrime = rgb(0x2a2318), kSteel = rgb(0x3a3632), kDust = rgb(0x9c8a68);

// A tank's paint, and what weather, dirt and fights have made of it.
struct Camouflage {
  const TankDesign design;
  const float trackTop;
  const Markings marks;
  // At quality 6 the edges are gold, while the pennant in TankParts.cpp keeps the crimson.
  const Rgb trim = rgb(design.quality == 6 ? 0xe8b040 : kTrim[design.quality]);
  const uint32_t seed = design.seed;
  // The better the tank, the better its care. In a fight dirt would hide it on the ground.
  const float wear = std::clamp(1.15f - .2f * design.quality, .32f, .95f) * (design.fine ? 1 : .4f),
              dirt = design.fine ? 1 : .45f;
  const Rgb one = rgb(design.paint[0]), two = rgb(design.paint[1]), three = rgb(design.paint[2]);

  Finish operator()(V3 p, V3 n, float edge) const {
    const float tone = cloud(p * 1.7f, seed + 20, 4);
    Rgb c = bleached(pattern(p) * (.72f + .56f * tone), p, n);
    if (edge < .5f && (std::fabs(n.z) > .93f || std::fabs(n.y) > .9f)) c = joined(c, p, std::fabs(n.z) > .93f);
    // Markings go over dirt and mud, which would otherwise cover them, and chips come last to cut
    // through markings too.
    c = chipped(marked(muddy(dirty(c, p, n), p, tone), p, n), p, edge);
    Finish f{.colour = c,
             .gloss = .12f + .02f * design.quality + .22f * ramp(.45f, .75f, cloud(p * 2.1f, seed + 56, 3)),
             .rough = .09f};
    if (design.quality >= 5) {  // edges laid out in gold, which wears off
      const float gold = edge * ramp(.16f, .38f, .6f * noise(p * 5.f, seed + 50) + .4f * noise(p * 17.f, seed + 52));
      f.colour = mix(mix(c, c * 1.4f + kPrimer * .08f, edge * .5f), trim * (.80f + .55f * noise(p * 9.f, seed + 57)),
                     gold * .9f);
      f.metal = .45f * gold, f.gloss += .4f * gold;
    } else {
      const float worn = edge * ramp(.28f, .55f, noise(p * 7.f, seed + 50));
      c = mix(c, c * 1.55f + kPrimer * .12f, edge * (.25f + .5f * ramp(.35f, .7f, noise(p * 4.f, seed + 51))));
      f.colour = mix(c, kPrimer, worn * (.15f + .3f * wear));
    }
    if (design.wreck) {
      const float soot = ramp(.5f, .75f, cloud(p * 2.2f, seed + 60, 4));
      // Starts from c and not f.colour, so a wreck loses its gold edges. Where soot is 0 the plate
      // is black before rust; where it is 1 the old paint shows at .30 of its brightness.
      f.colour = mix(mix(kBlack, c * .30f, soot), kRust * .5f, .8f * ramp(.55f, .8f, cloud(p * 2.6f, seed + 61, 5)));
      f.gloss = .08f, f.metal = 0, f.rough = .3f;
    }
    return f;
  }

  Rgb pattern(V3 p) const {
    const V3 q = p * .62f + V3{seed % 97 * 1.f, seed % 31 * 1.f, 0};
    const float ragged = cloud(p * 2.6f, seed + 5, 3) - .5f;
    switch (design.pattern) {
      case Pattern::Plain:
        return one;
      case Pattern::Blots: {
        const Rgb c = mix(one, two, ramp(.50f, .54f, cloud(q, seed, 2) + .10f * ragged));
        return mix(c, three, ramp(.58f, .62f, cloud(q + V3{9, 4, 2}, seed + 1, 2) + .10f * ragged));
      }
      case Pattern::Stripes: {
        const float wave = std::sin((p.x * 1.1f + p.z * 1.5f + 2.4f * cloud(q, seed, 2) + .7f * p.y) * 2.1f);
        // The second and third paints take opposite crests of one wave; the third needs a higher
        // crest, so its stripes are thinner.
        const Rgb c = mix(one, two, ramp(.15f, .28f, wave + .7f * ragged));
        return mix(c, three, ramp(.66f, .74f, -wave + .7f * ragged));
      }
      case Pattern::Spots: {
        const Rgb c = mix(one, two, ramp(.48f, .52f, cloud(q, seed, 2) + .1f * ragged));
        return mix(c, luma(c) > .13f ? three : one, ramp(.68f, .73f, noise(p * 5.2f, seed + 9)));
      }
      case Pattern::Whitewash:
        return mix(one, two, ramp(.30f, .46f, cloud(q * 1.8f, seed, 4) + .5f * ragged) * .9f);
      case Pattern::Blocks: {  // straight edges, three tones
        // Two slanting sets of bands cross and number the cells. At p = 0 the number is 40 + 3 *
        // 40 = 160; three bands on in the first set and one back in the second give 160 again, and
        // so the same tone.
        const float block = std::floor((p.x + .6f * p.z - .5f * p.y) * .75f + 40) +
                            3 * std::floor((p.x - .9f * p.z + .8f * p.y) * .55f + 40);
        const uint32_t tone = scramble(uint32_t(int(block)) + seed) % 5;
        return tone < 2 ? one : tone < 4 ? two : three;
      }
    }
    return one;
  }

  Rgb bleached(Rgb c, V3 p, V3 n) const {  // by sun and weather, most of all on top
    const float faded = ramp(.38f, .62f, cloud(p * .8f, seed + 21, 3)), grey = luma(c);
    c = mix(c, Rgb{grey, grey, grey} * Rgb{1.14f, 1.02f, .80f}, .08f + (.16f + .26f * faded) * dirt);
    c = c * (1 + .18f * n.z);
    return design.quality == 1 ? mix(c, kRust, .75f * ramp(.56f, .72f, cloud(p * 1.9f, seed + 80, 5))) : c;
  }

  // Joints between plates, with a row of rivets. Dirt has gathered along them.
  Rgb joined(Rgb c, V3 p, bool isTop) const {
    const auto toJoint = [](float v, float step) {
      // Distance to the nearest joint, at most half a step. fmod keeps its argument's sign, so 40
      // steps are added to stay positive. At p.x = 0 a joint in x is .31 away, at .93 it is 0.
      return step * .5f - std::fabs(std::fmod(v + 40 * step, step) - step * .5f);
    };
    // On sides toY is 1, more than toX can reach (.62), so only upright joints count there.
    const float toX = toJoint(p.x + .31f, 1.24f), toY = isTop ? toJoint(p.y + .4f, 1.6f) : 1, line = std::min(toX, toY);
    c = mix(c, kGrime, .45f * ramp(.20f, .0f, line) * ramp(.25f, .6f, noise(p * 5.f, seed + 24)));
    c = c * (1 - .55f * ramp(.022f, .008f, line));
    if (line <= .035f || line >= .075f) return c;
    // Measures along whichever joint is nearer, with a rivet every .16. Rivets centre .055 from
    // the joint with radius .018, so the band tested above just holds them.
    const float toRivet = std::fmod((toX < toY ? (isTop ? p.y : p.z) : p.x) + 40, .16f) - .08f;
    return std::hypot(toRivet, line - .055f) < .018f ? c * 1.35f : c;
  }

  // Rain has washed dirt down the sides, and dust lies on what is flat.
  Rgb dirty(Rgb c, V3 p, V3 n) const {
    // The noise changes about 11 times slower along z than sideways, which draws it out into
    // streaks.
    const float streak = noise({p.x * 9, p.y * 9, p.z * .8f}, seed + 30),
                fine = noise({p.x * 23, p.y * 23, p.z * 1.4f}, seed + 31), side = 1 - std::fabs(n.z);
    c = mix(c, kGrime, dirt * (.25f + .35f * wear) * ramp(.46f, .80f, .65f * streak + .35f * fine) * side);
    return mix(c, kDust,
               dirt * (.10f + .18f * wear) * ramp(.42f, .74f, cloud(p * 2.4f, seed + 33, 4)) * std::max(0.f, n.z));
  }

  // Mud has been thrown up from the tracks: a film that thins upwards, and splashes.
  Rgb muddy(Rgb c, V3 p, float tone) const {
    // The bounds are swapped to make the ramp fall: with trackTop at 1, low is 1 at .45 and 0 at
    // 1.55.
    const float low = ramp(trackTop + .55f, trackTop - .55f, p.z);
    const float splash =
        ramp(.60f, .66f, .62f * noise(p * 7.f, seed + 41) + .38f * noise(p * 19.f, seed + 42) + .22f * low);
    c = mix(c, kMud * (.75f + .5f * tone),
            clamp01(low * low * (.35f + .75f * cloud(p * 3.f, seed + 40, 3))) * dirt * (.5f + .4f * wear));
    return mix(c, kMud * .55f, dirt * splash * low * (.45f + .4f * wear));
  }

  Rgb marked(Rgb c, V3 p, V3 n) const {
    for (const Marking& mark : *marks)
      if (const Stroke stroke = strokeOf(mark, p, n); stroke != Stroke::None) {
        const float left = noise(p * 8.f, seed + 70) * .6f + noise(p * 23.f, seed + 71) * .4f + .24f - .12f * wear;
        c = mix(c, stroke == Stroke::Sign ? mark.colour : kBlack, .88f * ramp(.16f, .34f, left));
      }
    return c;
  }

  // Chips show dark steel, and a bright rim where they are fresh.
  Rgb chipped(Rgb c, V3 p, float edge) const {
    const float chips = .6f * noise(p * 13.f, seed + 53) + .4f * noise(p * 37.f, seed + 54) +
                        .16f * ramp(.5f, .75f, noise(p * 1.6f, seed + 55)) + .18f * edge;
    // Rim and steel test the same sum, from .70 and from .735, so a bright band stays round each
    // chip.
    c = mix(c, c * 1.5f + kPrimer * .06f, .5f * ramp(.70f, .72f, chips));
    return mix(c, kSteel, (.35f + .45f * wear) * ramp(.735f, .755f, chips));
  }
};
}  // namespace

bool onSign(int sign, float u, float v, float more) {
  float away = std::hypot(u, v) * 2, turn = std::atan2(v, u);
  auto ring = [&](float from, float to) { return away < to + more && away > from - more; };
  auto star = [&](float reach) {
    // Folds the angle into a fifth of a turn, 0 along the middle of a ray. The quarter turn taken
    // off points one ray up, and 20 * kPi keeps fmod's argument positive.
    float ray = std::fmod(turn + 20 * kPi - kPi / 2 + kPi / 5, 2 * kPi / 5) - kPi / 5;
    // Straight edges from tip to notch: at ray = 0 the limit is reach itself, at kPi / 5 it is
    // reach / 2.22, so .95 gives notches at .43.
    return away * (std::cos(ray) + std::fabs(std::sin(ray)) * 2.4f) < reach + more * 2;
  };
  if (sign == TankDesign::Star) return star(.95f);
  if (sign == TankDesign::RingedStar) return ring(.84f, 1) || star(.72f);
  // The arms have no end of their own; strokeOf cuts them off at its limits for u and v.
  if (sign == TankDesign::Chevrons)
    return std::fabs(v + std::fabs(u) * .6f) < .12f + more * .6f ||
           std::fabs(v - .26f + std::fabs(u) * .6f) < .09f + more * .6f;
  return ring(.8f, 1) || away < .35f + more;
}

Paint camouflage(const TankDesign& design, float trackTop, Markings marks) {
  return Camouflage{design, trackTop, std::move(marks)};
}
