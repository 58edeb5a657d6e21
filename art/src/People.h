// Busts of officers and crew for portraits.
#pragma once
#include <optional>

#include "Canvas.h"

// The seed chooses face, hair, head-dress and rank; `backdrop` is the colour behind the head. Without one the figure is
// cut out.
Canvas bust(int w, int h, uint32_t seed, std::optional<uint32_t> backdrop = {});
