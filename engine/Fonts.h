// The fonts and their letters. A letter is drawn once for each size, at the window's real pixels, on pages that all
// words share: nearly all words of a screen are painted in one go, and none has a texture of its own.
//
// Widths come from the fonts' own measures, not from pixels, so that words are equally wide on every window.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "base/Value.h"
#include "engine/Pictures.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct FT_StrokerRec_;
class Fonts;

struct Letter {
  Picture picture;  // nothing for a blank
  Rect box;         // where the picture lies, counted from where the letter begins on its line
};

// A font at one size. With an outline its letters are that much thicker on every side.
class Font {
 public:
  Font(Fonts& fonts, std::vector<FT_FaceRec_*> faces, float size, float outline);

  float advance(char32_t letter);               // how far behind this letter's beginning the next letter begins
  float capitals() const { return capitals_; }  // the height of capital letters
  // The letter's picture. It may begin between two pixels: so many quarters of a pixel farther right.
  Letter letter(char32_t letter, int quarters);

 private:
  friend class Fonts;
  struct Shape {
    FT_FaceRec_* face;
    unsigned index;
    float advance;
  };
  const Shape& shape(char32_t letter);
  Letter draw(const Shape& shape, int quarters);

  Fonts& fonts_;
  std::vector<FT_FaceRec_*> faces_;  // a letter that the first face lacks is looked for in the next
  float size_, outline_, capitals_ = 0;
  std::unordered_map<char32_t, Shape> shapes_;
  std::unordered_map<uint64_t, Letter> drawn_;
};

class Fonts {
 public:
  Fonts(Pictures& pictures, Point pixelsPerUnit);
  ~Fonts();

  // A font by its name in fonts.json, which lists the files of each. The files under "" serve for all other names, and
  // lend letters that a font lacks. FILE#2 is the third font in a collection.
  Font& find(const std::string& name, float size, float outline = 0);
  void setScale(Point pixelsPerUnit);
  // Forgets all pictures of letters, so that each letter is drawn again when it is next needed: the graphics card has
  // lost them, or the window has changed its size.
  void drawAnew();
  int edition() const { return edition_; }  // grows with each `drawAnew`; older letters are out of date

 private:
  friend class Font;
  std::vector<FT_FaceRec_*> faces(const std::string& name);
  FT_FaceRec_* open(const std::string& file);
  Picture keep(const uint8_t* pixels, int width, int height, int pitch);

  Pictures& pictures_;
  Point scale_;
  FT_LibraryRec_* library_ = nullptr;
  FT_StrokerRec_* stroker_ = nullptr;
  Value table_;
  std::map<std::string, FT_FaceRec_*> files_;
  std::map<std::tuple<std::string, float, float>, Font> fonts_;

  std::shared_ptr<Texture> page_;  // the one being filled, row by row
  int edition_ = 0, pages_ = 0, x_ = 0, y_ = 0, rowHeight_ = 0;
};
