// Removed nodes, which stay in memory until the end of the frame.
#pragma once
#include <memory>
#include <vector>

#include "engine/Node.h"

std::vector<std::unique_ptr<Node>>& graveyard();
void clearGraveyard();
