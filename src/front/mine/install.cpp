// Mines and plunder: the commander's silver mine, raids on those of others, and the rare mines that all compete for.
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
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

void openMine(const Value&) {
  Effect::load(kOreHeap, login().life, [] {});
  afterPictures({"Resources/mine/diggings_bji.jpg", "Resources/mine/diggings_icon_0014.png",
                 "Resources/mine/mine_001.png", "Resources/common/img/shade1.png"},
                [] {
                  MineService::getMineInfo({login().life, [](const Value&) { showScreen<MineView>(); }});
                });
}

// Opens a screen that is usually reached from the player's own mine, which therefore must be fetched before.
template <class Screen>
void openBeyond(const char* picture, std::function<void(Answer answer)> getList) {
  const auto show = [](const Value&) { showScreen<Screen>(); };
  afterPictures({picture}, [=] {
    MineService::getMineInfo({login().life, [=](const Value&) { getList({login().life, show}); }});
  });
}

void showLog(const Value&) {
  if (mines().logData.empty()) return hint(text(kLogIsEmpty));
  showDialog<PlunderLogDialog>();
}
}  // namespace

void install() {
  onHoldings("upgrades of the mine", [] {
    if (!mines().isFetched) return Value(kNotFetched);
    return Value::record({{"output", mines().mineEntity.productLevel - 1}, {"plunder", mines().plunderLevel - 1}});
  });
  RedDotCommand::onRule(RedDotType::M_MINE, [] { return mark(isLit(kMineDot) || isLit(kRareMineDot)); });
  MainCommand::onOpen(ModuleType::MINE_MAIN_VIEW, openMine);
  MainCommand::onOpen(ModuleType::MINE_PLUNDER_VIEW, [](const Value&) {
    openBeyond<PlunderView>("Resources/mine/BG.jpg", MineService::getPlunderList);
  });
  MainCommand::onOpen(ModuleType::MINE_RARE_MINE_VIEW, [](const Value&) {
    openBeyond<RareMineView>("Resources/mine/rare_mine_bg.jpg",
                             [](Answer answer) { MineService::getRareMineList({}, std::move(answer)); });
  });
  MainCommand::onOpen(ModuleType::PLUNDER_LOG, [](const Value&) {
    MineService::getPlunderLog({login().life, showLog});
  });
}

}  // namespace mine
