// An enemy of the expedition: his card, and his tanks as they stand, or as wrecks once he is beaten. From here the
// player goes on to his own formation, and from there into the fight.
#pragma once
#include "expedition/FightJapanModel.h"
#include "ui/BaseDialog.h"

namespace expedition {

class EnemyInfoDialog : public BaseDialog {
 public:
  explicit EnemyInfoDialog(const ExpeEnemyEntity& enemy);

 private:
  void showPlace(const ExpeEnemyEntity& enemy, int position);
  void go();

  Node& panel = InjectView("panel");
};

}  // namespace expedition
