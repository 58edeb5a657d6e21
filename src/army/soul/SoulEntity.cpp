/*
 * Looks up a soul's names and its values at the present and the next level in the tables, by its
 * kind, quality and level.
 */
#include "soul/SoulEntity.h"

#include "core/Config.h"
#include "core/TextUtil.h"
#include "rules/Soul.h"

namespace soul {
namespace {
constexpr TextId kTypeNames[] = {66001_text, 66002_text, 66003_text, 66004_text,
                                 66005_text, 66006_text, 66007_text, 66008_text};

SoulEntity::Attr attrAt(int64_t type, int64_t level) {
  const Value& values = config("soul_level")[level];
  return {typeName(type), values[Soul::columnOf(type)].number(), values["fragment_num"].whole()};
}
}  // namespace

// Types outside 1 to 8 take the nearest name, so 0 gives the first and 12 the eighth, and the
// index stays within the array.
std::string typeName(int64_t soulType) { return text(kTypeNames[std::clamp<int64_t>(soulType, 1, 8) - 1]); }

SoulEntity::SoulEntity(const Value& record) {
  bindAll(record);
  // A soul_id in the record wins; id is only the fallback.
  if (!soul_id.isBound()) soul_id = record["id"].whole();
}

const Value& SoulEntity::row() const { return config("soul")[soul_id()]; }
std::string SoulEntity::name() const { return tableText(row(), "name"); }
int64_t SoulEntity::maxLevel() const { return config("soul_max_level")[quality()]["max_level"].whole(); }

SoulEntity::Attr SoulEntity::getAttr1() const { return attrAt(soulType(), level); }

SoulEntity::Attr SoulEntity::getAttr2() const {
  const bool isAtTop = level >= maxLevel();
  // With a maximum of 10, level 9 yields the values of level 10, while level 10 yields its own
  // again with maxLevel set.
  Attr next = attrAt(soulType(), isAtTop ? level() : level + 1);
  next.maxLevel = isAtTop;
  return next;
}

}  // namespace soul
