/*
 * Holds the player's items as shared entities, one for each id. init() and add() change the counts
 * and then call tidy(), which drops what is used up and sorts the rest, so the lists are handed
 * out in order.
 */
#include "storage/StorageModel.h"

#include <algorithm>
#include <map>

#include "base/Log.h"
#include "core/TextUtil.h"

namespace storage {

namespace {
constexpr TextId kNotThatMany = 32015_text, kNotOwned = 32016_text;

// Removes items that are used up or that the table doesn't know, and sorts the others by kind, the best first.
void tidy(std::vector<std::shared_ptr<PropsEntity>>& items) {
  // The map does the sorting by its key. The quality is negated to put 5 before 3, and the id
  // counts as a number to put 9 before 10; as text it then keeps items with equal numbers apart.
  std::map<std::tuple<int64_t, int64_t, int64_t, std::string>, std::shared_ptr<PropsEntity>> ordered;
  for (const auto& item : items)
    if (!item->row.exists())
      logWarning("that is no item: {}", item->id());
    else if (item->num > 0)
      ordered[{item->type(), -item->quality(), Value(item->id()).whole(), item->id()}] = item;
  items.clear();
  for (const auto& [place, item] : ordered) items.push_back(item);
}
}  // namespace

void StorageModel::init(const Value& data) {
  // Entities are set to 0 rather than thrown away, so a dialog that holds one sees its new count.
  // Those missing from `data` stay at 0 and are dropped by tidy().
  for (const auto& item : items_) item->num = 0;
  for (const char* kind : {"chest", "props", "material"})
    for (const auto& [id, item] : data[kind].fields()) {
      auto held = getEntityByID(id);
      if (!held) held = items_.emplace_back(std::make_shared<PropsEntity>(id));
      held->num = item["num"].whole();
    }
  tidy(items_);
}

void StorageModel::add(const Value& id, int64_t num) {
  auto item = getEntityByID(id);
  if (!item) {
    item = std::make_shared<PropsEntity>(id);
    items_.push_back(item);
  }
  // A count that falls to 0 or below makes tidy() drop the item.
  item->num = item->num + num;
  tidy(items_);
}

void StorageModel::remove(const Value& id, int64_t num) {
  const auto item = getEntityByID(id);
  if (item && item->num >= num) return add(id, -num);
  hint(text(item ? kNotThatMany : kNotOwned));
}

std::shared_ptr<PropsEntity> StorageModel::getEntityByID(const Value& id) const {
  const auto item = std::ranges::find(items_, id.text(), [](const auto& item) { return item->id(); });
  return item == items_.end() ? nullptr : *item;
}

std::vector<std::shared_ptr<PropsEntity>> StorageModel::listOf(PropsEntity::Kind kind) const {
  auto items = items_;
  // Erasing keeps the order of the others, so the list stays sorted.
  std::erase_if(items, [kind](const auto& item) { return item->type() != kind; });
  return items;
}

int64_t StorageModel::getPropNumByID(const Value& id) const {
  const auto item = getEntityByID(id);
  return item ? int64_t(item->num) : 0;
}

}  // namespace storage
