/*
 * Builds chapters, scenes and checkpoints from the rows of the configuration tables. Each
 * constructor looks its row up by id and keeps it in the entity, and the other methods read names,
 * pictures, energy and awards from there. A chapter finds its scenes, and a scene its checkpoints,
 * in a small table named after the holder's id; the ids listed there go through the same
 * constructors. Nothing here depends on the player's progress.
 */
#include "campaign/CampaignEntities.h"

#include <algorithm>

#include "base/Log.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "rules/AwardType.h"
#include "rules/Campaign.h"

namespace campaign {

namespace {
constexpr TextId kLowChance = 6006_text, kMediumChance = 6007_text, kHighChance = 6008_text;
constexpr TextId kNoChapter = 6020_text, kNoCheckpoint = 6021_text, kNoScene = 6022_text;

Value rowOf(const char* table, int64_t id, TextId whenMissing) {
  const Value& row = config(table)[id];
  if (!row.exists()) reportFault(text(whenMissing));
  return row;
}

// Reads what a chapter or scene holds. Each has a small table of its own with the ids.
template <class Entity>
std::vector<Entity> listedIn(const std::string& table, const char* idColumn) {
  std::vector<int64_t> ids;
  for (const auto& [key, row] : config(table).fields()) ids.push_back(row[idColumn].whole());
  // The ascending ids are the order of play. The order of the fields needn't be numeric: sorted as
  // text, "10" would come before "9".
  std::ranges::sort(ids);
  // The vector builds each entity straight from its id, so every element looks up its own row in
  // the main table.
  return std::vector<Entity>(ids.begin(), ids.end());
}
}  // namespace

CampaignCheckpointEntity::CampaignCheckpointEntity(int64_t id)
    : checkpointId(id), row(rowOf("checkpoint", id, kNoCheckpoint)) {}

std::string CampaignCheckpointEntity::name() const { return tableText(row, "name"); }
std::string CampaignCheckpointEntity::label() const { return replaceAll(row["show_no"].text(), "_", "-"); }
bool CampaignCheckpointEntity::isElite() const { return isEliteCheckpoint(row); }
int64_t CampaignCheckpointEntity::energy() const { return checkpointEnergy(row); }

std::string CampaignCheckpointEntity::picture() const { return checkpointPicture(row); }

CampaignCheckpointEntity::Story CampaignCheckpointEntity::story() const {
  // The column holds the text and, after a bar, the author: "A|B" gives "A" and "--B", while "A"
  // alone leaves the author empty.
  const std::vector<std::string> pieces = split(tableText(row, "desc"), "|");
  return {pieces[0], pieces.size() > 1 ? "--" + pieces[1] : ""};
}

Value CampaignCheckpointEntity::awards(bool isFirstWin) const {
  // A first win swaps both the experience and the certain awards for their own columns.
  const Value& experience = row[isFirstWin ? "first_exp" : "exp"];
  Value all = Value::list({Value::record({{"type", AwardType::USER_EXP}, {"num", experience}})});
  // `drop_award` is added for any win and has to stay last, because dropChance describes the last
  // entry.
  for (const char* column : {isFirstWin ? "first_award" : "award", "drop_award"})
    for (const Value& award : row[column].items()) all.add(award);
  return all;
}

std::string CampaignCheckpointEntity::dropChance() const {
  const Value& rate = row["drop_rate"];
  if (!rate.isNumber()) return "";
  // A rate of 99 is still low, 100 to 499 is medium, and 500 or more is high.
  return text(rate.whole() < 100 ? kLowChance : rate.whole() < 500 ? kMediumChance : kHighChance);
}

CampaignSceneEntity::CampaignSceneEntity(int64_t id) : sceneId(id), row(rowOf("scene", id, kNoScene)) {}

std::string CampaignSceneEntity::name() const { return tableText(row, "name"); }

std::vector<CampaignCheckpointEntity> CampaignSceneEntity::getCheckpointList() const {
  return listedIn<CampaignCheckpointEntity>(fillIn("checkpoint/checkpoint_%d", sceneId), "checkpoint_id");
}

CampaignChapterEntity::CampaignChapterEntity(int64_t id) : chapterId(id), row(rowOf("chapter", id, kNoChapter)) {}

int CampaignChapterEntity::count() { return int(config("chapter").size()); }

std::string CampaignChapterEntity::titlePicture() const { return fillIn("Resources/campaign/zj%d.png", chapterId); }

std::vector<CampaignSceneEntity> CampaignChapterEntity::getSceneList() const {
  return listedIn<CampaignSceneEntity>(fillIn("scene/scene_%d", chapterId), "scene_id");
}

}  // namespace campaign
