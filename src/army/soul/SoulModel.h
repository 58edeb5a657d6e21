// The player's souls: those on each tank with what they add to it, and the free ones in pages. The screens to set and
// raise them are no part of this client; what they would ask is kept here and in SoulEntity.h.
#pragma once
#include <map>
#include <optional>
#include <vector>

#include "core/BaseModel.h"
#include "core/Pages.h"
#include "core/Records.h"
#include "rules/Soul.h"
#include "soul/SoulEntity.h"

namespace soul {

class SoulModel : public BaseModel {
 public:
  void init(const Value& records);  // takes the place of all that was there
  // From a list or a map of records. Souls that they don't name stay; one without `pos` is free.
  void update(const Value& records);
  void addSoul(const Value& record) { update(Value::list({record})); }
  void remove(int64_t uniqueId);

  const Records<SoulEntity>& list() const { return list_; }
  std::vector<SoulPtr> atTank(int64_t tankUid) const;  // by their slots
  Soul::Sums getAttribute(int64_t tankUid) const;
  Pages<SoulEntity, 8> enableUse;  // the free ones, the oldest first

  // The soul to present. Among the free ones it is that in the cell `index` of the current page. Else it is the one in
  // that slot of the tank, or in its lowest; for a tank without souls the first on the page.
  enum Mode { AmongFree = 1, OnTank };
  SoulPtr getSelectSoulEntity(int64_t tankUid, std::optional<int> index, Mode mode) const;
  static int getKey(const std::vector<SoulPtr>& souls, const SoulEntity& soul);  // from 1; 0 when it isn't there

  static const Value& positions();  // the slots by their keys, each with the `level` at which it opens
  static std::string getSoulIconBySoulId(int64_t soulId);
  static std::string getSoulNameBySoulId(int64_t soulId);

 private:
  void classify();

  Records<SoulEntity> list_;
  std::map<int64_t, std::vector<SoulPtr>> atPosList_;  // by tank
};

}  // namespace soul
