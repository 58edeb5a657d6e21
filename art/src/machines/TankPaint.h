// How a tank is painted: camouflage, dirt and wear, numbers and signs on flat sides.
#pragma once
#include <memory>
#include <vector>

#include "machines/Tank.h"

// The colour that a quality adds to a tank: 1 bare metal, then green, blue, purple, gold, crimson.
extern const uint32_t kTrim[7];

// Whether a point lies on a TankDesign::Sign that is 1 across; `more` widens the sign's lines.
bool onSign(int sign, float u, float v, float more = 0);

constexpr float kNumeralStep = .52f;  // from one numeral to the next, where 1 is their height

struct Marking {
  V3 at;  // on the side that `at.y` points to
  float size;
  int sign;  // as in TankDesign
  Rgb colour;
};
using Markings = std::shared_ptr<std::vector<Marking>>;  // may grow after the paint is made

Paint camouflage(const TankDesign& design, float trackTop, Markings marks);
