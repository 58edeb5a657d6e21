/*
 * Sends the requests for souls, which name them by unique id. Only taking apart has a step of its
 * own for the reply; the others pass an empty one, as install.cpp hands the `soul` of a reply to
 * the model.
 */
#include "soul/SoulService.h"

#include "award/AwardCommand.h"

namespace soul {
using namespace award;

void SoulService::load(int64_t uniqueId, int64_t tankUid, const std::string& slot, const Answer& answer) {
  Http::send("soul.load", Value::record({{"unique_id", uniqueId}, {"tank_unique_id", tankUid}, {"pos", slot}}), {},
             answer);
}

void SoulService::unload(int64_t uniqueId, const Answer& answer) {
  Http::send("soul.unload", Value::record({{"unique_id", uniqueId}}), {}, answer);
}

void SoulService::upgrade(int64_t uniqueId, const Answer& answer) {
  Http::send("soul.upgrade", Value::record({{"unique_id", uniqueId}}), {}, answer);
}

void SoulService::apart(const std::vector<int64_t>& uniqueIds, const Answer& answer) {
  Value ids = Value::list();
  for (const int64_t id : uniqueIds) ids.add(id);
  // The award is credited first, then shown.
  const auto take = [](const Value& reply) {
    AwardCommand::add(reply["award"]);
    AwardCommand::show(reply["award"]);
  };
  Http::send("soul.apart", Value::record({{"unique_ids", ids}}), take, answer);
}

}  // namespace soul
