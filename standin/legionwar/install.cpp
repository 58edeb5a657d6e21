/*
 * Ties the clan war to the game's requests, calendar, records and test levers. They share one War
 * object, so the results it has derived from rosters are kept from one request to the next. A
 * player's request passes through a wrapper that brings the war up to date before the handler sees
 * the clan and the member.
 */
#include <memory>

#include "standin/battle/Reports.h"
#include "standin/legionwar/Replies.h"

namespace legionwar {

using legion::Clan;

namespace {
std::optional<int64_t> momentNamed(const Game::Words& words) {
  if (words[0] == "rest") return kRestBegins;
  const Stage stage = Stage(
      Value::record({{"qualifiers", int(kQualifiers)}, {"semis", int(kSemiFinals)}, {"final", int(kFinal)}})[words[0]]
          .whole());
  if (stage == kRest) return std::nullopt;
  // An hour before the sign-up closes, so that there is still time to sign up after the jump.
  if (words[1] == "signup") return signUpEnds(stage) - kHour;
  if (words[1] == "ranking") return rankingBegins(stage);
  if (words[1] == "watch" && stage == kFinal) return roundsEnd(stage);
  // Without a usable number the round is -1 and fails the check below, so `round` alone names no
  // moment. Round 0 and the round equal to roundsOf(stage) are both accepted.
  const int64_t round = Value(words[2]).whole(-1);
  if (words[1] == "round" && round >= 0 && round <= roundsOf(stage)) return roundOpens(stage, round);
  return std::nullopt;
}
}  // namespace

void install(Game& game) {
  const auto war = std::make_shared<War>(game);
  const auto onMethod = [&](const std::string& name, auto order) {
    // The inner lambda copies `war` and `order`, for it is called long after this function's
    // locals are gone.
    legion::onMemberMethod(game, name, [war, order](Clan& clan, Commander& member, const Value& p) {
      war->catchUp();
      return order(*war, clan, member, p);
    });
  };
  onMethod("LegionFight.main", present);
  onMethod("LegionFight.combat_list", formerResults);
  onMethod("LegionFight.rank", rankings);
  for (const bool signsUp : {true, false})
    onMethod(signsUp ? "LegionFight.one_sign_up" : "LegionFight.cancel_sign_up",
             [signsUp](War& war, const Clan& clan, Commander& member, const Value&) {
               return setSignUp(war, clan, member, signsUp);
             });
  onMethod("LegionFight.final_round", [](War& war, const Clan&, Commander&, const Value& p) {
    return finalRound(war, p["legion_id_str"].text());
  });

  installShop(game);

  game.calendar.onAppointment(War::kAppointment, [war](const Value&) { war->catchUp(); });
  game.onRecord("report", [war](Commander&, Value& report) {
    // Until the round is over there is no fight to tell, and the report stays as it was.
    if (const auto fight = war->fightOf(report["combat_id"].whole())) report["fight"] = battle::packed(*fight);
  });
  game.onRecord("main", [war](Commander& commander, Value& main) {
    if (awaits(*war, commander)) main["legion_fight_is_guide"] = 1;
  });
  game.onLever(
      "war STAGE [ACTION] [ROUND]",
      "the clan war is at `rest`, or at `signup`, `round 2`, `ranking` or `watch` of `qualifiers`, `semis` or `final`",
      [war](Commander& commander, const Game::Words& words) -> Game::Pulled {
        const auto moment = momentNamed(words);
        if (!moment) return {false, "the war has no such moment"};
        war->jumpTo(*moment, legion::clanOf(war->game(), commander), commander.id());
        return true;
      });
}

}  // namespace legionwar
