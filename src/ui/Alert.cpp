#include "ui/Alert.h"

#include <algorithm>

#include "engine/Panel.h"
#include "engine/RichText.h"
#include "engine/Stage.h"
#include "ui/BaseAlert.h"
#include "ui/BaseScene.h"

namespace {
// A tip doesn't dim the screen, so a soft shadow around its ground, the first panel in it, makes it stand out.
void layShade(Node& tip) {
  const Node* ground = &tip;
  while (!dynamic_cast<const Panel*>(ground) && !ground->children().empty()) ground = ground->children().front().get();
  const Size size = ground->size();
  Sprite& shade = tip.add(make<Sprite>("Resources/common/img/shade.png"), -1);
  shade.setSize({size.width + 560, size.height + 420});
  shade.setPosition(ground->convert({size.width / 2, size.height / 2}, tip));
}
}  // namespace

void Alert::show(const AlertBox& box) {
  auto words = make<RichText>();
  for (const AlertText& run : box.content) words->add(run.text, run.style);
  words->setAnchor({0.5f, 1});
  words->setAlignment({0.5f, 0.5f});
  words->setSize({box.size.width - 120, std::min(100.f, box.size.height - 160)});  // between title and buttons
  showWithNode(std::move(words), box);
}

void Alert::showWithNode(Own<Node> content, const AlertBox& box) {
  BaseAlert& question = addView<BaseAlert>(box, std::move(content));
  question.node().makeSheet();
  question.popIn();
}

void Alert::showTip(Own<Node> tip) {
  Node& shown = node().add(std::move(tip));
  layShade(shown);
  Node& around = shown.add(make<Node>(), -1);
  around.name = "mask";  // the escape key taps areas of this name, which closes the tip
  const Size window = Stage::current().size();
  const Point corner = shown.fromStage({0, 0}), reach = shown.fromStage({window.width, window.height}) - corner;
  around.setPosition(corner);
  around.setSize({reach.x, reach.y});
  auto remove = [&shown] { shown.remove(); };
  OnClick(around, remove, {.isScale = false});
}

Alert& alert() { return runningScene().alertSingle; }
