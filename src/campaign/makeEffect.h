#pragma once
#include <string>

#include "engine/Effect.h"

namespace campaign {

// One of the campaign's effects, at the speed for which they are made.
inline Own<Effect> makeEffect(const std::string& name) {
  Own<Effect> effect = make<Effect>("fx/ui/campaign/" + name);
  effect->setSpeed(0.5f);
  return effect;
}

}  // namespace campaign
