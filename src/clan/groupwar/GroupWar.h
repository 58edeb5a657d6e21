// The playback of a battle between two clans or teams. The server sends it whole: it consists of fields, which the
// player knows as waves, one after the other. Each field has a queue of duels for each of three tracks, counted from 0.
// The model holds what hasn't been played yet; the manager hands it to a view step by step.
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

// A field of a record for one side: of(Def, duel, "kid") is the duel's `def_kid`.
inline const Value& of(Side side, const Value& record, const std::string& field) {
  return record[(side == Att ? "att_" : "def_") + field];
}
inline Side winnerOf(const Value& duelOrMatch) { return duelOrMatch["is_win"].whole() == 1 ? Att : Def; }

// The battle. Playing removes the duels, so every playback has a model of its own.
struct WarGroupModel {
  void initWarData(const std::string& war_key, const Value& reply);  // `war_key` holds the ids of both clans: "12-7"
  void setBattleAward(const Value& list) { award = list; }           // the award has been credited already
  void removeFromMemberList(Side side, int64_t kid);

  struct Clan {
    int64_t id = 0;  // 0 for a team that has formed for this battle only
    std::string name;
    std::vector<Value> members;  // those who haven't fought yet
    int duelsWon = 0;            // in the whole battle
  };
  std::array<Clan, 2> clans;
  Side winner = Att;
  int64_t win_max = 0;  // after how many won duels a member leaves the battle
  std::vector<std::array<std::deque<Value>, kTracks>> fields;
  Value award;  // what the player gets for the battle; shown at the end
};

class GroupWarManager {
 public:
  struct Move {
    Side prefix;
    int last_track;
  };
  class View {
   public:
    // Shows a duel's first round. `move` tells of a member who comes over from another track; if both do, the duel is
    // announced twice.
    virtual void play(int track, const Value& duel, std::optional<Move> move) = 0;
    virtual void playNextRound(int track) = 0;
    virtual void updateMemberList() = 0;

   protected:
    ~View() = default;
  };
  GroupWarManager(WarGroupModel& model, View& view) : model_(model), view_(view) {}

  // Starts a field. Call it at first, and again after each WAR_GROUP_FIELD. This and `next` may dispatch that event, or
  // WAR_GROUP_END.
  void start();
  void next(int track);  // called when a round on that track has been shown
  int fieldNumber() const { return int(field_) + 1; }

  // The members on a track, attacker and defender; 0 for nobody.
  std::array<int64_t, 2> getUserFormation(int track) const { return {standing_[Att][track], standing_[Def][track]}; }
  void setUserFormation(Side side, int track, int64_t kid) { standing_[side][track] = kid; }
  void exchangeUserFormation(Side side, int source) { setUserFormation(side, source, 0); }  // a member leaves the track

 private:
  void playNext(int track);
  bool dealPlay(Side side, const Value& duel, int track);
  void dealFieldEnd();

  WarGroupModel& model_;
  View& view_;
  size_t field_ = 0;
  std::array<size_t, kTracks> roundsLeft_{};  // including the round that is being shown
  std::array<bool, kTracks> isStopped_{};
  std::array<std::array<int64_t, kTracks>, 2> standing_{};  // by side: the member on each track
};

}  // namespace groupwar
