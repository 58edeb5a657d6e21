// The hub knows the events' names, lists, marks and raw records, and no event. Each one tells, when it is installed,
// how it is fetched, prepared, opened and claimed:
//
//   onEvent(ModuleType::UP_FUND, {.prepare = [](const Value& info) { model<FundModel>().init(info); },
//                                 .open = [](const Value&) { showDialog<FundDialog>(); },
//                                 .claimed = [](const Value&, const Value& reply) { model<FundModel>().update(reply);
//                                 }});
#pragma once
#include <functional>
#include <string_view>

#include "base/Value.h"
#include "core/Http.h"

namespace events {

struct Event {
  std::function<void(Answer answer)> fetch = {};           // Activity.getInfo with its name, if not told
  std::function<void(const Value& info)> prepare = {};     // takes the fetched `activity_info` into its own model
  const char* module = nullptr;                            // whose package must be there before it opens
  std::function<void(const Value& extendData)> open = {};  // without it, a hint says that it has no screens
  // Its model's part of a reply to Activity.getaward, with the parameters that were sent. The hub credits the awards.
  std::function<void(const Value& p, const Value& reply)> claimed = {};
};

void onEvent(std::string_view name, Event event);

}  // namespace events
