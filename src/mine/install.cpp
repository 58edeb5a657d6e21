/*
 * Connects the mine with the red dots and with MainCommand. Both module types first ask the
 * server, and their screens open only with its answer.
 */
#include "mine/install.h"

#include "core/GuideGate.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "mine/MineService.h"
#include "mine/MineView.h"
#include "mine/PlunderLogDialog.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"

namespace mine {
using namespace reddot;

namespace {
constexpr TextId kLogIsEmpty = 70038_text;

void showMine(const Value&) {
  showScreen<MineView>();
  // Comes after showScreen, so that the guide goes on with the mine already open.
  guideGate().next();
}

void showLog(const Value&) {
  // The request is answered even if there are no entries; a hint then replaces an empty dialog.
  if (mines().logData.empty()) return hint(text(kLogIsEmpty));
  showDialog<PlunderLogDialog>();
}
}  // namespace

void install() {
  RedDotCommand::onRule(RedDotType::M_MINE, [] { return mark(hasDot(kMineDot) || hasDot(kRareMineDot)); });
  MainCommand::onOpen(ModuleType::MINE_MAIN_VIEW, [](const Value&) { MineService::getMineInfo({login().life, showMine}); });
  MainCommand::onOpen(ModuleType::PLUNDER_LOG, [](const Value&) { MineService::getPlunderLog({login().life, showLog}); });
}

}  // namespace mine
