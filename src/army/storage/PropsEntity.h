// A kind of item: one that the player owns with its count, or one that an award or a shop names.
#pragma once
#include <string>

#include "core/BaseEntity.h"
#include "engine/Geometry.h"

namespace storage {

class PropsEntity : public BaseEntity {
 public:
  enum Kind { Chest = 1, Prop, Material };

  explicit PropsEntity(const Value& id, int64_t num = 0);

  Property<std::string> id{this, "id"};
  Property<int64_t> num{this, "num"};

  // The item's row in the table of items; empty for an unknown item.
  const Value row;
  int type() const { return int(row["type"].whole()); }  // a Kind
  int64_t quality() const { return row["quality"].whole(); }
  int64_t price() const { return row["price"].whole(); }  // the silver that the player gets for selling one
  bool canBeSold() const { return row["sell_limit"].whole() == 1; }
  bool canBeUsed() const { return row["is_use"].whole() == 1; }
  int64_t maxUseLimit() const { return row["max_use_limit"].whole(); }  // how many can be used at once; 0 for no limit
  std::string name() const;
  std::string desc() const;
  std::string notUseTips() const;   // why the item can't be used; for the screens of downloaded modules
  std::string notSellTips() const;  // why the item can't be sold; for the screens of downloaded modules
  std::string getIcon() const { return "props/" + id() + ".png"; }
  std::string getIconBG() const;
  Color getTextColor() const;
};

}  // namespace storage
