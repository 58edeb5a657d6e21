// Events that give something away: for coming back day by day, for racing through the campaign, for visiting a general
// or for waiting for a parcel.
#include "events/Event.h"
#include "events/OperatingActivities.h"
#include "gifts/DayGiftDialogs.h"
#include "gifts/GiftsModel.h"
#include "gifts/TimedDialogs.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotModel.h"
#include "reddot/RedDotType.h"
#include "rules/modules/Occasions.h"

namespace gifts {
using namespace events;
using namespace reddot;

namespace {
// Installs a gift event that opens this dialog.
template <class Dialog>
void onGift(const char* name, Event event) {
  event.pictures = {Dialog::kPicture};
  if (!event.open) event.open = [] { showDialog<Dialog>(); };
  onEvent(name, std::move(event));
}

Event dayGifts(const char* name) {
  return {.prepare = [name](const Value& info) { model<DayGiftsModel>().initDays(name, info); },
          .claimed = [name](const Value& p,
                            const Value& reply) { model<DayGiftsModel>().takeClaim(name, p["id"].whole(), reply); },
          .taken = [name] { return claimedOf(model<DayGiftsModel>().daysOf(name), &DayGift::day); }};
}

// An event whose state is its record in the events hub. The reply to a claim holds only the fields that have changed,
// so they are merged into the record.
Event keptInRecord(const char* name) {
  return {.claimed = [name](const Value&, const Value& reply) {
    model<OperatingActivitiesModel>().merge(name, reply["activity_info"]);
  }};
}
}  // namespace

void install() {
  using namespace ModuleType;

  Event loginGift = dayGifts(LOGIN_GIFT);
  loginGift.taken = [days = loginGift.taken] {
    Value taken = days();
    taken["final prize"] = int(finalPrizeStatus() == RewardStatus::Claimed);
    return taken;
  };
  loginGift.layouts = {"csd/view/operatingActivities/loginGift/LoginGiftDialog"};
  loginGift.open = [] { showDialog<LoginGiftDialog>(); };
  onGift<LoginGiftDialog>(LOGIN_GIFT, loginGift);

  onGift<ServerGiftDialog>(OPEN_SERVER_GIFT_BAG, dayGifts(OPEN_SERVER_GIFT_BAG));

  Event spring = dayGifts(SPR_GIT);
  spring.prepare = [](const Value& info) { model<DayGiftsModel>().initSpringGiftArr(info); };
  spring.module = "spring_gift";
  onGift<SpringGDialog>(SPR_GIT, spring);

  onGift<HeroicRacingDialog>(
      HEROIC_RACING, {.prepare = [](const Value& info) { model<RacingModel>().init(info); },
                      .claimed = [](const Value& p, const Value&) { model<RacingModel>().markClaimed(p["id"].text()); },
                      .taken = [] { return claimedOf(model<RacingModel>().rows(), &HeroicRacingRow::id); }});
  RedDotCommand::onRule(RedDotType::HER_RAC, [] { return mark(isLit(HEROIC_RACING)); });

  onGift<VisitGeneralDialog>(VISIT_GENERAL, keptInRecord(VISIT_GENERAL));
  onGift<HeadquartersSupportDialog>(HEADQUATER_SUPPORT, keptInRecord(HEADQUATER_SUPPORT));
}

}  // namespace gifts
