// The events' records as the server sent them, and the two requests that all events share. What only one event asks of
// the server belongs to its own service.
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

// A record stays until its event is fetched again, so an open screen keeps it when a level-up brings new lists.
class OperatingActivitiesModel : public BaseModel {
 public:
  // Stores the reply's `activity_info` and has the event prepare it. A reply without one changes nothing.
  void initInfo(const std::string& name, const Value& reply);
  void merge(const std::string& name, const Value& fields);  // into its record; nothing is prepared

  const std::string& latest() const { return latest_; }  // the event that was fetched last

  // Empty for an event that hasn't been fetched.
  Value record(std::string_view name) const { return records_[name]; }
  // The player's progress, for the screens of modules.
  Value getActivityDataByKey(std::string_view name) const { return records_[name]["extends_data"]; }
  Value showlist(std::string_view name) const { return records_[name]["showlist"]; }  // the reward rows

  Value award;  // of the last claim that had one

  // The screen from which the present event was opened may want to hear when something is claimed there.
  void expectClaim(const std::string& name, std::function<void()> callBack2) { opener_ = {name, std::move(callBack2)}; }
  void tellOpener(const std::string& name) const;

  // An event may end while the player looks at it. Its screen stays until a claim is refused and the server, asked
  // again, no longer knows the event.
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

void getList(Answer answer);  // of events and of their icons, at once

inline constexpr char kGetInfo[] = "Activity.getInfo";
void getInfo(const std::string& name, Answer answer);

struct Claim {
  Value id = {};  // of the row, if the event has rows. A record replaces all parameters
  Value op = {};
  bool isShowLoading = true;  // without the spinner, guard it with a Pending
  bool isShowAward = true;
  bool isAdd = false;  // the award is credited already
};
// The event takes its part of the reply, then the award is credited and shown, then the caller hears of it.
void getCommonGiftAward(const std::string& name, const Claim& claim, Answer answer);

}  // namespace OperatingActivitiesService

}  // namespace events
