// The player's clan and its club, in whose rooms members donate, harvest, play dice and hold banquets, as the last
// replies have told them.
#pragma once
#include <optional>
#include <vector>

#include "core/BaseModel.h"
#include "legion/LegionEntity.h"

namespace legion {

class LegionModel : public BaseModel {
 public:
  // --- Membership
  LegionUserEntity commander;  // the player as a member
  LegionEntity hisLegion;
  std::vector<LegionEntity> legions;  // one page of all clans
  int64_t curPage = 1, countPage = 1;
  std::vector<LegionUserEntity> memberList, applyList;
  Value skillLevels;  // the levels of the player's clan skills, by the ids in legion_skill

  void init(const Value& reply);
  void updateMembership(const Value& news);  // any reply may tell that the player has got or lost a clan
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
  static std::vector<Value> clubList();  // the club's rooms
  static Color getColorByIdx(int64_t tier);

  int64_t harvestsLeft = 0;         // of the whole clan, today
  bool isGetFarm = false;           // whether the player has harvested today
  std::vector<Value> farmMessages;  // the latest first
  void initFarmData(const Value& reply);

  struct Milestone {
    int64_t score = 0, num = 0;
    bool have_get = false;
  };
  static constexpr size_t kRankPrize = 2;  // the index of the prize for yesterday's rank, after the two milestones
  Milestone diceAward[kRankPrize];         // the prizes for today's score; the higher score comes first
  Value diceRankList, rand_ret;            // today's ranking, and the three faces of the player's latest throw
  void initDiceData(const Value& reply);
  std::string getDiceNotAwardMsg(size_t prize) const;  // why the prize can't be claimed; empty if it can
  bool canGetDiceAward(size_t prize) const { return getDiceNotAwardMsg(prize).empty(); }
  void updateDiceAward(size_t prize);  // marks the prize as claimed

  // In the vault: the members ranked by contribution, the player's daily salary, and the prices of donations.
  Value bankLog, salay, bank_cost_arr;
  void updateBankData(const Value& reply);

  struct PartyAward {
    int64_t silver, legionExp;
  };
  int64_t partyTimes = 0;                // how many banquets the player can still host today
  Value partyUserList, openPartyList;    // while the player sits at a banquet, `openPartyList` holds only this one
  std::optional<PartyAward> partyAward;  // what the last banquet brought, until the player has been told
  void updatePartyData(const Value& reply);
  void updatePartyForJoin(Value reply);
  void updatePartyForCreate(int64_t tag, const Value& reply);
};

inline LegionModel& clan() { return model<LegionModel>(); }

}  // namespace legion
