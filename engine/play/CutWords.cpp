#include "engine/play/CutWords.h"

#include <algorithm>
#include <cmath>

#include "base/Text.h"
#include "engine/Boxes.h"
#include "engine/Button.h"
#include "engine/Panel.h"
#include "engine/RichText.h"
#include "engine/ScrollView.h"
#include "engine/TextBox.h"

namespace {
constexpr float kSlack = 2;  // units that words may stick out, as letters don't fill their boxes to the edge

// The box that a node's words cover, in the node's own space.
Rect written(const Node& node) {
  if (auto* label = dynamic_cast<const Label*>(&node)) return label->written();
  if (auto* text = dynamic_cast<const RichText*>(&node)) return text->written();
  return {0, 0, node.size().width, node.size().height};
}

// Where a node's words lie in the box of a node around it.
struct Fit {
  Point low, high;
  Size box;

  Fit(const Node& words, const Node& around) : box(around.size()) {
    const Rect own = written(words);
    const Point a = words.convert({own.x, own.y}, around);
    const Point b = words.convert({own.x + own.width, own.y + own.height}, around);
    low = {std::min(a.x, b.x), std::min(a.y, b.y)};
    high = {std::max(a.x, b.x), std::max(a.y, b.y)};
  }
  float overSides() const { return std::max(-low.x, high.x - box.width); }
  float overEnds() const { return std::max(-low.y, high.y - box.height); }
  float over() const { return std::max(overSides(), overEnds()); }
  bool isBeyond() const { return high.x <= 0 || high.y <= 0 || low.x >= box.width || low.y >= box.height; }
  // Whether the words stand on a button's face, unlike the name beneath an icon or the number on its corner.
  bool isOnFace() const {
    const Point middle = (low + high) * 0.5f;
    return Rect{0, box.height / 4, box.width, box.height / 2}.contains(middle);
  }
};

std::string by(float units) { return " by " + numberText(std::round(units)); }

std::string pathOf(const Node& node) {
  std::vector<std::string> names;
  for (const Node* step = &node; step; step = step->parent())
    if (!step->name.empty() && (names.empty() || step->view())) names.insert(names.begin(), step->name);
  return join(names, "/");
}

std::string quoted(const Node& words) { return pathOf(words) + " \"" + replaceAll(words.words(), "\n", " ") + "\""; }

std::string outOfButton(const Node& words) {
  for (const Node* around = words.parent(); around && !around->wantsDrags(); around = around->parent()) {
    if (!dynamic_cast<const Button*>(around)) continue;
    const Fit fit(words, *around);
    return fit.isOnFace() && fit.over() > kSlack ? "sticks out of its button" + by(fit.over()) : "";
  }
  return "";
}

std::string cutByEdge(const Node& words) {
  for (const Node* around = &words; around; around = around->parent())
    if (around->isMoving()) return "";
  bool scrollsSideways = false, scrollsUpright = false;
  for (const Node* around = words.parent(); around; around = around->parent()) {
    if (auto* view = dynamic_cast<const ScrollView*>(around)) {
      if (view->isScrolling()) return "";
      scrollsSideways |= view->content().size().width > view->size().width;
      scrollsUpright |= view->content().size().height > view->size().height;
    }
    const bool isWindow = !around->parent();
    if (!isWindow && !around->hidesOutside()) continue;
    const Fit fit(words, *around);
    if (fit.isBeyond()) return "";
    const float over = std::max(scrollsSideways ? 0 : fit.overSides(), scrollsUpright ? 0 : fit.overEnds());
    if (over > kSlack) return (isWindow ? "sticks out of the window" : "is cut off by " + pathOf(*around)) + by(over);
  }
  return "";
}

std::string trouble(const Node& words) {
  // A typed text scrolls with the caret, so only the placeholder has to fit.
  if (auto* box = dynamic_cast<const TextBox*>(&words))
    return box->text().empty() && box->hidesOutside() ? "is cut off by its box" : "";
  if (written(words) == Rect{}) return "";
  if (const float over = Fit(words, words).over(); over > kSlack) return "runs over its box" + by(over);
  const std::string out = outOfButton(words);
  return out.empty() ? cutByEdge(words) : out;
}

void look(const Node& node, std::vector<std::string>& found) {
  if (!node.visible() || node.opacity() == 0 || !node.toParent().canInvert()) return;
  if (!node.words().empty())
    if (const std::string what = trouble(node); !what.empty()) found.push_back(quoted(node) + " " + what);
  for (const auto& child : node.children()) look(*child, found);
}

// A node with words, or one that may hide words. They are listed in the order in which they are drawn.
struct Drawn {
  const Node* node;
  Rect at;
  bool isWords;
};

bool isGround(const Node& node) {
  constexpr int kDense = 200;
  auto* panel = dynamic_cast<const Panel*>(&node);
  auto* sprite = dynamic_cast<const Sprite*>(&node);
  return node.opacity() >= kDense && ((panel && panel->color().a >= kDense) || (sprite && sprite->picture()));
}

// Lists a node and its family. Moving nodes are left out, for they only pass by.
void list(const Node& node, Rect window, std::vector<Drawn>& drawn) {
  if (!node.visible() || node.opacity() == 0 || !node.toParent().canInvert() || node.isMoving()) return;
  if (node.hidesOutside()) window = common(window, boxOnStage(node));
  auto child = node.children().begin();
  for (; child != node.children().end() && (*child)->z() < 0; ++child) list(**child, window, drawn);
  const bool isWords = !node.words().empty();
  const Rect at = common(window, boxOnStage(node, written(node)));
  if ((isWords || isGround(node)) && at.width > 0 && at.height > 0) drawn.push_back({&node, at, isWords});
  for (; child != node.children().end(); ++child) list(**child, window, drawn);
}

// Whether one node's words lie on another's. Letters don't fill their boxes, so neighbours may touch. Words in the
// midst of a rich text don't count, nor those on a text with a row of blanks: there room is kept for them.
bool liesOn(const Drawn& upper, const Drawn& lower) {
  constexpr float kLetter = 14, kOfHeight = 0.45f;
  const Rect both = common(upper.at, lower.at);
  return both.width > kLetter && both.height > kOfHeight * std::min(upper.at.height, lower.at.height) &&
         !(dynamic_cast<const RichText*>(lower.node) && upper.node->isWithin(*lower.node)) &&
         lower.node->words().find("    ") == std::string::npos;
}
}  // namespace

std::vector<std::string> cutWords(Node& scene) {
  std::vector<std::string> found;
  look(scene, found);
  return found;
}

std::vector<std::string> wordsOnWords(const Node& scene) {
  std::vector<Drawn> drawn;
  list(scene, {0, 0, scene.size().width, scene.size().height}, drawn);
  std::vector<std::string> found;
  for (auto upper = drawn.begin(); upper != drawn.end(); ++upper) {
    for (auto lower = drawn.begin(); lower != upper; ++lower) {
      if (!upper->isWords || !lower->isWords || !liesOn(*upper, *lower)) continue;
      const Point middle = middleOf(common(upper->at, lower->at));
      const auto hidesIt = [&](const Drawn& between) { return !between.isWords && between.at.contains(middle); };
      if (std::none_of(lower + 1, upper, hidesIt))
        found.push_back(quoted(*upper->node) + " lies on " + quoted(*lower->node));
    }
  }
  return found;
}
