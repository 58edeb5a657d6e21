// The campaign's requests. Before `answer` is called, the progress is up to date and the awards are credited. The
// comments behind the functions name the fields of the reply that the caller reads.
#pragma once
#include "core/Http.h"

namespace campaign::CampaignService {

void getMainData(Answer answer);
void toBattle(int64_t checkpointId, Answer answer);  // `fight_result`
// A raid. `list` has the runs by their numbers from 1, each with `award` and `user_exp`.
void autoFight(int64_t checkpointId, int runs, Answer answer);
void getPower(int64_t checkpointId, Answer answer);  // `fight_power`

void getSceneAward(int64_t sceneId, Answer answer);      // `award`
void getChapterAward(int64_t chapterId, Answer answer);  // `award`

// How other commanders have won. The reply to passReport has a `list` with their `nickname`, `level` and `kid` (the
// commander's id), the reply to passReportDetail the `fight_result` of one of them.
void passReport(int64_t checkpointId, Answer answer);
void passReportDetail(int64_t checkpointId, int64_t kid, Answer answer);

}  // namespace campaign::CampaignService
