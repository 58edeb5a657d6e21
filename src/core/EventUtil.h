// Notices that something happened, by name. The sender of a notice doesn't know who hears it:
//
//   EventUtil::add(EventUtil::LINEUP_SUCCESS, life(), [this](const Value&) { refresh(); });
//   EventUtil::dispatch(EventUtil::LINEUP_SUCCESS);
//
// The phone platform's own events arrive here, too.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/Life.h"
#include "base/Value.h"

namespace EventUtil {

struct Listener;
using Handle = std::weak_ptr<Listener>;

// Hears every event of that name until its owner ends. Those with a lower priority hear it first.
Handle add(std::string_view name, const Life& owner, std::function<void(const Value& usedata)> callback,
           int fixedPriority = 1);
void remove(const Handle& listener);  // ends a listener before its owner ends
// Returns after the last listener has. One added meanwhile waits for the next event.
void dispatch(std::string_view name, const Value& usedata = {});

inline constexpr char SERVICE_LOADING_SHOW[] = "serviceLoadingShow";  // show the running scene's request spinner
inline constexpr char SERVICE_LOADING_HIDE[] = "serviceLoadingHide";  // hide the request spinner
inline constexpr char CAMPAIGN_UPDATE_CHECKPOINT[] = "campaignUpdateCheckPoint";  // redraw a scene's checkpoints
inline constexpr char USER_BASE_INFO_DATA_UPDATE[] = "userBaseInfoDataUpdate";    // commander's base data changed
inline constexpr char USER_RESOURCE_DATA_UPDATE[] = "userResourceDataUpdate";     // commander's resources changed
inline constexpr char USER_RECHARGE_DATA_UPDATE[] = "userRechargeDataUpdate";     // recharge and VIP data changed
inline constexpr char TASK_REWARD_UPDATE[] = "taskRewardUpdate";                  // task award display changed
inline constexpr char MINE_OIL_UPDATE[] = "mineOilUpdate";                        // mine area's oil changed
inline constexpr char SUPPLY_NUM_UPDATE[] = "supplyNumUpdate";                    // main-city supply count changed
inline constexpr char RACING_TIME[] = "RacingTime";          // once a second after login, for the racing countdown
inline constexpr char LINEUP_SUCCESS[] = "lineupSuccess";    // formation changed
inline constexpr char GARAGE_UPDATE[] = "garageUpdate";      // garage content changed (training, equipment)
inline constexpr char BATTLE_RESULT[] = "battleResult";      // show the battle result (novice guide)
inline constexpr char ACTIVITY_REFRESH[] = "activeRefresh";  // timed events changed, and the main city with them
inline constexpr char BATTLE_AWARDS_SHOW[] = "battle_awards_show";      // credit and show a battle's `award` list
inline constexpr char MESSAGE_UPDATE[] = "MESSAGE_UPDATE";              // `flag`: whether messages of kind `mType` wait
inline constexpr char ARENA_RANK_UPDATE[] = "ARENA_RANK_UPDATE";        // arena rank changed
inline constexpr char CLIENT_ENERGY_UPDATE[] = "CLIENT_ENERGY_UPDATE";  // energy regenerated on the client
inline constexpr char SCENE_LOAD_HIDE[] = "SCENE_LOAD_HIDE";            // hide the scene-change loading screen
inline constexpr char SCENE_TRANSITION_HIDE[] = "sceneTransitionHide";  // hide the scene transition
inline constexpr char ACHIEVEMENT_RESCOURES_CHANGE[] = "ACHIEVEMENT_RESCOURES_CHANGE";  // achievement tokens changed
inline constexpr char CAMPAIGN_UPDATE_TIMES[] = "CAMPAIGN_UPDATE_TIMES";                // checkpoint attempts changed
inline constexpr char PRELOAD_RES[] = "prelaodRes";             // the loading screen finished loading
inline constexpr char SHOW_PICADD_TIPS[] = "show_picadd_tips";  // a picture-book entry was activated
inline constexpr char GROUP_BATTLES[] = "GROUP_BATTLES";        // group-battle lobby data arrived over the web socket
inline constexpr char WAR_GROUP_FIELD[] = "WAR_GROUP_FIELD";    // group war: next field
inline constexpr char WAR_GROUP_END[] = "WAR_GROUP_END";        // group war ended
inline constexpr char GROUP_PURCHASE[] = "GROUP_PURCHASE";      // despite its name: a player has left the blacklist
inline constexpr char SHARE_SHOP[] = "SHARE_SHOP";  // the arena's box was opened: offer a visit to the store
inline constexpr char GREATEST_RACE_UPDATE[] = "greatest_race_update";  // a node changed; true: refreshed by hand

inline constexpr char TO_BACKGROUND[] = "event_come_to_background1";  // the phone shows something else
inline constexpr char TO_FOREGROUND[] = "event_come_to_foreground1";  // the game is back
inline constexpr char SDK_EVENT[] = "SDKEvent";                       // of the phone's partners; only logged
inline constexpr char LOGIN_LAPSED[] = "loginLapsed";  // the server ended the session; the text that says why

// Sent for the screens of modules; nobody in this client listens.
inline constexpr char CAMPAIGN_UPDATE_SCENE[] = "campaignUpdateScene";  // a campaign scene was closed
inline constexpr char MAIL_NEW[] = "mailNew";                           // a reply told whether mails wait
inline constexpr char BATTLE_EXIT[] = "battleExit";                     // battle result confirmed, battle left
inline constexpr char BONUS_TIME[] = "bonus_time";        // once a second after login, for event countdowns
inline constexpr char ERROR_MESSAGE[] = "ERROR_MESSAGE";  // a text for the player while no scene can show it

inline constexpr char SCENE_TRANSITION_SHOW[] = "sceneTransitionShow";  // for the screens of modules

}  // namespace EventUtil
