// Particles at their usual place on the screen: snow falls from its upper edge, the fire burns on its right. They stay
// in the container until somebody removes them.
//
//   ParticleEffect::show(node(), Particles::Snow);
#pragma once
#include <optional>
#include <string>

#include "engine/Particles.h"

namespace ParticleEffect {

// `count` is the greatest number of particles at a time: by default 100, for an explosion 500.
Particles& show(Node& container, Particles::Kind kind, std::optional<int> count = {},
                const std::string& picture = "Resources/common/particle/2.png");

}  // namespace ParticleEffect
