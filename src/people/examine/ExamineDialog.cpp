/*
 * Shows the head of another commander's page and hosts its four tabs. The data comes from
 * ExamineModel, which has to be filled before the dialog is built, because the constructor already
 * draws from it. The tabs read the same model themselves.
 */
#include "examine/ExamineDialog.h"

#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "examine/ExamineTabs.h"
#include "player/UserResUtil.h"
#include "rules/modules/People.h"
#include "ui/DialogStyle.h"
#include "ui/TabHost.h"

namespace examine {
namespace {
constexpr TextId kFormation = 10001_text, kTechnology = 10002_text, kAchievements = 10003_text, kSouls = 48022_text;
constexpr TextId kRanking = 4027_text;
constexpr int kWritingTab = 3;  // the mailbox's tab that opens with the form for a new mail

// The numbers follow the order of the labels given to TabHost in the constructor, so both must be
// changed together. Every number but 0, 1 and 2 gives the souls.
Own<Node> createContent(int tab) {
  if (tab == 0) return create<ExamineFormation>();
  if (tab == 1) return create<ExamineTech>();
  if (tab == 2) return create<ExamineAchievement>();
  return create<ExamineSoul>();
}
}  // namespace

ExamineDialog::ExamineDialog(bool offersMail) : BaseDialog("view/examine/ExamineDialog") {
  addView<DialogStyle2>(
      {.size = {896, 620}, .offset = {0, -20}, .titleUrl = "Resources/common/title/chakan.png", .onClose = [this] {
         dismiss();
       }});
  InjectView("mailBtn").setVisible(offersMail);
  // The nickname is copied when the dialog is built, so a later change of the model doesn't alter
  // the receiver.
  OnClick("mailBtn", [name = model<ExamineModel>().nickname] {
    MainCommand::viewRedirectByModuleType(ModuleType::MAIL,
                                          Value::record({{"defaultIdx", kWritingTab}, {"name", name}}));
  });
  refresh();
  auto& host = addViewTo<TabHost>(
      InjectView("panel"),
      {.tabs = {text(kFormation), text(kTechnology), text(kAchievements), text(kSouls)}, .onCreate = createContent});
  host.tab.node().setPosition({120, 535});
}

void ExamineDialog::refresh() {
  const auto& commander = model<ExamineModel>();
  InjectView<Sprite>("userIcon").setPicture(player::getRoleIconByHeadType(commander.headIcon));
  InjectView<Label>("userName").setText(commander.nickname);
  InjectView<Label>("level").setText(fillIn("Lv.%d", commander.level));
  // A commander without an arena rank gets "-" in place of the number.
  InjectView<Label>("rank").setText(text(kRanking) + " " + commander.pvp_rank.text("-"));
  power.update(commander.fight_power);
}

}  // namespace examine
