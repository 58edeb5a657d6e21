#include "engine/Paragraph.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Text.h"
#include "engine/Painter.h"
#include "engine/Stage.h"

namespace {
constexpr float kLineHeight = 1.15f;  // a line's height, as a multiple of the letters' size
constexpr float kChineseRimWidth = 0.1f, kOutlineDepth = 0.75f;
constexpr size_t kMostLetters = 20'000;  // the rest of a longer text is left out: it would only hold up the game
constexpr char32_t kNode = 0xFFFC;       // stands for a node among the letters

bool isChinese(char32_t letter) { return letter >= 0x2E80; }

// Replaces curly quotes between Latin letters with plain ones, for a Chinese font gives each curly one a whole square.
void narrowQuotes(std::u32string& letters) {
  for (size_t i = 0; i < letters.size(); ++i) {
    char32_t& letter = letters[i];
    if (letter < U'‘' || letter > U'”') continue;
    bool besideChinese = (i > 0 && isChinese(letters[i - 1])) || (i + 1 < letters.size() && isChinese(letters[i + 1]));
    if (!besideChinese) letter = letter < U'“' ? '\'' : '"';
  }
}

bool isClosing(char32_t letter) {
  constexpr std::u32string_view closing = U" ,.;:!?)]}%’”…—·，。、；：！？）】》」』〉〕％";
  return closing.find(letter) != closing.npos;
}

// The empty part of a Chinese full stop or comma, which fills only the left half of its square. At the end of a line
// that part doesn't count, or a centred line would stand off the middle.
float blankAfter(char32_t letter, float advance) {
  return letter == U'。' || letter == U'，' || letter == U'、' ? advance / 2 : 0;
}

// Whether a line may end between these letters. Latin words break at blanks, Chinese between any two characters, except
// that no line starts with a closing mark or ends with an opening one.
bool mayBreak(char32_t before, char32_t after) {
  constexpr std::u32string_view opening = U"([{‘“（【《「『〈〔";
  if (isClosing(after) || opening.find(before) != opening.npos) return false;
  return before == ' ' || isChinese(before) || isChinese(after);
}

// How one layer of letters looks. Shadows lie beneath all outlines, and outlines beneath all letters.
struct Look {
  bool isSeen;
  Color color;
  float outline = 0;
  Point offset;
  float chineseOutline = outline;
};

float brightness(Color c) { return 0.21f * c.r + 0.72f * c.g + 0.07f * c.b; }

// Whether a colour needs a paler rim around the letters. Full reds and purples are too dark for a dark ground and too
// bright for a golden one, so their letters get a thin rim, and an outline around that.
// The darker the colour, the paler the rim: full red needs it to be read, while purple would look doubled. Rim and
// outline grow with the letters, or small ones would close up; Chinese letters, with their many strokes, have hardly
// any rim.
constexpr float kDeep = 100;
bool isDeep(Color c) { return std::max({c.r, c.g, c.b}) >= 240 && brightness(c) < kDeep; }
float rimPaleness(Color c) { return (kDeep - brightness(c)) / 200; }
float rimWidth(const TextStyle& style) { return std::max(0.f, (style.size - 10) / 50); }
float outlineWidth(const TextStyle& style) {
  return isDeep(style.color) ? std::max(style.outline, style.size / 24) : style.outline;
}

Look shadow(const TextStyle& style) {
  return {style.shadow != Point{}, style.shadowColor, outlineWidth(style), style.shadow};
}
// The letters' outline sets them off from any ground. In full black it would make them look cut out.
Look outline(const TextStyle& style) {
  Color soft = style.outlineColor;
  soft.a = uint8_t(float(soft.a) * kOutlineDepth);
  return {outlineWidth(style) > 0, soft, outlineWidth(style)};
}
Look rim(const TextStyle& style) {
  const Color c = style.color;
  const auto pale = [c](int part) { return uint8_t(float(part) + float(255 - part) * rimPaleness(c)); };
  return {isDeep(c), {pale(c.r), pale(c.g), pale(c.b), c.a}, rimWidth(style), {}, kChineseRimWidth};
}
Look face(const TextStyle& style) { return {true, style.color}; }
}  // namespace

void Paragraph::set(std::vector<Run> runs, const Form& form) {
  runs_ = std::move(runs);
  letters_.clear(), lines_.clear(), layers_.clear();
  for (size_t run = 0; run < runs_.size(); ++run) {
    const auto& [text, style, room] = runs_[run];
    if (room) {
      letters_.push_back({kNode, run, 0, room->width});
      continue;
    }
    Font& font = Stage::current().fonts->find(style.font, style.size);
    std::u32string letters;
    for (std::string_view rest = text; !rest.empty() && letters_.size() + letters.size() < kMostLetters;)
      letters += takeCharacter(rest);
    narrowQuotes(letters);
    for (char32_t letter : letters) letters_.push_back({letter, run, 0, font.advance(letter)});
  }
  if (form.longest > 0) shorten(form.longest);
  breakLines(form);

  size_ = {0, -form.lineGap};
  for (Line& line : lines_) {
    measure(line, form.lineHeight);
    // The blank part of a line's last mark doesn't count, except while the line is typed: the caret stands behind it.
    if (!form.isTyped && line.end > line.first)
      line.width -= blankAfter(letters_[line.end - 1].letter, letters_[line.end - 1].advance);
    size_.width = std::max(size_.width, line.width);
    size_.height += line.above + line.below + form.lineGap;
  }
  Size box{form.box.width > 0 ? form.box.width : size_.width, form.box.height > 0 ? form.box.height : size_.height};
  float top = size_.height + (box.height - size_.height) * form.alignment.y;
  for (Line& line : lines_) {
    line.y = top - line.above;
    top = line.y - line.below - form.lineGap;
    float x = (box.width - line.width) * form.alignment.x;
    for (size_t i = line.first; i < line.end; ++i) letters_[i].x = x, x += letters_[i].advance;
  }
  size_ = box;
}

void Paragraph::shorten(float width) {
  float written = 0;
  for (const Spot& spot : letters_) written += spot.advance;
  if (written <= width) return;
  Spot dots;
  do {
    const size_t run = letters_.back().run;
    const TextStyle& style = runs_[run].style;
    dots = {U'…', run, 0, Stage::current().fonts->find(style.font, style.size).advance(U'…')};
    written -= letters_.back().advance;
    letters_.pop_back();
  } while (!letters_.empty() && written + dots.advance > width);
  letters_.push_back(dots);
}

void Paragraph::breakLines(const Form& form) {
  const float width = form.box.width;
  for (size_t first = 0;;) {
    float x = 0;
    size_t end = first, lastBreak = first;
    for (; end < letters_.size() && letters_[end].letter != '\n'; ++end) {
      const Spot& spot = letters_[end];
      if (end > first && mayBreak(letters_[end - 1].letter, spot.letter)) lastBreak = end;
      // Blanks at the end of a line may reach beyond its width.
      if (width > 0 && end > first && spot.letter != ' ' && x + spot.advance > width + 0.01f) {
        if (lastBreak > first) end = lastBreak;
        break;
      }
      x += spot.advance;
    }
    const bool isLast = end == letters_.size() || letters_[end].letter == '\n';
    if (isLast && !form.isTyped && isStray(first, end)) --first, --lines_.back().end;
    lines_.push_back({first, end});
    if (end == letters_.size()) return;
    first = letters_[end].letter == '\n' ? end + 1 : end;
  }
}

// Whether the last line of a wrapped text would hold a single Chinese character, and perhaps its full stop. It then
// gets the character before it too, as most Chinese words have two.
bool Paragraph::isStray(size_t first, size_t end) const {
  if (lines_.empty() || lines_.back().end != first || first - lines_.back().first <= end - first) return false;
  if (first == end || !isChinese(letters_[first].letter)) return false;
  for (size_t i = first + 1; i < end; ++i)
    if (!isClosing(letters_[i].letter)) return false;
  return mayBreak(letters_[first - 2].letter, letters_[first - 1].letter);
}

void Paragraph::measure(Line& line, float lineHeight) const {
  size_t end = line.end;
  if (end < letters_.size() && letters_[end].letter != '\n')  // the line is wrapped here: blanks at its end don't count
    while (end > line.first && letters_[end - 1].letter == ' ') --end;
  for (size_t i = line.first; i < end; ++i) line.width += letters_[i].advance;

  // A line's height is measured around the middle of its capital letters, on which nodes between the words stand, too.
  float roomHeight = 0;
  auto include = [&](const Run& run) {
    if (run.room) {
      roomHeight = std::max(roomHeight, run.room->height);
      return;
    }
    float capitals = Stage::current().fonts->find(run.style.font, run.style.size).capitals();
    float height = kLineHeight * run.style.size;
    line.above = std::max(line.above, (height + capitals) / 2);
    line.below = std::max(line.below, (height - capitals) / 2);
  };
  for (size_t i = line.first; i < line.end; ++i)
    if (i == line.first || letters_[i].run != letters_[i - 1].run) include(runs_[letters_[i].run]);
  if (line.first == line.end && !runs_.empty())  // an empty line is as high as the text before it
    include(line.first > 0 ? runs_[letters_[line.first - 1].run] : runs_[0]);

  float middle = (line.above - line.below) / 2;
  float height = lineHeight > 0 ? lineHeight : std::max(line.above + line.below, roomHeight);
  line.above = height / 2 + middle, line.below = height / 2 - middle;
}

void Paragraph::drawLetters() {
  Point scale = Stage::current().pixelsPerUnit();
  const auto isInChinese = [this](size_t i) {  // whether the run holds Chinese from letter i on
    for (const size_t run = letters_[i].run; i < letters_.size() && letters_[i].run == run; ++i)
      if (isChinese(letters_[i].letter)) return true;
    return false;
  };
  for (auto lookOf : {shadow, outline, rim, face}) {
    Look look{};
    Font* font = nullptr;
    size_t run = runs_.size();
    for (const Line& line : lines_) {
      if (line.first == line.end) continue;
      // Lines start on whole pixels, letters within them on quarters: so they are sharp and stand evenly.
      float start = letters_[line.first].x;
      long left = std::lround(start * scale.x), foot = std::lround(line.y * scale.y);
      for (size_t i = line.first; i < line.end; ++i) {
        const Spot& spot = letters_[i];
        if (spot.run != run) {
          run = spot.run;
          const TextStyle& style = runs_[run].style;
          look = lookOf(style);
          font = &Stage::current().fonts->find(style.font, style.size,
                                               isInChinese(i) ? look.chineseOutline : look.outline);
          layers_.push_back({look.color});
        }
        if (!look.isSeen || spot.letter == kNode) continue;
        long quarters = std::lround((spot.x - start) * scale.x * 4);
        long x = left + (quarters >> 2) + std::lround(look.offset.x * scale.x);
        long y = foot + std::lround(look.offset.y * scale.y);
        Letter letter = font->letter(spot.letter, quarters & 3);
        if (!letter.picture) continue;
        letter.box.x += x / scale.x, letter.box.y += y / scale.y;
        layers_.back().letters.push_back(std::move(letter));
      }
    }
  }
}

void Paragraph::draw(Painter& painter) {
  Point scale = Stage::current().pixelsPerUnit();
  const int edition = Stage::current().fonts->edition();
  if (std::exchange(edition_, edition) != edition) layers_.clear();
  if (layers_.empty()) drawLetters();
  Painter::Brush before = painter.brush;
  Transform& t = painter.brush.transform;
  bool isUpright = !t.b && !t.c && std::abs(t.a - scale.x) < 0.001f && std::abs(t.d + scale.y) < 0.001f;
  if (isUpright) t.x = std::round(t.x), t.y = std::round(t.y);  // pixel on pixel, as the letters were drawn
  Painter::Brush plain = painter.brush;
  for (const Layer& layer : layers_) {
    painter.brush = plain;
    painter.brush.dye(layer.color, layer.color.a);
    for (const Letter& letter : layer.letters) painter.draw(letter.picture, letter.box);
  }
  painter.brush = before;
}

Rect Paragraph::written() const {
  float left = INFINITY, right = -INFINITY, foot = INFINITY, top = -INFINITY;
  for (const Line& line : lines_) {
    for (size_t i = line.first; i < line.end; ++i) {
      const Spot& spot = letters_[i];
      if (spot.letter == ' ') continue;
      left = std::min(left, spot.x);
      right = std::max(right, spot.x + spot.advance - blankAfter(spot.letter, spot.advance));
      foot = std::min(foot, line.y), top = std::max(top, line.y + line.above - line.below);
    }
  }
  return left < right ? Rect{left, foot, right - left, top - foot} : Rect{};
}

Point Paragraph::middleOf(size_t run) const {
  for (const Line& line : lines_)
    for (size_t i = line.first; i < line.end; ++i)
      if (letters_[i].run == run)
        return {letters_[i].x + letters_[i].advance / 2, line.y + (line.above - line.below) / 2};
  return {};
}

Rect Paragraph::caret(size_t letter) const {
  letter = std::min(letter, letters_.size());
  auto line = std::find_if(lines_.rbegin(), lines_.rend() - 1, [&](const Line& l) { return l.first <= letter; });
  float x = letter < line->end        ? letters_[letter].x
            : line->first < line->end ? letters_[line->end - 1].x + letters_[line->end - 1].advance
                                      : 0;
  return {x, line->y - line->below, 0, line->above + line->below};
}

size_t Paragraph::letterAt(Point place) const {
  size_t i = 0;
  while (i + 1 < lines_.size() && place.y < lines_[i].y - lines_[i].below) ++i;
  const Line& line = lines_[i];
  size_t letter = line.first;
  while (letter < line.end && place.x > letters_[letter].x + letters_[letter].advance / 2) ++letter;
  // When a line was wrapped, its end and the start of the next line are the same place in the text.
  bool isWrapped = letter == line.end && letter < letters_.size() && letters_[letter].letter != '\n';
  return isWrapped && letter > line.first ? letter - 1 : letter;
}
