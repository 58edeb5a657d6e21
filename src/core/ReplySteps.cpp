/*
 * Holds the steps that features register and runs each of them on one copy of a reply.
 */
#include "core/ReplySteps.h"

#include "core/Registry.h"
#include "engine/Attempt.h"

namespace {
Registry<ReplyStep, TakeReply> replySteps("reply step");
}  // namespace

void onReply(ReplyStep step, TakeReply take) { replySteps.add(step, std::move(take)); }

bool passReply(const Value& reply, const std::string& method) {
  Value told = reply;
  // It walks the original while it removes from the copy, so the loop isn't disturbed.
  for (const auto& [name, field] : reply.fields())
    if (field == false) told.remove(name);
  bool isTaken = true;
  // `&=` evaluates its right side even after a failure, so the later steps still run.
  for (const auto& entry : replySteps.all()) isTaken &= attempt([&] { entry.second(told, method); });
  return isTaken;
}
