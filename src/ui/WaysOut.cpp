/*
 * Climbs from the node to the root, trying each name as the layout.
 */
#include "ui/WaysOut.h"

bool leadsOut(const Node& node) {
  for (const Node* view = &node; view; view = view->parent())
    if (isWayOut(view->name, node.name)) return true;
  return false;
}
