/*
 * Reads emblem recipes into a book and turns a named one into a picture. readEmblems fills `book`
 * and must run before an emblem is asked for. emblemShape looks the name up, has compose draw the
 * shapes on a square field, rounds and sharpens their edge and scales the result; emblem then
 * makes raised metal of it. The table `kinds` leads from a shape's word to its drawing function,
 * both for the check at reading and for the picture itself. compose calls itself for emblems that
 * serve as parts.
 */
#include "drawing/Emblem.h"

#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "drawing/Brush.h"

namespace {
constexpr int kField = 512;  // the square that emblems are drawn on
constexpr float kGap = 20;   // between a shape and one that lies `over` it
constexpr int kPress = 6;    // blur before an emblem's edge is made sharp again; it rounds all corners

using Values = std::vector<std::vector<float>>;  // "256,90 40" is {256, 90}, {40}

// ---- shapes

// A line through the points from `first` on; a third number rounds its corner with that radius.
void outline(cairo_t* c, const Values& p, size_t first, bool closed) {
  size_t n = p.size() - first;
  // The index wraps round, so i + n - 1 is the corner before i, and the last corner is followed by
  // the first.
  auto at = [&](size_t i) { return V2{p[first + i % n].at(0), p[first + i % n].at(1)}; };
  std::vector<float> slope(n), bend(n);  // tangent of half the corner; how far before the corner its bend begins
  for (size_t i = 0; i < n; ++i) {
    // Points without a radius, and both ends of an open line, keep a bend of 0 and stay sharp.
    if (p[first + i].size() < 3 || (!closed && (i == 0 || i == n - 1))) continue;
    V2 a = at(i + n - 1) - at(i), b = at(i + 1) - at(i);
    float cosine = (a.x * b.x + a.y * b.y) / (length(a) * length(b));
    if (cosine < -.9999f) continue;  // straight on
    // At a right angle the cosine is 0 and the tangent of half the angle is 1, so a radius of 30
    // begins its bend 30 before the corner. A more pointed corner has a smaller tangent and needs
    // more room.
    slope[i] = std::max(1e-3f, std::tan(std::acos(std::min(1.f, cosine)) / 2));
    bend[i] = p[first + i][2] / slope[i];
  }
  std::vector<float> fit = bend;
  for (size_t i = 0; i < n; ++i) {  // two bends share the edge between them
    size_t j = (i + 1) % n;
    // An edge of 30 between bends of 20 and 40 gives k = .5, so they shrink to 10 and 20. Reading
    // `bend` and writing `fit` keeps the result independent of the order of edges.
    float k = length(at(j) - at(i)) / std::max(1e-3f, bend[i] + bend[j]);
    if (k < 1) fit[i] = std::min(fit[i], bend[i] * k), fit[j] = std::min(fit[j], bend[j] * k);
  }
  for (size_t i = 0; i < n; ++i) {
    V2 m = at(i), a = at(i + n - 1) - m, b = at(i + 1) - m;
    if (fit[i] <= 0) {
      cairo_line_to(c, m.x, m.y);
      continue;
    }
    a = a * (1 / length(a)), b = b * (1 / length(b));
    // t * slope is the radius left after fitting, and 4/3 * tan(angle / 4) the usual handle length
    // for a Bézier curve that follows a circle. At a right angle `pull` is about .45 t.
    float t = fit[i], pull = t - t * slope[i] * 4 / 3 * std::tan((kPi - 2 * std::atan(slope[i])) / 4);
    V2 from = m + a * t, c1 = m + a * pull, c2 = m + b * pull, to = m + b * t;
    cairo_line_to(c, from.x, from.y), cairo_curve_to(c, c1.x, c1.y, c2.x, c2.y, to.x, to.y);
  }
  if (closed) cairo_close_path(c);
}

void drawArc(cairo_t* c, const Values& v, float from, float to) {
  float width = v.at(2).at(0);
  // The given radius is the outer edge: 200 with a width of 40 is stroked at 180 and covers 160 to
  // 200. Cairo's 0 degrees lies on the right; taking off 90 puts it at the top.
  cairo_arc(c, v[0].at(0), v[0].at(1), v[1].at(0) - width / 2, radians(from - 90), radians(to - 90));
  cairo_set_line_width(c, width), cairo_stroke(c);
}

// Corners around a middle, given by their turn (1 is all the way round) and distance.
void drawSpikes(cairo_t* c, const std::vector<float>& middle, const std::vector<V2>& corners) {
  // Turns run clockwise from the top: .25 lies straight to the right of the middle.
  for (V2 p : corners)
    cairo_line_to(c, middle.at(0) + p.y * std::sin(p.x * 2 * kPi), middle.at(1) - p.y * std::cos(p.x * 2 * kPi));
  cairo_fill(c);
}

void plate(cairo_t* c, const Values& v) { outline(c, v, 0, true), cairo_fill(c); }

void bar(cairo_t* c, const Values& v) {
  outline(c, v, 1, false), cairo_set_line_width(c, v.at(0).at(0)), cairo_stroke(c);
}

// The width is subject to the current matrix, so a seam narrows in a part that is drawn smaller.
void seam(cairo_t* c, const Values& v) { outline(c, v, 0, false), cairo_set_line_width(c, kGap), cairo_stroke(c); }

void box(cairo_t* c, const Values& v) {
  const float x = v.at(0).at(0), y = v[0].at(1), x2 = v.at(1).at(0), y2 = v[1].at(1),
              round = v.size() > 2 ? v[2].at(0) : 0;
  plate(c, {{x, y, round}, {x2, y, round}, {x2, y2, round}, {x, y2, round}});
}

void disc(cairo_t* c, const Values& v) {
  const std::vector<float>& r = v.at(1);
  // Cairo applies the last call to a point first: the unit circle is stretched, then turned, then
  // moved, so an ellipse turns about its own middle.
  cairo_translate(c, v[0].at(0), v[0].at(1));
  if (r.size() > 2) cairo_rotate(c, radians(r[2]));
  cairo_scale(c, r.at(0), r.size() > 1 ? r[1] : r[0]);
  cairo_arc(c, 0, 0, 1, 0, 2 * kPi), cairo_fill(c);
}

void ring(cairo_t* c, const Values& v) { drawArc(c, v, 0, 360); }
void arc(cairo_t* c, const Values& v) { drawArc(c, v, v.at(3).at(0), v.at(4).at(0)); }

void star(cairo_t* c, const Values& v) {
  const float r = v.at(1).at(0), points = v.size() > 2 ? v[2].at(0) : 5, depth = v.size() > 3 ? v[3].at(0) : .44f;
  std::vector<V2> corners;
  // Tips and hollows alternate: five points give ten corners, with tips at 0, .2, .4 and hollows
  // at .1, .3, .5 of a turn.
  for (float i = 0; i < points; ++i)
    corners.push_back({i / points, r}), corners.push_back({(i + .5f) / points, r * depth});
  drawSpikes(c, v[0], corners);
}

void cog(cairo_t* c, const Values& v) {
  const float r = v.at(1).at(0), teeth = v.at(2).at(0);
  std::vector<V2> corners;
  // With 10 teeth, the first one spans -.027 to .027 of a turn at its foot and -.017 to .017 at
  // its tip.
  for (float i = 0; i < teeth; ++i)
    for (V2 p : {V2{-.27f, .8f}, V2{-.17f, 1}, V2{.17f, 1}, V2{.27f, .8f}})
      corners.push_back({(i + p.x) / teeth, r * p.y});
  drawSpikes(c, v[0], corners);
}

struct Kind {
  size_t most;                                // values that a shape of this kind may have
  void (*draw)(cairo_t* c, const Values& v);  // throws when a value is missing
};
constexpr size_t kAnyNumber = SIZE_MAX;
const std::map<std::string, Kind> kinds = {{"plate", {kAnyNumber, plate}},
                                           {"bar", {kAnyNumber, bar}},
                                           {"seam", {kAnyNumber, seam}},
                                           {"box", {3, box}},
                                           {"disc", {2, disc}},
                                           {"ring", {3, ring}},
                                           {"arc", {5, arc}},
                                           {"star", {4, star}},
                                           {"cog", {3, cog}}};

// ---- emblems
struct Shape {
  std::string kind, part;  // a part is another emblem
  bool cut = false, over = false, mirror = false;
  int spin = 1;
  std::vector<float> turn;  // degrees, and perhaps the point to turn about
  Values values;
};
struct Emblem {
  float turn = 0;
  std::vector<Shape> shapes;
};
// Kept between calls of readEmblems, so a name may occur only once in all files together.
std::map<std::string, Emblem> book;

void turnAbout(cairo_t* c, float degrees, float x = kField / 2, float y = kField / 2) {
  cairo_translate(c, x, y), cairo_rotate(c, radians(degrees)), cairo_translate(c, -x, -y);
}

Canvas compose(const Emblem& e, const cairo_matrix_t& place) {
  Canvas field(kField, kField);
  for (const Shape& s : e.shapes)
    for (int i = 0; i < s.spin * (s.mirror ? 2 : 1); ++i) {
      Canvas one(kField, kField);
      cairo_set_source_rgb(one, 1, 1, 1);
      // Points pass through these calls from the last to the first: the shape's own turn, the
      // mirror, the spin with the emblem's turn, then `place`. Another order would move the
      // shapes.
      cairo_set_matrix(one, &place);
      turnAbout(one, e.turn + 360.f * float(i % s.spin) / float(s.spin));
      // x becomes 512 - x, so 100 goes to 412. With a spin of 3, copies 3 to 5 are the mirrored
      // ones and repeat the angles of 0 to 2.
      if (i >= s.spin) cairo_translate(one, kField, 0), cairo_scale(one, -1, 1);
      if (s.turn.size() == 3)
        turnAbout(one, s.turn[0], s.turn[1], s.turn[2]);
      else if (!s.turn.empty())
        turnAbout(one, s.turn[0]);
      if (s.part.empty()) {
        kinds.at(s.kind).draw(one, s.values);
        cairo_identity_matrix(one);
      } else {
        // The part's middle lands on the first value, scaled by the second. The matrix is handed
        // down, so the part's shapes are drawn at their final size rather than as a scaled
        // picture; `one` goes back to identity, or paste would place the part twice.
        float size = s.values[1][0];
        cairo_translate(one, s.values[0][0], s.values[0][1]), cairo_scale(one, size, size),
            cairo_translate(one, -kField / 2, -kField / 2);
        if (s.values.size() > 2) turnAbout(one, s.values[2][0]);
        cairo_matrix_t there;
        cairo_get_matrix(one, &there), cairo_identity_matrix(one);
        one.paste(compose(book.at(s.part), there), 0, 0);
      }
      // DEST_OUT removes from the field what the pasted picture covers. The first 16 copies stand
      // 22.5 degrees apart at the full gap. They are shifted in pixels of the field, so this gap
      // does not shrink with a part. For a `cut` shape the operator stays on for the last paste.
      cairo_set_operator(field, CAIRO_OPERATOR_DEST_OUT);
      for (int k = 0; s.over && k < 24; ++k) {  // cuts out the shape, grown by the gap
        float a = k * kPi / 8, r = k < 16 ? kGap : kGap / 2;
        field.paste(one, r * std::cos(a), r * std::sin(a));
      }
      if (!s.cut) cairo_set_operator(field, CAIRO_OPERATOR_OVER);
      field.paste(one, 0, 0);
    }
  return field;
}

// ---- reading; whatever makes no sense throws a logic_error
std::vector<float> numbers(const std::string& word) {
  std::vector<float> out;
  std::istringstream in(word);
  for (std::string n; std::getline(in, n, ',');) {
    size_t end = 0;
    out.push_back(std::stof(n, &end));
    // stof stops at the first character that it cannot use, so "12x" would otherwise pass as 12.
    if (end != n.size()) throw std::invalid_argument(n);
  }
  return out;
}

Shape readShape(std::istream& in, const std::string& owner) {
  Shape s;
  std::string n;
  while (in >> s.kind) {
    if (s.kind == "cut")
      s.cut = true;
    else if (s.kind == "over")
      s.over = true;
    else if (s.kind == "mirror")
      s.mirror = true;
    else if (s.kind == "turn")
      in >> n, s.turn = numbers(n);
    else if (s.kind == "spin")
      in >> s.spin;
    else
      break;
  }
  if (s.kind == "seam") s.cut = true;
  if (s.kind == "part") in >> s.part;
  while (in >> n) s.values.push_back(numbers(n));
  if (s.kind == "part") {
    // A part must already be in the book and must not be its own owner, so parts cannot form a
    // loop and compose comes to an end.
    if (s.part == owner || !book.count(s.part)) throw std::invalid_argument("a part stands above its users");
    if (s.values.size() > 3 || s.values.at(0).size() != 2 || s.values.at(1).empty())
      throw std::invalid_argument("place and size");
  } else {
    if (s.values.size() > kinds.at(s.kind).most) throw std::invalid_argument("too many values");
    // A trial on a single pixel reports bad values while the row is still known. Missing ones
    // throw in at(); others leave an error in the context, such as a disc's radius of 0, whose
    // matrix cannot be inverted.
    Canvas scrap(1, 1);
    kinds.at(s.kind).draw(scrap, s.values);
    if (cairo_status(scrap)) throw std::invalid_argument("cannot be drawn");
  }
  return s;
}
}  // namespace

void readEmblems(const std::string& file) {
  std::ifstream f(file);
  if (!f) throw std::runtime_error("cannot read " + file);
  int row = 0;
  std::string name;
  for (std::string line; std::getline(f, line);) {
    ++row;
    size_t text = line.find_first_not_of(" \t\r");
    if (text == std::string::npos || line[text] == '#') continue;
    std::istringstream in(line);
    try {
      // An indented row adds a shape to the latest name; a row that starts in the first column
      // opens a new emblem. A shape before the first name throws in at().
      if (text > 0) {
        book.at(name).shapes.push_back(readShape(in, name));
        continue;
      }
      std::string word;
      in >> name;
      if (!book.try_emplace(name).second) throw std::invalid_argument("twice");
      if (in >> word && (word != "turn" || !(in >> book[name].turn))) throw std::invalid_argument(word);
    } catch (const std::logic_error&) {
      throw std::runtime_error(file + ":" + std::to_string(row) + ": cannot read: " + line);
    }
  }
}

Canvas emblemShape(int size, const std::string& name, uint32_t colour) {
  auto e = book.find(name);
  if (e == book.end()) throw std::runtime_error("no emblem " + name);
  cairo_matrix_t still;
  cairo_matrix_init_identity(&still);
  Canvas die = compose(e->second, still), out(size, size);
  die.blur(kPress);
  // Steepens the blurred edge around half alpha: .5 stays, .47 becomes .08 and .53 becomes .92. As
  // this happens before scaling, the corners' rounding keeps its proportion at every size.
  die.eachPixel([&](int, int, Canvas::Px& p) { p = Canvas::Px::of(colour, (p.a - .5f) * 14 + .5f); });
  out.paste(die, 0, 0, float(size) / kField);
  return out;
}

Canvas emblem(int w, int h, const std::string& name, uint32_t colour, float depth, float turn) {
  // For 100 by 60 the canvas is 200 by 120 and the emblem 105 wide, about 88% of the shorter side.
  Canvas shape(w * 2, h * 2), flat = emblemShape(int(std::min(w, h) * 1.76f), name, 0xffffff);
  cairo_translate(shape, w, h), cairo_rotate(shape, radians(turn));
  shape.paste(flat, -float(flat.w() / 2), -float(flat.h() / 2));
  // The last number is held at 1 or more: a shorter side of 20 at depth 1 gives .8, which int()
  // would cut to 0.
  return raised(shape, {colour, colour, 0x080806, std::max(1, int(std::min(w, h) * .04f * depth))});
}
