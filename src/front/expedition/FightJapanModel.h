// The player's expedition as the server has last told it: the run with its chain of enemies and chests, and the
// formation of its own, whose tanks keep their wounds. Nothing of it is known before he opens the map.
#pragma once
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "garage/FormationContext.h"

namespace expedition {

// Event: the column has marched on while its map was on the screen.
inline constexpr char MARCHED[] = "expeditionMarched";

// A node of the map: an enemy or a chest.
struct ExpeEnemyEntity {
  enum Status { Locked, Current, Passed };

  bool isChest = false, is_open = false, is_pass = false;
  int index = 0;  // of an enemy, among the enemies alone
  Value record;   // a chest's `id`; an enemy's `nickname`, `head_img`, `level`, `type`, `tank` and `formation`

  Status getStatus() const { return is_pass ? Passed : is_open ? Current : Locked; }
  bool isMonster() const { return record["type"].whole() > 2; }  // a squad, and no commander's formation
  Value tankAt(int position) const;                              // empty where none stands
};

class FightJapanModel : public BaseModel {
 public:
  static constexpr int kMostNodes = 16;  // for which the map has places
  static constexpr int kNone = -1;

  // --- The chain. Its positions count from 1.

  void initExpeData(const Value& reply);
  void updateExDataByIdx(int position);  // it is passed, and the next one opens

  int getExpeEnemyNum() const { return int(nodes_.size()); }
  int getTotalEnemyNum() const;                                      // without the chests
  const ExpeEnemyEntity& getExpeEnemyDataByIdx(int position) const;  // a locked one where there is none
  int getCurrentIndex() const { return currentIndex_; }              // kNone when the run is complete
  static int64_t getChestAwardById(int64_t id);                      // the coins that it holds for certain

  // --- The counts

  int64_t remainTimes = 0;  // restarts left today
  int64_t raisedNum = 0;    // revivals used
  int64_t whiskyBuyTimes = 0;

  // --- Encouragement, by its kinds in rules/Expedition.h

  void updateEncourage(const Value& reply);
  int64_t bonusOf(int kind) const { return encourageInfo_[std::to_string(kind)]["val"].whole(); }
  int64_t costOf(int kind) const { return encourageConfig_[std::to_string(kind)]["consume"].whole(); }

 private:
  std::vector<ExpeEnemyEntity> nodes_;
  int currentIndex_ = kNone;
  Value encourageInfo_, encourageConfig_;
};

// It holds unique ids only: the tanks themselves are the garage's.
class FightJapanGarageModel : public BaseModel {
 public:
  void updateMorale(const Value& reply) { totalMorale_ = reply["total_morale"].whole(); }  // of all together
  void updateFormation(const Value& reply);  // and each tank's `expedition_status`; without `formation`, nothing
  const Value& formation() const { return formation_; }
  int64_t getTotalMorale() const { return totalMorale_; }

  void updateExTankData(const Value& reply) { conditions_ = reply["tank_extend_list"]; }
  garage::Condition conditionOf(int64_t uniqueId) const;

 private:
  Value formation_, conditions_;
  int64_t totalMorale_ = 0;
};

}  // namespace expedition
