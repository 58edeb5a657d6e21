// The game's sounds, each by the path of its file.
#pragma once
#include <string>

namespace SoundType {

// Music
inline constexpr const char* M_W_BG_MS = "Resources/sound/music/home.ogg";          // login and main city, looping
inline constexpr const char* CAMP_BG_MS = "Resources/sound/music/campaign.ogg";     // campaign and expeditions, looping
inline constexpr const char* BATTLE_BG_MS = "Resources/sound/music/battle.ogg";     // a battle, looping
inline constexpr const char* BATTLE_W_BG_MS = "Resources/sound/music/victory.ogg";  // a battle won, once
inline constexpr const char* OPENING_FILM = "Resources/sound/music/film.ogg";       // the film's whole sound, once

// Buttons and hints
inline constexpr const char* COMMON_CLICK = "Resources/sound/click.wav";      // any tap
inline constexpr const char* BTN_CLOSE = "Resources/sound/close.wav";         // close and back
inline constexpr const char* CLICK_BATTLE = "Resources/sound/to_battle.wav";  // the main city's battle button
inline constexpr const char* OPEN_MENU = "Resources/sound/menu.wav";          // the main city's menu slides in or out
inline constexpr const char* CHANNEL_2_TIPS = "Resources/sound/hint.wav";     // a hint line
inline constexpr const char* GET_AWARD = "Resources/sound/award.wav";         // awards received

// Garage, storage and maps
inline constexpr const char* FORMATION_CHANGE = "Resources/sound/formation.wav";    // tanks take other places
inline constexpr const char* SWITCH_TANK = "Resources/sound/tank.wav";              // another tank in the garage
inline constexpr const char* EQUIP_STRENGTH = "Resources/sound/strengthen.wav";     // equipment strengthened
inline constexpr const char* SALE = "Resources/sound/coins.wav";                    // items sold, or things dismantled
inline constexpr const char* SWITCH_CHAPTER = "Resources/sound/page.wav";           // a page or a card turns
inline constexpr const char* SWITCH_CHECKPOINT = "Resources/sound/checkpoint.wav";  // another checkpoint chosen
inline constexpr const char* CAMP_FLAG = "Resources/sound/flag.wav";                // a flag drops on the campaign map
inline constexpr const char* INVADE = "Resources/sound/paratroopers.wav";           // an invader lands

// Battle
inline constexpr const char* BATTEL_BEGAN = "Resources/sound/battle_begins.wav";  // both sides are announced
inline constexpr const char* T_MOVE_LEFT = "Resources/sound/tanks_left.wav";      // a formation drives up
inline constexpr const char* T_MOVE_RIGHT = "Resources/sound/tanks_right.wav";
inline constexpr const char* T_FIRE_2 = "Resources/sound/training_shot.wav";  // the gunner's shot in training
inline constexpr const char* TANK_HIT = "Resources/sound/hit.wav";            // a tank is hit
inline constexpr const char* TANK_MISSED = "Resources/sound/miss.wav";        // a shot hits the ground beside a tank
inline constexpr const char* TANK_DIES = "Resources/sound/tank_dies.wav";     // a tank becomes a wreck

// The shot of a gun. Its caliber is told by the flash at its muzzle: 1 light, 10 heavy, 11 artillery.
inline std::string T_FIRE(int muzzle) { return "Resources/sound/gun_" + std::to_string(muzzle) + ".wav"; }

// The sound of a combined skill's film: 1 artillery barrage, 2 air raid, 3 rockets, 4 armoured charge. There is one for
// each speed at which fights are played, as the film's bangs come sooner at a higher one.
inline constexpr float kPaces[] = {1, 1.5f, 2};
inline std::string SKILL(int effectId, int speed) {
  return "Resources/sound/skill_" + std::to_string(effectId) + "_x" + std::to_string(speed) + ".wav";
}

}  // namespace SoundType
