#include "Family.h"
#include "film/Shots.h"

namespace {
void film(const Recipe& r, Output& out) {
  constexpr void (*kShots[])(const Recipe&, Output&) = {shots::morning, shots::border, shots::town, shots::stand};
  kShots[r.choice("scene", {"morning", "border", "town", "stand"})](r, out);
}
}  // namespace

FamilyGroup filmFamilies() { return {{"film", nullptr, film}}; }
