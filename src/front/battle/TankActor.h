// One tank or boss on the battlefield: it idles, fires, is hit, shows numbers and signs, and ends as a wreck or backs
// away. It decides nothing; `refresh` shows the tank as the round manager says it is.
#pragma once
#include "battle/BattleConfig.h"
#include "battle/CombatRecord.h"
#include "engine/Effect.h"
#include "engine/FrameAnimation.h"
#include "tank/Avatar.h"

namespace battle {

class BattleField;

class TankActor : public Node {
 public:
  // The tank's effects and signs are nodes of `formation`, beside the tank, so that no other tank covers them.
  TankActor(const BattleTankEntity& tank, BattleField& field, Node& formation);

  void refresh(const BattleTankEntity& tank);

  void driveIn();
  void shoot(int64_t skillId, int shots);
  void hurt(int64_t skillId);
  void update(const TankUpdate& update);
  void feedback(const OwnItem& effect);
  void showHPTip(int64_t change);
  void recover(int64_t blood, int64_t morale);
  void retreat();
  void makeWay();  // removes its last numbers: a reinforcement takes its place, or the sum for a skipped wave is shown

  bool isWreck() const { return dead_; }
  Point muzzle() const;  // `muzzle` and `hitPoint` are points on the field
  Point hitPoint() const { return rest() + hitAt_; }

  // For the screens of modules: a fight never uses these movements and effects by itself.
  void move(BattleConfig::Direction direction, float duration, float distance, std::function<void()> callback = {});
  void showTrack();  // leaves tracks on the ground, until hideTrack is called or the tank is removed
  void hideTrack() { tracks_.stop(); }
  void playShell();       // the gun ejects an empty case
  void stopRecoil();      // the tank stays where the recoil has thrown it
  void skill_334_from();  // the effect of a skill that makes its side's shots critical

 private:
  struct Traits;
  static const Traits& traitsOf(BattleTankEntity::Kind kind);

  void createBody();
  void createSigns(const BattleTankEntity& tank);
  void drift();
  void fire();
  void die();
  void standDown();
  void leaveSmoke(Point at);
  void smoulder();

  std::array<Node*, 3> parts() { return {this, &effects_, &signs_}; }
  std::vector<Point> muzzles() const;
  Point rest() const;  // the tank's place, including its drift
  void move(const Motion& motion);
  void popupTip(Own<Node> tip, float height, float delay = 0, bool isStrong = false);

  BattleField& field_;
  const Side side_;
  const int pos_;
  const Traits& traits_;
  const int64_t icon_;
  const tank::Avatar avatar_;
  const Value& res_;  // the tank's row of tank_res
  Point home_;
  const Point hitAt_;

  Node& effects_;
  Node& signs_;
  MotionHandle steppingBack_;
  Ref<Sprite> body_, disarmMark_;
  Ref<FrameAnimation> barrel_;
  Ref<Effect> dust_, shield_, smoke_;
  Ref<> bloodBar_, moraleBar_;
  std::vector<Ref<>> tips_;
  MotionHandle drifting_, tracks_, burst_;
  std::vector<MotionHandle> recoils_;
  float drifted_ = 0;  // how far it has moved from its place, towards the enemy
  int64_t blood_;      // the hit points that its bar shows
  bool isBattered_ = false, dead_ = false;
};

}  // namespace battle
