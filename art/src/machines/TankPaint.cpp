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
      cairo_move_to(c, kNumeral * (i + .5) - box.width / 2 - box.x_bearing,
                    -box.y_bearing + (kNumeral - box.height) / 2);
      cairo_text_path(c, text);
      cairo_set_source_rgb(c, 0, 0, 0), cairo_stroke_preserve(c);
      cairo_set_source_rgb(c, 1, 1, 1), cairo_fill(c);
    }
    cairo_surface_flush(c.surface());
    return c;
  }();
  return all;
}

enum class Stroke { None, Rim, Sign };

// What of a painted number lies at the point u, v, counted from the number's middle in heights of the number.
Stroke strokeOfNumber(const std::string& number, float u, float v) {
  float x = u / kNumeralStep + number.size() * .5f;
  int i = int(std::floor(x));
  if (i < 0 || i >= int(number.size())) return Stroke::None;
  const Canvas& all = numerals();
  int px = int((number[size_t(i)] - '0' + .5f + (x - i - .5f) * kNumeralStep) * kNumeral),
      py = int((.5f - v) * kNumeral);
  if (py < 0 || py >= kNumeral) return Stroke::None;
  const unsigned char* at =
      cairo_image_surface_get_data(all.surface()) + py * cairo_image_surface_get_stride(all.surface()) + px * 4;
  return at[3] < 128 ? Stroke::None : at[0] < 128 ? Stroke::Rim : Stroke::Sign;
}

}  // namespace

bool onSign(int sign, float u, float v, float more) {
  float d = std::hypot(u, v) * 2, a = std::atan2(v, u);
  auto ring = [&](float from, float to) { return d < to + more && d > from - more; };
  auto star = [&](float r) {
    float q = std::fmod(a + 20 * kPi - kPi / 2 + kPi / 5, 2 * kPi / 5) - kPi / 5;
    return d * (std::cos(q) + std::fabs(std::sin(q)) * 2.4f) < r + more * 2;
  };
  if (sign == 1000) return star(.95f);
  if (sign == 1001) return ring(.84f, 1) || star(.72f);
  if (sign == 1002)  // chevrons
    return std::fabs(v + std::fabs(u) * .6f) < .12f + more * .6f ||
           std::fabs(v - .26f + std::fabs(u) * .6f) < .09f + more * .6f;
  return ring(.8f, 1) || d < .35f + more;
}

namespace {
Stroke strokeOf(const Marking& k, V3 p, V3 n) {
  if (std::fabs(n.y) < .55f || n.y * k.at.y < 0) return Stroke::None;
  float u = (p.x - k.at.x) * (n.y > 0 ? -1 : 1) / k.size,
        v = (p.z - k.at.z) / k.size;  // reads the right way on both sides
  if (std::fabs(v) > .56f || std::fabs(u) > 1.3f) return Stroke::None;
  if (k.sign < 1000) return strokeOfNumber(std::to_string(k.sign), u, v);
  return onSign(k.sign, u, v, 0) ? Stroke::Sign : onSign(k.sign, u, v, .1f) ? Stroke::Rim : Stroke::None;
}
}  // namespace

Paint camouflage(const TankDesign& d, float trackTop, Markings marks) {
  const Rgb one = rgb(d.paint[0]), two = rgb(d.paint[1]), three = rgb(d.paint[2]);
  const Rgb mud = rgb(0x6b5a3e), chip = rgb(0xa8a596), dark = rgb(0x1d1a17), rust = rgb(0x6e3d22);
  const Rgb grime = rgb(0x2a2318), steel = rgb(0x3a3632), dust = rgb(0x9c8a68);
  const Rgb trim = rgb(d.quality == 6 ? 0xe8b040 : kTrim[d.quality]);
  const uint32_t seed = d.seed;
  const Pattern pattern = d.pattern;
  const int quality = d.quality;
  const bool burnt = d.wreck;
  // The better the tank, the better its care. In a fight dirt would hide it on the ground.
  const float wear = std::clamp(1.15f - .2f * quality, .32f, .95f) * (d.fine ? 1 : .4f), dirt = d.fine ? 1 : .45f;
  return [=](V3 p, V3 n, float edge) {
    Rgb c = one;
    V3 q = p * .62f + V3{seed % 97 * 1.f, seed % 31 * 1.f, 0};
    float w = cloud(p * 2.6f, seed + 5, 3) - .5f;
    if (pattern == Pattern::Blots) {
      c = mix(c, two, ramp(.50f, .54f, cloud(q, seed, 2) + .10f * w));
      c = mix(c, three, ramp(.58f, .62f, cloud(q + V3{9, 4, 2}, seed + 1, 2) + .10f * w));
    } else if (pattern == Pattern::Stripes) {
      float t = std::sin((p.x * 1.1f + p.z * 1.5f + 2.4f * cloud(q, seed, 2) + .7f * p.y) * 2.1f);
      c = mix(c, two, ramp(.15f, .28f, t + .7f * w));
      c = mix(c, three, ramp(.66f, .74f, -t + .7f * w));
    } else if (pattern == Pattern::Spots) {
      c = mix(c, two, ramp(.48f, .52f, cloud(q, seed, 2) + .1f * w));
      c = mix(c, luma(c) > .13f ? three : one, ramp(.68f, .73f, noise(p * 5.2f, seed + 9)));
    } else if (pattern == Pattern::Whitewash) {
      c = mix(c, two, ramp(.30f, .46f, cloud(q * 1.8f, seed, 4) + .5f * w) * .9f);
    } else if (pattern == Pattern::Blocks) {  // straight edges, three tones
      float t = std::floor((p.x + .6f * p.z - .5f * p.y) * .75f + 40) +
                3 * std::floor((p.x - .9f * p.z + .8f * p.y) * .55f + 40);
      uint32_t k = scramble(uint32_t(int(t)) + seed) % 5;
      c = k < 2 ? one : k < 4 ? two : three;
    }
    const float tone = cloud(p * 1.7f, seed + 20, 4), side = 1 - std::fabs(n.z);
    c = c * (.72f + .56f * tone);
    const float faded = ramp(.38f, .62f, cloud(p * .8f, seed + 21, 3));
    c = mix(c, Rgb{luma(c), luma(c), luma(c)} * Rgb{1.14f, 1.02f, .80f},
            .08f + (.16f + .26f * faded) * dirt);  // sun and weather
    c = c * (1 + .18f * n.z);                      // bleached tops
    if (quality == 1) c = mix(c, rust, .75f * ramp(.56f, .72f, cloud(p * 1.9f, seed + 80, 5)));
    // Joints between plates, with a row of rivets. Dirt has gathered along them.
    auto joint = [](float v, float step) {
      return step * .5f - std::fabs(std::fmod(v + 40 * step, step) - step * .5f);
    };
    if (edge < .5f && (std::fabs(n.z) > .93f || std::fabs(n.y) > .9f)) {
      bool top = std::fabs(n.z) > .93f;
      float a = joint(p.x + .31f, 1.24f), b = top ? joint(p.y + .4f, 1.6f) : 1, line = std::min(a, b);
      c = mix(c, grime, .45f * ramp(.20f, .0f, line) * ramp(.25f, .6f, noise(p * 5.f, seed + 24)));
      c = c * (1 - .55f * ramp(.022f, .008f, line));
      if (line > .035f && line < .075f) {
        float r = std::fmod((a < b ? (top ? p.y : p.z) : p.x) + 40, .16f) - .08f;
        if (std::hypot(r, line - .055f) < .018f) c = c * 1.35f;
      }
    }
    // Rain has washed dirt down the sides, and dust lies on what is flat.
    const float streak = noise({p.x * 9, p.y * 9, p.z * .8f}, seed + 30),
                fine = noise({p.x * 23, p.y * 23, p.z * 1.4f}, seed + 31);
    c = mix(c, grime, dirt * (.25f + .35f * wear) * ramp(.46f, .80f, .65f * streak + .35f * fine) * side);
    c = mix(c, dust,
            dirt * (.10f + .18f * wear) * ramp(.42f, .74f, cloud(p * 2.4f, seed + 33, 4)) * std::max(0.f, n.z));
    // Mud has been thrown up from the tracks: a film that thins upwards, and splashes.
    const float height = ramp(trackTop + .55f, trackTop - .55f, p.z),
                splash = ramp(.60f, .66f,
                              .62f * noise(p * 7.f, seed + 41) + .38f * noise(p * 19.f, seed + 42) + .22f * height);
    c = mix(c, mud * (.75f + .5f * tone),
            clamp01(height * height * (.35f + .75f * cloud(p * 3.f, seed + 40, 3))) * dirt * (.5f + .4f * wear));
    c = mix(c, mud * .55f, dirt * splash * height * (.45f + .4f * wear));
    for (const Marking& k : *marks)
      if (const Stroke stroke = strokeOf(k, p, n); stroke != Stroke::None)
        c = mix(c, stroke == Stroke::Sign ? k.colour : dark,
                .88f * ramp(.16f, .34f,
                            noise(p * 8.f, seed + 70) * .6f + noise(p * 23.f, seed + 71) * .4f + .24f - .12f * wear));
    // Chips show dark steel, and a bright rim where they are fresh.
    const float chips = .6f * noise(p * 13.f, seed + 53) + .4f * noise(p * 37.f, seed + 54) +
                        .16f * ramp(.5f, .75f, noise(p * 1.6f, seed + 55)) + .18f * edge;
    c = mix(c, c * 1.5f + chip * .06f, .5f * ramp(.70f, .72f, chips));
    c = mix(c, steel, (.35f + .45f * wear) * ramp(.735f, .755f, chips));
    Finish f{c, .12f + .02f * quality + .22f * ramp(.45f, .75f, cloud(p * 2.1f, seed + 56, 3)), 0, 0, .09f};
    if (quality >= 5) {  // edges laid out in gold, which wears off
      const float gold = edge * ramp(.16f, .38f, .6f * noise(p * 5.f, seed + 50) + .4f * noise(p * 17.f, seed + 52));
      f.colour =
          mix(mix(c, c * 1.4f + chip * .08f, edge * .5f), trim * (.80f + .55f * noise(p * 9.f, seed + 57)), gold * .9f);
      f.metal = .45f * gold, f.gloss += .4f * gold;
    } else {
      float worn = edge * ramp(.28f, .55f, noise(p * 7.f, seed + 50));
      c = mix(c, c * 1.55f + chip * .12f, edge * (.25f + .5f * ramp(.35f, .7f, noise(p * 4.f, seed + 51))));
      f.colour = mix(c, chip, worn * (.15f + .3f * wear));
    }
    if (burnt) {
      float b = cloud(p * 2.2f, seed + 60, 4);
      f.colour = mix(mix(dark, c * .30f, ramp(.5f, .75f, b)), rust * .5f,
                     .8f * ramp(.55f, .8f, cloud(p * 2.6f, seed + 61, 5)));
      f.gloss = .08f, f.metal = 0, f.rough = .3f;
    }
    return f;
  };
}
