// What the server remembers: the accounts, for each account a commander on every server where it has played, and what
// belongs to all of them.
#pragma once
#include <map>
#include <string>

#include "standin/Commander.h"

constexpr int64_t kFirstPlayerId = 10001;  // clients take lower ids for the computer's commanders

struct World {
  Value accounts = Value::record();         // by their ids; entrance/Accounts.h tells what they consist of
  std::map<int64_t, Commander> commanders;  // the players', by their ids; each stays at his place in memory
  // What belongs to no single commander: clans, ladders, mines, stored fights, chat, each feature's part under its own
  // name. "today" is emptied at midnight. Every change writes the whole file, so keep nothing here that can be derived,
  // and no list that grows without end.
  Value shared = Value::record();

  // Each of these returns null when there is no such commander.
  Commander* find(int64_t id);
  Commander* named(const std::string& nickname);
  Commander* loggedIn(const std::string& cid, const std::string& sign);
  Commander* latest();  // who logged in last

  void returnTo(const World& earlier);
  std::string json() const;
  // The result is false when `json` is no world. One that a newer version of the game has written throws.
  bool read(const std::string& json, const Game& game);
  bool operator==(const World&) const = default;  // whether their files would be the same
};
