// The requests for the training grounds. Before `answer` is called, slots and tanks are up to date.
#pragma once
#include "core/Http.h"

namespace training::TrainingService {

void getTrainInfo(Answer answer);

void unLockTrain(int slot, Answer answer);
void updateTrain(int slot, Answer answer);  // raises the slot to its next class

void startTrain(int slot, int64_t tankUid, int type, Answer answer);
// After stopTrainOrReceive, rapidTrain and massRapid, the model has the tank's gains, the red dot is up to date, and
// GARAGE_UPDATE has been dispatched.
void stopTrainOrReceive(int slot, Answer answer);
void rapidTrain(int slot, Answer answer);
// Feeds packs of experience cards to the tank in a slot. `tanks` names other tanks to feed to it, too, by their unique
// ids: "12|57".
void massRapid(int slot, const std::string& cardOptions, Answer answer, const std::string& tanks = "");

void reform(int64_t tankUid, Answer answer);

}  // namespace training::TrainingService
