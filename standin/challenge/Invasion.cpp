// The invasion. Paratroopers land one after another, five a day. A defeat costs nothing; three victories open a chest.
#include "rules/AwardType.h"
#include "rules/Challenge.h"
#include "rules/modules/Front.h"
#include "standin/challenge/Mode.h"

namespace challenge {
using namespace battle;

namespace {
// Under this name, a commander's "today" keeps the invader who has landed (`fight_id`), those he has beaten
// (`win_list`), whether he has opened the chest (`is_receive`), the diamonds that it has paid him (`paid`), and when he
// may fight again (`cd_time`).
constexpr std::string_view kInvasion = "invasion";
constexpr int64_t kInvaders = 5, kPause = 10 * kMinute;

const Value& invaderOf(const Value& id) { return table("invade_checkpoint")[id.whole()]; }

// Builds the state that the client sees, with defaults for what today's record lacks, and the
// other functions judge by it. It is a snapshot: after a change it must be built again.
Value invadersOf(const Commander& commander) {
  const Value& today = commander["today"][kInvasion];
  return Value::record({{"fight_id", today["fight_id"].whole()},
                        {"left_times", kInvaders - int64_t(today["win_list"].size())},
                        {"win_list", today["win_list"].exists() ? today["win_list"] : Value::list()},
                        {"is_receive", today["is_receive"].whole()},
                        {"cd_time", today["cd_time"].whole()}});
}

bool isUnderAttack(const Value& state) {
  return state["left_times"].whole() > 0 && state["cd_time"].whole() <= worldTime();
}
// Still true after the chest was opened, unlike the next one, because later victories add to its
// worth.
bool hasEarnedChest(const Value& state) { return state["win_list"].size() >= Challenge::kWinsForInvasionChest; }
bool hasChest(const Value& state) { return hasEarnedChest(state) && !state["is_receive"].flag(); }

void landNext(Commander& commander) {
  const bool isOver = invadersOf(commander)["left_times"].whole() <= 0;
  // The draw doesn't leave out those beaten already, so an invader can land twice and stand twice
  // in the list. 0 means that nobody lands.
  const int64_t id = isOver ? 0 : commander.drawRow(rowsOfBand("invade_checkpoint", commander.level()))["id"].whole();
  commander["today"][kInvasion]["fight_id"] = id;
}

Value show(Game&, Commander& commander, const Value&) {
  // 0 is either a new day or a day on which all five are beaten; in the latter case landNext sets
  // 0 again.
  if (invadersOf(commander)["fight_id"].whole() == 0) landNext(commander);
  return invadersOf(commander);
}

Value repel(Game& game, Commander& commander, const Value& p) {
  const Value state = invadersOf(commander);
  const Value& row = invaderOf(state["fight_id"]);
  // The id sent must be that of the invader who has landed; the last test guards the pause and the
  // day's limit.
  if (!row.exists() || p["fight_id"].whole() != row["id"].whole() || !isUnderAttack(state))
    return refuseAsOutOfReach(game);
  Fight fight{
      .type = FightType::INVASION, .left = sideOf(game, commander), .right = squadOf(game, "invade_monster", row)};
  if (!fight.left.isAlive()) return refuseAsUnarmed(game);
  fight.right.nickname = game.say(row["checkpoint_name"].text(), row["checkpoint_name_cn"].text());
  fight.ext["bg_id"] = row["bgimg_id"];

  const Result result = engage(commander, fight);
  // A defeat writes nothing here, so the same invader stays and there is no pause.
  if (result.isWon()) {
    // Added before landNext, which counts this list: after the fifth victory it must find none
    // left.
    commander["today"][kInvasion]["win_list"].add(row["id"]);
    commander["today"][kInvasion]["cd_time"] = worldTime() + kPause;
    landNext(commander);
    commander.did(kRepelledInvader);
  }
  Value reply = invadersOf(commander);
  reply["win"] = int(result.isWon());
  reply["fight_result"] = result.record;
  if (result.isWon())
    reply["award"] = commander.receive(Value::list({awardOf(AwardType::DIAMOND, 0, row["diamond"].whole()),
                                                    awardOf(AwardType::SILVER, 0, row["silver"].whole())}));
  return reply;
}

// Takes out of the chest half of the diamonds of all invaders beaten today, less what it has paid already.
Value emptyChest(Commander& commander) {
  // Works on the running total. Beaten invaders worth 10, 20 and 30 make a share of 30; a fourth
  // worth 20 raises it to 40, of which 10 is still due.
  int64_t diamonds = 0;
  for (const Value& id : invadersOf(commander)["win_list"].items()) diamonds += invaderOf(id)["diamond"].whole();
  // Halved once as a sum, so odd amounts lose at most one diamond in a day.
  const int64_t share = diamonds / 2;
  // In older worlds `paid` is missing, and an opened chest has paid all that it held.
  const int64_t paidBefore = invadersOf(commander)["is_receive"].flag() ? share : 0;
  // The fallback rests on `is_receive` as it was, so it must be read before the next line sets it.
  const int64_t paid = commander["today"][kInvasion]["paid"].whole(paidBefore);
  commander["today"][kInvasion]["is_receive"] = 1;
  commander["today"][kInvasion]["paid"] = share;
  return awardOf(AwardType::DIAMOND, 0, share - paid);
}

Value openChest(Game& game, Commander& commander, const Value&) {
  const Value state = invadersOf(commander);
  // The client can open the chest once a day; what later victories add is paid through the record
  // `unclaimed`.
  if (state["is_receive"].flag()) return game.refuse(Refusal::kClaimed);
  if (!hasChest(state)) return game.refuse("Beat three invaders to open this chest.", "击退三波入侵者后可开启。");
  return Value::record({{"award", commander.receive(Value::list({emptyChest(commander)}))}});
}
}  // namespace

void addInvasion(Game& game) {
  const auto mark = [](Commander& commander, const events::Run&) {
    const Value state = invadersOf(commander);
    return events::redIf(isUnderAttack(state) || hasChest(state));
  };
  const auto attempts = [](const Commander& commander) { return invadersOf(commander)["left_times"].whole(); };
  addMode(game, ModuleType::INVADE, {.mark = mark, .attempts = attempts},
          {{"Invade.main", show}, {"Invade.fight", repel}, {"Invade.getAward", openChest}});
  // Asks hasEarnedChest, not hasChest, so that it also pays for victories after the chest was
  // opened. Building this record changes the commander: emptyChest notes the diamonds as paid, and
  // a second call adds nothing until he wins again.
  game.onRecord("unclaimed", [](Commander& commander, Value& awards) {
    if (!hasEarnedChest(invadersOf(commander))) return;
    if (const Value left = emptyChest(commander); left["num"].whole() > 0) awards.add(left);
  });
  game.onLever("invader ID SECONDS", "this row of invade_checkpoint can be attacked in so many seconds",
               [](Commander& commander, const Game::Words& words) {
                 // The list of victories stays as it is, so after five of them the invader set
                 // here can't be fought.
                 commander["today"][kInvasion]["fight_id"] = Value(words[0]).whole();
                 commander["today"][kInvasion]["cd_time"] = worldTime() + Value(words[1]).whole();
                 return invaderOf(words[0]).exists();
               });
}

}  // namespace challenge
