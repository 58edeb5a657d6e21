// One side's half of the battlefield: the moving ground, everything that lies on it, and the formation.
#pragma once
#include <array>

#include "battle/TankActor.h"
#include "engine/Motion.h"
#include "engine/Node.h"

namespace battle {

class BattleField : public Node {
 public:
  // The ground's picture is added to `grounds`, which lies beneath both halves, so that it never covers shots that
  // cross the middle.
  BattleField(Side side, int bgId, Node& grounds);

  void deploy(const std::vector<BattleTankEntity>& tanks);  // a new formation drives in
  void clear();                                             // removes the formation, while the ground moves on
  TankActor& addTank(const BattleTankEntity& tank);
  TankActor& actor(const BattleTankEntity& tank);  // adds the tank now if adding it has failed before
  void soundTracks() const;                        // plays the sound of its moving tanks

  // --- The ground
  void hurt(int pos, int64_t skillId);
  void showCrater(int pos);
  void raiseDust(Point at);
  void leaveTracks(Point at);
  void shake();

  Point gridPoint(int pos) const;
  Point targetPoint(int pos) const;  // where shells strike: the tank at `pos`, or else the ground
  Point groundWay() const;           // the direction in which the ground moves, one unit long
  Motion leave() const;              // moves a node with the ground until it is out of sight, and removes it

 private:
  Own<Node> createMap(int bgId) const;

  const Side side_;
  const Point offset_;  // the distance at which the ground's picture repeats, in the direction of its motion
  Node &map_, &ground_;
  Ref<> formation_;
  std::array<Ref<TankActor>, kPositions + 1> actors_;  // by position
};

}  // namespace battle
