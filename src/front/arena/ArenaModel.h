// The arena's ladder, as the server last told it, and the requests of the arena.
#pragma once
#include <optional>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"
#include "rules/Arena.h"
#include "tank/TankEntity.h"

namespace arena {

// A commander on the ladder.
struct Entity {
  explicit Entity(const Value& row);

  int64_t kid, rank, level, fight_power;
  std::string nickname, icon;
  std::vector<tank::TankPtr> formation;
};

class ArenaModel : public BaseModel {
 public:
  void init(const Value& data);
  void updateStanding(const Value& my_arena);  // fields that `my_arena` doesn't have keep their value

  int64_t rank() const;  // from the data of the red dots, which has it even before the player opens the arena
  int64_t attemptsLeft() const { return challenge_times + buy_times; }
  bool boxWaits() const { return win_times >= Arena::kWinsForBox && !is_draw_award; }

  int64_t max_rank = 0, challenge_times = 0, buy_times = 0, win_times = 0, is_draw_award = 0;
  std::vector<Entity> challengeList, rankList;
  std::optional<int> myChallengeIdx;  // the player's place in `challengeList`, from 0
};

// The reward for a rank: the row of the table arena_daily_award whose range of ranks it lies in.
Value bandOf(int64_t rank);
std::string rangeOf(const Value& band);  // such as "No.4~5"

namespace ArenaService {
void getList(Answer answer);
void attack(int64_t rank, Answer answer);
void buy(Answer answer);
void drawAward(Answer answer);  // credits the award; the caller shows it
}  // namespace ArenaService

}  // namespace arena
