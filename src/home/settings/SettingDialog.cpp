/*
 * Fills the settings dialog and gives its buttons their actions. showAccount and showSound read
 * the present state each time, so they serve both the constructor and the taps that change
 * something. Buttons that lead to another module mostly go through open, which closes this dialog
 * on the way. What is visible, and what a tap does, depends on the audit flag, the language and
 * whether the player is a visitor.
 */
#include "settings/SettingDialog.h"

#include "account/LoginModel.h"
#include "core/DRUPlaySound.h"
#include "core/Dru.h"
#include "core/InternationalUtil.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "entrance/LoginService.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Home.h"
#include "rules/modules/People.h"
#include "rules/modules/Trade.h"
#include "ui/DialogStyle.h"
#include "ui/Modules.h"
#include "ui/ScenesManager.h"

namespace settings {
using namespace player;

namespace {
constexpr TextId kAccountSafety = 30001_text, kPushMessages = 30002_text, kBindAccount = 30004_text,
                 kIsBound = 30005_text;
constexpr int kCustomerService = 4;  // the tab in the mailbox
}  // namespace

SettingDialog::SettingDialog() : BaseDialog("view/setting/SettingDialog") {
  addView<DialogStyle1>(
      {.size = {560, 540}, .titleUrl = "Resources/common/title/youxishezhi.png", .onClose = [this] { dismiss(); }});
  showAccount();
  showSound();

  OnClick("binding", [this] { open(ModuleType::BIND_ACCOUNT); });
  OnClick("changeServer", [] { ScenesManager::showLoginScene(); });
  OnClick("announceBtn", [this] { open(ModuleType::MAIL); });
  OnClick("soundBtn", [this] {
    DRUPlaySound::setsoundOn(!DRUPlaySound::soundOn());
    // Asks for the state after the switch has turned, so the music starts only when the sound has
    // just come on.
    if (DRUPlaySound::soundOn()) DRUPlaySound::playMusic(SoundType::M_W_BG_MS, true, true);
    showSound();
  });
  OnClick("accountBtn", [] { hint(text(kAccountSafety)); });
  OnClick("helpBtn", [this] {
    dismiss();
    Modules::start("help");
  });
  OnClick("chatBtn", [this] { open(ModuleType::BLACKLIST); });
  OnClick("giftBtn", [this] { open(ModuleType::CD_KEY); });
  OnClick("cusServiceBtn", [this] { open(ModuleType::MAIL, Value::record({{"defaultIdx", kCustomerService}})); });
  // This button has two uses: for "cn" it only shows a hint, and for other languages it binds a
  // partner account. The account lines are then filled again, because the player may no longer be
  // a visitor.
  OnClick("pushBtn", [this] {
    if (dru.language == "cn") return hint(text(kPushMessages));
    entrance::LoginService::bindPartnerAccount({life(), [this](const Value&) { showAccount(); }});
  });

  for (const char* name : {"binding", "accountBtn", "helpBtn", "chatBtn", "giftBtn", "cusServiceBtn", "pushBtn"})
    InjectView(name).setVisible(!dru.isAudit);
  // Must follow the loop, which would make the button visible again. It can only hide: during an
  // audit the button stays hidden whatever isShowBinding says.
  if (!InternationalUtil::isShowBinding()) InjectView("binding").setVisible(false);
}

void SettingDialog::showAccount() {
  const auto& login = model<account::LoginModel>();
  const account::PlayerInfoEntity& player = login.getPlayerInfoEntity();
  // The text has to be set before the line is shrunk, because its length decides whether it fits
  // the parent's width.
  const auto show = [this](const char* label, const std::string& words) {
    auto& line = InjectView<Label>(label);
    line.setText(words);
    NodeUtil::shrinkToFit(line, line.parent()->size().width);
  };
  show("account", player.nickname);
  show("id", std::to_string(commander().kid));
  // Without a last district the line keeps the words it has.
  if (const account::DistrictEntity* district = login.getLastDistrictEntity())
    show("server", district->s_name + "-" + district->name);
  InjectView<Label>("binding").setText(text(player.isVisitor() ? kBindAccount : kIsBound));
  // Follows the button's two uses: where a tap binds an account, it is offered to visitors only.
  // For "cn" it just gives a hint and needs no such state.
  if (dru.language != "cn") InjectView<Button>("pushBtn").setOffered(player.isVisitor());
}

void SettingDialog::showSound() {
  InjectView<Sprite>("sound_text")
      .setPicture(DRUPlaySound::soundOn() ? "Resources/common/txt/guanbiyinyue.png"
                                          : "Resources/common/txt/kaiqiyinyue.png");
}

void SettingDialog::open(const char* moduleType, const Value& extendData) {
  // After this only the arguments are used and no member of the dialog, so it doesn't matter if
  // the dialog has already gone.
  dismiss();
  MainCommand::viewRedirectByModuleType(moduleType, extendData);
}

}  // namespace settings
