/*
 * Maps award types to their AwardKind and turns award records into ItemData, views and tips.
 * Features fill the registry through onAward, and a type must be there before its awards can be
 * described. A kind's own factories for views and tips come first, with ItemIcon and GeneralTip as
 * the fallback. An empty `bg` is the sign of an unknown award.
 */
#include "award/AwardItem.h"

#include "award/AwardKind.h"
#include "award/GeneralTip.h"
#include "award/ItemIcon.h"
#include "base/Log.h"
#include "core/ColorMapUtil.h"
#include "core/Registry.h"
#include "core/TextUtil.h"
#include "rules/AwardType.h"
#include "rules/FeatureAwards.h"
#include "ui/Alert.h"

namespace award {

namespace {
Registry<int, AwardKind> kinds("award kind");  // by award type

// An award with frame, picture and name, as its kind describes it. For an unknown kind `bg` stays empty.
ItemData described(const Value& award) {
  ItemData item{.type = int(award["type"].whole()), .award = award, .num = award["num"].whole()};
  if (const AwardKind* kind = kinds.find(item.type)) kind->describe(award, item);
  // A kind may build the picture's path before it finds that the tables have no row. Clearing it
  // here keeps getAwardIconByType from returning a path for an unknown award.
  if (item.bg.empty()) item.icon.clear();
  return item;
}
}  // namespace

void onAward(std::initializer_list<int> types, const AwardKind& kind) {
  for (int type : types) kinds.add(type, kind);
}

const AwardKind* awardKind(int type) { return kinds.find(type); }

std::string itemFrame(int64_t quality) { return "Resources/common/item/item_bg_" + std::to_string(quality) + ".png"; }

void describeByRow(const Value& row, ItemData& item) {
  // Returns with `bg` still empty, which getItemData then takes as an unknown award.
  if (!row.exists()) return;
  item.quality = int(row["quality"].whole());
  item.bg = itemFrame(item.quality);
  item.name = tableText(row, "name");
  item.nameTextColor = ColorMapUtil::qualityMapColor(item.quality);
}

ItemData getItemData(const Value& award) {
  ItemData item = described(award);
  if (item.bg.empty()) {
    reportFault("nobody knows the award " + award.json());
    item.bg = itemFrame(1);
    item.icon = "Resources/common/icon/unknown.png";
    return item;
  }
  // The lambda copies the item before `callback` is assigned, so the copy holds no callback and
  // doesn't refer to itself.
  if (item.type != AwardType::BEAT_ENEMY_SOURE) item.callback = [item] { alert().showTip(createTipContent(item)); };
  return item;
}

Own<Node> createAwardView(const ItemData& item, AwardStyle style) {
  const AwardKind* kind = awardKind(item.type);
  return kind && kind->createView ? kind->createView(item, style) : create<ItemIcon>(item);
}

Own<Node> createAwardView(const Value& award, AwardStyle style) { return createAwardView(getItemData(award), style); }

std::string getAwardIconByType(int type, const Value& id) {
  if (type == AwardType::DIAMOND && id.whole() == 2) return "Resources/common/icon/coin/1a.png";
  // Uses described and not getItemData, so an unknown type gives an empty string here, without a
  // fault report or the crate.
  return described(Value::record({{"type", type}, {"id", id}})).icon;
}
std::string getAwardNameByType(int type, const Value& id) {
  return described(Value::record({{"type", type}, {"id", id}})).name;
}

Own<Node> createTipContent(const ItemData& item) {
  const AwardKind* kind = awardKind(item.type);
  return kind && kind->createTip ? kind->createTip(item) : create<GeneralTip>(item);
}

}  // namespace award
