/*
 * Ties an item's id and count to its row in the table of items, and reads the texts, frame and
 * colour from that row.
 */
#include "storage/PropsEntity.h"

#include "award/AwardItem.h"
#include "core/ColorMapUtil.h"
#include "core/Config.h"
#include "core/TextUtil.h"

namespace storage {
using namespace award;

// The row is looked up by the id as text and is const, so an entity keeps its row while `num` may
// change.
PropsEntity::PropsEntity(const Value& id, int64_t num) : row(config("props")[id.text()]) {
  this->id = id.text();
  this->num = num;
}

std::string PropsEntity::name() const { return tableText(row, "name"); }
std::string PropsEntity::desc() const { return tableText(row, "describe"); }
std::string PropsEntity::notUseTips() const { return tableText(row, "not_use_tips"); }
std::string PropsEntity::notSellTips() const { return tableText(row, "not_sell_tips"); }
std::string PropsEntity::getIconBG() const { return itemFrame(quality()); }
Color PropsEntity::getTextColor() const { return ColorMapUtil::qualityMapColor(quality()); }

}  // namespace storage
