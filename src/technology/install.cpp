/*
 * Connects the technology model to login, to the holdings and to the tanks' bonuses by registering
 * callbacks. Login fills the model, and the other two read it later, at the time they are called.
 */
#include "technology/install.h"

#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "tank/Bonuses.h"
#include "technology/TechnologyModel.h"

namespace technology {

namespace {
void takeLogin(const Value& reply) {
  Value list = Value::list();
  for (const auto& [id, record] : reply["main"]["technology"].fields()) list.add(record);
  model<TechnologyModel>().updateTechnologyList(list);
}

Value tellHoldings() {
  Value held = Value::record();
  for (const auto& [id, technology] : model<TechnologyModel>().technologyList())
    held[std::to_string(id)] =
        Value::record({{"id", id}, {"level", technology.level}, {"current_level_exp", technology.currentExp}});
  return held;
}
}  // namespace

void install() {
  onLogin(LoginStep::Technology, takeLogin);
  onHoldings("technology", tellHoldings);
  // The tank passed in is ignored, so the technology bonus is the same for every tank.
  tank::onBonus([](const tank::TankEntity&) { return model<TechnologyModel>().getTechEffertAttr(); });
}

}  // namespace technology
