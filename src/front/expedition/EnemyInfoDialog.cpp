/*
 * Shows one enemy's card and tanks, and leads from there into the fight. The go button first asks
 * the server for the player's formation, then opens the formation dialog with a FormationContext
 * that binds it to the expedition's models and requests. That dialog's `go` calls fight(), which
 * sends the fight for the node that the model holds as current, not for the enemy shown here.
 */
#include "expedition/EnemyInfoDialog.h"

#include "base/Text.h"
#include "battle/playBattle.h"
#include "core/EventUtil.h"
#include "expedition/FightJapanService.h"
#include "garage/EmbattleDialog.h"
#include "garage/TankImg.h"
#include "player/UserInfoModel.h"
#include "player/UserResUtil.h"
#include "rules/Expedition.h"
#include "tank/GarageModel.h"
#include "vip/VipModel.h"

namespace expedition {
using namespace garage;

namespace {
// The enemy's formation mirrors the player's: its front row stands on the left.
constexpr const char* kPlaces[kPositions] = {"p4", "p5", "p6", "p1", "p2", "p3"};

class ExUserCell : public BaseView {
 public:
  explicit ExUserCell(const ExpeEnemyEntity& enemy) : BaseView("view/fightJapan/ExUserCell") {
    Sprite& roleIcon = InjectView<Sprite>("roleIcon");
    roleIcon.setPicture(player::getRoleIconByHeadType(enemy.record["head_img"].text()));
    roleIcon.setSize({118, 115});
    InjectView<Label>("nameTxt").setText(enemy.record["nickname"].text());
    InjectView<Label>("lvTxt").setText("LV. " + enemy.record["level"].text());
    InjectView<Label>("idxTxt").setText(fillIn("(%d/%d)", enemy.index, model<FightJapanModel>().getTotalEnemyNum()));
  }
};

// A tank that the garage doesn't know costs 0 diamonds here. The limit comes from the player's VIP
// level, the count of revivals used from the expedition's model.
Revival revivalOf(int64_t uniqueId) {
  const auto tank = model<tank::GarageModel>().getEntityByUniqueID(uniqueId);
  return {.diamonds = tank ? Expedition::getDiamondByQuality(tank->star()) : 0,
          .allowed = model<vip::VipModel>().getRaisedNumByVipLevel(player::commander().vipLevel),
          .used = model<FightJapanModel>().raisedNum};
}

void fight() {
  const auto play = [](const Value& reply) {
    // When the battle can't be played, no battle screen covers the map, so the map has to be told
    // to redraw itself.
    if (!battle::playBattle(reply["fight_result"])) EventUtil::dispatch(MARCHED);
  };
  // The answer is tied to the login rather than to a dialog, so it still arrives if the dialogs
  // have been closed in the meantime.
  FightJapanService::fight(model<FightJapanModel>().getCurrentIndex(), {login().life, play});
}

// The functions look up the models on each call, so the dialog sees a formation or a tank's
// condition as it is after a revival, not as it was on opening.
FormationContext expeditionFormation() {
  return {.type = Expedition::kFormation,
          .formation = [] { return model<FightJapanGarageModel>().formation(); },
          .take = [](const Value& reply) { model<FightJapanGarageModel>().updateFormation(reply); },
          .conditionOf = [](int64_t uniqueId) { return model<FightJapanGarageModel>().conditionOf(uniqueId); },
          .revivalOf = revivalOf,
          .revive = FightJapanService::resurrection,
          .go = fight};
}
}  // namespace

EnemyInfoDialog::EnemyInfoDialog(const ExpeEnemyEntity& enemy) : BaseDialog("view/garage/EmbattleDialog") {
  node().name = "EnemyInfoDialog";  // a name of its own: the formation dialog above it has the same layout
  addFormationFrame(*this, "Resources/common/title/enemy_title.png", [this] { dismiss(); });
  // Runs before the card is added, so the card is a later child of the panel than the tanks.
  for (int position = 1; position <= kPositions; ++position) showPlace(enemy, position);
  Node& card = addViewTo<ExUserCell>(panel, enemy).node();
  card.setPosition({-353, -178});
  card.setScale(0.72f);  // smaller, so that it doesn't cover the tank beside it

  Node& goBtn = InjectView("goBtn");
  // A beaten enemy can still be looked at, but not fought again.
  goBtn.setVisible(!enemy.is_pass);
  OnClick(goBtn, [this] { go(); });
  addGoArrow(goBtn);
}

void EnemyInfoDialog::showPlace(const ExpeEnemyEntity& enemy, int position) {
  Sprite& place = InjectView<Sprite>(kPlaces[position - 1]);
  place.setPicture("Resources/garage/ZC_2.png");
  // The entity needs to know which kind of enemy its record describes: a squad from a table or
  // another commander's tanks.
  const tank::OtherTankEntity tank(enemy.tankAt(position),
                                   enemy.isMonster() ? MonsterType::EXPEDITION : MonsterType::TANK);
  // For a place without a tank, tankAt() gives an empty value, for which no configuration exists.
  // Only the ground picture set above stays.
  if (!tank.tankConfig().exists()) return;
  auto& shown = addViewTo<TankImg>(panel, tank, TankImg::kEnemySide, position);
  shown.node().name = "enemy" + std::to_string(position);
  shown.node().setPosition(place.position() + Point{0, 13});
  shown.showCondition(Condition{.isDead = enemy.is_pass});
  shown.setWrecked(enemy.is_pass);
}

void EnemyInfoDialog::go() {
  // The reply brings both the formation and the tanks' damage into the model, which the formation
  // dialog reads through its context, so it opens only in the answer.
  FightJapanService::getFormation({life(), [](const Value&) { showDialog<EmbattleDialog>(expeditionFormation()); }});
}

}  // namespace expedition
