// A clan, and one of its members.
#pragma once
#include <string>

#include "base/Value.h"
#include "engine/Geometry.h"
#include "rules/Legion.h"

namespace legion {

struct LegionEntity {
  explicit LegionEntity(const Value& data = {});
  void update(const Value& data);  // fields that `data` doesn't have keep their value

  int64_t id = 0, level = 0, exp = 0, rank = 0, boss_kid = 0, create_t = 0;
  int64_t user_count = 0, user_max = Legion::kMostMembers;
  std::string name, boss_name, notice;
  bool is_apply = false;  // the player has applied to it

  std::string getNotice() const;  // the usual one if the clan has none of its own
  double getExpPerNum() const;    // the progress to the next level, in percent
  std::string getExpPerDesc() const;
  bool isFull() const { return user_count >= user_max; }
  std::string getCountDesc() const;
  Color getCountColor() const { return isFull() ? Color{248, 19, 2} : Color{2, 250, 4}; }
  std::string getRankIcon() const;
  std::string getRankDesc() const;  // empty where the icon shows the rank
};

struct LegionUserEntity {
  explicit LegionUserEntity(const Value& data = {});
  void update(const Value& data);  // fields that `data` doesn't have keep their value

  int64_t legion_id = 0, kid = 0, level = 0, contribution = 0;
  int64_t user_score = Legion::kPrivate;  // the member's post
  int64_t t = 0;                          // seconds since the member's last login
  int64_t status = 0;
  std::string name, headicon;

  bool isJoin() const { return legion_id > 0; }
  bool hasSignUp() const { return status == 1; }  // for the clan war
  std::string getContributionStr() const;
  std::string getHeadIcon() const;
  std::string getLastSeen() const;
  std::string getPostName() const;
  std::string getNextPostName() const;
  bool canAudit() const { return Legion::canAudit(user_score); }
  bool canModify() const { return Legion::canModify(user_score); }
  bool isCanPk() const;  // whether he may challenge the holder of the next higher post

  // --- Fields that the server tells only of the player himself
  bool has_get_salay = false;
  // The dice game: throws left today, his score and rank of today (`my`) and of yesterday (`ago`), and whether he has
  // claimed the prize for yesterday's rank.
  int64_t d_use_times = 0, d_my_score = 0, d_my_rank = 0, d_ago_score = 0, d_ago_rank = 0;
  bool d_ago_rank_award = false;
  void updataDiceData(const Value& data);
  bool in_party = false;
  int64_t party_master_id = 0;
  bool isPartyMaster() const;
};

std::string postName(int64_t post);
int64_t dicePrizeOf(int64_t rank);  // how many diamonds a rank in the dice game earns

}  // namespace legion
