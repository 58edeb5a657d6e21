// Shows the guide's sub-steps. Each scene has a layer for the guide; the latest layer holds one overlay at most, which
// shows the present sub-step.
#pragma once
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "engine/Node.h"

namespace guide {

class GuideCommand : public LaunchModel {
 public:
  // Adds a scene's layer. During the novice guide it takes every touch until there is a sub-step to show.
  void registerContainer(Node& layer);
  void popContainer();

  void gotoAndPlay(const Value& row);
  void playTriggerGuide(const Value& row);
  void removeAllGuideLayer();

 private:
  void changeContainer();
  template <class Overlay>
  Overlay& overlay();  // the present overlay if it is of this kind, else a new one

  std::vector<Ref<>> containers_;
  Ref<> overlay_;
};

}  // namespace guide
