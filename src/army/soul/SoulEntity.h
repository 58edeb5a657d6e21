// A soul, which raises one attribute of the tank that has it. It may also stand for one that an award shows.
#pragma once
#include <memory>
#include <string>

#include "core/BaseEntity.h"

namespace soul {

struct SoulEntity : BaseEntity {
  SoulEntity() = default;
  explicit SoulEntity(const Value& record);  // an award's record may name the kind of soul by `id` alone

  Property<int64_t> unique_id{this, "unique_id"};
  Property<int64_t> soul_id{this, "soul_id"};  // its kind: the id of a row in the table `soul`
  Property<int64_t> level{this, "level", 1};
  Property<int64_t> tank_unique_id{this, "tank_unique_id"};
  // Its slot on the tank that has it, such as "p_1"; empty while the soul is free.
  Property<std::string> pos{this, "pos"};

  const Value& row() const;
  std::string name() const;
  int64_t quality() const { return row()["quality"].whole(); }
  int64_t soulType() const { return row()["type"].whole(); }  // one of the eight types in rules/Soul.h
  int64_t maxLevel() const;

  struct Attr {
    std::string name;  // the name of the attribute that the soul raises
    double num;
    int64_t soulNum;        // how many fragments a soul of that level is worth
    bool maxLevel = false;  // true if there is no next level; the values are then those of the present one
  };
  Attr getAttr1() const;  // the values at its present level
  Attr getAttr2() const;  // the values at its next level
};

using SoulPtr = std::shared_ptr<SoulEntity>;

std::string typeName(int64_t soulType);

}  // namespace soul
