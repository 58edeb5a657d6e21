#pragma once
#include <vector>

#include "engine/Node.h"

// All visible nodes at or below `family` for which `suits` is true, the frontmost first.
std::vector<Node*> shownNodes(Node& family, bool (*suits)(const Node& node));
