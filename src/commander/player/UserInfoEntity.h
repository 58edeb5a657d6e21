// The player's commander as the server describes him: level and name, diamonds and VIP level, every currency, the clan.
//
// Between replies only the energy changes by itself. While a reply is taken over, the record notes which of silver,
// energy and diamonds rose or fell, so that the city can flash their numbers.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/BaseEntity.h"

namespace player {

enum class ResourceType { SILVER, ENERGY, DIAMOND };

class UserInfoEntity : public BaseEntity {
  using Amount = Property<int64_t>;
  std::map<std::string, std::unique_ptr<Amount>> held_;

 public:
  explicit UserInfoEntity(const Value& main);  // the field `main` of the reply to System.login

  // How much the commander has of a currency, by its `key` in the table `currency`. The most used ones also have a
  // member below.
  Amount& held(const std::string& key);

  // --- Fields of a reply's `baseinfo`
  Property<int64_t> level{this, "level"};
  Property<std::string> name{this, "nickname"};
  Property<int64_t> kid{this, "kid"}, uid{this, "uid"};  // the commander's id, and the account's
  Property<int64_t> exp{this, "exp"};                    // within the present level
  Property<int64_t> fightPower{this, "fight_power"};
  Property<std::string> headicon{this, "headicon"};  // the name of the commander's picture, such as "head_1"

  // --- Fields of a reply's `recharge`
  Amount& diamond = held("diamond");
  Property<int64_t> vipLevel{this, "vip_level"};
  Property<Value> isDrawDaily{this, "is_draw_daily"};
  Property<double> amount{this, "amount"};  // how much money the player has paid in total
  Property<Value> gift{this, "gift"};       // VIP gifts received, by level
  Property<int64_t> payment_diamond_added{this, "payment_diamond_added"};  // diamonds bought in total

  // --- Fields of a reply's `resource`
  Amount &silver = held("silver"), &energy_server = held("energy");
  Property<int64_t> energy_uptime{this, "energy_uptime"};  // the time at which the player had `energy_server`
  Property<int64_t> energy{this, "energy now"};            // what the player has now
  Amount &expCard = held("exp_card"), &technologyHammer = held("technology_hammer");
  Amount &blueIron = held("blue_iron"), &purpleIron = held("purple_iron"), &orangeIron = held("orange_iron");
  Amount &expeditionCoins = held("expedition_coins"), &whisky = held("whisky");
  Amount &advanceMaterial = held("advance_material"), &prestige = held("prestige");
  Amount &soul_fragment = held("soul_fragment"), &ticket = held("ticket"), &reputation = held("reputation");
  Amount &military_exploit = held("military_exploit"), &arena_coin = held("arena_coin");

  // The commander's clan. Without a clan the id is 0 and the name a word for "none".
  std::string legionName;
  int64_t legionId = 0;
  void setLegion(const Value& legion);  // also called when the player founds, joins or leaves a clan
  void clearLegionName() { setLegion({}); }

  void updateBaseInfo(const Value& baseinfo) { bindAll(baseinfo); }
  void updateRecharge(const Value& recharge);
  void updateResource(const Value& resource);
  void growEnergy();  // sets `energy` to what the player has by now, by the server's clock

  std::vector<ResourceType> risen, fallen;
};

}  // namespace player
