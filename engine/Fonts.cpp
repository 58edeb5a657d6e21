/*
 * Turns characters into small pictures, drawn by FreeType and gathered on large textures.
 * Fonts::find() makes one Font for each name, size and outline, with the faces that fonts.json
 * lists. Font::letter() draws a letter when it is first asked for, and Fonts::keep() finds it a
 * place on the current page, which the fonts share. Drawn letters are dropped when the scale
 * changes or the pages are full; shapes and advances stay, as they don't depend on the scale.
 */
#include "engine/Fonts.h"

#include <SDL.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "base/Files.h"
#include "base/Log.h"
#include "engine/Assets.h"

namespace {
constexpr int kPage = 1024;    // pixels on each side of a page of letters
constexpr int kMostPages = 8;  // together 32 MB

// Characters without a picture: line breaks and the like, and marks that only say how to show the character before
// them.
bool isUnseen(char32_t letter) {
  return letter < ' ' || (letter >= 0x200B && letter <= 0x200F) || (letter >= 0xFE00 && letter <= 0xFE0F);
}
}  // namespace

// --- One font

Font::Font(Fonts& fonts, std::vector<FT_Face> faces, float size, float outline)
    : fonts_(fonts), faces_(std::move(faces)), size_(size), outline_(outline) {
  if (faces_.empty()) return;
  auto* measures = static_cast<TT_OS2*>(FT_Get_Sfnt_Table(faces_[0], FT_SFNT_OS2));
  // The font's table tells the height of capitals only from version 2 on; otherwise 0.7 is
  // assumed. 700 of 1000 units at size 20 give 14.
  float height = measures && measures->version >= 2 ? float(measures->sCapHeight) / faces_[0]->units_per_EM : 0.7f;
  capitals_ = height * size;
}

const Font::Shape& Font::shape(char32_t letter) {
  // Letters that are unseen or in no font are stored too, with an advance of 0, so they are looked
  // up only once.
  auto [place, isNew] = shapes_.try_emplace(letter);
  Shape& shape = place->second;
  if (!isNew || faces_.empty() || isUnseen(letter)) return shape;
  // The first face that has the letter wins, so the order from faces() matters. Index 0 means that
  // a face lacks it.
  for (FT_Face face : faces_) {
    if (unsigned index = FT_Get_Char_Index(face, letter)) {
      shape.face = face, shape.index = index;
      break;
    }
  }
  if (!shape.face) return shape;  // no font has this letter: it is left out, or a crossed box would show
  FT_Fixed advance = 0;
  // Unscaled, the advance comes in the font's own units: 500 of 1000 at size 20 is 10, whatever
  // the scale in pixels.
  FT_Get_Advance(shape.face, shape.index, FT_LOAD_NO_SCALE, &advance);
  shape.advance = size_ * advance / shape.face->units_per_EM;
  return shape;
}

float Font::advance(char32_t letter) { return shape(letter).advance; }

Letter Font::letter(char32_t letter, int quarters) {
  // `quarters` takes the lowest two bits, so it must be 0 to 3. Letter 65 with 2 quarters gives
  // 262.
  uint64_t key = uint64_t(letter) << 2 | quarters;
  if (auto found = drawn_.find(key); found != drawn_.end()) return found->second;
  // Stored only after drawing, because draw() may reach keep(), which empties drawn_ when the
  // pages are full.
  Letter drawn = draw(shape(letter), quarters);
  return drawn_[key] = drawn;
}

Letter Font::draw(const Shape& shape, int quarters) {
  Point scale = fonts_.scale_;
  FT_Glyph glyph;
  // FreeType counts in 64ths of a pixel, and at 72 dots per inch a point is a pixel: size 20 at
  // scale 1.5 is 1920. The size is set for each letter, as fonts of different sizes share a face.
  if (!shape.face ||
      FT_Set_Char_Size(shape.face, std::lround(size_ * scale.x * 64), std::lround(size_ * scale.y * 64), 72, 72) ||
      FT_Load_Glyph(shape.face, shape.index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) ||
      FT_Get_Glyph(shape.face->glyph, &glyph))
    return {};
  if (outline_ > 0) {
    FT_Stroker_Set(fonts_.stroker_, std::lround(outline_ * scale.y * 64), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    // Replaces the glyph by its outer border alone, so the whole letter grows by `outline` on each
    // side.
    FT_Glyph_StrokeBorder(&glyph, fonts_.stroker_, false, true);
  }
  // A quarter of a pixel is 16 of 64, so 3 quarters move the letter 0.75 pixels to the right.
  FT_Vector pen{quarters * 16, 0};
  Letter letter;
  if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &pen, true)) {
    auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const FT_Bitmap& bitmap = drawn->bitmap;
    letter.picture = fonts_.keep(bitmap.buffer, int(bitmap.width), int(bitmap.rows), bitmap.pitch);
    // The letter's picture has an empty pixel around it, so its box begins a pixel earlier.
    letter.box = {(drawn->left - 1) / scale.x, (drawn->top - int(bitmap.rows) - 1) / scale.y,
                  letter.picture.part.width / scale.x, letter.picture.part.height / scale.y};
  }
  // Frees the bitmap, or the outline if it couldn't be turned into one.
  FT_Done_Glyph(glyph);
  return letter;
}

// --- All fonts

Fonts::Fonts(Pictures& pictures, Point pixelsPerUnit) : pictures_(pictures), scale_(pixelsPerUnit) {
  if (FT_Init_FreeType(&library_) || FT_Stroker_New(library_, &stroker_))
    throw std::runtime_error("letters cannot be drawn");
}

Fonts::~Fonts() {
  // The stroker belongs to the library, so it goes first. Closing the library also closes the
  // faces in files_.
  FT_Stroker_Done(stroker_);
  FT_Done_FreeType(library_);
}

Font& Fonts::find(const std::string& name, float size, float outline) {
  auto key = std::make_tuple(name, size, outline);
  auto found = fonts_.find(key);
  // faces() may read files and report faults, so it is only called for a new key.
  if (found == fonts_.end()) found = fonts_.try_emplace(key, *this, faces(name), size, outline).first;
  return found->second;
}

void Fonts::setScale(Point pixelsPerUnit) {
  if (std::exchange(scale_, pixelsPerUnit) != pixelsPerUnit) drawAnew();
}

// Without a page, the next keep() begins a fresh one.
void Fonts::drawAnew() {
  for (auto& [key, font] : fonts_) font.drawn_.clear();
  page_ = nullptr;
  pages_ = 0;
  ++edition_;
}

std::vector<FT_Face> Fonts::faces(const std::string& name) {
  if (!table_.exists()) {
    auto text = readFile(assets().find("fonts.json"));
    table_ = (text ? Value::parse(*text) : std::nullopt).value_or(Value::record());
  }
  // The name's own files come first, then those listed under the empty name, which supply letters
  // the former lack.
  std::vector<FT_Face> faces;
  for (const Value& names : {Value(table_[name]), Value(table_[""])})
    for (const Value& file : names.items())
      if (FT_Face face = open(file.text())) faces.push_back(face);
  if (faces.empty()) reportFault("no font for \"" + name + "\"");
  return faces;
}

FT_Face Fonts::open(const std::string& file) {
  // A file that can't be opened stays here as null, so it is tried and reported only once.
  auto [place, isNew] = files_.try_emplace(file);
  if (!isNew) return place->second;
  // "some.ttc#2" means the font with index 2 in that file; without "#" it is index 0.
  size_t number = file.find('#');
  std::string path = assets().find(file.substr(0, number));
  long index = number == file.npos ? 0 : std::atol(file.c_str() + number + 1);
  if (FT_New_Face(library_, path.c_str(), index, &place->second)) {
    place->second = nullptr;
    reportFault("font cannot be read: " + file);
  }
  return place->second;
}

// Puts a drawn letter on the current page of letters. Once all pages are full, letters are drawn anew on fresh ones;
// words that are on the stage keep the old ones.
Picture Fonts::keep(const uint8_t* pixels, int width, int height, int pitch) {
  int fullWidth = width + 2, fullHeight = height + 2;
  // A letter without pixels, such as a space, takes no room on the page.
  if (!width || !height || fullWidth > kPage || fullHeight > kPage) return {};
  // At x_ 1010, a letter 20 wide would end at 1030, beyond 1024, so it begins a new row below the
  // tallest letter of this one.
  if (x_ + fullWidth > kPage) x_ = 0, y_ += rowHeight_, rowHeight_ = 0;
  if (!page_ || y_ + fullHeight > kPage) {
    if (pages_ == kMostPages) {
      pages_ = 0;
      for (auto& [name, font] : fonts_) font.drawn_.clear();
    }
    ++pages_;
    x_ = y_ = rowHeight_ = 0;
    page_ = pictures_.upload(SDL_CreateRGBSurfaceWithFormat(0, kPage, kPage, 32, SDL_PIXELFORMAT_RGBA32));
    // page_ is null now, so the next letter tries for a page again.
    if (!page_) return {};
  }
  // Starts out as zeros, which leaves the one-pixel border transparent.
  std::vector<uint32_t> white(size_t(fullWidth) * fullHeight);  // the letter in white, multiplied by its alpha
  // The multiplication copies the coverage into all four bytes: 0x80 becomes 0x80808080.
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) white[(y + 1) * fullWidth + x + 1] = pixels[y * pitch + x] * 0x01010101u;
  SDL_Rect place{x_, y_, fullWidth, fullHeight};
  SDL_UpdateTexture(page_->sdl, &place, white.data(), fullWidth * 4);
  x_ += fullWidth;
  rowHeight_ = std::max(rowHeight_, fullHeight);
  return {page_, {float(place.x), float(place.y), float(fullWidth), float(fullHeight)}};
}
