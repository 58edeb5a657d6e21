/*
 * Adds a particle system to a container and puts it at a point that depends on its kind and on the
 * size of the current stage.
 */
#include "ui/ParticleEffect.h"

#include "engine/Stage.h"

namespace {
// Heights count from the bottom, so `height` is the upper edge. On a stage of 1000 by 600, Fire
// stands at {800, 300}.
Point placeOf(Particles::Kind kind) {
  const auto [width, height] = Stage::current().size();
  switch (kind) {
    case Particles::Snow:
      return {width / 2, height};
    case Particles::Rain:
      return {width / 2, height - 100};
    case Particles::Explosion:
    case Particles::Fire:
      return {width - 200, height / 2};
    case Particles::Fireworks:
      return {200, height / 2};
    case Particles::Flower:
      return {200, 200};
    case Particles::Galaxy:
      return {100, 150};
    case Particles::Spiral:
      return {100, 300};
    case Particles::Sun:
      return {width - 100, 300};
    case Particles::Meteor:
    case Particles::Smoke:
      break;
  }
  return {width / 2, height / 2};
}
}  // namespace

Particles& ParticleEffect::show(Node& container, Particles::Kind kind, std::optional<int> count,
                                const std::string& picture) {
  // A count from the caller wins, even 0; the defaults apply only if none was given.
  const int most = count.value_or(kind == Particles::Explosion ? 500 : 100);
  Particles& particles = container.add(make<Particles>(kind, picture, most));
  particles.setPosition(placeOf(kind));
  return particles;
}
