// The player's expedition, as the server last told it: the chain of enemies and chests, and a formation of its own,
// whose tanks stay damaged after a fight. The model is empty until the player opens the map.
#pragma once
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "garage/FormationContext.h"

namespace expedition {

// Dispatched after a fight that couldn't be shown: the map is still open, and shows how far the player has come now.
inline constexpr char MARCHED[] = "expeditionMarched";

// A node of the map: an enemy or a chest.
struct ExpeEnemyEntity {
  enum Status { Locked, Current, Passed };

  bool isChest = false, is_open = false, is_pass = false;
  int index = 0;  // the enemy's number; chests aren't counted
  Value record;   // a chest's `id`; an enemy's `nickname`, `head_img`, `level`, `type`, `tank` and `formation`

  Status getStatus() const { return is_pass ? Passed : is_open ? Current : Locked; }
  bool isMonster() const { return record["type"].whole() > 2; }  // a squad from a table, not another commander
  Value tankAt(int position) const;                              // empty where none stands
};

class FightJapanModel : public BaseModel {
 public:
  static constexpr int kMostNodes = 16;  // places on the map
  static constexpr int kNone = -1;

  // --- The chain. Its positions count from 1.

  void initExpeData(const Value& reply);
  void updateExDataByIdx(int position);  // marks this node as passed and opens the next one

  int getExpeEnemyNum() const { return int(nodes_.size()); }
  int getTotalEnemyNum() const;                                      // without the chests
  const ExpeEnemyEntity& getExpeEnemyDataByIdx(int position) const;  // a locked node if there is none
  int getCurrentIndex() const { return currentIndex_; }              // kNone after the last node
  static int64_t getChestAwardById(int64_t id);                      // the coins that the chest holds at least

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

// The expedition's formation. It holds only ids; the tanks themselves are in the garage's model.
class FightJapanGarageModel : public BaseModel {
 public:
  void updateMorale(const Value& reply) { totalMorale_ = reply["total_morale"].whole(); }  // the sum over all tanks
  // Also notes with each tank whether it stands in this formation (`expedition_status`). A reply without `formation` is
  // ignored.
  void updateFormation(const Value& reply);
  const Value& formation() const { return formation_; }
  int64_t getTotalMorale() const { return totalMorale_; }

  void updateExTankData(const Value& reply) { conditions_ = reply["tank_extend_list"]; }
  garage::Condition conditionOf(int64_t uniqueId) const;

 private:
  Value formation_, conditions_;
  int64_t totalMorale_ = 0;
};

}  // namespace expedition
