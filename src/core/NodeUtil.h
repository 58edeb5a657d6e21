// Small helpers for nodes: placing, scaling, shaking.
#pragma once
#include <vector>

#include "engine/Node.h"

namespace NodeUtil {

// Places nodes in rows, from left to right and downwards. The first row lies one cell below the origin.
void arrange(const std::vector<Ref<>>& nodes, int perRow, Size cell, Point origin);

// `shrinkToFit` scales a node down if it is wider than its room, as long names are. `growToCover` scales a node up if
// it is narrower than the width, as a backdrop is in a very wide window.
void shrinkToFit(Node& node, float room);
void growToCover(Node& node, float width);

// On 4:3 tablets the design is stretched, so its units are higher than wide. `scaleInShape` scales a picture so that it
// keeps its own shape there.
bool isTablet();
void scaleInShape(Node& node, float scale);
// Makes a figure smaller on 4:3 tablets, whose windows it would crowd.
void shrinkOnTablets(Node& node);

// Shakes a node to and fro, as a hit does; it ends where it was.
void shake(Node& node, float amplitude);

float convertDistanceFromPointToInch(float distance);  // on the device's own screen

}  // namespace NodeUtil
