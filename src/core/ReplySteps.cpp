#include "core/ReplySteps.h"

#include "core/Registry.h"

namespace {
Registry<ReplyStep, TakeReply> steps("reply step");
}  // namespace

void onReply(ReplyStep step, TakeReply take) { steps.add(step, std::move(take)); }

void passReply(const Value& reply, const std::string& method) {
  for (const auto& [step, take] : steps.all()) take(reply, method);
}
