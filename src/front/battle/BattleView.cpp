#include "battle/BattleView.h"

#include <cmath>

#include "battle/BattleCommand.h"
#include "battle/BattleConfig.h"
#include "battle/BattleHeader.h"
#include "battle/BattleModel.h"
#include "battle/TankActor.h"
#include "battle/playBattle.h"
#include "core/DRUPlaySound.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/TextUtil.h"
#include "engine/Attempt.h"
#include "engine/Panel.h"
#include "engine/Sound.h"
#include "engine/Stage.h"
#include "engine/net/Storage.h"
#include "ui/ShownNodes.h"

namespace battle {
using BattleConfig::panOf;

namespace {
constexpr TextId kSpeedLocked = 5002_text, kSkipLocked = 5003_text, kRounds = 5004_text;
constexpr int64_t kSpeedLevel = 5, kSkipVipLevel = 3;
struct Speed {
  float factor;  // the true factor, whatever the button's picture says
  const char* button;
};
// The speeds of a fight. The button switches between the first two; nothing sets the third.
constexpr Speed kSpeeds[] = {{SoundType::kPaces[0], Sign::SPEED_1},
                             {SoundType::kPaces[1], Sign::SPEED_2},
                             {SoundType::kPaces[2], Sign::SPEED_3}};
constexpr int kDimmed = 170;
// Seconds of the battle's music: the first moment at which the intro may begin, and the time from each to the next.
constexpr double kFanfare = 1, kHalfBar = 2 * 60 / 138.;

std::string speedKey() { return "tank_speed_" + std::to_string(spectator().kid); }
}  // namespace

BattleView::BattleView(std::shared_ptr<const CombatRecord> record, bool isReplay, std::function<void()> onEnded)
    : BaseView("view/battle/BattleView"),
      record_(std::move(record)),
      isReplay_(isReplay),
      manager_(*record_, Stage::current().clock, *this, std::move(onEnded)) {
  OnClick(speedBtn, [this] { changeSpeed(); });
  OnClick(skipBtn, [this] { skip(); }, {.hasAudio = false});
  if (dru.isNoviceGuide) speedBtn.setPosition({node().size().width - 50, speedBtn.position().y});
  actionEnded(1, int(record_->waves.front().fight.size()));
}

void BattleView::onEnter() {
  DRUPlaySound::playMusic(SoundType::BATTLE_BG_MS);
  guideGate().targets[kSpeedButton] = speedBtn;
  listen(BATTLE_CONTINUE, [this] { manager_.resume(); });
  listen(BATTLE_PLAY, [this] { awaitBeat(); });
  listen(BATTLE_PAUSE, [this] { pause(); });
  listen(BATTLE_RESUME, [this] { resume(); });
  if (!dru.isNoviceGuide) awaitBeat();
}

void BattleView::onExit() {
  manager_.stop();
  DRUPlaySound::stopMusic(true);
  Stage::current().speed = 1;
  guideGate().targets.erase(kSpeedButton);
}

// Plays the intro in time with the music: its fanfare fits the music's third beat, and every second beat after that.
void BattleView::awaitBeat() {
  beat_ = Stage::current().realClock.every(life(), 0, [this](float frame) {
    const double since = Stage::current().sound->musicTime() - kFanfare;
    if (since >= 0 && std::fmod(since, kHalfBar) < frame) playIntro();  // a beat has passed since the last frame
  });
}

void BattleView::playIntro() {
  beat_.stop();
  if (std::exchange(hasHeader_, true)) return;
  if (!attempt([this] { addView<BattleHeader>(*record_, [this] { begin(); }); })) begin();
}

void BattleView::begin() {
  speedBtn.setVisible(true);
  skipBtn.setVisible(!dru.isNoviceGuide);
  roundLabel.setVisible(dru.DEBUG);
  setSpeed(canSpeedUp() && dru.storage->read(speedKey()).whole() >= 2 ? 2 : 1);
  manager_.play();
}

// --- The controls

// Hides the buttons, and the names and bars of the tanks, which would shine through the result.
void BattleView::hideControls() {
  speedBtn.setVisible(false);
  skipBtn.setVisible(false);
  for (Node* sign : shownNodes(node(), [](const Node& node) { return node.name.starts_with("signs"); }))
    sign->run(Sequence(FadeOut(0.3f), Call([sign] { sign->setVisible(false); })));
}

bool BattleView::canSpeedUp() const {
  return record_->waves.front().leftPlayerLevel.value_or(spectator().level) >= kSpeedLevel;
}

void BattleView::changeSpeed() {
  if (!canSpeedUp()) return hint(text(kSpeedLocked));
  setSpeed(speed_ == 1 ? 2 : 1);
}

void BattleView::setSpeed(int step) {
  speed_ = step;
  if (Stage::current().speed > 0) resume();  // a paused fight stays paused
  speedBtn.setPicture(kSpeeds[step - 1].button);
  if (!model<BattleModel>().isSpectator) dru.storage->write(speedKey(), step);
}

void BattleView::pause() { Stage::current().speed = 0; }
void BattleView::resume() { Stage::current().speed = kSpeeds[speed_ - 1].factor; }

void BattleView::skip() {
  if (!manager_.isRunning()) return;
  const bool isFree = record_->fight_type != FightType::CAMPAIGN || record_->skip || isReplay_;
  if (!isFree && spectator().vipLevel < kSkipVipLevel) return hint(text(kSkipLocked));
  manager_.skip();
}

// --- The show

void BattleView::deploy(Side side, const std::vector<Tank>& tanks) { field(side).deploy(tanks); }
void BattleView::clearEnemies() { rightField.clear(); }
void BattleView::reinforce(const Tank& tank) { field(tank.spot.side).addTank(tank).driveIn(); }
void BattleView::retreat(const Tank& tank) { actor(tank).retreat(); }
void BattleView::shoot(const Tank& tank, int64_t skillId, int shots) { actor(tank).shoot(skillId, shots); }

// A shell starts slowly, so that it can be seen, and strikes at full speed. Its trail stays for a moment.
void BattleView::fly(const Tank& from, Spot to, float seconds) {
  const Point muzzle = actor(from).muzzle(), way = field(to.side).targetPoint(to.pos) - muzzle;
  const auto add = [&](const char* picture, float anchor) -> Sprite& {
    Sprite& part = shells.add(make<Sprite>(picture));
    part.setAnchor({anchor, 0.5f});
    part.setPosition(muzzle);
    part.setRotation(-std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    part.setScale(0);
    return part;
  };
  Sprite& wake = add(Sign::WAKE, 0);
  const float length = 0.9f * std::hypot(way.x, way.y) / wake.size().width;
  wake.run(Sequence(ScaleTo(seconds + Fx::STRIKES, length, 1).eased(sineIn), FadeOut(0.45f), Remove()));
  Sprite& shell = add(Sign::TRACER, 1);
  shell.name = "tracer";
  shell.setOpacity(0);
  shell.run(Together(FadeIn(0.15f), ScaleTo(seconds / 2, 1),
                     Sequence(MoveBy(seconds + Fx::STRIKES, way).eased(sineIn), Remove())));
}

void BattleView::hurt(const Tank& tank, int64_t skillId) { actor(tank).hurt(skillId); }
void BattleView::hurtGround(Spot spot, int64_t skillId) { field(spot.side).hurt(spot.pos, skillId); }
void BattleView::showCrater(Spot spot) { field(spot.side).showCrater(spot.pos); }
void BattleView::refresh(const Tank& tank) { actor(tank).refresh(tank); }
void BattleView::showHPTip(const Tank& tank, int64_t change) { actor(tank).showHPTip(change); }

void BattleView::update(const Tank& tank, const TankUpdate& update) {
  refresh(tank);
  actor(tank).update(update);
}

void BattleView::feedback(const Tank& tank, const OwnItem& effect) {
  refresh(tank);
  actor(tank).feedback(effect);
}

void BattleView::recover(const Tank& tank, int64_t blood, int64_t morale) {
  refresh(tank);
  actor(tank).recover(blood, morale);
}

void BattleView::landed(Side side, bool onArmor, bool shakes) {
  DRUPlaySound::playEffect(onArmor ? SoundType::TANK_HIT : SoundType::TANK_MISSED, false, panOf(side));
  if (shakes) field(side).shake();
}

void BattleView::actionEnded(int round, int rounds) {
  roundLabel.setText(fillIn("%d/%d%s", round, rounds, text(kRounds)));
}

void BattleView::expect(const RoundAction& action) {
  BattleCommand::addResources(action, nearActions_.emplace_back());
  if (nearActions_.size() > 2) nearActions_.pop_front();
}

// The effect of a combined skill, which a tank uses when its morale is full, covers the screen and takes every touch.
// So it always plays just once, whatever its file says. If the file is missing it ends with the next frame, and if it
// can't begin, nothing stays on the screen.
void BattleView::playCompatSkill(int64_t skillId, Side side, std::function<void()> done) {
  DRUPlaySound::playEffect(SoundType::SKILL(Fx::compatId(skillId), speed_), false, 0, side == Right);
  auto curtain = make<Node>();
  curtain->name = "CompatSkillView";
  curtain->setSize(node().size());
  curtain->setTouchable(true);
  Panel& dimming = curtain->add(make<Panel>(node().size(), Color{0, 0, 0, kDimmed}));
  dimming.setAnchor({});
  dimming.setOpacity(0);
  dimming.run(FadeIn(0.15f));
  Panel& band = curtain->add(make<Panel>(Size{node().size().width, 400}));
  band.setAnchor({});
  band.setPosition({0, 160});
  band.setClipping(true);  // or the effect's explosions would light the dimmed screen, too
  playFx(band, Fx::compat(skillId), {band.size().width / 2, 140}, side).onEnd = [film = curtain.get(), done] {
    film->remove();
    EventUtil::dispatch(COMPAT_SKILL_END);
    done();
  };
  node().add(std::move(curtain));
}

}  // namespace battle
