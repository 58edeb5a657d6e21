// Where the player stands in the novice guide and in a trigger guide. Their scripts are written in tables/guide.py.
#pragma once
#include <optional>
#include <string>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "rules/Guide.h"

namespace guide {

// The `type` of a sub-step.
enum StepType { Dialogue = 1, Click, BattleStart, BattleResume, BattleResult, FirstTank, Naming };
// Its `role_pos`, where somebody speaks.
enum SpeakerSide { OnLeft = 1, OnRight };

struct Position {
  int64_t step = 0, subStep = 1;
  bool operator==(const Position&) const = default;
};

class GuideModel : public BaseModel {
 public:
  void initData(const Value& loginReply);

  // --- The novice guide
  int64_t firstStep = 0;  // the big step that he has begun from the city, and of which no sub-step is left out
  Position current;
  int64_t getCurrentBigStep() const { return current.step; }
  const Value& getFirstBattleData() const { return firstBattle_; }
  static const Value& rowAt(Position position);  // empty where there is none
  static int64_t getNextBigStep(int64_t step);
  std::optional<Position> getNextStep(Position from) const;  // nothing when the guide is over

  // --- The server is told which sub-steps were shown, for its statistics.
  void setThroughSteps(Position shown);
  void submitGuideStepLogic(int64_t serverTime);  // twice a minute
  void submitGuideStep();

  // --- A trigger guide
  bool beginTriggerGuide(int64_t level);    // false when that level opens nothing that can be shown
  const Value& nextTriggerStep();           // its row; empty when none is left
  std::string getTriggerGuideIcon() const;  // the name of the function that it leads to
  bool isNeedTriggerGuide() const;          // do pointers follow its announcement?
  bool isAnnouncing() const;

 private:
  Value firstBattle_, throughSteps_ = Value::list();
  int64_t submittedAt_ = 0;
  Position trigger_;  // its big step is the level
};

std::string getGuideImg(const std::string& portrait);
std::string getRandomName(int portrait);

}  // namespace guide
