/*
 * Sends the typed code to the server and shows what it brings. The award is credited in the
 * request's own handler, apart from the dialog, whose callback only closes it and presents the
 * award.
 */
#include "exchange/ExCDKeyDialog.h"

#include "award/AwardCommand.h"
#include "core/Http.h"
#include "core/TextUtil.h"
#include "ui/DialogStyle.h"

namespace exchange {

namespace {
constexpr TextId kPlaceholder = 11001_text, kNoCode = 11002_text;

void exchangeCdkey(const std::string& code, Answer answer) {
  Http::send(
      "cdkey.exchange_cdkey", Value::record({{"cdkey", code}}),
      [](const Value& reply) { award::AwardCommand::add(reply["award"]); }, std::move(answer));
}
}  // namespace

ExCDKeyDialog::ExCDKeyDialog() : BaseDialog("view/exchange/ExCDKeyDialog") {
  addView<DialogStyle1>({.size = {560, 260}, .onClose = [this] { dismiss(); }}).title_bg.setVisible(false);
  input.setPlaceholder(text(kPlaceholder), {.size = 30, .color = {140, 140, 130}});
  OnClick("clear_btn", [this] { input.setText(""); });
  OnClick("confirm_btn", [this] { redeem(); });
}

void ExCDKeyDialog::redeem() {
  const std::string code = trim(input.text());
  // The code is trimmed first, so an input of blanks alone also ends here, with a hint and no
  // request.
  if (code.empty()) return hint(text(kNoCode));
  // The callback is bound to the dialog's life, because it calls dismiss on it.
  exchangeCdkey(code, {life(), [this](const Value& reply) {
                         dismiss();
                         award::AwardCommand::show(reply["award"]);
                       }});
}

}  // namespace exchange
