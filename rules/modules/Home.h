// What src/home opens: see core/MainCommand.h.
#pragma once

namespace ModuleType {

inline constexpr char BIND_ACCOUNT[] = "bind_account";      // name and password for a visitor account, with a reward
inline constexpr char DISTRICT[] = "district";              // server choice
inline constexpr char DRU_AGREE[] = "dru_agree";            // user agreement
inline constexpr char ENTER_GAME[] = "enter_game";          // login to the chosen server, then the guide or the city
inline constexpr char LOGIN_ANNOUNCE[] = "login_announce";  // notices before login, when there are any
inline constexpr char PUSH_SET[] = "push_set";              // lists the kinds of push notification, changes none
inline constexpr char REGISTER[] = "register";              // registers an account or binds a visitor account
inline constexpr char SCENE_LOADING[] = "scene_loading";    // loading picture until the scene changes
inline constexpr char SET[] = "set";                        // settings

}  // namespace ModuleType
