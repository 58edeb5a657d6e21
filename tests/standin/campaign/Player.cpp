/*
 * Plays the game as a commander would, one visit after another, by sending requests to the server
 * and reading his record to decide on the next. A visit collects what waits, fights on in the
 * campaign, spends the remaining energy on raids, and then turns the gains into stronger tanks,
 * before the clock moves on to the next visit. Without care for the tanks, only the fights and
 * raids remain. Many requests are sent on the chance that they are granted, and a refusal is what
 * ends most loops. wins() keeps the score of each mode, with the result that the fight's deed
 * leaves in hasWon_.
 */
#include "Player.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "rules/AwardType.h"
#include "rules/Campaign.h"
#include "rules/Draw.h"
#include "rules/Passenger.h"
#include "rules/Shop.h"
#include "rules/Training.h"
#include "rules/modules/Occasions.h"
#include "standin/Tables.h"
#include "standin/battle/ComputerHeld.h"
#include "standin/battle/Reports.h"
#include "standin/campaign/Campaign.h"
#include "standin/equip/Gear.h"
#include "standin/expedition/Run.h"
#include "standin/tank/Tanks.h"

namespace {
// A fixed start for the clock, from which visit() counts all later times, so that a career can be
// repeated.
constexpr int64_t kFirstLogin = 1'700'000'000;
constexpr int kPatience = 2;      // defeats in one visit, after which the player repeats won checkpoints instead
constexpr int kManyCards = 2000;  // with more XP cards he breaks off trainings, so that other tanks get some
// Serves both as the request and as the key in `scores`, under which the campaign's defeats are
// looked up.
constexpr char kAttack[] = "checkpoint.attack";

Value with(const char* name, const Value& value) { return Value::record({{name, value}}); }

// Returns copies, so a caller may send requests that change the records while it goes through
// them. The sort is stable: pieces of equal worth keep the order of their ids in the record, and
// the choice stays the same from run to run.
std::vector<Value> bestFirst(const Value& pieces, auto worth) {
  std::vector<Value> sorted;
  for (const auto& [uniqueId, piece] : pieces.fields()) sorted.push_back(piece);
  std::ranges::stable_sort(sorted, std::greater(), worth);
  return sorted;
}

// Compares ids only, since a copy taken earlier may differ from the record in its level or other
// fields.
bool isAmong(const std::vector<Value>& tanks, const Value& tank) {
  return std::ranges::any_of(tanks, [&](const Value& other) { return other["unique_id"] == tank["unique_id"]; });
}

int64_t qualityOf(const Value& tankOrOffer) { return table("tank")[tankOrOffer["tank_id"].whole()]["quality"].whole(); }

// A tank's strength without its gear, for the gear passes to whichever tank takes its place.
int64_t barePowerOf(const Value& tank) {
  const double ratio = reformRatioOf(table("tank_reform")[tank["reform_stage"].whole()]);
  return fightPowerOf(attributesOf(basicsOf(tank::rowOf(tank), tank["level"].whole(), ratio), {}));
}
}  // namespace

// The clock is set before the commander enlists, so that his career starts at kFirstLogin. The
// seed goes into his lots, which decide his luck.
Player::Player(Care care, int64_t seed, Habit habit) : care_(care), habit_(habit) {
  game_.pull("clock " + std::to_string(kFirstLogin));
  me_ = &game_.enlist();
  (*me_)["lots"] = seed;
  call("guide.setNickName", Value::record({{"nickname", "Ordinary"}, {"headicon", "head_1"}}));
  call("guide.complete");
  // The listener holds `this`, so a Player must stay where it was built as long as its game runs.
  game_.onDeed(battle::kFought, [this](Commander&, const Deed& deed) { hasWon_ = deed.details["is_win"] == 1; });
}

int64_t Player::won() const { return campaign::checkpointsWon(*me_); }
// Reads the scene of the checkpoint that comes next. After the last one there is none, and
// advance() takes the resulting 0 as the campaign's end.
int64_t Player::scene() const { return table("checkpoint")[won() + 1]["scene_id"].whole(); }

// Leaves out empty positions, so an index here need not match a position: if position 1 is empty,
// the tank at position 2 comes first.
std::vector<Value> Player::formation() const {
  std::vector<Value> tanks;
  for (int position = 1; position <= kPositions; ++position)
    if (const Value tank = tank::tankAt(*me_, position); tank.exists()) tanks.push_back(tank);
  return tanks;
}

// An id of 0 marks an empty slot. Only gear on tanks of the formation counts.
std::vector<Value> Player::wornGear() const {
  std::vector<Value> pieces;
  for (const Value& tank : formation())
    for (const auto& [component, uniqueId] : tank["equip"].fields())
      if (uniqueId.whole()) pieces.push_back(commander()["equip"][uniqueId.whole()]);
  return pieces;
}

// Measures against a commander held by the computer at the player's own level. The look-up is
// dereferenced unchecked, so one must exist for every level that he reaches.
int64_t Player::usualPower() const { return tank::fightPower(*game_.lookUp(battle::computerHeldOfLevel(level(), 0))); }

// Whether the player's level has opened that function. He checks it himself, for many functions are closed only by the
// client.
bool Player::hasOpened(std::string_view function) const {
  for (const auto& [id, row] : table("gongneng_open").fields())
    if (row["note"].text() == function) return level() >= row["open_level"].whole();
  // A misspelt name stops the test here instead of passing for a function that is still closed.
  throw std::logic_error("there is no such function");
}

// Returns false both for a defeat and for a refusal, but only a fight that took place enters the
// score. `method` must be one that fights when it is granted, or hasWon_ would still tell of an
// earlier fight. `reply` is left untouched by a refusal.
bool Player::wins(const std::string& method, const Value& p, Value* reply) {
  const Value answer = call(method, p);
  if (isRefusal(answer)) return false;
  if (reply) *reply = answer;
  ++(hasWon_ ? scores[method].wins : scores[method].defeats);
  return hasWon_;
}

void Player::visit() {
  if (cares()) collect();
  advance();
  raid();
  if (cares()) {
    lookAfterTanks();
    if (hasOpened("Mines")) mine();
    if (hasOpened("Invasion")) repelInvader();
    // Holds on the last visit of each day: with 4 visits a day, when visits_ is 3, 7 and so on.
    if (visits_ % habit_.visitsADay == habit_.visitsADay - 1) {
      if (hasOpened("Arena")) fightInArena();
      if (hasOpened("Classic Battles")) fightClassicBattles();
      if (hasOpened("Expedition")) march();
    }
    // Comes after the fights, which may have fulfilled tasks and brought better gear.
    claimTasks();
    wearTheBest();
  }
  // Works out the time from the number of visits instead of adding a step each time, so rounding
  // cannot pile up. With 4 visits a day, the third one ends by setting the clock to three quarters
  // of a day after the first login.
  game_.pull("clock " + std::to_string(kFirstLogin + ++visits_ * kDay / habit_.visitsADay));
}

// --- The campaign

void Player::advance() {
  // `lost` is never set back by a win, so two defeats end the visit's fights even if there were
  // wins between them.
  for (int lost = 0, fought = 0; lost < kPatience && scene() && fought < habit_.fights; ++fought) {
    // Tending the tanks takes many requests, so it is done only at every fifth win, before each
    // fight of the first scene, and before each fight that follows a defeat in this visit.
    if (cares() && (lost > 0 || won() % 5 == 0 || scene() == 1)) lookAfterTanks();
    // Must come after lookAfterTanks(), whose lineUp() sorts the tanks again and would undo the
    // new order.
    if (cares() && lost > 0) shuffleTanks();
    // Both rows are taken before the fight. A win raises won(), yet the chests below need the
    // scene and chapter of the checkpoint just fought.
    const Value &checkpoint = table("checkpoint")[won() + 1], &stretch = table("scene")[scene()];
    // Without this check, a refusal for want of energy would count as a defeat below, for wins()
    // returns false for both.
    if (me_->energy() < checkpointEnergy(checkpoint)) return;
    if (!wins(kAttack, with("checkpoint_id", checkpoint["checkpoint_id"]))) {
      ++lost;
      // Zero means that he has not lost yet, so only the first defeat is noted.
      if (!firstDefeatAt) firstDefeatAt = won() + 1;
    } else if (isEliteCheckpoint(checkpoint)) {
      // Both chests are asked for after every elite win. The server refuses them until the scene
      // or chapter is complete.
      call("checkpoint.drawSceneAward", with("scene_id", stretch["scene_id"]));
      call("checkpoint.drawChapterAward", with("chapter_id", stretch["chapter_id"]));
    }
  }
}

void Player::raid() {
  // Steps back by one if the last checkpoint won is elite, since attempts there are limited by the
  // day. With 5 won and 5 elite, he raids 4.
  const int64_t raided = won() - isEliteCheckpoint(table("checkpoint")[won()]);
  // Goes on until the server refuses, as it does when the energy no longer suffices.
  while (tries("checkpoint.raids", Value::record({{"checkpoint_id", raided}, {"times", 5}}))) {
  }
}

// --- What waits for the player

void Player::collect() {
  call("mail.action", with("sub_act", "receiveAllMail"));
  call("Sign.sign");
  call("Sign.getExtra");
  // Both gifts are asked for by the number of the day.
  for (const char* gifts : {ModuleType::LOGIN_GIFT, ModuleType::OPEN_SERVER_GIFT_BAG})
    call("Activity.getaward", Value::record({{"activity_name", gifts}, {"id", day()}}));
  call("Activity.seven_day_end");
  if (hasOpened("Supply"))
    for (int64_t left = call("supply.show")["supply_num"].whole(); left > 0; --left) call("supply.supply");
}

void Player::claimTasks() {
  if (!hasOpened("Tasks")) return;
  // A reward may make further tasks claimable, so the lists are fetched again until a pass claims
  // nothing. exchange() clears the flag before each pass.
  for (bool hasClaimed = true; std::exchange(hasClaimed, false);) {
    const Value lists = call("DailyTask.index")["task"];
    // The server knows the lists by number, so their order here matters: the daily list is 1, the
    // one-time list 2 and the random list 3.
    for (int category = 1; const char* list : {"daily_task_list", "one_times_list", "rand_list"}) {
      for (const Value& task : lists[list].items())
        if (task["status"] == 1)
          hasClaimed |=
              tries("DailyTask.getReward", Value::record({{"category", category}, {"task_id", task["task_id"]}}));
      ++category;
    }
  }
}

// The player opens chests, uses up his cans of energy and sells his gold.
void Player::unpack() {
  // Goes through a copy, because using or selling an item changes the record.
  for (const Value items = commander()["items"]; const auto& [id, count] : items.fields()) {
    const Value& row = table("props")[id];
    // A limit of 0 stands for none. With 12 of an item and a limit of 10, ten go now and two are
    // left for the next call.
    const int64_t most =
        row["max_use_limit"].whole() ? std::min(count.whole(), row["max_use_limit"].whole()) : count.whole();
    if (most > 0)
      call(row["sell_limit"].flag() ? "props.sell" : "props.useprops",
           Value::record({{"props_id", row["id"]}, {"num", most}}));
  }
}

// Draws cards. Diamonds go into the player's two training slots before they pay for draws.
void Player::drawCards() {
  if (!hasOpened("Card Draw")) return;
  // Free draws are taken on both sides before anything is paid for.
  for (const char* side : {"recruit.battlefield", "recruit.reinforce"})
    while (tries(side, with("type", int(Draw::Free)))) {
    }
  while (tries("recruit.battlefield", with("type", int(Draw::Single)))) {
  }
  for (const int slot : {1, 2}) call("train.upgrade", with("position", Training::positionOf(slot)));
  // The ten draws are tried once on every call. Milestones are asked for after they succeed, and
  // otherwise only during the day's first visit.
  if (tries("recruit.reinforce", with("type", int(Draw::Ten))) || visits_ % habit_.visitsADay == 0)
    for (const auto& [id, milestone] : table("recruit_achievement").fields())
      call("recruit.getChievementAward", with("id", milestone["id"]));
}

// --- The other modes

// The player challenges the highest-ranked of the commanders who look weaker than he does, or else the lowest-ranked
// one.
void Player::fightInArena() {
  // Wraps the list as the replies of arena.attack do, so that the loop reads both in the same way.
  // A refused attack leaves the previous state in place.
  Value state = Value::record({{"list", call("arena.getList")}});  // each fight's reply replaces it
  for (int fights = 0; fights < 5; ++fights) {
    // Runs down the list and stops at the first rival who is weaker. If none is, `place` keeps the
    // rank of the last one read.
    int64_t place = 0;
    for (const Value& rival : std::as_const(state)["list"]["arena"].items()) {
      if (rival["kid"].whole() == me_->id()) continue;
      place = rival["rank"].whole();
      if (rival["fight_power"].whole() < tank::fightPower(*me_)) break;
    }
    wins("arena.attack", with("rank", place), &state);
  }
  call("arena.drawAward");
  constexpr int kBlueprints = 21, kCards = 19;
  exchange("arena.exchange", kBlueprints, kCards);
}

void Player::fightClassicBattles() {
  for (int fights = 0; fights < 10; ++fights) {
    // The list is fetched anew before each fight and must not be empty, for min() needs at least
    // one card.
    const Value cards = call("classicbattle.getlist")["list"];
    const Value easiest =
        std::ranges::min(cards.items(), {}, [](const Value& card) { return card["rec_power"].whole(); });
    if (wins("classicbattle.startfight", with("fuben_id", easiest["id"])))
      call("classicbattle.getrewards", Value::record({{"fuben_id", easiest["id"]}, {"times", 1}}));
  }
}

void Player::repelInvader() {
  wins("Invade.fight", with("fight_id", call("Invade.main")["fight_id"]));
  call("Invade.getAward");
}

// Goes on an expedition, as far as the player gets with the tanks of his formation and the whisky that he has.
void Player::march() {
  call("Expedition.reStart");
  call("expedition.getList");
  // Numbers the tanks from 1 without gaps, even where the main formation has an empty position.
  for (int position = 1; const Value& tank : formation())
    call("formation.lineup", Value::record({{"type", Expedition::kFormation},
                                            {"lineup_type", LineupType::PUT},
                                            {"param1", positionKey(position++)},
                                            {"param2", tank["unique_id"]}}));
  // Takes the two kinds in turn, so that scarce whisky is spread over both instead of going into
  // the first alone.
  for (int round = 0; round < 4; ++round)
    for (const int kind : {Expedition::Attack, Expedition::Blood}) call("expedition.setEncourage", with("type", kind));
  // The stops must be taken in order. A chest is opened and any other stop is fought, and the
  // first failure ends the march.
  for (int position = 1; const expedition::Stop& stop : expedition::chain()) {
    if (!(stop.chest ? tries("Expedition.getAwards", with("id", position))
                     : wins("Expedition.fight", with("defkid", position))))
      break;
    ++position;
  }
  constexpr int kBlueprints = 10, kCards = 5;
  exchange("expedition.exchange", kBlueprints, kCards);
}

// Buys blueprints, or XP cards while the player has more blueprints than he can study.
void Player::exchange(const char* method, int blueprints, int cards) {
  constexpr int kManyBlueprints = 1500;
  // Chooses again before every purchase: at a balance of 1499 he buys blueprints, at 1500 cards.
  // The first refusal ends the buying, even if he could afford the other ware.
  while (tries(method, with("id", me_->balance(AwardType::TECHNOLOGY_HAMMER) < kManyBlueprints ? blueprints : cards))) {
  }
}

void Player::mine() {
  call("mining.twowork");
  call("mining.harvest");
  const Value targets = call("mining.refresh")["plunderList"];
  // Takes the last two targets, beginning at the end, or fewer if the list is shorter.
  for (const Value& target : targets.items() | std::views::reverse | std::views::take(2))
    wins("mining.plunder", Value::record({{"plunderid", target["id"]}, {"type", target["type"]}}));
}

// --- The player's tanks

void Player::lookAfterTanks() {
  claimTasks();
  drawCards();
  unpack();
  if (hasOpened("Shop")) spendSteel();
  if (hasOpened("Training")) train();
  lineUp();
  wearTheBest();
  // Overwritten whenever a slot is still empty after the best gear is on, so in the end it holds
  // the last level at which gear was lacking.
  if (wornGear().size() < formation().size() * Gear::kSlots) lackedGearAt = level();
  if (hasOpened("Dismantle")) dismantle();
  // Each further round breaks off the trainings and hands cards to the tanks that are weakest by
  // then. The bound ends this even if the cards stay above the limit.
  for (int round = 0; round < kPositions && me_->balance(AwardType::EXP_CARD) > kManyCards; ++round) train();
  if (hasOpened("Passengers")) seatPassengers();
  while (strengthenTheCheapest()) {
  }
  research();
}

// The tanks that the player wants in his formation: of the best quality, and among equals those that have come
// furthest.
std::vector<Value> Player::favourites() const {
  // Tuples compare from the left, so a new tank of quality 4 goes before one of quality 3 however
  // far that has been refitted.
  std::vector<Value> tanks = bestFirst(commander()["tank"], [](const Value& tank) {
    return std::tuple(qualityOf(tank), tank["reform_stage"].whole(), barePowerOf(tank));
  });
  // Counts the positions that his level has opened. With fewer tanks than positions, all of them
  // are favourites.
  const size_t places = std::ranges::count_if(kPositionLevels, [&](int opening) { return level() >= opening; });
  tanks.resize(std::min(tanks.size(), places));
  return tanks;
}

// Steel buys tanks of a better quality than the worst of the player's favourites, tanks that his manual lacks, and the
// manual's stars. What is left of the blue steel buys XP cards.
void Player::spendSteel() {
  // Among offers of equal quality the dearer one comes first, so steel is not spent on the cheaper
  // one before it.
  const auto worth = [](const Value& offer) { return std::pair(qualityOf(offer), offer["number"].whole()); };
  for (const Value& offer : bestFirst(table("shop_tank"), worth)) {
    if (offer["number"].whole() > me_->balance(Shop::currencyOfTank(offer))) continue;
    // Asks for the favourites anew for each offer, because a tank just bought may have raised the
    // worst of them. He must own at least one tank, or back() would have nothing to return.
    const int64_t lead = qualityOf(offer) - qualityOf(favourites().back());
    if (lead > 0 || !std::ranges::count(commander()["handbook"].items(), offer["tank_id"]))
      call("shop.tankShop", with("id", offer["id"]));
  }
  for (const Value stars = commander()["achieve"]; const auto& [id, star] : stars.fields())
    call("User.achieve_up", with("achieve_id", Value(id).whole()));
  // Keeps 350 blue steel. At a price of 50, a balance of 620 leaves 270 to spend, which buys 5
  // cards. With less than 350 the number is not positive and nothing is bought.
  constexpr int kCards = 8, kSaved = 350;
  if (const int64_t cards =
          (me_->balance(AwardType::BLUE_IRON) - kSaved) / table("shop_props")[kCards]["number"].whole();
      cards > 0)
    call("shop.propsShop", Value::record({{"id", kCards}, {"num", cards}}));
}

void Player::dismantle() {
  // The two lists can differ: favourites go by quality first, the formation by bare power. A
  // promising tank that is still weak must survive, and so must the old one that fights in its
  // place.
  const std::vector<Value> wanted = favourites(), serving = formation();
  for (const Value tanks = commander()["tank"]; const auto& [uniqueId, tank] : tanks.fields())
    if (!isAmong(wanted, tank) && !isAmong(serving, tank)) call("tank.apart", with("id", uniqueId));
  for (const Value pieces = commander()["equip"]; const auto& [uniqueId, piece] : pieces.fields())
    if (!piece["tank_unique_id"].whole())
      call("equip.apart", with("id", equip::rowOf(piece)["type"].text() + "-" + uniqueId));
}

// The weakest of the player's favourites train in his two slots, where they get his XP cards. A refit, which sets a
// tank back to level 1, waits until the tank can train at once.
void Player::train() {
  const auto weakestFirst = [&] {
    std::vector<Value> tanks = favourites();
    std::ranges::stable_sort(tanks, {}, barePowerOf);
    return tanks;
  };
  // The reply to the refit is ignored, so a tank that is not due for one trains all the same. The
  // result tells only whether the training began.
  const auto start = [&](int slot, const Value& tank) {
    call("tank.reform", with("id", tank["unique_id"]));
    return tries(
        "train.start",
        Value::record({{"position", Training::positionOf(slot)}, {"unique_id", tank["unique_id"]}, {"type", 1}}));
  };
  // Both slots are cleared before either is filled, so that a tank released from slot 2 can be
  // chosen for slot 1.
  for (const int slot : {1, 2}) {
    const std::string position = Training::positionOf(slot);
    if (commander()["train"][position]["end_time"].whole() <= worldTime() ||
        me_->balance(AwardType::EXP_CARD) > kManyCards)
      call("train.draw", with("position", position));
  }
  for (const int slot : {1, 2}) {
    Value p = with("position", Training::positionOf(slot));
    // A running training is left alone. Otherwise the weakest tank that the server accepts gets
    // the slot. Tanks at the player's level are passed over, as is the one already training in the
    // other slot.
    if (commander()["train"][p["position"].text()]["status"] != Training::kTraining)
      for (const Value& tank : weakestFirst())
        if (tank["level"].whole() < level() && !tank["is_train"].flag() && start(slot, tank)) break;
    // Uses each kind of pack until it is refused and then goes on to the next.
    for (const char* pack : {"4", "3", "2"})
      for (p["exp_card"] = pack; tries("train.massRapid", p);) {
      }
  }
}

// Puts the strongest tanks into the formation, the sturdiest in front.
void Player::lineUp() {
  std::vector<Value> tanks = bestFirst(commander()["tank"], barePowerOf);
  // Takes as many tanks as there are favourites, which never exceeds the number he owns.
  tanks.resize(favourites().size());
  // Puts a chosen tank where none of the chosen stands yet, so those already in place are not
  // disturbed. The formation is read again at each step, and the inner loop ends once the tank is
  // in it.
  for (const Value& tank : tanks)
    for (int position = 1; position <= std::ssize(tanks) && !isAmong(formation(), tank); ++position)
      if (!isAmong(tanks, tank::tankAt(*me_, position))) move(LineupType::PUT, position, tank["unique_id"]);

  // Compares the HP in the tank's table row, so a tank's level or refit does not move it forward.
  const auto bloodAt = [&](int position) { return tank::rowOf(tank::tankAt(*me_, position))["blood"].whole(); };
  // Sorts by exchanges, one request each: HP of 300, 500, 400 become 500, 300, 400 and then 500,
  // 400, 300. Equal tanks stay where they are.
  for (int front = 1; front <= std::ssize(tanks); ++front)
    for (int back = front + 1; back <= std::ssize(tanks); ++back)
      if (bloodAt(back) > bloodAt(front)) move(LineupType::EXCHANGE, front, positionKey(back));
}

// After a defeat the player puts his tanks into another order, which chance decides.
void Player::shuffleTanks() {
  // Goes from the last position down and swaps each with one at or before it. At position 4, a
  // draw from 0 to 3 names positions 1 to 4, so a tank may also stay. The draws come from the
  // commander's lots, so the same seed shuffles in the same way.
  for (int position = kPositions; position > 1; --position)
    move(LineupType::EXCHANGE, position, positionKey(1 + int(me_->draw(position))));
}

// `other` depends on `way`: the tank's unique id for PUT, the key of the second position for
// EXCHANGE.
void Player::move(int way, int position, const Value& other) {
  call("formation.lineup",
       Value::record(
           {{"type", kMainFormation}, {"lineup_type", way}, {"param1", positionKey(position)}, {"param2", other}}));
}

void Player::wearTheBest() {
  const auto worth = [](const Value& piece) {
    return std::pair(equip::rowOf(piece)["initial"].whole(), piece["level"].whole());
  };
  std::map<int64_t, int> fitted;  // for each slot of a tank, how many tanks have got their gear
  for (const Value& piece : bestFirst(commander()["equip"], worth)) {
    const int64_t slot = equip::rowOf(piece)["type"].whole();
    // The best piece for a slot goes to position 1, the second best to position 2, and so on.
    // Pieces beyond the last tank find none and are passed over.
    const Value tank = tank::tankAt(*me_, ++fitted[slot]);
    if (tank.exists() && tank["equip"][Gear::componentOf(slot)] != piece["unique_id"])
      call("equip.equipment",
           Value::record({{"tank_unique_id", tank["unique_id"]}, {Gear::componentOf(slot), piece["unique_id"]}}));
  }
}

// Strengthens the piece of gear that costs least, if the silver for the next trainings remains.
bool Player::strengthenTheCheapest() {
  Value cheapest;
  // Starts as the budget and then falls to the lowest cost found. At level 20 with 10,000 silver
  // it is 2,000, so a piece must cost less than that. If the reserve of 400 per level is not
  // covered, no piece qualifies.
  int64_t least = me_->balance(AwardType::SILVER) - 400 * level();
  for (const auto& [uniqueId, piece] : commander()["equip"].fields()) {
    const int64_t next = piece["level"].whole() + 1;
    const int64_t cost = Gear::upgradeCostOf(equip::rowOf(piece), table("equip_upgrade")[next], equip::constant());
    // Only worn gear is strengthened, and to no more than twice the player's level.
    if (piece["tank_unique_id"].whole() && next <= 2 * level() && cost < least) cheapest = piece, least = cost;
  }
  return cheapest.exists() &&
         tries("equip.strengthen",
               Value::record({{"unique_id", cheapest["unique_id"]},
                              {"type", Gear::componentOf(equip::rowOf(cheapest)["type"].whole())}}));
}

void Player::research() {
  for (const auto& [id, row] : table("technology_type").fields())
    if (level() >= row["level"].whole() && !commander()["technology"][id].exists())
      call("technology.activation", with("id", row["id"]));
  // Each pass tries every technology once, which spreads the blueprints evenly instead of sinking
  // them into the first. It ends with a pass in which nothing could be raised.
  for (bool hasBooks = true; std::exchange(hasBooks, false);)
    for (const Value technologies = commander()["technology"]; const auto& [id, technology] : technologies.fields())
      hasBooks |= tries("technology.upgrade", with("id", technology["id"]));
}

// Recruits a passenger from each pool where that is free. The best of each kind take the seats, tank by tank; the
// others are used up to raise them.
void Player::seatPassengers() {
  const Value pools = call("passenger.getpassengerlist")["extract"];
  for (const Passenger::Pool& pool : Passenger::kPools)
    if (pools[pool.name]["status"] == Passenger::kYes) call("passenger.extract", with("type", pool.type));
  // Filled after the recruiting, so that new passengers compete for the seats at once.
  std::map<int64_t, std::vector<Value>> crews;  // by kind, the best first
  const auto rowOf = [](const Value& one) -> const Value& { return table("passenger")[one["pass_id"].whole()]; };
  const auto worth = [&](const Value& one) { return std::pair(rowOf(one)["quality"].whole(), one["level"].whole()); };
  for (const Value& one : bestFirst(commander()["passenger"], worth)) crews[rowOf(one)["type"].whole()].push_back(one);

  const std::vector<Value> tanks = formation();
  std::vector<Value> spare;
  // The best of a kind sits in the first tank, the second best in the next. Nurses get no seat and
  // serve as material, like all for whom no tank is left. Whoever already sits in the right tank
  // is not moved.
  for (const auto& [kind, crew] : crews)
    for (size_t seat = 0; seat < crew.size(); ++seat)
      if (kind == Passenger::kNurse || seat >= tanks.size())
        spare.push_back(crew[seat]["unique_id"]);
      else if (crew[seat]["tank_unique_id"] != tanks[seat]["unique_id"])
        call("passenger.joinformation", Value::record({{"passengid", crew[seat]["unique_id"]},
                                                       {"tankid", tanks[seat]["unique_id"]},
                                                       {"type", Passenger::kYes}}));
  // Offers each spare passenger to the best of one kind after another until one takes him. He is
  // used up by that, hence the break.
  for (const Value& material : spare)
    for (const auto& [kind, crew] : crews)
      if (kind != Passenger::kNurse &&
          tries("passenger.uplevel",
                Value::record({{"passengid", crew[0]["unique_id"]}, {"material", Value::list({material})}})))
        break;
}
