// A tank wherever one is listed, shown or compared: the player's own, a kind on offer, a monster.
//
//   const TankEntity offered(49);                            // a kind, as it is at level 1
//   const TankEntity enemy(record, MonsterType::EXPEDITION);  // as the server tells it
//
// A tank stores its record and little that follows from it. Everything else is looked up when asked for, so it is never
// out of date, and long lists of tanks cost little.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/BaseEntity.h"
#include "engine/Geometry.h"
#include "rules/Advancement.h"
#include "rules/Tank.h"

namespace tank {

// What a kind of tank is especially good at.
struct TalentEntity {
  explicit TalentEntity(int64_t id);
  struct Entry {
    std::string name, level;  // "Dodge", "B+"
  };
  int64_t id;
  Value row;  // the talent's row in the table `talent`: factors and rates
  std::string name;
  std::vector<Entry> desc;
};

struct SkillEntity {
  explicit SkillEntity(int64_t id);
  int64_t id;
  std::string name, desc;
  static constexpr char commonSign[] = "Resources/common/icon/c_12.png",
                        compatSign[] = "Resources/common/icon/c_13.png";
};

struct TankEntity : BaseEntity {
  TankEntity() = default;
  explicit TankEntity(const Value& recordOrId, int64_t monsterType = MonsterType::TANK);
  void bindAll(const Value& record);  // takes a newer record of this tank

  // --- What the server tells

  // The tank's own id, and its owner's. Both are 0 for a tank that only stands for its kind.
  Property<int64_t> unique_id{this, "unique_id"}, kid{this, "kid"};
  Property<int64_t> tank_id{this, "tank_id"};  // its kind: the id of a row in the table of its `monster_type`
  Property<int64_t> level{this, "level", 1}, exp{this, "exp"}, morale{this, "morale"};
  Property<int64_t> advance_level{this, "advance_level"}, reform_stage{this, "reform_stage"};
  Property<bool> is_train{this, "is_train"};
  Property<std::string> train_pos{this, "train_pos"};
  Property<Value> equip{this, "equip"};  // the unique ids of its "gun", "bullet", "armor" and "engine"; 0 for none
  Property<Value> expedition_equip{this, "expedition_equip"};  // what it wears on the expedition instead

  // --- What the client notes

  int64_t monster_type = MonsterType::TANK;
  int formation_id = 0;  // its position in the main formation; 0 outside
  bool isBattle() const { return formation_id > 0; }
  // Whether it stands in the expedition's formation. The tank's first record tells this; later the expedition sets it.
  bool expedition_status = false;
  bool isNew = false;  // the player hasn't looked at it yet, and it is the first of its kind
  bool isOwn = false;  // for a picture in the tank manual: the player has had a tank of this kind

  // --- What it is

  const Value& tankConfig() const { return row_; }  // the row of its kind; empty for a kind that doesn't exist
  std::string name() const;
  std::string nameWithAdvance() const;  // "Tiger  +3"
  std::string des() const;
  int64_t type() const { return told("type"); }  // 1 light, 2 medium, 3 heavy, 4 destroyer, 5 giant
  std::string typeName() const;
  int64_t quality() const { return quality_; }
  int64_t star() const { return star_; }
  int64_t location() const;  // its role: 1 attack, 2 burst, 3 defence, 4 support, 5 control
  TalentEntity talent() const { return TalentEntity(told("talent_id")); }
  SkillEntity commonSkill() const { return SkillEntity(told("common_skill_id")); }
  SkillEntity compatSkill() const { return SkillEntity(told("compat_skill_id")); }

  // --- How strong it is

  const TankBasics& basics() const { return basics_; }
  virtual TankAttributes total() const;    // with its advancement, and all that features add (Bonuses.h) right now
  virtual TankAttributes initial() const;  // with its talent alone, in whole numbers

  // The factor on what each level adds to it (kGrowth in rules/Tank.h), after `stage` refits. Without a `stage`, after
  // those that it has had.
  double getReformRatio(std::optional<int64_t> stage = {}) const;
  double getNextReformRatio() const { return getReformRatio(reform_stage() + 1); }
  bool isNeedReform() const;  // whether its level allows the next refit; false after the last refit
  // The materials that its advancement has cost, which dismantling gives back.
  Advancement::Sources getAdvanceSourceNum() const;

  // --- How it looks

  int64_t getResID() const { return row_["icon"].whole(); }  // the number in the names of its pictures
  std::string getIcon() const;
  std::string getIconBg() const;
  std::string getCard() const;
  std::string getCardFrame() const;
  std::string getImg() const;  // the large picture for the garage
  Point getImgPosition() const;
  std::string getSealIcon() const;  // the seal of its role; "" for a tank without a role
  Color getFontColor() const;

  // The tank from above, for the screens of downloaded modules; fights use Avatar.h. The pictures are frames of the
  // sheet "tank/avatar/" + getAvatar(). Direction 1 is that of the left side's tanks, 2 that of the right side's.
  std::string getAvatar() const;
  std::string getBodyRes(int direction) const;
  std::string getBarrelRes(int direction) const;
  // For the formation dialog: kOffset is where a tank's picture and name stand on its node, the other two are how far
  // its button "change" is moved to the right and upwards from the tank's lower right corner.
  static constexpr Point kOffset{10, 20};
  static constexpr float kOffsetX = 7, kOffsetY = 25;

 protected:
  const Value& record() const { return record_; }
  TankAttributes attributesWith(const TankBonus& bonus) const;

 private:
  int64_t told(const char* field) const { return record_[field].whole(row_[field].whole()); }

  Value record_, row_;
  TankBasics basics_;
  int64_t quality_ = 0, star_ = 0;  // kept here because long lists are sorted by them
};

using TankPtr = std::shared_ptr<TankEntity>;

// Another player's tank. It shows the statistics that the server sends. Its `equip` holds whole records of gear.
struct OtherTankEntity : TankEntity {
  using TankEntity::TankEntity;
  TankAttributes total() const override;
  TankAttributes initial() const override { return total(); }
  const Value& soul() const { return record()["soul"]; }  // "p_1" to "p_8", each with `soul_id` and `level`
};

// The tank that an award gives, for showing it.
TankPtr tankOfAward(const Value& award);

}  // namespace tank
