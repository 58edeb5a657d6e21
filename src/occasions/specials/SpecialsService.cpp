/*
 * Sends the purchases, draws, claims and acts of the special events to the server. Each function
 * hands Http a handler named `take`, which brings the event's section, or the market's record, up
 * to date from the reply and credits any award that the call brings, and passes the caller's
 * `answer` along.
 */
#include "specials/SpecialsService.h"

#include "award/AwardCommand.h"
#include "rules/modules/Occasions.h"
#include "specials/Sections.h"
#include "storage/StorageModel.h"

namespace specials {
using namespace award;

namespace {
constexpr int64_t kDonation = 1;

// For calls whose award is shown at once. Functions that use AwardCommand::add alone leave the
// showing to their caller.
void creditAndShow(const Value& reply) {
  AwardCommand::add(reply["award"]);
  AwardCommand::show(reply["award"]);
}
}  // namespace

void SpecialsService::getGroupPurchase(int64_t goodid, Answer answer) {
  const auto take = [](const Value& reply) {
    model<GroupPurchase>().updateGroupPurchase(reply);
    creditAndShow(reply);
  };
  Http::send("Activity.grouppurchase", Value::record({{"goodid", goodid}}), take, std::move(answer));
}

void SpecialsService::BuyDicountSale(int64_t id, Answer answer) {
  const auto take = [](const Value& reply) {
    model<DiscountSale>().updateDiscountData(reply["goodlist"]);
    creditAndShow(reply);
  };
  Http::send("activity.discount_pay", Value::record({{"good_id", id}}), take, std::move(answer));
}

void SpecialsService::refreshMarket(const std::string& pos, Answer answer) {
  const auto take = [](const Value& reply) {
    Market::updateMarkData(reply["list"]);
    Market::updateFreeRefreshTimes(reply);
  };
  Http::send("Activity.refresh_market", Value::record({{"pos", pos}}), take, std::move(answer));
}

void SpecialsService::getTenCheers(Answer answer) {
  const auto take = [](const Value& reply) {
    // Also notes which pool the draws came from, which pubGetIdx needs to find the prize.
    model<Pub>().updatePub(reply);
    creditAndShow(reply);
  };
  Http::send("Activity.many_jiuguan", {}, take, std::move(answer));
}

// `times` goes into the handler because the step to mark is taken from the request, not from the
// reply.
void SpecialsService::pubAchieveReward(int64_t times, Answer answer) {
  const auto take = [times](const Value& reply) {
    model<Pub>().markClaimed(times);
    AwardCommand::add(reply["award"]);
  };
  Http::send("Activity.pub_achieve", Value::record({{"id", times}}), take, std::move(answer));
}

void SpecialsService::setAchieveSharestatus(int64_t id, Answer answer) {
  // Wraps the callback only if there is one, so that an unset callback stays unset. The former
  // callback is copied into the new one, which takes its place.
  if (answer.onSuccess) answer.onSuccess = [tell = answer.onSuccess](const Value& reply) { tell(reply["list"]); };
  const auto take = [](const Value& reply) { model<AchieveShare>().updateTempData(reply["list"]); };
  Http::send("activity.achieveshare", Value::record({{"id", id}}), take, std::move(answer));
}

void SpecialsService::doWarAidAction(const Value& param, Answer answer) {
  Value p = Value::record({{"activity_name", ModuleType::WAR_AID}});
  // Passes on just these four fields, and of them just those that `param` has.
  for (const char* field : {"type", "id", "box", "num"})
    if (param[field].exists()) p[field] = param[field];
  // Holds its own copy of `param`, since the reply comes after this function has returned.
  const auto take = [param](const Value& reply) {
    if (param["type"].whole() != kDonation) {
      AwardCommand::add(reply["award"]);
    } else if (const int64_t box = param["box"].whole(); box >= 1 && box <= std::ssize(WarAid::prop_id_list)) {
      // A donation costs one item, which is taken out of the local storage here: box 3 stands for
      // index 2, item 54. With a box outside 1 to 4, nothing is removed.
      model<storage::StorageModel>().remove(WarAid::prop_id_list[box - 1], 1);
    }
    model<WarAid>().updateWarAidInfo(reply);
  };
  Http::send("Activity.getaward", p, take, std::move(answer));
}

}  // namespace specials
