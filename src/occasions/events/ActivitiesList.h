// The plate that unfolds below the city's events button. It has an icon for each event that is on and has no icon in
// the city itself, with the event's red dot or "new" mark. A tap on an icon opens the event and closes the plate.
#pragma once
#include <vector>

#include "ui/BaseDialog.h"

namespace events {

class ActivitiesList : public BaseDialog {
 public:
  ActivitiesList();
  void onEnter() override;
  void onExit() override;

 private:
  void refresh() override;
  void addIcon(const std::string& name);
  void showMarks();
  float fittingScale() const;  // below 1 if the window is too narrow for the plate

  Node& panel = InjectView("panel_1");
  Node& listBg = InjectView("listBg");
  std::vector<Ref<>> backings_, icons_;  // the name of an icon's node is its event's name
};

}  // namespace events
