// Players' comments on the kinds of tank, as far as they have been fetched from the server.
#pragma once
#include <map>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace achievement {

struct CommentEntity {
  Value id;  // as the server writes it
  std::string comment, nickname;
  std::string sec;  // the writer's game server
  int64_t niceNum, time;
  int64_t tankId, status, sendId;  // `sendId` is the writer's id
};

class CommentModel : public BaseModel {
 public:
  // Takes a page of comments. New comments join the end of the tank's list; of known ones only the number of likes
  // changes.
  void updateComment(int64_t tankId, const Value& page);
  void sort(int64_t tankId);  // comments with the most likes come first, and among equals the newest
  void like(int64_t tankId, const Value& id);

  const std::vector<CommentEntity>& commentList(int64_t tankId) { return comments_[tankId]; }
  // The number of the page after the one that was fetched last; below 1 if that was the last page.
  int64_t nextPage() const { return nextPage_; }
  bool hasNextPage() const { return nextPage_ > 0; }

 private:
  CommentEntity* find(int64_t tankId, const Value& id);

  std::map<int64_t, std::vector<CommentEntity>> comments_;
  int64_t nextPage_ = 1;
};

}  // namespace achievement
