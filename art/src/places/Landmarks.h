// Landmarks by which one knows a battle's place at a glance: "dome", "gate", "mill". Metres, as in Scenery.h.
#pragma once
#include <optional>
#include <string>

#include "drawing/Solid.h"

std::optional<Solid> landmark(const std::string& name);
