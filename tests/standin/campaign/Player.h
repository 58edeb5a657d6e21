// A player who pays no money. All that he has he earns through the server's methods, from his first login on. He is in
// no clan, and of the timed events he takes only the gifts of his first weeks, so others may be somewhat better off.
#pragma once
#include <climits>
#include <map>
#include <string>
#include <vector>

#include "standin/Game.h"

class Player {
 public:
  enum class Care { None, UntilChapterTwo, Always };  // for how long the player does more than attack and raid
  struct Habit {
    int visitsADay, fights;  // `fights` is the most that he fights in the campaign during one visit
  };
  static constexpr Habit kLongEvenings{3, INT_MAX}, kShortEvenings{1, 15};

  Player(Care care, int64_t seed, Habit habit = kLongEvenings);

  void visit();  // ends with the hours that pass until the next visit

  const Commander& commander() const { return *me_; }
  int64_t level() const { return me_->level(); }
  int64_t won() const;    // how many checkpoints
  int64_t scene() const;  // the scene of the next checkpoint
  Habit habit() const { return habit_; }
  int day() const { return 1 + visits_ / habit_.visitsADay; }
  std::vector<Value> formation() const;  // its tanks
  std::vector<Value> wornGear() const;
  int64_t usualPower() const;  // the fight power of a computer's commander of the player's level

  struct Score {
    int wins = 0, defeats = 0;
    int percent() const { return 100 * wins / std::max(wins + defeats, 1); }
  };
  std::map<std::string, Score> scores;  // by the server's method that fights, such as arena.attack
  int64_t firstDefeatAt = 0;            // the number of a checkpoint
  int64_t lackedGearAt = 0;             // the last level at which the player had nothing to put into some slot

 private:
  Value call(const std::string& method, const Value& p = Value::record()) { return game_.call(*me_, method, p); }
  bool tries(const std::string& method, const Value& p = Value::record()) { return !isRefusal(call(method, p)); }
  bool wins(const std::string& method, const Value& p, Value* reply = nullptr);
  bool cares() const { return care_ == Care::Always || (care_ == Care::UntilChapterTwo && scene() <= 4); }
  bool hasOpened(std::string_view function) const;

  void advance();
  void raid();

  void collect();
  void claimTasks();
  void unpack();
  void drawCards();

  void fightInArena();
  void fightClassicBattles();
  void repelInvader();
  void march();
  void exchange(const char* method, int blueprints, int cards);
  void mine();

  void lookAfterTanks();
  std::vector<Value> favourites() const;
  void spendSteel();
  void dismantle();
  void train();
  void lineUp();
  void shuffleTanks();
  // Changes the formation by formation.lineup. `way` is a LineupType, `other` a tank's unique id or another position.
  void move(int way, int position, const Value& other);
  void wearTheBest();
  bool strengthenTheCheapest();
  void seatPassengers();
  void research();

  Game game_;
  Commander* me_;
  const Care care_;
  const Habit habit_;
  int visits_ = 0;
  bool hasWon_ = false;  // the latest fight
};
