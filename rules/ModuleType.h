// The one vocabulary of everything that can be opened: screens, dialogs, timed events and modes. Buttons, tables,
// guides and the server's activity lists all name them by these values. A timed event's value is the server's name for
// that activity; a feature with a row in the table of opening levels has that row's `e_name`.
#pragma once
#include <array>
#include <string_view>

namespace ModuleType {

// Opened from everywhere
inline constexpr char ACHIEVEMENT[] = "achievement";      // picture book and achievements
inline constexpr char ACTIVITY_LIST[] = "activity_list";  // grid of the timed events
inline constexpr char ADVANCE[] = "advance";              // tank advancement, or its star-up preview
inline constexpr char ALLOY[] = "alloy";                  // alloy screens
inline constexpr char BATTLE_ROOM[] = "battle_room";      // cards of the combat modes
inline constexpr char BIND_ACCOUNT[] = "bind_account";    // reward for binding a visitor account
inline constexpr char BLACKLIST[] = "blacklist";          // the players blocked in chat
inline constexpr char BUY_OR_USE[] = "buy_or_use";  // buying or using an item, the energy item unless another is given
inline constexpr char CD_KEY[] = "cd_key";          // gift-code exchange
inline constexpr char CHAPTER[] = "chapter";        // the campaign chapters
inline constexpr char CLASSIC_BATTLE[] = "classicBattle";           // classic battles
inline constexpr char DIAMOND_NOT_ENOUGH[] = "diamond_not_enough";  // too few diamonds, with the way to recharge
inline constexpr char DISTRICT[] = "district";                      // server choice
inline constexpr char DRU_AGREE[] = "dru_agree";                    // user agreement
inline constexpr char EMBATTLE[] = "embattle";                      // of the expedition when asked for
inline constexpr char ENTER_GAME[] = "enter_game";                  // the novice guide or the main city
inline constexpr char EQUIP[] = "equip";                            // equipment of one slot kind or of all
inline constexpr char EXAMINE[] = "examine";                        // another player's formation and tanks
inline constexpr char EXTRACTION_CARD[] = "extractionCard";         // card extraction
inline constexpr char FINISH_GUIDE[] =
    "finish_guide";  // the end of the novice guide, at which the gift for a first recharge is offered to him
inline constexpr char FUNCTION_OPEN_TIP[] =
    "function_open_tip";  // closes everything above the main city and announces the function just opened
inline constexpr char F_J_EX_SHOP[] = "expedition_shop";    // the exchange shop of the expedition
inline constexpr char GARAGE[] = "garage";                  // garage
inline constexpr char LEGION[] = "legion";                  // the legion
inline constexpr char LOGIN_ANNOUNCE[] = "login_announce";  // notices before login, when there are any
inline constexpr char MAIL[] = "mail";                      // mailbox on a given tab, the receiver filled in when given
inline constexpr char MESSAGE[] = "message";                // the reports of one of five kinds
inline constexpr char MINE_MAIN_VIEW[] = "mine_view";       // the player's own mine
inline constexpr char PASSENGER[] = "passenger";            // the passengers
inline constexpr char PLUNDER_LOG[] = "plunder_log";        // the reports of plunders
inline constexpr char PROP_SHOP[] = "prop_shop";            // the item shop
inline constexpr char PUSH_SET[] = "push_set";              // push-notification settings, an empty frame
inline constexpr char RECHARGE[] = "recharge";              // diamonds for money
inline constexpr char REGISTER[] = "register";              // registers an account or binds a visitor account
inline constexpr char REMINDER[] = "reminder";              // does nothing
inline constexpr char RESOLVE[] = "resolve";                // dismantling
inline constexpr char ROLE_UPGRADE[] = "role_upgrade";      // one commander level gained
inline constexpr char SCENE_LOADING[] = "scene_loading";    // loading picture until the scene changes
inline constexpr char SET[] = "set";                        // settings
inline constexpr char SHOP[] = "shop";                      // shop entrance with two tiles
inline constexpr char SOUL[] = "soul";                      // soul screens
inline constexpr char STORAGE[] = "storage";                // the items owned
inline constexpr char SUPPLY[] = "supply";                  // the supply of the main city
inline constexpr char TANK_COMMENT[] = "tank_comment";      // the comments on a tank
inline constexpr char TANK_SHOP[] = "tank_shop";            // tanks on sale
inline constexpr char TASK[] = "task";                      // daily and one-time tasks
inline constexpr char TECHNOLOGY[] = "technology";          // technology
inline constexpr char TRAINING[] = "training";              // the training grounds, with a tank chosen when given
inline constexpr char VIP[] = "vip";                        // the VIP privileges
inline constexpr char VIP_AWARD[] = "vip_award";            // the VIP awards

// Timed events and modes
inline constexpr char ACHIEVE_SHARE[] = "achieve_share";              // gifts for sharing feats
inline constexpr char ALL_RECHARGE[] = "all_recharge";                // gifts for what the whole server recharged
inline constexpr char ARENA[] = "arena";                              // the arena
inline constexpr char ARNY_ASSAULT[] = "army_assault";                // war mobilisation: gift packs for supplies taken
inline constexpr char ASSEMBLY[] = "assembly";                        // assembly call: one of six cards turned
inline constexpr char BEAT_ENEMY[] = "beat_enemy";                    // points for beating the enemy camp
inline constexpr char BONUS[] = "recharge_bonus";                     // seven days, each with a pack at a discount
inline constexpr char BOSS[] = "boss";                                // the world boss
inline constexpr char CARRAY[] = "legion_escort";                     // the legion escort
inline constexpr char DISCOUNT_SALE[] = "discount";                   // equipment at a discount
inline constexpr char EARTH_SOUL[] = "earth_soul";                    // draws for souls, with a ranking
inline constexpr char FAME[] = "overawe";                             // making a name for oneself
inline constexpr char FIGHT_JAPAN[] = "expedition";                   // the expedition
inline constexpr char FIRST_PAY[] = "first_pay";                      // first recharge gift
inline constexpr char GOLD_BUNKER[] = "gold_bunker";                  // the gold bunker
inline constexpr char GROUPPURCHASE[] = "grouppurchase";              // priced packs, some from a VIP level on
inline constexpr char GROUP_BATTLES[] = "group_battles";              // the lobby of battles in teams
inline constexpr char GUNNER_TRAIN[] = "gunner_train";                // gunner training: shots at targets
inline constexpr char HEADQUATER_SUPPORT[] = "headquarters_support";  // parcels from headquarters, one after another
inline constexpr char HEAD_TREASURE[] = "head_treasure";              // leader's treasure: draws for diamonds
inline constexpr char HEROIC_RACING[] = "heroic_racing";          // diamonds for campaign checkpoints cleared in time
inline constexpr char INSPECTION[] = "inspection";                // the daily review of troops
inline constexpr char INVADE[] = "invade";                        // the paratrooper invasion
inline constexpr char IRON_MINE[] = "iron_mine";                  // iron mine: digging for stakes that double
inline constexpr char KELUBO_TREASURY[] = "kelubo_treasury";      // the treasury: three stakes of money
inline constexpr char LEGION_BOSS[] = "legion_boss";              // the boss of the clan
inline constexpr char LEGION_SKILL[] = "legion_skill";            // the skills of the clan
inline constexpr char LIMIT_TIME_SALE[] = "limit_time_sale";      // a sale for a short time
inline constexpr char LOGIN_COMBAT[] = "login_combat";            // login campaign of seven days
inline constexpr char LOGIN_GIFT[] = "seven_day_login";           // gifts for seven days of login, a tank at the end
inline constexpr char LUCKY_CAT[] = "lucky_cat";                  // lucky cat: diamonds paid in, more won back
inline constexpr char MARKET[] = "market";                        // black market: goods in slots at a discount
inline constexpr char MATCH_FIGHT_POWER[] = "match_fight_power";  // awards for fight power, with a ranking
inline constexpr char MILITARY_SUPPLY[] = "military_supply";  // tickets for logins, recharges and tasks, with a shop
inline constexpr char MONTH_CARD[] = "month_card";            // two month cards
inline constexpr char NEWYEAR_SUPPLY[] = "spring_festival";   // new-year supply: products for money, each with a draw
inline constexpr char OFFER_A_REWARD[] = "offer_a_reward";    // bounties
inline constexpr char OLYMPIC[] = "olympic";                  // military olympics: ranking and shop
inline constexpr char OPEN_SERVER_GIFT_BAG[] = "open_server_gift_bag";  // daily gifts of a new server
inline constexpr char OUTSTANDING[] = "mid_autumn";           // elite recruitment: passengers by number of draws
inline constexpr char PAY_EVERYDAY[] = "pay_everyday";        // gifts for recharging each day
inline constexpr char PAY_REBATE[] = "pay_rebate";            // rebate on what was recharged, second version
inline constexpr char PAY_REBATE_VIP[] = "pay_rebate_vip";    // rebate on what was recharged, with VIP levels
inline constexpr char POT[] = "pot";                          // a meal and a draw from five pots
inline constexpr char PUB[] = "jiuguan";                      // tavern: draws on a ring of twelve prizes
inline constexpr char QUIZ[] = "quiz";                        // twenty questions a day
inline constexpr char RECHARGE_DOYEN[] = "recharge_doyen";    // ranking of players by recharge
inline constexpr char SEARCH_TREASURE[] = "search_treasure";  // treasure hunt: draws, with a ranking
inline constexpr char SER_WAR[] = "interservice";             // the cross-server war
inline constexpr char SIGN[] = "sign";                        // the month's sign-ins
inline constexpr char SIGNLE_HERO[] = "single_hero";          // single hero, a ladder for one tank
inline constexpr char SINGLE_RECHARGE[] = "single_recharge";  // a tank for one recharge
inline constexpr char SOLDIERS_WAR[] = "soldier_battle";      // soldiers' war, a chain of 300 stages
inline constexpr char SOUL_ROAD[] = "soul_road";              // soul road, stages that pay souls
inline constexpr char SPR_GIT[] = "spring_gift";              // gifts that open day by day
inline constexpr char TORCH_OPERATION[] = "torch_operation";  // operation torch
inline constexpr char TOTAL_PAY[] = "total_pay";              // rebate on what was recharged, first version
inline constexpr char UP_FUND[] = "up_fund";                  // growth fund: diamonds by commander level
inline constexpr char VISIT_GENERAL[] = "visit_general";      // three visits, each with a cost and an award
inline constexpr char WAR_AID[] = "war_aid";  // aid given on land, at sea and in the air, with awards by rank
inline constexpr char WAR_PICTURE[] = "warfarejigsaws";  // the war jigsaw

// Rooms of the clan
inline constexpr char LE_CLUB[] = "legion_club";     // menu of the four club activities
inline constexpr char LE_MOB[] = "legion_mobilize";  // the mobilisation
inline constexpr char LE_WAR[] = "legion_war";       // the legion war
inline constexpr char WAR_GROUP[] = "war_group";     // the playback of a final

// First views of the mines
inline constexpr char MINE_PLUNDER_VIEW[] = "mine_plunder_view";      // the mines to plunder
inline constexpr char MINE_RARE_MINE_VIEW[] = "mine_rare_mine_view";  // the rare mines

// What MainCommand can open, whether or not its feature is there yet.
inline constexpr std::array kDoors = {
    std::string_view(ACHIEVEMENT),
    std::string_view(ACTIVITY_LIST),
    std::string_view(ADVANCE),
    std::string_view(ALLOY),
    std::string_view(BATTLE_ROOM),
    std::string_view(BIND_ACCOUNT),
    std::string_view(BLACKLIST),
    std::string_view(BUY_OR_USE),
    std::string_view(CD_KEY),
    std::string_view(CHAPTER),
    std::string_view(CLASSIC_BATTLE),
    std::string_view(DIAMOND_NOT_ENOUGH),
    std::string_view(DISTRICT),
    std::string_view(DRU_AGREE),
    std::string_view(EMBATTLE),
    std::string_view(ENTER_GAME),
    std::string_view(EQUIP),
    std::string_view(EXAMINE),
    std::string_view(EXTRACTION_CARD),
    std::string_view(FINISH_GUIDE),
    std::string_view(FUNCTION_OPEN_TIP),
    std::string_view(F_J_EX_SHOP),
    std::string_view(GARAGE),
    std::string_view(LEGION),
    std::string_view(LE_WAR),
    std::string_view(LOGIN_ANNOUNCE),
    std::string_view(MAIL),
    std::string_view(MESSAGE),
    std::string_view(MINE_MAIN_VIEW),
    std::string_view(PASSENGER),
    std::string_view(PLUNDER_LOG),
    std::string_view(PROP_SHOP),
    std::string_view(PUSH_SET),
    std::string_view(RECHARGE),
    std::string_view(REGISTER),
    std::string_view(RESOLVE),
    std::string_view(ROLE_UPGRADE),
    std::string_view(SCENE_LOADING),
    std::string_view(SET),
    std::string_view(SHOP),
    std::string_view(SOUL),
    std::string_view(STORAGE),
    std::string_view(SUPPLY),
    std::string_view(TANK_COMMENT),
    std::string_view(TANK_SHOP),
    std::string_view(TASK),
    std::string_view(TECHNOLOGY),
    std::string_view(TRAINING),
    std::string_view(VIP),
    std::string_view(VIP_AWARD),
};

}  // namespace ModuleType
