// The left side of a scene: its checkpoints from the first to the last, and beneath them its chest. One row is always
// selected: the player's own choice, else the checkpoint that he has to fight next, else the chest while it waits.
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

// How the list brings its row into view and selects it. Rows count from the top, and the chest's is the last.
struct SelectionPass {
  struct Situation {
    int checkpoints;
    std::optional<int> chosen = {}, current = {};  // the player's row, and that of the checkpoint to fight next
    bool chestWaits = false;
    bool isFirst = false;     // the screen is being built
    bool staysStill = false;  // nothing new has opened, so nothing slides
  };
  static SelectionPass of(const Situation& situation);

  int row;
  float from, to;  // offsets of the list: it stands at the one and slides to the other
  // After so many seconds a newly opened checkpoint is unlocked, and the row is selected a moment later. Else at once.
  std::optional<float> unlockAfter = {};
  bool operator==(const SelectionPass&) const = default;
};

// A row of the list.
class Checkpoint : public BaseView {
 public:
  Checkpoint() : BaseView("view/campaign/Checkpoint") {}
  void update(const CampaignCheckpointEntity* checkpoint);  // without one it shows the chest
  void setSelected(bool isSelected);
  void showUnlockEffert();

 private:
  Effect& addEffect(const std::string& name);

  Sprite& image = InjectView<Sprite>("image");
  Node& award = InjectView("award");
  Ref<Effect> frame_, unlock_;
};

// Lives on the table of the scene's layout.
class CheckpointList : public BaseView {
 public:
  using OnSelect = std::function<void(const CampaignCheckpointEntity* checkpoint)>;  // none for the chest
  CheckpointList(const CampaignSceneEntity& scene, OnSelect onSelect);

  void start();                                // selects its first row
  void noteAttack(int64_t checkpointId);       // if that opens the next one, the next refresh unlocks it
  void updateCheckpintList(bool isSeeReplay);  // the progress may have moved on

 private:
  void refresh() override;
  void fill(Checkpoint& cell, int row);
  void runPass(bool isFirst, bool staysStill);
  void tap(int row);
  void select(int row);
  void unlock();

  SelectionPass::Situation situation() const;
  const CampaignCheckpointEntity* checkpointAt(int row) const;
  Checkpoint* cellAt(int row) const;  // nothing while it isn't seen

  TableView& table = dynamic_cast<TableView&>(node());
  const int64_t sceneId_;
  const std::vector<CampaignCheckpointEntity> checkpoints_;
  const OnSelect onSelect_;
  int selectIdx_ = -1;
  int64_t shownCurrentId_ = 0;  // where the progress stood when the list last looked
  std::optional<int> currentUserSelected_;
  std::optional<int64_t> wasFightCheckpointId_;
  bool isClickToFight_ = false;  // until the unlocking was shown
  bool ended_ = false;           // the player was told that the chest waits; nothing moves on after that
};

}  // namespace campaign
