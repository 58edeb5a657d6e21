// Events: each tells by its name that something has happened. The sender of an event doesn't know who hears it:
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

// Calls `callback` at every event of this name until `owner` ends. Listeners with a lower priority are called first.
Handle add(std::string_view name, const Life& owner, std::function<void(const Value& usedata)> callback,
           int fixedPriority = 1);
void remove(const Handle& listener);  // ends a listener before its owner ends
// Calls all listeners to this event before it returns. They may dispatch further events. A listener that is added
// meanwhile hears none of these, only what is dispatched once the first `dispatch` has returned.
void dispatch(std::string_view name, const Value& usedata = {});

inline constexpr char SERVICE_LOADING_SHOW[] = "serviceLoadingShow";  // show the running scene's request spinner
inline constexpr char SERVICE_LOADING_HIDE[] = "serviceLoadingHide";  // hide the request spinner
inline constexpr char CAMPAIGN_UPDATE_CHECKPOINT[] = "campaignUpdateCheckPoint";  // redraw the campaign's checkpoints
inline constexpr char USER_BASE_INFO_DATA_UPDATE[] = "userBaseInfoDataUpdate";    // commander's base data changed
inline constexpr char USER_RESOURCE_DATA_UPDATE[] = "userResourceDataUpdate";     // commander's resources changed
inline constexpr char USER_RECHARGE_DATA_UPDATE[] = "userRechargeDataUpdate";     // recharge and VIP data changed
inline constexpr char TASK_REWARD_UPDATE[] = "taskRewardUpdate";                  // the state of some tasks changed
inline constexpr char MINE_OIL_UPDATE[] = "mineOilUpdate";          // the player's oil for the mines changed
inline constexpr char SUPPLY_NUM_UPDATE[] = "supplyNumUpdate";      // the number of supplies left changed
inline constexpr char RACING_TIME[] = "RacingTime";                 // once a second while logged in, for countdowns
inline constexpr char LINEUP_SUCCESS[] = "lineupSuccess";           // formation changed
inline constexpr char GARAGE_UPDATE[] = "garageUpdate";             // garage content changed (training, equipment)
inline constexpr char BATTLE_RESULT[] = "battleResult";             // from the novice guide: show the battle's result
inline constexpr char ACTIVITY_REFRESH[] = "activeRefresh";         // the timed events that the main city shows changed
inline constexpr char BATTLE_AWARDS_SHOW[] = "battle_awards_show";  // show a battle's awards, already credited
inline constexpr char MESSAGE_UPDATE[] = "MESSAGE_UPDATE";          // `flag`: whether messages of kind `mType` wait
inline constexpr char ARENA_RANK_UPDATE[] = "ARENA_RANK_UPDATE";    // arena rank changed
inline constexpr char CLIENT_ENERGY_UPDATE[] = "CLIENT_ENERGY_UPDATE";  // energy regenerated on the client
inline constexpr char SCENE_LOAD_HIDE[] = "SCENE_LOAD_HIDE";            // hide the picture of ui/Loading.h
inline constexpr char SCENE_TRANSITION_HIDE[] = "sceneTransitionHide";  // hide the curtain of ui/SceneTransition.h
inline constexpr char ACHIEVEMENT_RESCOURES_CHANGE[] = "ACHIEVEMENT_RESCOURES_CHANGE";  // achievement tokens changed
inline constexpr char CAMPAIGN_UPDATE_TIMES[] = "CAMPAIGN_UPDATE_TIMES";                // checkpoint attempts changed
inline constexpr char PRELOAD_RES[] = "prelaodRes";             // the loading screen finished loading
inline constexpr char SHOW_PICADD_TIPS[] = "show_picadd_tips";  // tanks were added to the Tank Manual
inline constexpr char GROUP_BATTLES[] = "GROUP_BATTLES";        // group-battle lobby data arrived over the web socket
inline constexpr char WAR_GROUP_FIELD[] = "WAR_GROUP_FIELD";    // a battle of two clans moves on to its next wave
inline constexpr char WAR_GROUP_END[] = "WAR_GROUP_END";        // a battle of two clans has ended
inline constexpr char GROUP_PURCHASE[] = "GROUP_PURCHASE";      // despite its name: a player has left the blacklist
inline constexpr char SHARE_SHOP[] = "SHARE_SHOP";  // the arena's box was opened: offer the game's page in the store
// Fetch the greatest race's present state: at once if the event carries `true`, else soon.
inline constexpr char GREATEST_RACE_UPDATE[] = "greatest_race_update";

inline constexpr char TO_BACKGROUND[] = "event_come_to_background1";  // the phone shows something else
inline constexpr char TO_FOREGROUND[] = "event_come_to_foreground1";  // the game is back
inline constexpr char SDK_EVENT[] = "SDKEvent";        // news from a partner's software on the phone; only logged
inline constexpr char LOGIN_LAPSED[] = "loginLapsed";  // the server has ended the session; carries the reason

// Sent for the screens of modules; nobody in this client listens.
inline constexpr char CAMPAIGN_UPDATE_SCENE[] = "campaignUpdateScene";  // a campaign scene was closed
inline constexpr char MAIL_NEW[] = "mailNew";                           // a reply told whether mails wait
inline constexpr char BATTLE_EXIT[] = "battleExit";                     // battle result confirmed, battle left
inline constexpr char BONUS_TIME[] = "bonus_time";                      // once a second while logged in, for countdowns
inline constexpr char ERROR_MESSAGE[] = "ERROR_MESSAGE";  // a text for the player while no scene can show it

// Cover the screen with the curtain of ui/SceneTransition.h. Only the screens of modules send this.
inline constexpr char SCENE_TRANSITION_SHOW[] = "sceneTransitionShow";

}  // namespace EventUtil
