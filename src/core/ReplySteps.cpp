#include "core/ReplySteps.h"

#include "core/Registry.h"
#include "engine/Attempt.h"

namespace {
Registry<ReplyStep, TakeReply> replySteps("reply step");
}  // namespace

void onReply(ReplyStep step, TakeReply take) { replySteps.add(step, std::move(take)); }

void passReply(const Value& reply, const std::string& method) {
  for (const auto& [step, take] : replySteps.all()) attempt([&] { take(reply, method); });
}
