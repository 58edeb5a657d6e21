/*
 * Sends the sign-in's three requests and overwrites the shared `SignModel` from their replies. All
 * of them end in `take`, so a reply is read the same way whichever request brought it.
 */
#include "task/SignModel.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "core/Config.h"

namespace task {

namespace {
void take(const Value& reply) {
  auto& sheet = model<SignModel>();
  // `days` must be set first, as it bounds `count`. With a table of 31 rows, 40 days become 31,
  // and a count of 35 then becomes 31 too.
  sheet.days = std::clamp<int64_t>(reply["days"].whole(), 0, config("sign_award").size());
  sheet.count = std::clamp<int64_t>(reply["sign_num"].whole(), 0, sheet.days);
  sheet.isSignedToday = reply["is_signed"].flag();
  sheet.isExtraClaimed = reply["is_extra_claimed"].flag();
  award::AwardCommand::add(reply["award"]);
}

const Http::Options kWholeSheet{.essentials = {"days", "sign_num"}};
}  // namespace

const Value& SignModel::extra() { return config("sign_num_award")[1]; }

void SignService::get(Answer answer) { Http::ask("Sign.get", Value::record(), take, std::move(answer), kWholeSheet); }
void SignService::sign(Answer answer) {
  Http::send("Sign.sign", Value::record(), take, std::move(answer), kWholeSheet);
}
void SignService::getExtra(Answer answer) {
  Http::send("Sign.getExtra", Value::record(), take, std::move(answer), kWholeSheet);
}

}  // namespace task
