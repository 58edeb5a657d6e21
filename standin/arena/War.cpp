// The cross-server war lasts from Monday to Monday. Commanders of a high level fight for the ranks on its ladder; the
// others may bet on one of these commanders. The score won in it buys packs, each of which also brings a gift to all
// players of a high enough level on the buyer's server.
#include <ctime>

#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "rules/modules/Front.h"
#include "standin/Clock.h"
#include "standin/Latest.h"
#include "standin/Tables.h"
#include "standin/arena/Arena.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/events/Event.h"
#include "standin/mail/Mail.h"

namespace arena {

namespace war {
// Answers the client's calls about a weekly ladder and settles it when the week turns. A call that
// passes the opening-level check builds a short-lived Visit, which puts a commander of level 60 or
// more on the ladder before its method runs, so even a refused call enrols him. Places live in the
// world's shared data through Ladder, while a commander's bet, reports and last final place lie in
// commander["war"]. Attacks move places and earn score, which buyPack spends. A bet passes from
// placed to due in endWar, which then clears the ladder; betReward pays and removes it.
constexpr int64_t kFounders = 50, kFightsFrom = 60, kPageLength = 10, kMostKept = 20;
constexpr int64_t kFreeAttempts = 5, kAttemptPrice = 20, kMostBought = 10, kScoreOfAWin = 20, kScoreOfALoss = 5;
constexpr int64_t kFighter = 100, kBacker = 200;  // values of `role`
// Values of `is_bet` and `bet_status`. A placed bet is due, and its award can be claimed, once the week's war is over.
constexpr int64_t kNotBet = 100, kDue = 200, kPlaced = 300;
constexpr int kScore = AwardType::BATTLE_ACHIEVEMENT;
constexpr char kAttacks[] = "war attacks", kBought[] = "war attempts bought";

// The founders stand in order of level: place 1 asks for level 105 - 1 = 104, place 50 for level
// 55.
Ladder placesOf(Game& game) {
  return {game, "war", kFounders, [](int64_t place) { return battle::computerHeldOfLevel(105 - place, 59); }};
}
// Both counters are the day's, so bought attempts don't carry over. With 2 bought and 6 fought, 5
// + 2 - 6 = 1 is left.
int64_t remaining(const Commander& commander) {
  return kFreeAttempts + commander.today(kBought) - commander.today(kAttacks);
}
int64_t rewardOf(int64_t place) { return table("inter_reward")[place]["reward"].whole(); }
Value scoreAward(int64_t score) { return Value::list({awardOf(kScore, 0, score)}); }

// Whether the commander has bet on that other commander this week. A bet of last week may still wait to be paid.
bool backs(const Commander& commander, int64_t kid) {
  const Value& bet = commander["war"]["bet"];
  return bet["bet_status"].whole() == kPlaced && bet["kid"].whole() == kid;
}

// The time is local and takes 16 characters and the terminator, which fit in `sent`; a longer
// format needs a larger buffer.
Value giftOf(const Value& pack, const std::string& sender) {
  const std::time_t now = worldTime();
  char sent[20];
  std::strftime(sent, sizeof sent, "%Y-%m-%d %H:%M", std::localtime(&now));
  return Value::record({{"senduser", Value::record({{"nickname", sender}, {"sendtime", std::string(sent)}})},
                        {"award", pack["publicwelfare"][0]}});
}

// `entry` gets indexes from 0, though pages count from 1. An empty list still has one page, and a
// page out of range is moved to the nearest one: with 23 entries there are (23 + 9) / 10 = 3
// pages, so a wish for page 5 gives page 3 with indexes 20 to 22.
Value pageOf(int64_t wanted, int64_t count, const char* field, const std::function<Value(int64_t index)>& entry) {
  const int64_t pages = std::max<int64_t>((count + kPageLength - 1) / kPageLength, 1);
  const int64_t page = std::clamp<int64_t>(wanted, 1, pages);
  Value entries = Value::list();
  for (int64_t i = (page - 1) * kPageLength; i < std::min(page * kPageLength, count); ++i) entries.add(entry(i));
  return Value::record({{field, entries}, {"page", page}, {"maxpage", pages}});
}

// One commander's dealings with the war. He keeps his part in commander["war"].
struct Visit {
  Game& game;
  Commander& commander;
  Ladder places = placesOf(game);
  // Members are initialised in the order of their declaration, so `places` must stay above this
  // one. A commander below the fighting level keeps 0, which the methods read as "takes no part".
  // On a fresh ladder of 50 the first player to join gets place 51.
  int64_t own = commander.level() >= kFightsFrom ? places.join(commander.id()) : 0;

  // A reference member isn't const even in a const method, hence as_const to read without writing.
  // The result is a copy: changes must go to commander["war"] itself.
  Value kept(const char* what) const { return std::as_const(commander)["war"][what]; }

  // The place must lie between 1 and places.size(), since the commander looked up is used without
  // a check.
  Value participantAt(int64_t place) const {
    const Commander holder = *game.lookUp(places.holderAt(place));
    // Players are all shown on S1, and the computer's commanders are spread by id over S2 to S9:
    // id 21 gives 21 % 8 + 2 = 7.
    const std::string server = std::to_string(holder.id() < kFirstPlayerId ? holder.id() % 8 + 2 : 1);
    return Value::record({{"kid", holder.id()},
                          {"nickname", holder.nickname()},
                          {"servicename", "S" + server},
                          {"currentranking", place},
                          {"is_bet", backs(commander, holder.id()) ? kPlaced : kNotBet}});
  }

  Value leaders() const { return Value::list({participantAt(1), participantAt(2), participantAt(3)}); }

  Value userinfo() const {
    int64_t backers = 0;
    // Backers aren't counted anywhere else, so each call goes through all commanders of the world.
    for (const auto& [id, other] : game.world.commanders) backers += backs(other, commander.id());
    Value bet = kept("bet");
    Value info = Value::record({{"kid", commander.id()},
                                {"nickname", commander.nickname()},
                                {"role", own ? kFighter : kBacker},
                                {"is_bet", bet["bet_status"].whole(kNotBet)},
                                {"current_ranking", own},
                                {"past_ranking", kept("past_ranking").whole()},
                                {"reward", rewardOf(own)},
                                {"support", backers},
                                {"remaining", remaining(commander)}});
    // While the war lasts, the backed commander's place is looked up afresh, in this copy only. A
    // due bet keeps the place that endWar wrote down, because the ladder it refers to has been
    // cleared.
    if (bet["bet_status"].whole() == kPlaced) bet["current_ranking"] = places.placeOf(bet["kid"].whole());
    if (bet.exists()) info["betinfo"] = bet;
    return info;
  }

  // The war ends at the coming Monday's midnight, when endWar runs: on a Wednesday that is today +
  // 7 - 2, and on a Monday a full week ahead.
  Value index(const Value& = {}) {
    return Value::record({{"userinfo", userinfo()},
                          {"service_user_list", leaders()},
                          {"findscore", commander.balance(kScore)},
                          {"endtime", midnightOf(today() + 7 - daysSinceMonday())}});
  }

  // Place 10 is still on page 1, (10 - 1) / 10 + 1, and place 11 is the first on page 2.
  Value pageAround(int64_t place) { return joinlist(Value::record({{"page", (place - 1) / kPageLength + 1}})); }
  Value joinlist(const Value& p) {
    Value reply =
        pageOf(p["page"].whole(), places.size(), "attend_list", [&](int64_t i) { return participantAt(i + 1); });
    reply["service_top_list"] = leaders();
    reply["userinfo"] = userinfo();
    reply["isbet"] = kept("bet")["bet_status"].whole(kNotBet);
    return reply;
  }

  Value bet(const Value& p) {
    const int64_t kid = p["targetkid"].whole(), place = places.placeOf(kid);
    if (own) return game.refuse("Only those who don't take part can bet.", "参赛者不能押注。");
    // A due bet that hasn't been claimed blocks a new one as well, since the commander has room
    // for a single bet.
    if (kept("bet").exists()) return game.refuse("You've already placed your bet.", "你已经押注了。");
    if (!place) return game.refuse("That commander isn't taking part.", "该指挥官没有参赛。");
    // `past_ranking` must be the place at this moment, for betReward picks its table row by it.
    // endWar adds `current_ranking` later.
    commander["war"]["bet"] = Value::record({{"kid", kid}, {"bet_status", kPlaced}, {"past_ranking", place}});
    return Value::record(
        {{"joinlist", pageAround(place)},
         {"betinfo", Value::record({{"kid", kid}, {"pastranking", place}, {"currentranking", place}})}});
  }

  // A bet pays the more, the lower the backed commander stood when it was placed, and twice as much if he hasn't fallen
  // since.
  Value betReward(const Value&) {
    const Value bet = kept("bet");
    if (bet["bet_status"].whole() != kDue)
      return game.refuse("You have no winnings to claim.", "没有可领取的押注奖励。");
    const int64_t before = bet["past_ranking"].whole();
    // Commanders who joined behind the founders stand below place 50, and bets on them share row
    // 50. A smaller number is a better place: a bet made at place 12 reads row 12, and pays
    // `goodreward` if he ended at 9 or 12, but `reward` if he ended at 15.
    const Value& row = table("inter_bet_reward")[std::min(before, kFounders)];
    const Value award =
        commander.receive(scoreAward(row[bet["current_ranking"].whole() <= before ? "goodreward" : "reward"].whole()));
    // Removing the bet keeps it from being paid twice and makes room for the next one. It comes
    // before index(), so that the reply no longer shows it.
    commander["war"].remove("bet");
    return Value::record({{"award", award}, {"index", index()}});
  }

  Value attack(const Value& p) {
    const int64_t kid = p["targetkid"].whole(), place = places.placeOf(kid);
    // Commanders on lower places may be attacked too; winning then brings score but moves nobody.
    if (!own || !place || place == own) return game.refuse("You can't attack that commander.", "无法挑战该指挥官。");
    // The client sends both places as it last showed them. If either has shifted since, the
    // commander would be fighting for a place other than the one he saw.
    if (p["currentranking"].whole() != own || p["targetcurrentranking"].whole() != place)
      return game.refuse("The ranking has changed. Refresh the page.", "排名已发生变化，请刷新。");
    if (remaining(commander) <= 0) return game.refuse(Refusal::kNoChallengesLeft);
    battle::Fight fight{.type = FightType::CROSS_SERVER,
                        .left = battle::sideOf(game, commander),
                        .right = battle::sideOf(game, *game.lookUp(kid))};
    // Checked before the attack is counted, so an empty formation on either side costs no attempt.
    if (!fight.left.isAlive() || !fight.right.isAlive()) return game.refuse(Refusal::kEmptyFormation);
    const battle::Result result = battle::engage(commander, fight);
    commander.countToday(kAttacks);
    // The exchange sets `own` to the new place and hands the old one to swap: from place 12, a win
    // over place 4 calls swap(12, 4) and leaves `own` at 4. The reply below relies on this for its
    // page and its index.
    if (result.isWon() && place < own) places.swap(std::exchange(own, place), place);
    // The id under which the fight is kept goes into the report, and replay later finds the fight
    // by it.
    const Value report = Value::record({{"battleid", battle::keep(game, fight)},
                                        {"nickname", fight.right.nickname},
                                        {"is_win", int(result.isWon())},
                                        {"time", worldTime()}});
    commander["war"]["reports"] = headedBy(report, kept("reports"), kMostKept);
    // A loss earns score as well, 5 against 20. The reply's index is built after this, so its
    // `findscore` is read once the award is in.
    const Value award = commander.receive(scoreAward(result.isWon() ? kScoreOfAWin : kScoreOfALoss));
    return Value::record(
        {{"fight_result", result.record}, {"award", award}, {"joinlist", pageAround(own)}, {"index", index()}});
  }

  Value buyAttempt(const Value&) {
    // A commander who takes no part gets the same refusal as one who has bought 10 today. With the
    // free ones, a day allows at most 5 + 10 = 15 attacks.
    if (!own || commander.today(kBought) >= kMostBought) return game.refuse(Refusal::kNoPurchasesLeft);
    commander.pay(AwardType::DIAMOND, kAttemptPrice);
    commander.countToday(kBought);
    return Value::record({{"status", 1}, {"consume", kAttemptPrice}, {"num", 1}, {"remaining", remaining(commander)}});
  }

  Value reports(const Value& p) {
    const Value all = kept("reports");
    return pageOf(p["page"].whole(), all.size(), "list", [&](int64_t i) { return all[i]; });
  }

  // The reply also holds the page of reports with the replayed one, for the client fills its list from it, too.
  Value replay(const Value& p) {
    const Value all = kept("reports");
    for (int64_t i = 0; i < int64_t(all.size()); ++i) {
      if (all[i]["battleid"].whole() != p["battleid"].whole()) continue;
      const Value shown = battle::showCombat(game, commander, all[i]["battleid"]);
      if (isRefusal(shown)) return shown;
      // The loop's index starts at 0, so report 13 is on page 13 / 10 + 1 = 2.
      Value reply = reports(Value::record({{"page", i / kPageLength + 1}}));
      reply["fight_result"] = shown["combat"];
      return reply;
    }
    return game.refuse("There is no such report.", "该战报不存在。");
  }

  Value shop(const Value&) { return Value::record({{"score", commander.balance(kScore)}}); }

  // The pack is opened at once, for it is no item that the storage could open.
  Value buyPack(const Value& p) {
    const Value& pack = table("intershop")[p["goodid"].text()];
    if (!pack.exists()) return game.refuse(Refusal::kNoSuchGoods);
    commander.pay(kScore, pack["score"].whole());
    // Made once, so that all who get the gift see the same sender and time.
    const Value gift = giftOf(pack, commander.nickname());
    // The buyer is among these commanders, so he gets the gift too if his level is high enough. It
    // waits in `welfare` until claimWelfare, whereas the pack's own content is received below.
    for (auto& [id, other] : game.world.commanders)
      if (other["server"] == commander["server"] && other.level() >= pack["level"].whole())
        other["welfare"] = headedBy(gift, other["welfare"], kMostKept);
    const Value award = commander.receive(pack["welfare"]);
    return Value::record({{"award", award}, {"score", commander.balance(kScore)}});
  }
};

// Bets and ranks are settled from the final places, so the ladder must be cleared last. Fighters
// join again at the foot with their next Visit.
void endWar(Game& game) {
  Ladder places = placesOf(game);
  for (auto& [id, commander] : game.world.commanders) {
    // Bets already due from an earlier week are passed over and keep the place recorded for them
    // then.
    if (const Value bet = commander["war"]["bet"]; bet["bet_status"].whole() == kPlaced) {
      commander["war"]["bet"]["bet_status"] = kDue;
      commander["war"]["bet"]["current_ranking"] = places.placeOf(bet["kid"].whole());
    }
    const int64_t place = places.placeOf(id);
    // Whoever had no place this week keeps the `past_ranking` of an earlier war.
    if (place) commander["war"]["past_ranking"] = place;
    if (rewardOf(place))
      mail::send(game, commander, mail::Occasion::CrossServerRank, place, scoreAward(rewardOf(place)));
  }
  // With the changed places gone, Ladder falls back to its 50 founders.
  places.clear();
}

// Claims all waiting gifts at once: their awards are gathered into one list before the gifts are
// removed, then received together.
Value claimWelfare(Game& game, Commander& commander) {
  Value awards = Value::list();
  for (const Value& gift : commander["welfare"].items()) awards.add(gift["award"]);
  if (!awards.size()) return game.refuse("No gift packs are waiting for you.", "没有可领取的礼包。");
  commander.remove("welfare");
  return Value::record({{"award", commander.receive(awards)}});
}
}  // namespace war

void installWar(Game& game) {
  using namespace war;
  const std::pair<const char*, Value (Visit::*)(const Value&)> methods[] = {
      {"interservice.index", &Visit::index},
      {"interservice.joinlist", &Visit::joinlist},
      {"interservice.bet", &Visit::bet},
      {"interservice.getbetreward", &Visit::betReward},
      {"interservice.battle", &Visit::attack},
      {"interservice.attendnumserver", &Visit::buyAttempt},
      {"interservice.battlelist", &Visit::reports},
      {"interservice.findbattle", &Visit::replay},
      {"interservice.shoplist", &Visit::shop},
      {"interservice.shoppay", &Visit::buyPack}};
  for (const auto& [name, answer] : methods)
    game.onMethod(name, [&game, answer](Commander& commander, const Value& p) {
      // This must precede the building of the Visit, whose initialisers may write the commander
      // onto the ladder.
      if (commander.level() < events::openingLevel(ModuleType::SER_WAR))
        return events::refuseAsClosed(game, commander, ModuleType::SER_WAR);
      return (Visit{game, commander}.*answer)(p);
    });
  // Registered apart from the table above, so claiming a gift neither asks for the war's opening
  // level nor enrols the commander.
  game.onMethod("interservice.getwelfale",
                [&game](Commander& commander, const Value&) { return claimWelfare(game, commander); });
  game.onRecord("main", [](Commander& commander, Value& main) {
    const Value gifts = commander["welfare"];
    main["welfalelist"] = Value::record({{"list", gifts.size() ? gifts : Value("")}});
  });
  events::onEvent(game, ModuleType::SER_WAR, {.list = events::List::BattleRoom, .hasScreens = false});
  // Runs every midnight but acts on Mondays alone, matching the `endtime` that index reports.
  game.calendar.eachDayAt(0, [&game] {
    if (daysSinceMonday() == 0) endWar(game);
  });
  game.onLever("welfare PACK", "the gift of that pack of the cross-server war waits for commanders made from now on",
               [&game](const Game::Words& words) {
                 const Value& pack = table("intershop")[words[0]];
                 if (!pack.exists()) return false;
                 // The gift is made when the newcomer is, so its `sendtime` is that moment and not
                 // the lever's. `pack` is captured by reference, so the table's row must outlive
                 // this handler.
                 game.onNewcomer([&game, &pack](Commander& commander) {
                   commander["welfare"].add(giftOf(pack, game.say("Iron Wolf", "铁狼")));
                 });
                 return true;
               });
}

}  // namespace arena
