/*
 * Turns curves written as text into cairo paths and paints them. `points` parses a curve, rounds
 * it between its knots and applies the pen's warp; `trace` hands the result to cairo. `warped` and
 * `at` return changed copies that draw on the same cairo context, so its clip and line settings
 * are common to them.
 */
#include "drawing/Pen.h"

#include <sstream>
#include <stdexcept>

namespace {
uint32_t dimmed(uint32_t colour, V3 by) {
  auto part = [&](int shift, float k) { return uint32_t(std::min(255.f, (colour >> shift & 255) * k)) << shift; };
  return part(16, by.x) | part(8, by.y) | part(0, by.z);
}

// The floor on the length keeps a zero vector zero instead of dividing by zero; `points` needs
// this at the ends of open curves.
V2 unit(V2 v) { return v * (1 / std::max(length(v), 1e-4f)); }

struct Knot {
  V2 at;
  bool corner;
};

std::vector<Knot> knotsOf(const std::string& curve) {
  std::vector<Knot> knots;
  std::istringstream words(curve);
  for (std::string word; words >> word;) {
    size_t comma = word.find(',');
    if (comma == std::string::npos) throw std::logic_error("'" + word + "' is no point");
    knots.push_back({{std::stof(word), std::stof(word.substr(comma + 1))}, word.back() == '!'});
  }
  return knots;
}
}  // namespace

Tones Tones::ofSkin(uint32_t base) {
  return {blend(dimmed(base, {1.14f, 1.16f, 1.16f}), kPaper, .2f), base, dimmed(base, {.86f, .73f, .67f}),
          dimmed(base, {.57f, .42f, .43f})};
}

Tones Tones::of(uint32_t base) {
  return {blend(dimmed(base, {1.25f, 1.22f, 1.1f}), kPaper, .16f), base, dimmed(base, {.74f, .74f, .78f}),
          dimmed(base, {.46f, .47f, .56f})};
}

Pen Pen::warped(const Warp& warp) const {
  Pen pen = *this;
  // The new warp comes first, so a nested pen works in its own coordinates and the outermost warp
  // acts last.
  pen.warp_ = [outer = warp_, warp](V2 p) { return outer(warp(p)); };
  return pen;
}

Pen Pen::at(V2 origin, V2 scale, float degrees) const {
  const float c = std::cos(radians(degrees)), s = std::sin(radians(degrees));
  return warped([=](V2 p) {
    p = {p.x * scale.x, p.y * scale.y};
    return origin + V2{p.x * c - p.y * s, p.x * s + p.y * c};
  });
}

Pen::Curve Pen::oval(V2 middle, float rx, float ry) {
  Curve curve;
  for (int i = 0; i < 12; ++i)
    curve += std::to_string(middle.x + rx * std::cos(i * kPi / 6)) + "," +
             std::to_string(middle.y + ry * std::sin(i * kPi / 6)) + " ";
  return curve;
}

std::vector<V2> Pen::points(const Curve& curve, bool closed) const {
  constexpr int kSteps = 10;
  const std::vector<Knot> knots = knotsOf(curve);
  const int n = int(knots.size());
  if (!n) return {};
  // Closed curves wrap round; open ones repeat their end knot, whose missing side then adds
  // nothing to the tangent.
  auto knot = [&](int i) { return knots[closed ? (i + n) % n : std::clamp(i, 0, n - 1)]; };
  auto tangent = [&](int i) {
    // Without a tangent the control point falls on the knot, so between two corners the line is
    // straight.
    if (knot(i).corner) return V2{};
    return unit(unit(knot(i + 1).at - knot(i).at) + unit(knot(i).at - knot(i - 1).at));
  };
  std::vector<V2> all{warp_(knots[0].at)};
  for (int i = 0; i < (closed ? n : n - 1); ++i) {
    const V2 a = knot(i).at, d = knot(i + 1).at;
    const float reach = length(d - a) * .34f;
    const V2 b = a + tangent(i) * reach, c = d - tangent(i + 1) * reach;
    for (int step = 1; step <= kSteps; ++step) {
      const float t = float(step) / kSteps, u = 1 - t;
      all.push_back(warp_(a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t)));
    }
  }
  return all;
}

void Pen::trace(const std::vector<V2>& points, V2 shift) const {
  // Without this, a line would join the outline to whatever the path held before, such as the
  // rectangle in `solid`.
  cairo_new_sub_path(c_);
  for (V2 p : points) cairo_line_to(c_, p.x + shift.x, p.y + shift.y);
}

void Pen::fill(const Curve& outline, uint32_t colour, float alpha) const {
  trace(points(outline, true));
  setColour(c_, colour, alpha);
  cairo_fill(c_);
}

// The line is heavier on the side away from the light.
void Pen::edge(const Curve& outline) const {
  const std::vector<V2> line = points(outline, true);
  setColour(c_, kInk);
  cairo_set_line_join(c_, CAIRO_LINE_JOIN_ROUND);
  cairo_set_line_width(c_, 3.2f * weight_);
  // At weight 1 the ink reaches 1.6 to each side. Where y runs down, the shift makes that 2.2
  // below a shape and 1 above it.
  trace(line, V2{-.5f, .6f} * weight_);
  cairo_close_path(c_);
  cairo_stroke(c_);
}

void Pen::shape(const Curve& outline, uint32_t colour, const Drawing& inside) const {
  // The edge goes first, as the fill then covers its inner half.
  edge(outline);
  fill(outline, colour);
  if (inside) within(outline, inside);
}

void Pen::solid(const Curve& outline, const Tones& tones, float depth, const Drawing& inside) const {
  shape(outline, tones.base, [&] {
    const std::vector<V2> line = points(outline, true);
    auto crescent = [&](V2 shift, uint32_t colour) {
      cairo_set_fill_rule(c_, CAIRO_FILL_RULE_EVEN_ODD);
      // By the even-odd rule, this square with the moved outline paints all but the outline, and
      // the clip from `shape` leaves a crescent of that. The shape must lie within the square.
      cairo_rectangle(c_, -2000, -2000, 4000, 4000);
      trace(line, shift * depth);
      setColour(c_, colour);
      cairo_fill(c_);
      cairo_set_fill_rule(c_, CAIRO_FILL_RULE_WINDING);
    };
    crescent({-.4f, .4f}, tones.light);
    crescent({1.7f, -.55f}, tones.half);
    // Covers only part of the half tone: at depth 10 that one is moved 17 to the right, this one
    // 10.
    crescent({1, -.25f}, tones.shade);
    if (inside) inside();
  });
}

void Pen::strokes(const Curve& curves, float width, uint32_t colour) const {
  std::istringstream list(curves);
  for (Curve curve; std::getline(list, curve, ';');) {
    const std::vector<V2> spine = points(curve, false);
    const int last = int(spine.size()) - 1;
    std::vector<V2> outline(spine.size() * 2);
    for (int i = 0; i <= last; ++i) {
      const V2 along = unit(spine[std::min(i + 1, last)] - spine[std::max(i - 1, 0)]);
      // Half the width is .05 + .45 = .5 in the middle, where the stroke is as wide as `width`,
      // and .05 at the ends.
      const float t = float(i) / last, half = width * (colour == kInk ? weight_ : 1) * (.05f + 1.8f * t * (1 - t));
      outline[i] = spine[i] + V2{-along.y, along.x} * half;
      outline[2 * last + 1 - i] = spine[i] - V2{-along.y, along.x} * half;
    }
    trace(outline);
    setColour(c_, colour);
    cairo_fill(c_);
  }
}

void Pen::cord(const Curve& curve, float width, uint32_t colour) const {
  trace(points(curve, false));
  cairo_set_line_cap(c_, CAIRO_LINE_CAP_ROUND);
  setColour(c_, kInk);
  cairo_set_line_width(c_, width + 2.4f * weight_);
  // Keeps the path for the second stroke, beside which 1.2 * weight of ink stays visible on each
  // side.
  cairo_stroke_preserve(c_);
  setColour(c_, colour);
  cairo_set_line_width(c_, width);
  cairo_stroke(c_);
}

void Pen::within(const Curve& outline, const Drawing& drawing) const {
  cairo_save(c_);
  trace(points(outline, true));
  cairo_clip(c_);
  drawing();
  cairo_restore(c_);
}

void Pen::silhouette(const Drawing& drawing, V2 shift, uint32_t colour, float alpha) const {
  // The group collects the drawing apart, and only its opacity counts, as a mask for the one
  // colour. Popping it also undoes the shift.
  cairo_push_group(c_);
  cairo_translate(c_, shift.x, shift.y);
  drawing();
  cairo_pattern_t* drawn = cairo_pop_group(c_);
  setColour(c_, colour, alpha);
  cairo_mask(c_, drawn);
  cairo_pattern_destroy(drawn);
}
