// The keys of red dots, one for each button that can carry one. The table red_dot_position says where on the button the
// mark stands. Icons of events carry the event's own name as their key.
#pragma once
#include <string>

namespace reddot::RedDotType {

// Main city
inline constexpr char M_TASK[] = "mv_task";
inline constexpr char M_MAIL[] = "mv_mail";
inline constexpr char M_TECH[] = "mv_tech";
inline constexpr char M_SUPPLY[] = "mv_supply";
inline constexpr char M_TANK_FAC[] = "mv_ta_factory";
inline constexpr char M_EX_CARD[] = "mv_ext_card";
inline constexpr char M_TRAIN[] = "mv_train";
inline constexpr char M_MINE[] = "mv_mine";
inline constexpr char M_OP_ACTIVI[] = "mv_op_activi";
inline constexpr char M_EQUIP[] = "mv_equip";
inline constexpr char M_EMBAT[] = "mv_embattle";
inline constexpr char M_STOR[] = "mv_storage";
inline constexpr char M_GARAGE[] = "mv_garage";
inline constexpr char M_CAMPA[] = "mv_campaign";
inline constexpr char M_BATTLE_R[] = "mv_bat_room";
inline constexpr char M_LEGION[] = "mv_legion";

// Icons of events
inline constexpr char HER_RAC[] = "heroic_racing";
inline constexpr char TORCH[] = "torch_operation";
inline constexpr char SINGLE_RECHARGE[] = "single_recharge";

// Garage
inline constexpr char G_CHANGE[] = "ga_change_Ta";
inline constexpr char G_LOAD[] = "ga_equip_key";
inline constexpr const char* G_EQUIP[] = {"ga_gun", "ga_bullet", "ga_armor", "ga_engine"};  // a key for each slot

// Legion
inline constexpr char LE_HALL[] = "legion_hall";
inline constexpr char LE_T_APPLY[] = "legion_tab_3";

// Mailbox
inline constexpr char M_TAB[] = "mail_tab_1";
inline constexpr char M_TAB_4[] = "mail_tab_4";

// Keys with a number. The dots of the torch operation, an event, are lit by TorchDots.h.
inline std::string TECH_TEMP(int templateNumber) { return "te_temp_" + std::to_string(templateNumber); }  // from 1 to 4
inline std::string TORCH_TAB(int tab) { return "torch_tab_" + std::to_string(tab); }                      // from 1 to 4
inline std::string TORCH_D(int day) { return "torch_day_" + std::to_string(day); }                        // from 1 to 7
inline std::string MILI_TAB(int tab) { return "military_tab_" + std::to_string(tab); }                    // from 1 to 3

// Tasks
inline constexpr char T_TAB_1[] = "task_tab_1";
inline constexpr char T_TAB_2[] = "task_tab_2";

}  // namespace reddot::RedDotType
