#include <algorithm>
#include <cctype>

#include "core/ActivitiesCommand.h"
#include "core/CityGate.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/ReplySteps.h"
#include "engine/net/Storage.h"
#include "events/ActivitiesList.h"
#include "events/ActivityLists.h"
#include "events/BattleRoomView.h"
#include "events/Event.h"
#include "events/OperatingActivities.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"
#include "reddot/TorchDots.h"
#include "rules/modules/Occasions.h"
#include "rules/modules/Trade.h"
#include "ui/MainScene.h"
#include "ui/Renewal.h"

namespace events {
using namespace reddot;

namespace {
constexpr int kOfferOrder = 50;  // the place of FirstPayOffer in CityGate::visits

void addRules() {
  using RedDotCommand::onRule;
  onRule(RedDotType::M_BATTLE_R,
         [] { return mark(std::ranges::any_of(model<ActivityLists>().names(ActivityLists::BattleRoom), isLit)); });
  onRule(RedDotType::M_OP_ACTIVI, [] {
    const auto& lists = model<ActivityLists>();
    return lists.hasMarks() ? lists.markOfAll() : ActivityLists::readMark(model<RedDotModel>()["activity"]);
  });
  onRule(RedDotType::TORCH, [] { return mark(model<TorchDots>().isTorchHasDot().value_or(isLit("torch"))); });
}

// Adds the modes for which the server has no record to fetch.
void addModesWithoutRecord() {
  using namespace ModuleType;
  onEvent(GOLD_BUNKER, {.fetch = fetchNothing, .module = "gold_bunker", .keepsCaller = true});
  onEvent(TORCH_OPERATION, {.fetch = fetchNothing, .module = "torch", .keepsCaller = true, .isAtCamp = true});
  onEvent(LIMIT_TIME_SALE, {.fetch = fetchNothing, .module = "rush_purchase", .keepsCaller = true, .isAtCamp = true});
}

// Whether this reply may have changed the events' marks: if it claimed an event's last award, the mark goes out.
bool changesMarks(const Value& reply, const std::string& method) {
  std::string group = method.substr(0, method.find('.'));
  std::ranges::transform(group, group.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return reply["award"].exists() && (group == "activity" || group == "sign" || group == "pot" || group == "recharge");
}

// Asks for the events' marks and for the other red dots, as not every server tells both in one answer.
void askForMarks() {
  ActivityLists::fetchMarks();
  RedDotService::get();
}

// Offers the first recharge's gift once, after the novice guide. The player first looks around the city: the offer
// waits until he comes back from a screen that he has opened himself.
struct FirstPayOffer : BaseModel {
  int visitsUntil = 2;

  static std::string dueKey() { return std::to_string(player::commander().kid()) + "_isFirstPayOfferDue"; }

  void homecoming() {
    if (!dru.storage->read(dueKey()).flag() || dru.isTriggerGuide || --visitsUntil != 0) return;
    whenPlayerIsFree(login().life, [] {
      dru.storage->write(dueKey(), false);
      // The gift's icon is gone if the player has recharged and claimed the gift meanwhile.
      const auto icons = model<ActivityLists>().names(ActivityLists::Icons);
      if (std::ranges::count(icons, ModuleType::FIRST_PAY)) ActivitiesCommand::showActivity(ModuleType::FIRST_PAY);
    });
  }
};
}  // namespace

void install() {
  installDispatcher();
  addRules();
  addModesWithoutRecord();
  // The VIP awards are listed among the events, but belong to the feature `recharge`, which can't include this one.
  onEvent(ModuleType::VIP_AWARD,
          {.fetch = fetchNothing, .open = [] { MainCommand::viewRedirectByModuleType(ModuleType::VIP_AWARD); }});
  MainCommand::onOpen(ModuleType::BATTLE_ROOM, [](const Value&) { showScreen<BattleRoomView>(); });
  MainCommand::onOpen(ModuleType::ACTIVITY_LIST, [](const Value&) { showDialog<ActivitiesList>(); });
  MainCommand::onOpen(ModuleType::FINISH_GUIDE,
                      [](const Value&) { dru.storage->write(FirstPayOffer::dueKey(), true); });
  cityGate().visits[kOfferOrder] = [] { model<FirstPayOffer>().homecoming(); };
  onState(LoginStep::BattleRoom, [](const Value& reply) { model<ActivityLists>().updateModes(reply["main"]); });
  onState(LoginStep::Events, [](const Value& reply) { model<ActivityLists>().updateEvents(reply["main"]); });
  EventUtil::add(Renewal::DONE, dru.life, [](const Value&) { model<OperatingActivitiesModel>().closeWhatIsOver(); });
  EventUtil::add(EventUtil::RACING_TIME, dru.life, [](const Value&) { model<ActivityLists>().removeEndedRace(); });
  onReply(ReplyStep::EventLists, [](const Value& reply, const std::string& method) {
    if (changesMarks(reply, method)) askForMarks();
    // Parcels, meals and packs come with time, so the minute's poll brings the marks, too.
    if (method == "RedPoint.get") model<ActivityLists>().updateMarks(reply);
    const Value& risen = reply["user_exp"];
    if (risen["upgrade_level"].whole() > 0 && risen["activity_list"].exists())
      model<ActivityLists>().updateEvents(risen);
  });
}

}  // namespace events
