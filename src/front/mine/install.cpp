// Mines and plunder: the commander's silver mine, raids on those of others, and the rare mines that all compete for.
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "engine/Layout.h"
#include "mine/MineService.h"
#include "mine/MineView.h"
#include "mine/PlunderLogDialog.h"
#include "mine/PlunderView.h"
#include "mine/RareMineView.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Front.h"
#include "ui/LargePictures.h"

namespace mine {
using namespace reddot;

namespace {
constexpr TextId kLogIsEmpty = 70038_text;

// The effect is loaded alongside, with an empty callback, so the screen doesn't wait for it. It
// does wait for its pictures and then for the mine. The request is tied to the login's life, as
// there is no screen yet that could own it.
void openMine(const Value&) {
  Effect::load(kOreHeap, login().life, [] {});
  afterPictures(picturesOf("csd/view/mine/MineView"), [] {
    MineService::getMineInfo({login().life, [](const Value&) { showScreen<MineView>(); }});
  });
}

// Opens a screen that is usually reached from the player's own mine, which therefore must be fetched before.
template <class Screen>
void openBeyond(const char* layout, std::function<void(Answer answer)> getList) {
  const auto show = [](const Value&) { showScreen<Screen>(); };
  // One step starts the next: pictures, the player's mine, the list, then the screen. If a request
  // fails, no screen opens.
  afterPictures(picturesOf(layout), [=] {
    MineService::getMineInfo({login().life, [=](const Value&) { getList({login().life, show}); }});
  });
}

// Runs as the answer to getPlunderLog, and reads the log from the model instead of the reply.
void showLog(const Value&) {
  if (mines().logData.empty()) return hint(text(kLogIsEmpty));
  showDialog<PlunderLogDialog>();
}
}  // namespace

void install() {
  onHoldings("upgrades of the mine", [] {
    // Before the mine is fetched its levels mean nothing, so a marker is returned instead of a
    // count.
    if (!mines().isFetched) return Value(kNotFetched);
    // Levels start at 1, so a productLevel of 3 counts as 2 upgrades.
    return Value::record({{"output", mines().mineEntity.productLevel - 1}, {"plunder", mines().plunderLevel - 1}});
  });
  RedDotCommand::onRule(RedDotType::M_MINE, [] { return mark(isLit(kMineDot) || isLit(kRareMineDot)); });
  MainCommand::onOpen(ModuleType::MINE_MAIN_VIEW, openMine);
  MainCommand::onOpen(ModuleType::MINE_PLUNDER_VIEW, [](const Value&) {
    openBeyond<PlunderView>("csd/view/mine/PlunderView", MineService::getPlunderList);
  });
  MainCommand::onOpen(ModuleType::MINE_RARE_MINE_VIEW, [](const Value&) {
    openBeyond<RareMineView>("csd/view/mine/RareMineView",
                             [](Answer answer) { MineService::getRareMineList({}, std::move(answer)); });
  });
  MainCommand::onOpen(ModuleType::PLUNDER_LOG, [](const Value&) {
    MineService::getPlunderLog({login().life, showLog});
  });
}

}  // namespace mine
