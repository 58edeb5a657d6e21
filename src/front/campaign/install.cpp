#include "campaign/CampaignModel.h"
#include "campaign/CampaignService.h"
#include "campaign/ChapterMap.h"
#include "campaign/ChapterView.h"
#include "core/GuideGate.h"
#include "core/Holdings.h"
#include "core/MainCommand.h"
#include "rules/modules/Front.h"
#include "ui/BaseScene.h"
#include "ui/LargePictures.h"

namespace campaign {

namespace {
void openChapters(const Value&) {
  std::vector<std::string> countries;
  for (int chapter = 1; chapter <= progress().openChapterCount(); ++chapter) countries.push_back(countryOf(chapter));
  afterPictures(countries, [] {
    showScreen<ChapterView>();
    guideGate().next();
  });
}
}  // namespace

void install() {
  MainCommand::onOpen(ModuleType::CHAPTER, [](const Value&) {
    CampaignService::getMainData({login().life, openChapters});
  });
  onHoldings("campaign", "checkpoint.get", [] { return progress().holdings(); });
}

}  // namespace campaign
