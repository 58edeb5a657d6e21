#include "core/LoginSteps.h"

#include "core/Registry.h"
#include "engine/Attempt.h"

namespace {
using Take = std::function<void(const Value& reply)>;
struct Step {
  Take take;
  bool isState;
};
Registry<LoginStep, Step> steps("login step");
}  // namespace

void onState(LoginStep step, Take take) { steps.add(step, {std::move(take), true}); }
void onLogin(LoginStep step, Take take) { steps.add(step, {std::move(take), false}); }

void passLogin(const Value& reply) {
  for (const auto& entry : steps.all()) attempt([&] { entry.second.take(reply); });
}

void passState(const Value& reply) {
  // Some servers send only the tanks and the formation. Then only the garage's step takes its part.
  const Value& state = reply["main"];
  const bool isWhole = state["baseinfo"].exists() && state["resource"].exists();
  for (const auto& entry : steps.all())
    if (entry.second.isState && (isWhole || entry.first == LoginStep::Garage))
      attempt([&] { entry.second.take(reply); });
}
