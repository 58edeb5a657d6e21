/*
 * Builds three small windows: a player's card, a question before he is blocked, and a prompt for a
 * name. What a button leads to comes in as a callback or goes out through MainCommand or the
 * blacklist. Buttons that finish with a window dismiss it first and run their action afterwards.
 */
#include "chat/Dialogs.h"

#include "blacklist/BlackModel.h"
#include "chat/ChatMessage.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Button.h"
#include "engine/TextBox.h"
#include "player/UserResUtil.h"
#include "rules/modules/People.h"
#include "ui/DialogStyle.h"

namespace chat {
namespace {
constexpr TextId kName = 69001_text, kNoLegion = 90019_text;
constexpr int kWritingTab = 3;  // the mailbox's tab that opens with the form for a new mail

// The words are cut to kLongestName before the font is shrunk, so that a very long name can't make
// the label tiny.
void setFitted(Label& label, const std::string& words, float width) {
  label.setText(shortened(words, kLongestName));
  NodeUtil::shrinkToFit(label, width);
}

// The mailbox counts defaultIdx from 1, so 3 is its third tab, whose form takes the name as the
// receiver.
void writeTo(const Value& user) {
  MainCommand::viewRedirectByModuleType(
      ModuleType::MAIL, Value::record({{"defaultIdx", kWritingTab}, {"uid", user["id"]}, {"name", user["name"]}}));
}

// The id is captured by value, because the player answers long after this call has returned.
void askToBlock(const Value& id) {
  showDialog<BlockDialog>([id] {
    if (id.exists()) blacklist::BlackModel::block(id.whole());
  });
}
}  // namespace

UserInfoDialog::UserInfoDialog(const Params& params) : BaseDialog("view/chat/UserInfoDialog") {
  const Value user = params.user;
  isCanceledOnTouchOutside = true;
  addView<DialogStyle5>({.size = {564, 300}});
  setFitted(InjectView<Label>("Text_name"), user["name"].text(), 320);
  setFitted(InjectView<Label>("Text_1_0_0_0"), user["login_name"].text(text(kNoLegion)), 250);
  auto& icon = InjectView<Sprite>("Image_icon");
  icon.setPicture(player::getRoleIconByHeadType(user["icon"].text()));
  icon.setSize({140, 140});

  const auto leaveFor = [this](const char* button, std::function<void()> action) {
    OnClick(button, [this, action] { dismiss(), action(); });
  };
  // These two buttons need the other player's id, which isn't known if he was addressed by a typed name.
  for (const char* name : {"Btn_info", "Btn_battle"}) {
    auto& button = InjectView<Button>(name);
    button.setOffered(user["id"].exists());
  }
  leaveFor("Btn_private", params.onPrivate);
  leaveFor("Btn_battle", params.onBattle);
  leaveFor("Btn_email", [user] { writeTo(user); });
  leaveFor("Btn_info", [user] { MainCommand::viewRedirectByModuleType(ModuleType::EXAMINE, user["id"]); });
  // Blocking doesn't go through leaveFor, so this handler leaves the card open beneath the
  // question.
  OnClick("Btn_block", [user] { askToBlock(user["id"]); });
}

BlockDialog::BlockDialog(std::function<void()> onConfirm) : BaseDialog("view/chat/BlockDialog") {
  isCanceledOnTouchOutside = true;
  addView<DialogStyle5>({.size = {440, 330}});
  OnClick("Btn_ok", [this, onConfirm] { dismiss(), onConfirm(); });
  OnClose("Btn_close", {}, kUsualTap);
}

InputNameDialog::InputNameDialog(std::function<void(const std::string&)> onName)
    : BaseDialog("view/chat/InputNameDialog") {
  isCanceledOnTouchOutside = true;
  addView<DialogStyle5>({.size = {460, 200}});
  auto& box = InjectView<TextBox>("nameBox");
  box.setPlaceholder(text(kName), {.size = 22, .color = {150, 150, 140}});
  OnClick("Btn_reset", [&box] { box.setText(""); });
  OnClick("Btn_ok", [this, &box, onName] {
    // The name is copied before dismiss(), so that onName doesn't depend on a box whose dialog is
    // closed.
    const std::string name = box.text();
    dismiss();
    onName(name);
  });
}

}  // namespace chat
