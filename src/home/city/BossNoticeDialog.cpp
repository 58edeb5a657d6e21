/*
 * Fills the notice's layout with the caller's picture and texts and wires its two buttons: one
 * only closes it, the other also runs the caller's action.
 */
#include "city/BossNoticeDialog.h"

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "ui/DialogStyle.h"

namespace city {

BossNoticeDialog::BossNoticeDialog(const std::string& title, const std::string& description, const std::string& award,
                                   std::function<void()> go)
    : BaseDialog("view/main/WorldBossNoticeDialog") {
  isCanceledOnTouchOutside = true;
  addView<DialogStyle5>({.size = {460, 360}});
  InjectView<Sprite>("title").setPicture(title);
  InjectView<Label>("description").setText(description);
  InjectView<Label>("award").setText(award);
  OnClose("cancelBtn", {}, kUsualTap);
  OnClick("gotoBtn", [this, go] {
    // The notice goes first, so that it doesn't lie over what `go` opens.
    dismiss();
    go();
  });
}

}  // namespace city
