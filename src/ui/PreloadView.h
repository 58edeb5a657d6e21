// The first screen: a bar that fills while the next screens' pictures are loaded. When all are there, it dispatches
// PRELOAD_RES.
#pragma once
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/ProgressBar.h"
#include "ui/BaseView.h"

class PreloadView : public BaseView {
 public:
  PreloadView();
  void onEnterFinish() override;

 private:
  void say(TextId id);
  void report();

  int count_ = 0;  // loads that have reported
  Label& loadingTxt = InjectView<Label>("loadingTxt");
  ProgressBar& LoadingBar = InjectView<ProgressBar>("LoadingBar");
  Node& loadingTips = InjectView("loadingTips");  // rides on the end of the bar
  Label& perTxt = InjectView<Label>("perTxt");
};
