// What players say about the kinds of tank, as far as its pages have been fetched.
#pragma once
#include <map>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace achievement {

struct CommentEntity {
  std::string id, comment, nickname;
  std::string sec;  // the writer's game server
  int64_t niceNum, time;
  int64_t tankId, status, sendId;  // the last is the writer
};

class CommentModel : public BaseModel {
 public:
  // Takes a page of comments. New ones join the end of the tank's list; of those that are there already only the likes
  // change.
  void updateComment(int64_t tankId, const Value& page);
  void sort(int64_t tankId);  // the best liked first, and of those the newest
  void like(int64_t tankId, const std::string& id);

  const std::vector<CommentEntity>& commentList(int64_t tankId) { return comments_[tankId]; }
  int64_t nextPage() const { return nextPage_; }  // after the one that came last
  bool hasNextPage() const { return nextPage_ > 0; }

 private:
  CommentEntity* find(int64_t tankId, const std::string& id);

  std::map<int64_t, std::vector<CommentEntity>> comments_;
  int64_t nextPage_ = 1;
};

}  // namespace achievement
