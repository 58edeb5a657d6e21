/*
 * Registers how the campaign is opened and how its holdings are reported. Opening it first fetches
 * the main data, then turns to the chapter of a given checkpoint, and shows the chapters once
 * afterPictures() calls back for the countries of the open chapters.
 */
#include <algorithm>

#include "campaign/CampaignEntities.h"
#include "campaign/CampaignModel.h"
#include "campaign/CampaignService.h"
#include "campaign/ChapterMap.h"
#include "campaign/ChapterView.h"
#include "core/Holdings.h"
#include "core/MainCommand.h"
#include "rules/modules/Front.h"
#include "ui/BaseScene.h"
#include "ui/LargePictures.h"

namespace campaign {

namespace {
void turnTo(const CampaignCheckpointEntity& checkpoint) {
  const CampaignSceneEntity scene(checkpoint.row["scene_id"].whole());
  // Keeps the page among the open chapters: with 3 open, a checkpoint of chapter 5 leads to
  // chapter 3. std::clamp needs an upper bound of at least 1 here, so one chapter must be open.
  progress().currentUserChapterId = std::clamp(int(scene.chapterId()), 1, progress().openChapterCount());
}

void openChapters() {
  std::vector<std::string> countries;
  for (int chapter = 1; chapter <= progress().openChapterCount(); ++chapter) countries.push_back(countryOf(chapter));
  afterPictures(countries, [] { showScreen<ChapterView>(); });
}
}  // namespace

void install() {
  // With a `checkpoint` the campaign opens at the chapter of that checkpoint.
  MainCommand::onOpen(ModuleType::CHAPTER, [](const Value& extendData) {
    CampaignService::getMainData({login().life, [checkpoint = extendData["checkpoint"]](const Value&) {
                                    if (checkpoint.exists()) turnTo(CampaignCheckpointEntity(checkpoint.whole()));
                                    openChapters();
                                  }});
  });
  onHoldings("campaign", "checkpoint.get", [] { return progress().holdings(); });
}

}  // namespace campaign
