// Who takes which part of the player's state when a login has succeeded, in one fixed order. Each step gets the whole
// reply of System.login; the state is its field `main`. A feature that isn't installed is simply absent.
//
// The state comes again whenever what the client holds may be out of date (ui/Renewal.h). Each step replaces what its
// feature holds: things that the state doesn't name are gone, and records that screens may keep stay the same objects.
#pragma once
#include <functional>

#include "base/Value.h"

// The steps in the order in which they run. Names like boss_is_guide beside them are the fields of `main` that they
// read.
enum class LoginStep {
  LevelUp,       // a level whose gain the client has missed; before PlayerRecord, since it needs the old level
  PlayerRecord,  // baseinfo, resource, recharge, legion
  Storage,       // material, chest, props
  Garage,        // tank, formation
  Expedition,    // total_morale
  Equip,         // equip, equip_fragment, constant
  BattleRoom,
  RedDots,
  Supply,  // supply_num, strong_supply, supply_uplimit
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
  Recharge,   // the store's products, and those that the player has bought before
  Purchases,  // purchases that were left unfinished
};

// Each step belongs to one feature.
void onState(LoginStep step, std::function<void(const Value& reply)> take);  // `take` runs at logins and renewals
void onLogin(LoginStep step, std::function<void(const Value& reply)> take);  // at logins alone: for polls, the guide

void passLogin(const Value& reply);
void passState(const Value& reply);  // for a reply that has only the field `main`
