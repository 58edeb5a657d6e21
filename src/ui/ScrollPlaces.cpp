/*
 * Notes the offset of each list when constructed and scrolls the lists back when destroyed, so the
 * object must live until the new views stand.
 */
#include "ui/ScrollPlaces.h"

#include <algorithm>
#include <functional>

#include "engine/ScrollView.h"

namespace {
// The child's number tells siblings of the same name apart, as in "/row0/row1". Lists within a
// list aren't visited.
void eachScrollView(Node& node, const std::string& way,
                    const std::function<void(ScrollView&, const std::string&)>& act) {
  if (auto* view = dynamic_cast<ScrollView*>(&node)) return act(*view, way);
  for (int number = 0; const auto& child : node.children())
    eachScrollView(*child, way + "/" + child->name + std::to_string(number++), act);
}
}  // namespace

ScrollPlaces::ScrollPlaces(Node& family) : family_(family) {
  eachScrollView(family, "", [this](ScrollView& view, const std::string& way) { places_[way] = view.offset(); });
}

ScrollPlaces::~ScrollPlaces() {
  if (!family_) return;
  eachScrollView(*family_, "", [this](ScrollView& view, const std::string& way) {
    const auto former = places_.find(way);
    if (former == places_.end() || view.offset() == former->second) return;
    // The new list may be shorter: a former offset of 900 becomes 600 if it ends there.
    view.scrollTo({std::min(former->second.x, view.rightEdge().x), std::min(former->second.y, view.bottomEdge().y)});
  });
}
