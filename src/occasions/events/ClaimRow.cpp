#include "events/ClaimRow.h"

#include "award/AwardList.h"
#include "award/ClaimButton.h"
#include "rules/AwardType.h"

namespace events {
using namespace award;

namespace {
constexpr int kMostAwards = 4, kNameInside = 2;
constexpr float kAwardScale = 0.8f, kAwardWidth = 122, kNameFont = 19;
constexpr Size kNameRoom{148, 48};
}  // namespace

ClaimRow::ClaimRow(std::string_view layout, const Nodes& nodes, const TapOptions& tap)
    : BaseView(layout),
      button(InjectView<Button>(nodes.button)),
      caption_(InjectView<Sprite>(nodes.caption)),
      stamp_(InjectView(nodes.stamp)),
      awards_(InjectView(nodes.awards)) {
  OnClick(
      button, [this] { tapped(index_); }, tap);
}

void ClaimRow::showAwards(const Value& awards, bool hasNames) {
  Value shown = Value::list();
  for (const Value& award : awards.items())
    if (shown.size() < kMostAwards) shown.add(award);
  awards_.removeChildren();
  const auto& list = addViewTo<AwardList>(awards_, {.award = shown,
                                                    .hasName = hasNames,
                                                    .len = kMostAwards,
                                                    .type = AwardList::Left,
                                                    .cellSize = {kAwardWidth, 0},
                                                    .itemScale = kAwardScale});
  for (int i = 0; AwardView * item : list.getList()) {
    if (shown[i++]["type"].whole() == AwardType::TANK) {
      item->setTitlePosition(kNameInside);
    } else if (hasNames) {
      item->name.setFont("", kNameFont);
      item->name.setSize(kNameRoom);
    }
  }
}

void ClaimRow::showStatus(RewardStatus status, std::string_view caption) {
  showClaim(status, button, stamp_);
  button.setBright(status != RewardStatus::SoldOut && caption != Caption::kNotReached);
  caption_.setPicture(caption);
}

}  // namespace events
