/*
 * Keeps one callback for each step in a registry sorted by the enum's values, so the steps run in
 * the enum's order, whatever the order in which features are installed.
 */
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

bool isWholeState(const Value& main) { return main["constant"].exists(); }

void passState(const Value& reply) {
  // A partial reply goes to the garage alone: the other steps would take the absent fields for
  // empty ones and drop what they hold.
  for (const auto& entry : steps.all())
    if (entry.second.isState && (isWholeState(reply["main"]) || entry.first == LoginStep::Garage))
      attempt([&] { entry.second.take(reply); });
}
