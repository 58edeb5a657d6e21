// This week's clan war. The world keeps who has signed up and, from the end of each stage's sign-up on, the stage's
// roster: its teams, with the players' tanks as they were then. All results follow from the rosters, and are told as
// their time comes.
// Last week's rosters are kept, too, for its rankings stand until there are new ones.
#pragma once
#include <map>
#include <optional>

#include "standin/legion/Clan.h"
#include "standin/legionwar/Schedule.h"

namespace legionwar {

// Deeds
inline constexpr std::string_view kSignedUp = "signed up for the clan war";

enum Week { kThisWeek, kLastWeek };

class War {
 public:
  explicit War(Game& game) : game_(game) {}
  Game& game() const { return game_; }

  // --- The war's time

  int64_t moment() const { return time() % kWeek; }
  Phase phase() const { return phaseAt(moment()); }
  int64_t worldTimeOf(int64_t later) const { return worldTime() + later - moment(); }
  bool isOver(Stage stage, Week week = kThisWeek) const { return week == kLastWeek || moment() >= roundsEnd(stage); }

  // Draws up the rosters and pays the awards that are due by now. Call this before anything else.
  void catchUp();
  static constexpr char kAppointment[] = "clan war goes on";  // made only while a player waits for a roster or awards

  // Moves the war to that moment of its week, for the lever `war`, a test command. The commander `kid` and his clan
  // take part in what is skipped, and the clan gets into the final. Going back begins the war anew.
  void jumpTo(int64_t moment, const legion::Clan& clan, int64_t kid);

  // --- Signing up

  void signUp(Stage stage, const legion::Clan& clan, int64_t kid);
  void withdraw(Stage stage, int64_t kid);
  std::vector<int64_t> entrantsOf(Stage stage, const legion::Clan& clan);

  // --- Results

  const Contest& contest(Stage stage, Week week = kThisWeek);  // whole, also the rounds that are not to be told yet
  int64_t roundsFought(Stage stage) const;
  Ranking clansOverall(Week week = kThisWeek, Stage last = kFinal);  // by the stages that are over
  Ranking commandersOverall(Week week = kThisWeek);
  Ranking finalists();  // in the order of the bracket

  int64_t combatId(Stage stage, size_t duel) const;
  std::optional<battle::Fight> fightOf(int64_t combatId);  // nothing until its round is over

 private:
  int64_t time() const;
  Value stored(Stage stage, Week week = kThisWeek) const;
  void store(Stage stage, std::string_view field, const Value& value);
  void turnWeek();
  void settleUntil(int64_t moment);
  void appointNext();
  Value drawUpRoster(Stage stage);
  Fighter fighterOf(int64_t kid, int64_t clan, const Value& roster);
  void payAwards(Stage stage);

  Game& game_;

  // Results that have been derived from rosters. They are no part of the world, so a refusal needn't undo them.
  struct Fought {
    Value roster;
    Contest contest;
  };
  std::map<std::pair<Week, Stage>, Fought> fought_;
  std::map<int64_t, Fighter> computersFighters_;
};

void installShop(Game& game);

}  // namespace legionwar
