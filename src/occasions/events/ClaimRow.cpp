/*
 * Builds the common part of an event's row: the awards, the claim button with its caption, and the
 * stamp. show() in the header stores the index before it calls the derived render(), which in turn
 * calls showAwards() and showStatus().
 */
#include "events/ClaimRow.h"

#include "award/AwardList.h"
#include "award/ClaimButton.h"
#include "rules/AwardType.h"

namespace events {
using namespace award;

namespace {
constexpr int kNameInside = 2;
constexpr float kAwardScale = 0.8f, kAwardWidth = 122, kNameFont = 19;
constexpr Size kNameRoom{148, 48};
}  // namespace

ClaimRow::ClaimRow(std::string_view layout, const Nodes& nodes, const TapOptions& tap)
    : BaseView(layout),
      button(InjectView<Button>(nodes.button)),
      caption_(InjectView<Sprite>(nodes.caption)),
      stamp_(InjectView(nodes.stamp)),
      awards_(InjectView(nodes.awards)) {
  // Reads index_ at the time of the tap, so a row that has been reused reports the data it shows
  // now.
  OnClick(
      button, [this] { tapped(index_); }, tap);
}

void ClaimRow::showAwards(const Value& awards, bool hasNames) {
  awards_.removeChildren();
  // At least 1, because the scale below is divided by it.
  const int count = std::max(1, int(awards.size()));
  auto& list = addViewTo<AwardList>(awards_, {.award = awards,
                                              .hasName = hasNames,
                                              .len = count,
                                              .type = AwardList::Left,
                                              .cellSize = {kAwardWidth, 0},
                                              .itemScale = kAwardScale});
  for (int i = 0; AwardView * item : list.getList()) {
    if (awards[i++]["type"].whole() == AwardType::TANK) {
      item->setTitlePosition(kNameInside);
    } else if (hasNames) {
      item->fitName(kNameRoom, kNameFont);
    }
  }
  // All awards are shrunk until they fit between the first one's left edge and the button.
  const float room = button.convert({}, awards_).x + kAwardWidth / 2;
  // With the button at x = 549 the room is 549 + 61 = 610. Five awards take 5 * 122 = 610 and keep
  // their size; eight take 976 and are scaled to 0.625.
  const float scale = std::min(1.f, room / (count * kAwardWidth));
  list.node().setScale(scale);
  // Scaling pulls the first award's left edge inwards, and this shift puts it back. At 0.625 the
  // edge moves from -61 to -38.125, and the shift is -22.875.
  list.node().setPosition({(scale - 1) * kAwardWidth / 2, 0});
}

void ClaimRow::showStatus(RewardStatus status, std::string_view caption) {
  showClaim(status, button, stamp_);
  button.setBright(status != RewardStatus::SoldOut && caption != Caption::kNotReached && caption != Caption::kNotOpen);
  caption_.setPicture(caption);
}

}  // namespace events
