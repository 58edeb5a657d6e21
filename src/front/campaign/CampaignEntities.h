// The campaign is one road: chapters hold scenes, and scenes hold checkpoints. These are its stations as the tables
// tell them; how far the player has come is known to the CampaignModel.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"

namespace campaign {

struct CampaignCheckpointEntity {
  explicit CampaignCheckpointEntity(int64_t id);

  std::string name() const;
  std::string label() const;    // "15-3": its scene, and its place there
  std::string picture() const;  // empty when it has none
  struct Story {
    std::string text, author;  // the author's line begins with a dash
  };
  Story story() const;
  bool isElite() const;
  int64_t energy() const;
  // What a win may bring: the commander's experience, what is certain, and last the drop.
  Value awards(bool isFirstWin) const;
  std::string dropChance() const;  // in a word; empty without a drop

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
