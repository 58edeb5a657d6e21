/*
 * Draws one side of the battlefield: the endless ground, the formation of tanks, and what shots
 * leave behind. The ground lies in a separate node under `grounds`, while tanks, craters and dust
 * belong to the field itself and get their own motion to keep pace with it. deploy creates the
 * formation, so it comes before clear, hurt and any call that adds a tank.
 */
#include "battle/BattleField.h"

#include "battle/BattleCommand.h"
#include "battle/BattleConfig.h"
#include "battle/TankActor.h"
#include "core/DRUPlaySound.h"
#include "core/NodeUtil.h"
#include "engine/Attempt.h"
#include "engine/Stage.h"
#include "engine/Stencil.h"
#include "rules/SoundType.h"

namespace battle {
using namespace BattleConfig;

namespace {
constexpr float kShake = 7;
constexpr float kBleed = 10;  // how far the mask reaches beyond the window, so that no gap shows when the ground shakes

float lengthOf(Point way) { return std::hypot(way.x, way.y); }

// Shows its children only above the diagonal through the window's centre.
Own<Stencil> farHalf() {
  const Size stage = Stage::current().size();
  auto stencil = make<Stencil>(kHalfMask);
  Sprite& shape = stencil->shape();
  // The corner lies on the diagonal itself. In a window of 1280 by 720 it is at 270, 730, and the
  // line that falls by 45 degrees from there passes through the centre at 640, 360.
  const Point corner{(stage.width - stage.height) / 2 - kBleed, stage.height + kBleed};
  shape.setAnchor({1, 0});
  // Turned about its lower right corner, the picture reaches to the right and downwards from
  // `corner`.
  shape.setRotation(180);
  shape.setPosition(corner);
  // The larger factor covers both directions, here 740 units of height and 1020 of width. One
  // factor for both keeps the slope of the diagonal.
  shape.setScale(std::max((stage.height + 2 * kBleed) / shape.size().height,
                          (stage.width + kBleed - corner.x) / shape.size().width));
  return stencil;
}
}  // namespace

// Battlegrounds are numbered from 1, so `bgId` must be between 1 and the size of GROUND. The two
// grounds move in opposite directions. Only the right one is masked, so it has to lie over the
// left one.
BattleField::BattleField(Side side, int bgId, Node& grounds)
    : side_(side),
      offset_(GROUND[bgId - 1].offset * (side == Left ? -1 : 1)),
      map_(side == Left ? grounds.add(make<Node>()) : grounds.add(farHalf())),
      ground_(add(make<Node>())) {
  name = side == Left ? "leftField" : "rightField";
  map_.add(createMap(bgId));
}

Own<Node> BattleField::createMap(int bgId) const {
  const Size stage = Stage::current().size();
  auto map = make<Node>();
  // In wide windows the end of the ground's picture comes into sight before it jumps back, so a second picture follows
  // it.
  for (Point at : {offset_ * -1, Point{}}) {
    Sprite& picture = map->add(make<Sprite>(battleground(bgId)));
    picture.setAnchor(side_ == Left ? Point{0, 0} : Point{1, 1});
    picture.setPosition(at);
  }
  const Ground& ground = GROUND[bgId - 1];
  // Each picture begins kShake units outside the window, so that a shake doesn't uncover its edge.
  const Point start = side_ == Left ? ground.start1 - Point{kShake, kShake}
                                    : Point{stage.width + ground.dx + kShake, stage.height + kShake};
  map->setPosition(start);
  // After one `offset_` the picture looks as it did at the start, so the jump back isn't seen. For
  // battleground 1 this is about 996 units, or 6.6 seconds.
  map->run(Forever(Sequence(MoveBy(lengthOf(offset_) / SPEED, offset_), Place(start))));
  return map;
}

void BattleField::deploy(const std::vector<BattleTankEntity>& tanks) {
  formation_ = add(make<Node>());
  // Each tank has an attempt of its own, so that one failure doesn't cost the others their place.
  for (const BattleTankEntity& tank : tanks) attempt([&] { addTank(tank); });
  formation_->setPosition(forward(side_) * -500);
  formation_->setOpacity(0);
  formation_->run(Together(MoveTo(0.5f, {}).eased(sineOut), FadeIn(0.15f)));
  soundTracks();
}

// Only the formation fades. Craters and tracks lie in ground_ and go on moving until they remove
// themselves.
void BattleField::clear() { formation_->run(Sequence(FadeOut(0.5f), Remove())); }

TankActor& BattleField::addTank(const BattleTankEntity& tank) {
  Ref<TankActor>& actor = actors_[tank.spot.pos];
  if (actor) actor->makeWay();
  actor = formation_->add(make<TankActor>(tank, *this, *formation_));
  return *actor;
}

// The position alone decides which actor is returned. If nobody stands there, the tank is added
// now.
TankActor& BattleField::actor(const BattleTankEntity& tank) {
  const Ref<TankActor>& shown = actors_[tank.spot.pos];
  return shown ? *shown : addTank(tank);
}

void BattleField::soundTracks() const {
  DRUPlaySound::playEffect(side_ == Left ? SoundType::T_MOVE_LEFT : SoundType::T_MOVE_RIGHT);
}

void BattleField::hurt(int pos, int64_t skillId) {
  Effect& burst = playHit(*formation_, skillId, gridPoint(pos), {side_, pos});
  // This gives 10 to 15: above the tanks, below the smoke at 17, and in the same order as the
  // tanks.
  burst.setZ(Effects + halfColumn({side_, pos}));
  burst.run(leave());
}

void BattleField::showCrater(int pos) {
  Sprite& crater = ground_.add(make<Sprite>(Sign::CRATER));
  crater.name = "crater";
  crater.setScale(0.5f);
  crater.setPosition(gridPoint(pos));
  crater.setOpacity(0);
  crater.run(Together(FadeIn(0.15f), leave()));
}

void BattleField::raiseDust(Point at) {
  Effect& dust = playFx(ground_, Fx::RECOIL_DUST, at);
  dust.setScale(2);
  dust.run(leave());
}

void BattleField::leaveTracks(Point at) {
  for (const Point track : {Point{}, Point{0, -23}}) {
    Sprite& mark = ground_.add(make<Sprite>(Sign::TRACK));
    mark.name = "track";
    mark.setPosition(at + track);
    // Both sides get the same slope: on battleground 1 the angles are about -20 and 160 degrees,
    // half a turn apart.
    mark.setRotation(-std::atan2(groundWay().y, groundWay().x) * 180 / std::numbers::pi_v<float>);
    mark.run(Together(FadeOut(3), leave()));
  }
}

// A shake may begin during another one, so both nodes first return to their place; otherwise the
// shift would remain. The ground's scrolling runs on a child of map_ and isn't stopped.
void BattleField::shake() {
  for (Node* part : {static_cast<Node*>(this), &map_}) {
    part->stopMotions();
    part->setPosition({});
    NodeUtil::shake(*part, kShake);
  }
}

Point BattleField::gridPoint(int pos) const {
  return BattleConfig::gridPoint({side_, pos}, Stage::current().size().width);
}

// Shells aim at the tank while it is fit to fight, and at the bare position if it is a wreck or
// absent.
Point BattleField::targetPoint(int pos) const {
  const Ref<TankActor>& tank = actors_[pos];
  return tank && !tank->isWreck() ? tank->hitPoint() : gridPoint(pos);
}

Point BattleField::groundWay() const { return offset_ * (1 / lengthOf(offset_)); }

Motion BattleField::leave() const {
  // The speed is that of the ground, so the thing seems to lie still on it. It covers 150 * 7 =
  // 1050 units and is then removed.
  return Sequence(MoveBy(TANK_DESTROY_TIME, groundWay() * SPEED * TANK_DESTROY_TIME), Remove());
}

}  // namespace battle
