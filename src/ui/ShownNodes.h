#pragma once
#include <vector>

#include "engine/Node.h"

// All shown nodes of a family that suit, the frontmost first.
std::vector<Node*> shownNodes(Node& family, bool (*suits)(const Node& node));
