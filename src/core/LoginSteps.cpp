#include "core/LoginSteps.h"

#include "core/Registry.h"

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
  for (const auto& [name, step] : steps.all()) step.take(reply);
}

void passState(const Value& reply) {
  // Some servers tell the tanks and the formation alone.
  const Value& state = reply["main"];
  const bool isWhole = state["baseinfo"].exists() && state["resource"].exists();
  for (const auto& [name, step] : steps.all())
    if (step.isState && (isWhole || name == LoginStep::Garage)) step.take(reply);
}
