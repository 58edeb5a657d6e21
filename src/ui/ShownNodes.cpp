/*
 * Collects nodes from front to back: children from last to first, then their parent. A hidden node
 * leaves out everything below it.
 */
#include "ui/ShownNodes.h"

namespace {
void collect(Node& node, bool (*suits)(const Node&), std::vector<Node*>& found) {
  if (!node.visible()) return;
  for (auto child = node.children().rbegin(); child != node.children().rend(); ++child) collect(**child, suits, found);
  if (suits(node)) found.push_back(&node);
}
}  // namespace

std::vector<Node*> shownNodes(Node& family, bool (*suits)(const Node&)) {
  std::vector<Node*> found;
  collect(family, suits, found);
  return found;
}
