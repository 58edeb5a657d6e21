/*
 * Draws with packed rrggbb colours through Cairo, adds closed shapes to the current path, and
 * turns a flat shape into lit metal. Trace a shape first, then call fill or stroke, which use up
 * the path. Both set a plain colour themselves, so after setFade or setGlow the path has to be
 * filled with cairo_fill instead.
 */
#include "drawing/Brush.h"

namespace {
double part(uint32_t hex, int shift) { return (hex >> shift & 255) / 255.; }

void setStops(cairo_t* c, cairo_pattern_t* g, std::initializer_list<Stop> stops) {
  for (const Stop& s : stops)
    cairo_pattern_add_color_stop_rgba(g, s.at, part(s.colour, 16), part(s.colour, 8), part(s.colour, 0), s.alpha);
  cairo_set_source(c, g);
  // The context holds its own reference to the pattern, so this gives up only the one from the
  // caller's create call.
  cairo_pattern_destroy(g);
}
}  // namespace

uint32_t blend(uint32_t a, uint32_t b, float t) {
  // Each channel is mixed by itself, so nothing carries over into its neighbour.
  auto mixed = [&](int shift) { return uint32_t(mix(float(a >> shift & 255), float(b >> shift & 255), t)) << shift; };
  return mixed(16) | mixed(8) | mixed(0);
}

void setColour(cairo_t* c, uint32_t hex, double alpha) {
  cairo_set_source_rgba(c, part(hex, 16), part(hex, 8), part(hex, 0), alpha);
}

void setFade(cairo_t* c, V2 from, V2 to, std::initializer_list<Stop> stops) {
  setStops(c, cairo_pattern_create_linear(from.x, from.y, to.x, to.y), stops);
}

void setGlow(cairo_t* c, V2 middle, double radius, std::initializer_list<Stop> stops) {
  setStops(c, cairo_pattern_create_radial(middle.x, middle.y, 0, middle.x, middle.y, radius), stops);
}

void fill(cairo_t* c, uint32_t hex, double alpha) { setColour(c, hex, alpha), cairo_fill(c); }

void stroke(cairo_t* c, double width, uint32_t hex, double alpha) {
  setColour(c, hex, alpha), cairo_set_line_width(c, width), cairo_stroke(c);
}

void trace(cairo_t* c, const std::vector<V2>& corners) {
  // Keeps Cairo from joining this shape to an earlier point, so several shapes can share one path.
  cairo_new_sub_path(c);
  for (V2 p : corners) cairo_line_to(c, p.x, p.y);
  cairo_close_path(c);
}

// Runs from the bottom right corner through bottom left and top left to top right. cairo_arc joins
// each arc to the last with a straight line, which makes the sides; r should be at most half the
// shorter side.
void roundBox(cairo_t* c, double x, double y, double w, double h, double r) {
  cairo_new_sub_path(c);
  for (int i = 0; i < 4; ++i)
    cairo_arc(c, i == 0 || i == 3 ? x + w - r : x + r, i < 2 ? y + h - r : y + r, r, i * kPi / 2, (i + 1) * kPi / 2);
  cairo_close_path(c);
}

void cutBox(cairo_t* c, double x, double y, double w, double h, double k) {
  cairo_new_sub_path(c);
  cairo_line_to(c, x + k, y), cairo_line_to(c, x + w - k, y), cairo_line_to(c, x + w, y + k);
  cairo_line_to(c, x + w, y + h - k), cairo_line_to(c, x + w - k, y + h), cairo_line_to(c, x + k, y + h);
  cairo_line_to(c, x, y + h - k), cairo_line_to(c, x, y + k);
  cairo_close_path(c);
}

Canvas raised(const Canvas& shape, const Relief& r) {
  const int W = shape.w(), H = shape.h(), w = W / 2, h = H / 2;
  Canvas metal = shape.copy(), soft = shape.copy();
  // The blurred alpha serves as a height map: it climbs from the outline inwards, and its slope
  // gives the tilt of the surface.
  soft.blur(r.soft);
  const uint32_t* slopes = soft.pixels();
  auto height = [&](int x, int y) {
    return (slopes[std::clamp(y, 0, H - 1) * W + std::clamp(x, 0, W - 1)] >> 24) / 255.f;
  };
  Rgb top = rgb(r.top), bottom = rgb(r.bottom);
  metal.eachPixel([&](int x, int y, Canvas::Px& p) {
    if (p.a <= 0) return;
    float k = r.soft * 1.6f, fall = float(y) / H;
    // y is swapped because rows run downwards while the normal's y points up; the light comes from
    // the upper left.
    V3 n = unit({(height(x - 1, y) - height(x + 1, y)) * k, (height(x, y + 1) - height(x, y - 1)) * k, 1});
    float l = std::max(0.f, dot(n, unit({-.5f, .68f, .55f})));
    // On a flat face l is about .55, so the colour is multiplied by about 1.03 at the top and .71
    // at the bottom.
    Rgb c = mix(top, bottom, fall) * (.25f + 1.15f * l * (1.24f - .5f * fall)) +
            Rgb{1, .95f, .8f} * std::pow(l, 12.f) * .35f;
    p = Canvas::Px::of(least(c, {1, 1, 1}), p.a);
  });
  Canvas out(w, h), shadow(w, h), edge(w, h);
  shadow.paste(metal, 0, 0, .5f);
  shadow.eachPixel([&](int, int, Canvas::Px& p) { p = Canvas::Px::of(r.edge, p.a); });
  // Sixteen copies on a circle of radius rim thicken the shape into its edge. This must come
  // before the shadow is blurred, or the edge would be soft too.
  for (int i = 0; i < 16; ++i) edge.paste(shadow, r.rim * std::cos(i * kPi / 8), r.rim * std::sin(i * kPi / 8));
  shadow.blur(1);
  out.paste(shadow, r.rim * .8f + .6f, r.rim * 1.2f + .8f, 1, .7f);
  out.paste(edge, 0, 0, 1, .9f);
  out.paste(metal, 0, 0, .5f);
  return out;
}
