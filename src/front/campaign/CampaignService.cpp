/*
 * Sends the campaign's requests and carries their replies into the shared progress and the
 * player's awards. Where a reply changes something, the function hands Http a step of its own
 * beside the caller's answer; that step updates the model and credits the awards, so the answer
 * can already read the new state. The requests for fight power and for other players' reports
 * change nothing here and pass an empty step.
 */
#include "campaign/CampaignService.h"

#include "award/AwardCommand.h"
#include "campaign/CampaignModel.h"
#include "core/Analytics.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"

namespace campaign {
using namespace award;

namespace {
constexpr int64_t kUntoldBigStep = 26;  // the only big step of the guide that getSceneAward doesn't tell the server

void takeAttack(const Value& reply) {
  const Value &checkpoint = reply["checkpoint"], &fight = reply["fight_result"];
  // The analytics need both the checkpoint and the fight. Progress and awards are taken from the
  // reply in either case.
  if (checkpoint.exists() && fight.exists())
    Analytics::onLevel("levelid" + checkpoint["current"].text(), fight["end"]["is_win"]);
  progress().update(reply);
  AwardCommand::add(reply["award"]);
}
}  // namespace

void CampaignService::getMainData(Answer answer) {
  const auto take = [](const Value& reply) { progress().update(reply); };
  // These essentials are parts that update reads. `free_times` isn't among them; without it the
  // model keeps its number.
  Http::ask("checkpoint.get", Value::record(), take, std::move(answer),
            {.essentials = {"chapter", "scene", "checkpoint"}});
}

void CampaignService::toBattle(int64_t checkpointId, Answer answer) {
  const Value p = Value::record({{"checkpoint_id", checkpointId}, {"ftue", guideGate().bigStep()}});
  Http::send("checkpoint.attack", p, takeAttack, std::move(answer));
}

void CampaignService::autoFight(int64_t checkpointId, int runs, Answer answer) {
  const Value p = Value::record({{"checkpoint_id", checkpointId}, {"times", runs}});
  // Captures copies, because the reply comes after this function has returned.
  const auto take = [checkpointId, runs](const Value& reply) {
    for (const auto& [number, run] : reply["list"].fields()) AwardCommand::add(run["award"]);
    // Counts the runs that were asked for, so a raid of ten adds 10 to today's attempts.
    progress().addTimes(checkpointId, runs);
    // Sent after addTimes, so that listeners who read the attempts get the new number.
    EventUtil::dispatch(EventUtil::CAMPAIGN_UPDATE_TIMES);
  };
  Http::send("checkpoint.raids", p, take, std::move(answer));
}

void CampaignService::getPower(int64_t checkpointId, Answer answer) {
  Http::ask("checkpoint.getFightPower", Value::record({{"checkpoint_id", checkpointId}}), {}, std::move(answer));
}

void CampaignService::getSceneAward(int64_t sceneId, Answer answer) {
  Value p = Value::record({{"scene_id", sceneId}});
  // At the excepted step the field is left out altogether, not sent as 0.
  if (const int64_t step = guideGate().bigStep(); step != kUntoldBigStep) p["ftue"] = step;
  const auto take = [sceneId](const Value& reply) {
    // This reply doesn't go through update, so the claim has to be noted here for the chest to be
    // shown as opened.
    progress().takeSceneChest(sceneId);
    AwardCommand::add(reply["award"]);
  };
  Http::send("checkpoint.drawSceneAward", p, take, std::move(answer));
}

void CampaignService::getChapterAward(int64_t chapterId, Answer answer) {
  const auto take = [chapterId](const Value& reply) {
    progress().takeChapterChest(chapterId);
    AwardCommand::add(reply["award"]);
  };
  Http::send("checkpoint.drawChapterAward", Value::record({{"chapter_id", chapterId}}), take, std::move(answer));
}

void CampaignService::passReport(int64_t checkpointId, Answer answer) {
  Http::ask("checkpoint.videoList", Value::record({{"checkpoint_id", checkpointId}}), {}, std::move(answer));
}

void CampaignService::passReportDetail(int64_t checkpointId, int64_t kid, Answer answer) {
  const Value p = Value::record({{"checkpoint_id", checkpointId}, {"att_kid", kid}});
  Http::ask("checkpoint.video", p, {}, std::move(answer), {.isRepeated = false});
}

}  // namespace campaign
