/*
 * Sends the manual's requests to the server and puts what comes back into AchievementModel or
 * CommentModel. Where a reply changes a model, a handler here does it, and the caller's Answer is
 * passed along for the caller's own follow-up.
 */
#include "achievement/AchievementService.h"

#include "achievement/AchievementModel.h"
#include "achievement/CommentModel.h"
#include "core/EventUtil.h"
#include "core/TextUtil.h"

namespace achievement {

namespace {
constexpr TextId kCommentSent = 1045_text;
}

void AchievementService::getList(Answer answer) { Http::ask("User.handbook", {}, {}, std::move(answer)); }

void AchievementService::upgrade(int64_t achievementId, Answer answer) {
  // The event goes out last because its listeners read the new star from the model. `true` keeps
  // pictures in the reply from being announced. The star is written without a check here, hence
  // its place among the essentials.
  const auto take = [achievementId](const Value& reply) {
    model<AchievementModel>().setStar(achievementId, reply["star"].whole());
    model<AchievementModel>().update(reply, true);
    EventUtil::dispatch(EventUtil::ACHIEVEMENT_RESCOURES_CHANGE);
  };
  Http::send("User.achieve_up", Value::record({{"achieve_id", achievementId}}), take, std::move(answer),
             {.essentials = {"star"}});
}

void AchievementService::getCommentList(int64_t tankId, int64_t page, Answer answer) {
  const auto take = [tankId](const Value& reply) { model<CommentModel>().updateComment(tankId, reply); };
  Http::ask("User.comment_list", Value::record({{"tank_id", tankId}, {"page", page}}), take, std::move(answer));
}

void AchievementService::addComment(int64_t tankId, const std::string& words, Answer answer) {
  const auto confirm = [](const Value&) { hint(text(kCommentSent)); };
  Http::send("User.handbook_comment", Value::record({{"tank_id", tankId}, {"comment", words}}), confirm,
             std::move(answer));
}

void AchievementService::addNice(int64_t tankId, const Value& commentId, Answer answer) {
  // Captures a copy of the id, as the caller's reference may be gone when the reply comes.
  const auto take = [=](const Value&) { model<CommentModel>().like(tankId, commentId); };
  Http::send("User.handbook_nice", Value::record({{"id", commentId}}), take, std::move(answer));
}

}  // namespace achievement
