// What the screen of the greatest race shows outside the matches, and the countdown that all its phases share.
#pragma once
#include "core/NumberUtil.h"
#include "engine/Label.h"
#include "race/GreatestRaceModel.h"
#include "ui/BaseDialog.h"

namespace race {

// The panel of a phase. Each refresh of the screen makes a new one, except of a RankCell.
class PhasePanel : public BaseView {
 public:
  virtual void updateTime() {}  // called each second

 protected:
  using BaseView::BaseView;
  // Shows the remaining time in the label `time`, and `atZero` at the end. Then it asks for news; if none come in time,
  // the error dialog opens.
  void countDown(NumberUtil::TimeForm form, const std::string& atZero);
  void showOverdue(const std::string& words);  // does nothing before the phase is overdue
  // Returns true once, when the phase has ended. Every reply sets the clock, so the last second itself may be skipped.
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

// Shown while matches are being paired, and while the race is suspended.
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

// Opens when a phase is overdue. After a tap or half a minute it asks the server again and closes. It also closes when
// the next phase has come.
class ErrorDialog : public BaseDialog {
 public:
  ErrorDialog();
  void onEnter() override;
  void onExit() override;

 private:
  void retry();
};

}  // namespace race
