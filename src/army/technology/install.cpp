/*
 * Connects the technologies to the rest of the game by registering callbacks; install() itself
 * reads no player data. The login reply fills TechnologyModel, and the holdings report, the tank
 * bonuses and the red dots read that model afresh each time they are asked, so none of them keeps
 * a copy that could go stale.
 */
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "engine/Layout.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Army.h"
#include "tank/Bonuses.h"
#include "technology/TechnologyModel.h"
#include "technology/TechnologyView.h"
#include "ui/BaseScene.h"
#include "ui/LargePictures.h"

namespace technology {
using namespace reddot;

namespace {
Value tellHoldings() {
  Value held = Value::record();
  for (const auto& [id, technology] : model<TechnologyModel>().technologyList())
    held[std::to_string(id)] =
        Value::record({{"id", id}, {"level", technology.level}, {"current_level_exp", technology.currentExp}});
  return held;
}

void addDotRules() {
  for (int number = 1; number <= kTemplates; ++number)
    RedDotCommand::onRule(RedDotType::TECH_TEMP(number),
                          [number] { return mark(model<TechnologyModel>().hasTemplateRedDot(number)); });
  // The dot of the whole module asks the model about each template instead of reading the marks of
  // the template dots, so it doesn't depend on the order in which the rules are evaluated.
  RedDotCommand::onRule(RedDotType::M_TECH, [] {
    for (int number = 1; number <= kTemplates; ++number)
      if (model<TechnologyModel>().hasTemplateRedDot(number)) return Mark::Dot;
    return Mark::None;
  });
}

void open(const Value&) {
  afterPictures(picturesOf("csd/view/technology/TechnologyView"), [] { showScreen<TechnologyView>(); });
}
}  // namespace

void install() {
  onState(LoginStep::Technology, [](const Value& reply) {
    // An empty or absent record leaves the model untouched instead of initialising it with
    // nothing.
    if (const Value& own = reply["main"]["technology"]; own.size()) model<TechnologyModel>().init(own);
  });
  onHoldings("technology", tellHoldings);
  tank::onBonus([](const tank::TankEntity&) { return model<TechnologyModel>().getTechEffertAttr(); });
  addDotRules();
  MainCommand::onOpen(ModuleType::TECHNOLOGY, open);
}

}  // namespace technology
