// What src/front opens: see core/MainCommand.h.
#pragma once

namespace ModuleType {

inline constexpr char ARENA_SHOP[] = "arena_shop";                    // the exchange shop of the arena
inline constexpr char CHAPTER[] = "chapter";                          // the campaign chapters
inline constexpr char CLASSIC_BATTLE[] = "classicBattle";             // classic battles
inline constexpr char F_J_EX_SHOP[] = "expedition_shop";              // the exchange shop of the expedition
inline constexpr char MINE_MAIN_VIEW[] = "mine_view";                 // the player's own mine
inline constexpr char PLUNDER_LOG[] = "plunder_log";                  // the reports of plunders
inline constexpr char MINE_PLUNDER_VIEW[] = "mine_plunder_view";      // the mines to plunder
inline constexpr char MINE_RARE_MINE_VIEW[] = "mine_rare_mine_view";  // the rare mines

// Timed events and modes
inline constexpr char ARENA[] = "arena";                  // the arena
inline constexpr char BOSS[] = "boss";                    // the world boss
inline constexpr char FIGHT_JAPAN[] = "expedition";       // the expedition
inline constexpr char INVADE[] = "invade";                // the paratrooper invasion
inline constexpr char SER_WAR[] = "interservice";         // the cross-server war
inline constexpr char SIGNLE_HERO[] = "single_hero";      // single hero, a ladder for one tank
inline constexpr char SOLDIERS_WAR[] = "soldier_battle";  // soldiers' war, a chain of 300 stages
inline constexpr char SOUL_ROAD[] = "soul_road";          // soul road, stages that pay souls

}  // namespace ModuleType
