/*
 * Works out from one number, the count of checkpoints won, which checkpoint, scene and chapter a
 * commander is in, and keeps the chests he has opened. The current checkpoint leads to its scene
 * and the scene to its chapter, so no place in the campaign is stored twice. Once all is won, each
 * of the three stands one past the end of its table, which lets the last scene and chapter count
 * as finished.
 */
#include "standin/campaign/Progress.h"

#include "rules/Campaign.h"
#include "standin/Tables.h"
#include "standin/campaign/Campaign.h"

namespace campaign {
namespace {
// After the last checkpoint there is no row, and the default steps in: with 10 scenes the result
// is 11.
int64_t currentScene(const Commander& commander) {
  return table("checkpoint")[currentCheckpoint(commander)]["scene_id"].whole(table("scene").size() + 1);
}

// Also relies on the missing row: a scene past the last one gives a chapter past the last one.
int64_t currentChapter(const Commander& commander) {
  return table("scene")[currentScene(commander)]["chapter_id"].whole(table("chapter").size() + 1);
}

// A scene or a chapter. Both have a chest, and both are finished once the commander is in a later one.
struct Stretch {
  const char *table, *idName, *chests;  // commander["campaign"][chests] tells when each was taken
  // Lets entriesOf and openChest serve both kinds without knowing which they have.
  int64_t (*current)(const Commander&);
};
constexpr Stretch kScenes{"scene", "scene_id", "scene chests", currentScene};
constexpr Stretch kChapters{"chapter", "chapter_id", "chapter chests", currentChapter};

Value entriesOf(const Commander& commander, const Stretch& stretch) {
  const int64_t current = stretch.current(commander);
  Value entries = Value::record();
  // The second condition ends the list at the last row when `current` is one past it.
  for (int64_t id = 1; id <= current && table(stretch.table)[id].exists(); ++id) {
    const Value& taken = commander["campaign"][stretch.chests][id];
    entries[std::to_string(id)] = Value::record({{stretch.idName, id},
                                                 {"status", int(id < current)},
                                                 {"is_draw_award", int(taken.exists())},
                                                 {"draw_award_time", taken.whole()}});
  }
  return entries;
}

Value openChest(const Game& game, Commander& commander, const Stretch& stretch, const Value& p) {
  const int64_t id = p[stretch.idName].whole();
  // In scene 4, the chests of the scenes 1 to 3 can be opened.
  if (id < 1 || id >= stretch.current(commander))
    return game.refuse("Win all of its checkpoints first.", "请先通关其中的全部关卡。");
  if (commander["campaign"][stretch.chests][id].exists())
    return game.refuse("You already claimed this chest.", "该宝箱已领取。");
  // The time marks the chest as taken, and the check above looks for it, so each chest pays once.
  commander["campaign"][stretch.chests][std::to_string(id)] = worldTime();
  commander.did(kOpenedChest);
  return Value::record({{"award", commander.receive(table(stretch.table)[id]["award"])}});
}
}  // namespace

int64_t currentCheckpoint(const Commander& commander) { return checkpointsWon(commander) + 1; }

Value progressOf(const Commander& commander) {
  Value chapters = Value::list(), checkpoints = Value::record();
  for (const auto& [id, entry] : entriesOf(commander, kChapters).fields()) chapters.add(entry);
  const int64_t current = currentCheckpoint(commander), scene = currentScene(commander);
  for (int64_t id = 1; id <= current && table("checkpoint")[id].exists(); ++id) {
    // A copy of the stored attempts, to which only the reply's `status` is added. Times from an
    // earlier day are passed on as they are, with their `times_uptime`.
    Value entry = commander["campaign"]["attempts"][id];
    entry["status"] = int(id < current);
    checkpoints[std::to_string(id)] = entry;
  }
  return Value::record(
      {{"chapter", Value::record({{"complete", currentChapter(commander) - 1}, {"list", chapters}})},
       {"scene", Value::record({{"complete", scene - 1}, {"current", scene}, {"list", entriesOf(commander, kScenes)}})},
       {"checkpoint", Value::record({{"complete", current - 1}, {"current", current}, {"list", checkpoints}})},
       {"free_times", kEliteAttempts}});
}

// A shorter account than progressOf. Opened chests appear as 1 instead of their time, and attempts
// only for elite checkpoints. `chapters` counts the listed ones, so it stops at the size of the
// table, while `scene` can be one past it.
Value heldProgress(const Commander& commander) {
  const Value& state = commander["campaign"];
  Value held = Value::record({{"checkpoint", currentCheckpoint(commander)},
                              {"scene", currentScene(commander)},
                              {"chapters", entriesOf(commander, kChapters).size()}});
  for (const Stretch& stretch : {kScenes, kChapters})
    for (const auto& [id, time] : state[stretch.chests].fields()) held[stretch.chests][id] = 1;
  for (const auto& [id, attempts] : state["attempts"].fields())
    if (isEliteCheckpoint(table("checkpoint")[id])) held["elite attempts"][id] = attempts["times"];
  return held;
}

Value openSceneChest(Game& game, Commander& commander, const Value& p) {
  return openChest(game, commander, kScenes, p);
}

Value openChapterChest(Game& game, Commander& commander, const Value& p) {
  return openChest(game, commander, kChapters, p);
}

// Gives a commander the progress that fits his level. Checkpoints count as won up to the first
// whose level isn't below his: with the levels 1, 2, 3, 5 and a commander of level 5, that is 3.
// Past the last row the default is his own level, which ends the loop.
void welcome(Commander& commander) {
  const Value& checkpoints = table("checkpoint");
  int64_t won = 0;
  while (checkpoints[won + 1]["level"].whole(commander.level()) < commander.level()) ++won;
  commander["campaign"]["won"] = won;
  // Needs `won` from above, since `current` is worked out from it. The chests of what he skipped
  // are marked as taken, without their awards.
  for (const Stretch& stretch : {kScenes, kChapters})
    for (int64_t id = 1; id < stretch.current(commander); ++id)
      commander["campaign"][stretch.chests][std::to_string(id)] = worldTime();
}

Game::Pulled standBefore(Commander& commander, const Game::Words& words) {
  const int64_t won = Value(words[0]).whole() - 1;
  // The word may be one more than the number of checkpoints, which puts him behind the last one.
  if (won < 0 || won > int64_t(table("checkpoint").size())) return {false, "there is no such checkpoint"};
  // Replaces the whole record, so opened chests and counted attempts are forgotten too.
  commander["campaign"] = Value::record({{"won", won}});
  return true;
}

}  // namespace campaign
