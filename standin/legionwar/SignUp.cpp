/*
 * Decides who may enter a stage, and builds the member rows that several replies share. takesPart
 * tells whether a clan may fight at all, and War::entrantsOf who of it has entered. setSignUp
 * checks phase, clan and commander before it touches the war, then answers with the changed list.
 * awaits applies the same conditions of phase, clan and entry for a hint, but doesn't look at the
 * formation.
 */
#include "standin/battle/Sides.h"
#include "standin/legionwar/Replies.h"

namespace legionwar {

using legion::Clan;

Value memberRow(const Clan& clan, int64_t kid, bool isEntered) {
  Value row = legion::personOf(clan.game(), kid);
  row["user_score"] = clan.postOf(kid);
  row["contribution"] = clan["members"][kid]["contribution"].whole();
  row["status"] = int(isEntered);
  return row;
}

Value memberList(const Clan& clan, const std::vector<int64_t>& entrants) {
  Value list = Value::list();
  for (const int64_t kid : clan.members()) list.add(memberRow(clan, kid, has(entrants, kid)));
  return list;
}

// The knock-outs are open to every clan, the final only to those in the bracket. Nobody takes part
// in the rest.
bool takesPart(War& war, Stage stage, const Clan& clan) {
  return stage == kFinal ? rankIn(war.finalists(), clan.id()) > 0 : stage != kRest;
}

bool awaits(War& war, const Commander& commander) {
  const Clan clan = legion::clanOf(war.game(), commander);
  // These cheap checks come first, so that catchUp runs only while sign-up is open.
  if (!clan.exists() || war.phase().action != kSignUp) return false;
  // The week may have turned since the last call. Without this, last week's sign-ups could be
  // taken for this week's.
  war.catchUp();
  const Stage stage = war.phase().stage;
  return takesPart(war, stage, clan) && !has(war.entrantsOf(stage, clan), commander.id());
}

Value setSignUp(War& war, const Clan& clan, Commander& member, bool signsUp) {
  const Game& game = war.game();
  const Stage stage = war.phase().stage;
  if (war.phase().action != kSignUp) return game.refuse("Sign-up is closed.", "当前不在报名时间。");
  if (!takesPart(war, stage, clan)) return game.refuse("Your clan isn't in the final.", "你的军团未进入决赛。");
  const bool isEntered = has(war.entrantsOf(stage, clan), member.id());
  if (signsUp) {
    if (isEntered) return game.refuse("You've already signed up.", "你已经报名了。");
    // A commander without a living tank is turned away here. drawUpRoster checks again, as his
    // formation may change until sign-up ends.
    if (!battle::sideOf(game, member).isAlive()) return game.refuse(Refusal::kEmptyFormation);
    war.signUp(stage, clan, member.id());
    member.did(kSignedUp);
  } else {
    if (stage != kFinal) return game.refuse("You can only withdraw from the final.", "只有决赛可以取消报名。");
    if (!isEntered) return game.refuse("You haven't signed up.", "你尚未报名。");
    war.withdraw(stage, member.id());
  }
  return Value::record({{"member_list", memberList(clan, war.entrantsOf(stage, clan))}});
}

}  // namespace legionwar
