// A soul: one that the player owns, or one that an award shows.
#pragma once
#include <memory>
#include <string>

#include "core/BaseEntity.h"

namespace soul {

struct SoulEntity : BaseEntity {
  SoulEntity() = default;
  explicit SoulEntity(const Value& record);  // an award may name its kind by `id` alone

  Property<int64_t> unique_id{this, "unique_id"};
  Property<int64_t> soul_id{this, "soul_id"};  // of its kind, in the table of souls
  Property<int64_t> level{this, "level", 1};
  Property<int64_t> tank_unique_id{this, "tank_unique_id"};
  Property<std::string> pos{this, "pos"};  // its slot on that tank, such as "p_1"; empty while it is free

  const Value& row() const;
  std::string name() const;
  int64_t quality() const { return row()["quality"].whole(); }
  int64_t soulType() const { return row()["type"].whole(); }  // rules/Soul.h
  int64_t maxLevel() const;

  struct Attr {
    std::string name;  // of the attribute that it raises
    double num;
    int64_t soulNum;        // the fragments of that level
    bool maxLevel = false;  // there is no next level, and this is the present one
  };
  Attr getAttr1() const;  // at its level
  Attr getAttr2() const;  // at the next
};

using SoulPtr = std::shared_ptr<SoulEntity>;

std::string typeName(int64_t soulType);

}  // namespace soul
