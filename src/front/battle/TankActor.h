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
  // Its effects and its signs stand in `formation` beside it, so that no other tank's hull can cover them.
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
  void makeWay();  // its last numbers go: a reinforcement or the fight's sum takes their place

  bool isWreck() const { return dead_; }
  Point muzzle() const;  // on the field, as the next
  Point hitPoint() const { return rest() + hitAt_; }

  // For modules: no fight shows these by itself.
  void move(BattleConfig::Direction direction, float duration, float distance, std::function<void()> callback = {});
  void showTrack();  // marks that stay behind on the ground, until hideTrack or its end
  void hideTrack() { tracks_.stop(); }
  void playShell();       // cast out on its near side
  void stopRecoil();      // it stays where the recoil has thrown it
  void skill_334_from();  // casts what makes its side hit critically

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
  Point rest() const;  // its place, as far as it has drifted
  void move(const Motion& motion);
  void popupTip(Own<Node> tip, float height, float delay = 0, bool isStrong = false);

  BattleField& field_;
  const Side side_;
  const int pos_;
  const Traits& traits_;
  const int64_t icon_;
  const tank::Avatar avatar_;
  const Value& res_;  // its row of tank_res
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
  float drifted_ = 0;  // from its place, along the way to the enemy
  int64_t blood_;      // as its bar shows it
  bool isBattered_ = false, dead_ = false;
};

}  // namespace battle
