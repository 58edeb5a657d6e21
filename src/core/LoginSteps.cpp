#include "core/LoginSteps.h"

#include <map>

namespace {
std::map<LoginStep, std::function<void(const Value&)>>& steps() {
  static std::map<LoginStep, std::function<void(const Value&)>> steps;
  return steps;
}
}  // namespace

void onLogin(LoginStep step, std::function<void(const Value&)> take) { steps()[step] = std::move(take); }

void passLogin(const Value& reply) {
  for (const auto& [step, take] : steps()) take(reply);
}
