// One side's half of the battlefield: a ground that rolls by without end, what lies on it, and the formation above.
#pragma once
#include <array>

#include "battle/TankActor.h"
#include "engine/Motion.h"
#include "engine/Node.h"

namespace battle {

class BattleField : public Node {
 public:
  BattleField(Side side, int bgId, Node& grounds);  // which lie beneath both halves, for shots cross the middle

  void deploy(const std::vector<BattleTankEntity>& tanks);  // a new formation slides in
  void clear();                                             // the formation goes; the ground rolls on
  TankActor& addTank(const BattleTankEntity& tank);
  TankActor& actor(const BattleTankEntity& tank);  // one that failed to appear when it came does so now
  void soundTracks() const;                        // of its tanks, on the move

  // --- The ground
  void hurt(int pos, int64_t skillId);
  void showCrater(int pos);
  void raiseDust(Point at);
  void leaveTracks(Point at);
  void shake();

  Point gridPoint(int pos) const;
  Point targetPoint(int pos) const;  // where a shell strikes the tank there, or the ground
  Point groundWay() const;           // one step of the ground
  Motion leave() const;              // with the ground, out of sight and off the stage

 private:
  Own<Node> createMap(int bgId) const;

  const Side side_;
  const Point offset_;  // along which the ground repeats, and the way it rolls
  Node &map_, &ground_;
  Ref<> formation_;
  std::array<Ref<TankActor>, kPositions + 1> actors_;  // by position
};

}  // namespace battle
