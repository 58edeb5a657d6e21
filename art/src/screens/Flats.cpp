#include "screens/Flats.h"

#include "drawing/Brush.h"
#include "drawing/Emblem.h"

namespace {
uint32_t lighter(uint32_t hex, float k) {  // k > 1 lightens, k < 1 darkens
  auto part = [&](int shift) { return uint32_t(std::clamp((hex >> shift & 255) * k, 0.f, 255.f)) << shift; };
  return part(16) | part(8) | part(0);
}
constexpr uint32_t kPlainEdge = 0x7c7a66;
}  // namespace

// A light panel is a plate, which lies on the ground and catches the light; a dark one is a well, which is sunk into
// the ground. If the recipe names an `edge`, a line of that colour runs around the panel.
Canvas panel(int w, int h, uint32_t colour, uint32_t edge, double alpha) {
  Canvas c(w, h);
  const double corner = std::min(7., h * .2);
  const bool hasEdge = edge != kPlainEdge, isPlate = luma(rgb(colour)) > luma(rgb(0x22272a));
  const float high = float(h), lit = std::min(.5f, 26 / high);
  cutBox(c, .5, .5, w - 1, h - 1, corner);
  if (isPlate)
    setFade(
        c, {0, 0}, {0, high},
        {{0, lighter(colour, 1.4f), alpha}, {lit, lighter(colour, 1.13f), alpha}, {1, lighter(colour, .95f), alpha}});
  else
    setFade(
        c, {0, 0}, {0, high},
        {{0, lighter(colour, .55f), alpha}, {lit, lighter(colour, .9f), alpha}, {1, lighter(colour, 1.15f), alpha}});
  cairo_fill_preserve(c);
  cairo_clip_preserve(c);
  if (!isPlate)
    for (int i = 0; i < 5; ++i)
      setColour(c, 0, .05 * alpha), cairo_set_line_width(c, 4 * i + 3), cairo_stroke_preserve(c);
  cairo_set_line_width(c, isPlate ? 2.6 : 2), setColour(c, 0x0a0c0c, isPlate ? .8 : .55), cairo_stroke(c);
  if (hasEdge) {
    cutBox(c, 2.5, 2.5, w - 5, h - 5, corner - 1);
    setFade(c, {0, 0}, {0, high},
            {{0, lighter(edge, 1.25f), .95}, {std::min(.4f, 12 / high), edge, .75}, {1, lighter(edge, .7f), .75}});
    cairo_set_line_width(c, 1.4), cairo_stroke(c);
  } else {  // the light falls on a plate's upper edge, and on a well's lower one
    const double y = isPlate ? 2.2 : h - 1.2;
    setFade(c, {0, 0}, {float(w), 0}, {{0, 0xfff0c8, .1}, {.3, 0xfff0c8, isPlate ? .34 : .2}, {1, 0xfff0c8, .08}});
    cairo_move_to(c, corner + 1, y), cairo_line_to(c, w - corner - 1, y), cairo_set_line_width(c, 1.3), cairo_stroke(c);
  }
  return c;
}

Canvas cushion(int w, int h, uint32_t colour, double alpha) {
  Canvas c(w, h);
  const int soft = std::min({w, h, 72}) / 4;
  roundBox(c, soft, soft, w - 2 * soft, h - 2 * soft, soft * .8);
  setColour(c, colour, alpha), cairo_fill(c);
  c.blur(soft / 2);
  return c;
}

Canvas counter(int w, int h) {
  Canvas c(w, h);
  const double rim = h * .16, high = h - 2 * rim;
  cutBox(c, 4, rim, w - 8, high, high * .28);
  setFade(c, {0, 0}, {0, float(h)}, {{.1, 0x0a0c0c, .9}, {.9, 0x262c2a, .86}});
  cairo_fill_preserve(c);
  setColour(c, 0x0a0c0c, .8), cairo_set_line_width(c, 3.5), cairo_stroke_preserve(c);
  setFade(c, {0, 0}, {0, float(h)}, {{.1, 0x8c8466, .9}, {.9, 0x5c5a4a, .9}});
  cairo_set_line_width(c, 1.3), cairo_stroke(c);
  return c;
}

Canvas ground(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  setColour(c, colour);
  cairo_paint(c);
  setFade(c, {0, 0}, {0, 50}, {{0, 0, .55}, {.25, 0, .12}, {1, 0xfff0c8, .07}}), cairo_rectangle(c, 0, 0, w, 50),
      cairo_fill(c);
  setFade(c, {0, 50}, {0, float(h)}, {{0, 0xfff0c8, .07}, {.5, 0, .02}, {1, 0, .22}}),
      cairo_rectangle(c, 0, 50, w, h - 50), cairo_fill(c);
  for (bool right : {false, true}) {
    float from = right ? float(w) : 0, to = right ? w - 90.f : 90;
    setFade(c, {from, 0}, {to, 0}, {{0, 0, .5}, {.3, 0, .2}, {1, 0, 0}});
    cairo_rectangle(c, std::min(from, to), 0, 90, h), cairo_fill(c);
  }
  return c;
}

Canvas strip(int w, int h, uint32_t colour, double alpha, float align) {
  Canvas c(w, h);
  double left = align < .3f ? alpha : 0, right = align > .7f ? alpha : 0;
  setFade(c, {0, 0}, {float(w), 0}, {{0, colour, left}, {.2, colour, alpha}, {.8, colour, alpha}, {1, colour, right}});
  cairo_paint(c);
  uint32_t gold = tone::brass;
  setFade(c, {0, 0}, {float(w), 0}, {{0, gold, left}, {.5, gold, .9}, {1, gold, right}});
  cairo_rectangle(c, 0, 0, w, 1.5), cairo_rectangle(c, 0, h - 1.5, w, 1.5);
  cairo_fill(c);
  return c;
}

Canvas cloth(int w, int h, uint32_t colour, uint32_t seed) {
  Canvas c(w, h);
  setColour(c, colour);
  cairo_paint(c);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float stain = cloud({x * .012f, y * .012f, 0}, seed, 4) - .5f;
    float weave = ((x + y) % 3 == 0 ? .012f : 0) + ((x - y + 3000) % 4 == 0 ? .008f : 0);
    float edge = std::min({x, y, w - 1 - x, h - 1 - y}) / 26.f;
    float light = (1 + .30f * stain + .12f * (.5f - float(y) / h)) * (.72f + .28f * clamp01(edge));
    p.r = p.r * light + weave, p.g = p.g * light + weave, p.b = p.b * light + weave;
  });
  c.grain(.018f, seed);
  return c;
}

Canvas felt(int w, int h, uint32_t colour, uint32_t edge, uint32_t seed) {
  Canvas c(w, h), rim = panel(w, h, 0, edge, 0);
  cutBox(c, .5, .5, w - 1, h - 1, 7), setColour(c, colour), cairo_fill(c);
  cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
  setGlow(c, {w * .5f, h * .42f}, w * .62, {{0, 0xfff0b0, .2}, {.45, 0x203020, .05}, {1, 0x020806, .78}});
  cairo_paint(c);
  cairo_set_operator(c, CAIRO_OPERATOR_OVER);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {  // short fibres that lie every way, and where hands have worn them
    const float fibres = noise({x * .9f, y * .35f, 0}, seed) + noise({x * .35f, y * .9f, 1}, seed + 1) - 1,
                light = 1 + .16f * fibres + .22f * (cloud({x * .014f, y * .014f, 0}, seed + 2, 3) - .5f);
    p *= light;
  });
  c.paste(rim, 0, 0);
  return c;
}

Canvas paper(int w, int h, uint32_t seed) {
  Canvas c(w, h);
  setColour(c, 0xd8c79c);
  cairo_paint(c);
  const auto folded = [](float off) {  // one side of a fold catches the light, the other lies in its shade
    return .05f * std::exp(-.4f * (off + 2) * (off + 2)) - .13f * std::exp(-.5f * off * off);
  };
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float worn = cloud({x * .012f, y * .012f, 0}, seed, 3),
                pulp = .6f * noise({x * .7f, y * .7f, 0}, seed + 3) + .4f * noise({x * .2f, y * .2f, 1}, seed + 4);
    // How far the pixel lies inside the torn edge.
    const float inside = std::min({x, y, w - 1 - x, h - 1 - y}) - 5 * noise({x * .06f, y * .06f, 2}, seed + 7) - 1.5f;
    const float folds = folded(x - w / 3.f) + folded(x - w * 2 / 3.f) + folded(y - h * .5f);
    const float light = (.9f + .1f * worn + .05f * pulp + folds) * (.74f + .26f * ramp(0, 26, inside)),
                aged = .09f * ramp(60, 0, inside) + .05f * worn;
    p = {p.r * light, p.g * light * (1 - aged * .5f), p.b * light * (1 - aged), clamp01(inside)};
  });
  return c;
}

Canvas shade(int w, int h, uint32_t colour, double alpha, float from) {
  Canvas c(w, h);
  float turn = from * 2 * kPi;
  V2 middle{w * .5f, h * .5f}, way{std::cos(turn) * w * .5f, std::sin(turn) * h * .5f};
  setFade(c, middle - way, middle + way, {{0, colour, alpha}, {1, colour, 0}});
  cairo_paint(c);
  return c;
}

Canvas rays(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  Rgb k = rgb(colour);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float u = (x + .5f - w * .5f) / (w * .5f), v = (y + .5f - h * .5f) / (h * .5f), away = std::sqrt(u * u + v * v),
          turn = std::atan2(v, u);
    float beams = .5f + .5f * std::sin(turn * 15 + 1.2f * std::sin(turn * 4)), soft = std::pow(clamp01(1 - away), 1.5f);
    float light = soft * (.42f + .58f * beams * ramp(.05f, .4f, away)) + std::pow(clamp01(1 - away * 1.6f), 2.2f) * .5f;
    light += (lattice(x, y, 0, 5) - .5f) * .01f * (light > .01f);
    p = Canvas::Px::of(k, clamp01(light * .75f));
  });
  return c;
}

Canvas glow(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  cairo_scale(c, w, h);
  setGlow(c, {.5f, .5f}, .5, {{0, lighter(colour, 1.7f), .9}, {.35, colour, .6}, {1, colour, 0}});
  cairo_paint(c);
  return c;
}

Canvas halo(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  const float margin = std::min(w, h) * .09f + 2,
              corner = 8;  // the line of light lies `margin` inside the picture's edges
  for (int i = 8; i >= 0; --i) {
    cutBox(c, margin, margin, w - 2 * margin, h - 2 * margin, corner);
    cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
    setColour(c, i ? colour : 0xfffbe6, i ? .13 : 1);
    cairo_set_line_width(c, i ? 2 + i * margin * .2 : 1.8);
    cairo_stroke(c);
  }
  return c;
}

Canvas sweep(int w, int h) {
  Canvas c(w, h);
  cairo_move_to(c, w * .45, 0), cairo_line_to(c, w, 0), cairo_line_to(c, w * .55, h), cairo_line_to(c, 0, h);
  cairo_clip(c);
  float lean = w * .45f, run = w * .55f;
  // A way across the band, at right angles to its edges.
  V2 across = V2{float(h), lean} * (run * h / (float(h) * h + lean * lean));
  setFade(c, {w * .45f, 0}, V2{w * .45f, 0} + across, {{0, 0xffffff, 0}, {.5, 0xfff8e0, .75}, {1, 0xffffff, 0}});
  cairo_paint(c);
  return c;
}

Canvas speck(int w, int h) {
  return Canvas::painted(w, h, [&](float u, float v) {
    const float away = std::sqrt(u * u + v * v);
    return Canvas::Px{1, 1, 1, std::pow(clamp01(1 - away), 2.2f) * .9f + .4f * std::pow(clamp01(1 - away * 2.2f), 2.f)};
  });
}

Canvas rule(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  setFade(c, {0, 0}, {float(w), 0}, {{0, colour, 0}, {.5, colour}, {1, colour, 0}});
  double thick = h < 6 ? h : 2;
  cairo_rectangle(c, 0, (h - thick) / 2, w, thick);
  cairo_fill(c);
  if (h < 12) return c;
  cairo_move_to(c, w * .5, 2), cairo_line_to(c, w * .5 + h * 1.4, h * .5), cairo_line_to(c, w * .5, h - 2),
      cairo_line_to(c, w * .5 - h * 1.4, h * .5);
  cairo_fill(c);
  return c;
}

Canvas underline(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  setColour(c, colour);
  cairo_rectangle(c, 0, h - 3, w, 2), cairo_fill(c);
  return c;
}

Canvas chevron(int w, int h, uint32_t colour) {
  Canvas shape(w * 2, h * 2);
  float margin = 7, right = w * 2 - margin, low = h * 2 - margin, thick = w * .9f;
  for (V2 p : {V2{right, margin}, V2{right - thick, margin}, V2{margin, low / 2 + margin / 2}, V2{right - thick, low},
               V2{right, low}, V2{margin + thick, low / 2 + margin / 2}})
    cairo_line_to(shape, p.x, p.y);
  setColour(shape, 0xffffff), cairo_fill(shape);
  return raised(shape, {colour, colour, 0x080806, 5});
}

Canvas route(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  const V2 from{w * .17f, h * .05f}, to{w * .83f, h * .93f},
      way = (to - from) * (1 / std::hypot(to.x - from.x, to.y - from.y)), side{-way.y, way.x};
  const auto at = [&](float along, float aside) {
    const V2 p = from + way * (along * h) + side * (aside * w);
    cairo_line_to(c, p.x, p.y);
  };
  const auto arrow = [&](float grow) {  // dashes that widen towards the point
    const float more = grow / h, half = .07f + grow / w;
    for (int i = 0; i < 4; ++i) {
      const float start = .035f + i * .155f - more, end = .035f + i * .155f + .11f + more,
                  wide = half * (.8f + i * .1f);
      cairo_new_sub_path(c), at(start, -wide), at(end, -wide), at(end, wide), at(start, wide), cairo_close_path(c);
    }
    cairo_new_sub_path(c), at(.655f - more, -half * 2.6f), at(.92f + more, 0), at(.655f - more, half * 2.6f);
    cairo_close_path(c);
  };
  arrow(3), setColour(c, 0x1a0c06, .8), cairo_fill(c);
  arrow(0), setFade(c, from, to, {{0, lighter(colour, .8f)}, {1, lighter(colour, 1.25f)}}), cairo_fill(c);
  return c;
}

Canvas place(int w, int h, bool open) {
  Canvas c(w, h);
  uint32_t line = open ? 0xe8c060 : 0x8c9088;
  auto pad = [&](float in) {  // the ground beneath the tank that will stand on it
    const V2 ahead = V2{.32f * w, -.192f * h} * (1 - 2.4f * in / w),
             aside = V2{.1f * w, .192f * h} * (1 - 2.4f * in / h);
    for (V2 corner : {ahead + aside, ahead - aside, aside * -1 - ahead, aside - ahead})
      cairo_line_to(c, w * .54 + corner.x, h * .42 + corner.y);
    cairo_close_path(c);
  };
  pad(3),
      setFade(c, {0, 0}, {0, float(h)},
              {{0, open ? 0x3c4430u : 0x1c2020u, .75}, {1, open ? 0x5a6238u : 0x2a2f2f, .85}}),
      cairo_fill(c);
  pad(3), setColour(c, 0x0a0c0c, .9), cairo_set_line_width(c, 4), cairo_stroke(c);
  double dash[] = {16, 7};
  pad(5), setColour(c, line, open ? 1 : .6), cairo_set_line_width(c, 2.4), cairo_set_dash(c, dash, open ? 0 : 2, 0),
      cairo_stroke(c);
  if (open) return c;
  cairo_set_dash(c, dash, 0, 0);
  Canvas lock = emblem(h / 2, h / 2, "lock", 0x8c9088);
  c.paste(lock, (w - lock.w()) * .5f, (h - lock.h()) * .5f);
  return c;
}

V2 pencilLine(cairo_t* c, int w, int h, uint32_t colour, uint32_t seed, float drawn) {
  constexpr int turns = 3, steps = 70;
  V2 tip;
  for (int turn = 0; turn < turns; ++turn) {
    for (int i = 0; i <= steps && turn * steps + i <= drawn * turns * steps; ++i) {
      float angle = i * .1f + turn * .7f, wobble = 1 - .05f * turn + .05f * noise({angle * 1.3f, float(turn), 0}, seed);
      tip = {w * .5f + std::cos(angle) * (w * .5f - 5) * wobble, h * .5f + std::sin(angle) * (h * .5f - 5) * wobble};
      cairo_line_to(c, tip.x, tip.y);
    }
    setColour(c, colour, .85), cairo_set_line_width(c, 3.2 - turn * .7), cairo_stroke(c);
  }
  return tip;
}

Canvas pencil(int w, int h, uint32_t colour, uint32_t seed) {
  Canvas c(w, h);
  pencilLine(c, w, h, colour, seed);
  return c;
}

Canvas pointer(int w, int h, uint32_t colour) {
  Canvas shape(w * 2, h * 2);
  float margin = 8, wide = w * 2.f, high = h * 2.f, stem = wide * .2f, neck = high * .52f;
  for (V2 p : {V2{wide / 2 - stem, margin}, V2{wide / 2 + stem, margin}, V2{wide / 2 + stem * .8f, neck},
               V2{wide - margin, neck}, V2{wide / 2, high - margin}, V2{margin, neck}, V2{wide / 2 - stem * .8f, neck}})
    cairo_line_to(shape, p.x, p.y);
  setColour(shape, 0xffffff), cairo_fill(shape);
  return raised(shape, {lighter(colour, 1.15f), colour, 0x1c0a04, 7, 2});
}

Canvas hoop(int w, int h, uint32_t colour, int arcs) {
  Canvas c(w, h);
  const float radius = std::min(w, h) * .5f;
  for (int i = 5; i >= 0; --i)
    for (int part = 0; part < arcs; ++part) {
      cairo_new_path(c);
      const double middle = (part + .5) * 2 * kPi / arcs, half = (arcs > 2 ? 2.6 : 1.9) / arcs;
      cairo_arc(c, w * .5, h * .5, radius * .82, middle - half, middle + half);
      setColour(c, i ? colour : 0xfffbe6, i ? .16 : 1), cairo_set_line_width(c, radius * (i ? .05 + i * .05 : .045)),
          cairo_stroke(c);
    }
  return c;
}

Canvas bubble(int w, int h, bool isOnRight) {
  Canvas c(w, h);
  if (isOnRight) cairo_translate(c, w, 0), cairo_scale(c, -1, 1);
  const double foot = std::min(18., h * .125), k = 6;
  auto outline = [&](double in) {
    cutBox(c, in, in, w - 2 * in, h - foot - 2 * in, k);
    cairo_move_to(c, 36 - in * 1.2, h - foot - 9), cairo_line_to(c, 36 - in * 1.2, h - foot - in),
        cairo_line_to(c, 16 + in * .5, h - in * 2), cairo_line_to(c, 16 + in, h - foot - 9);
    cairo_close_path(c);
  };
  outline(0), setColour(c, 0x0a0c0c, .9), cairo_fill(c);
  outline(1.6), setColour(c, 0xb08a48), cairo_fill(c);
  outline(3.4), setColour(c, 0x262c2b), cairo_fill(c);
  return c;
}

Canvas redDot(int w, int h) {
  Canvas c(w, h);
  const float size = std::min(w, h);
  const V2 mid{w * .5f, h * .5f};
  cairo_arc(c, mid.x, mid.y, size * .46, 0, 2 * kPi);
  setGlow(c, mid - V2{size * .12f, size * .16f}, size * .6, {{0, 0xff9e7a}, {.5, 0xdb3d24}, {1, 0x8c1a10}});
  cairo_fill_preserve(c);
  setColour(c, 0xf5e6c4);
  cairo_set_line_width(c, size * .08);
  cairo_stroke(c);
  return c;
}

Canvas barFill(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  setFade(c, {0, 0}, {0, float(h)},
          {{0, lighter(colour, 1.5f)}, {.45, lighter(colour, 1.08f)}, {.55, colour}, {1, lighter(colour, .62f)}});
  cairo_paint(c);
  return c;
}

Canvas trough(int w, int h) {
  Canvas c(w, h);
  setFade(c, {0, 0}, {0, float(h)}, {{0, 0x050606}, {1, 0x1c2021}});
  cairo_paint(c);
  setColour(c, 0x5a594c), cairo_set_line_width(c, 1), cairo_rectangle(c, .5, .5, w - 1, h - 1), cairo_stroke(c);
  return c;
}

Canvas stamp(int w, int h, const std::string& text, uint32_t colour, float turn) {
  Canvas c(w, h);
  // The stamp's frame is as large as fits when it is turned. It is `shape` times as wide as high: a wide picture
  // decides how much, otherwise the number of lines in the text.
  float lean = radians(std::fabs(turn)), shape = w > h * 1.6f                          ? float(w) / h * 1.1f
                                                 : text.find('|') == std::string::npos ? 2.1f
                                                                                       : 1.4f;
  float high = std::min((w - 4) / (shape * std::cos(lean) + std::sin(lean)),
                        (h - 4) / (shape * std::sin(lean) + std::cos(lean))),
        wide = high * shape;
  cairo_translate(c, w * .5, h * .5), cairo_rotate(c, radians(turn));
  double line = std::max(1.6, high * .055), gap = line * 1.9;
  setColour(c, colour);
  roundBox(c, -wide / 2 + line / 2, -high / 2 + line / 2, wide - line, high - line, high * .16);
  cairo_set_line_width(c, line), cairo_stroke(c);
  roundBox(c, -wide / 2 + gap, -high / 2 + gap, wide - 2 * gap, high - 2 * gap, high * .1);
  cairo_set_line_width(c, line * .45), cairo_stroke(c);
  Ink ink{colour, colour, 0xf2e4c0, 0};
  words(c, text, float(-wide / 2 + gap * 1.7), float(-high / 2 + gap * 1.7), float(wide - gap * 3.4),
        float(high - gap * 3.4), ink);
  cairo_identity_matrix(c);
  uint32_t seed = hashText(text);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {  // the ink took unevenly
    p.a *= 1 - .55f * ramp(.62f, .80f, cloud({x * .16f, y * .16f, 0}, seed, 3));
  });
  return c;
}

Canvas ribbon(int w, int h, const std::string& text, uint32_t colour) {
  Canvas c(w, h);
  double notch = h * .32;
  auto outline = [&](double in) {
    cairo_move_to(c, in, in), cairo_line_to(c, w - in * 1.6, in), cairo_line_to(c, w - notch - in * .4, h * .5);
    cairo_line_to(c, w - in * 1.6, h - in), cairo_line_to(c, in, h - in), cairo_close_path(c);
  };
  outline(.8), setColour(c, 0x120c08), cairo_fill(c);
  outline(2), setFade(c, {0, 0}, {0, float(h)}, {{0, lighter(colour, 1.4f)}, {.5, colour}, {1, lighter(colour, .68f)}}),
      cairo_fill(c);
  outline(h * .13 + 1), setColour(c, 0xf0d890, .75), cairo_set_line_width(c, 1), cairo_stroke(c);
  const float margin = std::max(0.f, (h - 25) * .3f);  // the smallest ribbons have no room to spare
  words(c, text, 2 + margin, 1 + margin * .7f, float(w - notch - 3 - 2 * margin), h - 2 - margin * 1.4f,
        *inkByName("plain"), Face::Title, .5f, h * .86f);
  return c;
}

Canvas bang(int w, int h, const std::string& text, uint32_t colour) {
  Canvas c(w, h);
  auto flash = [&](double grow) {
    const int points = 14;
    for (int i = 0; i < 2 * points; ++i) {
      double angle = kPi * i / points + .1, reach = (i % 2 ? .70 : (i % 4 ? .86 : .98)) * grow;
      cairo_line_to(c, w * .5 * (1 + reach * std::cos(angle)), h * .5 * (1 + reach * std::sin(angle)));
    }
    cairo_close_path(c);
  };
  cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
  flash(1), setColour(c, 0x1c0a06), cairo_fill(c);
  flash(.93), setGlow(c, {w * .5f, h * .5f}, w * .55, {{0, lighter(colour, 1.9f)}, {1, colour}}), cairo_fill(c);
  flash(.80), setColour(c, 0xffd070, .9), cairo_set_line_width(c, 1.5), cairo_stroke(c);
  words(c, text, w * .14f, h * .2f, w * .72f, h * .6f, *inkByName("brass"));
  return c;
}

Canvas corner(int w, int h, const std::string& text, uint32_t colour, float align) {
  Canvas c(w, h);
  float side = align > .5f ? -1.f : 1.f;  // the band is drawn for the left corner, and mirrored for the right one
  if (side < 0) cairo_translate(c, w, 0), cairo_scale(c, -1, 1);
  auto band = [&](double in) {
    double cut = .42;
    cairo_move_to(c, w * cut + in, 0), cairo_line_to(c, w - in * 2.4, 0), cairo_line_to(c, 0, h - in * 2.4),
        cairo_line_to(c, 0, h * cut + in);
    cairo_close_path(c);
  };
  band(0), setColour(c, 0x120c08), cairo_fill(c);
  band(1.2),
      setFade(c, {0, 0}, {w * .7f, h * .7f},
              {{.2, lighter(colour, .8f)}, {.6, lighter(colour, 1.3f)}, {1, lighter(colour, .8f)}}),
      cairo_fill(c);
  cairo_identity_matrix(c);
  float x = w * .355f, y = h * .355f, length = std::hypot(float(w), float(h)) * .62f,
        high = std::hypot(float(w), float(h)) * .17f;
  cairo_translate(c, side > 0 ? x : w - x, y), cairo_rotate(c, -side * std::atan2(float(h), float(w)));
  words(c, text, -length / 2, -high / 2, length, high, *inkByName("plain"));
  return c;
}
