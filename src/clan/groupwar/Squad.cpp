/*
 * Draws one member's tanks and turns the data of a duel into motion, sound and effects. The
 * constructor places the tanks and then sets the bar and the wins through `showState`; in a round,
 * `fire` plays the shots and `suffer` applies the losses. They share each tank's `icon`: `wreck`
 * sets it to 0, and from then on the tank neither shoots nor gets hit. `leave` and `burnOut` both
 * end by removing the squad's node.
 */
#include "groupwar/Squad.h"

#include <algorithm>

#include "battle/BattleCommand.h"
#include "core/ColorMapUtil.h"
#include "core/Config.h"
#include "core/DRUPlaySound.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Digits.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Pictures.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"

namespace groupwar {

namespace {
constexpr TextId kWins = 130400_text;
constexpr int kColumns = 3;
constexpr float kStagger = 0.06f;   // seconds between the shots of a volley
constexpr float kTankSize = 0.85f;  // smaller than drawn, so that there is room between the tanks

int64_t iconAt(Side side, const Value& duel, int pos) {
  return config("tank")[of(side, duel, "tank")[std::to_string(pos)].whole()]["icon"].whole();
}
}  // namespace

float looseness() {
  // A window 960 wide gives (480 - 136) / 344 = 1, and one of 1136 about 1.26. From about 1235 on
  // it stays at 1.4.
  constexpr float kLists = 136, kLeast = 344;
  return std::clamp((Stage::current().size().width / 2 - kLists) / kLeast, 1.f, 1.4f);
}

Squad::Squad(Side side, const Value& duel, int64_t mostWins)
    : BaseView("war_group/ui/Squad"),
      kid(of(side, duel, "kid").whole()),
      side_(side),
      ahead_(side == Att ? 1 : -1),
      mostWins_(mostWins) {
  InjectView<Sprite>("plate").setPicture(side == Att ? "Resources/battle/yishuz_26.png"
                                                     : "Resources/battle/yishuz_25.png");
  auto& name = InjectView<Label>("name");
  name.setText(of(side, duel, "name").text());
  NodeUtil::shrinkToFit(name, 170);
  if (kid == player::commander().kid) name.setColor(ColorMapUtil::SOFT_GREEN);
  for (int pos = 1; pos <= kPositions; ++pos)
    if (const int64_t icon = iconAt(side, duel, pos)) addTank(pos, icon);
  showState(duel);
}

// The tanks stand in two staggered rows, as in other fights. Each appears when its pictures have been loaded.
void Squad::addTank(int pos, int64_t icon) {
  const int column = (pos - 1) % kColumns, row = (pos - 1) / kColumns;
  Node& place = hulls.add(make<Node>(), column);
  place.setScale(kTankSize);
  // Only the distance across grows with the window. At looseness 1 the attacker's position 1 is at
  // (25, 74) and his position 4, behind it, at (-165, 58).
  place.setPosition(
      {((column - 1) * 70 + ahead_ * (row ? -95 : 95)) * looseness(), (1 - column) * 66.f + ahead_ * (row ? -8 : 8)});
  Tank& tank = tanks_[pos - 1] = {icon, place.add(make<Sprite>()), place.add(make<Sprite>())};
  Effect::keep(battle::Fx::muzzle(icon), life());
  // The tank may be wrecked before its sheet arrives, so the callback looks at `icon` again and
  // picks the wreck if it is 0. The avatar is captured beforehand because `icon` no longer tells
  // it by then.
  Stage::current().pictures->loadSheet(avatarOf(icon).sheet(), life(), [&tank, avatar = avatarOf(icon)] {
    tank.body->setPicture(tank.icon ? avatar.body() : avatar.wreck());
    if (tank.icon) tank.barrel->setPicture(avatar.barrel());
  });
}

void Squad::showState(const Value& duel) {
  // Set before `showBlood`, which clamps to it. At least 1 keeps the range valid when the record
  // has no maximum.
  maxBlood_ = std::max<int64_t>(1, of(side_, duel["fight_data"], "max_blood").whole());
  showBlood(of(side_, duel, "blood").whole(), false);
  showWins(of(side_, duel, "win_times").whole());
}

void Squad::showBlood(int64_t blood, bool smooth) {
  bar.show(std::clamp<int64_t>(blood, 0, maxBlood_), maxBlood_, smooth);
}

void Squad::showWins(int64_t wins) { InjectView<Label>("wins").setText(wins > 0 ? text(kWins, wins, mostWins_) : ""); }

// Both squads fire at the same moment, so one sound serves for all their shots.
void Squad::fire() {
  if (const auto first = std::ranges::find_if(tanks_, &Tank::icon); first != tanks_.end())
    DRUPlaySound::playEffect(SoundType::T_FIRE(battle::Fx::muzzleId(first->icon)));
  float delay = 0;
  for (const Tank& tank : tanks_) {
    if (!tank.icon) continue;
    Node& place = *tank.body->parent();
    // The icon is captured by value: the shot may be delayed, and the tank wrecked in the
    // meantime.
    const auto flash = [this, &place, icon = tank.icon] {
      const Value& res = config("tank_res")[icon];
      Effect& fx = battle::playFx(effects, battle::Fx::muzzle(icon),
                                  place.position() + battle::pointOf(res["att_anchor"][side_]) * kTankSize);
      fx.setScale(ahead_, 1);
      fx.setRotation(float(res["att_rotation"][side_].number()));
    };
    const Point kick = Point{22, 8} * ahead_;
    // The two moves cancel out, so the tank ends where it stood. Wrecks add no delay: three living
    // tanks shoot at 0, 0.06 and 0.12 seconds.
    place.run(Sequence(Wait(delay), Call(flash), MoveBy(0.05f, kick * -1), MoveBy(0.5f, kick).eased(sineOut)));
    delay += kStagger;
  }
}

// The dead are wrecked first, so that the hit is shown on a tank that is still alive. The bar and
// the wrecks are updated even if `hurt` is 0.
void Squad::suffer(const Value& round) {
  showBlood(of(side_, round, "blood").whole(), true);
  for (const Value& dead : of(side_, round, "die").items())
    if (const int64_t pos = dead["pos"].whole(); pos >= 1 && pos <= kPositions) wreck(tanks_[pos - 1]);
  const int64_t hurt = of(side_, round, "hurt").whole();
  if (hurt <= 0) return;
  std::vector<const Tank*> living;
  for (const Tank& tank : tanks_)
    if (tank.icon) living.push_back(&tank);
  Point struck{};  // the squad's middle, if no tank is left
  if (!living.empty()) {
    // The damage picks the tank, so a replay shows the same one: 1234 with five living tanks gives
    // 1234 % 5 = 4, the fifth of them.
    struck = living[hurt % living.size()]->body->parent()->position();  // the server doesn't tell which tank was hit
    battle::playFx(effects, battle::Fx::hit(0), struck, side_);
    DRUPlaySound::playEffect(SoundType::TANK_HIT);
  }
  Digits& loss = effects.add(make<Digits>(battle::Sign::LOSS, "-+0123456789%"));
  loss.setText("-" + std::to_string(hurt));
  loss.setPosition(struck + Point{0, 12});
  loss.run(Sequence(MoveBy(0.6f, {0, 36}).eased(sineOut), FadeOut(0.2f), Remove()));  // the number rises to the bar
}

// `tank` must be an element of `tanks_`, as its position is worked out from its address. Empty
// positions and wrecks return before their sprites are touched, so `fall` can pass all of them.
void Squad::wreck(Tank& tank) {
  const int64_t icon = std::exchange(tank.icon, 0);
  if (!icon) return;
  tank.barrel->setVisible(false);
  const std::string frame = avatarOf(icon).wreck();
  // If the sheet hasn't been loaded yet, the callback in `addTank` sets this picture later.
  if (Stage::current().pictures->hasFrame(frame)) tank.body->setPicture(frame);
  Node& place = *tank.body->parent();
  const int pos = int(&tank - tanks_.data()) + 1;
  battle::setAlight(place, {}, pos);
  battle::playBlast(effects, place.position(), {side_ == Att ? battle::Left : battle::Right, pos});
  DRUPlaySound::playEffect(SoundType::TANK_DIES);
}

void Squad::leave() {
  // Away from the enemy: the attacker to the left, the defender to the right.
  node().run(Sequence(Together(MoveBy(0.6f, {-150 * ahead_, 0}).eased(sineIn), FadeOut(0.6f)), Remove()));
}

void Squad::fall() {
  for (Tank& tank : tanks_) wreck(tank);
  for (const char* sign : {"plate", "name", "wins", "bar"}) InjectView(sign).run(FadeOut(0.6f));
}

void Squad::burnOut() { node().run(Sequence(FadeOut(1.5f), Remove())); }

}  // namespace groupwar
