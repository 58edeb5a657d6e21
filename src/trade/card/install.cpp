/*
 * Registers how the extraction screen opens, which is only after the server's state has reached
 * the model, and how that state is reported as holdings.
 */
#include "card/ExtractionCardModel.h"
#include "card/ExtractionCardView.h"
#include "core/Holdings.h"
#include "core/MainCommand.h"
#include "rules/modules/Trade.h"
#include "ui/BaseScene.h"

namespace card {

void install() {
  MainCommand::onOpen(ModuleType::EXTRACTION_CARD, [](const Value&) {
    ExtractionCardService::getMainData({login().life, [](const Value&) { showScreen<ExtractionCardView>(); }});
  });
  onHoldings("draws", "recruit.get", [] { return model<ExtractionCardModel>().held(); });
}

}  // namespace card
