// The player's passengers, as the server has last listed them. It does so whenever their screens open or act. Each list
// replaces all records, so screens remember passengers by their unique ids.
#pragma once
#include <array>
#include <map>
#include <optional>
#include <vector>

#include "core/BaseModel.h"
#include "core/Pages.h"
#include "core/Records.h"
#include "passenger/PassengerEntity.h"

namespace passenger {

using PassengerPages = Pages<PassengerEntity, 12>;

class PassengerModel : public BaseModel {
 public:
  // --- What replies tell

  void extract(const Value& reply);        // all of it
  void updateData(const Value& reply);     // without the pools
  void Maininit(const Value& record);      // from a player's whole state, where both pools share one status
  void addPassenger(const Value& record);  // one alone, as only the screens of modules get it

  bool isCurrent = false;  // a list has come, and no passenger has been awarded since
  const Records<PassengerEntity>& list() const { return list_; }

  struct PoolState {
    int64_t status = Passenger::kNo;  // kYes: the next draw is free
    int64_t cdTime = 0;               // otherwise: when the next draw will be free
  };
  std::array<PoolState, std::size(Passenger::kPools)> pools;
  Value collect, join, property, first;
  int64_t serviceTime = 0;

  // --- The passengers

  PassengerPtr find(int64_t uniqueId) const { return list_.find(uniqueId); }
  int64_t tankNumber = 1;                                   // from 1, the tank whose crew is on the screen
  PassengerPages enableUse;                                 // the free ones and the fragments, the best first
  std::vector<PassengerPtr> atTank(int64_t tankUid) const;  // by their kinds
  Bonus getAttribute(int64_t tankUid) const;  // counts in fights, and isn't shown among the tank's attributes

  // The passenger to show in detail. With AmongFree it is the one in the cell `index` of the current page. With OnTank
  // it is the tank's passenger of the kind `index`, or without an `index` that of the lowest kind; for a tank without
  // passengers it is the first one on the page.
  enum Mode { AmongFree = 1, OnTank };
  PassengerPtr getSelectPassengerEntity(int64_t tankUid, std::optional<int> index, Mode mode) const;

  // --- Upgrading

  PassengerPages upPassengerUse;                 // the material: free and whole, the nurses first
  void refreshUpPassengerUse(int64_t pupilUid);  // without the one who is upgraded, until the next list
  std::vector<PassengerPtr> getAutoEnablePassenger() const;

  // --- The collection

  static std::vector<std::vector<Value>> getTujianList();  // rows, in pages of four
  bool hasCollected(int64_t passengerId) const;
  std::map<std::string, int64_t> getAddAttr() const;            // amounts by kind of bonus, which sort as texts
  std::optional<int64_t> getAddAttrSingle(int64_t kind) const;  // the amount for one kind of bonus

 private:
  void merge(const Value& record);
  void classify();
  void updateStrong() const;

  Records<PassengerEntity> list_;
  std::map<int64_t, std::vector<PassengerPtr>> atPosList_;  // by tank
};

inline PassengerModel& crew() { return model<PassengerModel>(); }

}  // namespace passenger
