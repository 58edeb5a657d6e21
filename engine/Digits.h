// A number, or any other text, written with the equal cells of one picture, which lie side by side.
#pragma once
#include <string>
#include <string_view>

#include "engine/Node.h"
#include "engine/Pictures.h"

class Digits : public Node {
 public:
  // `characters` are what the picture's cells show, in their order: "-+0123456789".
  explicit Digits(std::string_view picture = {}, std::string_view characters = "0123456789");

  void setText(std::string_view text);  // characters that the picture lacks are left out
  const std::string& text() const { return text_; }

  void draw(Painter& painter) override;
  std::string words() const override { return text_; }

 private:
  Picture picture_;
  std::string characters_, text_, shown_;
  Size cell_;
};
