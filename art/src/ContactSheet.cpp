/*
 * Gathers the chosen pictures from a folder and its subfolders, sorts them by name with numbers in
 * counting order, and sets them in rows from left to right. A row is as high as its tallest
 * picture, and a full page is saved before the next picture is placed.
 */
#include "ContactSheet.h"

#include <algorithm>

#include "drawing/Brush.h"
#include "drawing/Words.h"

namespace fs = std::filesystem;

int contactSheet(const fs::path& drawn, const std::vector<std::string>& parts, const std::string& pages) {
  const int pageW = 1600, pageH = 1200, gap = 14, caption = 14, widest = 380, highest = 1100;
  std::vector<std::string> names;
  for (const auto& entry : fs::recursive_directory_iterator(drawn)) {
    std::string name = fs::relative(entry.path(), drawn), kind = entry.path().extension();
    auto chosen = [&](const std::string& part) { return name.find(part) != std::string::npos; };
    if ((kind == ".png" || kind == ".jpg") && (parts.empty() || std::any_of(parts.begin(), parts.end(), chosen)))
      names.push_back(name);
  }
  std::sort(names.begin(), names.end(), [](const std::string& a, const std::string& b) {  // t9 before t10
    // Goes back to where the number begins. Otherwise t19 and t105 would be compared from their
    // first difference on, as 9 and 5.
    size_t same = size_t(std::mismatch(a.begin(), a.end(), b.begin(), b.end()).first - a.begin());
    while (same && std::isdigit(static_cast<unsigned char>(a[same - 1]))) --same;
    auto number = [&](const std::string& s) { return std::strtol(s.c_str() + same, nullptr, 10); };
    return number(a) != number(b) ? number(a) < number(b) : a < b;
  });

  int page = 0, x = gap, y = gap, row = 0;
  Canvas sheet(pageW, pageH);
  auto clear = [&] { setColour(sheet, 0x808080), cairo_paint(sheet), x = y = gap, row = 0; };
  auto finish = [&] { sheet.save(pages + "-" + std::to_string(++page) + ".png"), clear(); };
  clear();
  for (const std::string& name : names) {
    Canvas picture = Canvas::load((drawn / name).string());
    float scale = std::min({1.f, float(widest) / picture.w(), float(highest) / picture.h()});
    // Leaves a narrow picture room for a name of 15 letters.
    int w = std::max(int(picture.w() * scale), 90), h = int(picture.h() * scale);
    // The row must break before the page is tested, as that changes y. Even the highest picture,
    // 1100, fits on a fresh page, so no page is saved empty.
    if (x + w + gap > pageW) x = gap, y += row + gap + caption, row = 0;
    if (y + h + gap + caption > pageH) finish();
    sheet.paste(picture, float(x), float(y), scale);
    // Without a slash, rfind returns npos, and adding 1 wraps to 0: the whole name remains.
    std::string last = name.substr(name.rfind('/') + 1);
    label(sheet, last.substr(0, size_t(w / 6)), float(x), float(y + h + caption - 3), 11, 0x101010, 0, false);
    x += w + gap, row = std::max(row, h);
  }
  // Both stand at gap only if nothing was placed since the last clear.
  if (x > gap || y > gap) finish();
  return page;
}
