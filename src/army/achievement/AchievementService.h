#pragma once
#include "core/Http.h"

namespace achievement::AchievementService {

void getList(Answer answer);                         // all pictures and stars
void upgrade(int64_t achievementId, Answer answer);  // by one star

void getCommentList(int64_t tankId, int64_t page, Answer answer);
void addComment(int64_t tankId, const std::string& words, Answer answer);  // a fetched page brings it into the list
void addNice(int64_t tankId, const std::string& commentId, Answer answer);

}  // namespace achievement::AchievementService
