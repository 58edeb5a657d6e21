// The left side of a scene: its checkpoints and, below them, its chest. One row is always selected: the player's own
// choice, otherwise the checkpoint that he has to fight next, otherwise the chest if it can be claimed, otherwise the
// first checkpoint.
#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "campaign/CampaignEntities.h"
#include "engine/Effect.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TableView.h"
#include "ui/BaseView.h"

namespace campaign {

// How the list scrolls to the row that is to be selected. Rows count from the top, and the chest's is the last.
struct SelectionPass {
  struct Situation {
    int checkpoints;
    std::optional<int> chosen = {}, current = {};  // the player's choice; the checkpoint to fight next
    bool chestWaits = false;
    bool isFirst = false;     // the screen has just been built
    bool staysStill = false;  // no checkpoint has opened, so the list doesn't scroll
  };
  static SelectionPass of(const Situation& situation);

  int row;
  float from, to;  // offsets of the list before and after it scrolls
  // Seconds until the row is selected and, if a victory has unlocked a checkpoint, this is shown. Without it the row is
  // selected at once.
  std::optional<float> unlockAfter = {};
  bool operator==(const SelectionPass&) const = default;
};

// A row of the list.
class Checkpoint : public BaseView {
 public:
  Checkpoint() : BaseView("view/campaign/Checkpoint") {}
  void update(const CampaignCheckpointEntity* checkpoint);  // without a checkpoint the row shows the chest
  void setSelected(bool isSelected);
  void showUnlockEffert();

 private:
  Effect& addEffect(const std::string& name);

  Sprite& image = InjectView<Sprite>("image");
  Node& award = InjectView("award");
  Ref<Effect> frame_, unlock_;
};

// The list. Its node is the table in the scene's layout.
class CheckpointList : public BaseView {
 public:
  using OnSelect = std::function<void(const CampaignCheckpointEntity* checkpoint)>;  // null for the chest
  CheckpointList(const CampaignSceneEntity& scene, OnSelect onSelect);

  void start();                           // shows the rows and selects one
  void noteAttack(int64_t checkpointId);  // after a victory the next update shows the unlocked checkpoint
  // Call this when the progress may have changed. If the player has only watched a report, the list doesn't scroll.
  void updateCheckpintList(bool isSeeReplay);

 private:
  void refresh() override;
  void fill(Checkpoint& cell, int row);
  void runPass(bool isFirst, bool staysStill);
  void tap(int row);
  void select(int row);
  void unlock();

  SelectionPass::Situation situation() const;
  const CampaignCheckpointEntity* checkpointAt(int row) const;
  Checkpoint* cellAt(int row) const;  // nothing if the row isn't on the screen

  TableView& table = dynamic_cast<TableView&>(node());
  const int64_t sceneId_;
  const std::vector<CampaignCheckpointEntity> checkpoints_;
  const OnSelect onSelect_;
  int selectIdx_ = -1;
  int64_t shownCurrentId_ = 0;  // the checkpoint that was the current one when the list was last shown
  std::optional<int> currentUserSelected_;
  std::optional<int64_t> wasFightCheckpointId_;
  bool isClickToFight_ = false;  // set from an attack until the unlocking of the next checkpoint has been shown
  bool ended_ = false;           // the player has been told of the chest; the selection no longer follows the progress
};

}  // namespace campaign
