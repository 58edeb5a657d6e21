// Plays a battle between two clans or teams: their members duel on three tracks, and those who haven't fought yet wait
// in a list on either side.
#pragma once
#include "groupwar/GroupWar.h"
#include "ui/BaseView.h"

namespace groupwar {

class BattleView : public BaseView, GroupWarManager::View {
 public:
  static std::vector<std::string> largePictures();

  explicit BattleView(WarGroupModel match);
  void onEnter() override;
  void onExit() override;

 private:
  struct Track {
    Node* node;  // the duel is played as motions of this node
    std::array<Ref<>, 2> squads, wrecks;
    Value duel;
    size_t round = 0;
  };
  void play(int track, const Value& duel, std::optional<GroupWarManager::Move> move) override;
  void playNextRound(int track) override;
  void updateMemberList() override;

  void announceField();
  void bringIn(int track, Side side);
  void endDuel(int track);
  void showResult();
  void close();
  void setSpeed(int speed);

  WarGroupModel match_;
  const std::optional<Side> own_;  // the player's own side; a spectator has none
  GroupWarManager manager_{match_, *this};
  std::array<Track, kTracks> tracks_;
};

}  // namespace groupwar
