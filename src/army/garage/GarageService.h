// What the garage asks of the server.
//
// Changes of a formation show no spinner, so the player may make the next before the last is answered. They are sent
// one after the other, also when his screen has left. If one is refused, the others are sent all the same.
#pragma once
#include <deque>

#include "core/BaseModel.h"
#include "garage/FormationContext.h"

namespace garage {

class GarageService : public BaseModel {
 public:
  static void getMainData(Answer answer);  // all tanks and the main formation, anew

  // In either case `done` hears how it went, for as long as its owner lives.
  using Done = std::function<void(bool isSaved)>;
  void put(const FormationContext& context, int position, int64_t uniqueId, const Life& owner, Done done);
  void exchange(const FormationContext& context, int one, int other, const Life& owner, Done done);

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
  Change goOn();  // sends the next; yields that which has been answered

  std::deque<Change> changes_;  // the first is under way
};

}  // namespace garage
