// The small games: gunner training, the assembly call, war mobilisation, the daily review, the pot and the quiz.
#pragma once
#include "standin/Ranking.h"
#include "standin/events/Event.h"

namespace games {

void addGunnerTrain(Game& game);
void addAssembly(Game& game);
void addArmyAssault(Game& game);
void addInspection(Game& game);
void addPot(Game& game);
void addQuiz(Game& game);

// --- What the games share

// Registers a method of an event, which is refused while the event isn't on.
void onEventMethod(Game& game, const char* event, const std::string& method, Game::Order order);

Value multiplied(const Value& awards, double factor);

// A game's ranking, the best first: the players of the viewer's server who have points, and some of the computer's
// commanders, so that nobody competes alone. The best of the computer's has `best` points, the others have fewer.
Ranking standings(Game& game, const Commander& viewer, int64_t best,
                  const std::function<int64_t(const Commander&)>& pointsOf);

}  // namespace games
