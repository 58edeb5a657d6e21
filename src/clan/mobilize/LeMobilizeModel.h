// The clan's mobilizations, and those that the player may found, as they stood when he opened the screen and as his own
// orders have changed them since.
#pragma once
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"

namespace mobilize {

// A kind of mobilization: a row of the table legion_sport.
const Value& getConfigById(int64_t id);
int64_t getMobiOpenLevel();  // of the clan

struct Prize {
  std::string silver;  // at the player's level, as it is shown
  int64_t contribution;
};
Prize foundersPrize(const Value& row);
Prize respondersPrize(const Value& row);

struct LeMobilizeEntity {
  enum Status { CanRespond, TakesPart, PrizeReady };

  std::string unique_id;  // "0" for one that he has just founded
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

  // Both leave out what the table doesn't know.
  std::vector<LeMobilizeEntity> mobiList;  // in the order in which they are shown
  std::vector<int64_t> initiate;           // the offers
  bool is_free = false;                    // their next refresh

  void init(const Value& reply);
  void updateInitiate(const Value& reply);
  void updateForCreate(int64_t id);
  void updateForJoin(const std::string& uid);
  void removeOneMobi(const std::string& uid);

  Leave getCreateStatus(int64_t id) const;
  Leave getJoinStatus(int64_t id) const;
  bool hasRefreshTips() const;  // an offer is too good to be given up unasked

 private:
  void sort();
};

inline LeMobilizeModel& mobilizations() { return model<LeMobilizeModel>(); }

}  // namespace mobilize
