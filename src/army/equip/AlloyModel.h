// The player's alloys: of attack, defence and hit points, and of levels 1 to 10. An alloy in a piece of gear
// strengthens the tank that wears the gear, and rises in level by devouring free alloys of its kind. This client has no
// screens to set and raise alloys; the model has what such screens would ask.
#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/BaseEntity.h"
#include "core/BaseModel.h"
#include "core/Records.h"
#include "ui/Attribute.h"

namespace equip {

struct AlloyEntity : BaseEntity {
  static constexpr int64_t MAX_Level = 10;

  AlloyEntity() = default;
  explicit AlloyEntity(const Value& recordOrAward);  // an award's `id` is the level

  Property<int64_t> unique_id{this, "unique_id"};
  Property<int64_t> alloy_id{this, "alloy_id"};  // its kind: 1 attack, 2 defence, 3 hit points
  Property<int64_t> level{this, "level"};        // -1 once it has been devoured
  Property<int64_t> exp{this, "exp"};            // gathered within that level
  Property<int64_t> equip_unique_id{this, "equip_unique_id"};
  Property<std::string> pos{this, "pos"};  // its socket in that piece of gear; empty while it is free

  void update(const Value& record);  // only what can change: level, experience and place
  bool isFree() const { return pos().empty(); }

  int64_t getAttribute(std::optional<int64_t> atLevel = {}) const;  // 0 at a level that doesn't exist
  std::string getAttributeName() const;
  std::string getAttributeDesc() const;  // "Attack+200"
  std::string getNextLevelAttriDesc() const;
  std::string getName() const;
  Color getColor() const;
  std::string getIcon() const;

  int64_t getTotoalExp() const;  // the experience that an alloy gains by devouring this one
  double getUpExpPercent() const;
};

using AlloyPtr = std::shared_ptr<AlloyEntity>;

class AlloyModel : public BaseModel {
 public:
  // Why the list of alloys opens: to fill a socket, to exchange the socket's alloy, or to feed that alloy.
  enum { OPNE_LISTT_1 = 1, OPNE_LISTT_2, OPNE_LISTT_3 };

  // --- What replies tell

  void init(const Value& alloys);
  void add(const Value& award);              // adds one alloy even if `num` is more: an award has only one unique id
  void updateAlloyPos(const Value& alloys);  // the alloys that were set or taken out
  void freeAlloysOf(int64_t gearUid);        // frees the alloys of a piece of gear that is gone

  // --- The alloys

  Records<AlloyEntity> totalAlloyList;
  std::vector<AlloyPtr> unSelectList(int64_t kind) const;              // the free ones, strongest first
  AlloyPtr getSelectListByIndex(int64_t kind, int64_t gearUid) const;  // the one that is set there

  static Value getAttributeListByAlloyId(int64_t kind);  // `plus`, `level` and `name`, by level
  static std::string getAttributeNameByAlloyId(int64_t kind);
  static Color getColorByLevel(int64_t level);

  // --- Choosing the free alloys that an embedded one shall devour. The selection holds unique ids. Functions with a
  // `kind` count only the selected alloys of that kind that are still free.

  void autoSelect(const AlloyEntity& target);  // the strongest five that the target has room for, or else the weakest
  Value getBatchDataByIndex(int64_t kind);     // selects all of levels 1 to 3, too, and returns them as awards
  void setUpSelectStatus(int64_t uniqueId);
  void setUpUnselectStatus(int64_t uniqueId) { std::erase(selection_, uniqueId); }
  bool isUpSelect(int64_t uniqueId) const;
  const std::vector<int64_t>& getUpSelectStatus() const { return selection_; }
  void clearUpSelectStatus() { savedSelection_ = std::exchange(selection_, {}); }
  void restoreSelectIdx() { selection_ = std::exchange(savedSelection_, {}); }

  bool isAllSelect(int64_t kind) const { return selected(kind).size() == unSelectList(kind).size(); }
  int64_t getSelectUpExp(int64_t kind) const;
  // How much more worth the target can devour until it reaches the last level; below 0 if too much is selected.
  int64_t expExpectMoreMax(const AlloyEntity& target, std::optional<int64_t> selectedWorth = {}) const;
  double getSelectExpPercent(const AlloyEntity& target) const;
  std::string getSelectUpStr(int64_t kind) const;  // "7|12|9", for the request

  // --- After an alloy has devoured others

  void afterUpgradToRefresh(const Value& alloys, AlloyEntity& target);
  int64_t getAddExp() const { return addExp_; }
  void setAddFightPower(int64_t change) { addFightPower_ = change; }
  std::vector<Attribute::Params> getAddAttribute(int64_t kind) const;  // gains by that or by the last change of sockets

 private:
  std::vector<AlloyPtr> selected(int64_t kind) const;

  std::vector<int64_t> selection_, savedSelection_;
  int64_t attributeNum_ = 0, addExp_ = 0, addFightPower_ = 0;
};

}  // namespace equip
