// Words in several styles, with pictures and other nodes between them. They stand in one line until the text is given a
// width; sizes work as for a Label. Texts are shown as they are: nothing in them is markup.
#pragma once
#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "engine/Paragraph.h"

class RichText : public Node {
 public:
  RichText();

  void add(std::string_view text, const TextStyle& style);
  // Adds a node in the midst of the words. The room kept for it is the size that it has now.
  template <class T>
  T& add(Own<T> node) {
    T& it = Node::add(std::move(node));
    makeRoom(it);
    return it;
  }
  void clear();
  void setSize(Size size) override;
  void setAlignment(Point alignment);  // as a label's
  void setLineGap(float gap);
  void shorten(float width);  // ends a longer line with "…"; for lines without nodes
  Rect written() const { return paragraph_.written(); }

  void draw(Painter& painter) override { paragraph_.draw(painter); }
  std::string words() const override;

 private:
  void makeRoom(Node& node);
  void layOut();

  std::vector<Paragraph::Run> runs_;
  std::vector<Ref<>> nodes_;  // one for each run; those of texts are empty
  Paragraph::Form form_;
  Paragraph paragraph_;
};
