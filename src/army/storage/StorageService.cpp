/*
 * Sends the requests for items and books their results in StorageModel. A sale takes away the
 * number asked for, while a use goes by the reply.
 */
#include "storage/StorageService.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "award/LostAwards.h"
#include "storage/StorageModel.h"

namespace storage {
using namespace award;

void StorageService::getPropList(const Answer& answer) {
  Http::ask("props.getPropsList", Value::record(),
            [](const Value& reply) { model<StorageModel>().init(reply["list"]); }, answer, {.essentials = {"list"}});
}

void StorageService::sell(const Value& id, int64_t num, const Answer& answer) {
  Http::send(
      "props.sell", Value::record({{"props_id", id.text()}, {"num", num}}),
      [id, num](const Value&) { model<StorageModel>().add(id, -num); }, answer);
}

void StorageService::use(const Value& id, int64_t num, const Answer& answer, Gains gains) {
  const auto take = [id, gains](const Value& reply) {
    // What was used comes from the reply's `change`, not from `num`. A change of 3 takes away 3,
    // while a negative one counts as 0, so that this step can't add items.
    model<StorageModel>().add(id, -std::max<int64_t>(0, reply["change"].whole()));
    AwardCommand::add(reply["award"]);
    if (gains == Gains::Shown) AwardCommand::show(reply["award"]);
  };
  Http::send("props.useprops", Value::record({{"props_id", id.text()}, {"num", num}}), take,
             award::shownIfLost(answer));
}

}  // namespace storage
