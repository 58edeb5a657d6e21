// Where the player stands in the novice guide and in a trigger guide. Each guide has big steps, and these have
// sub-steps, such as a speech or a tap. Their scripts are written in tables/guide.py.
#pragma once
#include <optional>
#include <string>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "rules/Guide.h"

namespace guide {

// What a sub-step shows: the column `type`.
enum StepType { Dialogue = 1, Click, BattleStart, BattleResume, BattleResult, FirstTank, Naming };
// Where the speaker stands: the column `role_pos`.
enum SpeakerSide { OnLeft = 1, OnRight };

struct Position {
  int64_t step = 0, subStep = 1;
  bool operator==(const Position&) const = default;
};

class GuideModel : public BaseModel {
 public:
  void initData(const Value& loginReply);

  // --- The novice guide
  // The big step with which the guide began at the login, or went on when it had left out a step that it couldn't show
  // (GuideManager::passOver). The player comes to it from the city, so it also shows those sub-steps that only lead him
  // from there.
  int64_t firstStep = 0;
  Position current;
  int64_t getCurrentBigStep() const { return current.step; }
  const Value& getFirstBattleData() const { return firstBattle_; }
  static const Value& rowAt(Position position);  // empty if there is no such sub-step
  static int64_t getNextBigStep(int64_t step);
  std::optional<Position> getNextStep(Position from) const;  // nothing when the guide is over

  // --- The server is told which sub-steps were shown, for its statistics.
  void setThroughSteps(Position shown);
  void submitGuideStepLogic(int64_t serverTime);  // called each second; tells the server twice a minute
  void submitGuideStep();

  // --- A trigger guide
  bool beginTriggerGuide(int64_t level);    // false when the level opens nothing that has a screen
  const Value& nextTriggerStep();           // the row of the next sub-step; empty after the last one
  std::string getTriggerGuideIcon() const;  // where the guide leads: a module type such as "arena"
  bool isNeedTriggerGuide() const;          // whether pointers follow the announcement

 private:
  Value firstBattle_, throughSteps_ = Value::list();
  int64_t submittedAt_ = 0;
  Position trigger_;  // `step` is the level
};

std::string getGuideImg(const std::string& portrait);
std::string getRandomName(int portrait);

}  // namespace guide
