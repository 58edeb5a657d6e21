// One commander's look at a race, and his part in it.
#include "rules/FeatureAwards.h"
#include "standin/Clock.h"
#include "standin/Tables.h"
#include "standin/battle/Reports.h"
#include "standin/battle/Sides.h"
#include "standin/events/Event.h"
#include "standin/race/Race.h"

namespace race {
using namespace Race;

namespace {
constexpr int64_t kSignUpLevel = 50, kScoreOfAWin = 10, kOpenServers = 5;

// Serves one request. `game` must be declared before `race`, whose initializer uses it to bring
// the race up to the present. Methods that change the race put it back into shared["race"]. In
// history and log, `race` may become a month of the hall, which has no `step`, so nothing that
// needs step() may follow there.
struct Visit {
  Game& game;
  Commander& commander;
  Value race = currentRace(game);

  const Step& step() const { return stepOf(race); }
  int64_t entrantAt(int64_t index) const { return race["order"][index].whole(); }
  int64_t rankOf(int64_t kid) const {
    for (int64_t i = 0; i < kEntrants; ++i)
      if (entrantAt(i) == kid) return i + 1;
    return 0;
  }
  // Those still in stand in front: 16 places in the first round, 8 in the second. The first test
  // keeps out people who aren't entrants, for their rank is 0.
  bool isStillIn() const { return rankOf(commander.id()) && rankOf(commander.id()) <= 2 * pairsIn(step().round); }
  // A spectator gets a match by his id, the same one for the whole round, so support acts on the
  // match that he was shown. With four pairs, id 1003 gets pair 3.
  int64_t pair() const {
    return isStillIn() ? (rankOf(commander.id()) - 1) / 2 : commander.id() % pairsIn(step().round);
  }
  // The fight comes only when the step ends. For the last kComputingTime before that, sync and
  // support are refused, so that the sides and the backers stay as they are.
  bool isComputing() const { return step().action == ACTION_READY && endOfStep(race) - worldTime() <= kComputingTime; }

  std::string titleOf(const Step& at) const {
    if (at.game) return game.say("Final " + std::to_string(at.game), "决赛第" + std::to_string(at.game) + "局");
    const std::string titles[] = {game.say("Round of 16", "十六强赛"), game.say("Quarter-final", "八强赛"),
                                  game.say("Semi-final", "半决赛"), game.say("Final", "决赛")};
    return titles[at.round];
  }

  // The commander must exist. If he has no server of his own, his id gives him one of five: 17 % 5
  // + 1 makes S3.
  Value personOf(int64_t kid) const {
    const Commander person = *game.lookUp(kid);
    const std::string server = std::to_string(person["server"].whole(kid % kOpenServers + 1));
    return Value::record({{"kid", kid},
                          {"nickname", person.nickname()},
                          {"headicon", person["baseinfo"]["headicon"]},
                          {"legion", person["legion"]["legion_name"].text("-")},
                          {"server_name", game.say("S" + server, server + "服")}});
  }

  Value logOf(int64_t kid) const {
    Value log = Value::list();
    for (const auto& [id, played] : race["games"].fields()) {
      const int64_t left = played["left"].whole(), right = played["right"].whole();
      if (kid != left && kid != right) continue;
      const std::string outcome =
          played["winner"].whole() == kid ? game.say(": won", "：胜") : game.say(": lost", "：负");
      log.add(Value::record({{"id", played["id"]},
                             {"title", titleOf(stepOf(played)) + outcome},
                             {"vs", "VS " + game.lookUp(kid == left ? right : left)->nickname()}}));
    }
    return log;
  }

  Value cardOf(int64_t kid) const {
    Value card = personOf(kid);
    // This lies between 0 and 39 and stays the same for an id: 13 gives 91 % 40 = 11. Real backers
    // are added to it.
    int64_t backers = kid * 7 % 40;  // made-up backers from other servers
    for (const auto& [backer, backed] : race["backers"].fields()) backers += backed.whole() == kid;
    card["results"] = winsOf(race, kid) * kScoreOfAWin;
    card["final_wins"] = winsOf(race, kid, kFinalRound);
    card["rank"] = rankOf(kid);
    card["support"] = backers;
    card["log"] = logOf(kid);
    return card;
  }

  // The commander's present match, for the reply. He sees himself on the left, wherever he stands.
  Value match() const {
    // True if the commander is the second of his pair: at place 5 he is in pair 2, and the cards
    // come from places 5 and 4. `is_left_first` is turned round with them. For spectators it is
    // false, so the side that they name in support matches the race's own order.
    const bool isSwapped = entrantAt(2 * pair() + 1) == commander.id();
    const std::string coins = std::to_string(kCoinsOfABacker), score = std::to_string(kScoreOfAWin);
    return Value::record({{"id", gameId(race, pair())},
                          {"sides", Value::list({cardOf(entrantAt(2 * pair() + isSwapped)),
                                                 cardOf(entrantAt(2 * pair() + !isSwapped))})},
                          {"is_left_first", isLeftFirst(step().game) != isSwapped},
                          {"is_supported", race["backers"][std::to_string(commander.id())].exists()},
                          {"final_title", game.say("The Final", "总决赛")},
                          {"round_title", titleOf(step())},
                          {"score_tip", isStillIn() ? game.say("Win +", "胜 +") + score
                                                    : game.say("If right: +", "猜中奖励+") + coins}});
  }

  Value ranks(int64_t count) const {
    Value rows = Value::list();
    for (int64_t rank = 1; rank <= count; ++rank) {
      Value row = personOf(entrantAt(rank - 1));
      row["rank"] = rank;
      row["rank_title"] = rank == 1   ? game.say("Champion", "冠军")
                          : rank == 2 ? game.say("Runner-up", "亚军")
                                      : game.say("No." + std::to_string(rank), "第" + std::to_string(rank) + "名");
      row["is_my"] = entrantAt(rank - 1) == commander.id();
      rows.add(row);
    }
    return rows;
  }

  // The month with which the hall of fame opens. It may be an earlier one, for a month has no heroes before the Friday
  // of its first race.
  int64_t latestMonthWithHeroes() const {
    const int64_t present = monthOf(race).second;
    // Counts back round the year: from March, 14 % 12 + 1 gives 3, and three months earlier 11 %
    // 12 + 1 gives 12.
    for (int64_t ago = 0; ago < 12; ++ago)
      if (const int64_t month = (present + 11 - ago) % 12 + 1; racesOfMonth(game, month).exists()) return month;
    return present;
  }

  Value get(const Value& = {}) {
    const Status status = step().status;
    Value state = Value::record({{"status", int(status)},
                                 {"stage", int(step().round == kFinalRound ? STAGE_FINAL : STAGE_KNOCKOUT)},
                                 {"action", int(isComputing() ? ACTION_CALC : step().action)},
                                 {"part", int(isStillIn() ? ID_MATCH : ID_SUPPORT)},
                                 {"month", latestMonthWithHeroes()},
                                 {"end_time", endOfStep(race)},
                                 {"sign_up_level", kSignUpLevel},
                                 {"support_level", events::openingLevel(kName)},
                                 {"my_rank", rankOf(commander.id())},
                                 {"next_title", titleOf(step())}});
    if (status == STATUS_MATCH) state["match"] = match();
    // A promotion step has the round to come, so after the round of 16 these are the eight who
    // have passed.
    if (status == STATUS_PROMOTION) state["ranks"] = ranks(2 * pairsIn(step().round));
    if (status == STATUS_SIGN_UP || status == STATUS_RANK) state["ranks"] = ranks(kEntrants);
    return Value::record({{"race", state}});
  }

  // Packs the side as the left one of a fight, which is where fightOf looks for it. It serves for
  // later rounds, too, until another is sent. When sign calls this, the new order is stored along
  // with it.
  Value sendLineup() {
    const battle::Side side = battle::sideOf(game, commander);
    if (!side.isAlive()) return game.refuse(Refusal::kEmptyFormation);
    race["lineups"][std::to_string(commander.id())] = battle::packed({.left = side});
    game.world.shared["race"] = race;
    return get();
  }

  // Signs the commander up. He is put first in the list.
  Value sign(const Value&) {
    if (step().status != STATUS_SIGN_UP || rankOf(commander.id()) || commander.level() < kSignUpLevel)
      return game.refuse("You can't sign up right now.", "当前无法报名。");
    // fillField puts players before the computer's commanders, so a player in the last place means
    // sixteen players. Otherwise the last entrant drops out for the newcomer, and fillField
    // chooses the computer's commanders again to suit the players' levels.
    if (entrantAt(kEntrants - 1) >= kFirstPlayerId) return game.refuse("The list is full.", "报名人数已满。");
    Value order = Value::list({commander.id()});
    for (int64_t i = 0; i < kEntrants - 1; ++i) order.add(entrantAt(i));
    race["order"] = order;
    fillField(game, race);
    return sendLineup();
  }

  Value sync(const Value&) {
    if (step().status == STATUS_MATCH && isStillIn() && !isComputing()) return sendLineup();
    return game.refuse("You can't submit a formation right now.", "当前无法提交阵型。");
  }

  Value support(const Value& p) {
    const int64_t side = p["index"].whole(-1);
    const std::string backer = std::to_string(commander.id());
    if (step().action != ACTION_READY || isComputing() || isStillIn() || race["backers"][backer].exists() ||
        commander.level() < events::openingLevel(kName) || (side != 0 && side != 1))
      return game.refuse("You can't support anyone right now.", "当前无法支持。");
    // Keeps the entrant's id rather than the side, for fightGames compares it with the winner's.
    race["backers"][backer] = entrantAt(2 * pair() + side);
    game.world.shared["race"] = race;
    return Value::record({{"is_supported", true}});
  }

  Value history(const Value& p) {
    const int64_t way = p["dir"].whole() == kMonthBefore ? 11 : p["dir"].whole() == kMonthAfter ? 1 : 0;
    // A month back is eleven forward: January gives (0 + 11) % 12 + 1 = 12. After December comes
    // (11 + 1) % 12 + 1 = 1.
    const int64_t month = (std::clamp<int64_t>(p["month"].whole(), 1, 12) - 1 + way) % 12 + 1;
    race = racesOfMonth(game, month);
    return Value::record({{"month", month}, {"heroes", ranks(race.exists() ? kHeroes : 0)}});
  }

  Value log(const Value& p) {
    const int64_t kid = p["kid"].whole();
    // personOf uses the commander without a check of its own, so an unknown id has to stop here.
    if (!game.lookUp(kid)) return game.refuse(Refusal::kNoSuchCommander);
    if (p["month"].exists()) race = racesOfMonth(game, p["month"].whole());
    return Value::record({{"user", personOf(kid)}, {"log", logOf(kid)}});
  }

  Value combat(const Value& p) {
    // Here 0 stands for the present race, whose games reach the hall only after the final. Ids are
    // made from week, step and pair, so games of different weeks can't be confused.
    for (int64_t month = 0; month <= 12; ++month) {
      const Value searched = month ? racesOfMonth(game, month) : race;
      const Value& played = searched["games"][p["id"].text()];
      if (!played.exists()) continue;
      return Value::record({{"fight_result", battle::historyOf(battle::packed(fightOf(game, played)))}});
    }
    return game.refuse("This battle hasn't been fought yet.", "该战斗尚未进行。");
  }

  // Takes the price in the coins that races pay to entrants and backers, then hands out the row's
  // `award`.
  Value buy(const Value& p) {
    const Value& goods = table("greatest_race_shop")[p["id"].text()];
    if (!goods.exists()) return game.refuse(Refusal::kNoSuchGoods);
    commander.pay(AwardType::ARENA_COIN, goods["arena_coin"].whole());
    return Value::record({{"award", commander.receive(goods["award"])}});
  }
};
}  // namespace

void installVisits(Game& game) {
  const std::pair<const char*, Value (Visit::*)(const Value&)> methods[] = {
      {"greatestRace.get", &Visit::get},
      {"greatestRace.sign", &Visit::sign},
      {"greatestRace.sync", &Visit::sync},
      {"greatestRace.support", &Visit::support},
      {"greatestRace.getHistory", &Visit::history},
      {"greatestRace.getLog", &Visit::log},
      {"greatestRace.getCombat", &Visit::combat},
      {"greatestRace.buy", &Visit::buy}};
  for (const auto& [name, answer] : methods)
    game.onMethod(name, [&game, answer](Commander& commander, const Value& p) {
      // Each call gets a new Visit, so its race is up to date, and a month that history or log put
      // there is gone afterwards.
      return (Visit{game, commander}.*answer)(p);
    });
}

}  // namespace race
