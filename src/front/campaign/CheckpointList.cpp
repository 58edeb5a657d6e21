/*
 * Shows a scene's rows, keeps one of them selected and scrolls to it. Each pass gathers the
 * progress and the player's choice in a Situation, lets SelectionPass::of() turn that into a row
 * and two offsets, moves the table and then selects the row, at once or after the slide. select()
 * reports the row's checkpoint to the owner through onSelect_. start() fills the table and makes
 * the first pass; later passes come from updateCheckpintList().
 */
#include "campaign/CheckpointList.h"

#include <algorithm>

#include "campaign/CampaignModel.h"
#include "campaign/makeEffect.h"
#include "core/DRUPlaySound.h"
#include "core/TextUtil.h"

namespace campaign {

namespace {
constexpr TextId kLocked = 6013_text, kSceneCleared = 6014_text;
constexpr Size kCheckpoint{268, 158};
constexpr float kListHeight = 535;
constexpr int kRowsAtBottom = 3;  // rows that are fully seen when the list is scrolled to its end
constexpr float kSlideTime = 0.4f, kUnlockTime = 0.2f;

// The offset lies one unit above the row's own top: row 2 gives 158 * 2 - 1 = 315, and row 0 gives
// -1.
float atTop(int row) { return kCheckpoint.height * row - 1; }
}  // namespace

// With 10 checkpoints there are 11 rows. If row 4 is wanted, the list slides from 473, the place
// of row 3, to 631. Rows 8 to 10 can't reach the top, so they share the end offset 158 * 11 - 535
// = 1203. A list shorter than its window stays at 0.
SelectionPass SelectionPass::of(const Situation& now) {
  const int rows = now.checkpoints + 1, chest = rows - 1;
  const std::optional<int> wanted = now.chosen ? now.chosen : now.current;
  const int row = wanted.value_or(now.chestWaits ? chest : 0);
  const bool liesAtBottom = row >= rows - kRowsAtBottom;
  const float place = liesAtBottom ? std::max(0.f, kCheckpoint.height * rows - kListHeight) : atTop(row);

  // unlockAfter stays empty here, so runPass() selects the row at once and unlock() isn't run.
  if (now.isFirst || !wanted || row == 0) return {row, place, place};
  // A delay of 0 means no slide, but unlock() still runs.
  if (now.staysStill || liesAtBottom) return {row, place, place, 0};
  return {row, atTop(row - 1), place, kSlideTime};
}

// --- A row

void Checkpoint::update(const CampaignCheckpointEntity* checkpoint) {
  image.setVisible(checkpoint);
  award.setVisible(!checkpoint);
  // The cell may now stand for another row, so an effect that is still playing must not go on
  // there.
  if (unlock_) unlock_->remove();
  if (!checkpoint) return;

  InjectView<Label>("numTxt").setText(checkpoint->label());
  InjectView<Label>("nameTxt").setText(checkpoint->name());
  InjectView("bossSign").setVisible(checkpoint->isElite());
  InjectView("lockNode").setVisible(progress().isLocked(checkpoint->checkpointId));
  if (const std::string picture = checkpoint->picture(); !picture.empty()) image.setPicture(picture);

  const bool isCurrent = checkpoint->checkpointId == progress().checkpointCurrentId;
  // The frame is made when this cell first shows the current checkpoint. Afterwards it is only
  // shown or hidden, because the cell can be filled again for other rows.
  if (isCurrent && !frame_) {
    frame_ = addEffect("ui_fx_kuangzi");
    frame_->play(0, Effect::ForEver);
  }
  if (frame_) frame_->setVisible(isCurrent);
}

void Checkpoint::setSelected(bool isSelected) {
  for (const char* light : {"checkpointLight", "awardLight"}) InjectView(light).setVisible(isSelected);
}

// An effect that is still playing is removed first, so two never overlap; the new one removes
// itself at its end.
void Checkpoint::showUnlockEffert() {
  if (unlock_) unlock_->remove();
  unlock_ = addEffect("UI_fx_guankajiesuo");
  unlock_->onEnd = [this] { unlock_->remove(); };
  unlock_->play(0, Effect::Once);
}

// The effect becomes a child of the image, so it is hidden along with the image when the row shows
// the chest.
Effect& Checkpoint::addEffect(const std::string& name) {
  Effect& effect = image.add(makeEffect(name));
  effect.setPosition({image.size().width / 2, image.size().height / 2});
  return effect;
}

// --- The list

CheckpointList::CheckpointList(const CampaignSceneEntity& scene, OnSelect onSelect)
    : sceneId_(scene.sceneId), checkpoints_(scene.getCheckpointList()), onSelect_(std::move(onSelect)) {}

void CheckpointList::start() {
  table.show({.count = [this] { return int(checkpoints_.size()) + 1; },
              .size = kCheckpoint,
              .make = [] { return create<Checkpoint>(); },
              .fill = [this](Node& cell, int row) { fill(viewOf<Checkpoint>(cell), row); },
              .tap = [this](int row) { tap(row); }});
  runPass(true, true);
}

// This is called before the outcome is known. Whether the fight was won shows later, when the
// current checkpoint is compared with this id.
void CheckpointList::noteAttack(int64_t checkpointId) {
  isClickToFight_ = true;
  wasFightCheckpointId_ = checkpointId;
}

void CheckpointList::updateCheckpintList(bool isSeeReplay) {
  if (ended_) return;
  table.reload();
  // If the checkpoint fought is still the current one, nothing has opened and the list stays
  // still. Without any attack the empty optional equals no id.
  runPass(false, isSeeReplay || wasFightCheckpointId_ == progress().checkpointCurrentId);
}

// Leaves the selection alone, unless the progress has changed without this list knowing.
void CheckpointList::refresh() {
  if (shownCurrentId_ != progress().checkpointCurrentId) updateCheckpintList(false);
}

void CheckpointList::fill(Checkpoint& cell, int row) {
  cell.update(checkpointAt(row));
  // The selection is kept as a row number and not in the cell, so it has to be applied whenever a
  // cell is filled.
  cell.setSelected(row == selectIdx_);
}

void CheckpointList::runPass(bool isFirst, bool staysStill) {
  // Noted first, so that refresh() doesn't start another pass for the same progress.
  shownCurrentId_ = progress().checkpointCurrentId;
  SelectionPass::Situation now = situation();
  now.isFirst = isFirst;
  now.staysStill = staysStill;
  if (now.chestWaits) {
    // This pass still goes on to its row; only later updates are stopped.
    ended_ = true;
    hint(text(kSceneCleared));
  }

  const SelectionPass pass = SelectionPass::of(now);
  table.scrollTo({0, pass.from});
  if (pass.to != pass.from) table.scrollTo({0, pass.to}, kSlideTime);
  if (!pass.unlockAfter) return select(pass.row);
  // The player may choose another row meanwhile, so each step finds its row anew.
  node().run(Sequence(Wait(*pass.unlockAfter), Call([this] { unlock(); }), Wait(kUnlockTime),
                      Call([this] { select(SelectionPass::of(situation()).row); })));
}

// If the player taps the current checkpoint, the selection follows the progress again.
void CheckpointList::tap(int row) {
  const CampaignCheckpointEntity* checkpoint = checkpointAt(row);
  if (checkpoint && progress().isLocked(checkpoint->checkpointId)) return hint(text(kLocked));
  // The chest's row never equals an empty `current`, so tapping it is kept as the player's choice.
  currentUserSelected_ = row == situation().current ? std::nullopt : std::optional(row);
  select(row);
}

// Only a row with a cell on the screen can be selected, so the table must be scrolled to it first.
// Selecting the same row again makes no sound but still calls onSelect_, which renews the details.
void CheckpointList::select(int row) {
  if (!cellAt(row)) return;
  if (row != selectIdx_) DRUPlaySound::playEffect(SoundType::SWITCH_CHECKPOINT);
  if (Checkpoint* before = cellAt(selectIdx_)) before->setSelected(false);
  selectIdx_ = row;
  cellAt(row)->setSelected(true);
  onSelect_(checkpointAt(row));
}

void CheckpointList::unlock() {
  const std::optional<int> current = situation().current;
  if (currentUserSelected_ || !current || !cellAt(*current)) return;
  select(*current);
  // Relies on ids that grow with the progress: after an attack on 12 the effect plays once 13 is
  // current, but not while it is still 12. Clearing the flag then keeps it from playing twice.
  if (!isClickToFight_ || wasFightCheckpointId_ >= progress().checkpointCurrentId) return;
  isClickToFight_ = false;
  cellAt(*current)->showUnlockEffert();
}

// isFirst and staysStill are left for the caller to set. `current` stays empty if the current
// checkpoint belongs to another scene.
SelectionPass::Situation CheckpointList::situation() const {
  const CampaignModel& campaign = progress();
  SelectionPass::Situation now{.checkpoints = int(checkpoints_.size()), .chosen = currentUserSelected_};
  for (int row = 0; row < now.checkpoints; ++row)
    if (checkpoints_[row].checkpointId == campaign.checkpointCurrentId) now.current = row;
  now.chestWaits = !campaign.hasCurrentCheckpoint(sceneId_) && campaign.sceneChest(sceneId_) != RewardStatus::Claimed;
  return now;
}

// Rows past the checkpoints yield null, which stands for the chest. Only the upper bound is
// tested, so the row must not be negative. The pointer stays valid as long as the list, since
// checkpoints_ is const.
const CampaignCheckpointEntity* CheckpointList::checkpointAt(int row) const {
  return row < int(checkpoints_.size()) ? &checkpoints_[row] : nullptr;
}

Checkpoint* CheckpointList::cellAt(int row) const {
  const Node* cell = table.row(row);
  return cell ? &viewOf<Checkpoint>(*cell) : nullptr;
}

}  // namespace campaign
