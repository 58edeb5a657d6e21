#include "task/SignModel.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "core/Config.h"

namespace task {

namespace {
void take(const Value& reply) {
  auto& sheet = model<SignModel>();
  sheet.days = std::clamp<int64_t>(reply["days"].whole(), 0, config("sign_award").size());
  sheet.count = std::clamp<int64_t>(reply["sign_num"].whole(), 0, sheet.days);
  sheet.isSignedToday = reply["is_signed"].flag();
  sheet.isExtraClaimed = reply["is_extra_claimed"].flag();
  award::AwardCommand::add(reply["award"]);
}

void send(const char* method, Answer answer) {
  Http::send(method, Value::record(), take, std::move(answer), {.essentials = {"days", "sign_num"}});
}
}  // namespace

const Value& SignModel::extra() { return config("sign_num_award")[1]; }

void SignService::get(Answer answer) { send("Sign.get", std::move(answer)); }
void SignService::sign(Answer answer) { send("Sign.sign", std::move(answer)); }
void SignService::getExtra(Answer answer) { send("Sign.getExtra", std::move(answer)); }

}  // namespace task
