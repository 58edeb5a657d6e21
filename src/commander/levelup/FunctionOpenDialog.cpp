/*
 * Fills the dialog once, in the constructor, with picture, title and description from a single row
 * of the table function_open; after that only the close button acts.
 */
#include "levelup/FunctionOpenDialog.h"

#include "core/TextUtil.h"
#include "engine/Label.h"
#include "functions/FunctionOpen.h"

namespace levelup {

FunctionOpenDialog::FunctionOpenDialog(const std::string& name, bool isGuided)
    : BaseDialog("view/guide/triggerGuide/FunctionOpenDialog") {
  const Value& function = functions::functionNamed(name);
  InjectView<Sprite>("icon").setPicture(functions::getFunctionIcon(function));
  InjectView<Label>("name").setText(tableText(function, "note"));
  InjectView<Label>("des").setText(tableText(function, "introduce"));
  // Without the guide the button keeps the picture from the layout.
  if (isGuided) InjectView<Sprite>("btn_txt").setPicture("Resources/common/txt/qukankan.png");
  OnClose("close_btn", {}, kUsualTap);
}

}  // namespace levelup
