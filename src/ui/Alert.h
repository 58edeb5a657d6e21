// The running scene's message boxes and tips.
//
//   alert().show({.title = text(kTitle),
//                 .content = text(kQuestion),
//                 .size = {550, 260},
//                 .flags = {{text(kCancel)}, {text(kConfirm)}},
//                 .btnClickFunc = [this](int button) { if (button == 1) buy(); }});
//
// A tap beside a box closes it and calls nothing: the player has declined.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/Paragraph.h"
#include "ui/BaseView.h"

struct AlertTitle {
  AlertTitle(std::string text = {}, Color color = {}) : text(std::move(text)), color(color) {}
  std::string text;
  Color color;
};

struct AlertText {
  std::string text;
  TextStyle style = {.size = 20};
};
// The words of a message box: a plain text, or several runs of text that each have a look of their own.
struct AlertContent : std::vector<AlertText> {
  AlertContent(std::string text = {}) : vector{{std::move(text)}} {}
  AlertContent(std::initializer_list<AlertText> runs) : vector(runs) {}
};

struct AlertButton {
  std::string label;
  std::string picture = {};  // instead of the label
};

struct AlertBox {
  AlertTitle title;
  AlertContent content = {};
  Size size;
  std::vector<AlertButton> flags = {};
  // Usually the last button is blue, as it acts, and the others are red, as they lead back. True swaps these colours.
  bool isLastRed = false;
  std::function<void(int button)> btnClickFunc = {};  // `button` counts from 0; the box closes after this call
  std::string titleUrl = {};                          // a picture instead of the title's text
  std::optional<Point> contentAt = {};                // for showWithNode: the node's place, from the box's middle
};

class Alert : public BaseView {
 public:
  void show(const AlertBox& box);
  // Shows a node of the caller's instead of words. Unless `contentAt` places this node, it stands beneath the title.
  void showWithNode(Own<Node> content, const AlertBox& box);
  // Shows a tip until the next tap beside it.
  void showTip(Own<Node> tip);
  bool isOpen() const { return !node().children().empty(); }  // whether a box or a tip is shown
};

Alert& alert();
