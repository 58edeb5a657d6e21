// What tells a tableau's place or subject at a glance: "dome", "gate", "vault". Metres, as in Scenery.h.
#pragma once
#include <optional>
#include <string>

#include "drawing/Solid.h"

std::optional<Solid> landmark(const std::string& name);
