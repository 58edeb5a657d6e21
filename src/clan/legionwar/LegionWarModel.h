// The clan war as the server last told it.
#pragma once
#include <array>
#include <optional>
#include <vector>

#include "core/BaseModel.h"
#include "legion/LegionEntity.h"

namespace legionwar {

enum WarStage { STAGE_REST, STAGE_EARLY, STAGE_SEMI, STAGE_FINAL };
enum WarAction { ACTION_SIGN = 1, ACTION_PLAY, ACTION_END, ACTION_WATCH };

struct LeWarInfoEntity {
  void update(const Value& reply);  // fields that the reply doesn't have keep their value
  bool hasSignUp() const { return status == 1; }
  std::string getWarName() const;
  // The name of the stage before this one. During the qualifiers and on the day of rest that is the final.
  std::string getLastWarName() const;
  bool isFinalLastGrand() const { return stage != STAGE_SEMI && stage != STAGE_FINAL; }

  int64_t stage = STAGE_REST, action = 0, status = 0, round = 0;
};

// The final's bracket. `legion_list` has the names of the eight finalists, then the winners of the two semi-finals, of
// the match for the first place and of that for the third.
struct WarBracket {
  std::array<std::string, 12> legion_list;
  // For each of the first ten clans in `legion_list`, whether it has won: the eight finalists their quarter-finals, the
  // other two, always true, their semi-finals.
  std::array<std::optional<bool>, 10> angle_list;
  std::array<std::string, 8> combat_list;  // the keys of the matches that can be watched
  std::array<bool, 4> crown_list{};
};

// Quarter-finals, semi-finals, and a last round of two matches: for the first place, then for the third.
struct WarFinal {
  static constexpr int kRounds = 3;
  static std::string keyOf(const Value& match);  // the clans' ids, "12-7"; empty if one is missing

  int getStageForFinal() const;                       // the latest round, from 1
  Value matchOf(int64_t legion_id, int round) const;  // the clan's match; `sIndex` is its place in the round, from 1
  WarBracket bracket() const;

  Value final_results, legion_list;
};

struct WarShopRow {
  int64_t id, label, remain_num;
  Value price, goods;
};

bool isClosedWar();  // by the clan war's row in the table function_open; without that row the war is open

class LegionWarModel : public BaseModel {
 public:
  void init();  // called each time the player opens the clan war

  // --- The present stage
  void update(const Value& reply);
  void join(const Value& reply);
  void cancelJoin(const Value& reply);
  int getJoinNum() const { return int(joinList_.size()); }  // members who have signed up and aren't out yet
  bool showsJoinedOnly() const { return info.action == ACTION_PLAY || info.stage == STAGE_FINAL; }
  int getShownMemberNum() const { return showsJoinedOnly() ? getJoinNum() : int(memberList_.size()); }
  const legion::LegionUserEntity& getMemberByIdx(int index) const;
  int64_t getWatchCombatId() const;  // the player's last fight of the round, else the round's first; 0 without any

  LeWarInfoEntity info;
  int64_t legion_id = 0, member_len = 0, open_time = 0;
  std::vector<Value> resultsList;  // a heading, then the fights of the round
  WarFinal final;
  Value endInfo;  // the whole latest reply; once a stage has ended, it holds the rankings

  Value rankings;  // of each stage and of the whole war

  // --- The stage that ended last
  void initCombatList(const Value& reply);
  std::string getCombatTitle() const;
  bool isFinalStageCombat() const { return combatType_ == "three" && info.stage != STAGE_EARLY; }

  bool isHasCombat = false;
  std::vector<Value> combatList;  // from the last round to the first, each under its heading
  WarFinal lastFinal;

  // --- The shop
  void initShopList(const Value& reply);
  void dealShopBuy(int64_t id);

  std::vector<WarShopRow> shopList;
  int64_t shopEndTime = -1;

 private:
  void initMemberList(const Value& rows);

  Value dead_list_;
  std::vector<legion::LegionUserEntity> memberList_;
  std::vector<size_t> joinList_;  // the places in `memberList_` of the members whom getJoinNum() counts
  std::string combatType_;
};

inline LegionWarModel& war() { return model<LegionWarModel>(); }

// Numbers as texts for the player: "None" for those that aren't above 0.
std::string formattPoint(int64_t points);
std::string formattRank(int64_t rank);
std::string formattScore(int64_t score);
std::string formattScore(int64_t rank, int64_t stage);  // what a clan earns by that rank
Color getColorByRank(int64_t rank);

}  // namespace legionwar
