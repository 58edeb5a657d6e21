/*
 * Places and scales nodes by their sizes and by the stage's pixels per unit, which differ between
 * x and y where the design is stretched.
 */
#include "core/NodeUtil.h"

#include "engine/Motion.h"
#include "engine/Stage.h"

// With three in a row, the node at index 4 gets column 1 and row 2, so it stands one width right
// of the origin and two heights below it. An empty entry is skipped but keeps its cell. `perRow`
// must not be 0.
void NodeUtil::arrange(const std::vector<Ref<>>& nodes, int perRow, Size cell, Point origin) {
  for (int i = 0; i < int(nodes.size()); ++i) {
    const int column = i % perRow, row = i / perRow + 1;
    if (nodes[i]) nodes[i]->setPosition(origin + Point{column * cell.width, -row * cell.height});
  }
}

// For a room of 100, a width of 200 gives 0.5, while a width of 80 gives 1, because the divisor is
// never less than the room.
void NodeUtil::shrinkToFit(Node& node, float room) { node.setScale(room / std::max(room, node.size().width)); }
void NodeUtil::growToCover(Node& node, float width) { node.setScale(std::max(1.f, width / node.size().width)); }

bool NodeUtil::isTablet() {
  const Point unit = Stage::current().pixelsPerUnit();
  return unit.x < 0.95f * unit.y;  // in other windows both differ only by rounding
}

void NodeUtil::scaleInShape(Node& node, float scale) {
  const Point unit = Stage::current().pixelsPerUnit();
  // If a unit is 0.8 pixels wide and 1 high, the height is scaled by a further 0.8, so both
  // directions cover equal pixels.
  node.setScale(scale, scale * unit.x / unit.y);
}

void NodeUtil::shrinkOnTablets(Node& node) { scaleInShape(node, isTablet() ? 0.84f : 1); }

void NodeUtil::shake(Node& node, float amplitude) {
  // Each target is reckoned from this starting place and not from the previous move, so no error
  // adds up.
  const Point here = node.position();
  const auto move = [&](float x, float y) {
    return MoveTo(0.05f, here + Point{x * amplitude, y * amplitude}).eased(backInOut);
  };
  node.run(Sequence(move(1, 1), move(-1, -1), move(0, 0), move(1, -1), move(-1, 1), move(0, 0)));
}

float NodeUtil::convertDistanceFromPointToInch(float distance) { return Stage::current().inches(distance); }
