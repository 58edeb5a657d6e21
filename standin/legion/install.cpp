/*
 * Connects the clans to the game's methods, records and levers. A commander's membership reaches
 * his client in the main record, or in the next reply after kMembershipChanged was set. Sending it
 * clears the flag, and a lost reply sets it again, so the news isn't missed.
 */
#include "standin/legion/Members.h"

namespace legion {
namespace {
// Gives an empty record for a commander without a clan, so that a reply can also tell him that he
// is in none.
Value membershipOf(const Commander& commander) {
  return commander["legion"].exists() ? commander["legion"] : Value::record();
}
}  // namespace

void install(Game& game) {
  game.onMethod("Legion.main", [&game](Commander& commander, const Value&) {
    commander["last seen"] = worldTime();
    const Clan clan = clanOf(game, commander);
    return clan.exists() ? memberList(clan, commander) : clanList(game, commander, {});
  });
  game.onMethod("Legion.legion_list", clanList);
  game.onMethod("Legion.create",
                [&game](Commander& commander, const Value& p) { return create(game, commander, p["name"].text()); });
  installApplications(game);
  installPosts(game);
  installClub(game);

  game.onRecord("main", [](Commander& commander, Value& main) {
    // The main record carries the membership itself, so a pending notice has become needless.
    commander.remove(kMembershipChanged);
    if (commander["legion"].exists()) main["legion"] = commander["legion"];
  });
  game.onRecord("reply", [](Commander& commander, Value& reply) {
    if (!commander[kMembershipChanged].flag()) return;
    commander.remove(kMembershipChanged);
    reply["membership"] = membershipOf(commander);
  });
  game.onRecord("lost reply", [](Commander& commander, Value&) { commander[kMembershipChanged] = true; });
  game.onRecord("holdings", [](Commander& commander, Value& held) { held["legion"] = membershipOf(commander); });
  game.onLever("clan ID POST", "he holds this post in that clan; 1 to 24 are the computer's, the oldest first",
               [&game](Commander& commander, const Game::Words& words) {
                 Clan clan(game, Value(words[0]).whole());
                 const int64_t post = Value(words[1]).whole();
                 if (!clan.exists() || post < Legion::kCommander || post > Legion::kPrivate) return false;
                 // Only a commander without a clan is admitted. One who belongs to another clan
                 // has no post in this one, and the lever fails at the next check.
                 if (!clanOf(game, commander).exists()) clan.admit(commander.id());
                 if (!clan.postOf(commander.id())) return false;
                 clan.appoint(commander.id(), post);
                 clan.save();
                 return true;
               });
}

}  // namespace legion
