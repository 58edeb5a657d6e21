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
  // He arrives only from where he set out, and so only once.
  const Life& visit = runningScene().controllerStack.currentView()->visit();
  LeMobilizeService::get({visit, [](const Value&) { showScreen<MobilizeView>(); }});
}
}  // namespace

void install() { MainCommand::onOpen(ModuleType::LE_MOB, open); }

}  // namespace mobilize
