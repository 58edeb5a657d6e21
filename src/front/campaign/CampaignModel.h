// How far the player has come in the campaign. The server tells it when he opens the campaign and after each attack;
// what chests and raids change in between is noted here. Screens keep nothing of it.
#pragma once
#include <optional>
#include <string>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "rules/RewardStatus.h"

namespace campaign {

struct CampaignChapterEntity;
struct CampaignCheckpointEntity;
struct CampaignSceneEntity;

class CampaignModel : public BaseModel {
 public:
  // Takes the reply's `chapter`, `scene`, `checkpoint` and `free_times`. Fields that it doesn't have keep their value.
  void update(const Value& reply);

  // "Current" is the first scene or checkpoint that isn't finished, "complete" the last finished one. After the end of
  // the campaign a current id is one more than the last id.
  int64_t chapterCompleteId = 1;
  int64_t sceneCurrentId = 2, sceneCompleteId = 1;
  int64_t checkpointCurrentId = 2, checkpointCompleteId = 1;
  int64_t bossTotalTimes = 0;  // attempts a day at each elite checkpoint

  int openChapterCount() const;  // chapters open one after the other; the first is always open
  RewardStatus chapterChest(int64_t chapterId) const;
  void takeChapterChest(int64_t chapterId);

  bool testSceneOpen(int64_t sceneId) const { return sceneId <= sceneCurrentId; }
  bool testSceneOver(int64_t sceneId) const { return sceneChest(sceneId) != RewardStatus::Unreached; }
  bool hasCurrentCheckpoint(int64_t sceneId) const { return sceneId >= sceneCurrentId; }
  RewardStatus sceneChest(int64_t sceneId) const;
  void takeSceneChest(int64_t sceneId);
  // When the player claimed the chest, by the server's clock; 0 if he hasn't.
  int64_t drawAwardTime(const CampaignChapterEntity& chapter) const;
  int64_t drawAwardTime(const CampaignSceneEntity& scene) const;

  bool isLocked(int64_t checkpointId) const { return checkpointId > checkpointCurrentId; }
  bool isWon(int64_t checkpointId) const {
    return openPointList_[checkpointId]["status"].whole(checkpointId < checkpointCurrentId) != 0;
  }
  int64_t getTimes(int64_t checkpointId) const;  // attempts today, by the server's clock
  int64_t timesLeft(int64_t checkpointId) const;
  std::string attemptsLine(const CampaignCheckpointEntity& checkpoint) const;  // empty where they aren't counted
  void addTimes(int64_t checkpointId, int64_t attempts);

  // --- What the chapter screen remembers while it is closed
  std::optional<int> currentUserChapterId;  // where it opens; if empty, at the newest chapter
  // Whether the player has seen a map since the login. On the first one no flag falls onto the scene to fight next.
  bool hasShownMap = false;

  Value holdings() const;

 private:
  // The server's entries, by their ids.
  Value openChapterList_, openSceneList_, openPointList_;
};

inline CampaignModel& progress() { return model<CampaignModel>(); }

}  // namespace campaign
