// Shows the guide's sub-steps. Each scene has a layer for the guide; the latest layer holds one overlay at most, which
// shows the present sub-step. It gives way while something lies on top that the guide doesn't foresee, such as the
// celebration of a new level: the player must be able to read and close that first.
#pragma once
#include <string>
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

  // Whether this target stands on what lies on top now; if none is named, whether any does.
  static bool isOnTop(const std::string& target = "");
  // Whether the guide can have led to what lies on top: the target is there, or it is the scene's first screen.
  static bool foresees(const std::string& target = "");

 private:
  void changeContainer();
  void giveWay();
  template <class Overlay>
  Overlay& overlay();  // the present overlay if it is of this kind, else a new one

  std::vector<Ref<>> containers_;
  Ref<> overlay_;
  std::string target_;  // at which the present sub-step points, if it does
};

}  // namespace guide
