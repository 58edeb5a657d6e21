/*
 * Holds the state of three checkpoint modes and sends their requests. Each mode has a model,
 * filled from the server's record, and a service whose handlers credit awards where needed and
 * then update that model. Checkpoint tables come from the configuration through the shared
 * helpers, which sort them, cut them into pages and find a place in them. The modes differ in who
 * credits an award: some requests do it here, and others leave it to the caller, so check this
 * before adding a credit.
 */
#include "challenge/Ladders.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "core/Config.h"
#include "player/UserInfoModel.h"
#include "rules/SoulRoad.h"
#include "vip/VipModel.h"

namespace challenge {
using namespace award;

namespace {
constexpr int64_t kHeroesOfAPage = 3, kSoldiersOfAPage = 5;

int64_t idOf(const Value& checkpoint) { return checkpoint["checkpoint_id"].whole(); }

Checkpoints rowsOf(std::string_view table) {
  Checkpoints rows;
  for (const auto& [id, row] : config(table).fields()) rows.push_back(row);
  // Pages and places are counted along this order, so it can't be left to the order of the table's
  // fields.
  std::ranges::sort(rows, {}, idOf);
  return rows;
}

// Ids and pages both count from 1. With 3 to a page, ids 1 to 3 give page 1 and id 4 gives (4 - 1)
// / 3 + 1 = 2. An id below 1 is treated as 1.
int64_t pageOf(int64_t id, int64_t pageSize) { return (std::max<int64_t>(id, 1) - 1) / pageSize + 1; }

Checkpoints rowsOfPage(std::string_view table, int64_t page, int64_t pageSize) {
  Checkpoints rows = rowsOf(table);
  std::erase_if(rows, [=](const Value& row) { return pageOf(idOf(row), pageSize) != page; });
  return rows;
}

// Counts from 1: among ids 6 to 10, id 8 has place 3. An id that isn't there gives 1 as well, so
// the result doesn't tell whether it was found.
int64_t placeOf(int64_t id, const Checkpoints& among) {
  const auto found = std::ranges::find(among, id, idOf);
  return found == among.end() ? 1 : found - among.begin() + 1;
}

Value ofCheckpoint(int64_t id) { return Value::record({{"checkpoint_id", id}}); }

// Returns `answer`, changed so that its `onSuccess` gets what `shape` makes of the reply.
Answer passingOn(Value (*shape)(Value reply), Answer answer) {
  // The lambda takes its copy of the old callback before the assignment replaces it, so it doesn't
  // call itself. An empty callback stays empty, as wrapping it would lead to a call of nothing.
  if (answer.onSuccess) answer.onSuccess = [shape, hear = answer.onSuccess](const Value& reply) { hear(shape(reply)); };
  return answer;
}
}  // namespace

// --- Single hero

void SingleHeroModel::update(const Value& record) {
  buy_times = record["buy_times"].whole();
  // A record without this field counts as standing at checkpoint 1.
  current = record["current"].whole(1);
  tank_unique_id = record["tank_unique_id"].whole();
  complete = record["complete"].whole();
  left_free_times = record["left_free_times"].whole();
  // Needs the new `current`, so it comes after the fields. It also discards a page that the player
  // had turned to.
  setPage(pageOf(current, kHeroesOfAPage));
}

Checkpoints SingleHeroModel::getPageList() const { return rowsOfPage("single_hero_checkpoint", page, kHeroesOfAPage); }
// Out-of-range pages stop at the nearest end, so callers can pass page - 1 or page + 1 unchecked.
void SingleHeroModel::setPage(int64_t wanted) { page = std::clamp<int64_t>(wanted, 1, getMaxPage()); }
// Uses the number of rows as the highest id, which holds while the ids run from 1 without gaps: 10
// rows give page 4. An empty table gives 1, which keeps the range in setPage() valid.
int64_t SingleHeroModel::getMaxPage() { return pageOf(config("single_hero_checkpoint").size(), kHeroesOfAPage); }

namespace SingleHeroService {
namespace {
// A renewal doesn't repeat `get`: update() would turn the page that the player looks at.
const Http::Options kWhole{.essentials = {"single_hero"}, .isRepeated = false};

// Serves get, lineup, buy and attack alike. The award is credited here, so their callers mustn't
// credit it again.
void takeChanges(const Value& reply) {
  AwardCommand::add(reply["award"]);
  model<SingleHeroModel>().update(reply["single_hero"]);
}

void send(const char* method, const Value& p, Answer answer) {
  Http::send(method, p, takeChanges, std::move(answer), kWhole);
}

// Shared by getList() and video(), so either one replaces what the other has left in playList.
void takePlayList(const Value& reply) { model<SingleHeroModel>().playList = reply["list"]; }
}  // namespace

void get(Answer answer) { Http::ask("singlehero.get", {}, takeChanges, std::move(answer), kWhole); }
void lineup(int64_t uid, Answer answer) {
  send("singlehero.lineup", Value::record({{"unique_id", uid}}), std::move(answer));
}
void buy(Answer answer) { send("singlehero.buy", {}, std::move(answer)); }

void attack(int64_t checkpointId, int64_t multiple, Answer answer) {
  send("singlehero.attack", Value::record({{"checkpoint_id", checkpointId}, {"multiple", multiple}}),
       std::move(answer));
}

void getList(int64_t checkpointId, Answer answer) {
  Http::ask("singlehero.getList", ofCheckpoint(checkpointId), takePlayList, std::move(answer));
}

void getRankList(Answer answer) {
  const auto take = [](const Value& reply) {
    model<SingleHeroModel>().myrank = reply["myrank"];
    model<SingleHeroModel>().ranklist = reply["rank"];
  };
  Http::ask("singlehero.getRankList", {}, take, std::move(answer));
}

void video(int64_t checkpointId, int64_t attackerKid, Answer answer) {
  Http::ask("SingleHero.video", Value::record({{"checkpoint_id", checkpointId}, {"att_kid", attackerKid}}),
            takePlayList, std::move(answer), battle::kFightToWatch);
}
}  // namespace SingleHeroService

// --- The soldiers' war

void SoldiersWarModel::init(const Value& reply) {
  // Opening the mode also fixes vip_buy_times. Later replies go through update() alone and leave
  // it as it is, even if the VIP level has changed since.
  update(reply);
  vip_buy_times = model<vip::VipModel>().getSoldierWarBuyTimes(player::commander().vipLevel);
}

void SoldiersWarModel::update(const Value& reply) {
  const Value& record = reply["soldier_battle"];
  status = record["status"].whole();
  max_id = record["max_id"].whole();
  // Raises a missing or zero id to 1, as the page and the place are worked out from it.
  current_id = std::max<int64_t>(record["current_id"].whole(), 1);
  free_times = record["free_times"].whole();
  buy_times = record["buy_times"].whole();
  left_buy_times = record["left_buy_times"].whole();
  current_times = record["current_times"].whole();
  // Replaced with each reply, so a reply without an award empties it. Whoever needs the award has
  // to read it before the next request is answered.
  award = reply["award"];
}

const Value& SoldiersWarModel::atCheckpoint() const { return config("soldier_battle_checkpoint")[current_id]; }

Checkpoints SoldiersWarModel::getCheckPointsById() const {
  return rowsOfPage("soldier_battle_checkpoint", pageOf(current_id, kSoldiersOfAPage), kSoldiersOfAPage);
}

// With 5 to a page, checkpoint 8 is on the page of ids 6 to 10, at place 3.
int64_t SoldiersWarModel::getCurrentIdx() const { return placeOf(current_id, getCheckPointsById()); }
Checkpoints SoldiersWarModel::getChest() { return rowsOf("soldier_battle_chest"); }

Value SoldiersWarModel::getChestById(int64_t place) {
  const Checkpoints chests = getChest();
  // A place outside the list gives an empty Value instead of reading past its end.
  return place >= 1 && place <= std::ssize(chests) ? chests[place - 1] : Value();
}

battle::Options SoldiersWarModel::fightOptions(int64_t checkpointId) {
  return {.enemyPassenger = config("soldier_battle_checkpoint")[checkpointId]["image_id"].whole()};
}

namespace SoldiersWarService {
namespace {
// A renewal doesn't repeat `get`: that would empty `award`, which the last act has filled.
const Http::Options kWhole{.essentials = {"soldier_battle"}, .isRepeated = false};

void takeChanges(const Value& reply) { model<SoldiersWarModel>().update(reply); }

void send(const char* method, void (*take)(const Value& reply), Answer answer) {
  Http::send(method, {}, take, std::move(answer), kWhole);
}

Value withoutAward(Value reply) {
  reply.remove("award");
  return reply;
}
}  // namespace

void get(Answer answer) {
  const auto take = [](const Value& reply) { model<SoldiersWarModel>().init(reply); };
  Http::ask("soldierbattle.get", {}, take, std::move(answer), kWhole);
}

void chanllenge(Answer answer) {
  const auto take = [](const Value& reply) {
    // Credits from the full reply first. The model and the caller then get it without the award,
    // so neither can lead to a second credit.
    AwardCommand::add(reply["award"]);
    takeChanges(withoutAward(reply));
  };
  send("soldierbattle.challenge", take, passingOn(withoutAward, std::move(answer)));
}

// Unlike chanllenge(), these three leave an award in the model and in the reply, and credit
// nothing.
void start(Answer answer) { send("soldierbattle.start", takeChanges, std::move(answer)); }
void reset(Answer answer) { send("soldierbattle.reset", takeChanges, std::move(answer)); }
void buy(Answer answer) { send("soldierbattle.buy", takeChanges, std::move(answer)); }

void getFightPower(Answer answer, int64_t checkpointId) {
  Http::ask("soldierbattle.getFightPower", ofCheckpoint(checkpointId), {}, std::move(answer));
}
}  // namespace SoldiersWarService

// --- The soul road

void SoulRoadModel::update(const Value& record) {
  // Brings negative numbers up to 0 and caps large ones, so that buy_times + 1 and the sums of
  // remaining attempts stay far from overflowing.
  const auto count = [&](const char* field) { return std::clamp<int64_t>(record[field].whole(), 0, INT32_MAX); };
  current_scene = count("current_scene");
  complete_scene = count("complete_scene");
  current = count("current");
  complete = count("complete");
  buy_times = count("buy_times");
  left_free_times = count("left_free_times");
  left_buy_times = count("left_buy_times");
  is_draw_daily_award = count("is_draw_daily_award");
}

const Value& SoulRoadModel::atCheckpoint(int64_t checkpointId) { return config("soul_road_checkpoint")[checkpointId]; }
const Value& SoulRoadModel::atSecne(int64_t sceneId) { return config("soul_road_scene")[sceneId]; }

Checkpoints SoulRoadModel::getCheckPointByScene(int64_t sceneId) const {
  Checkpoints rows = rowsOf("soul_road_checkpoint");
  std::erase_if(rows, [=](const Value& row) { return row["scene_id"].whole() != sceneId; });
  for (Value& row : rows) {
    const int64_t id = idOf(row);
    // Checkpoints are beaten in ascending order, so one id is enough to mark them all: with
    // `complete` at 12, row 12 is marked and row 13 isn't.
    row["complete"] = id <= complete;
    row["current"] = id == current;
  }
  return rows;
}

// Gives 1 if the current checkpoint belongs to another scene, as placeOf() doesn't find it then.
int64_t SoulRoadModel::getCurrentIdx(int64_t sceneId) const { return placeOf(current, getCheckPointByScene(sceneId)); }
int64_t SoulRoadModel::getFreeNum(std::optional<int64_t> purchase) const {
  return SoulRoad::priceOf(purchase.value_or(buy_times + 1));
}

int64_t SoulRoadModel::getAutoFightCost(int64_t fights) const {
  int64_t price = 0;
  // Only fights beyond the free and the already bought attempts cost anything, and each is priced
  // by its own number. For 10 fights with 3 free and 2 bought attempts left, 5 have to be bought;
  // if buy_times is 4, they are purchases 5 to 9. When the attempts suffice, the loop doesn't run
  // and the price is 0.
  for (int64_t bought = 1; bought <= fights - left_free_times - left_buy_times; ++bought)
    price += getFreeNum(buy_times + bought);
  return price;
}

namespace SoulRoadService {
namespace {
const Http::Options kWhole{.essentials = {"soul_road"}};

void takeChanges(const Value& reply) { model<SoulRoadModel>().update(reply["soul_road"]); }

void takeLoot(const Value& reply) {
  AwardCommand::add(reply["award"]);
  // Covers raids, whose reply can list an award for each fight, besides a single award at the top.
  for (const Value& raid : reply["list"].items()) AwardCommand::add(raid["award"]);
  takeChanges(reply);
}

void send(const char* method, const Value& p, void (*take)(const Value& reply), Answer answer) {
  Http::send(method, p, take, std::move(answer), kWhole);
}
}  // namespace

void get(Answer answer) { Http::ask("soulroad.get", {}, takeChanges, std::move(answer), kWhole); }
void attack(int64_t checkpointId, Answer answer) {
  send("soulroad.attack", ofCheckpoint(checkpointId), takeLoot, std::move(answer));
}
void raids(const Value& param, Answer answer) { send("soulroad.raids", param, takeLoot, std::move(answer)); }
void buy(Answer answer) { send("soulroad.buy", {}, takeChanges, std::move(answer)); }

void drawAward(int64_t times, Answer answer) {
  // as_const picks the operator[] that reads, not the one that row["complete"] is assigned
  // through. The lambda captures nothing, because passingOn() takes a plain function pointer.
  const auto awardsOf = [](Value reply) { return std::as_const(reply)["award"]; };
  // takeChanges and not takeLoot: the award isn't credited here but handed to the caller.
  send("soulroad.drawAward", Value::record({{"times", times}}), takeChanges, passingOn(awardsOf, std::move(answer)));
}
}  // namespace SoulRoadService

}  // namespace challenge
