/*
 * Sets text with Pango and paints it with Cairo. layoutOf() makes a layout at a given size, and
 * place() uses it twice to find the largest size that fits a box, leaving the letters' outline as
 * the current path. words() strokes and fills that path in layers, and upright() and digits() call
 * words() for their pieces. label() skips the fitting and draws at the size it is given.
 */
#include "drawing/Words.h"

#include <pango/pangocairo.h>

#include <map>
#include <stdexcept>

#include "drawing/Brush.h"

const Ink* inkByName(const std::string& name) {
  // Built on the first call and kept until the program ends, so callers may hold on to the
  // pointers they get.
  static const std::map<std::string, Ink> inks = {
      {"brass", {}},                              // titles
      {"plain", {0xffffff, 0xf3e9cf, 0x15120d}},  // what stands on buttons
      {"steel", {0xffffff, 0xaebabc, 0x12171a}},  // what is over or lost
      {"alarm", {0xffe0b0, 0xe0552f, 0x2a0c06}},  // danger and damage
      {"green", {0xeaffc4, 0x79b840, 0x101c08}},  // gains
      {"blue", {0xe2f6ff, 0x58a4d8, 0x08141e}},
      {"purple", {0xf4e2ff, 0xa86cd0, 0x180a20}},
      {"orange", {0xfff0c0, 0xf09428, 0x2a1404}},
      {"dark", {0x3a2c1a, 0x241a0e, 0xd8c898, .2f}},  // on paper
  };
  auto i = inks.find(name);
  return i == inks.end() ? nullptr : &i->second;
}

void needFonts() {
  PangoContext* c = pango_font_map_create_context(pango_cairo_font_map_get_default());
  for (std::string family : {"Bebas Neue", "Noto Sans CJK SC"}) {
    PangoFontDescription* d = pango_font_description_from_string((family + " Bold 20").c_str());
    PangoFont* f = pango_context_load_font(c, d);
    PangoFontDescription* got = f ? pango_font_describe(f) : nullptr;
    // Pango hands back a substitute for a family it doesn't have, so a loaded font proves nothing
    // until its own name is compared. The name belongs to `got`, so this comes before `got` is
    // freed.
    bool found = got && family == pango_font_description_get_family(got);
    if (got) pango_font_description_free(got);
    if (f) g_object_unref(f);
    pango_font_description_free(d);
    if (!found) throw std::runtime_error("font not installed: " + family);
  }
  g_object_unref(c);
}

namespace {
// The caller owns the layout and has to unref it. Characters the first family lacks are taken from
// the next one in the list.
PangoLayout* layoutOf(cairo_t* c, std::string text, Face face, float size, float align = 0) {
  std::replace(text.begin(), text.end(), '|', '\n');
  PangoLayout* l = pango_cairo_create_layout(c);
  PangoFontDescription* d = pango_font_description_from_string(face == Face::Title ? "Bebas Neue, Noto Sans CJK SC Bold"
                                                                                   : "Noto Sans CJK SC Bold");
  pango_font_description_set_absolute_size(d, size * PANGO_SCALE);
  pango_layout_set_font_description(l, d);
  pango_font_description_free(d);
  pango_layout_set_alignment(l, align < .3f ? PANGO_ALIGN_LEFT : align > .7f ? PANGO_ALIGN_RIGHT : PANGO_ALIGN_CENTER);
  if (text.find('\n') != std::string::npos) pango_layout_set_line_spacing(l, .78f);
  pango_layout_set_text(l, text.c_str(), -1);
  return l;
}

// Sets the canvas's path to the outline of a text, as large as fits the box; returns its top, height and font size.
struct Placed {
  float top, height, size;
};
Placed place(cairo_t* c, const std::string& text, float x, float y, float w, float h, Face face, float align,
             float maxSize) {
  PangoRectangle r;
  PangoLayout* l = layoutOf(c, text, face, 100, align);
  pango_layout_get_pixel_extents(l, &r, nullptr);
  g_object_unref(l);
  // The extents at size 100 give the scale: letters 400 wide and 80 high in a box of 300 by 50
  // allow 75 and 62.5, so 62.5 is taken. The 1 keeps blank text from dividing by 0.
  float size = std::min({100 * w / std::max(1, r.width), 100 * h / std::max(1, r.height), maxSize});
  l = layoutOf(c, text, face, size, align);
  pango_layout_get_extents(l, &r, nullptr);
  const float u = 1.f / PANGO_SCALE;
  float left = x + (w - r.width * u) * align, top = y + (h - r.height * u) / 2;
  cairo_new_path(c);
  cairo_save(c);
  cairo_translate(c, left - r.x * u, top - r.y * u);
  pango_cairo_layout_path(c, l);
  // Cairo's path isn't part of what save and restore cover, so it stays in place while the shift
  // is undone for the caller.
  cairo_restore(c);
  g_object_unref(l);
  return {top, r.height * u, size};
}
}  // namespace

void words(cairo_t* c, const std::string& text, float x, float y, float w, float h, const Ink& ink, Face face,
           float align, float maxSize) {
  // The edge and the shadow need room around the letters.
  float edge = std::clamp(std::min(h, maxSize) * .07f, 1.2f, 2.6f), pad = edge + .3f, drop = edge * .6f;
  Placed p = place(c, text, x + pad, y + pad, w - 2 * pad - drop, h - 2 * pad - drop, face, align, maxSize);
  // Cairo's stroke and fill use up the path, and it is needed for shadow, edge and letters, so a
  // copy is kept and appended anew for each.
  cairo_path_t* path = cairo_copy_path(c);
  cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
  // Half of a stroke falls inside the letters, where the fill covers it later, so twice the width
  // leaves `edge` to be seen.
  cairo_set_line_width(c, edge * 2);
  cairo_save(c);
  cairo_translate(c, drop * .6, drop);
  cairo_new_path(c);
  cairo_append_path(c, path);
  cairo_restore(c);
  setColour(c, 0x000000, ink.shadow);
  cairo_stroke_preserve(c), cairo_fill(c);
  cairo_append_path(c, path);
  setColour(c, ink.edge);
  cairo_stroke(c);
  cairo_append_path(c, path);
  setFade(c, {0, p.top}, {0, p.top + p.height}, {{.12, ink.top}, {.95, ink.bottom}});
  cairo_fill(c);
  cairo_path_destroy(path);
}

Canvas upright(int w, int h, const std::string& text, const Ink& ink) {
  Canvas c(w, h);
  // In UTF-8 the top bit is set in any byte of a character beyond ASCII. The first byte decides
  // for the whole text, so such signs and plain letters must not be mixed.
  if (text[0] & 0x80) {  // Chinese: each sign has three bytes
    const size_t signs = text.size() / 3;
    for (size_t i = 0; i < signs; ++i)
      words(c, text.substr(i * 3, 3), 0, float(i * h) / signs, float(w), float(h) / signs, ink);
    return c;
  }
  // From the top right corner, turned by a quarter, x runs down the picture and y to the left;
  // hence the box of h by w.
  cairo_translate(c, w, 0), cairo_rotate(c, kPi / 2);
  words(c, text, 0, 0, float(h), float(w), ink);
  return c;
}

Canvas headline(int w, int h, const std::string& text, const Ink& ink, float align, float maxSize) {
  const int k = 2;  // the shape is drawn at twice the size, which raised() halves again
  float edge = std::clamp(h * .045f, 1.5f, 4.f), pad = edge * 1.6f;
  Canvas shape(w * k, h * k);
  place(shape, text, pad * k, pad * k, (w - 2 * pad) * k, (h - 2 * pad) * k, Face::Title, align, maxSize * k);
  setColour(shape, 0xffffff);
  cairo_fill(shape);
  return raised(shape, {blend(ink.top, ink.bottom, .35f), ink.bottom, ink.edge, std::max(2, int(h * .05f)), edge});
}

float label(cairo_t* c, const std::string& text, float x, float baseline, float size, uint32_t colour, float align,
            bool outline) {
  PangoLayout* l = layoutOf(c, text, Face::Label, size);
  PangoRectangle r;
  // The logical extents count the spaces and margins of the font, unlike the ink extents in
  // place(), so the returned width is right for setting more text beside it.
  pango_layout_get_extents(l, nullptr, &r);
  float w = r.width / float(PANGO_SCALE), b = pango_layout_get_baseline(l) / float(PANGO_SCALE);
  cairo_save(c);
  cairo_translate(c, x - w * align, baseline - b);
  // With no current point left, Pango starts at the origin, which has just been moved to where the
  // text belongs.
  cairo_new_path(c);
  if (outline) {
    pango_cairo_layout_path(c, l);
    setColour(c, 0x0c0d0c, .85);
    cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_width(c, 2.4);
    cairo_stroke(c);
  }
  setColour(c, colour);
  pango_cairo_show_layout(c, l);
  cairo_restore(c);
  g_object_unref(l);
  return w;
}

Canvas digits(int cellWidth, int h, const std::string& glyphs, const Ink& ink) {
  Canvas c(cellWidth * int(glyphs.size()), h), scrap(1, 1);
  constexpr float kShared = 4;  // the edges of neighbours run into each other, so that numbers stand close
  // Without this limit a narrow glyph would be blown up to fill its cell. The 8 taken off the
  // height covers the room words() keeps for edge and shadow, at most 2 * 2.9 + 1.56 = 7.36, so
  // that the \"0\" isn't made smaller there.
  float size = place(scrap, "0", 0, 0, cellWidth - 2.f, h - 8.f, Face::Title, 0, 999).size;  // all of one size
  for (size_t i = 0; i < glyphs.size(); ++i) {
    const float x = float(i) * cellWidth;
    cairo_save(c);
    cairo_rectangle(c, x, 0, cellWidth, h), cairo_clip(c);
    // Takes one byte per glyph, so the glyphs have to be ASCII. The clip cuts off what the wider
    // box lets run over into the neighbours' cells.
    words(c, glyphs.substr(i, 1), x - kShared, 0, cellWidth + 2 * kShared, h, ink, Face::Title, .5f, size);
    cairo_restore(c);
  }
  return c;
}
