// The pictures, effects and sounds of a fight: what they are called, and that they are at hand when it needs them.
#pragma once
#include <string>

#include "battle/CombatRecord.h"
#include "engine/Effect.h"
#include "tank/Avatar.h"

namespace battle {

namespace Fx {
inline constexpr char VERSUS[] = "fx/ui/ui_fx_duijue";
inline constexpr char TRACK_DUST[] = "fx/tank/tank_fx_lvdaiyan", RECOIL_DUST[] = "fx/tank/tank_fx_dust";
inline constexpr char SHELL[] = "fx/tank/shell";  // ejected
inline constexpr char SHIELD[] = "fx/buff/buff_fx_fangyu", ALL_CRIT[] = "fx/buff/buff_fx_allbaoji";
inline constexpr char HEAL_CAST[] = "fx/buff/buff_fx_jiaxueqs", HEAL[] = "fx/buff/buff_fx_jiaxue";
inline constexpr char SUBSTITUTE_CAST[] = "fx/buff/buff_ui_daitiqs", SUBSTITUTE[] = "fx/buff/buff_ui_daiti";
inline constexpr char BLAST[] = "fx/skill/def_fx_11";         // in which a tank becomes a wreck ...
inline constexpr char BURNING[] = "fx/tank/tank_fx_burning";  // ... and its fire
inline constexpr char SMOKE[] = "fx/tank/tank_fx_smoke";      // of a shot, then of a hit
inline constexpr float STRIKES = 0.2f;  // seconds from a hit's beginning to its explosion, and its bang

// A skill that the table doesn't know looks like the plainest one.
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

// Where the two halves of the field meet.
inline constexpr char kHalfMask[] = "Resources/battle/mask_1280_720.png", kWire[] = "Resources/battle/wire.png";

std::string battleground(int bgId);
std::string portrait(int64_t passenger);              // no picture for nobody
tank::Avatar avatarOf(const BattleTankEntity& tank);  // bosses look the same whatever their icon

Point pointOf(const Value& point);  // of a row of tank_res

// It is gone when it has ended.
Effect& playFx(Node& layer, const std::string& name, Point at, int movement = 0, Effect::Times times = Effect::Once);
Effect& playHit(Node& layer, int64_t skillId, Point at, Spot spot);  // for a shell that is about to strike
Effect& playBlast(Node& layer, Point at, Spot spot);
void setAlight(Node& wreck, Point at, int pos, float size = 1);

namespace BattleCommand {
// Read in the background, and kept while `owner` lives: twelve different tanks overfill the shelf of pictures. The
// effects of all actions wouldn't fit into memory at once, so each is asked for as it nears.
void addResources(const CombatRecord& record, const Life& owner);
void addResources(const RoundAction& action, const Life& owner);
// What is seen first, so that the doors wait for it: the ground, and the tanks that stand on it.
std::vector<std::string> firstPictures(const CombatRecord& record);
void removeResources(const CombatRecord& record);  // what the next fight is unlikely to need
}  // namespace BattleCommand

}  // namespace battle
