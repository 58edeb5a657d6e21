#include "card/ExtractionCardModel.h"
#include "card/ExtractionCardView.h"
#include "core/GuideGate.h"
#include "core/Holdings.h"
#include "core/MainCommand.h"
#include "rules/modules/Trade.h"
#include "ui/BaseScene.h"

namespace card {

void install() {
  MainCommand::onOpen(ModuleType::EXTRACTION_CARD, [](const Value&) {
    const auto show = [](const Value&) {
      showScreen<ExtractionCardView>();
      guideGate().next();
    };
    ExtractionCardService::getMainData({login().life, show});
  });
  onHoldings("draws", "recruit.get", [] { return model<ExtractionCardModel>().held(); });
}

}  // namespace card
