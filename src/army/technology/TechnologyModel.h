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

// --- What the tables say about the technologies of any player

const Value& getTechnologyConfigById(int64_t id);  // empty for a technology that doesn't exist
std::vector<Value> getTechnologyConfigListByTemplateIndex(int templateNumber);  // the template's rows, ordered by id
TechnologyLevel valuesOf(const TechnologyEntity& technology);
std::string attributeNameOf(const TechnologyLevel& values);  // "" for values that don't exist
std::string amountOf(const TechnologyLevel& values);         // "25", "5%"
std::string getImgUrlByIndex(int64_t id);

// --- The commander's own

class TechnologyModel : public BaseModel {
 public:
  void init(const Value& records);               // takes the technologies by their ids; they replace all former ones
  void updateTechnologyList(const Value& list);  // technologies that the list doesn't name stay as they are

  const std::map<int64_t, TechnologyEntity>& technologyList() const { return technologies_; }
  bool isActivated(int64_t id) const { return technologies_.contains(id); }
  TechnologyEntity getCurrentTechUserData(int64_t id) const;  // at level 1 while the technology isn't activated
  const TankBonus& getTechEffertAttr() const { return bonus_; }

  // The commander's level that opens this template; 0 if it never opens.
  static int64_t unlockLevel(int templateNumber);
  static bool testOpen(int templateNumber);
  static bool isOffered(int64_t id);  // whether the commander's level allows this technology

  bool canUpgradeOrNotByTechId(int64_t id) const;
  bool hasRedDot(int64_t id) const;  // whether the player can activate or research it
  bool hasTemplateRedDot(int templateNumber) const;

 private:
  std::map<int64_t, TechnologyEntity> technologies_;
  TankBonus bonus_;
};

}  // namespace technology
