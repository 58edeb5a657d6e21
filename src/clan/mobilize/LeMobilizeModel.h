// The clan's mobilizations and those that the player can found. A mobilization is a goal that one member sets and
// others help to reach; all who took part get a prize.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace mobilize {

// A kind of mobilization: a row of the table legion_sport.
const Value& getConfigById(int64_t id);
int64_t getMobiOpenLevel();  // the clan's level from which it has mobilizations

struct Prize {
  std::string silver;  // the amount at the player's level, ready to be shown
  int64_t contribution;
};
Prize foundersPrize(const Value& row);
Prize respondersPrize(const Value& row);

struct LeMobilizeEntity {
  enum Status { CanRespond, TakesPart, PrizeReady };

  std::string unique_id;  // "0" for one that the player has just founded
  int64_t id = 0, user_id = 0;
  std::string name, headicon;  // the founder's
  int64_t num = 0;
  Status status = CanRespond;

  const Value& row() const { return getConfigById(id); }
  int64_t quality() const { return row()["quality"].whole(); }
  bool isJoin() const { return status == TakesPart; }
  bool isComplete() const { return num >= row()["params"].whole(); }
};

class LeMobilizeModel : public BaseModel {
 public:
  enum Leave { CAN_CREATE_JOIN = 1, ONLY_JOIN, NOT_CREATE_JOIN };
  static constexpr int64_t REFRESH_TIPS_QUALITY = 5;

  // Mobilizations that the table doesn't have are left out of both lists.
  std::vector<LeMobilizeEntity> mobiList;  // in the order in which they are shown
  std::vector<int64_t> initiate;           // the mobilizations that the player can found
  bool is_free = false;                    // whether the next refresh of these offers is free

  void init(const Value& reply);
  void updateInitiate(const Value& reply);
  void updateForCreate(int64_t id);
  void updateForJoin(const std::string& uid);
  void removeOneMobi(const std::string& uid);

  Leave getCreateStatus(int64_t id) const;
  Leave getJoinStatus(int64_t id) const;
  bool hasRefreshTips() const;  // an offer is so good that the player is asked before a refresh removes it

 private:
  void sort();
};

inline LeMobilizeModel& mobilizations() { return model<LeMobilizeModel>(); }

}  // namespace mobilize
