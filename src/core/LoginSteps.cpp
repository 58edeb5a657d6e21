#include "core/LoginSteps.h"

#include "core/Registry.h"

namespace {
Registry<LoginStep, std::function<void(const Value&)>> steps("login step");
}  // namespace

void onLogin(LoginStep step, std::function<void(const Value&)> take) { steps.add(step, std::move(take)); }

void passLogin(const Value& reply) {
  for (const auto& [step, take] : steps.all()) take(reply);
}
