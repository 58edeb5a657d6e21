// Boxes on the stage: where a node lies there, and where two boxes overlap.
#pragma once
#include <algorithm>
#include <cmath>

#include "engine/Node.h"

// The upright box on the stage that encloses a part of the node, however the node is turned.
inline Rect boxOnStage(const Node& node, const Rect& part) {
  const Transform t = node.toStage();
  const Point corner = t({part.x, part.y}), along = t({part.x + part.width, part.y}) - corner,
              up = t({part.x, part.y + part.height}) - corner;
  return {corner.x + std::min(along.x, 0.f) + std::min(up.x, 0.f),
          corner.y + std::min(along.y, 0.f) + std::min(up.y, 0.f), std::abs(along.x) + std::abs(up.x),
          std::abs(along.y) + std::abs(up.y)};
}
inline Rect boxOnStage(const Node& node) { return boxOnStage(node, {0, 0, node.size().width, node.size().height}); }

inline Point middleOf(const Rect& box) { return {box.x + box.width / 2, box.y + box.height / 2}; }
inline Point middleOf(const Node& node) { return middleOf(boxOnStage(node)); }

// Where two boxes overlap. The width or height is negative if they lie apart.
inline Rect common(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}
