// This folder is the events hub. It knows the events' names, lists, marks and raw records, but nothing that is special
// about a single event. Each event and each mode of the battle room tells in its `install` how it is fetched, prepared,
// opened and claimed:
//
//   onEvent(ModuleType::POT, {.fetch = PotService::main, .layouts = {"csd/view/pot/PotView"},
//                             .open = [] { showScreen<PotView>(); }});
//   onEvent(ModuleType::UP_FUND, {.prepare = [](const Value& info) { model<FundModel>().init(info); },
//                                 .open = [] { showDialog<FundDialog>(); },
//                                 .claimed = storeAnew});
//
// From then on ActivitiesCommand::showActivity opens it, and OperatingActivitiesService claims its awards.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"
#include "core/Http.h"

namespace events {

struct Event {
  std::function<void(Answer answer)> fetch = {};        // asks for the event's data; by default with Activity.getInfo
  std::function<void(const Value& info)> prepare = {};  // hands each new `activity_info` to the event's own model
  std::function<void(const Value& reply)> init = {};    // like `prepare`, but gets the whole reply
  const char* module = nullptr;                         // a module (ui/Modules.h) that is downloaded before `open`
  // The layouts that `open` shows, and large pictures that it adds to them. All are read first (ui/LargePictures.h).
  std::vector<std::string> layouts = {}, pictures = {};
  std::function<void()> open = {};  // shows the screen; by default the module does
  bool keepsCaller = false;         // the screen from which the event was opened stays beneath it
  bool isAtCamp = false;            // the campaign's music plays in this event
  // Called after a claim, so that the event takes its part of the reply to Activity.getaward; `p` is what was sent. The
  // hub itself credits the awards.
  std::function<void(const Value& p, const Value& reply)> claimed = {};
  // What the player has claimed or bought in this event, counted by the rows' ids. In played tests (drives), the
  // command `agree` compares it with the server's record (core/Holdings.h).
  std::function<Value()> taken = {};
};

void onEvent(std::string_view name, Event event);

void fetchNothing(Answer answer);                    // a `fetch` for events that need no data from the server
void storeAnew(const Value& p, const Value& reply);  // a `claimed` for replies that carry the whole `activity_info`

// --- For the hub itself

const Event& eventNamed(std::string_view name);  // an empty one for an unknown name
void installDispatcher();

}  // namespace events
