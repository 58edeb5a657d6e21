#include "reddot/RedDotModel.h"

#include <utility>

#include "core/EventUtil.h"
#include "core/Http.h"
#include "reddot/RedDotCommand.h"

namespace reddot {

void RedDotModel::init(const Value& record) {
  const int64_t rank = count("arena_rank");
  const Value former = std::exchange(record_, record.isRecord() ? record : Value::record());
  for (const char* lasting : {"arena_rank", "legion"})
    if (!record[lasting].exists() && former[lasting].exists()) record_[lasting] = former[lasting];
  tellRank(rank);
  RedDotCommand::emitAll();
}

void RedDotModel::correct(std::string_view field, const Value& value) {
  const int64_t rank = count("arena_rank");
  record_[field] = value;
  tellRank(rank);
  RedDotCommand::emitAll();
}

void RedDotModel::tellRank(int64_t before) const {
  if (count("arena_rank") != before) EventUtil::dispatch(EventUtil::ARENA_RANK_UPDATE);
}

void RedDotService::get() {
  const auto take = [](const Value& reply) {
    model<RedDotModel>().init(reply["red_point"].exists() ? reply["red_point"] : reply);
  };
  Http::send("RedPoint.get", Value::record(), take, {}, {.showLoading = false});
}

}  // namespace reddot
