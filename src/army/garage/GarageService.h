// The garage's requests.
//
// Changes of a formation show no spinner, so the player may make the next change before the server has answered the
// previous one. They are sent one after the other, even if the player has left the screen. If the server refuses one,
// the others are sent all the same.
#pragma once
#include <deque>

#include "core/BaseModel.h"
#include "garage/FormationContext.h"

namespace garage {

class GarageService : public BaseModel {
 public:
  static void getMainData(Answer answer);  // fetches the player's whole state anew, with all tanks

  // Dispatched after the answer to each change of a formation, with whether the server has accepted it.
  static constexpr char ANSWERED[] = "GarageService_ANSWERED";

  using Done = std::function<void(bool isSaved)>;  // called after that event
  void put(const FormationContext& context, int position, int64_t uniqueId, Done done);
  void exchange(const FormationContext& context, int one, int other);

  bool isBusy() const { return !changes_.empty(); }

 private:
  struct Change {
    FormationContext context;
    int lineupType;
    Value param1, param2;
    Done done;
  };
  void lineup(Change change);
  void sendFirst();
  void take(const Value& reply);
  void giveUp();
  static void tell(const Change& answered, bool isSaved);
  Change goOn();  // sends the next change; returns the one that was answered

  std::deque<Change> changes_;  // the first has been sent to the server, the others wait
};

}  // namespace garage
