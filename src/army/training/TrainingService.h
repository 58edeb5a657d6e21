// What the player asks of the training grounds. Slots, tanks and the red dot are up to date when the caller hears back.
#pragma once
#include "core/Http.h"

namespace training::TrainingService {

void getTrainInfo(Answer answer);

void unLockTrain(int slot, Answer answer);
void updateTrain(int slot, Answer answer);  // to its next class

void startTrain(int slot, int64_t tankUid, int type, Answer answer);
// After these three the model tells the gains, and GARAGE_UPDATE has been heard.
void stopTrainOrReceive(int slot, Answer answer);
void rapidTrain(int slot, Answer answer);
// Besides cards it may be fed other tanks, by their unique ids: "12|57".
void massRapid(int slot, const std::string& cardOptions, Answer answer, const std::string& tanks = "");

void reform(int64_t tankUid, Answer answer);

}  // namespace training::TrainingService
