/*
 * Runs the war from a few stored facts and the clock. Sign-ups go into the world's shared record;
 * when sign-up ends, settleUntil freezes the entrants into a roster, and when the rounds end it
 * pays the awards. Results aren't stored: contest() fights a stage from its roster and keeps it in
 * memory, and roundsFought() tells how much of it may be shown. Stages build on each other, as
 * finalists() needs the contests of both knock-outs. catchUp makes up for whatever has fallen due
 * since the last call, so it should run before rosters are read.
 */
#include "standin/legionwar/War.h"

#include <algorithm>

#include "rules/Ranks.h"
#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/mail/Mail.h"

namespace legionwar {

using legion::Clan;

namespace {
// The war's record in the world: `week`, `appointed`, `wild card` (the clan that tests put into the final, with the
// lever `war`), and for each stage `signed up` (commander: clan), `roster` and `paid`. Last week's record lies in it
// under `former`.
constexpr std::string_view kWar = "clan war";
constexpr std::string_view kFormer = "former";
constexpr std::string_view kShift = "clan war shift";  // seconds by which a lever has moved the war's calendar

constexpr size_t kMostVolunteers = 10;  // of the computer's commanders in one clan

// Reports of the war have ids far above those of other kept fights. They are made of the week, the stage and the duel.
constexpr int64_t kFirstCombatId = 1'000'000'000, kIdsOfStage = 100'000, kIdsOfWeek = 10 * kIdsOfStage;

// The final's table is indexed by the rank itself. The knock-outs share another table, with a
// column for each of the two.
int64_t pointsFor(Stage stage, int64_t rank) {
  if (stage == kFinal) return table("legion_war_final_score")[rank]["score"].whole();
  return rowOfRank(table("legion_war_score"), rank)[stage == kQualifiers ? "one_score" : "two_score"].whole();
}

// A clan or commander already listed gains the points and keeps his place and name. rankIn counts
// from 1 and gives 0 for a stranger.
void addTo(Ranking& ranking, Standing standing) {
  if (const int64_t rank = rankIn(ranking, standing.id))
    ranking[rank - 1].score += standing.score;
  else
    ranking.push_back(std::move(standing));
}
}  // namespace

// --- The war's time

int64_t War::time() const {
  // The Unix epoch fell on a Thursday. Adding those days, and the shift to local time, makes whole
  // multiples of kWeek fall on the start of a week, so that division gives the week's number.
  return worldTime() + zoneShift(worldTime()) + kThursday * kDay + game_.world.shared[kShift].whole();
}

// Returns a copy, so changing it doesn't change the world. Writing goes through store(), which
// knows only this week's record.
Value War::stored(Stage stage, Week week) const {
  const Value& war = game_.world.shared[kWar];
  return (week == kLastWeek ? war[kFormer] : war)[std::to_string(stage)];
}

void War::store(Stage stage, std::string_view field, const Value& value) {
  game_.world.shared[kWar][std::to_string(stage)][field] = value;
}

// Begins a new week's war. The former one is brought to its end first, whether anybody has watched it or not.
void War::turnWeek() {
  Value& shared = game_.world.shared;
  const int64_t week = time() / kWeek;
  if (shared[kWar]["week"].whole() == week) return;
  // If the record isn't from the week just past, because weeks were missed or there is none yet,
  // an empty one takes its place. Last week's war is then settled without sign-ups by players.
  if (shared[kWar]["week"].whole() != week - 1) shared[kWar] = Value::record({{"week", week - 1}});
  {
    // The clock is set back to an hour before the old week's end, so that seeds, volunteers and
    // moments are those of that week. moment() in the next line is therefore late on Sunday, when
    // all three stages are due. The block's end sets the clock right again.
    const TimeStandsAt sundayNight(worldTime() - moment() - kHour);
    settleUntil(moment());
  }
  Value former = shared[kWar];
  // Without this each week would carry the one before inside it, and the record would grow for
  // ever.
  former.remove(kFormer);
  shared[kWar] = Value::record({{"week", week}, {kFormer, former}});
}

// The order matters: the old week must be closed before this week's stages are settled, and only
// then is it clear what to wait for next.
void War::catchUp() {
  turnWeek();
  settleUntil(moment());
  appointNext();
}

// The stages go in order, since the final's roster depends on the knock-outs' results. `roster`
// and `paid` mark what is done, so repeated calls neither draw up a roster anew nor pay twice.
// After a long pause one call may do both for several stages.
void War::settleUntil(int64_t moment) {
  for (const Stage stage : kStages) {
    if (moment >= signUpEnds(stage) && !stored(stage)["roster"].exists()) store(stage, "roster", drawUpRoster(stage));
    if (moment >= roundsEnd(stage) && !stored(stage)["paid"].flag()) payAwards(stage), store(stage, "paid", true);
  }
}

// Asks the calendar for the next moment at which a stage has to be settled, if a player has signed
// up for it. For the qualifiers that is first Tuesday 20:00, the end of sign-up, and then 20:09,
// after eight rounds of a minute and one minute more.
void War::appointNext() {
  const Stage stage = phase().stage;
  if (!stored(stage)["signed up"].size() || isOver(stage)) return;
  const int64_t next = worldTimeOf(moment() < signUpEnds(stage) ? signUpEnds(stage) : roundsEnd(stage));
  // The moment last appointed is remembered, so that further sign-ups don't appoint it again.
  if (game_.world.shared[kWar]["appointed"].whole() == next) return;
  game_.world.shared[kWar]["appointed"] = next;
  game_.calendar.appoint(next, kAppointment);
}

// Moves the calendar to `target`, in seconds since the week began, and lets the given commander
// take part in the stages skipped on the way.
void War::jumpTo(int64_t target, const Clan& clan, int64_t kid) {
  turnWeek();
  Value& shared = game_.world.shared;
  // Going back, this week's rosters and payments must be forgotten, or the stages wouldn't be held
  // again. Last week's record stays.
  if (target < moment())
    shared[kWar] = Value::record({{"week", shared[kWar]["week"]}, {kFormer, shared[kWar][kFormer]}});
  shared[kShift] = shared[kShift].whole() + target - moment();
  for (const Stage stage : kStages) {
    if (!clan.exists() || stored(stage)["roster"].exists()) continue;
    // The clan gets its place in the final before catchUp draws up the final's roster, which asks
    // finalists() for the bracket.
    if (stage == kFinal && target >= kSemiFinals * kStageTime) shared[kWar]["wild card"] = clan.id();
    if (target >= signUpEnds(stage)) signUp(stage, clan, kid);
  }
  catchUp();
}

// --- Signing up

void War::signUp(Stage stage, const Clan& clan, int64_t kid) {
  // Each commander has one entry, so signing up again for another clan replaces the first.
  game_.world.shared[kWar][std::to_string(stage)]["signed up"][std::to_string(kid)] = clan.id();
  appointNext();
}

void War::withdraw(Stage stage, int64_t kid) {
  game_.world.shared[kWar][std::to_string(stage)]["signed up"].remove(std::to_string(kid));
}

// Once a roster exists it alone counts, and later changes in the clan no longer matter. Until then
// the entrants are worked out from the present members.
std::vector<int64_t> War::entrantsOf(Stage stage, const Clan& clan) {
  std::vector<int64_t> kids;
  const Value state = stored(stage);
  if (state["roster"].exists()) {
    for (const Value& team : state["roster"]["teams"].items())
      if (team["id"].whole() == clan.id())
        for (const Value& kid : team["members"].items()) kids.push_back(kid.whole());
    return kids;
  }
  // About half of the computer's commanders sign up in any one week. A player is an entrant if he signed up as a member
  // of this clan.
  const int64_t week = time() / kWeek;
  // The counter rises only for those who are willing: of twelve, the first ten in the clan's order
  // are taken. The whim is asked by commander and week, not drawn at random here. A player who has
  // since moved to another clan isn't matched, as his entry names the old one.
  for (size_t volunteers = 0; const int64_t kid : clan.members())
    if (legion::isComputerHeld(kid) ? legion::whimOf(kid, week) < 500 && volunteers++ < kMostVolunteers
                                    : state["signed up"][kid].whole() == clan.id())
      kids.push_back(kid);
  return kids;
}

// Freezes a stage. Players' tanks are packed into the roster, so that later changes to their
// formations can't alter the results; for the computer's commanders the id is enough. The seed
// differs by week and stage: week 2900 and the semi-finals give 29002.
Value War::drawUpRoster(Stage stage) {
  Value roster = Value::record({{"seed", time() / kWeek * 10 + int(stage)}, {"teams", Value::list()}});
  const auto enter = [&](const Clan& clan, const std::string& name) {
    Value members = Value::list();
    for (const int64_t kid : entrantsOf(stage, clan)) {
      if (!legion::isComputerHeld(kid)) {
        const Commander player = game_.lookUp(kid).value();
        const battle::Fight tanks{.left = battle::sideOf(game_, player)};
        if (!tanks.left.isAlive()) continue;
        roster["players"][std::to_string(kid)] =
            Value::record({{"headicon", player["baseinfo"]["headicon"]}, {"tanks", battle::packed(tanks)}});
      }
      members.add(kid);
    }
    // A knock-out leaves out clans without fighters. The final keeps them, because the pairing
    // goes by a team's place in the list.
    if (members.size() || stage == kFinal)
      roster["teams"].add(Value::record({{"id", clan.id()}, {"name", name}, {"members", members}}));
  };
  if (stage == kFinal)
    for (const Standing& finalist : finalists()) enter(Clan(game_, finalist.id), finalist.name);
  else
    for (const Clan& clan : legion::ranking(game_)) enter(clan, clan["name"].text());
  return roster;
}

// --- Results

Fighter War::fighterOf(int64_t kid, int64_t clan, const Value& roster) {
  // A player fights with the tanks frozen in the roster, not with those he has now.
  if (const Value& player = roster["players"][kid]; player.exists())
    return {kid, clan, player["headicon"].text(), battle::unpacked(player["tanks"]).left};
  // The computer's commanders are built once and then reused for other stages and weeks. Only the
  // clan is set at each use, as it may differ between rosters.
  const auto [known, isNew] = computersFighters_.try_emplace(kid);
  if (isNew) {
    const Commander commander = game_.computerHeld(kid).value();
    known->second = {kid, clan, commander["baseinfo"]["headicon"].text(), battle::sideOf(game_, commander)};
  }
  known->second.clan = clan;
  return known->second;
}

// Fights a stage or returns the contest kept from before. The roster serves as the test: as long
// as it is equal, so is the outcome. When the week turns, the contest kept for last week no longer
// matches its roster and is fought anew. Without a roster the contest is empty.
const Contest& War::contest(Stage stage, Week week) {
  const Value roster = stored(stage, week)["roster"];
  Fought& fought = fought_[{week, stage}];
  if (fought.roster == roster) return fought.contest;
  std::vector<Team> teams;
  for (const Value& listed : roster["teams"].items()) {
    Team& team = teams.emplace_back(Team{listed["id"].whole(), listed["name"].text()});
    for (const Value& kid : listed["members"].items()) team.fighters.push_back(fighterOf(kid.whole(), team.id, roster));
  }
  const auto fight = stage == kQualifiers ? fightQualifiers : stage == kSemiFinals ? fightSemiFinals : fightFinal;
  fought = {roster, roster.exists() ? fight(std::move(teams), roster["seed"].whole()) : Contest()};
  return fought.contest;
}

// The first round counts as fought a minute after sign-up ends: 150 seconds after it, 150 / 60
// gives 2. The clamp yields 0 during sign-up and the full number once the stage is over.
int64_t War::roundsFought(Stage stage) const {
  return std::clamp<int64_t>((moment() - signUpEnds(stage)) / kRoundTime, 0, roundsOf(stage));
}

Ranking War::clansOverall(Week week, Stage last) {
  Ranking overall;
  // Later stages come first, so they decide between clans with the same points.
  for (const Stage stage : {kFinal, kSemiFinals, kQualifiers}) {
    // `last` leaves out later stages. finalists() needs this, or the final's own points would
    // change its bracket afterwards.
    if (stage > last || !isOver(stage, week)) continue;
    for (int64_t rank = 1; const Standing& clan : contest(stage, week).clans)
      addTo(overall, {clan.id, pointsFor(stage, rank++), clan.name});
  }
  putBestFirst(overall);
  return overall;
}

// Adds up the points of both knock-outs, so 50 in the qualifiers and 30 in the semi-finals make
// 80. The final gives commanders none.
Ranking War::commandersOverall(Week week) {
  Ranking overall;
  for (const Stage stage : {kSemiFinals, kQualifiers})
    if (isOver(stage, week))
      for (const Standing& commander : contest(stage, week).commanders) addTo(overall, commander);
  putBestFirst(overall);
  return overall;
}

Ranking War::finalists() {
  Ranking best = clansOverall(kThisWeek, kSemiFinals);
  // Cuts the ranking to eight, or fills it up with empty standings of id 0. This also makes back()
  // below the eighth place, which the guest takes unless he has qualified himself.
  best.resize(kFinalists);
  if (const Clan guest(game_, game_.world.shared[kWar]["wild card"].whole());
      guest.exists() && !rankIn(best, guest.id()))
    best.back() = {.id = guest.id(), .name = guest["name"].text()};
  Ranking bracket;
  // As the first team meets the last, this order gives 1 against 8, 4 against 5, 2 against 7 and 3
  // against 6 in the first round.
  for (const size_t rank : {1, 4, 2, 3, 6, 7, 5, 8}) bracket.push_back(best[rank - 1]);  // the best meet last
  return bracket;
}

// Mails the awards of a stage. The knock-outs pay a commander by his own rank, the final by that of his clan.
void War::payAwards(Stage stage) {
  const Value roster = stored(stage)["roster"];
  // Without players in the roster nobody is owed mail, and the stage needn't be fought for this.
  if (!roster["players"].size()) return;
  const Contest& fought = contest(stage);
  for (const Team& team : fought.teams)
    for (const Fighter& fighter : team.fighters) {
      Commander* player = game_.world.find(fighter.kid);
      // Fighters whom the world doesn't find are passed over.
      if (!player) continue;
      if (stage == kFinal) {
        const int64_t rank = rankIn(fought.clans, team.id);
        mail::send(game_, *player, mail::Occasion::ClanWarRank, rank,
                   rowOfRank(table("legion_war_final_award"), rank)["award"]);
        continue;
      }
      const bool isEarly = stage == kQualifiers;
      // The same rank picks the award and appears in the letter.
      const int64_t rank = rankIn(fought.commanders, fighter.kid);
      const std::string name = isEarly ? game_.say("qualifiers", "初赛") : game_.say("semi-finals", "复赛");
      const std::string number = std::to_string(rank);
      mail::send(game_, *player, game_.say("Clan War Reward", "军团战奖励"),
                 game_.say("You ranked No." + number + " in the " + name + " of the clan war. Your reward is attached.",
                           "您在军团战" + name + "中位列第" + number + "名，奖励已随邮件附上。"),
                 rowOfRank(table(isEarly ? "legion_war_early_award" : "legion_war_semi_award"), rank)["award"],
                 mail::kLiaison);
    }
}

// Week 2900, the semi-finals and duel 37 give 1,000,000,000 + 900 * 1,000,000 + 2 * 100,000 + 37 =
// 1,900,200,037. A stage has room for 100,000 duels, and the ids repeat after 1000 weeks. The week
// is the current one, so an id stops working when the week turns.
int64_t War::combatId(Stage stage, size_t duel) const {
  return kFirstCombatId + time() / kWeek % 1000 * kIdsOfWeek + stage * kIdsOfStage + int64_t(duel);
}

// Reverses combatId: finds the stage by its range of ids, then the duel by its distance from the
// range's start. An id outside this week's ranges, a number beyond the last duel or a round still
// to come gives nothing.
std::optional<battle::Fight> War::fightOf(int64_t id) {
  for (const Stage stage : kStages) {
    if (id < combatId(stage, 0) || id >= combatId(stage, kIdsOfStage)) continue;
    catchUp();
    const Contest& fought = contest(stage);
    const size_t duel = id - combatId(stage, 0);
    if (duel >= fought.duels.size()) break;
    // In the final this is a field's number, so the match must supply the round. The last match
    // that begins at or before the duel wins: with matches starting at 0, 9 and 20, duel 12
    // belongs to the second. This relies on matches being listed in the order of their duels.
    // Knock-outs have no matches and keep the duel's own round.
    int64_t round = fought.duels[duel].round;
    for (const Match& match : fought.matches)
      if (duel >= match.firstDuel) round = match.round;
    if (round <= roundsFought(stage)) return fought.duels[duel].fight();
  }
  return std::nullopt;
}

}  // namespace legionwar
