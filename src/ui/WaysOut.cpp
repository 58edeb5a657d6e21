#include "ui/WaysOut.h"

bool leadsOut(const Node& node) {
  for (const Node* view = &node; view; view = view->parent())
    if (isWayOut(view->name, node.name)) return true;
  return false;
}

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
