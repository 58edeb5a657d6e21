// The technologies that the commander has activated. Each of them makes all his tanks stronger, and more so with each
// level. There are four groups of technologies, called templates and counted from 1.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "rules/Technology.h"

namespace technology {

inline constexpr int kTemplates = 4;

struct TechnologyEntity {
  int64_t id, level = 1, currentExp = 0;
};

// --- By the tables, for anybody's technologies

const Value& getTechnologyConfigById(int64_t id);                               // empty for one that doesn't exist
std::vector<Value> getTechnologyConfigListByTemplateIndex(int templateNumber);  // by their ids
TechnologyLevel valuesOf(const TechnologyEntity& technology);
std::string attributeNameOf(const TechnologyLevel& values);  // "" for values that don't exist
std::string amountOf(const TechnologyLevel& values);         // "25", "5%"
std::string getImgUrlByIndex(int64_t id);

// --- The commander's own

class TechnologyModel : public BaseModel {
 public:
  void init(const Value& records);               // by their ids; takes the place of all that was there
  void updateTechnologyList(const Value& list);  // those that it doesn't name stay as they are

  const std::map<int64_t, TechnologyEntity>& technologyList() const { return technologies_; }
  bool isActivated(int64_t id) const { return technologies_.contains(id); }
  TechnologyEntity getCurrentTechUserData(int64_t id) const;  // at level 1 while it isn't activated
  const TankBonus& getTechEffertAttr() const { return bonus_; }

  static int64_t unlockLevel(int templateNumber);  // 0 for one that never opens
  static bool testOpen(int templateNumber);
  static bool isOffered(int64_t id);  // at the commander's level

  bool canUpgradeOrNotByTechId(int64_t id) const;
  bool hasRedDot(int64_t id) const;  // the player can activate it or research it
  bool hasTemplateRedDot(int templateNumber) const;

 private:
  std::map<int64_t, TechnologyEntity> technologies_;
  TankBonus bonus_;
};

}  // namespace technology
