// The commander as the server tells of him: level and name, diamonds and VIP level, every currency, the clan.
//
// Between replies only the energy changes by itself. While a reply is taken over, the record notes which of silver,
// energy and diamonds rose or fell, so that the city can flash their numbers.
#pragma once
#include <string>
#include <vector>

#include "core/BaseEntity.h"

namespace player {

enum class ResourceType { SILVER, ENERGY, DIAMOND };

class UserInfoEntity : public BaseEntity {
 public:
  explicit UserInfoEntity(const Value& main);  // of the reply to System.login

  // baseinfo
  Property<int64_t> level{this, "level"};
  Property<std::string> name{this, "nickname"};
  Property<int64_t> kid{this, "kid"}, uid{this, "uid"};  // by which others know the commander; the account's
  Property<int64_t> exp{this, "exp"};                    // within the present level
  Property<int64_t> fightPower{this, "fight_power"};
  Property<std::string> headicon{this, "headicon"};  // "head_1"

  // recharge
  Property<int64_t> diamond{this, "diamond"}, vipLevel{this, "vip_level"};
  Property<Value> isDrawDaily{this, "is_draw_daily"};
  Property<double> amount{this, "amount"};                                 // paid in total
  Property<Value> gift{this, "gift"};                                      // VIP gifts received, by level
  Property<int64_t> payment_diamond_added{this, "payment_diamond_added"};  // diamonds bought in total

  // resource
  Property<int64_t> silver{this, "silver"};
  Property<int64_t> energy_uptime{this, "energy_uptime"},
      energy_server{this, "energy"};             // as the server set it, and when
  Property<int64_t> energy{this, "energy now"};  // what the player has now
  Property<int64_t> expCard{this, "exp_card"}, technologyHammer{this, "technology_hammer"};
  Property<int64_t> blueIron{this, "blue_iron"}, purpleIron{this, "purple_iron"}, orangeIron{this, "orange_iron"};
  Property<int64_t> expeditionCoins{this, "expedition_coins"}, whisky{this, "whisky"};
  Property<int64_t> advanceMaterial{this, "advance_material"}, prestige{this, "prestige"};
  Property<int64_t> soul_fragment{this, "soul_fragment"}, ticket{this, "ticket"}, reputation{this, "reputation"};
  Property<int64_t> military_exploit{this, "military_exploit"}, arena_coin{this, "arena_coin"};

  // The clan; its id is 0 and its name a word for "none" when there is no clan.
  std::string legionName;
  int64_t legionId = 0;
  void setLegion(const Value& legion);  // on founding, joining and leaving one, too
  void clearLegionName() { setLegion({}); }

  void updateBaseInfo(const Value& baseinfo) { bindAll(baseinfo); }
  void updateRecharge(const Value& recharge);
  void updateResource(const Value& resource);
  void growEnergy();  // to what it is by the server's clock

  std::vector<ResourceType> risen, fallen;
};

}  // namespace player
