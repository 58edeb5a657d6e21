// The events' records as the server sent them, and the requests that all events share. What only one event asks of the
// server belongs to its own service.
//
//   OperatingActivitiesService::getCommonGiftAward(ModuleType::TOTAL_PAY, {.id = cash}, {life(), refresh});
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "core/Http.h"
#include "ui/BaseDialog.h"

namespace events {

// The events' records. A record stays until its event is fetched again, so an open screen keeps it even when a level-up
// brings new lists of events.
class OperatingActivitiesModel : public BaseModel {
 public:
  // Stores the reply's `activity_info` as the event's record and lets the event prepare it. Without that field nothing
  // changes.
  void initInfo(const std::string& name, const Value& reply);
  // Puts these fields into the event's record, without calling the event's `prepare`.
  void merge(const std::string& name, const Value& fields);

  const std::string& latest() const { return latest_; }  // the event that was fetched last

  // An event's record; empty if the event hasn't been fetched.
  Value record(std::string_view name) const { return records_[name]; }
  // The player's progress in an event, for the screens of modules.
  Value getActivityDataByKey(std::string_view name) const { return records_[name]["extends_data"]; }
  Value showlist(std::string_view name) const { return records_[name]["showlist"]; }  // the reward rows

  Value award;  // the award of the last claim that brought one

  // Calls `callBack2` when the player claims something in the event that is being opened: the screen that he came from
  // may want to know.
  void expectClaim(const std::string& name, std::function<void()> callBack2) { opener_ = {name, std::move(callBack2)}; }
  void tellOpener(const std::string& name) const;

  // Call this when the server refuses a claim. The event may have ended while the player looks at it: if the server,
  // asked again, no longer knows the event, its screen closes.
  void noteRefusal(const Life::Watch& screen, std::function<void()> close = dismissAllDialogs);
  void closeWhatIsOver();

 private:
  Value records_;
  std::string latest_;
  std::pair<std::string, std::function<void()>> opener_;
  std::optional<Life::Watch> refusing_;
  std::function<void()> close_;
};

namespace OperatingActivitiesService {

void getList(Answer answer);  // fetches the lists of events and of their icons together

inline constexpr char kGetInfo[] = "Activity.getInfo";
void getInfo(const std::string& name, Answer answer);

struct Claim {
  Value id = {};              // the claimed row's id, if any; a record is sent as it is, in place of all parameters
  Value op = {};              // what to do, for an event that offers several acts, such as the iron mine
  bool isShowLoading = true;  // if false, guard the claim with a Pending (core/Pending.h) against a second tap
  bool isShowAward = true;
  bool isAdd = false;  // true if the award has been credited already
};
// Claims an award of an event. The event takes its part of the reply, then the award is credited and shown, then
// `answer` is called.
void getCommonGiftAward(const std::string& name, const Claim& claim, Answer answer);

}  // namespace OperatingActivitiesService

}  // namespace events
