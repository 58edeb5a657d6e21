/*
 * Holds the player's items in one sorted list without empty entries. Loading, gaining and spending
 * all end in add(), which alone restores that order.
 */
#include "storage/StorageModel.h"

#include <algorithm>

#include "core/TextUtil.h"

namespace storage {

namespace {
constexpr TextId kNotThatMany = 32015_text, kNotOwned = 32016_text;
}  // namespace

void StorageModel::init(const Value& data) {
  items_.clear();
  for (const char* kind : {"chest", "props", "material"})
    for (const auto& [id, item] : data[kind].fields()) add(id, item["num"].whole());
}

// A negative number takes away; remove() uses this once it has checked the stock.
void StorageModel::add(const Value& id, int64_t num) {
  auto item = getEntityByID(id);
  if (!item) {
    item = std::make_shared<PropsEntity>(id);
    items_.push_back(item);
  }
  item->num = item->num + num;
  // The local pointer still holds an item that is dropped here.
  std::erase_if(items_, [](const auto& item) { return item->num <= 0; });
  std::ranges::sort(items_, {}, [](const auto& item) {
    // By type, then the highest quality first, then by the id as a number: 9 comes before 10,
    // which as text would be the other way round.
    return std::tuple(item->type(), -item->quality(), Value(item->id()).whole());
  });
}

// All or nothing: taking 5 of 3 only shows a hint, while taking 3 of 3 removes the entry.
void StorageModel::remove(const Value& id, int64_t num) {
  const auto item = getEntityByID(id);
  if (item && item->num >= num) return add(id, -num);
  hint(text(item ? kNotThatMany : kNotOwned));
}

std::shared_ptr<PropsEntity> StorageModel::getEntityByID(const Value& id) const {
  const auto item = std::ranges::find(items_, id.text(), [](const auto& item) { return item->id(); });
  return item == items_.end() ? nullptr : *item;
}

int64_t StorageModel::getPropNumByID(const Value& id) const {
  const auto item = getEntityByID(id);
  return item ? int64_t(item->num) : 0;
}

}  // namespace storage
