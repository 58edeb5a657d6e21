#include "recharge/BindingPrompt.h"

#include "account/LoginModel.h"
#include "core/Dru.h"
#include "engine/Stage.h"
#include "ui/BaseDialog.h"
#include "ui/DialogStyle.h"
#include "ui/MainScene.h"

namespace recharge {

namespace {
constexpr float kThanks = 2;  // seconds in which the player reads the thanks for his purchase

bool isWanted() { return dru.language == "en" && model<account::LoginModel>().getPlayerInfoEntity().isVisitor(); }

// The question whether to bind the account. The player is asked once, however many purchases are confirmed meanwhile.
struct Prompt : BaseModel {
  bool isComing = false;
  Ref<> shown;
};

struct ShowDialog : BaseDialog {
  ShowDialog() : BaseDialog("view/recharge/ShowDialog") {
    addView<DialogStyle1>({.size = {600, 300}, .onClose = [this] { dismiss(); }}).title_bg.setVisible(false);
    const auto close = [this](const Value&) { dismiss(); };
    OnClick(
        "Button_1",
        [=, this] {
          bindAccount({life(), close, close});
        },
        kFirmTap);
  }
};

void askSoon() {
  Stage::current().realClock.after(login().life, kThanks, [] {
    if (!dynamic_cast<MainScene*>(Stage::current().scene())) return askSoon();  // the player is in a fight
    model<Prompt>().isComing = false;
    if (isWanted()) model<Prompt>().shown = showDialog<ShowDialog>().node();
  });
}
}  // namespace

void offerBinding() {
  Prompt& prompt = model<Prompt>();
  if (!isWanted() || prompt.isComing || prompt.shown) return;
  prompt.isComing = true;
  askSoon();
}

}  // namespace recharge
