/*
 * Keeps the player's place in both guides and works out from table rows what comes next. For the
 * novice guide, initData takes the place from the login reply, and getNextStep computes the
 * following one without storing it. A trigger guide works differently: beginTriggerGuide sets its
 * place, and nextTriggerStep moves it on with each call. Shown sub-steps gather in throughSteps_
 * until submitGuideStep sends them together.
 */
#include "guide/GuideModel.h"

#include "core/Chance.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "functions/FunctionOpen.h"
#include "guide/GuideService.h"
#include "player/UserInfoModel.h"
#include "player/UserResUtil.h"

namespace guide {

namespace {
constexpr int64_t kSubmitEvery = 30;  // seconds
constexpr int64_t kFirstPointer = 3;  // the sub-steps of a trigger guide before this one are the announcement

// Compares the two columns of one row after another, as the row ids say nothing about the
// position. Without a match it returns a static empty value, so the reference stays valid for the
// caller.
const Value& findRow(const char* table, const char* stepColumn, const char* subStepColumn, Position position) {
  static const Value none;
  for (const auto& [id, row] : config(table).fields())
    if (Position{row[stepColumn].whole(), row[subStepColumn].whole()} == position) return row;
  return none;
}

const Value& triggerRow(Position position) { return findRow("trigger_guide", "level", "step", position); }
}  // namespace

void GuideModel::initData(const Value& loginReply) {
  const Value& state = loginReply["main"]["guide"];
  dru.isNoviceGuide = state["on"].flag();
  current = {state["step"].whole(), state["sub_step"].whole(1)};
  firstStep = current.step;
  firstBattle_ = state["battle"];
  // Counts the login as a submission, so the first real one comes 30 seconds later at the
  // earliest.
  submittedAt_ = serverTime();
}

// --- The novice guide

const Value& GuideModel::rowAt(Position position) { return findRow("novice_guide", "step", "sub_step", position); }

int64_t GuideModel::getNextBigStep(int64_t step) {
  return config("step_guide")[std::to_string(step)]["next_step_id"].whole(Guide::kOver);
}

// Sub-steps must be numbered without gaps, because the first missing number ends the big step.
// From {3, 2} it tries {3, 3}; if that one is left out it tries {3, 4}, and if there is no such
// row it goes to the first sub-step of the next big step.
std::optional<Position> GuideModel::getNextStep(Position from) const {
  const Position next{from.step, from.subStep + 1};
  const Value& row = rowAt(next);
  if (row.exists()) {
    const bool isNeeded = next.step == firstStep || row["is_perform"].flag();
    const bool isHidden = dru.isAudit && !row["in_review"].flag();
    return isNeeded && !isHidden ? next : getNextStep(next);
  }
  const int64_t nextStep = getNextBigStep(from.step);
  // Sub-step 0 is only a starting point: the call adds 1 before it looks for a row.
  return nextStep < 1 ? std::nullopt : getNextStep({nextStep, 0});
}

void GuideModel::setThroughSteps(Position shown) { throughSteps_.add(fillIn("%d_%d", shown.step, shown.subStep)); }

void GuideModel::submitGuideStepLogic(int64_t serverTime) {
  if (serverTime - submittedAt_ < kSubmitEvery) return;
  // The time is set even if there is nothing to send, so an empty list also waits another 30
  // seconds.
  submittedAt_ = serverTime;
  submitGuideStep();
}

void GuideModel::submitGuideStep() {
  // Empties the list while handing it over, so what has been sent isn't sent again.
  if (throughSteps_.size()) GuideService::submitGuideStepSer(std::exchange(throughSteps_, Value::list()));
}

// --- A trigger guide

bool GuideModel::beginTriggerGuide(int64_t level) {
  const Value& announcement = triggerRow({level, 1});
  if (!announcement.exists() || !functions::hasScreens(functions::functionNamed(announcement["res"].text())))
    return false;
  // Stands one before the first pointer, as nextTriggerStep counts up before it reads: its first
  // call gives sub-step 3.
  trigger_ = {level, kFirstPointer - 1};
  return true;
}

const Value& GuideModel::nextTriggerStep() {
  ++trigger_.subStep;
  return triggerRow(trigger_);
}

std::string GuideModel::getTriggerGuideIcon() const { return triggerRow({trigger_.step, 1})["res"].text(); }
bool GuideModel::isNeedTriggerGuide() const { return triggerRow({trigger_.step, kFirstPointer}).exists(); }

// --- Portraits and names

std::string getGuideImg(const std::string& portrait) {
  if (portrait == "commander") return player::getRoleFigureByHeadType(player::commander().headicon);
  return "Resources/guide/role/" + portrait + ".png";
}

std::string getRandomName(int portrait) {
  const Value& names = config("rand_name");
  const auto part = [&](const char* number) {
    // The ids must run from 1 without gaps: with 200 rows this draws 1 to 200. The maximum avoids
    // a division by zero if the table is empty. Each part draws its own row, so the two halves of
    // a name can come from different rows.
    const Value& row = names[std::to_string(1 + chance() % std::max<size_t>(1, names.size()))];
    return tableText(row, std::string(portrait % 2 ? "boy" : "girl") + number);
  };
  return part("1") + part("2");
}

}  // namespace guide
