// The campaign: checkpoints are won one after the other, and with the last of a scene or a chapter comes its chest.
#include <algorithm>

#include "rules/Campaign.h"
#include "standin/Game.h"
#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Samples.h"
#include "standin/battle/Sides.h"
#include "standin/campaign/Campaign.h"
#include "standin/campaign/Fights.h"

namespace campaign {
namespace {
constexpr int64_t kEliteAttempts = 10;  // a day, at each
constexpr int64_t kCertain = 1000;      // a drop's rate
constexpr int64_t kRescueAt = 9;        // the checkpoint where a giant waits for him, until he has won there

// --- Progress. The current scene and chapter follow from the current checkpoint; at the end each is one past the last.

int64_t currentCheckpoint(const Commander& commander) { return checkpointsWon(commander) + 1; }

int64_t currentScene(const Commander& commander) {
  return table("checkpoint")[currentCheckpoint(commander)]["scene_id"].whole(table("scene").size() + 1);
}

int64_t currentChapter(const Commander& commander) {
  return table("scene")[currentScene(commander)]["chapter_id"].whole(table("chapter").size() + 1);
}

// Scenes and chapters are alike in this: each has a chest, and all before the current one are finished.
struct Stretch {
  const char *table, *idName, *chests;  // commander["campaign"][chests] tells when each was taken
  int64_t (*current)(const Commander&);
};
constexpr Stretch kScenes{"scene", "scene_id", "scene chests", currentScene};
constexpr Stretch kChapters{"chapter", "chapter_id", "chapter chests", currentChapter};

Value entriesOf(const Commander& commander, const Stretch& stretch) {
  const int64_t current = stretch.current(commander);
  Value entries = Value::record();
  for (int64_t id = 1; id <= current && table(stretch.table)[id].exists(); ++id) {
    const Value& taken = commander["campaign"][stretch.chests][id];
    entries[std::to_string(id)] = Value::record({{stretch.idName, id},
                                                 {"status", int(id < current)},
                                                 {"is_draw_award", int(taken.exists())},
                                                 {"draw_award_time", taken.whole()}});
  }
  return entries;
}

Value progressOf(const Commander& commander) {
  Value chapters = Value::list(), checkpoints = Value::record();
  for (const auto& [id, entry] : entriesOf(commander, kChapters).fields()) chapters.add(entry);
  const int64_t current = currentCheckpoint(commander), scene = currentScene(commander);
  for (int64_t id = 1; id <= current && table("checkpoint")[id].exists(); ++id) {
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

// A client learns the progress only when it opens the campaign, so until then there is nothing to agree on.
Value heldProgress(const Commander& commander) {
  const Value& state = commander["campaign"];
  if (!state["is told"].flag()) return Value::record();
  Value held = Value::record({{"checkpoint", currentCheckpoint(commander)},
                              {"scene", currentScene(commander)},
                              {"chapters", entriesOf(commander, kChapters).size()}});
  for (const Stretch& stretch : {kScenes, kChapters})
    for (const auto& [id, time] : state[stretch.chests].fields()) held[stretch.chests][id] = 1;
  for (const auto& [id, attempts] : state["attempts"].fields())
    if (isEliteCheckpoint(table("checkpoint")[id])) held["elite attempts"][id] = attempts["times"];
  return held;
}

// --- Attacks and raids

Value detailsOf(const Value& checkpoint) {
  return Value::record({{"checkpoint_id", checkpoint["checkpoint_id"]}, {"is_elite", isEliteCheckpoint(checkpoint)}});
}

// Pays for them and counts them. False when an elite checkpoint has too few left today.
bool takeAttempts(Commander& commander, const Value& checkpoint, int64_t count) {
  const std::string id = checkpoint["checkpoint_id"].text();
  const Value last = commander["campaign"]["attempts"][id];
  const int64_t times = count + (dayOf(last["times_uptime"].whole()) == today() ? last["times"].whole() : 0);
  commander["campaign"]["attempts"][id] = Value::record({{"times", times}, {"times_uptime", worldTime()}});
  commander.pay(AwardType::ENERGY, count * checkpointEnergy(checkpoint));
  return !isEliteCheckpoint(checkpoint) || times <= kEliteAttempts;
}

Value refuseAttempts(const Game& game) {
  return game.refuse("Too few attempts are left here today.", "该关卡今日剩余次数不足。");
}

// The result is the list of awards for the reply.
Value payWin(Commander& commander, const Value& checkpoint, bool isFirst) {
  Value awards = checkpoint[isFirst ? "first_award" : "award"];
  if (commander.draw(kCertain) < checkpoint["drop_rate"].whole())
    for (const Value& drop : checkpoint["drop_award"].items()) awards.add(drop);
  const Value received = commander.receive(awards);
  commander.learn(checkpoint[isFirst ? "first_exp" : "exp"].whole());
  return received;
}

Value attack(Game& game, Commander& commander, const Value& checkpoint, const Value&) {
  const int64_t id = checkpoint["checkpoint_id"].whole();
  if (id > currentCheckpoint(commander)) return game.refuse("Win the checkpoint before it first.", "请先通关前一关。");
  if (!takeAttempts(commander, checkpoint, 1)) return refuseAttempts(game);
  battle::Fight fight = fightFor(game, commander, checkpoint);
  if (!fight.left.isAlive()) return game.refuse("Put a tank into your formation first.", "请先让战车上阵。");

  const bool isFirst = id == currentCheckpoint(commander);
  if (isFirst && id == kRescueAt) battle::stageRescue(game, fight);
  fight.ext["skip"] = int(!isFirst);  // anybody may skip what he has won before
  const battle::Result result = battle::engage(commander, fight);
  Value awards = Value::list();
  if (result.isWon()) {
    if (isFirst) {
      commander["campaign"]["won"] = id;
      keepReport(game, checkpoint, {commander.id(), fight});
    }
    awards = payWin(commander, checkpoint, isFirst);
    Value details = detailsOf(checkpoint);
    details["is_first"] = isFirst;
    commander.did(kWonCheckpoint, 1, details);
  }
  Value reply = progressOf(commander);
  reply["fight_result"] = result.record;
  reply["award"] = awards;
  return reply;
}

Value raid(Game& game, Commander& commander, const Value& checkpoint, const Value& p) {
  const int64_t runs = p["times"].whole();
  if (!std::ranges::count(kRaidRuns, runs)) return game.refuse("Mop up 1, 5 or 10 times.", "只能扫荡1、5或10次。");
  if (checkpoint["checkpoint_id"].whole() > checkpointsWon(commander))
    return game.refuse("Win this checkpoint once before a mop-up.", "先通关一次才能扫荡。");
  if (!takeAttempts(commander, checkpoint, runs)) return refuseAttempts(game);

  Value list = Value::record();
  for (int64_t run = 1; run <= runs; ++run)
    list[std::to_string(run)] = Value::record({{"award", payWin(commander, checkpoint, false)},
                                               {"user_exp", Value::record({{"add_exp", checkpoint["exp"]}})}});
  commander.did(kRaided, runs, detailsOf(checkpoint));
  return Value::record({{"list", list}});
}

// --- Looking at a checkpoint

Value fightPower(Game& game, Commander&, const Value& checkpoint, const Value&) {
  return Value::record({{"fight_power", battle::squadOf(game, "monster", checkpoint).fightPower()}});
}

Value videoList(Game& game, Commander& commander, const Value& checkpoint, const Value&) {
  Value list = Value::list();
  for (const auto& [kid, fight] : reportsFor(game, commander, checkpoint))
    list.add(Value::record({{"nickname", fight.left.nickname}, {"level", fight.left.level}, {"kid", kid}}));
  return Value::record({{"list", list}});
}

Value video(Game& game, Commander& commander, const Value& checkpoint, const Value& p) {
  for (auto& [kid, fight] : reportsFor(game, commander, checkpoint)) {
    if (kid != p["att_kid"].whole()) continue;
    fight.ext["skip"] = 1;
    return Value::record({{"fight_result", battle::historyOf(battle::packed(fight))}});
  }
  return game.refuse(Refusal::kReportGone);
}

// --- Chests

Value openChest(const Game& game, Commander& commander, const Stretch& stretch, const Value& p) {
  const int64_t id = p[stretch.idName].whole();
  if (id < 1 || id >= stretch.current(commander))
    return game.refuse("Win all of its checkpoints first.", "请先通关全部关卡。");
  if (commander["campaign"][stretch.chests][id].exists())
    return game.refuse("You already claimed this chest.", "该宝箱已领取。");
  commander["campaign"][stretch.chests][std::to_string(id)] = worldTime();
  commander.did(kOpenedChest);
  return Value::record({{"award", commander.receive(table(stretch.table)[id]["award"])}});
}

// --- Short cuts

// He has won what lies below his level, and its chests are spent.
void welcome(Commander& commander) {
  const Value& checkpoints = table("checkpoint");
  int64_t won = 0;
  while (checkpoints[won + 1]["level"].whole(commander.level()) < commander.level()) ++won;
  commander["campaign"]["won"] = won;
  for (const Stretch& stretch : {kScenes, kChapters})
    for (int64_t id = 1; id < stretch.current(commander); ++id)
      commander["campaign"][stretch.chests][std::to_string(id)] = worldTime();
}

Game::Pulled standBefore(Commander& commander, const Game::Words& words) {
  const int64_t won = Value(words[0]).whole() - 1;
  if (won < 0 || won > int64_t(table("checkpoint").size())) return {false, "there is no such checkpoint"};
  commander["campaign"] = Value::record({{"won", won}});
  return true;
}

// The method is asked only about checkpoints that exist, and gets the row.
using AtCheckpoint = Value (*)(Game& game, Commander& commander, const Value& checkpoint, const Value& p);
void onCheckpoint(Game& game, const std::string& name, AtCheckpoint method) {
  game.onMethod(name, [&game, method](Commander& commander, const Value& p) {
    const Value& checkpoint = table("checkpoint")[p["checkpoint_id"].whole()];
    if (!checkpoint.exists()) return game.refuse("There is no such checkpoint.", "该关卡不存在。");
    return method(game, commander, checkpoint, p);
  });
}
}  // namespace

void install(Game& game) {
  game.onMethod("checkpoint.get", [](Commander& commander, const Value&) {
    commander["campaign"]["is told"] = true;
    return progressOf(commander);
  });
  onCheckpoint(game, "checkpoint.attack", attack);
  onCheckpoint(game, "checkpoint.raids", raid);
  onCheckpoint(game, "checkpoint.getFightPower", fightPower);
  onCheckpoint(game, "checkpoint.videoList", videoList);
  onCheckpoint(game, "checkpoint.video", video);
  game.onMethod("checkpoint.drawSceneAward",
                [&game](Commander& commander, const Value& p) { return openChest(game, commander, kScenes, p); });
  game.onMethod("checkpoint.drawChapterAward",
                [&game](Commander& commander, const Value& p) { return openChest(game, commander, kChapters, p); });

  game.onDeed(Deed::kLoggedIn, [](Commander& commander, const Deed&) { commander["campaign"].remove("is told"); });
  game.onRecord("holdings", [](Commander& commander, Value& held) { held["campaign"] = heldProgress(commander); });
  game.onNewcomer(welcome);
  game.onLever("campaign CHECKPOINT", "he has won all before this one; every chest on the way still waits",
               standBefore);
}

}  // namespace campaign
