#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "functions/FunctionOpen.h"
#include "player/UserInfoModel.h"
#include "rules/modules/Army.h"
#include "rules/modules/Clan.h"

namespace functions {
using namespace player;

namespace {
// A function that is shut until the commander has reached its level. A player who wants to open it before reads two
// texts: that it is shut, and at which level it opens.
struct Gate {
  const char* moduleType;
  TextId isShut;
  const char* between;
  TextId opensAt;
};
constexpr Gate kGates[] = {{ModuleType::ALLOY, 70039_text, "", 70041_text},
                           {ModuleType::LEGION, 70040_text, "", 70041_text},
                           {ModuleType::SOUL, 70043_text, " ", 70044_text},
                           {ModuleType::PASSENGER, 90207_text, "", 70044_text},
                           {ModuleType::RESOLVE, 80009_text, " ", 48036_text}};
constexpr TextId kTechnologyIsShut = 70036_text;  // this text also names the level at which technology opens

bool isReached(const char* moduleType) { return commander().level >= getOpenLevelByModule(moduleType); }

// Whether the player may open the function. One for which this client has no screens is never shut: whatever his level,
// the player then reads that the function is missing.
bool letsIn(const Gate& gate) {
  if (isReached(gate.moduleType) || !hasScreens(functionNamed(gate.moduleType))) return true;
  hint(text(gate.isShut) + gate.between + text(gate.opensAt, getOpenLevelByModule(gate.moduleType)));
  return false;
}
}  // namespace

void install() {
  for (const Gate& gate : kGates) MainCommand::onGate(gate.moduleType, [&gate] { return letsIn(gate); });
  MainCommand::onGate(ModuleType::TECHNOLOGY, [] {
    if (isReached(ModuleType::TECHNOLOGY)) return true;
    hint(text(kTechnologyIsShut));
    return false;
  });
}

}  // namespace functions
