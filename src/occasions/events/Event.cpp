/*
 * Keeps the registry of events and carries out the opening of one. installDispatcher() hands
 * show() to ActivitiesCommand; show() fetches the event's data, then starts its module if it has
 * one, reads its pictures, leaves the caller's screen and opens the new one. An event must have
 * been registered with onEvent() before, or eventNamed() yields an empty one and the player is
 * told that it is missing.
 */
#include "events/Event.h"

#include <algorithm>
#include <iterator>

#include "core/ActivitiesCommand.h"
#include "core/DRUPlaySound.h"
#include "core/EventUtil.h"
#include "core/Holdings.h"
#include "core/Registry.h"
#include "core/TextUtil.h"
#include "engine/Layout.h"
#include "events/OperatingActivities.h"
#include "rules/SoundType.h"
#include "ui/LargePictures.h"
#include "ui/Modules.h"

namespace events {

namespace {
Registry<std::string, Event> known("event");

// Opens the event's screen once its pictures have been read, and only then leaves the screen from which it was called.
void openScreen(const Event& event, const std::function<void()>& leave) {
  std::vector<std::string> pictures = event.pictures;
  for (const std::string& layout : event.layouts) std::ranges::copy(picturesOf(layout), std::back_inserter(pictures));
  // Copies `open` and `leave`, since they are called only when the pictures are there.
  afterPictures(pictures, [leave, open = event.open] { leave(), open(); });
}

void show(const std::string& name, std::function<void()> callBack1, std::function<void()> callBack2) {
  const auto open = [name, callBack1 = std::move(callBack1), callBack2 = std::move(callBack2)](const Value&) {
    // Replaces the opener of the event shown before, even if callBack2 is empty, so that a former
    // screen no longer hears of claims.
    model<OperatingActivitiesModel>().expectClaim(name, callBack2);
    const Event& event = eventNamed(name);
    // Does nothing if the caller gave no callback or the event keeps the caller's screen beneath
    // it.
    const auto leave = callBack1 && !event.keepsCaller ? callBack1 : [] {};
    if (!event.open && !event.module) return Modules::sayMissing();
    if (!event.module) return openScreen(event, leave);
    Modules::start(event.module, [event, leave] {  // without the module's package the player stays where he is
      if (event.isAtCamp) DRUPlaySound::playMusic(SoundType::CAMP_BG_MS);
      event.open ? openScreen(event, leave) : leave();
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
  if (!event.taken) return;
  // Events share the one request kGetInfo, so its reply says something about this event only if it
  // was the last one fetched. Otherwise the comparison gets kNotFetched.
  const auto taken = [own = std::string(name), taken = event.taken] {
    return model<OperatingActivitiesModel>().latest() == own ? taken() : kNotFetched;
  };
  onHoldings("taken of " + std::string(name), OperatingActivitiesService::kGetInfo, taken);
}

void fetchNothing(Answer answer) { answer.onSuccess({}); }

// Finds the event by the `activity_name` that was sent. A claim whose id is a record sends just
// that record, so the record must contain this name itself.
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
                                     // An event with its own `open` counts as available even if
                                     // its module isn't installed yet; one that has only a module
                                     // needs it installed.
                                     return event.open || (event.module && Modules::isInstalled(event.module));
                                   }};
}

}  // namespace events
