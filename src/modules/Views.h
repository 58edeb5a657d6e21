// The layouts of downloaded modules may number their nodes, as in <sprite tag="3"/>.
#pragma once
#include "ui/BaseView.h"

// The first of a view's direct children that has this number; nothing if there is none.
inline Node* findViewByTag(const BaseView& view, int tag) {
  for (const Own<Node>& child : view.node().children())
    if (child->tag == tag) return child.get();
  return nullptr;
}
