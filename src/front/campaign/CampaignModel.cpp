/*
 * Merges the server's replies into the player's progress and answers the screens' questions about
 * it. update takes over the ids and the entries of chapters, scenes and checkpoints, and the
 * methods for chests and attempts read those entries. Claims and raids are written into the same
 * entries, so that the readers agree with them before the next full reply. Chapter entries are
 * merged, whereas the lists of scenes and checkpoints are replaced as a whole.
 */
#include "campaign/CampaignModel.h"

#include <algorithm>

#include "campaign/CampaignEntities.h"
#include "core/Config.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "rules/Campaign.h"

namespace campaign {

namespace {
constexpr TextId kAttemptsLeft = 6015_text;

RewardStatus chestOf(const Value& entry) {
  // The draw flag counts only together with a status of 1, so an unfinished entry never appears as
  // claimed.
  const bool isFinished = entry["status"].whole() == 1;
  return rewardStatus(isFinished, isFinished && entry["is_draw_award"].whole() == 1);
}

Value openedChests(const Value& entries) {
  Value opened;
  for (const auto& [id, entry] : entries.fields())
    if (chestOf(entry) == RewardStatus::Claimed) opened[id] = 1;
  return opened;
}

// Limits a number from a reply, so that calculations with it can't overflow.
int64_t countIn(const Value& number, int64_t otherwise = 0) {
  // A value of 2,000,000 becomes 1,000,000, and -5 becomes 0. update passes the present value as
  // the fallback, which is how a missing field leaves it alone.
  return std::clamp<int64_t>(number.whole(otherwise), 0, 1'000'000);
}

// Compares calendar days, not spans of time: 23:59 and 00:01 are different days, though two
// minutes apart.
bool isToday(int64_t time) { return localTime(time, "%F") == localTime(serverTime(), "%F"); }
}  // namespace

void CampaignModel::update(const Value& reply) {
  const Value &scene = reply["scene"], &checkpoint = reply["checkpoint"];
  chapterCompleteId = countIn(reply["chapter"]["complete"], chapterCompleteId);
  sceneCurrentId = countIn(scene["current"], sceneCurrentId);
  sceneCompleteId = countIn(scene["complete"], sceneCompleteId);
  checkpointCurrentId = countIn(checkpoint["current"], checkpointCurrentId);
  checkpointCompleteId = countIn(checkpoint["complete"], checkpointCompleteId);
  bossTotalTimes = countIn(reply["free_times"], bossTotalTimes);
  // No list leaves the old entries in place. A list that isn't a record, such as an array, clears
  // them.
  if (scene["list"].exists()) openSceneList_ = scene["list"].isRecord() ? scene["list"] : Value();
  if (checkpoint["list"].exists()) openPointList_ = checkpoint["list"].isRecord() ? checkpoint["list"] : Value();

  // The reply has its chapters in a list or in a record. Open chapters that it lacks stay open.
  const auto takeChapter = [this](const Value& entry) {
    const std::string id = std::to_string(entry["chapter_id"].whole());
    // Copies field by field, so an entry with only some of its fields doesn't wipe out the others.
    for (const auto& [name, field] : entry.fields()) openChapterList_[id][name] = field;
  };
  for (const Value& entry : reply["chapter"]["list"].items()) takeChapter(entry);
  // The record's own keys play no part, since takeChapter files each entry under its `chapter_id`.
  for (const auto& [key, entry] : reply["chapter"]["list"].fields()) takeChapter(entry);
}

int CampaignModel::openChapterCount() const {
  // Searches downwards from the last chapter in the tables, so gaps don't matter: with entries for
  // 1, 2 and 4 the result is 4. Without any entries it stops at 1.
  int newest = CampaignChapterEntity::count();
  while (newest > 1 && !openChapterList_[newest].exists()) --newest;
  return newest;
}

RewardStatus CampaignModel::chapterChest(int64_t chapterId) const { return chestOf(openChapterList_[chapterId]); }
RewardStatus CampaignModel::sceneChest(int64_t sceneId) const { return chestOf(openSceneList_[sceneId]); }

void CampaignModel::takeChapterChest(int64_t chapterId) {
  // Sets the flag alone. The entry must already have a status of 1, or chestOf won't report the
  // chest as claimed.
  openChapterList_[std::to_string(chapterId)]["is_draw_award"] = 1;
}

void CampaignModel::takeSceneChest(int64_t sceneId) { openSceneList_[std::to_string(sceneId)]["is_draw_award"] = 1; }

int64_t CampaignModel::drawAwardTime(const CampaignChapterEntity& chapter) const {
  return openChapterList_[chapter.chapterId]["draw_award_time"].whole();
}
int64_t CampaignModel::drawAwardTime(const CampaignSceneEntity& scene) const {
  return openSceneList_[scene.sceneId]["draw_award_time"].whole();
}

int64_t CampaignModel::getTimes(int64_t checkpointId) const {
  const Value& entry = openPointList_[checkpointId];
  const Value& last = entry["times_uptime"];
  // Attempts from an earlier day count as none. If there is no time with the number, it is taken
  // as today's.
  return !last.exists() || isToday(last.whole()) ? countIn(entry["times"]) : 0;
}

int64_t CampaignModel::timesLeft(int64_t checkpointId) const {
  // With 3 attempts a day and 5 used, this gives 0 instead of -2.
  return std::max<int64_t>(0, bossTotalTimes - getTimes(checkpointId));
}

std::string CampaignModel::attemptsLine(const CampaignCheckpointEntity& checkpoint) const {
  if (!checkpoint.isElite()) return "";
  return text(kAttemptsLeft) + fillIn("%d/%d", timesLeft(checkpoint.checkpointId), bossTotalTimes);
}

void CampaignModel::addTimes(int64_t checkpointId, int64_t attempts) {
  const std::string id = std::to_string(checkpointId);
  // Read before the time is renewed below. The other way round, old attempts would count as
  // today's: 3 from yesterday and a raid of 5 must give 5, not 8.
  const int64_t times = getTimes(checkpointId) + attempts;
  openPointList_[id]["times"] = times;
  openPointList_[id]["times_uptime"] = serverTime();
}

Value CampaignModel::holdings() const {
  Value attempts;
  // Checkpoints without a number of attempts, and those that aren't elite, are left out.
  for (const auto& [id, entry] : openPointList_.fields())
    if (entry["times"].exists() && isEliteCheckpoint(config("checkpoint")[id])) attempts[id] = entry["times"];
  return Value::record({{"checkpoint", checkpointCurrentId},
                        {"scene", sceneCurrentId},
                        {"chapters", openChapterCount()},
                        {"scene chests", openedChests(openSceneList_)},
                        {"chapter chests", openedChests(openChapterList_)},
                        {"elite attempts", attempts}});
}

}  // namespace campaign
