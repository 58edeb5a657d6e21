// Two more ways to tell that something happened, beside core/EventUtil.h, and the events that only downloaded modules
// know.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "core/EventUtil.h"

// Listeners that end with this object:
//
//   BaseEvent energy(EventUtil::CLIENT_ENERGY_UPDATE, [this](const Value&) { refresh(); });
class BaseEvent {
 public:
  BaseEvent(std::string_view name, std::function<void(const Value& usedata)> callback) { add(name, callback); }
  BaseEvent(const BaseEvent&) = delete;

  void add(std::string_view name, std::function<void(const Value& usedata)> callback);  // adds a listener
  void remove() { EventUtil::remove(listener_); }  // ends only the listener that was added last
  void dispatch(std::string_view name, const Value& usedata = {}) { EventUtil::dispatch(name, usedata); }

 private:
  Life life_;
  EventUtil::Handle listener_;
};

struct SpinnerEvent : BaseEvent {
  using BaseEvent::BaseEvent;
  static constexpr auto& SERVICE_LAODING_SHOW = EventUtil::SERVICE_LOADING_SHOW;
  static constexpr auto& SERVICE_LAODING_HIDE = EventUtil::SERVICE_LOADING_HIDE;
};
struct BattleEvent : SpinnerEvent {
  using SpinnerEvent::SpinnerEvent;
};
struct GlobalEvent : SpinnerEvent {
  using SpinnerEvent::SpinnerEvent;
};

// Lets objects hear events by name. An event sent to an object goes to that object's own listener. If it has none, the
// event goes to all other objects that listen to that name.
namespace EventEmitter {

using Listener = std::function<void(const Value& arguments)>;
// Replaces the object's former listener for this event.
void on(const void* object, const std::string& event, Listener listener);
void emit(const void* object, const std::string& event, const Value& arguments = {});
void removeListener(const void* object);  // removes all listeners of an object; call it before the object goes

}  // namespace EventEmitter

namespace EventUtil {

inline constexpr char BACK_OF_BATTLE[] = "backOfBattle";
inline constexpr char MINE_SERVER_TIME_UPDATE[] = "mineServerTimeUpdate";
inline constexpr char BATTLE_START[] = "battleStart";
inline constexpr char BATTLE_END[] = "battleEnd";
inline constexpr char BATTLE_ENTER[] = "battleEnter";
inline constexpr char BATTLE_AWARDS_HIDE[] = "battle_awards_hide";
inline constexpr char CENE_TRANSITION_OPEN[] = "sceneTransitionOpen";
inline constexpr char SCENE_TRANSITION_CLOSE[] = "sceneTransitionClose";
inline constexpr char IRON_MINE[] = "iron_mine";
inline constexpr char CARRAY[] = "CARRAY";  // the clan's escorts
inline constexpr char SINGLE_HERO[] = "SINGLE_HERO";
inline constexpr char SOUL_ROAD[] = "SOUL_ROAD";
inline constexpr char SOLDIERS_WAR[] = "SOLDIERS_WAR";
inline constexpr char OFFER_A_REWARD[] = "OFFER_A_REWARD";
inline constexpr char BEAT_ENEMY[] = "BEAT_ENEMY";
inline constexpr char SIGN[] = "SIGN";
inline constexpr char WAR_PICTURE[] = "WAR_PICTURE";
inline constexpr char GROUP_BATTLES2[] = "GROUP_BATTLES2";
inline constexpr char EARTH_SOUL[] = "EARTH_SOUL";
inline constexpr char SEARCH_TREASURE[] = "SEARCH_TREASURE";
inline constexpr char SERVICE_WAR[] = "SERVICE_WAR";  // the war between servers: its icon for bets needs an update
inline constexpr char SERVICE_WARVIEW[] = "SERVICE_WARVIEW";

}  // namespace EventUtil
