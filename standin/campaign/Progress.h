// How far a commander has come, as replies tell it, and the chests on his way. The current scene and chapter are those
// of the current checkpoint; when the campaign is won, each is one past the last.
#pragma once
#include "standin/Game.h"

namespace campaign {

inline constexpr int64_t kEliteAttempts = 10;  // a day, at each elite checkpoint

int64_t currentCheckpoint(const Commander& commander);
Value progressOf(const Commander& commander);
Value heldProgress(const Commander& commander);

Value openSceneChest(Game& game, Commander& commander, const Value& p);
Value openChapterChest(Game& game, Commander& commander, const Value& p);

// Gives a newcomer all checkpoints below his level as won, and their chests as opened.
void welcome(Commander& commander);
Game::Pulled standBefore(Commander& commander, const Game::Words& words);  // for the lever `campaign`, a test command

}  // namespace campaign
