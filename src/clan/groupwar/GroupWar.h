// A match comes as a whole: fields, each with a queue of duels for each of three tracks. The model holds what is still
// to be played, and the manager feeds it to a view. Tracks are counted from 0.
#pragma once
#include <array>
#include <deque>
#include <optional>
#include <vector>

#include "base/Value.h"

namespace groupwar {

inline constexpr int kTracks = 3;
enum Side { Att, Def };
inline constexpr Side kSides[] = {Att, Def};

// What a reply tells of one side: of(Def, duel, "kid") is its `def_kid`.
inline const Value& of(Side side, const Value& record, const std::string& field) {
  return record[(side == Att ? "att_" : "def_") + field];
}
inline Side winnerOf(const Value& duelOrMatch) { return duelOrMatch["is_win"].whole() == 1 ? Att : Def; }

// Playing uses it up, so each playback has its own: a late reply cannot change the match that is on the screen.
struct WarGroupModel {
  void initWarData(const std::string& war_key, const Value& reply);  // the key tells the clans' ids: "12-7"
  void setBattleAward(const Value& list) { award = list; }           // credited already
  void removeFromMemberList(Side side, int64_t kid);

  struct Clan {
    int64_t id = 0;  // 0 for a team that has met for this battle alone
    std::string name;
    std::vector<Value> members;  // who have yet to fight
    int duelsWon = 0;            // in the whole match
  };
  std::array<Clan, 2> clans;
  Side winner = Att;
  int64_t win_max = 0;  // after so many wins a member leaves the field
  std::vector<std::array<std::deque<Value>, kTracks>> fields;
  Value award;  // what he gets for it; shown at the end
};

class GroupWarManager {
 public:
  struct Move {
    Side prefix;
    int last_track;
  };
  class View {
   public:
    // Shows a duel's first round. A duel to which both members come from other tracks is announced twice.
    virtual void play(int track, const Value& duel, std::optional<Move> move) = 0;
    virtual void playNextRound(int track) = 0;
    virtual void updateMemberList() = 0;

   protected:
    ~View() = default;
  };
  GroupWarManager(WarGroupModel& model, View& view) : model_(model), view_(view) {}

  // At first, and after each WAR_GROUP_FIELD. That and WAR_GROUP_END are told from within these two calls.
  void start();
  void next(int track);  // a round has been shown there
  int fieldNumber() const { return int(field_) + 1; }

  // Who stands on a track, attacker and defender; 0 for nobody.
  std::array<int64_t, 2> getUserFormation(int track) const { return {standing_[Att][track], standing_[Def][track]}; }
  void setUserFormation(Side side, int track, int64_t kid) { standing_[side][track] = kid; }
  void exchangeUserFormation(Side side, int source) { setUserFormation(side, source, 0); }  // he leaves it

 private:
  void playNext(int track);
  bool dealPlay(Side side, const Value& duel, int track);
  void dealFieldEnd();

  WarGroupModel& model_;
  View& view_;
  size_t field_ = 0;
  std::array<size_t, kTracks> roundsLeft_{};  // with the one that is shown
  std::array<bool, kTracks> isStopped_{};
  std::array<std::array<int64_t, kTracks>, 2> standing_{};  // by side: who stands on each track
};

}  // namespace groupwar
