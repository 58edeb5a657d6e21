// One scene of the campaign. The player picks a checkpoint from the list, reads its story, looks at its awards, the
// enemy's strength and other commanders' victories, and attacks or raids it. When he has won all checkpoints he claims
// the scene's chest.
#pragma once
#include <optional>

#include "campaign/CheckpointList.h"
#include "engine/Button.h"
#include "ui/Attribute.h"

namespace campaign {

class SceneView : public BaseView {
 public:
  explicit SceneView(const CampaignSceneEntity& scene);
  void onEnter() override;
  void onEnterFinish() override;

 private:
  void refresh() override;
  void showDetail(const CampaignCheckpointEntity* checkpoint);  // without a checkpoint it shows the chest
  void updateTimes();
  void checkAward();

  void attack();
  void showBattle(const Value& reply);
  void raid();
  void showAward();
  void showPower();
  void updatePower();
  void showHowToPlay();
  void listReports(int64_t checkpointId, const Value& reports);
  void claimChest();
  void openChest(const Value& awards);
  void close();

  const CampaignSceneEntity scene_;
  std::optional<CampaignCheckpointEntity> currentCheckpoint_;  // the checkpoint that was selected last
  Ref<> reports_;                                              // the dialog with the reports, while it is open

  CheckpointList& list;
  Attribute& fightView;
  Node& story = InjectView("story");
  Node& award = InjectView("award");
  Button& sceneAwardBtn = InjectView<Button>("sceneAwardBtn");
};

// The awards of a checkpoint, for an alert.
class CheckpointAwardDialog : public BaseView {
 public:
  CheckpointAwardDialog(const CampaignCheckpointEntity& checkpoint, bool isFirstAttack);
};

}  // namespace campaign
