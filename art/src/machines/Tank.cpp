/*
 * Hands a design to TankTop for building, and makes up designs by chance from a seed.
 */
#include "machines/Tank.h"

#include "machines/TankTop.h"

Tank buildTank(const TankDesign& design) { return TankTop(design).build(); }

TankDesign someTank(TankKind kind, int quality, uint32_t seed) {
  Rng rng(seed);
  TankDesign d;
  d.kind = kind, d.quality = quality, d.seed = seed;
  d.hull = rng.chance(.5f) ? HullShape::Sloped : HullShape::Stepped;
  d.gear = Gear(rng.pick(4));
  bool heavy = kind == TankKind::Heavy;
  d.length = heavy ? 6.8f : kind == TankKind::Light ? 4.8f : 6.f;
  d.width = heavy ? 3.5f : kind == TankKind::Light ? 2.4f : 3.f;
  // Only the last case draws from rng, so one seed can give a destroyer another pattern than a
  // medium tank. Changing the order of draws changes the tanks that existing seeds give.
  d.top = kind == TankKind::Destroyer   ? TopShape::Casemate
          : kind == TankKind::Artillery ? TopShape::Mount
                                        : TopShape(rng.pick(4));
  d.barrel = heavy ? 4 : 2.8f;
  d.pattern = Pattern(rng.pick(5));
  return d;
}
