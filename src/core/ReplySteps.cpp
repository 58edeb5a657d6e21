#include "core/ReplySteps.h"

#include <map>

namespace {
std::map<ReplyStep, TakeReply>& steps() {
  static std::map<ReplyStep, TakeReply> steps;
  return steps;
}
}  // namespace

void onReply(ReplyStep step, TakeReply take) { steps()[step] = std::move(take); }

void passReply(const Value& reply, const std::string& method) {
  for (const auto& [step, take] : steps()) take(reply, method);
}
