/*
 * Looks up the kind a tank turns into at star-up and shows the info lists of both kinds side by
 * side. Control comes in through openAdvancement, which needs an entity whose kind is in the
 * config and otherwise does nothing. It then shows the screen directly, or hands Modules::start a
 * callback that asks hasStarUp first.
 */
#include "garage/PreView.h"

#include "core/NodeUtil.h"
#include "engine/ScrollView.h"
#include "garage/AdvanceInfoList.h"
#include "tank/AdvanceModel.h"
#include "ui/BaseScene.h"
#include "ui/Modules.h"
#include "ui/ViewStyle1.h"

namespace garage {
using namespace tank;

namespace {
// Needed on the isTips path, which shows the screen without asking hasStarUp.
constexpr int64_t kShownWithoutStarUp = 14;

std::optional<int64_t> starUpOf(int64_t tankId) {
  const Value special = model<AdvanceModel>().atSpecailByLevel(tankId, Advancement::kStarUpLevel);
  if (Special(special["type"].whole()) != Special::StarUp) return {};
  return special["param"].whole();
}
}  // namespace

PreView::PreView(int64_t tankId) : BaseView("view/advance/PreView") {
  addView<ViewStyle1>(
      {.titleUrl = "Resources/common/title/shengxingyulan2.png", .onExit = [this] { dismiss(); }, .showHome = true});
  const float width = node().size().width;
  Node& BG = InjectView("BG");
  NodeUtil::growToCover(BG, width);

  auto& scroll = InjectView<ScrollView>("ScrollView_1");
  auto& now = addViewTo<AdvanceInfoList>(scroll.content(), TankEntity(tankId));
  auto& then = addViewTo<AdvanceInfoList>(scroll.content(), TankEntity(starUpOf(tankId).value_or(kShownWithoutStarUp)));
  const float height = std::max(now.height(), then.height());
  scroll.setContentSize({width, height});
  // Both lists share one y and stand 480 apart at any width: with 960 they are at x 90 and 570.
  now.node().setPosition({width / 2 - 390, height});
  then.node().setPosition({width / 2 + 90, height});
}

// A kind without a star-up falls back to its own id, so it compares equal and gives false.
bool hasStarUp(int64_t tankId) { return starUpOf(tankId).value_or(tankId) != tankId; }

void openAdvancement(const Value& entry) {
  const TankEntity tank(entry["entity"]);
  if (!tank.tankConfig().exists()) return;
  const int64_t tankId = tank.tank_id;
  if (entry["isTips"].flag()) return void(showScreen<PreView>(tankId));
  // The module of advancement has only one screen, the preview, which is for tanks that still have their star-up ahead.
  const auto showPreview = [tankId] {
    if (!hasStarUp(tankId)) return Modules::sayMissing();
    showScreen<PreView>(tankId);
  };
  Modules::start("advance", showPreview, entry);
}

}  // namespace garage
