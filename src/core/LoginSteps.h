// Who takes which part of the player's state when a login has succeeded, in one fixed order. Each step gets the whole
// reply of System.login; the state is its field `main`. A feature that isn't installed is simply absent.
#pragma once
#include <functional>

#include "base/Value.h"

enum class LoginStep {
  PlayerRecord,  // baseinfo, resource, recharge, legion, constant
  Storage,       // material, chest, props
  Garage,        // tank, formation
  Equip,         // equip, equip_fragment, constant
  BattleRoom,
  RedDots,
  Supply,  // supply_num, supply_uplimit
  Tasks,
  Souls,
  Notices,  // constant, boss_is_guide, legion_boss_is_guide, legion_fight_is_guide
  RedDotPoll,
  Guide,
  Events,     // activity_list, activity_list_status
  BindAward,  // bind_award
  Achievements,
  Alloys,
  ServiceWar,
  Blacklist,
  Technology,
  Recharge,  // its products, and the purchases that were left unfinished
};

void onLogin(LoginStep step, std::function<void(const Value& reply)> take);  // one owner for each step
void passLogin(const Value& reply);
