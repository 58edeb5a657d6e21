// Chapters, scenes and checkpoints of the campaign, as the tables have them: chapters hold scenes, and scenes hold
// checkpoints. How far the player has come is in the CampaignModel.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"

namespace campaign {

struct CampaignCheckpointEntity {
  explicit CampaignCheckpointEntity(int64_t id);

  std::string name() const;
  std::string label() const;    // "15-3": the scene, and the checkpoint's number in it
  std::string picture() const;  // empty if it has none
  struct Story {
    std::string text, author;  // the author's line begins with a dash
  };
  Story story() const;
  bool isElite() const;
  int64_t energy() const;
  // What a victory may bring: experience, the certain awards, and last the one that depends on luck.
  Value awards(bool isFirstWin) const;
  std::string dropChance() const;  // how likely that last award is, in a word; empty if there is none

  int64_t checkpointId;
  Value row;
};

struct CampaignSceneEntity {
  explicit CampaignSceneEntity(int64_t id);

  std::string name() const;
  int64_t chapterId() const { return row["chapter_id"].whole(); }
  const Value& award() const { return row["award"]; }
  std::vector<CampaignCheckpointEntity> getCheckpointList() const;  // in the order in which they are fought

  int64_t sceneId;
  Value row;
};

struct CampaignChapterEntity {
  explicit CampaignChapterEntity(int64_t id);
  static int count();

  std::string titlePicture() const;
  const Value& award() const { return row["award"]; }
  std::vector<CampaignSceneEntity> getSceneList() const;

  int64_t chapterId;
  Value row;
};

}  // namespace campaign
