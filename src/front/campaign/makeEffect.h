/*
 * Creates a campaign effect from its name below fx/ui/campaign/.
 */
#pragma once
#include <string>

#include "engine/Effect.h"

namespace campaign {

inline Own<Effect> makeEffect(const std::string& name) { return make<Effect>("fx/ui/campaign/" + name); }

}  // namespace campaign
