/*
 * Turns the ids in a combat record into names of pictures, effects and sounds, loads these, and
 * plays the effects. Needs gathers what the tanks and combined skills of the whole fight require,
 * and both addResources and removeResources start from it, so they agree on the sheets. The
 * effects of single actions follow through the second addResources. playHit, playBlast and
 * setAlight all end in playFx and vary the result by position.
 */
#include "battle/BattleCommand.h"

#include <set>

#include "award/AwardItem.h"
#include "base/Text.h"
#include "core/Config.h"
#include "core/Dru.h"
#include "engine/Motion.h"
#include "engine/Sound.h"
#include "engine/Stage.h"
#include "rules/FeatureAwards.h"
#include "rules/Skill.h"
#include "rules/SoundType.h"

namespace battle {

namespace {
// Ids below 1 become 1, so an `att_id` of 0 leads to fx/skill/att_fx_1.
int effectId(const Value& id) { return int(std::max<int64_t>(id.whole(), 1)); }

// Effects that play at the same moment would look all the same, so each position mirrors and stretches them in its own
// way.
Effect& playVaried(Node& layer, const std::string& name, Point at, Spot spot, int firstMovement) {
  static constexpr struct {
    bool isMirrored;
    float width, height;
  } kWays[] = {{false, 1.04f, 0.94f}, {true, 0.78f, 0.9f},   {false, 1.2f, 1.04f},
               {true, 0.94f, 1.16f},  {false, 0.86f, 0.76f}, {true, 1.2f, 0.92f}};
  // The remainder gives each of the six positions a row of its own: position 1 takes the second
  // row, position 6 the first.
  const auto& way = kWays[size_t(spot.pos) % std::size(kWays)];
  // Mirroring means the movement of the opposite side, not a negative scale. `firstMovement` is
  // where the pair of movements for the two sides begins.
  Effect& burst = playFx(layer, name, at, firstMovement + (way.isMirrored ? opposite(spot.side) : spot.side));
  burst.setScale(way.width, way.height);
  return burst;
}

// What this fight needs beyond the pictures, effects and sounds of every fight. The effects of single actions are left
// out.
struct Needs {
  // Sets, because tanks with the same icon share a sheet, a flash and a sound, which need loading
  // only once.
  std::set<std::string> sheets, effects, sounds;
  std::set<std::string> films;  // the long sounds of the skills used at full morale; needed later than the others

  // Goes through every wave and round, so tanks that join later are covered, too. A combined skill
  // adds a film for each of the three speeds, because the speed is part of what selects the sound.
  explicit Needs(const CombatRecord& record) {
    for (const Wave& wave : record.waves) {
      for (const BattleTankEntity& tank : wave.start) add(tank);
      for (const Round& round : wave.fight) {
        for (const BattleTankEntity& tank : round.supply) add(tank);
        for (const RoundAction& action : round.battle)
          if (action.is_compat)
            for (const int speed : {1, 2, 3})
              films.insert(SoundType::SKILL(Fx::compatId(action.attack.skill_id), speed));
      }
    }
  }
  void add(const BattleTankEntity& tank) {
    sheets.insert(avatarOf(tank).sheet());
    effects.insert(Fx::muzzle(tank.icon));
    sounds.insert(SoundType::T_FIRE(Fx::muzzleId(tank.icon)));
  }
};
}  // namespace

int Fx::muzzleId(int64_t icon) { return effectId(config("tank_res")[icon]["att_id"]); }
std::string Fx::muzzle(int64_t icon) { return fillIn("fx/skill/att_fx_%d", muzzleId(icon)); }
std::string Fx::hit(int64_t skillId) {
  return fillIn("fx/skill/def_fx_%d", effectId(config("skill")[skillId]["defense_effect_id"]));
}
int Fx::compatId(int64_t skillId) { return effectId(config("skill")[skillId]["compat_fx_id"]); }
std::string Fx::compat(int64_t skillId) { return fillIn("fx/skill/dz_fx_%d", compatId(skillId)); }

std::string battleground(int bgId) { return fillIn("bg/battleground_%d.jpg", bgId); }
std::string portrait(int64_t passenger) {
  return config("passenger")[passenger].exists() ? award::getAwardIconByType(AwardType::PASSENGER, passenger) : "";
}
tank::Avatar avatarOf(const BattleTankEntity& tank) {
  // A boss is looked up by its kind, which must therefore lie within kIcons.
  return {tank.isBoss() ? BattleTankEntity::kIcons[tank.kind] : tank.icon, tank.spot.side == Left};
}

Point pointOf(const Value& point) { return {float(point["x"].number()), float(point["y"].number())}; }

// The effect removes itself at its end, so callers adjust the returned reference at once and don't
// keep it for later.
Effect& playFx(Node& layer, const std::string& name, Point at, int movement, Effect::Times times) {
  Effect& effect = layer.add(make<Effect>(name));
  // The node is named after the last part of the path: fx/tank/tank_fx_dust becomes tank_fx_dust.
  // A name without a slash stays whole, because npos + 1 is 0.
  effect.name = name.substr(name.rfind('/') + 1);
  effect.setPosition(at);
  effect.onEnd = [&effect] { effect.remove(); };
  effect.play(movement, times);
  return effect;
}

Effect& playHit(Node& layer, int64_t skillId, Point at, Spot spot) {
  constexpr int kWithShell = 2;
  // A skill with a single target needs no variation, since no other hit plays beside it. Hits on a
  // group differ in shape and begin at slightly different times.
  if (!EnemyTarget::isGroup(int(config("skill")[skillId]["enemy_target"].whole())))
    return playFx(layer, Fx::hit(skillId), at, kWithShell + spot.side);
  constexpr float kLate[] = {0, 0.09f, 0.05f, 0.15f, 0.12f, 0.03f};
  Effect& burst = playVaried(layer, Fx::hit(skillId), at, spot, kWithShell);
  // The burst stands still until its delay is over and then plays at half speed. At position 3 it
  // waits 0.15 seconds, at position 6 not at all.
  burst.setSpeed(0);
  burst.run(Sequence(Wait(kLate[size_t(spot.pos) % std::size(kLate)]), Call([&burst] { burst.setSpeed(0.5f); })));
  return burst;
}

// Blasts use the movements from 0 on, whereas playHit begins at 2.
Effect& playBlast(Node& layer, Point at, Spot spot) { return playVaried(layer, Fx::BLAST, at, spot, 0); }

// Each position has its own fire: some are large, others nearly out.
void setAlight(Node& wreck, Point at, int pos, float size) {
  static constexpr struct {
    int movement;
    float width, height;
  } kFires[] = {{0, 0.9f, 0.85f},  {2, 1.1f, 0.9f}, {1, -0.8f, 0.95f},
                {0, -1.2f, 1.15f}, {1, 1.2f, 1},    {2, -0.9f, 1.2f}};
  const auto& way = kFires[size_t(pos) % std::size(kFires)];
  Effect& fire = playFx(wreck, Fx::BURNING, at, way.movement, Effect::ForEver);
  // A negative width mirrors the flames. With size 2, position 2 gets a width of -1.6 and a height
  // of 1.9.
  fire.setScale(size * way.width, size * way.height);
  fire.setOpacity(0);
  fire.run(FadeIn(1));
}

// The order of the calls below is the order of loading, so a new resource belongs where it is
// first seen.
void BattleCommand::addResources(const CombatRecord& record, const Life& owner) {
  Needs needs(record);
  needs.effects.insert({Fx::RECOIL_DUST, Fx::BLAST, Fx::BURNING, Fx::SMOKE});
  needs.sounds.insert({SoundType::BATTEL_BEGAN, SoundType::T_MOVE_LEFT, SoundType::T_MOVE_RIGHT, SoundType::TANK_HIT,
                       SoundType::TANK_MISSED, SoundType::TANK_DIES});

  // Pictures and effects are loaded in the order in which they are seen. The curtain between the scenes
  // (ui/SceneTransition.h) and the intro leave enough time for all.
  Stage& stage = Stage::current();
  stage.pictures->keep(battleground(record.bg_id), owner);
  for (const char* picture : {kHalfMask, kWire}) stage.pictures->keep(picture, owner);
  Effect::keep(Fx::TRACK_DUST, owner);
  for (const std::string& sheet : needs.sheets) stage.pictures->keep(sheet, owner);
  Effect::keep(Fx::VERSUS, owner);
  for (const Side side : {Left, Right}) stage.pictures->keep(portrait(record.passengers[side]), owner);
  // A set is sorted by name, so these effects load in alphabetical order; only the groups follow
  // the order of the fight.
  for (const std::string& effect : needs.effects) Effect::keep(effect, owner);
  for (const char* sign :
       {Sign::CRIT, Sign::ALL_CRIT, Sign::DODGE, Sign::DISARM, Sign::MORALE_UP, Sign::MORALE_DOWN, Sign::LOSS,
        Sign::GAIN, Sign::CRIT_LOSS, Sign::SPEED_2, Sign::CRATER, Sign::TRACER, Sign::WAKE})
    stage.pictures->keep(sign, owner);
  // The first action of each wave is prepared here, together with the fight. A wave without
  // rounds, or whose first round has no action, is passed over.
  for (const Wave& wave : record.waves)
    if (!wave.fight.empty() && !wave.fight[0].battle.empty()) addResources(wave.fight[0].battle[0], owner);
  // The short sounds come first and the films last. Sounds are loaded without an owner, unlike the
  // pictures and effects above.
  for (const auto& sounds : {needs.sounds, needs.films})
    for (const std::string& sound : sounds) stage.sound->preloadEffect(sound);
}

void BattleCommand::addResources(const RoundAction& action, const Life& owner) {
  const auto keep = [&](const std::string& effect) { Effect::keep(effect, owner); };
  // Both kinds of healing share their two effects. Types that aren't listed here load nothing.
  const auto keepBuff = [&](int64_t type) {
    if (type == OwnEffect::HEAL || type == OwnEffect::HEAL_BY_ATTACK) keep(Fx::HEAL_CAST), keep(Fx::HEAL);
    if (type == OwnEffect::SHIELD) keep(Fx::SHIELD);
    if (type == OwnEffect::SUBSTITUTE) keep(Fx::SUBSTITUTE_CAST), keep(Fx::SUBSTITUTE);
    if (type == OwnEffect::ALL_CRIT) keep(Fx::ALL_CRIT);
  };
  const int64_t skill = action.attack.skill_id;
  if (action.is_compat) keep(Fx::compat(skill));
  keep(Fx::hit(skill));
  // Each target carries a skill id of its own, so its hit is looked up separately from that of the
  // attack.
  for (const TankUpdate& target : action.defense) keep(Fx::hit(target.skill_id));
  for (const OwnItem& item : action.own) keepBuff(item.type);
  // The skill's own type in the table counts as well as the buffs that the record lists for this
  // action.
  keepBuff(config("skill")[skill]["own_type"].whole());
}

std::vector<std::string> BattleCommand::firstPictures(const CombatRecord& record) {
  std::vector<std::string> pictures{battleground(record.bg_id), kHalfMask, kWire};
  // The record must have at least one wave. Tanks that look alike put the same sheet into the list
  // several times.
  for (const BattleTankEntity& tank : record.waves.front().start) pictures.push_back(avatarOf(tank).sheet());
  return pictures;
}

// Drops the ground and the sheets of all waves. The effects, signs and portraits aren't touched
// here.
void BattleCommand::removeResources(const CombatRecord& record) {
  Pictures& pictures = *Stage::current().pictures;
  pictures.forget(battleground(record.bg_id));
  // Sheet names have no extension, unlike the name of the battleground, so it is added here.
  for (const std::string& sheet : Needs(record).sheets) pictures.forget(sheet + ".png");
}

}  // namespace battle
