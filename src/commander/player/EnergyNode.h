// The commander's energy and its limit. Its button offers the player more energy.
#pragma once
#include "engine/Label.h"
#include "ui/BaseView.h"

namespace player {

class EnergyNode : public BaseView {
 public:
  EnergyNode();
  void onEnter() override;

  Label& energyTxt = InjectView<Label>("energyTxt");

 private:
  void refresh() override;
};

}  // namespace player
