// The player's tanks, and the main formation. Features that change tanks pass the server's records to this model. A
// tank stays the same object for as long as the player has it.
#pragma once
#include <vector>

#include "core/BaseModel.h"
#include "core/Records.h"
#include "rules/Formation.h"
#include "tank/TankEntity.h"

namespace tank {

class GarageModel : public BaseModel {
 public:
  GarageModel();

  // --- What replies tell

  void init(const Value& main);              // takes `tank` and `formation`; tanks that `tank` doesn't name are removed
  void updateFormation(const Value& reply);  // a reply without `formation` changes nothing
  void openFormation(const Value& positions);        // opens locked positions: ["p_3"]
  void updateTankListBySerData(const Value& tanks);  // takes a list of records, or records by their ids
  TankPtr updateTank(const Value& record);           // also adds a new tank; returns nothing if the record is no tank's
  void updateEntityData(const Value& record);        // changes a tank, but only if the player has it
  void addTank(const Value& record);                 // adds a tank just received; sets its `isNew`
  void removeTank(const Value& idOrRecord);
  void removeResolveList(const Value& tanks);

  // --- The tanks

  const Records<TankEntity>& tanks() const { return tanks_; }
  TankPtr getEntityByUniqueID(int64_t uniqueId) const { return tanks_.find(uniqueId); }

  // The following lists are made and sorted with each call, so a screen should keep the list that it shows.
  std::vector<TankPtr> totalTanks() const;       // first those in the formation, then the others
  std::vector<TankPtr> selectedTanks() const;    // those in the formation, by position
  std::vector<TankPtr> unselectedTanks() const;  // those outside the formation, best first
  static bool isBetter(const TankPtr& one, const TankPtr& other);

  Value picAddList;  // the kinds of tank that are new in the player's manual, until he has looked at such a tank

  // --- The formation, as the server has last confirmed it

  const Value& formation() const { return formation_; }  // "p_1" to "p_6": kLocked, kEmpty or one of the player's tanks
  TankPtr tankAt(int position) const;                    // nothing where no tank stands
  bool isOpen(int position) const;
  // The commander's level that opens this position; 0 if there is no such position.
  static int getUnlockLevelByIndex(int position);

  // The name of a small picture for a kind of tank, for long lists.
  static std::string getLittleIconByTankId(int64_t tankId);
  static std::vector<std::string> getTalentMap();  // the names of the seven attributes that talents raise

 private:
  Records<TankEntity> tanks_;
  Value formation_;
};

}  // namespace tank
