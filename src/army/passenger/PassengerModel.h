// The player's passengers, as the server has last listed them. It lists them whenever their screens open or act. Each
// list replaces all records, so screens remember passengers by their unique ids.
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

  void extract(const Value& reply);     // takes a whole reply, with the recruiting pools
  void updateData(const Value& reply);  // takes everything in a reply except the recruiting pools
  // The next two are only for the screens of downloaded modules.
  void Maininit(const Value& record);      // takes a player's whole state, where both pools share one status
  void addPassenger(const Value& record);  // takes a single passenger

  bool isCurrent = false;  // a list has come, and nothing has changed it since
  const Records<PassengerEntity>& list() const { return list_; }

  struct PoolState {
    int64_t status = Passenger::kNo;  // kYes: the next draw is free
    int64_t cdTime = 0;               // otherwise: when the next draw will be free, or 0 if that is unknown
  };
  std::array<PoolState, std::size(Passenger::kPools)> pools;
  Value collect, join, property, first;
  int64_t serviceTime = 0;

  // --- The passengers

  PassengerPtr find(int64_t uniqueId) const { return list_.find(uniqueId); }
  int64_t tankNumber = 1;                                   // which tank's crew the screen shows, from 1
  PassengerPages enableUse;                                 // the free passengers and the fragments, the best first
  std::vector<PassengerPtr> atTank(int64_t tankUid) const;  // the tank's passengers, ordered by kind
  // What a tank's passengers add to it. This counts in fights, but isn't shown among the tank's attributes.
  Bonus getAttribute(int64_t tankUid) const;

  // The passenger to show in detail. With AmongFree it is the one in the cell `index` of the current page. With OnTank
  // it is the tank's passenger of the kind `index`, or without an `index` that of the lowest kind; for a tank without
  // passengers it is the first one on the page.
  enum Mode { AmongFree = 1, OnTank };
  PassengerPtr getSelectPassengerEntity(int64_t tankUid, std::optional<int> index, Mode mode) const;

  // --- Upgrading

  // The passengers who can serve as material: free and whole, first the nurses, who serve for nothing else.
  PassengerPages upPassengerUse;
  // Leaves the passenger who is to be upgraded out of `upPassengerUse`, until the server's next list.
  void refreshUpPassengerUse(int64_t pupilUid);
  std::vector<PassengerPtr> getAutoEnablePassenger() const;

  // --- The collection

  // The rows of the table `passenger` except for nurses, in pages of four.
  static std::vector<std::vector<Value>> getTujianList();
  bool hasCollected(int64_t passengerId) const;
  // The bonuses of the whole collection: the amount for each kind of bonus. The kinds are texts, so "10" comes before
  // "2".
  std::map<std::string, int64_t> getAddAttr() const;
  std::optional<int64_t> getAddAttrSingle(int64_t kind) const;  // the amount for one kind of bonus

 private:
  void merge(const Value& record);
  void classify();
  void updateStrong() const;

  Records<PassengerEntity> list_;
  std::map<int64_t, std::vector<PassengerPtr>> atPosList_;  // the passengers on tanks, by the tank's unique id
};

inline PassengerModel& crew() { return model<PassengerModel>(); }

}  // namespace passenger
