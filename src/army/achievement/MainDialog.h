// The tank manual: one tab for the pictures, and one for the achievements, which opens at a higher level.
#pragma once
#include "achievement/PictureView.h"
#include "ui/BaseDialog.h"
#include "ui/TabButtonGroup.h"

namespace achievement {

class MainDialog : public BaseDialog {
 public:
  MainDialog();
  void onEnter() override;

 private:
  void choose(int tab);
  void refresh() override;

  Node& panel = InjectView("panel");
  PictureView& pictures = addViewTo<PictureView>(panel);
  Ref<> achievements_;  // the page of the achievements, made when the player first opens it
  TabButtonGroup* tabs_ = nullptr;
};

}  // namespace achievement
