// Effects that show the player where to go on.
#include "Family.h"
#include "drawing/Emblem.h"
#include "drawing/Lights.h"
#include "drawing/Movement.h"

namespace {
void pointing(const Recipe& r, Output& out) {  // an arrow in a glow, which nudges to the right
  const float length = 1, way = 12;
  const uint32_t colour = r.colour("colour", "ffc040");
  EffectFile effect(r.file);
  const std::string arrow = effect.frame(emblem(r.w, r.h, "arrow", colour)),
                    light = effect.frame(softLight(r.h * 2, colour));
  const auto nudging = [&](float faintest) -> std::vector<Key> {
    return {{0, {-way * 2, 0}, 0, {1, 1}, faintest, "sineInOut"},
            {length / 2, {-way, 0}, 0, {1, 1}, 255, "sineInOut"},
            {length, {-way * 2, 0}, 0, {1, 1}, faintest}};
  };
  effect.add({length, true, {{{light}, nudging(80), true}, {{arrow}, nudging(255)}}}).write(out);
}
}  // namespace

FamilyGroup pointerFamilies() { return {{"pointing", nullptr, pointing}}; }
