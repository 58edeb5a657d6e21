// The names of a fight's pictures and effects. BattleCommand loads them, and the sounds, before the fight needs them.
#pragma once
#include <string>

#include "battle/CombatRecord.h"
#include "engine/Effect.h"
#include "tank/Avatar.h"

namespace battle {

namespace Fx {
inline constexpr char VERSUS[] = "fx/ui/ui_fx_duijue";
inline constexpr char TRACK_DUST[] = "fx/tank/tank_fx_lvdaiyan", RECOIL_DUST[] = "fx/tank/tank_fx_dust";
inline constexpr char SHELL[] = "fx/tank/shell";  // the empty case that the gun ejects
inline constexpr char SHIELD[] = "fx/buff/buff_fx_fangyu", ALL_CRIT[] = "fx/buff/buff_fx_allbaoji";
inline constexpr char HEAL_CAST[] = "fx/buff/buff_fx_jiaxueqs", HEAL[] = "fx/buff/buff_fx_jiaxue";
inline constexpr char SUBSTITUTE_CAST[] = "fx/buff/buff_ui_daitiqs", SUBSTITUTE[] = "fx/buff/buff_ui_daiti";
inline constexpr char BLAST[] = "fx/skill/def_fx_11";         // a tank explodes and becomes a wreck
inline constexpr char BURNING[] = "fx/tank/tank_fx_burning";  // the flames on a wreck
inline constexpr char SMOKE[] = "fx/tank/tank_fx_smoke";      // after a shot, and after a hit
inline constexpr float STRIKES = 0.2f;  // seconds from the beginning of a hit's effect to its explosion

// A gun's flash (`muzzle`) is chosen by the tank's icon; the explosion at a target (`hit`), and what covers the screen
// when a tank with full morale uses its combined skill (`compat`), by the skill. If the table doesn't have that icon or
// skill, effect 1 is taken.
int muzzleId(int64_t icon);
std::string muzzle(int64_t icon);
std::string hit(int64_t skillId);
int compatId(int64_t skillId);
std::string compat(int64_t skillId);
}  // namespace Fx

namespace Sign {
inline constexpr char CRIT[] = "Resources/battle/t_baoji.png", ALL_CRIT[] = "Resources/battle/shanghai.png";
inline constexpr char DODGE[] = "Resources/battle/t_shanbi_blue.png";
inline constexpr char DISARM[] = "Resources/battle/jx_0001.png", DISARMED[] = "Resources/battle/jx_0002.png";
inline constexpr char MORALE_UP[] = "Resources/battle/t_shiqi_up.png";
inline constexpr char MORALE_DOWN[] = "Resources/battle/t_shiqi_down.png";
inline constexpr char LOSS[] = "Resources/common/num/2.png", GAIN[] = "Resources/common/num/3.png";
inline constexpr char CRIT_LOSS[] = "Resources/common/num/13.png";
inline constexpr char SPEED_1[] = "Resources/battle/btn_speed1.png", SPEED_2[] = "Resources/battle/btn_speed2.png";
inline constexpr char SPEED_3[] = "Resources/battle/btn_speed3.png";
inline constexpr char CRATER[] = "keng_2.png", TRACK[] = "tankTrack.png";
inline constexpr char TRACER[] = "Resources/battle/tracer.png", WAKE[] = "Resources/battle/wake.png";
}  // namespace Sign

// The shape that cuts out the upper right half of the field, and the wire on the line where the halves meet.
inline constexpr char kHalfMask[] = "Resources/battle/mask_1280_720.png", kWire[] = "Resources/battle/wire.png";

std::string battleground(int bgId);
std::string portrait(int64_t passenger);              // a crew member's picture; empty for an id without one
tank::Avatar avatarOf(const BattleTankEntity& tank);  // bosses of one kind look the same, whatever their icon

Point pointOf(const Value& point);  // reads a point in a row of tank_res

// Plays an effect, which is removed when it has ended.
Effect& playFx(Node& layer, const std::string& name, Point at, int movement = 0, Effect::Times times = Effect::Once);
Effect& playHit(Node& layer, int64_t skillId, Point at, Spot spot);  // called when a shell is about to strike
Effect& playBlast(Node& layer, Point at, Spot spot);
void setAlight(Node& wreck, Point at, int pos, float size = 1);

namespace BattleCommand {
// Both load in the background, and keep loaded while `owner` lives: the first what the whole fight needs, the second
// the effects of one action. The latter is called shortly before that action, because the effects of all actions
// together would take too much memory.
void addResources(const CombatRecord& record, const Life& owner);
void addResources(const RoundAction& action, const Life& owner);
// The pictures of the ground and of the tanks on it. They are seen first, so the curtain between the scenes
// (ui/SceneTransition.h) opens when they have been loaded.
std::vector<std::string> firstPictures(const CombatRecord& record);
void removeResources(const CombatRecord& record);  // drops what the next fight is unlikely to need
}  // namespace BattleCommand

}  // namespace battle
