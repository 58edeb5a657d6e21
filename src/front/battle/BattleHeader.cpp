/*
 * Fills in both sides' names and portraits, then plays the versus effect. When that ends, the VS
 * flies to the upper edge, and `ended` is called half a second after it has arrived.
 */
#include "battle/BattleHeader.h"

#include "battle/BattleCommand.h"
#include "core/DRUPlaySound.h"
#include "core/NodeUtil.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"

namespace battle {

BattleHeader::BattleHeader(const CombatRecord& record, std::function<void()> ended)
    : BaseView("view/battle/BattleHeader") {
  InjectView<Label>("leftName").setText(record.waves.front().playerNames[Left]);
  InjectView<Label>("rightName").setText(record.waves.front().playerNames[Right]);
  InjectView<Sprite>("leftPortrait").setPicture(portrait(record.passengers[Left]));
  InjectView<Sprite>("rightPortrait").setPicture(portrait(record.passengers[Right]));

  DRUPlaySound::playEffect(SoundType::BATTEL_BEGAN);
  Effect& intro = playFx(node(), Fx::VERSUS, Stage::current().centre());
  NodeUtil::shrinkOnTablets(intro);
  intro.onEnd = [this, &intro, ended] {
    intro.remove();
    Node& vs = InjectView("vs");
    // Only the height changes: in a node 720 high the VS ends at 675, while its x stays as the
    // layout has it.
    const Point top{vs.position().x, node().size().height - 45};
    vs.setVisible(true);
    vs.run(Sequence(MoveTo(0.2f, top).eased(exponentialIn), Wait(0.5f), Call(ended)));
  };
}

}  // namespace battle
