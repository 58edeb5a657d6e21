// What the server remembers: the accounts, and for each account a commander on every server where it has played.
#pragma once
#include <map>
#include <optional>
#include <string>

#include "standin/Commander.h"

struct World {
  Value accounts = Value::record();         // by their ids; Accounts.h tells what they consist of
  std::map<int64_t, Commander> commanders;  // by theirs

  Commander* loggedIn(const std::string& cid, const std::string& sign);  // nobody when the two don't belong together
  Commander* latest();                                                   // who logged in last, if anybody ever has

  std::string json() const;
  static std::optional<World> read(const std::string& json);
  bool operator==(const World&) const = default;  // whether their files would be the same
};
