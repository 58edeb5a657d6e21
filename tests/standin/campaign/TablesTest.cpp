// Checks the campaign's tables for what the game relies on. They are derived from a story that anybody may edit.
#include "standin/Tables.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "base/Text.h"

namespace {
// Counts characters of UTF-8 text, not bytes: a byte of the form 10xxxxxx continues a character
// and is skipped, so "上方" counts as 2 though it takes six bytes.
int64_t letters(const std::string& text) {
  return std::ranges::count_if(text, [](char byte) { return (byte & 0xc0) != 0x80; });
}

// The counters id, scene and level run on through the chapters without a reset, so ids and scene
// numbers may have no gap, even where one chapter gives way to the next.
TEST(CampaignTables, TheWarIsOnePathWhoseScenesEndWithAnEliteCheckpoint) {
  constexpr int64_t firstSizes[] = {5, 7, 10, 12}, lastScenes[] = {4, 11, 19, 28, 36, 44, 52};
  int64_t id = 0, scene = 0, level = 1;
  for (int chapter = 1; const int64_t lastScene : lastScenes) {
    const Value& scenes = table("scene/scene_" + std::to_string(chapter++));
    ASSERT_EQ(int64_t(scenes.size()), lastScene - scene);
    while (scene < lastScene) {
      const int64_t size = scene < 4 ? firstSizes[scene] : 15;
      ++scene;
      EXPECT_EQ(scenes[scene], table("scene")[scene]);
      const Value& checkpoints = table("checkpoint/checkpoint_" + std::to_string(scene));
      ASSERT_EQ(int64_t(checkpoints.size()), size) << "scene " << scene;
      for (int64_t position = 1; position <= size; ++position) {
        const Value& row = checkpoints[++id];
        ASSERT_EQ(row, table("checkpoint")[id]);
        EXPECT_EQ(row["type"].whole(), position == size ? 2 : 1) << id;
        // The exchange hands back the former row's level while it stores this one's. Equal levels
        // pass, a drop fails.
        EXPECT_GE(row["level"].whole(), std::exchange(level, row["level"].whole())) << id;
      }
    }
  }
  // The first four scenes hold 5 + 7 + 10 + 12 = 34 checkpoints, the other 48 hold 15 each, which
  // makes 720 more.
  EXPECT_EQ(table("checkpoint").size(), 754u);
}

TEST(CampaignTables, EachCheckpointHasWordsThatFitAndItsOwnMonsters) {
  for (const auto& [id, row] : table("checkpoint").fields()) {
    SCOPED_TRACE("checkpoint " + id);
    EXPECT_LE(letters(row["name"].text()), 22);
    EXPECT_LE(letters(row["name_cn"].text()), 11);
    EXPECT_LE(letters(row["desc"].text()), 361);
    int filled = 0;
    for (int slot = 1; slot <= 6; ++slot)
      if (const int64_t monster = row["monster" + std::to_string(slot)].whole()) {
        ++filled;
        // Ids are reserved by slot, so no two checkpoints share a monster: checkpoint 35 has 205
        // to 210. An empty slot, marked by 0, leaves its id unused.
        EXPECT_EQ(monster, 6 * (row["checkpoint_id"].whole() - 1) + slot);
        EXPECT_GT(table("monster")[monster]["blood"].whole(), 0);
      }
    // Checkpoints 1 to 34 are those of the first four scenes. Only they may leave positions empty.
    EXPECT_TRUE(row["checkpoint_id"].whole() <= 34 ? filled >= 3 && filled <= 5 : filled == 6) << filled;
  }
}

// The story's last line warns of a gun. Without the names of tanks and places it is the speaker's own sentence.
std::string warningIn(const Value& checkpoint, const char* story, const char* name) {
  // In a story without a line break find gives npos, and npos + 1 wraps round to 0, so the whole
  // text is taken.
  const std::string text = checkpoint[story].text();
  std::string warning = text.substr(text.find('\n') + 1);
  for (int slot = 1; slot <= 6; ++slot)
    if (const int64_t monster = checkpoint["monster" + std::to_string(slot)].whole())
      warning = replaceAll(warning, table("monster")[monster][name].text(), "");
  for (const char* place : {"top", "middle", "bottom", "上方", "中间", "下方"})
    warning = replaceAll(warning, place, "");
  return warning;
}

// The scene's id is part of the key, so a warning may return in another scene but not within its
// own. Names and places are cut out first, or else the same sentence about another tank would pass
// as new.
TEST(CampaignTables, NoSceneRepeatsAWarning) {
  std::set<std::string> heard;
  for (const auto& [id, row] : table("checkpoint").fields())
    for (const auto& [story, name] : {std::pair("desc", "name"), std::pair("desc_cn", "name_cn")})
      EXPECT_TRUE(heard.insert(row["scene_id"].text() + warningIn(row, story, name)).second) << row[story].text();
}
}  // namespace
