/*
 * Builds a tree of nodes from an XML layout. `read` fetches and parses the file, and `build` makes
 * a node for an element by its kind, applies the attributes that all kinds share, and does the
 * same for the children. Attributes are read through an `Element`, which remembers the names asked
 * for, so that the rest can be reported as unknown at the end. Faults are reported with file and
 * line, and building goes on with a default or an empty node. A layout inside a layout comes back
 * through `buildLayout`, and `Growth` counts across all of them.
 */
#include "engine/Layout.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <map>
#include <memory>
#include <optional>
#include <pugixml.hpp>
#include <set>
#include <utility>
#include <vector>

#include "base/Files.h"
#include "base/Log.h"
#include "base/Text.h"
#include "engine/Assets.h"
#include "engine/Button.h"
#include "engine/Digits.h"
#include "engine/Label.h"
#include "engine/ListView.h"
#include "engine/PageView.h"
#include "engine/Panel.h"
#include "engine/Placing.h"
#include "engine/ProgressBar.h"
#include "engine/RichText.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "engine/Stencil.h"
#include "engine/TableView.h"
#include "engine/TextBox.h"

namespace {
constexpr Size kRootSize{1080, 720};  // the design size of a layout whose root names none

// Limits for layouts that include themselves, or include each other again and again. All nodes within the outermost
// layout are counted together.
constexpr int kDeepest = 60, kMostNodes = 20'000;
class Growth {
 public:
  Growth() {
    // The outermost node starts the count afresh. `depth_` falls again as nodes are finished,
    // while `nodes_` only grows until then. Both are shared by everything being built, so layouts
    // must be built one at a time.
    if (depth_++ == 0) nodes_ = 0, isTold_ = false;
    ++nodes_;
  }
  ~Growth() { --depth_; }
  bool isTooMuch() const { return depth_ > kDeepest || nodes_ > kMostNodes; }
  // Asking also marks it as told. An endless layout is thus reported once, not for every node
  // beyond the limit.
  bool isTold() const { return std::exchange(isTold_, true); }

 private:
  inline static int depth_ = 0, nodes_ = 0;
  inline static bool isTold_ = false;
};

struct File {
  // The text is kept beside the parsed document because `report` needs it to find the line of a
  // fault.
  std::string name, text;
  pugi::xml_document document;

  void report(pugi::xml_node at, const std::string& fault) const { report(at.offset_debug(), fault); }
  void report(ptrdiff_t offset, const std::string& fault) const {
    // The line is one more than the line breaks before the offset: behind two of them it is 3.
    // Clamping keeps an offset outside the text, such as -1 for an unknown place, from reaching
    // beyond it.
    auto line = 1 + std::count(text.begin(), text.begin() + std::clamp<ptrdiff_t>(offset, 0, text.size()), '\n');
    reportFault(name + ".xml:" + std::to_string(line) + ": " + fault);
  }
};

// One line of a layout, read attribute by attribute. An attribute that was never read is misspelt, and reported.
class Element {
 public:
  Element(const File& file, pugi::xml_node node) : file(file), node(node) {}

  // Only referred to, so the file must outlive the element.
  const File& file;
  const pugi::xml_node node;

  // Whether the attribute is there and hasn't been read yet.
  bool has(const char* name) { return !node.attribute(name).empty() && asked_.insert(name).second; }
  std::string text(const char* name, const char* other = "") {
    // A name counts as asked even if the attribute isn't there. `has` is false once `text` or
    // `numbers` has read the name, so `has` must come first where both are used.
    asked_.insert(name);
    return node.attribute(name).as_string(other);
  }
  float number(const char* name, float other) {
    // A faulty value is reported by `numbers` and then treated like a missing one: the caller's
    // default is used. `point`, `rect` and `color` do the same.
    auto all = numbers(name, 1, 1);
    return all.empty() ? other : all[0];
  }
  bool flag(const char* name) {
    std::string word = text(name, "no");
    if (word != "yes" && word != "no") file.report(node, std::string(name) + " is yes or no");
    return word == "yes";
  }
  std::vector<float> numbers(const char* name, size_t least, size_t most) {
    std::vector<float> all;
    std::string value = text(name);
    // Missing and empty attributes give no numbers and no report.
    if (value.empty()) return all;
    const char* next = value.c_str();
    for (;;) {
      char* end;
      float number = std::strtof(next, &end);
      // `strtof` skips the blanks before a number and moves `end` only if it has read one. "540
      // 361" gives two numbers and stops at the end; "12px" gives 12 and stops at "px", which is
      // reported below.
      if (end == next) break;
      all.push_back(number);
      next = end;
    }
    // Blanks behind the last number are no fault.
    next += std::strspn(next, " ");
    if (*next) {
      file.report(node, std::string(name) + " takes numbers, not " + next);
      return {};
    }
    if (all.size() >= least && all.size() <= most) return all;
    file.report(node, std::string(name) + "=\"" + value + "\" has the wrong count of numbers");
    return {};
  }
  Point point(const char* name, Point other) {
    auto all = numbers(name, 2, 2);
    return all.empty() ? other : Point{all[0], all[1]};
  }
  Size size(const char* name = "size") {
    Point p = point(name, {});
    return {p.x, p.y};
  }
  std::optional<Rect> rect(const char* name) {
    auto all = numbers(name, 4, 4);
    return all.empty() ? std::nullopt : std::optional(Rect{all[0], all[1], all[2], all[3]});
  }
  Color color(const char* name, Color other) {
    auto all = numbers(name, 3, 4);
    if (all.empty()) return other;
    // The fourth number is the opacity; with three the colour is opaque.
    return {uint8_t(all[0]), uint8_t(all[1]), uint8_t(all[2]), uint8_t(all.size() > 3 ? all[3] : 255)};
  }
  // The element's words. The file holds them once for each language, or once for all.
  std::string words() {
    // All three are read whatever the language, so that the words of the other language aren't
    // reported as an unknown attribute.
    std::string both = text("text"), en = text("en"), cn = text("cn");
    if (en.empty() != cn.empty()) file.report(node, "its words lack a language");
    return layoutSettings().language == "en" ? en + both : cn + both;
  }
  TextStyle style() {
    TextStyle style;
    style.font = text("face");
    style.size = number("font", style.size);
    // Read in every language for the same reason. With `font` 20 and `cnFont` 24 the size is 24 in
    // "cn" and 20 otherwise; without `cnFont` it is 20 in both.
    const float chinese = number("cnFont", style.size);
    if (layoutSettings().language == "cn") style.size = chinese;
    style.color = color("color", style.color);
    style.outline = number("outline", 0);
    style.outlineColor = color("outlineColor", style.outlineColor);
    style.shadow = point("shadow", {});
    style.shadowColor = color("shadowColor", style.shadowColor);
    return style;
  }
  // Must come after everything that reads attributes, or good ones would be reported too.
  void reportUnknown() {
    for (pugi::xml_attribute attribute : node.attributes())
      if (!asked_.count(attribute.name()))
        file.report(node, std::string("a ") + node.name() + " has no " + attribute.name());
  }

 private:
  std::set<std::string> asked_;
};

Point alignment(Element& e) {
  // Parts of the width and height, with y growing upwards, so top is 1. Each word changes one side
  // only: "right" alone gives {1, 1}, right and still top.
  Point aligned{0, 1};
  for (const std::string& word : split(e.text("align", "left top"), " ")) {
    if (word == "left")
      aligned.x = 0;
    else if (word == "centre")
      aligned.x = 0.5f;
    else if (word == "right")
      aligned.x = 1;
    else if (word == "top")
      aligned.y = 1;
    else if (word == "middle")
      aligned.y = 0.5f;
    else if (word == "bottom")
      aligned.y = 0;
    else
      e.file.report(e.node, "align knows left, centre, right, top, middle and bottom, not " + word);
  }
  return aligned;
}

ScrollView::Way way(Element& e) {
  std::string way = e.text("way", "upright");
  if (way == "sideways") return ScrollView::Sideways;
  if (way == "both") return ScrollView::BothWays;
  // An unknown word is reported and then taken as upright.
  if (way != "upright") e.file.report(e.node, "way is upright, sideways or both");
  return ScrollView::Upright;
}

void dress(Sprite& sprite, Element& e) {
  if (auto slice = e.rect("slice")) sprite.setSlice(*slice);
  if (e.has("mirrored")) {
    std::string how = e.text("mirrored");
    // "across" sets only the first of the two flags, "upright" only the second, and any other word
    // both.
    sprite.setMirrored(how != "upright", how != "across");
  }
  sprite.setGrey(e.flag("grey"));
  sprite.setGlowing(e.flag("glows"));
}

// The style of a button's caption. Unless it names a font, it looks like the captions drawn on pictures: narrow
// capitals with an outline. Capitals need a larger size than Chinese signs to be as high.
TextStyle captionStyle(TextStyle style) {
  if (!style.font.empty()) return style;
  style.font = "title";
  // An outline may be wider than 2 but not narrower. In English a size of 20 then becomes 25.
  style.outline = std::max(style.outline, 2.f);
  if (layoutSettings().language == "en") style.size *= 1.25f;
  return style;
}

Own<Node> scrolling(Own<ScrollView> view, Element& e) {
  // Each setting is touched only if its attribute is there; otherwise the view keeps what its own
  // class chose.
  if (e.has("content")) view->setContentSize(e.size("content"));
  if (e.has("bounces")) view->setBounces(e.flag("bounces"));
  if (e.has("clips")) view->setClipping(e.flag("clips"));
  if (e.has("bar")) view->setScrollBar(e.flag("bar"));
  return view;
}

Own<Node> textBox(Own<TextBox> box, Element& e, const TextStyle& style) {
  // The hint looks like the typed text but for its size and colour. The element's words are the
  // hint, not text already in the box.
  TextStyle pale = style;
  pale.size = e.number("hintFont", style.size);
  pale.color = e.color("hintColor", {160, 160, 160});
  box->setPlaceholder(e.words(), pale);
  box->setPassword(e.flag("password"));
  if (e.has("limit")) box->setLimit(size_t(e.number("limit", 0)));
  return box;
}

using Maker = Own<Node> (*)(Element&);
// A maker reads the attributes that belong to its kind alone; `build` applies the shared ones
// afterwards. What a maker doesn't ask for is unknown to the kind, so `font` on a sprite is
// reported. A new kind needs an entry here, and its pictures need a look at `picturesOf`.
const std::map<std::string, Maker> kKinds = {
    {"node", [](Element&) { return make<Node>(); }},
    {"sprite",
     [](Element& e) -> Own<Node> {
       auto sprite = make<Sprite>(e.text("picture"));
       dress(*sprite, e);
       return sprite;
     }},
    {"panel",
     [](Element& e) -> Own<Node> {
       // The panel begins without a size, as `build` sets it from the `size` attribute.
       auto panel = make<Panel>(Size{}, e.color("color", {0, 0, 0, 0}));
       if (e.has("picture")) panel->setPicture(e.text("picture"));
       dress(*panel, e);
       panel->setClipping(e.flag("clips"));
       return panel;
     }},
    {"button",
     [](Element& e) -> Own<Node> {
       auto button = make<Button>(e.text("normal"), e.text("pressed"), e.text("disabled"));
       dress(*button, e);
       // The style is read even if the button has no words, so that its attributes don't count as
       // unknown. The caption is asked for only when there is something to write.
       const TextStyle style = captionStyle(e.style());
       if (std::string words = e.words(); !words.empty()) {
         Label& caption = button->caption();
         caption.setFont(style.font, style.size);
         caption.setColor(style.color);
         caption.setOutline(style.outline, style.outlineColor);
         caption.setShadow(style.shadow, style.shadowColor);
         caption.setText(words);
       }
       return button;
     }},
    {"text",
     [](Element& e) -> Own<Node> {
       auto label = make<Label>(e.words(), e.style());
       label->setAlignment(alignment(e));
       if (e.has("lineHeight")) label->setLineHeight(e.number("lineHeight", 0));
       return label;
     }},
    {"rich",
     [](Element& e) -> Own<Node> {
       auto text = make<RichText>();
       text->setAlignment(alignment(e));
       return text;
     }},
    {"digits",
     [](Element& e) -> Own<Node> {
       auto digits = make<Digits>(e.text("picture"), e.text("characters", "0123456789"));
       // Read as plain `text` and not through `words`, so digits are the same in every language.
       digits->setText(e.text("text"));
       return digits;
     }},
    {"bar",
     [](Element& e) -> Own<Node> {
       auto bar = make<ProgressBar>(e.text("picture"), e.number("percent", 100));
       dress(*bar, e);
       return bar;
     }},
    {"textbox",
     [](Element& e) {
       TextStyle style = e.style();
       return textBox(make<TextBox>(e.size(), style), e, style);
     }},
    {"textarea",
     [](Element& e) {
       TextStyle style = e.style();
       return textBox(make<TextArea>(e.size(), style), e, style);
     }},
    {"scroll", [](Element& e) { return scrolling(make<ScrollView>(e.size(), way(e)), e); }},
    {"table", [](Element& e) { return scrolling(make<TableView>(e.size(), way(e)), e); }},
    {"list", [](Element& e) { return scrolling(make<ListView>(e.size(), e.number("margin", 0)), e); }},
    {"pages",
     [](Element& e) {
       // The size is needed first, as the threshold defaults to a quarter of the width: 100 for
       // pages 400 wide.
       Size size = e.size();
       return scrolling(make<PageView>(size, e.number("threshold", size.width / 4)), e);
     }},
    {"stencil", [](Element& e) -> Own<Node> { return make<Stencil>(e.text("picture")); }},
    {"layout", [](Element& e) { return buildLayout(e.text("file")); }},
};

Placing::Rule rule(const std::vector<std::string>& pins, const char* far, const char* both, const char* near) {
  // The order of the questions decides when pins disagree: the far side goes before both sides,
  // and these before the centre. "centre top" gives Middle across and Far upwards.
  auto has = [&](const char* pin) { return std::find(pins.begin(), pins.end(), pin) != pins.end(); };
  if (has(far)) return Placing::Far;
  if (has(both)) return Placing::Both;
  // The near side gives Free, just as no pin does, and it also takes the centre away from its
  // axis: "centre left" is Free across and Middle upwards.
  return has("centre") && !has(near) ? Placing::Middle : Placing::Free;
}

// Places a node as its element says: at "540 361", or at a fraction of the parent, "115% 40".
Placing place(Node& node, Element& e, Size parent) {
  Placing placing{.designedIn = parent};
  std::string pin = e.text("pin");
  std::vector<std::string> pins = split(pin, " ");
  const std::set<std::string> known{"left", "right", "wide", "top", "bottom", "high", "centre", "broad", "cover"};
  for (const std::string& word : pins)
    if (!word.empty() && !known.count(word))
      e.file.report(e.node, "pin knows left, right, wide, top, bottom, high, centre, broad and cover, not " + word);
  // Only when `cover` stands alone. Beside other pins it is accepted but has no effect.
  placing.covers = pin == "cover";
  placing.across = placing.covers ? Placing::Middle : rule(pins, "right", "wide", "left");
  if (std::ranges::count(pins, "broad")) placing.across = Placing::Broad;
  placing.up = placing.covers ? Placing::Middle : rule(pins, "top", "high", "bottom");

  std::vector<std::string> at = split(e.text("at", "0 0"), " ");
  // A wrong count is reported and replaced by the corner, so that both entries exist below.
  if (at.size() != 2) {
    e.file.report(e.node, "at takes two numbers");
    at = {"0", "0"};
  }
  // Reads one coordinate. A percentage replaces the rule that the pins gave for this axis and is
  // also turned into a position in the parent's design size: in a parent 200 wide, "115% 40" gives
  // x = 230 with the fraction 1.15, and y = 40 with its rule unchanged.
  auto one = [&](const std::string& text, float whole, Placing::Rule& rule, float& fraction) {
    char* end;
    float number = std::strtof(text.c_str(), &end);
    if (*end != '%') {
      if (*end) e.file.report(e.node, "at takes numbers, not " + text);
      return number;
    }
    rule = Placing::Fraction;
    fraction = number / 100;
    return whole * fraction;
  };
  node.setPosition({one(at[0], parent.width, placing.across, placing.fraction.x),
                    one(at[1], parent.height, placing.up, placing.fraction.y)});
  // Notes where the node lies and how large it is in the design. Both must be set by now, which is
  // why `build` calls this after the size.
  placing.position = node.position();
  placing.size = node.size();
  return placing;
}

Own<Node> build(const File& file, pugi::xml_node source, Size parent, bool isRoot) {
  // Must live until the children are built, as the depth is the number of these objects alive at
  // once.
  const Growth growth;
  if (growth.isTooMuch()) {
    if (!growth.isTold()) file.report(source, "this layout never ends");
    // An empty node and not null, here and for unknown kinds, so that the caller can add the
    // result without asking.
    return make<Node>();
  }
  Element e(file, source);
  auto kind = kKinds.find(source.name());
  if (kind == kKinds.end()) {
    file.report(source, std::string("no such kind of node: ") + source.name());
    return make<Node>();
  }
  Own<Node> node = kind->second(e);
  if (e.has("name")) node->name = e.text("name");
  if (e.has("tag")) node->tag = int(e.number("tag", -1));
  // Kinds that take their size when they are made, such as `scroll` and `textbox`, have already
  // read it. `has` is then false, and it isn't set twice.
  if (e.has("size")) node->setSize(e.size());
  // The children are placed by their parent's size, so a root without one needs the design size
  // before they are built.
  if (isRoot && node->size() == Size{}) node->setSize(kRootSize);
  if (e.has("anchor")) node->setAnchor(e.point("anchor", {}));
  // One number scales both ways, as the first and the last are then the same.
  if (auto scale = e.numbers("scale", 1, 2); !scale.empty()) node->setScale(scale[0], scale.back());
  node->setRotation(e.number("turn", 0));
  if (e.has("skew")) node->setSkew(e.point("skew", {}));
  if (e.has("z")) node->setZ(int(e.number("z", 0)));
  node->setOpacity(int(e.number("opacity", 255)));
  // Without the attribute the tint is opaque white, 255 in all four parts.
  node->setTint(e.color("tint", {}));
  if (e.has("hidden")) node->setVisible(!e.flag("hidden"));
  if (e.has("touch")) {
    std::string touch = e.text("touch");
    if (touch != "yes" && touch != "no" && touch != "through") file.report(source, "touch is yes, no or through");
    node->setTouchable(touch != "no");
    // "through" takes touches without keeping them from what lies below; "yes" swallows them.
    node->setSwallowsTouches(touch != "through");
  }
  Placing placing = place(*node, e, parent);
  if (placing.across || placing.up) node->setPlacing(placing);
  // The last attribute has been read. The children report their own when they are built.
  e.reportUnknown();

  auto* scroll = dynamic_cast<ScrollView*>(node.get());
  // What stands inside a scrolling element belongs to its content, which moves, and not to the
  // view. The children are therefore also measured by the content's size.
  Node& home = scroll ? scroll->content() : *node;
  for (pugi::xml_node child : source.children()) home.add(build(file, child, home.size(), false));
  return node;
}

std::shared_ptr<File> read(const std::string& name) {
  static std::map<std::string, std::shared_ptr<File>> files;
  // A layout that wasn't found or couldn't be parsed leaves an empty entry, so it is looked for
  // again at the next call.
  auto& known = files[name];
  // With `readsAnew` the file is read each time and takes the old one's place. Whoever still
  // builds from the old one keeps it alive through the shared pointer.
  if (known && !layoutSettings().readsAnew) return known;
  auto file = std::make_shared<File>();
  file->name = name;
  auto text = readFile(assets().find(name + ".xml"));
  if (!text) {
    reportFault(name + ".xml: there is no such layout");
    return nullptr;
  }
  file->text = *text;
  auto result = file->document.load_string(file->text.c_str());
  if (result) return known = file;
  // Only a fault in the XML comes here. The file is still returned, and `buildLayout` gives an
  // empty node if it has no root element.
  file->report(result.offset, result.description());
  return file;  // not remembered, as a package may have mended it by the next time
}
}  // namespace

LayoutSettings& layoutSettings() {
  static LayoutSettings settings;
  return settings;
}

Own<Node> buildLayout(std::string_view name) {
  auto file = read(std::string(name));
  // Callers get a node in any case, even if the layout is missing; `read` has reported the fault
  // by then.
  if (!file || !file->document.document_element()) return make<Node>();
  pugi::xml_node source = file->document.document_element();
  Own<Node> root = build(*file, source, {}, true);
  // A root that names no size fills the stage. This must wait until the tree is built, because the
  // children note the design size of their parent in their placing, and the stage's size would be
  // the wrong measure for it.
  if (!source.attribute("size")) root->setSize(Stage::current().size());
  return root;
}

std::vector<std::string> picturesOf(std::string_view layout) {
  // Sets, so that the answer is sorted and names no picture twice.
  std::set<std::string> pictures, known;
  std::vector<std::string> files{std::string(layout)};
  while (!files.empty()) {
    const std::string name = std::move(files.back());
    files.pop_back();
    // Each layout is read once only, which also ends the search when layouts include each other.
    const auto file = known.insert(name).second ? read(name) : nullptr;
    if (!file) continue;
    // These are the attributes from which the makers in `kKinds` take pictures. A kind that reads
    // a picture under another name must have that name added here.
    for (const auto& found : file->document.select_nodes("//@picture | //@normal | //@pressed | //@disabled"))
      pictures.insert(found.attribute().value());
    // Included layouts join the list, so their pictures are found too, however deep they lie.
    for (const auto& found : file->document.select_nodes("//layout/@file")) files.push_back(found.attribute().value());
  }
  // An attribute may be there but empty, and that names no picture.
  pictures.erase("");
  return {pictures.begin(), pictures.end()};
}
