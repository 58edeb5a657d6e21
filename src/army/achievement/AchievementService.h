#pragma once
#include "core/Http.h"

namespace achievement::AchievementService {

void getList(Answer answer);                         // fetches all of the player's pictures and stars
void upgrade(int64_t achievementId, Answer answer);  // buys the achievement's next star

void getCommentList(int64_t tankId, int64_t page, Answer answer);
// The new comment is shown only once its page is fetched again.
void addComment(int64_t tankId, const std::string& words, Answer answer);
void addNice(int64_t tankId, const Value& commentId, Answer answer);

}  // namespace achievement::AchievementService
