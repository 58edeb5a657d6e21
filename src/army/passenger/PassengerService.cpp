/*
 * Sends the passenger requests and hands each reply to the model, which takes the recruiting pools
 * too when the list is asked for or a passenger is drawn.
 */
#include "passenger/PassengerService.h"

#include "award/AwardCommand.h"
#include "award/LostAwards.h"
#include "passenger/PassengerModel.h"

namespace passenger {
namespace {
const Http::Options kWhole{.essentials = {"passenger"}};

void send(const char* method, const Value& p, void (PassengerModel::*take)(const Value&), const Answer& answer) {
  const auto modelPart = [take](const Value& reply) {
    // The awards go first: crediting a passenger marks the model's list as outdated, and the list
    // in the same reply then makes it current again. In the other order the fresh list would count
    // as outdated.
    award::AwardCommand::add(reply["award"]);
    (model<PassengerModel>().*take)(reply);
  };
  Http::send(method, p, modelPart, answer, kWhole);
}
}  // namespace

void PassengerService::getPassengerlist(const Answer& answer) {
  Http::ask(
      "passenger.getpassengerlist", {}, [](const Value& reply) { model<PassengerModel>().extract(reply); }, answer,
      kWhole);
}

void PassengerService::extract(int pool, const Answer& answer) {
  send("passenger.extract", Value::record({{"type", pool}}), &PassengerModel::extract, award::shownIfLost(answer));
}

// The reply goes to updateData and not to extract, so the pools stay as they are.
void PassengerService::joinformation(bool mounts, int64_t tankUid, int64_t uniqueId, const Answer& answer) {
  const int type = mounts ? Passenger::kYes : Passenger::kNo;
  send("passenger.joinformation", Value::record({{"type", type}, {"tankid", tankUid}, {"passengid", uniqueId}}),
       &PassengerModel::updateData, answer);
}

void PassengerService::uplevel(int64_t uniqueId, const std::vector<int64_t>& material, const Answer& answer) {
  Value ids = Value::list();
  for (const int64_t id : material) ids.add(id);
  send("passenger.uplevel", Value::record({{"passengid", uniqueId}, {"material", ids}}), &PassengerModel::updateData,
       answer);
}

}  // namespace passenger
