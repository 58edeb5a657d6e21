/*
 * Opens the road into the game. Accounts and announcements install their own methods, while the
 * server list and the login are registered here. Two levers set the review flag and end a
 * commander's login.
 */
#include "standin/entrance/Accounts.h"
#include "standin/entrance/Announcements.h"
#include "standin/entrance/Servers.h"

namespace entrance {

void install(Game& game) {
  installAccounts(game);
  installAnnouncements(game);

  game.onMethod("system.getServer", [&game](const Value& request) { return getServer(game, request); });
  game.onMethod("System.login", [&game](const Value& request) { return logIn(game, request); });

  game.onLever("review on|off", "clients that ask from now on are under a store's review, or not",
               [&game](const Game::Words& words) {
                 // Shared by the whole world; the announcements and the login both report it as
                 // `isChecking`.
                 game.world.shared["review"] = words[0] == "on";
                 return words[0] == "on" || words[0] == "off";
               });
  game.onLever("expire", "his login has lapsed", [](Commander& commander, const Game::Words&) {
    commander.cid.clear();
    return true;
  });
}

}  // namespace entrance
