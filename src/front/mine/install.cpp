#include "mine/install.h"

#include "core/GuideGate.h"
#include "core/Holdings.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/Spinner.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"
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
  guideGate().nextTiggerGuide();
}

// Reading the large pictures would take longer than all else that opens with them. The spinner keeps a
// second tap from opening a second mine meanwhile.
void openMine(const Value&) {
  for (const char* picture : {"Resources/mine/diggings_bji.jpg", "Resources/mine/diggings_icon_0014.png",
                              "Resources/mine/mine_001.png", "Resources/common/img/shade1.png"})
    Stage::current().pictures->load(picture, login().life, {});
  Effect::load(kOreHeap, login().life, [spinner = std::make_shared<std::optional<Spinner>>(std::in_place)] {
    MineService::getMineInfo({login().life, showMine});
    spinner->reset();
  });
}

void showLog(const Value&) {
  if (mines().logData.empty()) return hint(text(kLogIsEmpty));
  showDialog<PlunderLogDialog>();
}
}  // namespace

void install() {
  onHoldings("upgrades of the mine", [] {
    return Value::record({{"output", mines().mineEntity.productLevel - 1}, {"plunder", mines().plunderLevel - 1}});
  });
  RedDotCommand::onRule(RedDotType::M_MINE, [] { return mark(hasDot(kMineDot) || hasDot(kRareMineDot)); });
  MainCommand::onOpen(ModuleType::MINE_MAIN_VIEW, openMine);
  MainCommand::onOpen(ModuleType::PLUNDER_LOG, [](const Value&) {
    MineService::getPlunderLog({login().life, showLog});
  });
}

}  // namespace mine
