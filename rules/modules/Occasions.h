// What src/occasions opens: see core/MainCommand.h. The server lists its events and modes by these values.
#pragma once

namespace ModuleType {

inline constexpr char ACTIVITY_LIST[] = "activity_list";  // grid of the timed events
inline constexpr char BATTLE_ROOM[] = "battle_room";      // cards of the combat modes
inline constexpr char FINISH_GUIDE[] = "finish_guide";    // the guide is over: the first recharge gift may be offered
inline constexpr char TASK[] = "task";                    // daily and one-time tasks

// Timed events and modes
inline constexpr char ACHIEVE_SHARE[] = "achieve_share";              // gifts for sharing feats
inline constexpr char ALL_RECHARGE[] = "all_recharge";                // gifts for what the whole server recharged
inline constexpr char ARNY_ASSAULT[] = "army_assault";                // war mobilisation: gift packs for supplies taken
inline constexpr char ASSEMBLY[] = "assembly";                        // assembly call: one of six cards turned
inline constexpr char BEAT_ENEMY[] = "beat_enemy";                    // points for beating the enemy camp
inline constexpr char BONUS[] = "recharge_bonus";                     // seven days, each with a pack at a discount
inline constexpr char DISCOUNT_SALE[] = "discount";                   // equipment at a discount
inline constexpr char EARTH_SOUL[] = "earth_soul";                    // earth soul: draws, with a ranking
inline constexpr char FAME[] = "overawe";                             // the event "Make a name for yourself"
inline constexpr char FIRST_PAY[] = "first_pay";                      // first recharge gift
inline constexpr char GOLD_BUNKER[] = "gold_bunker";                  // gold bunker: a chain of 300 stages
inline constexpr char GROUPPURCHASE[] = "grouppurchase";              // priced packs, some from a VIP level on
inline constexpr char GROUP_BATTLES[] = "group_battles";              // the lobby of battles in teams
inline constexpr char GUNNER_TRAIN[] = "gunner_train";                // gunner training: shots at targets
inline constexpr char HEADQUATER_SUPPORT[] = "headquarters_support";  // parcels from headquarters, one after another
inline constexpr char HEAD_TREASURE[] = "head_treasure";              // leader's treasure: draws from three pools
inline constexpr char HEROIC_RACING[] = "heroic_racing";          // diamonds for campaign checkpoints cleared in time
inline constexpr char INSPECTION[] = "inspection";                // the daily review of troops
inline constexpr char IRON_MINE[] = "iron_mine";                  // iron mine: steel to dig for, and to double or lose
inline constexpr char KELUBO_TREASURY[] = "kelubo_treasury";      // the treasury: diamonds for what was recharged
inline constexpr char LIMIT_TIME_SALE[] = "limit_time_sale";      // a sale for a short time
inline constexpr char LOGIN_COMBAT[] = "login_combat";            // login campaign: an award for each of seven days
inline constexpr char LOGIN_GIFT[] = "seven_day_login";           // gifts for seven days of login, a tank at the end
inline constexpr char LUCKY_CAT[] = "lucky_cat";                  // lucky cat: diamonds paid in, more won back
inline constexpr char MARKET[] = "market";                        // black market: goods in slots at a discount
inline constexpr char MATCH_FIGHT_POWER[] = "match_fight_power";  // awards for fight power, with a ranking
inline constexpr char MILITARY_SUPPLY[] = "military_supply";  // tickets for logins, recharges and tasks, with a shop
inline constexpr char MONTH_CARD[] = "month_card";            // two month cards
inline constexpr char NEWYEAR_SUPPLY[] = "spring_festival";   // new-year supply: an extra award for each product bought
inline constexpr char OFFER_A_REWARD[] = "offer_a_reward";    // bounties
inline constexpr char OLYMPIC[] = "olympic";                  // military olympics: ranking and shop
inline constexpr char OPEN_SERVER_GIFT_BAG[] = "open_server_gift_bag";  // a gift for each of a commander's first days
inline constexpr char OUTSTANDING[] = "mid_autumn";           // elite recruitment: awards for recruiting passengers
inline constexpr char PAY_EVERYDAY[] = "pay_everyday";        // gifts for recharging each day
inline constexpr char PAY_REBATE[] = "pay_rebate";            // rebate on what was recharged, second version
inline constexpr char PAY_REBATE_VIP[] = "pay_rebate_vip";    // rebate on what was recharged, with VIP levels
inline constexpr char POT[] = "pot";                          // a meal and a draw from five pots
inline constexpr char PUB[] = "jiuguan";                      // tavern: draws on a ring of twelve prizes
inline constexpr char QUIZ[] = "quiz";                        // twenty questions a day
inline constexpr char RECHARGE_DOYEN[] = "recharge_doyen";    // ranking of players by recharge
inline constexpr char SEARCH_TREASURE[] = "search_treasure";  // treasure hunt: draws, with a ranking
inline constexpr char SIGN[] = "sign";                        // the month's sign-ins
inline constexpr char SINGLE_RECHARGE[] = "single_recharge";  // a tank for a single large recharge
inline constexpr char SPR_GIT[] = "spring_gift";              // gifts that open day by day
inline constexpr char TORCH_OPERATION[] = "torch_operation";  // torch operation: seven days, each with things to do
inline constexpr char TOTAL_PAY[] = "total_pay";              // rebate on what was recharged, first version
inline constexpr char UP_FUND[] = "up_fund";                  // growth fund: diamonds by commander level
inline constexpr char VISIT_GENERAL[] = "visit_general";      // paid visits to three generals, who give awards
inline constexpr char WAR_AID[] = "war_aid";  // aid given on land, at sea and in the air, with awards by rank
inline constexpr char WAR_PICTURE[] = "warfarejigsaws";  // the war jigsaw

}  // namespace ModuleType
