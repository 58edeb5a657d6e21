/*
 * Gathers the pictures and movements of an effect, then writes them out as a JSON text and a
 * sheet. `frame` stores each picture, also for `cutOut` and `film`, and returns the name by which
 * parts refer to it. `write` copies those names into the text unchecked, and leaves both lists as
 * they are.
 */
#include "drawing/Movement.h"

#include <filesystem>
#include <sstream>

std::string EffectFile::frame(Canvas picture) {
  // Counts from 1 and drops folders: the first frame of "a/b" is b_1.png.
  std::string name =
      std::filesystem::path(name_).filename().string() + "_" + std::to_string(frames_.size() + 1) + ".png";
  frames_.emplace_back(name, std::move(picture));
  return name;
}

std::pair<std::string, V2> EffectFile::cutOut(const Canvas& picture) {
  int left = picture.w(), right = 0, top = picture.h(), bottom = 0;
  const uint32_t* pixel = picture.pixels();
  for (int y = 0; y < picture.h(); ++y)
    for (int x = 0; x < picture.w(); ++x)
      if (*pixel++ >> 24)
        left = std::min(left, x), right = std::max(right, x + 1), top = std::min(top, y), bottom = y + 1;
  // A wholly invisible picture never moves the box from its inside-out start; it still gets a
  // frame, of 1 x 1, with the middle 0,0.
  if (left >= right) return {frame(Canvas(1, 1)), {}};
  Canvas cut(right - left, bottom - top);
  cut.paste(picture, float(-left), float(-top));
  return {frame(std::move(cut)), {(left + right) * .5f, (top + bottom) * .5f}};
}

std::vector<std::string> EffectFile::film(float length, const std::function<Canvas(float)>& draw) {
  std::vector<std::string> names;
  // A film of .5 s has 12 frames, the last at 11/24 s: the end is left out, so that a loop doesn't
  // show its first moment twice.
  int n = std::max(2, int(std::lround(length * 24)));
  for (int i = 0; i < n; ++i) names.push_back(frame(draw(length * i / n)));
  return names;
}

void EffectFile::write(Output& out, const std::string& language) const {
  constexpr float pace = .5f;  // the game plays movements at half speed
  std::ostringstream s;
  s << "{\"sheet\": \"" << name_ << "\", \"movements\": [";
  for (size_t i = 0; i < movements_.size(); ++i) {
    const Movement& m = movements_[i];
    s << (i ? ",\n" : "\n") << "  {\"name\": \"" << i << "\", \"length\": " << m.length * pace
      << ", \"loop\": " << (m.loops ? "true" : "false") << ", \"parts\": [";
    for (size_t j = 0; j < m.parts.size(); ++j) {
      const Part& p = m.parts[j];
      s << (j ? ",\n" : "\n") << "    {\"frames\": [";
      for (size_t k = 0; k < p.frames.size(); ++k) s << (k ? ", " : "") << '"' << p.frames[k] << '"';
      s << "]" << (p.glows ? ", \"glows\": true" : "") << (p.lights ? ", \"lights\": true" : "");
      if (p.every > 0) s << ", \"every\": " << p.every * pace;
      s << ", \"keys\": [";
      for (size_t k = 0; k < p.keys.size(); ++k) {
        const Key& key = p.keys[k];
        s << (k ? ", " : "") << "{\"t\": " << key.t * pace << ", \"at\": [" << key.at.x << ", " << key.at.y
          << "], \"turn\": " << key.turn << ", \"scale\": [" << key.scale.x << ", " << key.scale.y
          << "], \"opacity\": " << int(key.opacity);
        // A lean of 0 is left out unless the first key leans.
        if (key.lean != 0 || p.keys[0].lean != 0) s << ", \"lean\": " << key.lean;
        s << ", \"ease\": \"" << key.ease << "\"}";
      }
      s << "]}";
    }
    s << "]}";
  }
  s << "\n]}\n";
  // Only the path holds the language; the sheet and frame names inside the text stay the same.
  const std::string file = (language.empty() ? "" : language + "/") + name_;
  out.text(file + ".effect", s.str());
  out.sheet(file, frames_);
}
