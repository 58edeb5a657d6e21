/*
 * Keeps the race as the server last sent it and replaces it whole with each new state. Beside it
 * stand the support counts, which are raised locally between updates, and the ids of claimed and
 * missed battles, which make sure that a battle is offered once. Requests that change the race
 * feed their reply through take() into update(); history, logs and fights go straight to the
 * caller.
 */
#include "race/GreatestRaceModel.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "battle/playBattle.h"

namespace race {
using namespace Race;

void GreatestRaceModel::update(const Value& race) {
  // Must be read before race_ is replaced. If match 7 was awaited, the new state holds match 8 and
  // 7 was never claimed, then 7 is remembered as missed.
  const Value awaited = getCurrentStatus() == STATUS_MATCH && !isBetweenBattles() ? getCombatParam() : Value();
  race_ = race;
  if (awaited.exists() && awaited != getCombatParam() && awaited != claimedCombat_) missedCombat_ = awaited;
  isSupported_ = match("is_supported").flag();
  for (int side : {0, 1}) supporters_[side] = int32_t(getVsDataByUserIndex(side)["support"].whole());
}

int64_t GreatestRaceModel::getEndTime() const {
  // The bounds keep a wild end_time from overflowing the subtraction.
  return std::clamp<int64_t>(state("end_time").whole(), 0, int64_t(1) << 40) - serverTime();
}

// Counts the player's support at once; the next update() overwrites it with the server's figures.
// `index` must be 0 or 1.
void GreatestRaceModel::addSupportByIndex(int index) {
  isSupported_ = true;
  ++supporters_[index];
}

bool GreatestRaceModel::isBetweenBattles() const {
  return getCurrentAction() == ACTION_GROUP || getCurrentAction() == ACTION_WAIT;
}

bool GreatestRaceModel::isCalculateBattle() const { return !isBetweenBattles() && getEndTime() <= kComputingTime; }

// Stores the present id and compares the one stored before. With 7 stored and match 8 running, the
// first call finds 7 != 8 and is true, the second finds 8 == 8 and is false.
bool GreatestRaceModel::claimCombat() { return std::exchange(claimedCombat_, getCombatParam()) != getCombatParam(); }

namespace GreatestRaceService {

namespace {
void take(const Value& reply) { model<GreatestRaceModel>().update(reply["race"]); }

void sendLineup(const char* method, const Answer& answer) {
  Http::send(method, Value::record(), take, answer, {.essentials = {"race"}});
}
}  // namespace

void get(Answer answer, bool showLoading) {
  Http::ask("greatestRace.get", Value::record(), take, answer, {.showLoading = showLoading, .essentials = {"race"}});
}
void sign(Answer answer) { sendLineup("greatestRace.sign", answer); }
void sync(Answer answer) { sendLineup("greatestRace.sync", answer); }

void support(int index, Answer answer) {
  Http::send(
      "greatestRace.support", Value::record({{"index", index}}),
      [index](const Value&) { model<GreatestRaceModel>().addSupportByIndex(index); }, answer);
}

void getHistory(int64_t month, const Value& dir, Answer answer) {
  Http::ask("greatestRace.getHistory", Value::record({{"month", month}, {"dir", dir}}), {}, answer);
}

void getLog(int64_t kid, const Value& month, Answer answer) {
  Http::ask("greatestRace.getLog", Value::record({{"kid", kid}, {"month", month}}), {}, answer);
}

void getCombat(const Value& id, Answer answer) {
  Http::ask("greatestRace.getCombat", Value::record({{"id", id}}), {}, answer, battle::kFightToWatch);
}

void buy(const Value& id, Answer answer) {
  Http::send(
      "greatestRace.buy", Value::record({{"id", id}}),
      [](const Value& reply) { award::AwardCommand::add(reply["award"]); }, answer);
}

}  // namespace GreatestRaceService

}  // namespace race
