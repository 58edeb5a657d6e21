// The player's souls: those on each tank with what they add to it, and pages of the free ones. This client has no
// screens to set and raise souls; this model and SoulEntity.h have what such screens would ask.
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
  void init(const Value& records);  // replaces all souls
  // Takes souls from a list of records, or from records by their ids. Souls that aren't in it stay as they are.
  void update(const Value& records);
  void addSoul(const Value& record) { update(Value::list({record})); }
  void remove(int64_t uniqueId);

  const Records<SoulEntity>& list() const { return list_; }
  std::vector<SoulPtr> atTank(int64_t tankUid) const;  // the tank's souls, ordered by slot
  Soul::Sums getAttribute(int64_t tankUid) const;
  Pages<SoulEntity, 8> enableUse;  // the free souls, the oldest first

  // The soul to show in detail. With AmongFree it is the one in the cell `index` of the current page. With OnTank it is
  // the one in the tank's slot `index`, or without an `index` in its lowest slot; for a tank without souls it is the
  // first one on the page.
  enum Mode { AmongFree = 1, OnTank };
  SoulPtr getSelectSoulEntity(int64_t tankUid, std::optional<int> index, Mode mode) const;
  // The soul's place in the list, from 1; 0 if it isn't there.
  static int getKey(const std::vector<SoulPtr>& souls, const SoulEntity& soul);

  // The slots by their keys. A slot is open to tanks whose quality + 1 reaches its `level`.
  static const Value& positions();
  static std::string getSoulIconBySoulId(int64_t soulId);
  static std::string getSoulNameBySoulId(int64_t soulId);

 private:
  void classify();

  Records<SoulEntity> list_;
  std::map<int64_t, std::vector<SoulPtr>> atPosList_;  // the souls on tanks, by the tank's unique id
};

}  // namespace soul
