// The gift events that show a countdown: to their end, or to the next parcel.
#pragma once
#include <vector>

#include "award/Price.h"
#include "engine/Label.h"
#include "engine/TableView.h"
#include "gifts/GiftDialog.h"
#include "ui/Countdown.h"

namespace gifts {

// Declares three gift dialogs that share one pattern: the constructor builds the view, refresh
// fills it from the models, and a Countdown member keeps the time label current. Their public
// kPicture is read by the template that installs gift events, so a dialog installed that way must
// have one.
struct HeroicRacingRow;

class VisitGeneralDialog : public GiftDialog {
 public:
  static constexpr char kPicture[] = "Resources/operatingActivities/visit_general/banner.jpg";
  VisitGeneralDialog();

 private:
  void refresh() override;

  // In the order of the visits: the button of visit 1 is at index 0.
  std::vector<award::PricedButton> visitBtns_;
  Countdown timeLeft_;
};

class HeroicRacingDialog : public GiftDialog {
 public:
  static constexpr char kPicture[] = "Resources/operatingActivities/heroic_racing/banner.jpg";
  HeroicRacingDialog();
  void onExit() override;

 private:
  void act(const HeroicRacingRow& row);
  void refresh() override;

  TableView& list = InjectView<TableView>("listViewContainer");
  Countdown timeLeft_;
};

class HeadquartersSupportDialog : public GiftDialog {
 public:
  static constexpr char kPicture[] = "Resources/operatingActivities/headquarters_support/banner.jpg";
  HeadquartersSupportDialog();

 private:
  void refresh() override;
  void updateLeftTime(int64_t seconds);

  // Initialised here, so the countdown is ready before the constructor's body calls refresh, which
  // starts it.
  Countdown arrival_{[this](int64_t seconds) { updateLeftTime(seconds); }};
};

}  // namespace gifts
