#include "core/ReplySteps.h"

#include "core/Registry.h"
#include "engine/Attempt.h"

namespace {
Registry<ReplyStep, TakeReply> replySteps("reply step");
}  // namespace

void onReply(ReplyStep step, TakeReply take) { replySteps.add(step, std::move(take)); }

bool passReply(const Value& reply, const std::string& method) {
  bool isTaken = true;
  for (const auto& entry : replySteps.all()) isTaken &= attempt([&] { entry.second(reply, method); });
  return isTaken;
}
