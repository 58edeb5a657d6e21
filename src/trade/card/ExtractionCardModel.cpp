/*
 * Keeps the player's draw state in step with the server and sends the requests that change it. The
 * replies of all three requests go through take, which updates the model and then credits the
 * award; a draw also runs settle first, to book what paid for it. The milestones come from the
 * configuration and stay fixed, while the claimed ids come from the server, so the two are
 * compared by id.
 */
#include "card/ExtractionCardModel.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "award/LostAwards.h"
#include "core/Config.h"
#include "core/GuideGate.h"
#include "reddot/RedDotModel.h"
#include "storage/StorageModel.h"

namespace card {

ExtractionCardModel::ExtractionCardModel() {
  for (const auto& [id, row] : config("recruit_achievement").fields())
    cfg.push_back({row["id"].whole(), row["times"].whole(), row["award"]});
  // The prize table fills its cells by index, so this order is the order on the screen.
  std::ranges::sort(cfg, {}, &ExtractionCardAwardEntity::id);
}

void ExtractionCardModel::update(const Value& reply) {
  // The state may lie under `recruit` or be the reply itself; held returns the second form.
  const Value& state = reply["recruit"].exists() ? reply["recruit"] : reply;
  const Value &left = state["recruit1"], &right = state["recruit2"];
  // Both sides are checked before the first assignment, so a reply with only one of them can't
  // leave the model half updated.
  if (!left.isRecord() || !right.isRecord()) return;
  cdTime1 = left["cd_time"].whole();
  leftTimes1 = left["left_times"].whole();
  cdTime2 = right["cd_time"].whole();
  redpoint = right["redpoint"].whole() == 1;
  diamond_times = right["diamond_times"].whole();
  total_times = right["total_times"].whole();
  achievement_award_list_ = right["achievement_award_list"];
}

Value ExtractionCardModel::held() const {
  return Value::record({{"recruit1", Value::record({{"cd_time", cdTime1}, {"left_times", leftTimes1}})},
                        {"recruit2", Value::record({{"cd_time", cdTime2},
                                                    {"redpoint", int(redpoint)},
                                                    {"diamond_times", diamond_times},
                                                    {"total_times", total_times},
                                                    {"achievement_award_list", achievement_award_list_}})}});
}

bool ExtractionCardModel::isClaimed(const ExtractionCardAwardEntity& milestone) const {
  return std::ranges::any_of(achievement_award_list_.items(),
                             [&](const Value& id) { return id.whole() == milestone.id; });
}

// With no milestones configured this is true, and the extraction screen then hides its prize
// effect.
bool ExtractionCardModel::isAllClaimed() const {
  return std::ranges::all_of(cfg, [this](const auto& milestone) { return isClaimed(milestone); });
}

namespace {
void take(const Value& reply) {
  model<ExtractionCardModel>().update(reply);
  award::AwardCommand::add(reply["award"]);
}

// Takes away the free draw or the recruit orders that paid for a draw. Diamonds come off with each reply's common part.
void settle(Draw draw) {
  // A free draw lowers the count of its red dot on either side. A paid draw on the right matches
  // neither branch.
  auto& dots = model<reddot::RedDotModel>();
  // The count can't fall below zero: 3 becomes 2, while 0 is first raised to 1 and so stays 0.
  if (draw.type == Draw::Free)
    dots.correct(draw.name(), std::max<int64_t>(dots.count(draw.name()), 1) - 1);
  else if (draw.side == Draw::Left)
    model<storage::StorageModel>().remove(Draw::kRecruitOrder, draw.price());
}
}  // namespace

void ExtractionCardService::getMainData(Answer answer) {
  Http::ask("recruit.get", Value::record(), take, std::move(answer));
}

void ExtractionCardService::getCards(Draw draw, Answer answer) {
  Value p = Value::record({{"type", int(draw.type)}});
  // Only the right side's request carries the guide's current step.
  if (draw.side == Draw::Right) p["ftue"] = guideGate().bigStep();
  // The draw is captured by value, because the reply comes after this function has returned.
  const auto takeDraw = [draw](const Value& reply) {
    settle(draw);
    take(reply);
  };
  Http::send(draw.side == Draw::Left ? "recruit.battlefield" : "recruit.reinforce", p, takeDraw,
             award::shownIfLost(std::move(answer)));
}

void ExtractionCardService::getChievementAwards(int64_t id, Answer answer) {
  Http::send("recruit.getChievementAward", Value::record({{"id", id}}), take, std::move(answer));
}

}  // namespace card
