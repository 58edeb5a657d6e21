// A window over the screen: it dims what lies beneath, takes every touch beside its content and fades in. It mostly
// wears a frame, see DialogStyle.h.
//
//   MailDialog::MailDialog(const Mail& mail) : BaseDialog("view/mail/MailDialog") {
//     addView<DialogStyle1>({.size = {560, 540}, .onClose = [this] { dismiss(); }});
//   }
//
//   showDialog<MailDialog>(mail);
#pragma once
#include "engine/Panel.h"
#include "ui/BaseScene.h"

class BaseDialog : public BaseView {
 public:
  explicit BaseDialog(std::string_view layout = {});

  bool isCanceledOnTouchOutside = false;  // a tap beside the content dismisses it
  Panel& mask;                     // dims the window behind the content; a tap handler on it replaces the dismissal
  void setBGOpacity(int opacity);  // how much the mask dims the screen, up to 255

  bool isPopup = true;  // fades in when it is shown; nothing moves meanwhile, as the guide may already point at it
  void popIn();
};

// Shows a dialog on the running scene. When this returns, the dialog's onEnter has run.
template <class D, class... Arguments>
D& showDialog(Arguments&&... arguments) {
  D& dialog = runningScene().dialogStack.push<D>(std::forward<Arguments>(arguments)...);
  if (dialog.isPopup) dialog.popIn();
  return dialog;
}
template <class D>
D& showDialog(const typename D::Params& params) {
  return showDialog<D, const typename D::Params&>(params);
}
void dismissAllDialogs();
