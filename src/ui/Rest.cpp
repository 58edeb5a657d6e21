#include "ui/Rest.h"

#include "engine/Stage.h"
#include "ui/BaseScene.h"

void restBeneathDialogs(Node& node) {
  constexpr float kLook = 0.125f;  // seconds from one look to the next
  Stage::current().clock.every(node.life(), kLook, [&node](float) {
    const auto* scene = dynamic_cast<BaseScene*>(Stage::current().scene());  // null in tests without such a scene
    const Node* dialog = scene ? scene->dialogStack.currentView() : nullptr;
    node.holdMotions(dialog && !node.isWithin(*dialog));
  });
}
