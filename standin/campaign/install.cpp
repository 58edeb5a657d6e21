/*
 * Wires the campaign into the game: client methods, a record, a hook for newcomers and a lever.
 * Methods about one checkpoint pass through a shared wrapper that looks up the row first, so
 * attack, raid and the others start from a row that exists. The chest methods get the request as
 * it came, and progress needs nothing from it.
 */
#include "standin/Tables.h"
#include "standin/campaign/Checkpoints.h"
#include "standin/campaign/Progress.h"

namespace campaign {
namespace {
// Registers a method about a checkpoint. The method is only called for a checkpoint that exists, and gets its row.
using AtCheckpoint = Value (*)(Game& game, Commander& commander, const Value& checkpoint, const Value& p);
void onCheckpoint(Game& game, const std::string& name, AtCheckpoint method) {
  // The lambda holds the game by reference, so the game must outlive its registered methods.
  game.onMethod(name, [&game, method](Commander& commander, const Value& p) {
    const Value& checkpoint = table("checkpoint")[p["checkpoint_id"].whole()];
    if (!checkpoint.exists()) return game.refuse("There is no such checkpoint.", "该关卡不存在。");
    return method(game, commander, checkpoint, p);
  });
}
}  // namespace

void install(Game& game) {
  game.onMethod("checkpoint.get", [](Commander& commander, const Value&) { return progressOf(commander); });
  onCheckpoint(game, "checkpoint.attack", attack);
  onCheckpoint(game, "checkpoint.raids", raid);
  onCheckpoint(game, "checkpoint.getFightPower", fightPower);
  onCheckpoint(game, "checkpoint.videoList", videoList);
  onCheckpoint(game, "checkpoint.video", video);
  game.onMethod("checkpoint.drawSceneAward", openSceneChest);
  game.onMethod("checkpoint.drawChapterAward", openChapterChest);

  game.onRecord("holdings", [](Commander& commander, Value& held) { held["campaign"] = heldProgress(commander); });
  game.onNewcomer(welcome);
  game.onLever("campaign CHECKPOINT", "he has won all before this one; every chest on the way still waits",
               standBefore);
}

}  // namespace campaign
