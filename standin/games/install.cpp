// The small games: gunner training, the assembly call, war mobilisation, the daily review, the pot and the quiz.
#include <algorithm>

#include "standin/Latest.h"
#include "standin/Ranking.h"
#include "standin/Tables.h"
#include "standin/events/Event.h"
#include "standin/supply/Supply.h"

namespace games {
using namespace events;

namespace {
// --- What they share

// A method of an event's own, which is refused while that isn't on.
void onEventMethod(Game& game, const char* event, const std::string& method, Game::Order order) {
  game.onMethod(method, [&game, event, order = std::move(order)](Commander& commander, const Value& p) {
    return runOf(game, commander, event) ? order(commander, p) : refuseAsOver(game);
  });
}

Value multiplied(const Value& awards, double factor) {
  Value result = Value::list();
  for (const Value& award : awards.items())
    result.add(awardOf(award["type"].whole(), award["id"].whole(), int64_t(award["num"].number() * factor + .5)));
  return result;
}

// The best first: the players of his server who have points, and some of the computer's commanders, so that nobody
// competes alone. Those have shares of `best`.
Ranking standings(Game& game, const Commander& viewer, int64_t best,
                  const std::function<int64_t(const Commander&)>& pointsOf) {
  constexpr int64_t kRivals = 7;
  Ranking all;
  for (const auto& [id, player] : game.world.commanders)
    if (player["server"] == viewer["server"]) all.push_back({id, pointsOf(player), player.nickname()});
  for (int64_t rival = 0; rival < kRivals; ++rival)
    if (const auto held = game.lookUp(2400 + 37 * rival))
      all.push_back({held->id(), best * (kRivals + 2 - rival) / (kRivals + 2), held->nickname()});
  return ranked(all);
}

// --- Gunner training: three hits a day on the eight targets of his level

constexpr int64_t kShots = 3;

int64_t shotsLeft(const Commander& commander) { return kShots - int64_t(commander["today"]["targets hit"].size()); }

Value rangeOf(const Commander& commander) {
  Value range = Value::record({{"free_times", shotsLeft(commander)}, {"extends_data", Value::record()}});
  for (const auto& [id, row] : rowsOfBand("gunner_train", commander.level()).fields()) {
    range["showlist"][id] = row;
    if (!commander["today"]["targets hit"][id].exists()) range["extends_data"][id] = 0;
  }
  return range;
}

void addGunnerTraining(Game& game) {
  const auto hit = [&game](Commander& commander, const Run&, const Value& p) {
    const std::string id = p["id"].text();
    if (shotsLeft(commander) <= 0) return game.refuse("No shots are left today.", "今日炮弹已用完。");
    if (!rangeOf(commander)["extends_data"][id].exists()) return game.refuse("No target stands there.", "目标不存在。");
    commander["today"]["targets hit"][id] = true;
    return Value::record(
        {{"award", commander.receive(table("gunner_train")[id]["award"])}, {"activity_info", rangeOf(commander)}});
  };
  onEvent(game, ModuleType::GUNNER_TRAIN,
          {.list = List::BattleRoom,
           .mark = [](Commander& commander, const Run&) { return redIf(shotsLeft(commander) > 0); },
           .info = [](Commander& commander, const Run&) { return rangeOf(commander); },
           .claim = hit});
}

// --- The assembly call: each of the day's calls has its price in the table `assembly`

constexpr std::pair<const char*, int> kCallPrice[] = {
    {"silver", AwardType::SILVER}, {"diamond", AwardType::DIAMOND}, {"energy", AwardType::ENERGY}};

int64_t callsMade(const Commander& commander) { return commander.today("assembly calls"); }
const Value& nextCall(const Commander& commander) {
  return table("assembly")[std::to_string(callsMade(commander) + 1)];
}

Value callsOf(const Commander& commander, const Run& run) {
  const auto most = int64_t(table("assembly").size());
  Value calls = Value::record({{"max_times", most},
                               {"today_times", callsMade(commander)},
                               {"left_times", most - callsMade(commander)},
                               {"end_time", run.end}});
  for (const auto& [column, currency] : kCallPrice) calls[column] = nextCall(commander)[column].whole();
  return calls;
}

void addAssemblyCall(Game& game) {
  const auto call = [&game](Commander& commander, const Run& run, const Value&) {
    const Value& price = nextCall(commander);
    if (!price.exists()) return game.refuse("No calls left.", "召集次数已用完。");
    for (const auto& [column, currency] : kCallPrice) commander.pay(currency, price[column].whole());
    commander.countToday("assembly calls");
    const Value row = commander.drawRow(table("assembly_award"));
    const int64_t single = row["weight1"].whole();
    const int multiple = commander.draw(single + row["weight2"].whole()) < single ? 1 : 2;
    Value reply = callsOf(commander, run);
    reply["id"] = row["id"];
    reply["double"] = multiple;
    reply["award"] = commander.receive(multiplied(row["award"], multiple));
    return reply;
  };
  onEvent(game, ModuleType::ASSEMBLY, {.season = {.days = 4, .every = 14, .shift = 5}, .info = callsOf, .claim = call});
}

// --- War mobilisation. Each supply also makes what his packs hold a hundredth richer, up to the double.

constexpr const char* kMobilisation = ModuleType::ARNY_ASSAULT;

int64_t suppliesOf(const Commander& commander) { return commander["events"][kMobilisation]["supplies"].whole(); }
double earningsFor(int64_t supplies) { return double(std::min<int64_t>(supplies, 100)) / 100; }

int64_t packsOf(const Commander& commander) {
  int64_t packs = -commander["events"][kMobilisation]["opened"].whole();
  for (const auto& [times, step] : table("army_assault_step").fields())
    if (suppliesOf(commander) >= step["times"].whole()) packs += step["packs"].whole();
  return packs;
}

Value mobilisationOf(Game& game, const Commander& commander, const Run& run) {
  Value info = Value::record({{"uptime", run.end},
                              {"giftnum", packsOf(commander)},
                              {"times", suppliesOf(commander)},
                              {"my_earnings", earningsFor(suppliesOf(commander))},
                              {"extends_data", Value::list()}});
  for (const auto& [times, step] : table("army_assault_step").fields())
    info["showlist"].add(Value::record({{times, step["packs"]}}));
  const auto inThisRun = [&run](const Commander& player) {
    return player["runs"][kMobilisation].whole() == run.start ? suppliesOf(player) : 0;
  };
  for (const Standing& one : standings(game, commander, 18 * (1 + (worldTime() - run.start) / kDay), inThisRun))
    info["extends_data"].add(
        Value::record({{"nickname", one.name}, {"times", one.score}, {"earnings", earningsFor(one.score)}}));
  return info;
}

void addMobilisation(Game& game) {
  const auto openPack = [&game](Commander& commander, const Run&, const Value&) {
    if (packsOf(commander) <= 0) return game.refuse("You have no gift packs.", "没有可开启的礼包。");
    commander["events"][kMobilisation]["opened"] = commander["events"][kMobilisation]["opened"].whole() + 1;
    const Value pack = commander.drawRow(table("army_assault_pack"));
    return Value::record(
        {{"award", commander.receive(multiplied(pack["award"], 1 + earningsFor(suppliesOf(commander))))},
         {"activity_info", Value::record({{"giftnum", packsOf(commander)}})}});
  };
  onEvent(game, kMobilisation,
          {.season = {.days = 5, .every = 14, .shift = 9},
           .mark = [](Commander& commander, const Run&) { return redIf(packsOf(commander) > 0); },
           .info = [&game](Commander& commander, const Run& run) { return mobilisationOf(game, commander, run); },
           .claim = openPack});
  game.onDeed(supply::kTookSupply, [&game](Commander& commander, const Deed& deed) {
    if (runOf(game, commander, kMobilisation))
      commander["events"][kMobilisation]["supplies"] = suppliesOf(commander) + deed.count;
  });
  game.onLever("supplied COUNT", "he has taken so many more supplies, as far as tasks and events count them",
               [](Commander& commander, const Game::Words& words) -> Game::Pulled {
                 commander.did(supply::kTookSupply, Value(words[0]).whole());
                 return true;
               });
}

// --- The daily review: each kind once a day

constexpr size_t kLogLines = 8;

bool hasReviewed(const Commander& commander, const std::string& kind) { return commander.today("reviews " + kind) > 0; }

Value reviewsOf(const Game& game, const Commander& commander) {
  const Value& log = game.world.shared["review log"];
  Value reply = Value::record({{"list", log.exists() ? log : Value::list()}});
  for (const auto& [kind, row] : table("inspection").fields())
    reply["inspection" + kind + "_num"] = int(!hasReviewed(commander, kind));
  return reply;
}

Value review(Game& game, Commander& commander, const std::string& kind) {
  const Value& row = table("inspection")[kind];
  if (!row.exists()) return game.refuse("There are no such troops.", "没有这支部队。");
  if (hasReviewed(commander, kind)) return game.refuse("You have reviewed them today.", "今日已检阅。");
  commander.pay(row["cost"]);
  commander.countToday("reviews " + kind);
  const Value entry = Value::record({{"nickname", commander.nickname()}, {"type", row["id"]}});
  game.world.shared["review log"] = headedBy(entry, game.world.shared["review log"], kLogLines);
  Value reply = reviewsOf(game, commander);
  reply["award"] = commander.receive(row["award"]);
  return reply;
}

void addReview(Game& game) {
  onEvent(game, ModuleType::INSPECTION, {.list = List::BattleRoom});
  onEventMethod(game, ModuleType::INSPECTION, "Inspection.getList",
                [&game](Commander& commander, const Value&) { return reviewsOf(game, commander); });
  onEventMethod(game, ModuleType::INSPECTION, "Inspection.set",
                [&game](Commander& commander, const Value& p) { return review(game, commander, p["type"].text()); });
}

// --- The pot. Each meal has its group of `pot_extract`.

enum PotStatus { NoMeal, Served, Eaten, Drawn };
constexpr std::pair<int64_t, int64_t> kMealHours[] = {{12, 14}, {17, 19}, {20, 23}};
constexpr int64_t kMealEnergy = 30;

int64_t presentMeal() {  // from 1; 0 between them
  const int64_t hour = secondOfDay(worldTime()) / kHour;
  for (int64_t meal = 0; const auto& [from, until] : kMealHours)
    if (++meal; hour >= from && hour < until) return meal;
  return 0;
}
std::string mealCounter() { return "meal " + std::to_string(presentMeal()); }
int64_t potStatus(const Commander& commander) {
  return presentMeal() ? Served + commander.today(mealCounter()) : NoMeal;
}

Value potPrizes() {
  Value rows = Value::list();
  for (const auto& [id, row] : table("pot_extract").fields())
    if (row["groupid"].whole() == presentMeal()) rows.add(row);
  return rows;
}

Value potOf(const Commander& commander) {
  Value pot = Value::record({{"status", potStatus(commander)}, {"list", Value::list()}});
  for (const Value& row : potPrizes().items()) pot["list"].add(row["award"][0]);
  return pot;
}

void addPot(Game& game) {
  onEvent(game, ModuleType::POT, {.mark = [](Commander& commander, const Run&) {
            return redIf(potStatus(commander) == Served || potStatus(commander) == Eaten);
          }});
  onEventMethod(game, ModuleType::POT, "Pot.main", [](Commander& commander, const Value&) { return potOf(commander); });
  const auto refuseAsCleared = [&game] { return game.refuse("No meal is being served.", "现在不是开饭时间。"); };
  onEventMethod(game, ModuleType::POT, "Pot.eat", [=, &game](Commander& commander, const Value&) {
    if (potStatus(commander) == NoMeal) return refuseAsCleared();
    if (potStatus(commander) != Served) return game.refuse("You have eaten already.", "您已经吃过了。");
    commander.countToday(mealCounter());
    commander.receive(AwardType::ENERGY, 0, kMealEnergy);
    return potOf(commander);
  });
  onEventMethod(game, ModuleType::POT, "Pot.getAward", [=, &game](Commander& commander, const Value&) {
    if (potStatus(commander) == NoMeal) return refuseAsCleared();
    if (potStatus(commander) != Eaten) return game.refuse("One pot after each meal.", "每餐之后可开一口锅。");
    commander.countToday(mealCounter());
    Value reply = potOf(commander);
    reply["award"] = commander.receive(commander.drawRow(potPrizes())["award"]);
    return reply;
  });
}

// --- The quiz: one set a day, begun within its hours. The ranking is the day's.

enum QuizStatus { NotStarted = 100, Answering = 200, Finished = 300 };
constexpr int64_t kQuestions = 20, kPointsForRight = 10, kQuizFrom = 8 * kHour, kQuizUntil = 23 * kHour;
constexpr int64_t kSilverForSet = 200, kSilverForRight = 50;  // for each of his levels
constexpr size_t kTop = 10;

int64_t rightAnswersOf(const Commander& commander) { return commander.today("right answers"); }
Value questionOf(const Commander& commander) { return commander["today"]["questions"][commander.today("answers")]; }

int quizStatus(const Commander& commander) {
  if (!commander["today"]["questions"].exists()) return NotStarted;
  return questionOf(commander).exists() ? Answering : Finished;
}
bool mayStart(const Commander& commander) {
  const int64_t now = secondOfDay(worldTime());
  return quizStatus(commander) == NotStarted && now >= kQuizFrom && now < kQuizUntil;
}

Value quizOf(Game& game, const Commander& commander) {
  Value quiz = Value::record({{"starttime", midnight() + kQuizFrom},
                              {"endtime", midnight() + kQuizUntil},
                              {"rank_list", Value::list()},
                              {"userinfo", Value::record({{"status", quizStatus(commander)},
                                                          {"total", commander.today("answers")},
                                                          {"correct_num", rightAnswersOf(commander)},
                                                          {"score", rightAnswersOf(commander) * kPointsForRight}})}});
  if (questionOf(commander).exists()) quiz["titleid"] = questionOf(commander);
  const int64_t best = worldTime() < midnight() + kQuizFrom ? 0 : kQuestions - 2;
  for (size_t place = 0; const Standing& one : standings(game, commander, best, rightAnswersOf)) {
    if (++place <= kTop)
      quiz["rank_list"].add(Value::record({{"nickname", one.name}, {"score", one.score * kPointsForRight}}));
    if (one.id == commander.id()) quiz["userinfo"]["rank"] = place;
  }
  return quiz;
}

void drawQuestions(Commander& commander) {
  std::vector<int64_t> ids;
  for (const auto& [id, row] : table("quiz").fields()) ids.push_back(row["id"].whole());
  for (int64_t count = 0; count < kQuestions; ++count) {
    const auto drawn = ids.begin() + commander.draw(int64_t(ids.size()));
    commander["today"]["questions"].add(*drawn);
    ids.erase(drawn);
  }
}

// A start out of hours, or an answer to another question than his present one, is only told how things stand.
Value playQuiz(Game& game, Commander& commander, const Value& p) {
  const int64_t asked = p["status"].whole(), question = questionOf(commander).whole();
  if (asked == NotStarted && mayStart(commander)) drawQuestions(commander);
  if (asked != Answering || question == 0 || p["titleid"].whole() != question) return quizOf(game, commander);
  commander.countToday("answers");
  if (p["answerid"] == table("quiz")[question]["correct"]) commander.countToday("right answers");
  Value reply = quizOf(game, commander);
  if (quizStatus(commander) == Finished)
    reply["award"] =
        commander.receive(AwardType::SILVER, 1, kSilverForSet + kSilverForRight * rightAnswersOf(commander));
  return reply;
}

void addQuiz(Game& game) {
  const auto mark = [](Commander& commander, const Run&) {
    return redIf(mayStart(commander) || quizStatus(commander) == Answering);
  };
  const auto info = [&game](Commander& commander, const Run& run) {
    Value quiz = quizOf(game, commander);
    quiz["activity_endtime"] = run.end;
    return quiz;
  };
  onEvent(game, ModuleType::QUIZ, {.season = {.days = 5, .every = 14}, .mark = mark, .info = info});
  onEventMethod(game, ModuleType::QUIZ, "Activity.quiz",
                [&game](Commander& commander, const Value& p) { return playQuiz(game, commander, p); });
}
}  // namespace

void install(Game& game) {
  addGunnerTraining(game);
  addAssemblyCall(game);
  addMobilisation(game);
  addReview(game);
  addPot(game);
  addQuiz(game);
}

}  // namespace games
