#include "faces/People.h"

#include "faces/Face.h"
#include "faces/Hair.h"
#include "faces/Uniform.h"

namespace {
constexpr int kFine = 2;  // people are drawn so many times larger, then scaled down
constexpr float kGrain = .022f;

// What of a person the picture shows, in the units of Person.h.
struct View {
  float middle, top, width;
};

// Clothes are cut for men: this narrows neck and waist, drops the shoulders and rounds the chest.
V2 womanly(V2 q) {
  auto around = [&](float y, float reach) { return 1 - ramp(0, reach, std::abs(q.y - y)); };
  const float neck = around(90, 170) * (1 - ramp(60, 170, std::abs(q.x)));
  const float chest = around(340, 130) * ramp(-60, 90, q.x) * (1 - ramp(165, 200, q.x));
  return {q.x * (1 - .13f * neck - .17f * around(550, 230)) + 20 * chest,
          q.y + 12 * ramp(70, 200, std::abs(q.x)) * around(190, 200)};
}

void drawPerson(const Pen& pen, const Person& p) {
  const float build = p.woman()                        ? .85f
                      : p.head == Person::Head::Heavy  ? 1.05f
                      : p.head == Person::Head::Square ? 1
                                                       : .93f;
  const Pen body = pen.at({-2, -8}, {build, 1}).warped([&](V2 q) { return p.woman() ? womanly(q) : q; });
  const Pen head = pen.at({-10, 80}, {1, 1}, p.tilt).at({10, -80}).warped([&](V2 q) {
    const float jaw = mix(1, p.jaw, ramp(20, 90, q.y));
    const float nose = (p.noseLength - 1) * 46 * ramp(0, 46, q.y) * (1 - ramp(56, 115, q.y));
    return V2{(20 + (q.x - 20) * jaw) * p.width, q.y > 0 ? q.y * p.length + nose : q.y};
  });
  auto hairAndHat = [&] {
    head.within(roomForHair(p), [&] { drawHair(head, p); });
    drawHat(head, p);
  };
  head.within(roomForHair(p), [&] { drawHairBehind(head, p); });
  drawNeck(body, p);
  drawCoat(body, p);
  drawFace(head, p, hairAndHat);
  drawMark(head, p);
  hairAndHat();
  drawArms(body, p);
}

void stamp(Canvas& on, const Canvas& shape, V2 at, uint32_t colour, float alpha = 1) {
  setColour(on, colour, alpha);
  cairo_mask_surface(on, shape.surface(), at.x, at.y);
}

// Flat inks would look pasted before a landscape with real light. So tones flow into each other between the lines, and
// the figure is shaded like a round body: darker where it turns away from the light.
void model(Canvas& drawn, float soft, float round, float side) {
  Canvas flowing(drawn.w(), drawn.h()), mass(drawn.w(), drawn.h());
  flowing.paste(drawn, 0, 0), flowing.blur(int(soft));
  stamp(mass, drawn, {}, 0xffffff), mass.blur(int(round));
  std::vector<Canvas::Px> tones(size_t(drawn.w()) * drawn.h());
  std::vector<float> bulk(tones.size());
  flowing.eachPixel([&](int x, int y, Canvas::Px& p) { tones[size_t(y) * drawn.w() + x] = p; });
  mass.eachPixel([&](int x, int y, Canvas::Px& p) { bulk[size_t(y) * drawn.w() + x] = p.a; });
  const int step = std::max(1, int(round / 2)), w = drawn.w(), h = drawn.h();
  drawn.eachPixel([&](int x, int y, Canvas::Px& p) {
    const auto massAt = [&](int i, int j) {
      return bulk[size_t(std::clamp(j, 0, h - 1)) * w + std::clamp(i, 0, w - 1)];
    };
    const Canvas::Px& t = tones[size_t(y) * w + x];
    const float ink = ramp(.34f, .14f, luma({p.r, p.g, p.b}));  // lines stay crisp
    const float off = std::max({std::fabs(p.r - t.r), std::fabs(p.g - t.g), std::fabs(p.b - t.b)});
    const float flow = .9f * (1 - ink) * ramp(.17f, .07f, off);  // eyes, teeth and badges stay as they are
    const float facing =
        (massAt(x - step, y) - massAt(x + step, y)) * side + .7f * (massAt(x, y + step) - massAt(x, y - step));
    const float light = 1 + .42f * std::clamp(facing, -1.f, 1.f);
    p.r = clamp01(mix(p.r, t.r, flow) * light), p.g = clamp01(mix(p.g, t.g, flow) * light),
    p.b = clamp01(mix(p.b, t.b, flow) * mix(light, 1, .25f));
  });
}

Canvas cutOut(const Person& p, const Sitting& s, const View& view) {
  const int w = s.w * kFine, h = s.h * kFine;
  const float scale = w / view.width, weight = std::clamp(.85f / scale, 1.f, 1.3f), side = s.facesLeft ? -1 : 1;
  Canvas drawn(w, h);
  cairo_save(drawn);
  cairo_translate(drawn, w / 2., 0);
  cairo_scale(drawn, scale * side, scale);
  cairo_translate(drawn, -view.middle, -view.top);
  drawPerson(Pen(drawn, weight), p);
  cairo_restore(drawn);

  model(drawn, 7 * scale, 42 * scale, side);

  // The light is on the face: it fades from the chin down, and backwards.
  const auto onPaper = [&](V2 at) {
    return V2{w * .5f + (at.x - view.middle) * scale * side, (at.y - view.top) * scale};
  };
  const V2 lit = onPaper({60, 110}), dark = onPaper({-90, 600});
  setFade(drawn, lit, dark, {{0, 0x18142c, 0}, {1, 0x18142c, .4}});
  cairo_set_operator(drawn, CAIRO_OPERATOR_ATOP), cairo_paint(drawn);
  cairo_set_operator(drawn, CAIRO_OPERATOR_OVER);

  // Light of the poster's colour catches the person's edge that lies in shadow, just inside its line.
  Canvas rim(w, h);
  auto shifted = [&](Canvas& on, cairo_operator_t how, float by) {
    cairo_set_operator(on, how);
    cairo_set_source_surface(on, drawn.surface(), by * scale * side, 0);
    cairo_pattern_set_extend(cairo_get_source(on), CAIRO_EXTEND_PAD);
    cairo_paint(on);
  };
  stamp(rim, drawn, {}, blend(Tones::of(s.ground).light, kPaper, .35f));
  shifted(rim, CAIRO_OPERATOR_DEST_IN, 2.5f);
  shifted(rim, CAIRO_OPERATOR_DEST_OUT, 7.5f);
  cairo_set_operator(drawn, CAIRO_OPERATOR_ATOP);
  drawn.paste(rim, 0, 0, 1, .6f);

  Canvas inked(w, h);
  for (int i = 0; i < 12; ++i)
    stamp(inked, drawn, V2{std::cos(i * kPi / 6), std::sin(i * kPi / 6)} * (2 * weight * scale), kInk);
  inked.paste(drawn, 0, 0);
  Canvas out(s.w, s.h);
  out.paste(inked, 0, 0, 1.f / kFine);
  return out;
}

Canvas sky(const Sitting& s) {
  const Tones ground = Tones::of(s.ground);
  const float side = s.facesLeft ? -1 : 1, reach = 2.f * (s.w + s.h);
  Canvas c(s.w, s.h);
  setGlow(c, {s.w * (.5f + .25f * side), s.h * .35f}, std::max(s.w, s.h) * .85f,
          {{.1, ground.light}, {.5, ground.base}, {1, blend(ground.half, ground.shade, .6f)}});
  cairo_paint(c);
  const V2 lamp{s.w * (.5f - .75f * side), s.h * 1.25f};  // where the beams of the searchlights begin
  for (int beam = 0; beam < 5; ++beam) {
    cairo_move_to(c, lamp.x, lamp.y);
    for (float angle : {.36f + beam * .25f, .47f + beam * .25f})
      cairo_line_to(c, lamp.x + side * reach * std::cos(angle), lamp.y - reach * std::sin(angle));
  }
  setColour(c, kPaper, .11);
  cairo_fill(c);
  return c;
}

Canvas beforeGround(const Person& p, const Sitting& s, const View& view) {
  Canvas c = sky(s);
  c.paste(cutOut(p, s, view), 0, 0);
  c.grain(kGrain, s.ground);
  return c;
}
}  // namespace

Canvas portrait(const Person& person, const Sitting& s) {
  const bool tall = person.hat == Person::Hat::Peaked || person.hat == Person::Hat::Kerchief;
  Canvas c = beforeGround(person, s, tall ? View{-6, -168, 324} : View{-6, -152, 312});
  const auto rim = [&](double in, double width) {
    cairo_rectangle(c, in, in, s.w - 2 * in, s.h - 2 * in);
    cairo_set_line_width(c, width), cairo_stroke(c);
  };
  setColour(c, 0x14120e), rim(2.5, 5);
  setFade(c, {0, 0}, {float(s.w), float(s.h)}, {{0, 0xc8b080}, {.5, 0x8c7848}, {1, 0x584628}}), rim(2.2, 2);
  return c;
}

Canvas likeness(const Person& person, const Sitting& s) { return beforeGround(person, s, {-10, -180, 325}); }

Canvas figure(const Person& person, const Sitting& s, float fade, float aside) {
  const float elbow = person.arms == Person::Arms::Salute ? 100 : 0;
  Canvas c = cutOut(person, s, {-22 - elbow / 2 + aside, -172, (person.woman() ? 430 : 510) + elbow});
  c.grain(kGrain, s.ground);
  if (fade > 0) c.eachPixel([&](int, int y, Canvas::Px& p) { p.a *= ramp(0, fade, 1 - (y + 1.f) / s.h); });
  return c;
}

Canvas parade(const Person& chief, const Sitting& s) {
  Person aide = chief, driver = chief;
  aide.head = Person::Head::Oval, aide.hair = Person::Hair::Bun, aide.hat = Person::Hat::Side;
  aide.nose = Person::Nose::Fine, aide.eyes = Person::Eyes::Steady;
  driver.head = Person::Head::Young, driver.hat = Person::Hat::Helmet, driver.nose = Person::Nose::Snub;
  for (Person* p : {&aide, &driver})
    p->age = 28, p->rank = 1, p->beard = Person::Beard::None, p->hairColour = 0x5e3c26,
    p->cloth = p->hatColour = tone::green;
  Canvas c = sky(s);
  c.paste(cutOut(driver, s, {-290, -230, 860}), 0, 0);
  c.paste(cutOut(aide, s, {-95, -240, 740}), 0, 0);
  c.paste(cutOut(chief, s, {140, -220, 600}), 0, 0);
  c.grain(kGrain, s.ground);
  return c;
}
