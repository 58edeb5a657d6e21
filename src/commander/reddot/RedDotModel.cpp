/*
 * Holds the server's red dot record and spreads the news of each change, whether a whole record
 * arrives or a single field is corrected.
 */
#include "reddot/RedDotModel.h"

#include <utility>

#include "core/EventUtil.h"
#include "core/Http.h"
#include "reddot/RedDotCommand.h"

namespace reddot {

void RedDotModel::init(const Value& record) {
  const int64_t rank = count("arena_rank");
  const Value former = std::exchange(record_, record.isRecord() ? record : Value::record());
  // A new record may lack these two fields; then their former values are carried over instead of
  // reading as 0.
  for (const char* lasting : {"arena_rank", "legion"})
    if (!record[lasting].exists() && former[lasting].exists()) record_[lasting] = former[lasting];
  tellNews(rank);
}

void RedDotModel::correct(std::string_view field, const Value& value) {
  const int64_t rank = count("arena_rank");
  record_[field] = value;
  tellNews(rank);
}

// Callers must read the former rank before they touch the record. The marks are renewed before
// RECORD_CHANGED goes out.
void RedDotModel::tellNews(int64_t formerRank) const {
  if (count("arena_rank") != formerRank) EventUtil::dispatch(EventUtil::ARENA_RANK_UPDATE);
  RedDotCommand::emitAll();
  EventUtil::dispatch(RECORD_CHANGED);
}

void RedDotService::get() {
  const auto take = [](const Value& reply) {
    // The reply either wraps the record in red_point or is itself the record.
    model<RedDotModel>().init(reply["red_point"].exists() ? reply["red_point"] : reply);
  };
  Http::ask("RedPoint.get", Value::record(), take, {}, {.showLoading = false});
}

}  // namespace reddot
