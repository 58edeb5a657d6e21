/*
 * Shows a chapter's page with its title, map and chest, and the dialog in which the chest is
 * claimed. Three buttons stand for the chest's states: the progress decides which of them is seen,
 * and each opens the same dialog. A claim runs from getAward through CampaignService to showAward,
 * which redraws the dialog and then the page before it shows the awards.
 */
#include "campaign/ChapterSingleView.h"

#include "award/AwardCommand.h"
#include "award/AwardList.h"
#include "award/ClaimButton.h"
#include "campaign/CampaignModel.h"
#include "campaign/CampaignService.h"
#include "core/TextUtil.h"
#include "ui/DialogStyle.h"

namespace campaign {
using namespace award;

namespace {
constexpr TextId kChapterNotCleared = 6004_text;
}  // namespace

ChapterSingleView::ChapterSingleView(int chapterId)
    : BaseView("view/campaign/ChapterSingleView"), chapter_(chapterId), render(addView<ChapterMapRender>(chapter_)) {
  // The map is added after the layout's own nodes and would otherwise cover the title and the
  // chest.
  render.node().setZ(-1);
  InjectView<Sprite>("chapter").setPicture(chapter_.titlePicture());
  for (const char* chest : {"chestOffBtn", "chestOnBtn", "chestOpenBtn"})
    OnClick(chest, [this] { showChapterReward(); });
}

void ChapterSingleView::refresh() {
  const RewardStatus chest = progress().chapterChest(chapter_.chapterId);
  InjectView("chestOffBtn").setVisible(chest == RewardStatus::Unreached);
  InjectView("chestOpenBtn").setVisible(chest == RewardStatus::Claimed);
  chestOnBtnNode.setVisible(chest == RewardStatus::Claimable);
  // The effect is a child of the node that was shown above, so hiding that node later hides the
  // effect as well.
  if (chest == RewardStatus::Claimable) chestEffect.loop();
}

void ChapterSingleView::showChapterReward() {
  // The page may be gone when the dialog reports the claim; the guard ties the refresh to the
  // page's life.
  showDialog<ChapterRewardDialog>(chapter_, guarded(life(), [this] { refresh(); }));
}

ChapterRewardDialog::ChapterRewardDialog(const CampaignChapterEntity& chapter, std::function<void()> onClaimed)
    : BaseDialog("view/campaign/ChapterRewardView"), chapterId_(chapter.chapterId), onClaimed_(std::move(onClaimed)) {
  addView<DialogStyle1>(
      {.size = {700, 350}, .titleUrl = "Resources/common/title/zhangjiejiangli.png", .onClose = [this] { dismiss(); }});
  addViewTo<AwardList>(InjectView("itemList"), {.award = chapter.award(), .cellSize = {160, 180}});
  OnClick(getBtn, [this] { getAward(); });
  refresh();
}

void ChapterRewardDialog::refresh() {
  const RewardStatus chest = progress().chapterChest(chapterId_);
  award::showClaim(chest, getBtn, hasGot);
}

void ChapterRewardDialog::getAward() {
  // An unfinished chapter gets a hint, and no request is sent.
  if (progress().chapterChest(chapterId_) == RewardStatus::Unreached) return hint(text(kChapterNotCleared));
  CampaignService::getChapterAward(chapterId_, {life(), [this](const Value& reply) { showAward(reply); }});
}

void ChapterRewardDialog::showAward(const Value& reply) {
  // The service has marked the chest as claimed before this runs, so both refreshes read the new
  // state.
  refresh();
  onClaimed_();
  // The dialog stays open beneath the awards and closes only when their display calls back.
  AwardCommand::show(reply["award"], {.callback = guarded(life(), [this] { dismiss(); })});
}

}  // namespace campaign
