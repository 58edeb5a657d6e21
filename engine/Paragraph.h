// Words set in lines, for labels, rich texts and text boxes. A paragraph's size is known at once; its letters are drawn
// when it is first seen. Of a text longer than 20,000 letters only the beginning is shown.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Fonts.h"

class Painter;

struct TextStyle {
  std::string font;  // a name from fonts.json; any other name means the font that is listed there under ""
  float size = 20;
  Color color;
  float outline = 0;  // its width
  Color outlineColor{0, 0, 0};
  Point shadow;  // how far it lies to the right of the letters, and above them
  Color shadowColor{0, 0, 0};
};

class Paragraph {
 public:
  struct Run {
    std::string text;
    TextStyle style;
    std::optional<Size> room;  // kept free for a node that stands here instead of a text
  };
  struct Form {
    Size box;               // lines wrap at its width; a side of 0 follows the words
    Point alignment{0, 1};  // of the lines in the box, told like an anchor: {0, 1} is left and top
    float lineHeight = 0;   // 0: by the size of the letters
    float lineGap = 0;
    float longest = 0;     // words that would be wider end with "…"; 0: they have room
    bool isTyped = false;  // being typed: the words written so far stay in place while more follow
  };
  void set(std::vector<Run> runs, const Form& form);

  Size size() const { return size_; }
  Rect written() const;  // what the letters cover, from their foot to the top of capitals; may be more than the box
  void draw(Painter& painter);  // its lower left corner stands on the brush's origin

  Point middleOf(size_t run) const;  // where the node stands for which that run keeps room
  // Where the caret stands before that letter, counted from 0.
  Rect caret(size_t letter) const;
  size_t letterAt(Point place) const;

 private:
  struct Spot {
    char32_t letter;
    size_t run;
    float x, advance;
  };
  struct Line {
    size_t first, end;
    float width, above, below;  // `above` and `below` are counted from the line on which the letters stand
    float y;                    // the height at which the letters stand
  };
  struct Layer {
    Color color;
    std::vector<Letter> letters;
  };
  void shorten(float width);
  void breakLines(const Form& form);
  bool isStray(size_t first, size_t end) const;
  void measure(Line& line, float lineHeight) const;
  void drawLetters();

  std::vector<Run> runs_;
  std::vector<Spot> letters_;
  std::vector<Line> lines_;
  std::vector<Layer> layers_;  // from back to front
  int edition_ = -1;           // the fonts' edition when the layers were made
  Size size_;
};
