/*
 * Shows a list of awards in a dialog. Up to three stand in a fixed container, a longer list goes
 * into a scroll view. Closing the dialog runs the caller's callback and moves the guide on.
 */
#include "award/AwardGetDialog.h"

#include "award/AwardList.h"
#include "core/GuideGate.h"
#include "engine/ScrollView.h"

namespace {
constexpr size_t kOneRow = 3;
constexpr char kGuideStep[] = "SG_123";
}  // namespace

AwardGetDialog::AwardGetDialog(const Value& award, std::function<void()> callback, bool isPub)
    : BaseDialog("view/common/AwardGetDialog"), callback_(std::move(callback)) {
  OnClick(closeBtn, [this] { confirm(); }, {.audioType = SoundType::BTN_CLOSE});
  const AwardList::Params params{.award = award, .isPub = isPub};
  auto& scrollView = InjectView<ScrollView>("scrollView");
  scrollView.setVisible(award.size() > kOneRow);
  if (award.size() <= kOneRow) {
    addViewTo<AwardList>(InjectView("container"), params).node().setPosition({-238, 200});
    return;
  }
  auto& list = addViewTo<AwardList>(scrollView.content(), params);
  // The content takes the list's own height, so the list has to be built before this size is set.
  scrollView.setContentSize({scrollView.size().width, list.getHeight()});
  list.node().setPosition({160, list.getHeight() + 100});
}

void AwardGetDialog::onEnter() { guideGate().targets[kGuideStep] = closeBtn; }

// The callback may be empty. The guide moves on last, after whatever the callback has opened.
void AwardGetDialog::confirm() {
  dismiss();
  if (callback_) callback_();
  guideGate().next();
}
