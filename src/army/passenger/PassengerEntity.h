// One of the player's passengers, who are the crews of his tanks, or a stack of fragments of a passenger.
#pragma once
#include <algorithm>
#include <memory>
#include <string>

#include "core/BaseEntity.h"
#include "rules/FeatureAwards.h"
#include "rules/Passenger.h"

namespace passenger {

using Passenger::Bonus;

std::string typeName(int64_t kind);                             // "Gunner"
std::string collectionBonusText(int64_t kind, int64_t amount);  // "Attack+50"

struct PassengerEntity : BaseEntity {
  Property<int64_t> unique_id{this, "unique_id"};
  Property<int64_t> passenger_id{this, "pass_id"};  // the id of his row in the table `passenger`
  Property<int64_t> level{this, "level", 1}, exp{this, "exp"}, num{this, "num"};
  Property<int64_t> tank_unique_id{this, "tank_unique_id"};
  Property<Value> pos{this, "pos"};
  Property<int64_t> isjoin{this, "isjoin"}, iscomplete{this, "iscomplete"};

  bool isWhole() const { return iscomplete == Passenger::kYes; }
  bool isMounted() const { return isWhole() && isjoin == Passenger::kYes; }
  bool isFree() const { return isjoin == Passenger::kNo; }
  bool isNurse() const { return passengerType() == Passenger::kNurse; }
  int type() const { return isWhole() ? AwardType::PASSENGER : AwardType::PASSENGER_FRAGMENT; }

  const Value& row() const;
  std::string name() const;
  int64_t quality() const { return row()["quality"].whole(); }
  int64_t passengerType() const { return row()["type"].whole(); }  // his kind, such as gunner, and so his seat
  Passenger::Training training() const;
  Bonus getAttr1() const { return Passenger::bonusAt(row(), training().level); }
};

using PassengerPtr = std::shared_ptr<PassengerEntity>;

}  // namespace passenger
