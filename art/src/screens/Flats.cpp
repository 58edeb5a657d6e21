/*
 * Draws the flat parts of the screens with cairo: panels, strips, cloth and paper, glows, arrows,
 * stamps and banners. Each function starts a Canvas of its own and returns it, so the calls don't
 * depend on each other, though felt() borrows its rim from panel() and pencil() its line from
 * pencilLine(). Most shapes are paths that are filled several times, from the dark outline inwards
 * or from the broad faint glow to the thin bright line, so the order of the calls decides what is
 * seen. Where cloth or paper needs texture, eachPixel() changes the pixels afterwards, with noise
 * from a seed.
 */
#include "screens/Flats.h"

#include "drawing/Brush.h"
#include "drawing/Emblem.h"

namespace {
uint32_t lighter(uint32_t hex, float times) {  // less than 1 darkens
  // Works on each channel by itself and stops at 255, so a strong factor also shifts the hue:
  // 0xd4ae60 times 1.25 gives 0xffd978, where red would have gone to 265.
  auto part = [&](int shift) { return uint32_t(std::clamp((hex >> shift & 255) * times, 0.f, 255.f)) << shift; };
  return part(16) | part(8) | part(0);
}
constexpr uint32_t kDeep = 0x0a0c0c, kSun = 0xfff0c8;

void fadeDown(Canvas& c, std::initializer_list<Stop> stops) { setFade(c, {0, 0}, {0, float(c.h())}, stops); }
}  // namespace

// A light panel is a plate, which lies on the ground and catches the light; a dark one is a well, which is sunk into
// the ground. If there is an `edge`, a line of that colour runs around the panel.
Canvas panel(int w, int h, uint32_t colour, std::optional<uint32_t> edge, double alpha) {
  Canvas c(w, h);
  const double corner = std::min(7., h * .2);
  const bool isPlate = luma(rgb(colour)) > luma(rgb(0x22272a));
  const auto tone = [&](float plate, float well) { return lighter(colour, isPlate ? plate : well); };
  cutBox(c, .5, .5, w - 1, h - 1, corner);
  // The bright upper part ends 26 pixels down, or halfway if the panel is low: at .13 for a height
  // of 200, at .5 for 40.
  fadeDown(c, {{0, tone(1.4f, .55f), alpha},
               {std::min(.5f, 26.f / h), tone(1.13f, .9f), alpha},
               {1, tone(.95f, 1.15f), alpha}});
  cairo_fill_preserve(c);
  // With the outline as clip, only the inner half of the strokes below shows. The path is
  // preserved because they follow it again.
  cairo_clip_preserve(c);
  // The strokes are 3, 7, 11, 15 and 19 wide and lie on top of each other, so the shade is darkest
  // at the rim and ends 9.5 pixels inside.
  for (int i = 0; i < 5 && !isPlate; ++i)  // the shade of a well's rim
    setColour(c, 0, .05 * alpha), cairo_set_line_width(c, 4 * i + 3), cairo_stroke_preserve(c);
  stroke(c, isPlate ? 2.6 : 2, kDeep, isPlate ? .8 : .55);
  if (edge) {
    cutBox(c, 2.5, 2.5, w - 5, h - 5, corner - 1);
    fadeDown(c,
             {{0, lighter(*edge, 1.25f), .95}, {std::min(.4f, 12.f / h), *edge, .75}, {1, lighter(*edge, .7f), .75}});
    cairo_set_line_width(c, 1.4), cairo_stroke(c);
  } else {  // the light falls on a plate's upper edge, and on a well's lower one
    const double y = isPlate ? 2.2 : h - 1.2;
    setFade(c, {0, 0}, {float(w), 0}, {{0, kSun, .1}, {.3, kSun, isPlate ? .34 : .2}, {1, kSun, .08}});
    cairo_move_to(c, corner + 1, y), cairo_line_to(c, w - corner - 1, y), cairo_set_line_width(c, 1.3), cairo_stroke(c);
  }
  return c;
}

Canvas cushion(int w, int h, uint32_t colour, double alpha) {
  Canvas c(w, h);
  // The box is inset by as much as its softness, which leaves the blur room to run out before the
  // picture's edge. A cushion of 200 by 40 gets an inset of 10 and a blur of 5; the inset never
  // exceeds 18.
  const int soft = std::min({w, h, 72}) / 4;
  roundBox(c, soft, soft, w - 2 * soft, h - 2 * soft, soft * .8), fill(c, colour, alpha);
  c.blur(soft / 2);
  return c;
}

Canvas counter(int w, int h) {
  Canvas c(w, h);
  const double rim = h * .16, high = h - 2 * rim;
  cutBox(c, 4, rim, w - 8, high, high * .28);
  // The fade runs over the whole picture, but the box reaches only from 16% to 84% of it, so
  // neither end colour is quite reached.
  fadeDown(c, {{.1, kDeep, .9}, {.9, 0x262c2a, .86}});
  cairo_fill_preserve(c);
  setColour(c, kDeep, .8), cairo_set_line_width(c, 3.5), cairo_stroke_preserve(c);
  fadeDown(c, {{.1, 0x8c8466, .9}, {.9, 0x5c5a4a, .9}});
  cairo_set_line_width(c, 1.3), cairo_stroke(c);
  return c;
}

Canvas ground(int w, int h, uint32_t colour) {
  constexpr float kTop = 50, kSide = 90;  // how deep the shade lies
  Canvas c(w, h);
  setColour(c, colour), cairo_paint(c);
  setFade(c, {0, 0}, {0, kTop}, {{0, 0, .55}, {.25, 0, .12}, {1, kSun, .07}});
  cairo_rectangle(c, 0, 0, w, kTop), cairo_fill(c);
  // Starts with the colour and alpha on which the fade above ends, so that no seam shows at kTop.
  setFade(c, {0, kTop}, {0, float(h)}, {{0, kSun, .07}, {.5, 0, .02}, {1, 0, .22}});
  cairo_rectangle(c, 0, kTop, w, h - kTop), cairo_fill(c);
  for (bool isRight : {false, true}) {
    const float from = isRight ? w : 0, to = isRight ? w - kSide : kSide;
    setFade(c, {from, 0}, {to, 0}, {{0, 0, .5}, {.3, 0, .2}, {1, 0, 0}});
    cairo_rectangle(c, std::min(from, to), 0, kSide, h), cairo_fill(c);
  }
  return c;
}

Canvas strip(int w, int h, uint32_t colour, double alpha, float align) {
  Canvas c(w, h);
  // An align below .3 keeps the left end solid and one above .7 the right end, so the strip
  // doesn't fade where it begins. The brass lines follow suit.
  const double left = align < .3f ? alpha : 0, right = align > .7f ? alpha : 0;
  setFade(c, {0, 0}, {float(w), 0}, {{0, colour, left}, {.2, colour, alpha}, {.8, colour, alpha}, {1, colour, right}});
  cairo_paint(c);
  setFade(c, {0, 0}, {float(w), 0}, {{0, tone::brass, left}, {.5, tone::brass, .9}, {1, tone::brass, right}});
  cairo_rectangle(c, 0, 0, w, 1.5), cairo_rectangle(c, 0, h - 1.5, w, 1.5);
  cairo_fill(c);
  return c;
}

Canvas cloth(int w, int h, uint32_t colour, uint32_t seed) {
  Canvas c(w, h);
  setColour(c, colour), cairo_paint(c);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    float stain = cloud({x * .012f, y * .012f, 0}, seed, 4) - .5f;
    // Two sets of slanting threads, every third pixel one way and every fourth the other. They are
    // added after the light, so they stand out just as much in the dark border.
    float weave = ((x + y) % 3 == 0 ? .012f : 0) + ((x - y + 3000) % 4 == 0 ? .008f : 0);
    float edge = std::min({x, y, w - 1 - x, h - 1 - y}) / 26.f;
    float light = (1 + .30f * stain + .12f * (.5f - float(y) / h)) * (.72f + .28f * clamp01(edge));
    p.r = p.r * light + weave, p.g = p.g * light + weave, p.b = p.b * light + weave;
  });
  c.grain(.018f, seed);
  return c;
}

Canvas felt(int w, int h, uint32_t colour, uint32_t edge, uint32_t seed) {
  // An alpha of 0 takes the filling and the shade out of the panel and leaves its dark outline and
  // the coloured line. It is pasted last, so that the fibres don't roughen it.
  Canvas c(w, h), rim = panel(w, h, 0, edge, 0);
  cutBox(c, .5, .5, w - 1, h - 1, 7), fill(c, colour);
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
  setColour(c, 0xd8c79c), cairo_paint(c);
  // On the crease the light drops by about .12, and two pixels before it rises by about .03.
  const auto folded = [](float off) {  // one side of a fold catches the light, the other lies in its shade
    return .05f * std::exp(-.4f * (off + 2) * (off + 2)) - .13f * std::exp(-.5f * off * off);
  };
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float worn = cloud({x * .012f, y * .012f, 0}, seed, 3),
                pulp = .6f * noise({x * .7f, y * .7f, 0}, seed + 3) + .4f * noise({x * .2f, y * .2f, 1}, seed + 4);
    // How far the pixel lies inside the torn edge.
    const float inside = std::min({x, y, w - 1 - x, h - 1 - y}) - 5 * noise({x * .06f, y * .06f, 2}, seed + 7) - 1.5f;
    const float folds = folded(x - w / 3.f) + folded(x - w * 2 / 3.f) + folded(y - h * .5f);
    // The outer 26 pixels darken. The ageing reaches 60 pixels in and takes blue fully, green by
    // half and red not at all, which yellows the paper.
    const float light = (.9f + .1f * worn + .05f * pulp + folds) * (.74f + .26f * ramp(0, 26, inside)),
                aged = .09f * ramp(60, 0, inside) + .05f * worn;
    // The alpha goes from 0 to 1 within one pixel, which smooths the torn edge.
    p = {p.r * light, p.g * light * (1 - aged * .5f), p.b * light * (1 - aged), clamp01(inside)};
  });
  return c;
}

Canvas shade(int w, int h, uint32_t colour, double alpha, float from) {
  Canvas c(w, h);
  // `from` counts in full turns and tells where the colour is solid: 0 is the left edge, .25 the
  // upper one.
  const float turn = from * 2 * kPi;
  const V2 middle{w * .5f, h * .5f}, way{std::cos(turn) * w * .5f, std::sin(turn) * h * .5f};
  setFade(c, middle - way, middle + way, {{0, colour, alpha}, {1, colour, 0}});
  cairo_paint(c);
  return c;
}

Canvas rays(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  const Rgb dyed = rgb(colour);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {
    const float u = (x + .5f - w * .5f) / (w * .5f), v = (y + .5f - h * .5f) / (h * .5f),
                away = std::sqrt(u * u + v * v), turn = std::atan2(v, u);
    // There are 15 beams, made uneven by the inner sine. Both factors of `turn` must be whole
    // numbers, or a seam would show on the left, where atan2 jumps from pi to -pi.
    const float beams = .5f + .5f * std::sin(turn * 15 + 1.2f * std::sin(turn * 4)),
                soft = std::pow(clamp01(1 - away), 1.5f);
    float light = soft * (.42f + .58f * beams * ramp(.05f, .4f, away)) + std::pow(clamp01(1 - away * 1.6f), 2.2f) * .5f;
    // Stirs the light a little from pixel to pixel, but not where it is nearly gone, so that the
    // corners stay clear.
    light += (lattice(x, y, 0, 5) - .5f) * .01f * (light > .01f);
    p = Canvas::Px::of(dyed, clamp01(light * .75f));
  });
  return c;
}

Canvas glow(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  // In a unit square the round glow becomes an ellipse that just fills the picture.
  cairo_scale(c, w, h);
  setGlow(c, {.5f, .5f}, .5, {{0, lighter(colour, 1.7f), .9}, {.35, colour, .6}, {1, colour, 0}});
  cairo_paint(c);
  return c;
}

Canvas halo(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  const float margin = std::min(w, h) * .09f + 2;  // the line of light lies so far inside the picture's edges
  cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
  // From broad and faint to thin and almost white. In a picture of 100 by 100 the margin is 11 and
  // the broadest stroke 19.6, so it reaches 9.8 outwards and still fits.
  for (int i = 8; i >= 0; --i) {
    cutBox(c, margin, margin, w - 2 * margin, h - 2 * margin, 8);
    stroke(c, i ? 2 + i * margin * .2 : 1.8, i ? colour : 0xfffbe6, i ? .13 : 1);
  }
  return c;
}

Canvas sweep(int w, int h) {
  Canvas c(w, h);
  const float lean = w * .45f, run = w * .55f, high = float(h);
  trace(c, {{lean, 0}, {float(w), 0}, {run, high}, {0, high}}), cairo_clip(c);
  // A way across the band, at right angles to its edges.
  const V2 across = V2{high, lean} * (run * h / (high * h + lean * lean));
  // In a picture of 100 by 100 the band is 55 wide measured level, but `across` is about (46, 21),
  // a length of 50, which is its true width.
  setFade(c, {lean, 0}, V2{lean, 0} + across, {{0, 0xffffff, 0}, {.5, 0xfff8e0, .75}, {1, 0xffffff, 0}});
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
  // Below a height of 6 the line fills the picture; from 12 on there is room for a diamond in its
  // middle.
  const double thick = h < 6 ? h : 2;
  cairo_rectangle(c, 0, (h - thick) / 2, w, thick), cairo_fill(c);
  const float middle = w * .5f, half = h * 1.4f;
  if (h >= 12)
    trace(c, {{middle, 2}, {middle + half, h * .5f}, {middle, h - 2.f}, {middle - half, h * .5f}}), cairo_fill(c);
  return c;
}

Canvas underline(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  cairo_rectangle(c, 0, h - 3, w, 2), fill(c, colour);
  return c;
}

Canvas chevron(int w, int h, uint32_t colour) {
  // Laid out at double size, so margin and thickness count in doubled pixels. The tip is on the
  // left, halfway between `margin` and `low`.
  Canvas shape(w * 2, h * 2);
  const float margin = 7, right = w * 2 - margin, low = h * 2 - margin, thick = w * .9f;
  const std::vector<V2> head{{right, margin},
                             {right - thick, margin},
                             {margin, low / 2 + margin / 2},
                             {right - thick, low},
                             {right, low},
                             {margin + thick, low / 2 + margin / 2}};
  trace(shape, head), fill(shape, 0xffffff);
  return raised(shape, {colour, colour, 0x080806, 5});
}

Canvas route(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  const V2 from{w * .17f, h * .05f}, to{w * .83f, h * .93f},
      way = (to - from) * (1 / std::hypot(to.x - from.x, to.y - from.y)), side{-way.y, way.x};
  // `along` is a share of the height and `aside` a share of the width, both measured along the
  // slanting arrow.
  const auto at = [&](float along, float aside) {
    const V2 p = from + way * (along * h) + side * (aside * w);
    cairo_line_to(c, p.x, p.y);
  };
  const auto arrow = [&](float grow) {  // dashes that widen towards the point
    // `grow` is in pixels and is turned into these shares. The first pass with 3 makes the dark
    // border around the second with 0.
    const float more = grow / h, half = .07f + grow / w;
    for (int i = 0; i < 4; ++i) {
      const float start = .035f + i * .155f - more, end = .035f + i * .155f + .11f + more,
                  wide = half * (.8f + i * .1f);
      cairo_new_sub_path(c), at(start, -wide), at(end, -wide), at(end, wide), at(start, wide), cairo_close_path(c);
    }
    cairo_new_sub_path(c), at(.655f - more, -half * 2.6f), at(.92f + more, 0), at(.655f - more, half * 2.6f);
    cairo_close_path(c);
  };
  arrow(3), fill(c, 0x1a0c06, .8);
  arrow(0), setFade(c, from, to, {{0, lighter(colour, .8f)}, {1, lighter(colour, 1.25f)}}), cairo_fill(c);
  return c;
}

Canvas place(int w, int h, bool open) {
  Canvas c(w, h);
  const auto pad = [&](float in) {  // the ground beneath the tank that will stand on it
    const V2 middle{w * .54f, h * .42f}, ahead = V2{.32f * w, -.192f * h} * (1 - 2.4f * in / w),
                                         aside = V2{.1f * w, .192f * h} * (1 - 2.4f * in / h);
    trace(c, {middle + ahead + aside, middle + ahead - aside, middle - ahead - aside, middle - ahead + aside});
  };
  pad(3), fadeDown(c, {{0, open ? 0x3c4430u : 0x1c2020u, .75}, {1, open ? 0x5a6238u : 0x2a2f2f, .85}}), cairo_fill(c);
  pad(3), stroke(c, 4, kDeep, .9);
  const double dash[] = {16, 7};
  // A count of 0 switches the dashes off, so an open place gets an unbroken line.
  cairo_set_dash(c, dash, open ? 0 : 2, 0);
  pad(5), stroke(c, 2.4, open ? 0xe8c060 : 0x8c9088, open ? 1 : .6);
  if (open) return c;
  const Canvas lock = emblem(h / 2, h / 2, "lock", 0x8c9088);
  c.paste(lock, (w - lock.w()) * .5f, (h - lock.h()) * .5f);
  return c;
}

V2 pencilLine(cairo_t* c, int w, int h, uint32_t colour, uint32_t seed, float drawn) {
  constexpr int kTurns = 3, kSteps = 70;
  V2 tip;
  for (int turn = 0; turn < kTurns; ++turn) {
    // `drawn` is the share of the whole line: .5 allows 105 of 210 steps, which is the first turn
    // and half of the second. The caller gets back the point where the line stops.
    for (int i = 0; i <= kSteps && turn * kSteps + i <= drawn * kTurns * kSteps; ++i) {
      // A turn covers 7 radians, .72 more than a circle, and the next one starts at .7, so it goes
      // on about where the last one stopped.
      const float angle = i * .1f + turn * .7f,
                  wobble = 1 - .05f * turn + .05f * noise({angle * 1.3f, float(turn), 0}, seed);
      tip = {w * .5f + std::cos(angle) * (w * .5f - 5) * wobble, h * .5f + std::sin(angle) * (h * .5f - 5) * wobble};
      cairo_line_to(c, tip.x, tip.y);
    }
    stroke(c, 3.2 - turn * .7, colour, .85);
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
  const float margin = 8, wide = w * 2.f, high = h * 2.f, stem = wide * .2f, neck = high * .52f;
  const std::vector<V2> arrow{{wide / 2 - stem, margin},    {wide / 2 + stem, margin}, {wide / 2 + stem * .8f, neck},
                              {wide - margin, neck},        {wide / 2, high - margin}, {margin, neck},
                              {wide / 2 - stem * .8f, neck}};
  trace(shape, arrow), fill(shape, 0xffffff);
  return raised(shape, {lighter(colour, 1.15f), colour, 0x1c0a04, 7, 2});
}

Canvas hoop(int w, int h, uint32_t colour, int arcs) {
  Canvas c(w, h);
  const float radius = std::min(w, h) * .5f;
  for (int i = 5; i >= 0; --i)
    for (int part = 0; part < arcs; ++part) {
      // Three arcs cover 99 of their 120 degrees each, which leaves gaps of 21. Arcs are stroked
      // one by one, as cairo_arc would otherwise tie each to the one before with a straight line.
      const double middle = (part + .5) * 2 * kPi / arcs, half = (arcs > 2 ? 2.6 : 1.9) / arcs;
      cairo_arc(c, w * .5, h * .5, radius * .82, middle - half, middle + half);
      stroke(c, radius * (i ? .05 + i * .05 : .045), i ? colour : 0xfffbe6, i ? .16 : 1);
    }
  return c;
}

Canvas bubble(int w, int h, bool isOnRight) {
  Canvas c(w, h);
  // The tail is laid out on the left; for the right side the whole drawing is mirrored.
  if (isOnRight) cairo_translate(c, w, 0), cairo_scale(c, -1, 1);
  const float foot = std::min(18.f, h * .125f), low = h - foot;
  const auto outline = [&](float in) {
    cutBox(c, in, in, w - 2 * in, low - 2 * in, 6);
    // The tail starts 9 pixels up inside the box, so that no gap opens between them.
    trace(c, {{36 - in * 1.2f, low - 9}, {36 - in * 1.2f, low - in}, {16 + in * .5f, h - in * 2}, {16 + in, low - 9}});
  };
  outline(0), fill(c, kDeep, .9);
  outline(1.6f), fill(c, 0xb08a48);
  outline(3.4f), fill(c, 0x262c2b);
  return c;
}

Canvas redDot(int w, int h) {
  Canvas c(w, h);
  const float size = std::min(w, h);
  const V2 mid{w * .5f, h * .5f};
  cairo_arc(c, mid.x, mid.y, size * .46, 0, 2 * kPi);
  // The glow's middle is moved up and to the left, which makes the dot look round. With half its
  // border the dot's radius is .5 of the size, so it just fits.
  setGlow(c, mid - V2{size * .12f, size * .16f}, size * .6, {{0, 0xff9e7a}, {.5, 0xdb3d24}, {1, 0x8c1a10}});
  cairo_fill_preserve(c);
  stroke(c, size * .08, 0xf5e6c4);
  return c;
}

Canvas barFill(int w, int h, uint32_t colour) {
  Canvas c(w, h);
  fadeDown(c, {{0, lighter(colour, 1.5f)}, {.45, lighter(colour, 1.08f)}, {.55, colour}, {1, lighter(colour, .62f)}});
  cairo_paint(c);
  return c;
}

Canvas trough(int w, int h) {
  Canvas c(w, h);
  fadeDown(c, {{0, 0x050606}, {1, 0x1c2021}}), cairo_paint(c);
  // The half pixel puts the line of width 1 squarely on the outermost pixels.
  cairo_rectangle(c, .5, .5, w - 1, h - 1), stroke(c, 1, 0x5a594c);
  return c;
}

Canvas stamp(int w, int h, const std::string& text, uint32_t colour, float turn) {
  Canvas c(w, h);
  // The stamp's frame is as large as fits when it is turned. It is `shape` times as wide as high: a wide picture
  // decides how much, otherwise the number of lines in the text.
  const float lean = radians(std::fabs(turn)), lines = text.find('|') == std::string::npos ? 2.1f : 1.4f,
              shape = w > h * 1.6f ? float(w) / h * 1.1f : lines;
  // A turned frame is high * (shape * cos + sin) wide and high * (shape * sin + cos) high. For 200
  // by 100 and 12 degrees the shape is 2.2; the width would allow 83 and the height 67, so the
  // frame becomes 147 by 67.
  const float high = std::min((w - 4) / (shape * std::cos(lean) + std::sin(lean)),
                              (h - 4) / (shape * std::sin(lean) + std::cos(lean))),
              wide = high * shape;
  cairo_translate(c, w * .5, h * .5), cairo_rotate(c, radians(turn));
  const double line = std::max(1.6, high * .055), gap = line * 1.9;
  const auto frame = [&](double in, double corner, double width) {
    roundBox(c, -wide / 2 + in, -high / 2 + in, wide - 2 * in, high - 2 * in, corner), stroke(c, width, colour);
  };
  frame(line / 2, high * .16, line), frame(gap, high * .1, line * .45);
  Ink ink{colour, colour, 0xf2e4c0, 0};
  words(c, text, float(-wide / 2 + gap * 1.7), float(-high / 2 + gap * 1.7), float(wide - gap * 3.4),
        float(high - gap * 3.4), ink);
  cairo_identity_matrix(c);
  // The wear depends on the text, so the same words look the same each time.
  uint32_t seed = hashText(text);
  c.eachPixel([&](int x, int y, Canvas::Px& p) {  // the ink took unevenly
    p.a *= 1 - .55f * ramp(.62f, .80f, cloud({x * .16f, y * .16f, 0}, seed, 3));
  });
  return c;
}

Canvas ribbon(int w, int h, const std::string& text, uint32_t colour) {
  Canvas c(w, h);
  const float notch = h * .32f;
  const auto outline = [&](float in) {
    const float right = w - in * 1.6f;
    trace(c, {{in, in}, {right, in}, {w - notch - in * .4f, h * .5f}, {right, h - in}, {in, h - in}});
  };
  outline(.8f), fill(c, 0x120c08);
  outline(2), fadeDown(c, {{0, lighter(colour, 1.4f)}, {.5, colour}, {1, lighter(colour, .68f)}}), cairo_fill(c);
  outline(h * .13f + 1), stroke(c, 1, 0xf0d890, .75);
  // Nothing up to a height of 25, and 6 at 45. The words' box shrinks equally above and below and
  // stays in the middle.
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
      // Odd points are the notches. The 14 spikes alternate between long and short, also where the
      // outline closes.
      double angle = kPi * i / points + .1, reach = (i % 2 ? .70 : (i % 4 ? .86 : .98)) * grow;
      cairo_line_to(c, w * .5 * (1 + reach * std::cos(angle)), h * .5 * (1 + reach * std::sin(angle)));
    }
    cairo_close_path(c);
  };
  cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
  flash(1), fill(c, 0x1c0a06);
  flash(.93), setGlow(c, {w * .5f, h * .5f}, w * .55, {{0, lighter(colour, 1.9f)}, {1, colour}}), cairo_fill(c);
  flash(.80), stroke(c, 1.5, 0xffd070, .9);
  words(c, text, w * .14f, h * .2f, w * .72f, h * .6f, *inkByName("brass"));
  return c;
}

Canvas corner(int w, int h, const std::string& text, uint32_t colour) {
  Canvas c(w, h);
  const auto band = [&](float in) {
    trace(c, {{w * .42f + in, 0}, {w - in * 2.4f, 0}, {0, h - in * 2.4f}, {0, h * .42f + in}});
  };
  band(0), fill(c, 0x120c08);
  const uint32_t dark = lighter(colour, .8f);
  band(1.2f), setFade(c, {0, 0}, {w * .7f, h * .7f}, {{.2, dark}, {.6, lighter(colour, 1.3f)}, {1, dark}});
  cairo_fill(c);
  const float across = std::hypot(float(w), float(h)), slope = std::atan2(float(h), float(w));
  // The band lies between .42 and 1 of the way to the diagonal, so .71 is its middle, and half of
  // that in each direction, .355, is where the words are centred. They are then turned to run up
  // along the band.
  cairo_translate(c, w * .355f, h * .355f), cairo_rotate(c, -slope);
  words(c, text, -across * .31f, -across * .085f, across * .62f, across * .17f, *inkByName("plain"));
  return c;
}
