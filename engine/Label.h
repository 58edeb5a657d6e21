// Words on the stage. A label is as large as its words until it is given a size. Then the words wrap at its width and
// are aligned in it; a side given as 0 still follows the words. A label's position is that of its middle.
#pragma once
#include <string>
#include <string_view>

#include "engine/Node.h"
#include "engine/Paragraph.h"

class Label : public Node {
 public:
  explicit Label(std::string_view text = {}, const TextStyle& style = {});

  void setText(std::string_view text);
  const std::string& text() const { return run_.text; }
  void setFont(const std::string& font, float size);
  void setColor(Color color);
  void setOutline(float width, Color color = {0, 0, 0});
  void setShadow(Point offset, Color color = {0, 0, 0});
  void setSize(Size size) override;
  void setAlignment(Point alignment);  // like an anchor: {0, 1}, as at first, is left and top
  void setLineHeight(float height);
  Rect written() const { return paragraph_.written(); }

  void draw(Painter& painter) override { paragraph_.draw(painter); }
  std::string words() const override { return text(); }

 private:
  void layOut();

  Paragraph::Run run_;
  Paragraph::Form form_;
  Paragraph paragraph_;
};
