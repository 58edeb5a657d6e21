/*
 * Runs the arena ladder, on which players and the computer's commanders trade places by fighting.
 * listFor puts a player on the ladder, offers him rivals and notes in commander.seen who held
 * which place; attack checks that note, fights, swaps places and answers with a fresh list.
 * Attacks, wins, purchases and chests are counted per day, while unused bought attempts stay in
 * the commander's own record. installArena ties this to the client's methods, which answer while
 * the arena event runs, and to the calendar, which pays ranks and lets the computer's commanders
 * attack.
 */
#include "standin/arena/Arena.h"

#include "rules/Arena.h"
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "rules/Ranks.h"
#include "rules/modules/Front.h"
#include "standin/Clock.h"
#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Dice.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/events/Event.h"
#include "standin/exchange/Shop.h"
#include "standin/mail/Mail.h"
#include "standin/reminder/Messages.h"
#include "standin/tank/Tanks.h"

namespace arena {

namespace {
constexpr int64_t kFreeAttempts = 10, kMostBought = 10, kOtherCards = 4;
constexpr int64_t kRanked = 20, kOfferedAbove = 8, kOfferedBelow = 2, kPaidAt = 22 * kHour;
constexpr char kAttacks[] = "arena attacks", kBought[] = "arena attempts bought", kWins[] = "arena wins",
               kBoxes[] = "arena boxes";
constexpr char kStock[] = "arena_attempts";  // attempts that he has bought and not used, also on earlier days

// The levels of the computer's commanders on the ladder, from its top to its foot. The foot lies well below the level
// that opens the arena, for a player's tanks are weaker than the usual ones, and he must be able to win his first
// challenge.
struct Stretch {
  // The place `lastPlace` has `lowestLevel`. Going up from there, the level rises by
  // `levelsOfAStep` after each `placesOfALevel` places.
  int64_t lastPlace, lowestLevel, placesOfALevel, levelsOfAStep = 1;
};
// The stretches must stand in order of `lastPlace`, for founderAt takes the first that fits and
// ladderOf takes the ladder's founding size from the last. Their levels join without a gap: place
// 1500 has level 6, place 301 has 29 and 300 has 30; place 101 has 49 and 100 has 50; place 21 has
// 69 and 20 has 70. Place 1 has 70 + 19 * 4 = 146.
constexpr Stretch kStretches[] = {{20, 70, 1, 4}, {100, 50, 4}, {300, 30, 10}, {1500, 6, 50}};

// Places of equal level differ in the second argument: 100 to 97 share level 50 and pass 0 to 3.
// Place 90 gives level 50 + 10 / 4 = 52 and 10 % 4 = 2. Past the last stretch the result is 0.
int64_t founderAt(int64_t place) {
  for (const auto& [last, level, each, step] : kStretches)
    if (place <= last)
      return battle::computerHeldOfLevel(level + (last - place) / each * step, (last - place) % each + step - 1);
  return 0;
}

// Attacks made with bought attempts count too, so after 12 attacks the difference is -2 and must
// be raised to 0.
int64_t freeLeft(const Commander& commander) { return std::max<int64_t>(kFreeAttempts - commander.today(kAttacks), 0); }
int64_t boughtLeft(const Commander& commander) { return commander[kStock].whole(); }
// There is one chest a day, however many more fights he wins.
bool boxWaits(const Commander& commander) {
  return commander.today(kWins) >= Arena::kWinsForBox && !commander.today(kBoxes);
}

// A lower number is a better rank. With a best of 40, place 55 leaves `max_rank` at 40 and place
// 30 makes it 30; without a stored best, the place itself counts. attack() also uses this to work
// out the new best.
Value standingOf(const Commander& commander, int64_t place) {
  return Value::record({{"rank", place},
                        {"max_rank", std::min(commander["arena_best"].whole(place), place)},
                        {"challenge_times", freeLeft(commander)},
                        {"buy_times", boughtLeft(commander)},
                        {"win_times", commander.today(kWins)},
                        {"is_draw_award", commander.today(kBoxes)}});
}

Value rowAt(Game& game, int64_t place) {
  const Commander holder = *game.lookUp(ladderOf(game).holderAt(place));
  Value row = Value::record({{"rank", place}, {"formation", Value::list()}});
  for (const char* field : {"kid", "level", "nickname", "fight_power"}) row[field] = holder["baseinfo"][field];
  // An empty position adds nothing, so `formation` may have fewer entries than there are
  // positions.
  for (int position = 1; position <= kPositions; ++position)
    if (const Value owned = tank::tankAt(holder, position); owned.exists())
      row["formation"].add(tank::shownTank(game, holder, owned));
  return row;
}

Value listFor(Game& game, Commander& commander) {
  Ladder ladder = ladderOf(game);
  // Rivals above stand further apart the lower he is. At place 200 the stride is 10, which offers
  // 120, 130 and so on to 190, then his own place, 201 and 202. At place 5 the stride is 1, and
  // the places below 1 are skipped.
  const int64_t own = ladder.join(commander.id()), stride = std::max<int64_t>(own / 20, 1);
  Value offered = Value::list(), best = Value::list(), shown = Value::record();
  for (int64_t step = -kOfferedAbove; step <= kOfferedBelow; ++step) {
    const int64_t place = own + (step < 0 ? step * stride : step);
    if (place < 1 || place > ladder.size()) continue;
    offered.add(rowAt(game, place));
    shown[std::to_string(place)] = ladder.holderAt(place);
  }
  // This replaces the note of the former list. It covers the offered rivals but not the top places
  // in `rank`, unless they are among those offered.
  commander.seen["arena"] = shown;
  for (int64_t place = 1; place <= kRanked; ++place) best.add(rowAt(game, place));
  return Value::record({{"my_arena", standingOf(commander, own)}, {"arena", offered}, {"rank", best}});
}

// Call this after the places have been swapped, for the message tells the place that the defender
// has now.
void tellDefender(Game& game, Commander& defender, const battle::Fight& fight, bool hasFallen) {
  const std::string& by = fight.left.nickname;
  const std::string place = std::to_string(ladderOf(game).placeOf(defender.id()));
  reminder::remind(defender, "remind_arena",
                   hasFallen ? game.say(by + " beat you in the arena. You are now No." + place + ".",
                                        by + "在竞技场击败了你，你降至第" + place + "名。")
                             : game.say(by + " challenged you in the arena. You keep your place.",
                                        by + "在竞技场向你发起挑战，你的名次不变。"),
                   battle::keep(game, fight));
}

// Uses up one attempt and moves the player up if he beats someone above him. From place 300 he can
// reach up to 300 / 3 - 8 = 92. He may also challenge places below him, but a win there moves
// nobody. A request without a rank has place 0 and is refused as out of reach.
Value attack(Game& game, Commander& commander, const Value& p) {
  Ladder ladder = ladderOf(game);
  const int64_t own = ladder.join(commander.id()), place = p["rank"].whole();
  // The rival whom the player's list showed at that place.
  const Value& shown = std::as_const(commander.seen)["arena"][std::to_string(place)];
  // A place that his latest list didn't offer has no note and passes here; the check of the
  // distance below still applies to it.
  if (shown.exists() && shown.whole() != ladder.holderAt(place))
    return game.refuse("That place has changed hands. Choose again.", "该名次已易主，请重新选择对手。");
  if (place == own) return game.refuse("You can't challenge yourself.", "不能挑战自己。");
  // A challenge may reach further up than the player's list shows, for he may have been overtaken since he saw it.
  if (place < std::max<int64_t>(own / 3 - kOfferedAbove, 1) || place > ladder.size())
    return game.refuse("That place is too far up. Choose a nearer one.", "名次相差太远，请选择更近的对手。");
  if (freeLeft(commander) + boughtLeft(commander) <= 0) return game.refuse(Refusal::kNoChallengesLeft);

  const int64_t rival = ladder.holderAt(place);
  battle::Fight fight{.type = FightType::ARENA,
                      .left = battle::sideOf(game, commander),
                      .right = battle::sideOf(game, *game.lookUp(rival))};
  // This comes before any counting, so a refusal over an empty formation costs no attempt.
  if (!fight.left.isAlive() || !fight.right.isAlive()) return game.refuse(Refusal::kEmptyFormation);
  const battle::Result result = battle::engage(commander, fight);
  const bool climbs = result.isWon() && place < own;
  // The free attempts must be looked at before this attack is counted. At the tenth attack one is
  // still left, so the stock stays as it is; counted first, that free attack would also take a
  // bought attempt.
  if (freeLeft(commander) == 0) commander[kStock] = boughtLeft(commander) - 1;
  commander.countToday(kAttacks);
  if (result.isWon()) commander.countToday(kWins);
  if (climbs) {
    ladder.swap(own, place);
    commander["arena_best"] = standingOf(commander, place)["max_rank"];
  }
  // The computer's commanders aren't in world.commanders, so they have no best rank to keep and
  // get no message. For a player, `place` is where he stood before the fight, so his best rank
  // takes in the place he may just have lost.
  if (Commander* defender = game.world.find(rival)) {
    (*defender)["arena_best"] = standingOf(*defender, place)["max_rank"];
    tellDefender(game, *defender, fight, climbs);
  }
  commander.did(kChallenged, 1, Value::record({{"is_win", result.isWon()}}));
  // The new list also renews the note in commander.seen, against which his next challenge is
  // checked.
  return Value::record({{"fight_result", result.record}, {"list", listFor(game, commander)}});
}

// Now and then one of the computer's commanders attacks a player from a place below him. The attacker's tanks get a
// random bonus on their attack, his `form`.
void challengePlayers(Game& game) {
  constexpr int64_t kOneIn = 4, kPlacesBelow = 5, kBestForm = 30;  // kBestForm: the highest bonus, in percent
  for (auto& [id, defender] : game.world.commanders) {
    Ladder ladder = ladderOf(game);
    // The id in the seed gives players different rolls within the same round.
    battle::Dice dice(id + worldTime());
    // The attacker comes from the next twentieth of the places, but from at least five: 201 to 210
    // for a player at 200, and 41 to 45 for one at 40.
    const int64_t own = ladder.placeOf(id), place = own + 1 + dice.below(std::max(own / 20, kPlacesBelow));
    // Place 0 means that the player hasn't joined the ladder. Of the others, a roll other than 0
    // spares three in four.
    if (!own || place > ladder.size() || dice.below(kOneIn)) continue;
    const int64_t rival = ladder.holderAt(place);
    // Other players don't attack on their own; ids from kFirstPlayerId on are theirs.
    if (rival >= kFirstPlayerId) continue;
    battle::Fight fight{.type = FightType::ARENA,
                        .left = battle::sideOf(game, *game.lookUp(rival)),
                        .right = battle::sideOf(game, *game.lookUp(id)),
                        .seed = dice.below(INT32_MAX)};
    if (!fight.left.isAlive() || !fight.right.isAlive()) continue;
    // The factor lies between 1.00 and 1.30. With a roll of 25, an attack of 101 becomes 126, as
    // the fraction is cut off.
    const double form = 1 + double(dice.below(kBestForm + 1)) / 100;
    for (battle::Tank& tank : fight.left.tanks) tank.attack = int64_t(double(tank.attack) * form);
    const bool hasFallen = battle::decide(fight).isWon();
    // The player takes the attacker's lower place, and the attacker takes his. This must precede
    // tellDefender, which looks the place up.
    if (hasFallen) ladder.swap(own, place);
    tellDefender(game, defender, fight, hasFallen);
  }
}

Value buyAttempt(Game& game, Commander& commander, const Value&) {
  if (commander.today(kBought) >= kMostBought) return game.refuse(Refusal::kNoPurchasesLeft);
  commander.pay(AwardType::DIAMOND, Arena::kAttemptPrice);
  commander.countToday(kBought);
  // The limit on purchases is per day, but the stock isn't: what he doesn't use today is still
  // there tomorrow.
  commander[kStock] = boughtLeft(commander) + 1;
  return Value::record({{"buy_times", boughtLeft(commander)}});
}

Value drawAward(Game& game, Commander& commander, const Value&) {
  if (!boxWaits(commander)) return game.refuse("There is no chest to open.", "没有可领取的宝箱。");
  commander.countToday(kBoxes);
  // `cards` is a copy of the table, so taking cards out of it affects this draw alone.
  Value cards = table("arena_five_win_award"), others = Value::list();
  const auto draw = [&] {
    const Value card = commander.drawRow(cards);
    // A drawn card leaves the pile, so the cards shown beside the award are different rows from
    // the one he won and from each other. This needs each row's `id` to be its key in the table.
    cards.remove(card["id"].text());
    return card["award"];
  };
  // The first card drawn is the one he receives; the four after it are merely shown, with the
  // first item of their awards.
  const Value award = commander.receive(draw());
  while (others.size() < kOtherCards) others.add(draw()[0]);
  return Value::record(
      {{"award", award}, {"show_award", others}, {"win_times", commander.today(kWins)}, {"is_draw_award", 1}});
}

void payRanks(Game& game) {
  // This goes through the players alone, so places held by the computer's commanders are paid
  // nothing. A place for which the table has no band gets no mail.
  for (auto& [id, commander] : game.world.commanders) {
    const int64_t place = ladderOf(game).placeOf(id);
    if (const Value band = rowOfRank(table("arena_daily_award"), place, RankBand::kOfArena); band.exists())
      mail::send(game, commander, mail::Occasion::ArenaRank, place, band["award"]);
  }
}
}  // namespace

// The founding size is the last stretch's `lastPlace`, 1500, and founderAt says who holds a place
// at first.
Ladder ladderOf(Game& game) { return {game, "arena", std::rbegin(kStretches)->lastPlace, founderAt}; }

void installArena(Game& game) {
  // Wraps an answer so that it is reached while the arena event runs for this commander, and
  // refused otherwise. `answer` is captured by value, since this function's parameters are gone by
  // the time a client calls.
  const auto onMethod = [&game](const char* name, Value (*answer)(Game&, Commander&, const Value&)) {
    game.onMethod(name, [&game, answer](Commander& commander, const Value& p) {
      if (events::runOf(game, commander, ModuleType::ARENA)) return answer(game, commander, p);
      return events::refuseAsClosed(game, commander, ModuleType::ARENA);
    });
  };
  onMethod("arena.getList", [](Game& game, Commander& commander, const Value&) { return listFor(game, commander); });
  onMethod("arena.attack", attack);
  onMethod("arena.buy", buyAttempt);
  onMethod("arena.drawAward", drawAward);
  exchange::addShop(game, {"arena_shop", "arena.shop", "arena.exchange", AwardType::PRESTIGE});
  events::onEvent(game, ModuleType::ARENA,
                  {.list = events::List::BattleRoom,
                   .mark = [](Commander& commander, const events::Run&) { return events::redIf(boxWaits(commander)); },
                   .attempts = [](const Commander& commander) { return freeLeft(commander) + boughtLeft(commander); }});
  // A chest that he left unopened is handed over with his other unclaimed awards. It is counted as
  // opened first, so that drawAward can't give it a second time that day.
  game.onRecord("unclaimed", [](Commander& commander, Value& awards) {
    if (!boxWaits(commander)) return;
    commander.countToday(kBoxes);
    for (const Value& award : commander.drawRow(table("arena_five_win_award"))["award"].items()) awards.add(award);
  });
  game.calendar.eachDayAt(kPaidAt, [&game] { payRanks(game); });
  // Eight rounds a day with one chance in four make about two attacks a day on a player, at most,
  // on average.
  game.calendar.every(3 * kHour, [&game] { challengePlayers(game); });

  // A commander who hasn't joined the ladder yet is told the place at which he would join it.
  game.onRecord("red_point", [&game](Commander& commander, Value& dots) {
    if (const int64_t place = ladderOf(game).placeOf(commander.id()))
      dots["arena_rank"] = place;
    else if (events::runOf(game, commander, ModuleType::ARENA))
      dots["arena_rank"] = ladderOf(game).size() + 1;
  });
  // A commander who isn't on the ladder is shown without `pvp_rank`.
  game.onRecord("shown", [&game](Commander& commander, Value& shown) {
    if (const int64_t place = ladderOf(game).placeOf(commander.id())) shown["user_info"]["pvp_rank"] = place;
  });
  game.onLever("arena WINS", "he has won so many fights in the arena today",
               [](Commander& commander, const Game::Words& words) {
                 const int64_t wins = Value(words[0]).whole();
                 commander["today"][kWins] = wins;
                 // Wins can't outnumber attacks, so the attacks are raised to match but not
                 // lowered. With 5 wins and 2 attacks so far, he then has 5 attacks and 5 free
                 // ones left.
                 commander["today"][kAttacks] = std::max(commander.today(kAttacks), wins);
                 return true;
               });
}

}  // namespace arena
