// The greatest race, a contest between commanders of several servers, as the server last told it. Only the server moves
// it on; the screens count down and ask again.
#pragma once
#include <array>

#include "core/BaseModel.h"
#include "core/Http.h"
#include "core/ServerClock.h"
#include "rules/Race.h"

namespace race {

class GreatestRaceModel : public BaseModel {
 public:
  void update(const Value& race);

  Race::Status getCurrentStatus() const { return Race::Status(state("status").whole()); }
  Race::Round getCurrentStage() const { return Race::Round(state("stage").whole()); }
  Race::Action getCurrentAction() const { return Race::Action(state("action").whole()); }
  Race::Part getCurrentId() const { return Race::Part(state("part").whole()); }
  int64_t getCurrentMon() const { return state("month").whole(); }
  int64_t getEndTime() const;  // seconds left in the phase; below 0 when it is overdue
  static constexpr int64_t getDelayTime() { return 3; }
  bool isOverdue() const { return getEndTime() < -getDelayTime(); }

  bool errorStatus = false;       // the error dialog is open
  bool viewUpdateStatus = false;  // a refresh is under way, or the last one has failed

  // --- Entrants and ranks: rows {rank, rank_title, server_name, nickname, is_my, kid}. Indices count from 1, and `kid`
  // is the commander's id
  int64_t getLevelForSignUp() const { return state("sign_up_level").whole(); }
  int64_t getLevelForSupport() const { return state("support_level").whole(); }
  bool isSignUp() const { return getMyRank() > 0; }
  std::string getSignUpListByIdx(int index) const { return getRankByIndex(index)["nickname"].text(); }
  int getRankNum() const { return int(state("ranks").size()); }
  const Value& getRankByIndex(int index) const { return state("ranks")[index - 1]; }
  int64_t getMyRank() const { return state("my_rank").whole(); }
  std::string getNextMacthTitle() const { return state("next_title").text(); }

  // --- The match. Its sides are 0 (left) and 1 (right)
  const Value& getVsDataByUserIndex(int index) const { return match("sides")[index]; }
  bool isSupported() const { return isSupported_; }
  void addSupportByIndex(int index);
  int64_t getShowSupportNum(int index) const { return supporters_[index]; }
  void clearSupportNum() { supporters_ = {}; }
  std::string getScoreTip() const { return match("score_tip").text(); }
  std::string getFinalTitle() const { return match("final_title").text(); }
  std::string getRoundTitle() const { return match("round_title").text(); }
  bool isLeftPriority() const { return match("is_left_first").flag(); }
  bool isBetweenBattles() const;  // while a match is being paired, or between two games of the final
  bool isCalculateBattle() const;
  bool canOperMatchBtn() const { return !isCalculateBattle(); }
  const Value& getCombatParam() const { return match("id"); }
  // Whether the caller should now show this match's battle. True only at the first call for each match.
  bool claimCombat();
  // The id of a match whose battle is still to be shown, because the server went on before the player's screen had
  // noticed the end of the countdown. Empty if there is none.
  Value takeMissedCombat() { return std::exchange(missedCombat_, {}); }

  int shopSelectIndex = 1;

 private:
  const Value& state(std::string_view field) const { return race_[field]; }
  const Value& match(std::string_view field) const { return race_["match"][field]; }

  Value race_, claimedCombat_, missedCombat_;
  std::array<int64_t, 2> supporters_{};
  bool isSupported_ = false;
};

namespace GreatestRaceService {
void get(Answer answer, bool showLoading = false);
void sign(Answer answer);
void sync(Answer answer);
void support(int index, Answer answer);
// The reply has `month` and its `heroes`. `dir` asks for the month before or after (rules/Race.h), if it isn't empty.
void getHistory(int64_t month, const Value& dir, Answer answer);
void getLog(int64_t kid, const Value& month, Answer answer);  // the reply has the `user` and his `log`
void getCombat(const Value& id, Answer answer);               // the reply has a `fight_result`
void buy(const Value& id, Answer answer);
}  // namespace GreatestRaceService

}  // namespace race
