#include "events/Event.h"

#include "core/ActivitiesCommand.h"
#include "core/DRUPlaySound.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "core/Registry.h"
#include "core/TextUtil.h"
#include "events/OperatingActivities.h"
#include "rules/SoundType.h"
#include "ui/LargePictures.h"
#include "ui/Modules.h"

namespace events {

namespace {
Registry<std::string, Event> known("event");

void show(const std::string& name, std::function<void()> callBack1, std::function<void()> callBack2) {
  const auto open = [name, callBack1 = std::move(callBack1), callBack2 = std::move(callBack2)](const Value&) {
    model<OperatingActivitiesModel>().expectClaim(name, callBack2);
    const Event& event = eventNamed(name);
    const auto leave = callBack1 && !event.keepsCaller ? callBack1 : [] {};
    if (!event.open && !event.module) return Modules::sayMissing();
    if (event.open) leave();
    if (!event.module) return event.open();
    Modules::start(event.module, [leave, isWhole = bool(event.open), isAtCamp = event.isAtCamp] {
      if (!isWhole) leave();  // only now, for without the module's package the player stays where he is
      if (isAtCamp) DRUPlaySound::playMusic(SoundType::CAMP_BG_MS);
    });
  };
  // The server refuses to open an event that has ended early. Then the client's lists of events are outdated.
  const Answer answer{login().life, open, [](const Value&) { EventUtil::dispatch(Http::DOUBT, int(Http::Outdated)); }};
  const Event& event = eventNamed(name);
  event.fetch ? event.fetch(answer) : OperatingActivitiesService::getInfo(name, answer);
}
}  // namespace

void onEvent(std::string_view name, Event event) {
  known.add(std::string(name), event);
  if (event.module && event.open) Modules::onStart(event.module, [open = event.open](const Value&) { open(); });
  if (!event.taken) return;
  const auto taken = [own = std::string(name), taken = event.taken] {
    return model<OperatingActivitiesModel>().latest() == own ? taken() : kNotFetched;
  };
  onHoldings("taken of " + std::string(name), OperatingActivitiesService::kGetInfo, taken);
}

void fetchNothing(Answer answer) { answer.onSuccess({}); }

std::function<void(Answer)> withPictures(std::function<void(Answer)> fetch, std::vector<std::string> files) {
  return [=](Answer answer) { afterPictures(files, [=] { fetch(answer); }); };
}

std::function<void(Answer)> withPictures(const char* name, std::vector<std::string> files) {
  return withPictures([name](Answer answer) { OperatingActivitiesService::getInfo(name, answer); }, std::move(files));
}

void storeAnew(const Value& p, const Value& reply) {
  model<OperatingActivitiesModel>().initInfo(p["activity_name"].text(), reply);
}

const Event& eventNamed(std::string_view name) {
  static const Event unknown;
  const Event* event = known.find(name);
  return event ? *event : unknown;
}

void installDispatcher() {
  ActivitiesCommand::dispatcher = {show, [](std::string_view name) {
                                     const Event& event = eventNamed(name);
                                     return event.open || (event.module && Modules::isInstalled(event.module));
                                   }};
}

}  // namespace events
