/*
 * Binds a name and password to the visitor's account and then lets the player collect the reward.
 * The LoginModel decides what is shown: after each successful request refresh reads it again, and
 * then the matching tip is stamped on. The two ticks hold state of their own: their visibility is
 * the only record of whether the password is shown and the agreement accepted.
 */
#include "entrance/BindAccountDialog.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "award/AwardList.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "entrance/AccountForm.h"
#include "entrance/DRUSDK.h"
#include "entrance/LoginService.h"
#include "rules/AwardType.h"
#include "rules/modules/Home.h"

namespace entrance {
using namespace award;

namespace {
constexpr TextId kNotAgreed = 18001_text;
constexpr TextId kFaults[] = {18002_text, 18003_text, 18004_text, 18005_text};  // for the faults 1 to 4 of faultOf
constexpr float kKeyboard = 100;  // how far the form rises for the phone's keyboard, if there is room

// Just for display. What the player is told he received comes from the reply in receive.
Value reward() { return Value::list({Value::record({{"type", AwardType::DIAMOND}, {"num", 50}})}); }

// The node appears at five times its size and shrinks to normal within 0.2 s.
void stamp(Node& node) {
  node.setVisible(true);
  node.setScale(5);
  node.run(ScaleTo(0.2f, 1).eased(powerOut(0.2f)));
}
}  // namespace

BindAccountDialog::BindAccountDialog() : BaseDialog("view/login/BindAccountDialog") {
  addViewTo<AwardList>(
      InjectView("award"),
      AwardList::Params{.award = reward(), .type = AwardList::Left, .cellSize = {240, 120}, .itemScale = 0.8f});
  refresh();
  showPassword(false);

  OnClose("closeBtn", {}, kUsualTap);
  OnClick("showPWBtn", [this] { showPassword(!tick_1.visible()); }, {.isScale = false});
  OnClick("agreeBtn", [this] { tick_2.setVisible(!tick_2.visible()); }, {.isScale = false});
  OnClick("agreeText", [] { MainCommand::viewRedirectByModuleType(ModuleType::DRU_AGREE); }, {.isScale = false});
  OnClick("finishBtn", [this] { bindAccount(); });
  OnClick(receiveBtn, [this] { receive(); });

  const Point place = container.position();
  // The space between the poster's upper edge and the top of the stage. With a stage 640 high, the
  // container at 320 and a poster of 500 it is 70, so the form rises 70 instead of 100.
  const float headroom = Stage::current().size().height - place.y - InjectView("poster").size().height / 2;
  const auto rise = [this, place](float wait, float by) {
    // Cancels a descent that is still waiting when the player goes straight to the other box.
    // Targets are counted from `place`, so repeated moves don't add up.
    container.stopMotions();
    container.run(Sequence(Wait(wait), MoveTo(0.1f, place + Point{0, by})));
  };
  for (TextBox* box : {&accountTxt, &passwordTxt}) {
    box->onBegin = [rise, headroom] { rise(0, std::min(kKeyboard, headroom)); };
    box->onEnd = [rise] { rise(0.3f, 0); };  // late, so that the other text box doesn't move away under the finger
  }
}

void BindAccountDialog::refresh() {
  const bool isVisitor = model<account::LoginModel>().getPlayerInfoEntity().isVisitor();
  const bool hasAward = model<account::LoginModel>().hasBindAward;
  bindInfo.setVisible(isVisitor);
  finishTip.setVisible(!isVisitor);
  // The reward is offered only once the account is no longer a visitor's, and the button goes when
  // it has been collected.
  receiveBtn.setOffered(!isVisitor);
  receiveBtn.setVisible(!hasAward);
  hasReceiveTip.setVisible(hasAward);
}

void BindAccountDialog::showPassword(bool isShown) {
  tick_1.setVisible(isShown);
  passwordTxt.setPassword(!isShown);
}

void BindAccountDialog::bindAccount() {
  if (!tick_2.visible()) return hint(text(kNotAgreed));
  const account::SavedAccount account{accountTxt.text(), passwordTxt.text()};
  // A fault is at least 1 here, hence the minus one: the name "abc" with a password of six letters
  // gives fault 3 and so kFaults[2].
  if (const int fault = faultOf(account)) return hint(text(kFaults[fault - 1]));
  // life() ties the answer to this dialog, so the lambda doesn't run on a dialog that has gone.
  DRUSDK::bindAccount(account, {life(), [this](const Value&) {
                                  refresh();
                                  stamp(finishTip);
                                }});
}

void BindAccountDialog::receive() {
  LoginService::getBindAccountAward({life(), [this](const Value& reply) {
                                       refresh();
                                       stamp(hasReceiveTip);
                                       AwardCommand::show(reply["award"]);
                                     }});
}

}  // namespace entrance
