// The player's clan and its club, as the last replies have told them.
#pragma once
#include <optional>
#include <vector>

#include "core/BaseModel.h"
#include "legion/LegionEntity.h"

namespace legion {

class LegionModel : public BaseModel {
 public:
  // --- Membership
  LegionUserEntity commander;  // the player
  LegionEntity hisLegion;
  std::vector<LegionEntity> legions;  // one page of them
  int64_t curPage = 1, countPage = 1;
  std::vector<LegionUserEntity> memberList, applyList;
  Value skillLevels;  // the player's, by the rows of legion_skill

  void init(const Value& reply);
  void updateMembership(const Value& news);  // any reply may tell that others have taken him in, or out
  void updateCommander(const Value& reply);
  void updateHisLegion(const Value& reply);
  void initLegionList(const Value& reply);
  void initMemberList(const Value& reply);
  void initApplyList(const Value& reply);
  void updateApplyList(int64_t legionId, const Value& reply);
  void removeApplyData(int64_t kid);
  void clearApplist();
  void removeMemberEntity(int64_t kid);

  std::string getPageInfo() const;
  bool hasLastPage() const { return curPage > 1; }
  bool hasNextPage() const { return countPage > curPage; }
  static std::string canNotPkPostDes();

  // --- The club
  static std::vector<Value> clubList();  // its rooms
  static Color getColorByIdx(int64_t tier);

  int64_t harvestsLeft = 0;
  bool isGetFarm = false;
  std::vector<Value> farmMessages;  // the latest first
  void initFarmData(const Value& reply);

  struct Milestone {
    int64_t score = 0, num = 0;
    bool have_get = false;
  };
  static constexpr size_t kRankPrize = 2;  // the prize for the last rank follows the milestones
  Milestone diceAward[kRankPrize];         // the higher first
  Value diceRankList, rand_ret;
  void initDiceData(const Value& reply);
  std::string getDiceNotAwardMsg(size_t prize) const;  // empty when it can be claimed
  bool canGetDiceAward(size_t prize) const { return getDiceNotAwardMsg(prize).empty(); }
  void updateDiceAward(size_t prize);  // it is claimed

  Value bankLog, salay, bank_cost_arr;
  void updateBankData(const Value& reply);

  struct PartyAward {
    int64_t silver, legionExp;
  };
  int64_t partyTimes = 0;
  Value partyUserList, openPartyList;    // while he sits at one, it is the only one
  std::optional<PartyAward> partyAward;  // until he has been told
  void updatePartyData(const Value& reply);
  void updatePartyForJoin(Value reply);
  void updatePartyForCreate(int64_t tag, const Value& reply);
};

inline LegionModel& clan() { return model<LegionModel>(); }

}  // namespace legion
