/*
 * Compares pairs of pictures and lays them out in rows on numbered sheets. For each name, compare
 * collects the changed squares and their bounds; showPart uses the bounds to show the same cut of
 * both pictures, and showPlaces draws the squares over the whole newer picture. Both rely on
 * coordinates that start at the upper left corner of the two pictures, even if their sizes differ.
 */
#include "ChangeSheet.h"

#include <algorithm>
#include <set>

#include "drawing/Brush.h"
#include "drawing/Words.h"

namespace fs = std::filesystem;

namespace {
constexpr int kWide = 512, kHigh = 288, kGap = 16, kCaption = 16, kRows = 4;
constexpr int kSquare = 16;  // pixels; changes are marked in squares, so that even a single dot is seen

struct Change {
  Canvas before, after;
  int w = std::max(before.w(), after.w()), h = std::max(before.h(), after.h());
  std::set<std::pair<int, int>> squares = {};
  // Starts inside out, so that the first square sets all four bounds. Without squares it stays so,
  // which showPart allows for.
  int left = w, top = h, right = 0, bottom = 0;  // the bounds of all squares
};

Change compare(Canvas before, Canvas after) {
  Change change{std::move(before), std::move(after)};
  Canvas difference(change.w, change.h);
  difference.paste(change.before, 0, 0);
  // Must stand between the two pastes: the first lays down the old picture as it is, the second
  // leaves the distance between the colours, which is black where they agree.
  cairo_set_operator(difference, CAIRO_OPERATOR_DIFFERENCE);
  difference.paste(change.after, 0, 0);
  difference.eachPixel([&](int x, int y, Canvas::Px& p) {
    // Rounds down to the corner of the square: x = 37 gives 32. The set keeps each square once,
    // however many of its pixels differ.
    if (p.r + p.g + p.b > 0) change.squares.emplace(x / kSquare * kSquare, y / kSquare * kSquare);
  });
  for (const auto& [x, y] : change.squares) {
    change.left = std::min(change.left, x), change.right = std::max(change.right, x + kSquare);
    change.top = std::min(change.top, y), change.bottom = std::max(change.bottom, y + kSquare);
  }
  return change;
}

// Shows the part of a picture that has changed, as large as fits, but never enlarged.
void showPart(Canvas& sheet, const Canvas& picture, const Change& change, float x, float y) {
  const int w = std::max(kSquare, change.right - change.left);  // files can differ although no pixel does
  const int h = std::max(kSquare, change.bottom - change.top);
  const float scale = std::min({1.f, float(kWide) / w, float(kHigh) / h});
  // Finds the first visible pixel, with the change in the middle but the window kept inside the
  // picture. For a change from 1600 to 1632 in a width of 2000, at scale 1 and room 512, it is
  // 1360. Without changes, from + to equals the whole, which shows the middle.
  auto start = [scale](int from, int to, int whole, int room) {
    return std::clamp((from + to - room / scale) / 2, 0.f, std::max(0.f, whole - room / scale));
  };
  cairo_save(sheet);
  // The whole picture is pasted, only shifted; without the clip it would run into its neighbours.
  cairo_rectangle(sheet, x, y, kWide, kHigh), cairo_clip(sheet);
  sheet.paste(picture, x - scale * start(change.left, change.right, change.w, kWide),
              y - scale * start(change.top, change.bottom, change.h, kHigh), scale);
  cairo_restore(sheet);
}

void showPlaces(Canvas& sheet, const Change& change, float x, float y) {
  // Unlike the cuts, a small picture is enlarged here: 128 by 72 is drawn four times as large.
  const float scale = std::min(float(kWide) / change.w, float(kHigh) / change.h);
  sheet.paste(change.after, x, y, scale, .5f);
  setColour(sheet, 0xff2020, .5);
  for (const auto& [left, top] : change.squares)
    cairo_rectangle(sheet, x + left * scale, y + top * scale, kSquare * scale, kSquare * scale);
  cairo_fill(sheet);
}
}  // namespace

int changeSheets(const fs::path& before, const fs::path& after, const std::vector<std::string>& names,
                 const std::string& pages) {
  // A missing picture becomes a single pixel, so the sizes come from the other one and never
  // divide by zero.
  auto load = [](const fs::path& file) { return exists(file) ? Canvas::load(file) : Canvas(1, 1); };
  int page = 0;
  for (size_t first = 0; first < names.size(); first += kRows) {
    const size_t rows = std::min(names.size() - first, size_t(kRows));
    // The last sheet is only as high as its rows: nine names give sheets of four, four and one.
    Canvas sheet(3 * kWide + 4 * kGap, int(rows) * (kHigh + kCaption + kGap) + kGap);
    setColour(sheet, 0x808080), cairo_paint(sheet);
    for (size_t row = 0; row < rows; ++row) {
      const std::string& name = names[first + row];
      const Change change = compare(load(before / name), load(after / name));
      const float y = kGap + float(row) * (kHigh + kCaption + kGap);
      showPart(sheet, change.before, change, kGap, y);
      showPart(sheet, change.after, change, 2 * kGap + kWide, y);
      showPlaces(sheet, change, 3 * kGap + 2 * kWide, y);
      label(sheet, name, kGap, y + kHigh + kCaption - 2, 12, 0x101010, 0, false);
    }
    sheet.save(pages + "-" + std::to_string(++page) + ".png");
  }
  return page;
}
