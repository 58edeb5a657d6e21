// The war between servers, as the server last told it, and the gifts that its winners have sent to all players. This
// client shows only the gifts (Welfare.h). The screens of the war would be a module of their own, which reads these
// fields and calls the service.
#pragma once
#include <map>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"

namespace arena {

// A participant of the war.
struct ServiceRankEntity {
  explicit ServiceRankEntity(const Value& entry) { update(entry); }
  void update(const Value& entry);  // fields that `entry` doesn't have keep their value

  Value kid, nickname, servicename, currentranking, is_bet;
};

// Functions that get a reply store it, whatever their names say; the requests are in ServiceWarService. Functions that
// need the player's record, `userinfo`, ignore a reply without it.
class ServiceWarModel : public BaseModel {
 public:
  // --- The player's standing
  void entryQualification(const Value& reply);
  void refersh(const Value& reply);
  Value kid, isBet, name, role, betinfo, service_user_list, findscore, myrank, myrewards, mysupports, endtime;
  Value pastrank, currentrank;

  // --- One page of participants, and what the player does with them
  void getRankList(const Value& reply);
  void bet(const Value& reply);
  void getBet(const Value& reply);
  void getFighting(const Value& reply);
  void BuyNum(const Value& reply);
  Value service_top_list, attend_list, cpage, datanum, userinfo, isbet, remaining;
  Value succ, sername, ranking, betreward, nickname, time;  // a bet's result
  Value success, consume, num;                              // the result of buying attempts

  // --- One page of reports
  void getWarDetail(const Value& reply);
  Value list, pages, Maxpage;

  // --- The shop
  static std::vector<Value> getLocalShopList();
  const Value& getShopList(const Value& reply);
  void BuyItems(const Value& reply);
  std::vector<Value> shopList;
  Value award, score;

  // --- Gifts
  void SetAllAwardsList(const Value& main = {}) { awards_ = getAll(main["welfalelist"]); }
  const std::vector<Value>& getAllAwardsList() const { return awards_; }
  void getReward(const Value& reply);
  Value gifts;

  // --- What the screens remember
  static std::vector<Value> getAll(const Value& data);
  void setChooseIndex(int index) { chooseIndex_ = index; }
  int getChooseIndex() const { return chooseIndex_; }
  void setAllAttendListNotBet();
  std::map<int64_t, ServiceRankEntity> attend_list_;

 private:
  void takeIndex(const Value& index);
  void takeStanding(const Value& info);

  std::vector<Value> awards_;
  int chooseIndex_ = 1;
};

// The requests credit all awards. The caller plays the `fight_result` of a reply.
namespace ServiceWarService {
void getList(Answer answer);
void getRankList(int64_t page, Answer answer);
void Bet(int64_t targetkid, Answer answer);
void Battle(int64_t targetkid, int64_t currentranking, int64_t targetcurrentranking, Answer answer);
void BuyBattleNum(int64_t type, Answer answer);
void ShopList(Answer answer);
void Buyitems(int64_t goodid, Answer answer);
void WatchDetailList(int64_t page, Answer answer);
void WatchDetail(int64_t battleid, Answer answer);
void GetAwards(Answer answer);  // the prize of the player's bet
void GetAllAwards(Answer answer, bool show);
}  // namespace ServiceWarService

}  // namespace arena
