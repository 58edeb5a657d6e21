/*
 * Collects comments by kind of tank and remembers which page to ask for next. Lists grow at the
 * end and change their order only in sort(). Asking for a tank without comments creates an empty
 * list for it.
 */
#include "achievement/CommentModel.h"

#include <algorithm>

namespace achievement {

void CommentModel::updateComment(int64_t tankId, const Value& page) {
  // Without a next page in the reply this becomes -1, and hasNextPage() turns false.
  nextPage_ = page["nextpage"].whole(-1);
  for (const Value& record : page["list"].items()) {
    if (CommentEntity* known = find(tankId, record["_id"]))
      known->niceNum = record["nice_num"].whole(known->niceNum);
    else
      comments_[tankId].push_back({.id = record["_id"],
                                   .comment = record["comment"].text(),
                                   .nickname = record["nickname"].text(),
                                   .sec = record["sec"].text(),
                                   .niceNum = record["nice_num"].whole(),
                                   .time = record["t"].whole(),
                                   .tankId = record["tank_id"].whole(),
                                   .status = record["status"].whole(),
                                   .sendId = record["send_id"].whole()});
  }
}

void CommentModel::sort(int64_t tankId) {
  // Pairs are compared from the greatest down: 5 likes at time 200, then 5 likes at time 100, then
  // 4 likes at time 900.
  std::ranges::stable_sort(comments_[tankId], std::greater(),
                           [](const CommentEntity& comment) { return std::pair(comment.niceNum, comment.time); });
}

void CommentModel::like(int64_t tankId, const Value& id) {
  // An unknown id is ignored, and the limit prevents signed overflow.
  if (CommentEntity* comment = find(tankId, id); comment && comment->niceNum < INT64_MAX) ++comment->niceNum;
}

// The pointer leads into the vector, so don't keep it across updateComment() or sort().
CommentEntity* CommentModel::find(int64_t tankId, const Value& id) {
  const auto found = std::ranges::find(comments_[tankId], id, &CommentEntity::id);
  return found == comments_[tankId].end() ? nullptr : &*found;
}

}  // namespace achievement
