/*
 * Shows the current events as a grid of icons on a plate that grows with their number. refresh()
 * builds everything anew from the names in ActivityLists: it sizes the plate, adds the icons,
 * connects them to the red dots and then sends out their marks. Later changes of the record only
 * renew the marks. A click on an icon opens its event and hands over a callback that closes this
 * list.
 */
#include "events/ActivitiesList.h"

#include <algorithm>

#include "core/ActivitiesCommand.h"
#include "core/Dru.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"
#include "events/ActivityLists.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"

namespace events {
using namespace reddot;

namespace {
constexpr TextId kNoIcon = 63036_text;
constexpr Size kCell{135, 125};
constexpr int kMostInThreeColumns = 6, kMostRows = 4;
constexpr float kInset = 15, kMargin = 10, kUnfolding = 0.2f;

// The plate's number of columns. Up to six events stand in three columns, more in four; more columns are added only
// where four rows are full.
int columnsFor(int count) {
  // Seven events give max(4, 10 / 4) = 4 columns, sixteen still give 4, and seventeen give 20 / 4
  // = 5.
  return count <= kMostInThreeColumns ? 3 : std::max(4, (count + kMostRows - 1) / kMostRows);
}
}  // namespace

ActivitiesList::ActivitiesList() : BaseDialog("view/operatingActivities/ActivitiesList") {
  isPopup = false;
  setBGOpacity(0);
  OnClick("bg", [this] { dismiss(); }, {.isScale = false});
  OnClose("closeBtn", {}, {.isScale = false});
}

void ActivitiesList::refresh() {
  // Takes away what an earlier refresh has added; a node may be gone already, hence the test.
  for (auto* nodes : {&backings_, &icons_}) {
    for (const Ref<>& node : *nodes)
      if (node) node->remove();
    nodes->clear();
  }
  const auto names = model<ActivityLists>().names(ActivityLists::Events);
  // The rows are rounded up: seven names in 4 columns need (7 + 3) / 4 = 2. Without events one row
  // remains, so the plate keeps a height.
  const int columns = columnsFor(int(names.size())), rows = std::max(1, (int(names.size()) + columns - 1) / columns);
  const Size plate{kCell.width * columns, kCell.height * rows};
  panel.setSize(plate);
  listBg.setSize(plate);
  listBg.setPosition({plate.width, plate.height});
  Node& inner = InjectView("listBg2");
  inner.setSize({plate.width - kInset, plate.height - kInset});
  inner.setPosition({plate.width - 8, plate.height - 8});

  for (const std::string& name : names) addIcon(name);
  // Both lists grow in pairs and get the same grid, so each icon lies on its own backing.
  for (const auto& nodes : {backings_, icons_})
    NodeUtil::arrange(nodes, columns, kCell, {kCell.width / 2, plate.height + kCell.height / 2});
  // The icons must be connected before showMarks() emits to them.
  for (const Ref<>& icon : icons_) RedDotCommand::addSignal(icon->name, *icon);
  showMarks();
  // While the panel unfolds, its motion sets the scale and isn't disturbed.
  if (!panel.isMoving()) panel.setScale(fittingScale());
}

void ActivitiesList::showMarks() {
  for (const Ref<>& icon : icons_) RedDotCommand::emitSignal(icon->name, model<ActivityLists>().markOf(icon->name));
}

float ActivitiesList::fittingScale() const {
  // Shrinks a plate that is too wide but never enlarges one: five columns are 675 wide, so a stage
  // of 640 gives 620 / 675, about 0.92.
  return std::min(1.f, (Stage::current().size().width - 2 * kMargin) / panel.size().width);
}

void ActivitiesList::addIcon(const std::string& name) {
  const std::string picture = "Resources/operatingActivities/icon/" + name + ".png";
  // An event without a picture gets no icon and is taken out of the model. The test comes before
  // the backing is added, so no empty backing is left.
  if (!Stage::current().pictures->has(picture)) {
    model<ActivityLists>().removeNoIconActivity(name);
    if (dru.DEBUG) hint(text(kNoIcon) + "  " + name);
    return;
  }
  backings_.push_back(listBg.add(make<Sprite>("Resources/main_city/16.png")));
  Sprite& icon = listBg.add(make<Sprite>(picture));
  icon.name = name;
  icons_.push_back(icon);
  OnClick(icon, [this, name] { ActivitiesCommand::showActivity(name, guarded(life(), [this] { dismiss(); })); });
}

void ActivitiesList::onEnter() {
  listen(RECORD_CHANGED, [this] { showMarks(); });  // the minute's poll has brought the marks, too
  // Must come before the motion, as fittingScale() reads the panel's new width. The scale that
  // refresh() sets is overwritten at once by the small one from which the panel unfolds.
  refresh();
  panel.setScale(0.1f);
  panel.run(ScaleTo(kUnfolding, fittingScale()));
}

void ActivitiesList::onExit() { RedDotCommand::emitSignal(RedDotType::M_OP_ACTIVI); }

}  // namespace events
