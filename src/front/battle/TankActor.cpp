/*
 * Draws a tank as three nodes at one point: the actor with its body, barrel and track dust, and
 * two siblings for effects and for signs. They must move alike, so the tank's motions go through
 * `parts()`. Its place is kept apart from its motion: `home_` plus `drifted_` is where the tank
 * rests, while recoil, dodges and jolts are offsets that cancel themselves out unless they are
 * stopped. `refresh` compares the given state with the one shown and changes the difference,
 * whereas `shoot`, `hurt` and `update` play what passes. A wreck is final.
 */
#include "battle/TankActor.h"

#include "battle/BattleCommand.h"
#include "battle/BattleConfig.h"
#include "battle/BattleField.h"
#include "core/Chance.h"
#include "core/ColorMapUtil.h"
#include "core/Config.h"
#include "core/DRUPlaySound.h"
#include "engine/Digits.h"
#include "engine/Label.h"
#include "engine/Stage.h"
#include "tank/Bars.h"

namespace battle {
using namespace BattleConfig;
using tank::BattleBloodBar;
using tank::BattleMoraleBar;

struct TankActor::Traits {
  Point offset;  // from the tank's point on the grid
  struct {
    float every, chance, seconds, reach;
  } drift;
  float recoil;
  float barrelFrame;  // seconds; 0 if it has no barrel of its own
  int bodyFrames;     // for a body that moves
  bool hasTrackDust, hasRecoilDust;
  std::vector<Point> muzzles;  // in place of the one in tank_res
  bool castsAll;               // shows also that it casts HEAL_BY_ATTACK or SUBSTITUTE (rules/Skill.h), not only HEAL
};

const TankActor::Traits& TankActor::traitsOf(BattleTankEntity::Kind kind) {
  // Indexed by `Kind`, so the order must be that of the enum. Members left out are zero, false or
  // empty: the legion boss thus has neither a moving body nor a barrel, and the world boss raises
  // no dust.
  static const Traits byKind[] = {
      {.drift = {2, 1 / 3.f, 2, 25},
       .recoil = 30,
       .barrelFrame = 0.05f,
       .hasTrackDust = true,
       .hasRecoilDust = true,
       .castsAll = true},
      {.offset = {100, 100}, .drift = {4, 0.5f, 3, 75}, .recoil = 100, .barrelFrame = 0.5f, .bodyFrames = 6},
      {.offset = {100, 100},
       .drift = {4, 0.5f, 3, 75},
       .recoil = 100,
       .hasTrackDust = true,
       .muzzles = {{-200, 50}, {-100, -80}}},
  };
  return byKind[kind];
}

namespace {
constexpr int kBarrelFrames = 5;
constexpr float kTrackEvery = 0.55f;  // seconds between two tracks
constexpr float kBattered = 0.4f;     // below this share of its hit points a tank smokes
constexpr Point kBelow{0, -20};
constexpr float kNumberHeight = 20, kSignHeight = 30;
constexpr float kHeadroom = 110;  // at the window's top, for both commanders and, below them, a tank's name and bars

Own<Node> number(const char* digits, const std::string& text) {
  auto tip = make<Digits>(digits, "-+0123456789%");
  tip->setText(text);
  return tip;
}
Own<Node> gain(int64_t points) { return number(Sign::GAIN, "+" + std::to_string(points)); }
Own<Node> loss(int64_t points, bool isCrit = false) {
  return number(isCrit ? Sign::CRIT_LOSS : Sign::LOSS, std::to_string(-points));
}
}  // namespace

// The initialisers run in the order of the members in the header: `home_` needs `traits_`, and
// `hitAt_` needs `res_`. `blood_` starts with the value that `createSigns` puts on the bar, so the
// first `refresh` doesn't draw it again.
TankActor::TankActor(const BattleTankEntity& tank, BattleField& field, Node& formation)
    : field_(field),
      side_(tank.spot.side),
      pos_(tank.spot.pos),
      traits_(traitsOf(tank.kind)),
      icon_(tank.icon),
      avatar_(avatarOf(tank)),
      res_(config("tank_res")[tank.icon]),
      home_(field.gridPoint(tank.spot.pos) + traits_.offset),
      hitAt_(pointOf(res_["def_anchor"][0])),
      effects_(formation.add(make<Node>(), Effects + BattleConfig::halfColumn(tank.spot))),
      signs_(formation.add(make<Node>(), Signs + BattleConfig::halfColumn(tank.spot))),
      blood_(tank.blood) {
  name = "tank" + std::to_string(tank.spot.pos);
  signs_.name = "signs" + std::to_string(tank.spot.pos);
  setZ(BattleConfig::halfColumn(tank.spot));
  for (Node* part : parts()) part->setPosition(home_);

  try {
    Stage::current().pictures->addSheet(avatar_.sheet());
    createBody();
    createSigns(tank);
    drifting_ = run(Forever(Sequence(Wait(traits_.drift.every), Call([this] { drift(); }))));
    // Comes last, because it uses the bars and the disarm mark. A tank that enters as a wreck dies
    // here, before it is on the stage, and so without blast or sound.
    refresh(tank);
  } catch (...) {  // a second try to create the tank adds new nodes
    // The formation owns these two nodes, and the actor's destructor doesn't run when its
    // constructor throws, so they would stay behind.
    effects_.remove();
    signs_.remove();
    throw;
  }
}

void TankActor::createBody() {
  const std::string prefix = avatar_.name();
  if (traits_.bodyFrames) {
    auto& moving = add(make<FrameAnimation>(prefix + "_body_{}.png", traits_.bodyFrames, 0.2f));
    moving.setPicture(prefix + "_body_1.png");
    moving.start();
    body_ = moving;
  } else {
    body_ = add(make<Sprite>(avatar_.body()));
  }
  if (traits_.barrelFrame) {
    barrel_ = add(make<FrameAnimation>(avatar_.recoil(), kBarrelFrames, traits_.barrelFrame, 1));
    barrel_->setPicture(traits_.bodyFrames ? prefix + "_barrel_1.png" : avatar_.barrel());
  }
  if (traits_.hasTrackDust) {
    dust_ = playFx(*this, Fx::TRACK_DUST, pointOf(res_["wheel_pos"][side_]), 0, Effect::ForEver);
    dust_->setScale(float(res_["wheel_scale"].number()) * (side_ == Left ? 0.5f : -0.5f));
  }
}

void TankActor::createSigns(const BattleTankEntity& tank) {
  Point top = pointOf(res_["buff_pos"]);
  // Signs are placed relative to the tank, so the limit is too: in a window 640 high, a tank at y
  // 480 gets at most 640 - 110 - 480 = 50, however high `buff_pos` is.
  top.y = std::min(top.y, Stage::current().size().height - kHeadroom - home_.y);
  const auto put = [this](Own<Node> sign, Point at) -> Node& {
    sign->setAnchor({0.5f, 0});
    sign->setPosition(at);
    return signs_.add(std::move(sign));
  };
  auto label = make<Label>(tank.name, TextStyle{.color = ColorMapUtil::qualityMapColor(tank.quality), .outline = 1.5f});
  label->setAlignment({0.5f, 0});
  label->setSize({300, 0});
  put(std::move(label), {0, top.y + 25});
  bloodBar_ = put(create<BattleBloodBar>(), top + Point{0, 10});
  moraleBar_ = put(create<BattleMoraleBar>(), top + Point{0, 1});
  viewOf<BattleBloodBar>(*bloodBar_).show(tank.blood, tank.max_blood);
  disarmMark_ = signs_.add(make<Sprite>(Sign::DISARMED));
  disarmMark_->name = "forbidIcon";
}

void TankActor::refresh(const BattleTankEntity& tank) {
  disarmMark_->setVisible(tank.isDisarmed);
  if (tank.dead) return die();
  if (std::exchange(blood_, tank.blood) != tank.blood)
    viewOf<BattleBloodBar>(*bloodBar_).show(tank.blood, tank.max_blood, true);
  viewOf<BattleMoraleBar>(*moraleBar_).show(tank.morale);
  if (tank.hasShield && !shield_) shield_ = playFx(effects_, Fx::SHIELD, hitAt_ + kBelow, 1, Effect::ForEver);
  if (!tank.hasShield && shield_) shield_->remove();
  // With a maximum of 1000 hit points, a tank is battered at 399, but not at 400. `smoulder` reads
  // `isBattered_`, so the new value is stored before the call; after a repair the lasting smoke
  // thereby turns into one that fades.
  const bool isBattered = tank.blood < tank.max_blood * kBattered;
  if (std::exchange(isBattered_, isBattered) != isBattered) smoulder();
}

// --- Moving. All moves are relative, so that drift, recoil and dodging add up.

void TankActor::move(const Motion& motion) {
  for (Node* part : parts()) part->run(motion);
}

void TankActor::move(Direction direction, float duration, float distance, std::function<void()> callback) {
  const Point there = way(side_, direction) * distance;
  home_ = home_ + there;
  move(MoveBy(duration, there));
  if (callback) run(Sequence(Wait(duration), Call(std::move(callback))));
}

// Leaves out recoil, dodges and jolts, so that numbers and the hit point don't shake with the
// tank.
Point TankActor::rest() const { return home_ + forward(side_) * drifted_; }

void TankActor::drift() {
  if (chanceShare() >= traits_.drift.chance) return;
  const float goal = (2 * chanceShare() - 1) * traits_.drift.reach;
  if (std::abs(goal) < 5) return;
  // The goal is measured from home, not from the present place. From 10 to -15 the tank moves by
  // -25, and `drifted_` runs through -15 + 25 * (1 - t), with the same easing as the nodes, so
  // that `rest()` agrees with them throughout.
  const float way = goal - drifted_;
  move(MoveBy(traits_.drift.seconds, forward(side_) * way).eased(sineInOut));
  run(Follow(traits_.drift.seconds, [this, way, goal](float t) { drifted_ = goal - way * (1 - t); }).eased(sineInOut));
}

void TankActor::showTrack() {
  tracks_ = run(Forever(Sequence(Wait(kTrackEvery), Call([this] { field_.leaveTracks(position()); }))));
}

void TankActor::driveIn() {
  field_.soundTracks();
  const Point way = field_.groundWay() * -200;
  for (Node* part : parts()) {
    // Set back by `way` and then moved by `way`, the nodes end exactly where they stood, so
    // `home_` needs no change.
    part->setPosition(part->position() - way);
    part->setOpacity(0);
  }
  move(Together(MoveBy(0.5f, way).eased(sineOut), FadeIn(0.2f)));
}

void TankActor::retreat() {
  standDown();
  field_.soundTracks();
  const Motion backAway = MoveBy(2, way(side_, Back) * 350);
  move(Sequence(Together(backAway, Sequence(Wait(1.6f), FadeOut(0.4f))), Remove()));
  for (const Ref<>& tip : tips_)  // numbers of the last hit that haven't appeared yet
    if (tip) tip->run(backAway);
}

void TankActor::makeWay() {
  for (const Ref<>& tip : tips_) {
    if (!tip) continue;
    // Stops also the waiting `Remove` of `popupTip`, which is why the new motion brings its own.
    tip->stopMotions();
    tip->run(Sequence(FadeOut(0.2f), Remove()));
  }
}

void TankActor::die() {
  if (std::exchange(dead_, true)) return;
  standDown();
  move(field_.leave());
  for (Ref<> part : std::initializer_list<Ref<>>{body_, barrel_, dust_, shield_, smoke_})
    if (part) part->remove();
  add(make<Sprite>(avatar_.wreck())).name = "wreck";
  setAlight(*this, hitAt_, pos_, 1.4f);
  if (isOnStage()) {
    playBlast(effects_, hitAt_, {side_, pos_});
    DRUPlaySound::playEffect(SoundType::TANK_DIES, false, panOf(side_));
  }
  setZ(Wrecks);  // tanks that still fight are drawn over it
  signs_.setZ(Beneath);
}

void TankActor::standDown() {
  drifting_.stop();
  // Shots of the burst that haven't been fired are dropped, but a recoil under way runs out, or
  // the tank would stay out of place.
  burst_.stop();
  hideTrack();
  bloodBar_->setVisible(false);
  moraleBar_->setVisible(false);
}

// --- Fighting

void TankActor::shoot(int64_t skillId, int shots) {
  const int64_t cast = config("skill")[skillId]["own_type"].whole();
  if (cast == OwnEffect::HEAL || (traits_.castsAll && cast == OwnEffect::HEAL_BY_ATTACK))
    playFx(effects_, Fx::HEAL_CAST, hitAt_, 1);
  if (traits_.castsAll && cast == OwnEffect::SUBSTITUTE) playFx(effects_, Fx::SUBSTITUTE_CAST, hitAt_, 1);
  // Each shot follows a wait, the first one too: three shots fall at one, two and three times
  // SHOOT_INTERVAL.
  burst_ = run(Repeat(shots, Sequence(Wait(BattleConfig::SHOOT_INTERVAL), Call([this] { fire(); }))));
}

void TankActor::fire() {
  // The recoils of a burst add up, but must not throw the tank into the row behind or off the stage.
  const float thrownBack = (rest().x - position().x) / forward(side_).x;
  // `thrownBack` is how far the tank still is behind its rest; dividing by the x of `forward`
  // makes it count alike for both sides. With a recoil of 30 the limit is 42: a tank at rest is
  // kicked by 30, one still 25 back by 17, and one 42 or more back not at all.
  const Point kick = forward(side_) * std::clamp(1.4f * traits_.recoil - thrownBack, 0.f, traits_.recoil);
  std::erase_if(recoils_, [](const MotionHandle& recoil) { return !recoil.isRunning(); });
  const Motion recoil = Sequence(MoveBy(0.05f, kick * -1).eased(exponentialInOut), MoveBy(1, kick).eased(sineOut));
  for (Node* part : parts()) recoils_.push_back(part->run(recoil));
  if (barrel_) barrel_->start();
  DRUPlaySound::playEffect(SoundType::T_FIRE(Fx::muzzleId(icon_)), false, panOf(side_));

  const float scale = traits_.muzzles.empty() ? float(res_["att_scale"].number(1)) : 1;
  for (Point muzzle : muzzles()) {
    Effect& flash = playFx(effects_, Fx::muzzle(icon_), muzzle);
    flash.setScale(side_ == Left ? scale : -scale, scale);
    flash.setRotation(float(res_["att_rotation"][side_].number()));
    leaveSmoke(muzzle);
  }
  if (traits_.hasRecoilDust) field_.raiseDust(position());
}

// The smoke stays with the ground while the tank drives on.
void TankActor::leaveSmoke(Point at) {
  Effect& smoke = playFx(*parent(), Fx::SMOKE, position() + at);
  smoke.setZ(Smoke);
  smoke.setScale(side_ == Left ? 1 : -1, 1);
  smoke.run(field_.leave());
}

std::vector<Point> TankActor::muzzles() const {
  return traits_.muzzles.empty() ? std::vector{pointOf(res_["att_anchor"][side_])} : traits_.muzzles;
}

Point TankActor::muzzle() const { return position() + muzzles().front(); }

void TankActor::playShell() {
  Effect& shell = playFx(effects_, Fx::SHELL, {side_ == Left ? -50.f : 50.f, 0});
  shell.setScale(side_ == Left ? -1 : 1, 1);
}

void TankActor::stopRecoil() {
  // `home_` stays as it was, so the next shot counts this offset as already thrown back, and kicks
  // less.
  for (MotionHandle& recoil : recoils_) recoil.stop();
}

void TankActor::hurt(int64_t skillId) {
  playHit(effects_, skillId, hitAt_, {side_, pos_});
  const Point jolt = forward(side_) * 6;
  move(Sequence(Wait(Fx::STRIKES), MoveBy(0.04f, jolt * -1), MoveBy(0.25f, jolt).eased(backOut)));
  smoulder();
}

// A tank smokes for a while after a hit, and all the time when it is badly damaged.
void TankActor::smoulder() {
  if (!smoke_) {
    smoke_ = playFx(effects_, Fx::SMOKE, hitAt_, 1, Effect::ForEver);
    smoke_->setScale(side_ == Left ? 1 : -1, 1);
    smoke_->setOpacity(0);
  }
  const Motion rises = Sequence(Wait(0.5f), FadeIn(0.5f));
  // Cancels a fade and a `Remove` that an earlier hit has left waiting, so that a new hit lets the
  // same smoke begin its 3.2 seconds again.
  smoke_->stopMotions();
  smoke_->run(isBattered_ ? rises : Sequence(rises, Wait(1.2f), FadeOut(1), Remove()));
}

void TankActor::update(const TankUpdate& update) {
  // The signs and numbers of one update appear together, one above the other.
  float height = 0;
  // Each sign goes 30 above the one before: a critical hit shows its loss at 30 and the sign for
  // it at 60.
  const auto queue = [&](Own<Node> tip, bool isStrong = false) {
    popupTip(std::move(tip), height += kSignHeight, 0.2f, isStrong);
  };
  if (update.type == EnemyEffect::DISARM) queue(make<Sprite>(Sign::DISARM), true);
  if (update.is_dodge) {
    queue(make<Sprite>(Sign::DODGE), true);
    const Point sway = forward(side_) * 30;
    move(Sequence(MoveBy(0.05f, sway), MoveBy(0.05f, sway * -2), MoveBy(0.05f, sway)));
  }
  if (!update.add_m && (update.type == EnemyEffect::WEAKEN_MORALE || update.type == EnemyEffect::STEAL_MORALE))
    queue(make<Sprite>(Sign::MORALE_DOWN));
  if (update.hurt) queue(loss(update.hurt, update.is_crit));
  // A gain of zero is shown only for life steal, as "+0"; an absent one never.
  if (update.add && (*update.add || update.type == EnemyEffect::LIFE_STEAL)) queue(gain(*update.add));
  if (update.is_crit) queue(make<Sprite>(Sign::CRIT), true);
  // The name and the bars fade while signs reach up to them.
  if (height + kSignHeight / 2 > bloodBar_->position().y) {
    steppingBack_.stop();
    // Faint from 0.3 to 1.7 seconds after the update. The signs, which start at 0.2 and last 1.6,
    // are gone at 1.8, while the bars are coming back.
    steppingBack_ = signs_.run(Sequence(Wait(0.2f), FadeTo(0.1f, 70), Wait(1.4f), FadeIn(0.2f)));
  }
}

void TankActor::feedback(const OwnItem& effect) {
  switch (effect.type) {
    case OwnEffect::MORALE:
    case OwnEffect::STEAL_MORALE:
      return popupTip(make<Sprite>(Sign::MORALE_UP), kSignHeight);
    case OwnEffect::HEAL:
    case OwnEffect::HEAL_BY_ATTACK:
      playFx(*this, Fx::HEAL, hitAt_ + kBelow, 0).setZ(Beneath);
      playFx(effects_, Fx::HEAL, hitAt_, 1);
      return popupTip(gain(effect.change), kNumberHeight);
    case OwnEffect::SUBSTITUTE:
      return playFx(*this, Fx::SUBSTITUTE, hitAt_ + kBelow, 1).setZ(Beneath);
    case OwnEffect::ALL_CRIT:
      playFx(*this, Fx::ALL_CRIT, hitAt_, 0).setZ(Beneath);
      playFx(effects_, Fx::ALL_CRIT, hitAt_, 1);
      return popupTip(make<Sprite>(Sign::ALL_CRIT), kSignHeight);
  }
}

void TankActor::skill_334_from() { playFx(effects_, Fx::ALL_CRIT, hitAt_, 1); }

void TankActor::showHPTip(int64_t change) {
  makeWay();
  popupTip(change > 0 ? gain(change) : loss(-change), kNumberHeight);
}

// Shows the hit points and morale that a tank gains, above the number of the last hit, which may still be there.
void TankActor::recover(int64_t blood, int64_t morale) {
  // Blood stands at 60 and morale at 95, or at 65 if no blood is gained; what is zero isn't shown.
  if (blood) popupTip(gain(blood), 2 * kSignHeight, 0.2f);
  if (morale) popupTip(make<Sprite>(Sign::MORALE_UP), (blood ? 3 : 2) * kSignHeight + 5, 0.2f);
}

// Shows a sign or a number. It stands still and within the window, so that it can be read: it isn't a child of the
// tank, which moves.
void TankActor::popupTip(Own<Node> tip, float height, float delay, bool isStrong) {
  tip->name = "tip";
  tip->setAnchor({0.5f, 0.5f});
  const float margin = tip->size().width / 2;
  // `max` is applied last, so a tip wider than the window keeps to its left edge. In a window 960
  // wide, a tip of 100 stays between 50 and 910.
  const float x = std::max(margin, std::min(rest().x, Stage::current().size().width - margin));
  tip->setPosition({x, rest().y + height});
  tip->setScale(0);
  tip->setOpacity(0);
  const Motion pop = Together(FadeIn(0.2f), Sequence(ScaleTo(0.2f, isStrong ? 3 : 1.5f), ScaleTo(0.1f, 1)));
  // Higher tips rise further, 90 for one at 30 and 120 for one at 60, so that they move apart and
  // none overtakes another.
  const Motion rise = Together(MoveBy(0.3f, {0, height + 60}), FadeOut(0.3f));
  // The entries of removed tips have become null; without this the list would grow throughout the
  // fight.
  std::erase(tips_, nullptr);
  tips_.push_back(tip);
  parent()->add(std::move(tip), Tips).run(Sequence(Wait(delay), pop, Wait(1), rise, Remove()));
}

}  // namespace battle
