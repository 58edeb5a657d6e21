/*
 * Keeps runs and nodes in step, so that an index means the same piece in both lists. Changes to
 * them or to the form end in layOut(). It sets the paragraph anew, then moves the nodes into their
 * rooms.
 */
#include "engine/RichText.h"

#include <cmath>

RichText::RichText() { setAnchor({0.5f, 0.5f}); }

void RichText::add(std::string_view text, const TextStyle& style) {
  runs_.push_back({std::string(text), style});
  nodes_.push_back(nullptr);
  layOut();
}

void RichText::makeRoom(Node& node) {
  Size size{node.size().width * std::abs(node.scaleX()), node.size().height * std::abs(node.scaleY())};
  runs_.push_back({{}, {}, size});
  nodes_.push_back(node);
  layOut();
}

void RichText::clear() {
  for (const Ref<>& node : nodes_)
    if (node) node->remove();
  runs_.clear(), nodes_.clear();
  layOut();
}

void RichText::setSize(Size size) {
  form_.box = size;
  layOut();
}

void RichText::setAlignment(Point alignment) {
  form_.alignment = alignment;
  layOut();
}

void RichText::setLineGap(float gap) {
  form_.lineGap = gap;
  layOut();
}

void RichText::shorten(float width) {
  form_.longest = width;
  layOut();
}

void RichText::layOut() {
  paragraph_.set(runs_, form_);
  // Qualified, because this class's own setSize() would call layOut() again without end.
  Node::setSize(paragraph_.size());
  for (size_t i = 0; i < nodes_.size(); ++i) {
    if (!nodes_[i]) continue;
    // The paragraph tells a room's middle, but a position is the anchor's: anchor 0 in a room 40
    // wide shifts x by -20.
    Point fromMiddle = nodes_[i]->anchor() - Point{0.5f, 0.5f};
    Size room = *runs_[i].room;
    nodes_[i]->setPosition(paragraph_.middleOf(i) + Point{fromMiddle.x * room.width, fromMiddle.y * room.height});
  }
  changed();
}

std::string RichText::words() const {
  std::string words;
  for (const Paragraph::Run& run : runs_) words += run.text;
  return words;
}
