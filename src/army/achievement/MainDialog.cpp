/*
 * Switches between the two pages of the manual and shows the player's purple and orange iron above
 * them. The amounts are read again on entering and whenever the achievements' event arrives, while
 * choose() decides which page is visible.
 */
#include "achievement/MainDialog.h"

#include "achievement/AchievementView.h"
#include "core/EventUtil.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "functions/FunctionOpen.h"
#include "player/UserInfoModel.h"
#include "rules/Manual.h"
#include "ui/DialogStyle.h"
#include "ui/HelpDialog.h"

namespace achievement {
using namespace player;

namespace {
// The values index kRules and the tab texts in the constructor, so all three must keep the same
// order.
enum Tab { Pictures, Achievements };
constexpr TextId kPictures = 1013_text, kAchievements = 1014_text, kLevelTooLow = 1015_text;
constexpr int kRules[] = {6, 7};  // which text the help button shows, by tab
}  // namespace

MainDialog::MainDialog() : BaseDialog("view/achievement/MainDialog") {
  addView<DialogStyle2>(
      {.size = {916, 580}, .titleUrl = "Resources/common/title/tanketujian.png", .onClose = [this] { dismiss(); }});
  tabs_ = &addViewTo<TabButtonGroup>(InjectView("tabs"), {.tabs = {text(kPictures), text(kAchievements)},
                                                          .onChosen = [this](int tab) { choose(tab); }});
  OnClick(
      "helpBtn", [this] { showDialog<HelpDialog>(kRules[tabs_->chosen()]); }, kFirmTap);
}

void MainDialog::onEnter() {
  listen(EventUtil::ACHIEVEMENT_RESCOURES_CHANGE, [this] { refresh(); });
  refresh();
}

void MainDialog::choose(int tab) {
  // A player exactly at the opening level gets in. One below it is sent back before the page is
  // made.
  if (tab == Achievements && commander().level < functions::openLevelOfRow(Manual::kAchievementsFunction)) {
    hint(text(kLevelTooLow));
    return tabs_->switchTo(Pictures);
  }
  if (tab == Achievements && !achievements_) achievements_ = panel.add(create<AchievementView>());
  // The page may not exist yet when the pictures are chosen first. Once made, it is only hidden,
  // not destroyed.
  if (achievements_) achievements_->setVisible(tab == Achievements);
  pictures.node().setVisible(tab == Pictures);
  // Stars bought on the other tab change the totals beside the pictures, so these are drawn again
  // on each switch.
  pictures.refresh();
}

void MainDialog::refresh() {
  InjectView<Label>("purpleIron").setText(std::to_string(commander().purpleIron()));
  InjectView<Label>("orangeIron").setText(std::to_string(commander().orangeIron()));
}

}  // namespace achievement
