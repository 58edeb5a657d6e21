// Shows a sub-step. Each scene has a layer for the guide, and on that of the latest scene lies one overlay at most.
#pragma once
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "engine/Node.h"

namespace guide {

class GuideCommand : public LaunchModel {
 public:
  // While the novice guide runs, the layer that comes to the top takes every touch until it has a sub-step to show.
  void registerContainer(Node& layer);
  void popContainer();

  void gotoAndPlay(const Value& row);
  void playTriggerGuide(const Value& row);
  void removeAllGuideLayer();

 private:
  void changeContainer();
  template <class Overlay>
  Overlay& overlay();  // the present one, if it is of that kind

  std::vector<Ref<>> containers_;
  Ref<> overlay_;
};

}  // namespace guide
