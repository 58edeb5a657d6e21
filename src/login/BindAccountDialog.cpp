/*
 * Lets a visitor bind his account and then collect the award for it. Both requests end in refresh,
 * which derives the visible parts from LoginModel, followed by stamp, which brings in the matching
 * tip. The two ticks are state as well as pictures: their visibility says whether the password is
 * readable and whether the player has agreed.
 */
#include "login/BindAccountDialog.h"

#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "login/DRUSDK.h"
#include "login/LoginService.h"
#include "login/AccountForm.h"
#include "ui/Hint.h"

namespace {
constexpr int kNotAgreed = 18001;  // then the texts of the faults, one behind the other
constexpr float kKeyboard = 100;   // the form makes room for it

// Starts at five times the size and shrinks to normal within 0.2 seconds, like a stamp coming
// down.
void stamp(Node& node) {
  node.setVisible(true);
  node.setScale(5);
  node.run(ScaleTo(0.2f, 1).eased(powerOut(0.2f)));
}
}  // namespace

entrance::BindAccountDialog::BindAccountDialog() : BaseDialog("view/login/BindAccountDialog") {
  refresh();
  showPassword(false);

  const TapOptions still{.isScale = false};
  OnClick("closeBtn", [this] { dismiss(); });
  OnClick(
      "showPWBtn", [this] { showPassword(!tick_1.visible()); }, still);
  OnClick(
      "agreeBtn", [this] { tick_2.setVisible(!tick_2.visible()); }, still);
  OnClick(
      "agreeText", [] { MainCommand::viewRedirectByModuleType(ModuleType::DRU_AGREE); }, still);
  OnClick("finishBtn", [this] { bindAccount(); });
  OnClick(receiveBtn, [this] { receive(); });

  Node& container = InjectView("container");
  // Read once, while the form is at rest. If it were read at each onBegin, going straight from one
  // box to the other could lift the form twice: from 200 to 300 and then to 400.
  const Point place = container.position();
  for (TextBox* box : {&accountTxt, &passwordTxt}) {
    box->onBegin = [&container, place] { container.setPosition(place + Point{0, kKeyboard}); };
    box->onEnd = [&container, place] { container.setPosition(place); };
  }
}

// The award button has three states: dull for a visitor, bright once the account is bound, and
// gone when the award has been taken, with hasReceiveTip shown instead.
void entrance::BindAccountDialog::refresh() {
  const bool isVisitor = model<LoginModel>().getPlayerInfoEntity().isVisitor();
  const bool hasAward = model<LoginModel>().hasBindAward;
  bindInfo.setVisible(isVisitor);
  finishTip.setVisible(!isVisitor);
  receiveBtn.setBright(!isVisitor);
  receiveBtn.setVisible(!hasAward);
  hasReceiveTip.setVisible(hasAward);
}

void entrance::BindAccountDialog::showPassword(bool isShown) {
  tick_1.setVisible(isShown);
  passwordTxt.setPassword(!isShown);
}

void entrance::BindAccountDialog::bindAccount() {
  if (!tick_2.visible()) return ::hint(text(kNotAgreed));
  const SavedAccount account{accountTxt.text(), passwordTxt.text()};
  // faultOf returns 0 if the account will do. Otherwise its number picks the text: fault 2 shows
  // 18003.
  if (const int fault = faultOf(account)) return ::hint(text(kNotAgreed + fault));
  DRUSDK::bindAccount(account, {life(), [this](const Value&) {
                                  refresh();
                                  stamp(finishTip);
                                }});
}

void entrance::BindAccountDialog::receive() {
  // A visitor sees the button too, only dull, so his tap has to be stopped here.
  if (!receiveBtn.bright()) return;
  LoginService::getBindAccountAward(
      {life(), [this](const Value& reply) {
         refresh();
         stamp(hasReceiveTip);
         // Each award gets its own toast, with the picture chosen by its type.
         for (const Value& award : reply["award"].items())
           ::hint().show(AwardToast{.icon = "Resources/common/icon/coin/" + award["type"].text() + ".png",
                                    .num = award["num"].number()});
       }});
}
