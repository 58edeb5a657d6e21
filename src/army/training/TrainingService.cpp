/*
 * Sends the requests of the training grounds and stores their replies before the caller's answer
 * runs. Requests about one slot go through sendFor(), which stores the tanks, then the slot, then
 * whatever the particular request adds, such as gains. Fetching the grounds replaces all slots
 * instead and sets each tank's training state from them. A refit concerns no slot and stores only
 * tanks.
 */
#include "training/TrainingService.h"

#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "tank/GarageModel.h"
#include "training/TrainingModel.h"

namespace training {
using namespace reddot;
using namespace tank;

namespace {
void takeTanks(const Value& reply) {
  for (const Value& eaten : reply["eated_tank"].items()) model<GarageModel>().removeTank(eaten);
  for (const auto& [uniqueId, record] : reply["tank"].fields()) model<GarageModel>().updateTank(record);
}

void takeGains(const Value& reply) {
  // The gains must be in the model before the signal and the event go out, because whoever reacts
  // to these may read them. The training screen redraws itself on GARAGE_UPDATE.
  model<TrainingModel>().takeGains(reply);
  RedDotCommand::emitSignal(RedDotType::M_TRAIN);
  EventUtil::dispatch(EventUtil::GARAGE_UPDATE);
}

// Takes the list of slots, and with it which tanks are in training. Only the slots decide that: otherwise, after a lost
// reply, a tank could neither be sent to train nor be fetched.
void takeGrounds(const Value& reply) {
  auto& grounds = model<TrainingModel>();
  grounds.getTrainList(reply);
  for (const auto& [uniqueId, tank] : model<GarageModel>().tanks().all()) {
    const auto area = std::ranges::find(grounds.trainList, tank->unique_id(), &TrainAreaEntity::tank_unique_id);
    // A tank that no slot names is marked as idle and loses its position, even if the garage had
    // it in training before.
    const bool trains = area != grounds.trainList.end();
    tank->is_train = trains;
    tank->train_pos = trains ? Training::positionOf(area->train_index) : "";
  }
}

// Sends a request about a slot. Every reply to one may bring that slot and changed tanks; `takeRest` is called after
// they are stored.
void sendFor(int slot, const char* method, Value p, Answer answer, void (*takeRest)(const Value&) = nullptr) {
  p["position"] = Training::positionOf(slot);
  // The slot is captured by value because the reply comes after sendFor() has returned. `takeRest`
  // is a plain function pointer, so the lambdas passed for it can't capture anything.
  const auto take = [slot, takeRest](const Value& reply) {
    takeTanks(reply);
    model<TrainingModel>().updateOneAreaInfo(reply, slot);
    if (takeRest) takeRest(reply);
  };
  Http::send(method, p, take, std::move(answer));
}
}  // namespace

void TrainingService::getTrainInfo(Answer answer) {
  // Both named fields are read by getTrainList(), which replaces the slots and the fees as a
  // whole.
  Http::ask("train.get", Value::record(), takeGrounds, std::move(answer), {.essentials = {"train", "fee"}});
}

void TrainingService::unLockTrain(int slot, Answer answer) { sendFor(slot, "train.unlock", {}, std::move(answer)); }
void TrainingService::updateTrain(int slot, Answer answer) { sendFor(slot, "train.upgrade", {}, std::move(answer)); }

void TrainingService::startTrain(int slot, int64_t tankUid, int type, Answer answer) {
  const Value p = Value::record({{"unique_id", tankUid}, {"type", type}, {"ftue", guideGate().bigStep()}});
  sendFor(slot, "train.start", p, std::move(answer));
}

void TrainingService::stopTrainOrReceive(int slot, Answer answer) {
  sendFor(slot, "train.draw", {}, std::move(answer), takeGains);
}

void TrainingService::rapidTrain(int slot, Answer answer) {
  const auto take = [](const Value& reply) {
    // The price goes up only once a reply has arrived, and before takeGains(), whose event makes
    // the screen draw the price again.
    model<TrainingModel>().updateRapidCost();
    takeGains(reply);
  };
  sendFor(slot, "train.rapid", Value::record({{"ftue", guideGate().bigStep()}}), std::move(answer), take);
}

void TrainingService::massRapid(int slot, const std::string& cardOptions, Answer answer, const std::string& tanks) {
  const Value p = Value::record({{"exp_card", cardOptions}, {"tank", tanks}});
  const auto take = [](const Value& reply) {
    // Stored before takeGains() dispatches its event, so that listeners find the whole reply in
    // the model.
    model<TrainingModel>().massRapidIfo(reply);
    takeGains(reply);
  };
  sendFor(slot, "train.massRapid", p, std::move(answer), take);
}

void TrainingService::reform(int64_t tankUid, Answer answer) {
  // Unlike the requests that bring gains, this one dispatches no event of its own; the caller's
  // answer has to redraw what it shows.
  Http::send("tank.reform", Value::record({{"id", tankUid}}), takeTanks, std::move(answer));
}

}  // namespace training
