// What the race shows outside its matches, and the countdown that all its phases share.
#pragma once
#include "core/NumberUtil.h"
#include "engine/Label.h"
#include "race/GreatestRaceModel.h"
#include "ui/BaseDialog.h"

namespace race {

// It lives from one refresh to the next.
class PhasePanel : public BaseView {
 public:
  virtual void updateTime() {}  // each second

 protected:
  using BaseView::BaseView;
  // Shows the time left in `time`. At 0 it asks for fresh state; when none has come in time, the error dialog opens.
  void countDown(NumberUtil::TimeForm form, const std::string& atZero);
  void showOverdue(const std::string& words);  // once the phase is; until then nothing
  // True once. Every reply sets the clock, so a beat need not meet the very last second.
  bool reachesEnd();

  GreatestRaceModel& race_ = model<GreatestRaceModel>();

 private:
  bool hasEnded_ = false;
};

class SignUpCell : public PhasePanel {
 public:
  SignUpCell();
  void updateTime() override;

 private:
  void signUp();
  void refresh() override;
};

// Pairing, or the notice that the race is suspended.
class CountdownCell : public PhasePanel {
 public:
  CountdownCell();
  void updateTime() override;
};

class PromotionCell : public PhasePanel {
 public:
  PromotionCell();
  void updateTime() override;
};

class RankCell : public PhasePanel {
 public:
  RankCell();

 private:
  void refresh() override;
};

// A phase is overdue: asks again at a tap, or after half a minute, and goes when the next phase has come by itself.
class ErrorDialog : public BaseDialog {
 public:
  ErrorDialog();
  void onEnter() override;
  void onExit() override;

 private:
  void retry();
};

}  // namespace race
