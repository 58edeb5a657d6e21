// What several screens do with nodes.
#pragma once
#include <vector>

#include "engine/Node.h"

namespace NodeUtil {

// Places nodes in rows, from left to right and downwards. The first row lies one cell below the origin.
void arrange(const std::vector<Ref<>>& nodes, int perRow, Size cell, Point origin);

// Scales a node down if it is wider than its room, as long names are; or up if it leaves some bare, as a backdrop does
// in a very wide window.
void shrinkToFit(Node& node, float room);
void growToCover(Node& node, float width);

// 4:3 tablets stretch the design, so their units are higher than wide. A picture scaled in this way keeps its own shape
// there, too.
bool isTablet();
void scaleInShape(Node& node, float scale);
// A figure that would crowd such a tablet's window is smaller there.
void shrinkOnTablets(Node& node);

// Throws a node to and fro by that much, as a hit does, and back to where it was.
void shake(Node& node, float amplitude);

float convertDistanceFromPointToInch(float distance);  // on the device's own screen

}  // namespace NodeUtil
