// The hub knows the events' names, lists, marks and raw records, and no event. Each event and each mode of the battle
// room tells, when it is installed, how it is fetched, prepared, opened and claimed:
//
//   onEvent(ModuleType::ARENA, {.fetch = ArenaService::getList, .open = [] { showScreen<ArenaView>(); }});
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
  std::function<void(Answer answer)> fetch = {};        // Activity.getInfo with its name, if not told
  std::function<void(const Value& info)> prepare = {};  // takes each stored `activity_info` into its own model
  std::function<void(const Value& reply)> init = {};    // likewise, where its module reads more of the reply than that
  const char* module = nullptr;                         // whose package must be there before it opens
  std::function<void()> open = {};                      // also lets the guide go on. Without it, its module does
  bool keepsCaller = false;                             // whoever opened it isn't told, and stays beneath
  bool isAtCamp = false;                                // where the campaign's music plays
  // Its model's part of a reply to Activity.getaward, with the parameters that were sent. The hub credits the awards.
  std::function<void(const Value& p, const Value& reply)> claimed = {};
  // What he has claimed or bought there, counted by the rows' ids; laid beside the server's (core/Holdings.h).
  std::function<Value()> taken = {};
};

void onEvent(std::string_view name, Event event);

void fetchNothing(Answer answer);                    // a `fetch` for what opens at once
void storeAnew(const Value& p, const Value& reply);  // a `claimed` for replies that carry the whole `activity_info`

// A `fetch` that waits for the large pictures of its screen first (ui/LargePictures.h).
std::function<void(Answer)> withPictures(std::function<void(Answer)> fetch, std::vector<std::string> files);
std::function<void(Answer)> withPictures(const char* name, std::vector<std::string> files);  // then Activity.getInfo

// --- For the hub itself

const Event& eventNamed(std::string_view name);  // one that has told nothing, if nobody knows the name
void installDispatcher();

}  // namespace events
