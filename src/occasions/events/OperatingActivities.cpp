/*
 * Stores the events' records and sends the requests that events share. getInfo() passes its reply
 * to initInfo(), which files the record and then runs the event's own hooks. getCommonGiftAward()
 * wraps the caller's Answer: success also reaches the screen from which the event was opened, and
 * a refusal is noted in the model until closeWhatIsOver() decides whether to close the screen.
 */
#include "events/OperatingActivities.h"

#include <algorithm>
#include <utility>

#include "award/AwardCommand.h"
#include "events/ActivityLists.h"
#include "events/Event.h"

namespace events {
using namespace award;

namespace {
constexpr int64_t kHighestMultiple = 100;

Value parametersOf(const std::string& name, const OperatingActivitiesService::Claim& claim) {
  if (claim.id.isRecord()) return claim.id;
  Value p = Value::record({{"activity_name", name}});
  if (claim.id.exists()) p["id"] = claim.id;
  if (claim.op.exists()) p["op"] = claim.op;
  return p;
}
}  // namespace

void OperatingActivitiesModel::initInfo(const std::string& name, const Value& reply) {
  const Value& info = reply["activity_info"];
  if (!info.exists()) return;
  // The record and latest_ are set before the hooks run, so `init` and `prepare` can already read
  // them from the model.
  records_[name] = info;
  latest_ = name;
  const Event& event = eventNamed(name);
  if (event.init) event.init(reply);
  if (event.prepare) event.prepare(info);
}

// Replaces whole top-level fields: a nested record is overwritten, not merged, and fields that
// aren't named stay.
void OperatingActivitiesModel::merge(const std::string& name, const Value& fields) {
  for (const auto& [field, content] : fields.fields()) records_[name][field] = content;
}

void OperatingActivitiesModel::tellOpener(const std::string& name) const {
  // Copies the pair, so the callback may open another event and thereby replace opener_ while it
  // runs.
  if (const auto [event, hear] = opener_; event == name && hear) hear();
}

void OperatingActivitiesModel::noteRefusal(const Life::Watch& screen, std::function<void()> close) {
  refusing_ = screen;
  close_ = std::move(close);
}

void OperatingActivitiesModel::closeWhatIsOver() {
  // Takes the refusal out first, so it is dealt with once at most, whether or not the screen
  // closes.
  const auto refusing = std::exchange(refusing_, std::nullopt);
  if (refusing && !refusing->ended() && !Http::isCurrent(OperatingActivitiesService::kGetInfo)) close_();
}

void OperatingActivitiesService::getList(Answer answer) {
  const auto take = [](const Value& reply) { model<ActivityLists>().updateEvents(reply); };
  Http::ask("Activity.getList", Value::record(), take, std::move(answer), {.essentials = {"activity_list"}});
}

void OperatingActivitiesService::getInfo(const std::string& name, Answer answer) {
  const auto store = [name](const Value& reply) { model<OperatingActivitiesModel>().initInfo(name, reply); };
  Http::ask(kGetInfo, Value::record({{"activity_name", name}}), store, std::move(answer),
            {.essentials = {"activity_info"}});
}

void OperatingActivitiesService::getCommonGiftAward(const std::string& name, const Claim& claim, Answer answer) {
  const Value p = parametersOf(name, claim);
  const auto take = [name, claim, p](const Value& reply) {
    // Comes before the check for an award, so the event gets its part of the reply even if that
    // brings none.
    if (const auto& claimed = eventNamed(name).claimed) claimed(p, reply);
    const Value& award = reply["award"];
    if (!award.exists()) return;
    if (!claim.isAdd) AwardCommand::add(award);
    model<OperatingActivitiesModel>().award = award;
    // Clamped before it is narrowed to int: a weight of 250 gives 100, and -3 gives 0.
    const int multiple = int(std::clamp<int64_t>(reply["weight"].whole(), 0, kHighestMultiple));
    if (claim.isShowAward) AwardCommand::show(award, {.critMultiple = multiple});
  };
  // The caller's handler is copied into the wrapper that takes its place. The refusal is noted
  // first, whether or not there is such a handler.
  answer.onError = [owner = answer.owner, onError = answer.onError](const Value& reply) {
    model<OperatingActivitiesModel>().noteRefusal(owner);
    if (onError) onError(reply);
  };
  // Set even if the caller gave no onSuccess, because the opener has to hear of the claim in any
  // case, after the caller.
  answer.onSuccess = [name, onSuccess = answer.onSuccess](const Value& reply) {
    if (onSuccess) onSuccess(reply);
    model<OperatingActivitiesModel>().tellOpener(name);
  };
  Http::send("Activity.getaward", p, take, std::move(answer), {.showLoading = claim.isShowLoading});
}

}  // namespace events
