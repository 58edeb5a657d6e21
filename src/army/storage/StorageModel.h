// The items that the player owns: chests, props and materials, each kind with its count. Ids may be numbers or texts.
#pragma once
#include <memory>
#include <vector>

#include "core/BaseModel.h"
#include "storage/PropsEntity.h"

namespace storage {

class StorageModel : public BaseModel {
 public:
  // Replaces all items by those of a record with up to three maps: `chest`, `props` and `material`.
  void init(const Value& data);

  void add(const Value& id, int64_t num);     // a negative number takes items away, at most all of them
  void remove(const Value& id, int64_t num);  // tells the player when he doesn't have that many

  std::shared_ptr<PropsEntity> getEntityByID(const Value& id) const;  // nothing for an item that the player doesn't own
  int64_t getPropNumByID(const Value& id) const;
  bool enough(const Value& id, int64_t num) const { return getPropNumByID(id) >= num; }

  // All items: chests first, then props, then materials, and within each of these the best first.
  const std::vector<std::shared_ptr<PropsEntity>>& totalList() const { return items_; }
  std::vector<std::shared_ptr<PropsEntity>> listOf(PropsEntity::Kind kind) const;

 private:
  std::vector<std::shared_ptr<PropsEntity>> items_;
};

}  // namespace storage
