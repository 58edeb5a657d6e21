/*
 * Rebuilds the whole grid on each update: the old views are removed, each award gets a new one,
 * and NodeUtil places them. `list_` holds plain pointers to views that the child nodes own, so
 * pointers taken from getList must not be kept across an update.
 */
#include "award/AwardList.h"

#include "award/ItemIcon.h"
#include "core/NodeUtil.h"
#include "rules/FeatureAwards.h"

namespace award {

namespace {
constexpr float kBetweenNames = 14;
}

AwardList::AwardList(const Params& params) : params_(params) { update(params.award); }

void AwardList::update(const Value& award) {
  node().removeChildren();
  list_.clear();
  std::vector<Ref<>> places;
  for (const Value& one : award.items()) {
    ItemData data = getItemData(one);
    // The name is scaled along with the item, so the cell's width is divided by the scale first: a
    // cell of 160 at scale 0.8 leaves 160 / 0.8 - 14 = 186.
    data.size.width = std::min(data.size.width, params_.cellSize.width / params_.itemScale - kBetweenNames);
    Node& place = node().add(createAwardView(data));
    auto& item = viewOf<AwardView>(place);
    item.fatherSprite.setSwallowsTouches(false);
    item.showTitle(params_.hasName);
    if (one["type"].whole() == AwardType::TYPE_SOUL)
      static_cast<ItemIcon&>(item).num.setText("Lv." + one["level"].text("1"));
    if (params_.isPub) place.add(make<Sprite>("Resources/common/img/pubflag.png"));
    place.setScale(params_.itemScale);
    places.push_back(place);
    list_.push_back(&item);
  }

  const int missing = std::max(0, params_.len - int(list_.size()));
  // Two awards with `len` 3 and cells 240 wide leave one place missing: Right shifts them by 240,
  // Centre by 120.
  const float indent = params_.type == Left ? 0 : missing * params_.cellSize.width / (params_.type == Right ? 1 : 2);
  NodeUtil::arrange(places, params_.len, params_.cellSize, {indent, 0});
}

float AwardList::getHeight() const {
  const int rows = (int(list_.size()) + params_.len - 1) / params_.len;
  return rows * params_.cellSize.height;
}

}  // namespace award
