// Who takes which part of the player's state when a login has succeeded, in one fixed order. Each step gets the whole
// reply of System.login; the state is its field `main`. A feature that isn't installed is simply absent.
//
// The state comes again whenever what the client holds may be out of date (ui/Renewal.h). Each step replaces what its
// feature holds: things that the state doesn't name are gone, and records that screens may keep stay the same objects.
#pragma once
#include <functional>

#include "base/Value.h"

// The steps in the order in which they run. Beside them stand the fields of `main` that they read.
enum class LoginStep {
  LevelUp,       // baseinfo, resource, and beside `main` user_exp: missed level-ups; before PlayerRecord, since it
                 // needs the old level
  PlayerRecord,  // baseinfo, resource, recharge, legion
  Storage,       // material, chest, props
  Garage,        // tank, formation
  Expedition,    // total_morale
  Equip,         // equip, equip_fragment, constant
  BattleRoom,    // activity_list: the modes of the battle room
  RedDots,       // red_point
  Supply,        // supply_num, strong_supply, supply_uplimit
  Tasks,         // task
  Souls,         // soul
  Notices,       // constant, boss_is_guide, legion_boss_is_guide, legion_fight_is_guide
  RedDotPoll,    // none: from now on the client asks every minute which red dots are lit
  Guide,         // guide
  Events,        // activity_list, activity_list_status: the timed events
  BindAward,     // bind_award
  Achievements,  // handbook, achieve
  Alloys,        // alloy
  ServiceWar,    // welfalelist
  Blacklist,     // blacklist
  Technology,    // technology
  Recharge,      // recharge: the products that the player has bought before
  Purchases,     // none: goes on with purchases that were left unfinished
};

// Each step belongs to one feature.
void onState(LoginStep step, std::function<void(const Value& reply)> take);  // `take` runs at logins and renewals
void onLogin(LoginStep step, std::function<void(const Value& reply)> take);  // at logins alone: for polls, the guide

void passLogin(const Value& reply);
void passState(const Value& reply);  // for a reply that has only the field `main`
// Whether this is all that a login tells. Some servers answer user.main only with the tanks and the formation, beside
// what any reply may bring. Then only the garage's step takes its part.
bool isWholeState(const Value& main);
