/*
 * Makes the card extraction screen open on command. The pictures start to load and the main data
 * is requested without waiting for them; the answer then shows the screen.
 */
#include "card/install.h"

#include "card/ExtractionCardModel.h"
#include "card/ExtractionCardView.h"
#include "core/GuideGate.h"
#include "core/MainCommand.h"
#include "engine/Stage.h"
#include "ui/BaseScene.h"

namespace card {

void install() {
  MainCommand::onOpen(ModuleType::EXTRACTION_CARD, [](const Value&) {
    for (const char* picture : {"card_0001.jpg", "card_0002.jpg", "card_0003.jpg"})  // while the server answers
      Stage::current().pictures->load(std::string("Resources/extractionCard/") + picture, login().life, [] {});
    const auto show = [](const Value&) {
      showScreen<ExtractionCardView>();
      // The guide moves on after the screen is shown, so its next step finds the screen there.
      guideGate().next();
    };
    ExtractionCardService::getMainData({login().life, show});
  });
}

}  // namespace card
