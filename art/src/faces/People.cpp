/*
 * Turns a person into finished pictures: a framed portrait, an unframed likeness, a figure on a
 * transparent ground or a group of three. Each begins in cutOut, which draws the figure enlarged,
 * shades it as a round body, adds light and an outline, and scales it down. The pictures differ in
 * their View, which says what part of the person fills the canvas, and in what is laid behind and
 * over the figure. Grain comes after all figures are in place, so that it binds them to their
 * ground.
 */
#include "faces/People.h"

#include "faces/Face.h"
#include "faces/Hair.h"
#include "faces/Uniform.h"

namespace {
constexpr int kFine = 2;  // people are drawn so many times larger, then scaled down
constexpr float kGrain = .022f;

// What of a person the picture shows, in the units of Person.h.
struct View {
  // `middle` is the x at the picture's centre and `top` the y at its upper edge. The height isn't
  // given, since it follows from the shape of the sitting.
  float middle, top, width;
};

// Clothes are cut for men: this narrows neck and waist, drops the shoulders and rounds the chest.
V2 womanly(V2 p) {
  // The local `around` is 1 at height y and falls to 0 at `reach` above or below. At the waist, a
  // point (100, 550) gets the full .17 and moves to x 83, while neck, chest and shoulders leave it
  // alone.
  auto around = [&](float y, float reach) { return 1 - ramp(0, reach, std::abs(p.y - y)); };
  const float neck = around(90, 170) * (1 - ramp(60, 170, std::abs(p.x)));
  const float chest = around(340, 130) * ramp(-60, 90, p.x) * (1 - ramp(165, 200, p.x));
  return {p.x * (1 - .13f * neck - .17f * around(550, 230)) + 20 * chest,
          p.y + 12 * ramp(70, 200, std::abs(p.x)) * around(190, 200)};
}

void drawPerson(const Pen& pen, const Person& person) {
  // Only body and clothes take this width; the head has its own proportions.
  const float build = person.woman()                        ? .85f
                      : person.head == Person::Head::Heavy  ? 1.05f
                      : person.head == Person::Head::Square ? 1
                                                            : .93f;
  const Pen body = pen.at({-2, -8}, {build, 1}).warped([&](V2 p) { return person.woman() ? womanly(p) : p; });
  // The head tilts about (-10, 80), near the top of the neck, so it stays joined to the body. The
  // warp works on upright coordinates, before the tilt. Jaw and nose change only below y 0, which
  // keeps eyes and hat in place. A noseLength of 1.1 moves points between y 46 and 56 down by 4.6,
  // and the shift is gone again at y 115.
  const Pen head = pen.at({-10, 80}, {1, 1}, person.tilt).at({10, -80}).warped([&](V2 p) {
    const float jaw = mix(1, person.jaw, ramp(20, 90, p.y));
    const float nose = (person.noseLength - 1) * 46 * ramp(0, 46, p.y) * (1 - ramp(56, 115, p.y));
    return V2{(20 + (p.x - 20) * jaw) * person.width, p.y > 0 ? p.y * person.length + nose : p.y};
  });
  // Drawn twice: drawFace uses it for the shadow on the brow, and later it is painted for real.
  // The hat stays outside the clip that holds the hair.
  auto hairAndHat = [&] {
    head.within(roomForHair(person), [&] { drawHair(head, person); });
    drawHat(head, person);
  };
  // Layers run from back to front. Hair covers the sides of the glasses, and the arms come last so
  // that a raised hand lies over the head.
  head.within(roomForHair(person), [&] { drawHairBehind(head, person); });
  drawNeck(body, person);
  drawCoat(body, person);
  drawFace(head, person, hairAndHat);
  drawMark(head, person);
  hairAndHat();
  drawArms(body, person);
}

// Only the shape's alpha counts; its own colours are ignored.
void stamp(Canvas& on, const Canvas& shape, V2 at, uint32_t colour, float alpha = 1) {
  setColour(on, colour, alpha);
  cairo_mask_surface(on, shape.surface(), at.x, at.y);
}

// Flat inks would look pasted before a landscape with real light. So tones flow into each other between the lines, and
// the figure is shaded like a round body: darker where it turns away from the light.
void model(Canvas& drawn, float soft, float round, float side) {
  // Both blurred copies are read into arrays first, because shading a pixel needs its neighbours'
  // coverage as well as its own values.
  const int w = drawn.w(), h = drawn.h();
  Canvas flowing = drawn.copy(), mass(w, h);
  flowing.blur(int(soft));
  stamp(mass, drawn, {}, 0xffffff), mass.blur(int(round));
  std::vector<Canvas::Px> tones(size_t(w) * h);
  std::vector<float> bulk(tones.size());
  flowing.eachPixel([&](int x, int y, Canvas::Px& p) { tones[size_t(y) * w + x] = p; });
  mass.eachPixel([&](int x, int y, Canvas::Px& p) { bulk[size_t(y) * w + x] = p.a; });
  const int step = std::max(1, int(round / 2));
  drawn.eachPixel([&](int x, int y, Canvas::Px& p) {
    // Clamping repeats the border, so a body cut off by the picture's edge isn't shaded as if it
    // ended there.
    const auto massAt = [&](int i, int j) {
      return bulk[size_t(std::clamp(j, 0, h - 1)) * w + std::clamp(i, 0, w - 1)];
    };
    const Canvas::Px& t = tones[size_t(y) * w + x];
    // The bounds run backwards: the result is 1 for dark lines and 0 for lighter tones.
    const float ink = ramp(.34f, .14f, luma({p.r, p.g, p.b}));  // lines stay crisp
    const float off = std::max({std::fabs(p.r - t.r), std::fabs(p.g - t.g), std::fabs(p.b - t.b)});
    const float flow = .9f * (1 - ink) * ramp(.17f, .07f, off);  // eyes, teeth and badges stay as they are
    // Differences in blurred coverage show which way the surface turns. With `side` 1, .2 on the
    // left and .8 on the right give -.6, so light becomes 1 - .42 * .6 = .75. Blue takes only
    // three quarters of that change, which makes shadows cooler.
    const float facing =
        (massAt(x - step, y) - massAt(x + step, y)) * side + .7f * (massAt(x, y + step) - massAt(x, y - step));
    const float light = 1 + .42f * std::clamp(facing, -1.f, 1.f);
    p.r = clamp01(mix(p.r, t.r, flow) * light), p.g = clamp01(mix(p.g, t.g, flow) * light),
    p.b = clamp01(mix(p.b, t.b, flow) * mix(light, 1, .25f));
  });
}

// Light that catches the edge which lies in shadow, just inside its line. `near` and `far` are the distances from the
// edge between which it lies.
Canvas rimLight(const Canvas& drawn, uint32_t colour, float near, float far) {
  Canvas rim(drawn.w(), drawn.h());
  stamp(rim, drawn, {}, colour);
  // The first pass keeps what also lies in the figure shifted by `near`, the second removes what
  // lies in it shifted by `far`. The band between them remains, on one side only. Padding stops a
  // false band along the picture's border.
  for (const auto& [how, by] : {std::pair(CAIRO_OPERATOR_DEST_IN, near), {CAIRO_OPERATOR_DEST_OUT, far}}) {
    cairo_set_operator(rim, how);
    cairo_set_source_surface(rim, drawn.surface(), by, 0);
    cairo_pattern_set_extend(cairo_get_source(rim), CAIRO_EXTEND_PAD);
    cairo_paint(rim);
  }
  return rim;
}

Canvas outlined(const Canvas& drawn, float width) {
  Canvas inked(drawn.w(), drawn.h());
  // Twelve ink copies, 30 degrees apart, stick out evenly around the figure that then covers them.
  for (int i = 0; i < 12; ++i) stamp(inked, drawn, V2{std::cos(i * kPi / 6), std::sin(i * kPi / 6)} * width, kInk);
  inked.paste(drawn, 0, 0);
  return inked;
}

Canvas cutOut(const Person& person, const Sitting& sitting, const View& view) {
  const int w = sitting.w * kFine, h = sitting.h * kFine;
  // Lines gain weight when the scale is small: a sitting 104 wide with a view of 312 gives a scale
  // of .67 and a weight of 1.28.
  const float scale = w / view.width, weight = std::clamp(.85f / scale, 1.f, 1.3f), side = sitting.facesLeft ? -1 : 1;
  Canvas drawn(w, h);
  cairo_save(drawn);
  cairo_translate(drawn, w / 2., 0);
  cairo_scale(drawn, scale * side, scale);
  cairo_translate(drawn, -view.middle, -view.top);
  drawPerson(Pen(drawn, weight), person);
  cairo_restore(drawn);

  model(drawn, 7 * scale, 42 * scale, side);

  // The light is on the face: it fades from the chin down, and backwards.
  const auto onPaper = [&](V2 at) {
    return V2{w * .5f + (at.x - view.middle) * scale * side, (at.y - view.top) * scale};
  };
  // ATOP confines the fade to pixels the figure already covers.
  cairo_set_operator(drawn, CAIRO_OPERATOR_ATOP);
  setFade(drawn, onPaper({60, 110}), onPaper({-90, 600}), {{0, 0x18142c, 0}, {1, 0x18142c, .4}}), cairo_paint(drawn);
  const uint32_t light = blend(Tones::of(sitting.ground).light, kPaper, .35f);  // of the poster's colour
  drawn.paste(rimLight(drawn, light, 2.5f * scale * side, 7.5f * scale * side), 0, 0, 1, .6f);

  Canvas out(sitting.w, sitting.h);
  out.paste(outlined(drawn, 2 * weight * scale), 0, 0, 1.f / kFine);
  return out;
}

Canvas sky(const Sitting& sitting) {
  const Tones ground = Tones::of(sitting.ground);
  const float side = sitting.facesLeft ? -1 : 1, reach = 2.f * (sitting.w + sitting.h);
  Canvas c(sitting.w, sitting.h);
  setGlow(c, {sitting.w * (.5f + .25f * side), sitting.h * .35f}, std::max(sitting.w, sitting.h) * .85f,
          {{.1, ground.light}, {.5, ground.base}, {1, blend(ground.half, ground.shade, .6f)}});
  cairo_paint(c);
  // The lamp stands outside the picture, below it and behind the person's back. Each beam is .11
  // radians wide and long enough to end beyond the far corner.
  const V2 lamp{sitting.w * (.5f - .75f * side), sitting.h * 1.25f};  // where the beams of the searchlights begin
  for (int beam = 0; beam < 5; ++beam) {
    cairo_move_to(c, lamp.x, lamp.y);
    for (float angle : {.36f + beam * .25f, .47f + beam * .25f})
      cairo_line_to(c, lamp.x + side * reach * std::cos(angle), lamp.y - reach * std::sin(angle));
  }
  fill(c, kPaper, .11);
  return c;
}

Canvas beforeGround(const Person& person, const Sitting& sitting, const View& view) {
  Canvas c = sky(sitting);
  c.paste(cutOut(person, sitting, view), 0, 0);
  c.grain(kGrain, sitting.ground);
  return c;
}
}  // namespace

Canvas portrait(const Person& person, const Sitting& sitting) {
  const bool tall = person.hat == Person::Hat::Peaked || person.hat == Person::Hat::Kerchief;
  Canvas c = beforeGround(person, sitting, tall ? View{-6, -168, 324} : View{-6, -152, 312});
  const auto rim = [&](double in, double width) {
    cairo_rectangle(c, in, in, sitting.w - 2 * in, sitting.h - 2 * in);
    cairo_set_line_width(c, width), cairo_stroke(c);
  };
  // A stroke lies half on each side of its path, so the dark one covers 0 to 5 and the metal one
  // 1.2 to 3.2, leaving dark on both sides.
  setColour(c, 0x14120e), rim(2.5, 5);
  setFade(c, {0, 0}, {float(sitting.w), float(sitting.h)}, {{0, 0xc8b080}, {.5, 0x8c7848}, {1, 0x584628}}), rim(2.2, 2);
  return c;
}

Canvas likeness(const Person& person, const Sitting& sitting) {
  return beforeGround(person, sitting, {-10, -180, 325});
}

Canvas figure(const Person& person, const Sitting& sitting, float fade, float aside) {
  // A salute needs room for the elbow on one side only. Widening by 100 and moving the middle by
  // 50 keeps the other edge where it was: for a man, -22 + 255 and -72 + 305 both give 233.
  const float elbow = person.arms == Person::Arms::Salute ? 100 : 0;
  Canvas c = cutOut(person, sitting, {-22 - elbow / 2 + aside, -172, (person.woman() ? 430 : 510) + elbow});
  c.grain(kGrain, sitting.ground);
  // `fade` is the share of the height over which the bottom dissolves; the last row is fully
  // transparent.
  if (fade > 0) c.eachPixel([&](int, int y, Canvas::Px& p) { p.a *= ramp(0, fade, 1 - (y + 1.f) / sitting.h); });
  return c;
}

Canvas parade(const Person& chief, const Sitting& sitting) {
  // Both companions start as copies of the chief, so whatever isn't replaced below stays the same
  // as his.
  Person aide = chief, driver = chief;
  aide.head = Person::Head::Oval, aide.hair = Person::Hair::Bun, aide.hat = Person::Hat::Side;
  aide.nose = Person::Nose::Fine, aide.eyes = Person::Eyes::Steady;
  driver.head = Person::Head::Young, driver.hat = Person::Hat::Helmet, driver.nose = Person::Nose::Snub;
  for (Person* p : {&aide, &driver})
    p->age = 28, p->rank = 1, p->beard = Person::Beard::None, p->dye = Tones::of(0x5e3c26),
    p->cloth = p->felt = Tones::of(tone::green);
  Canvas c = sky(sitting);
  // Painted from back to front. A wider view makes a smaller figure, so the driver has 600 / 860 =
  // .7 of the chief's size.
  c.paste(cutOut(driver, sitting, {-290, -230, 860}), 0, 0);
  c.paste(cutOut(aide, sitting, {-95, -240, 740}), 0, 0);
  c.paste(cutOut(chief, sitting, {140, -220, 600}), 0, 0);
  c.grain(kGrain, sitting.ground);
  return c;
}
