#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "mobilize/LeMobilizeService.h"
#include "mobilize/MobilizeView.h"
#include "rules/modules/Clan.h"
#include "ui/BaseScene.h"

namespace mobilize {

namespace {
constexpr TextId kOpensAt = 70031_text;

void open(const Value&) {
  if (legion::clan().hisLegion.level < getMobiOpenLevel()) return hint(text(kOpensAt, getMobiOpenLevel()));
  // The answer is bound to the present view: if the player leaves it meanwhile, the screen doesn't open.
  const Life& visit = runningScene().controllerStack.currentView()->visit();
  LeMobilizeService::get({visit, [](const Value&) { showScreen<MobilizeView>(); }});
}
}  // namespace

void install() { MainCommand::onOpen(ModuleType::LE_MOB, open); }

}  // namespace mobilize
