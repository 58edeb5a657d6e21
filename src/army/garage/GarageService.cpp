/*
 * Queues the changes of formations and sends them to the server one at a time. put and exchange
 * both go through lineup; the front of changes_ is the request under way, and it stays there until
 * its answer comes. take handles an accepted change and giveUp a failed one, and both call goOn,
 * which removes the front and sends the next, before tell passes the result on.
 */
#include "garage/GarageService.h"

#include "core/DRUPlaySound.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/LoginSteps.h"
#include "garage/GearGate.h"
#include "rules/SoundType.h"
#include "tank/GarageModel.h"

namespace garage {
using namespace tank;

FormationContext mainFormation() {
  return {.formation = [] { return model<GarageModel>().formation(); },
          .take = [](const Value& reply) { model<GarageModel>().updateFormation(reply); }};
}

void GarageService::getMainData(Answer answer) {
  const auto take = [](const Value& main) { passState(Value::record({{"main", main}})); };
  Http::ask("user.main", Value::record(), take, std::move(answer),
            {.essentials = {"tank"}, .isRepeated = false});  // a renewal (ui/Renewal.h) fetches all this anyway
}

void GarageService::put(const FormationContext& context, int position, int64_t uniqueId, Done done) {
  lineup({context, LineupType::PUT, positionKey(position), uniqueId, std::move(done)});
}

void GarageService::exchange(const FormationContext& context, int one, int other) {
  lineup({context, LineupType::EXCHANGE, positionKey(one), positionKey(other), [](bool) {}});
}

void GarageService::lineup(Change change) {
  changes_.push_back(std::move(change));
  // More than one means that a request is under way; goOn sends this change when its turn comes.
  if (changes_.size() == 1) sendFirst();
}

void GarageService::sendFirst() {
  const Change& change = changes_.front();
  const Value p = Value::record({{"type", change.context.type},
                                 {"lineup_type", change.lineupType},
                                 {"param1", change.param1},
                                 {"param2", change.param2},
                                 {"ftue", guideGate().bigStep()}});
  Http::send(
      "formation.lineup", p, {},
      {life(), [this](const Value& reply) { take(reply); }, [this](const Value&) { giveUp(); }, [this] { giveUp(); }},
      {.showLoading = false, .essentials = {"formation"}});
}

void GarageService::take(const Value& reply) {
  // Done first, so that isBusy speaks only of the remaining changes when the listeners of ANSWERED
  // ask. They also find the new formation, as it is taken before tell.
  const Change change = goOn();
  model<GarageModel>().updateTankListBySerData(reply["tank"]);
  change.context.take(reply);
  gearGate().takeLineup(reply);
  DRUPlaySound::playEffect(SoundType::FORMATION_CHANGE);
  // A tank put into another formation than the main one sends no such event, but an exchange does
  // in each formation.
  if (change.context.type == kMainFormation || change.lineupType == LineupType::EXCHANGE)
    EventUtil::dispatch(EventUtil::LINEUP_SUCCESS);
  tell(change, true);
}

void GarageService::giveUp() { tell(goOn(), false); }

void GarageService::tell(const Change& answered, bool isSaved) {
  EventUtil::dispatch(ANSWERED, isSaved);
  answered.done(isSaved);
}

GarageService::Change GarageService::goOn() {
  // Moved out before pop_front destroys the element, since the caller still needs its context and
  // its `done`.
  Change answered = std::move(changes_.front());
  changes_.pop_front();
  if (isBusy()) sendFirst();
  return answered;
}

}  // namespace garage
