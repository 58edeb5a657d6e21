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
  explicit AlloyEntity(const Value& recordOrAward);  // the `id` of an award is the alloy's level

  Property<int64_t> unique_id{this, "unique_id"};
  Property<int64_t> alloy_id{this, "alloy_id"};  // its kind: 1 attack, 2 defence, 3 hit points
  Property<int64_t> level{this, "level"};        // -1 once it has been devoured
  Property<int64_t> exp{this, "exp"};            // the experience that it has gathered on its present level
  Property<int64_t> equip_unique_id{this, "equip_unique_id"};
  // Its socket in the piece of gear that holds it; empty while the alloy is free.
  Property<std::string> pos{this, "pos"};

  void update(const Value& record);  // takes only what can change: level, experience and place
  bool isFree() const { return pos().empty(); }

  // The points that it adds to its attribute; 0 at a level that doesn't exist.
  int64_t getAttribute(std::optional<int64_t> atLevel = {}) const;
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
  void updateAlloyPos(const Value& alloys);  // takes the changed alloys after one was set into gear or taken out
  void freeAlloysOf(int64_t gearUid);        // frees the alloys of a piece of gear that is gone

  // --- The alloys

  Records<AlloyEntity> totalAlloyList;
  std::vector<AlloyPtr> unSelectList(int64_t kind) const;  // the free alloys of this kind, the strongest first
  // The alloy of this kind in that piece of gear; nothing if its socket is empty.
  AlloyPtr getSelectListByIndex(int64_t kind, int64_t gearUid) const;

  // A record for each level of this kind: `plus` is what such an alloy adds, `name` the name of the raised attribute.
  static Value getAttributeListByAlloyId(int64_t kind);
  static std::string getAttributeNameByAlloyId(int64_t kind);
  static Color getColorByLevel(int64_t level);

  // --- Choosing the free alloys that an alloy in a piece of gear shall devour. The selection holds unique ids.
  // Functions with a `kind` count only the selected alloys of that kind that are still free.

  // Selects up to five alloys, the strongest for whose experience the target has room. If its room is too small for
  // any, the weakest alloy is selected; if it has no room left, none is.
  void autoSelect(const AlloyEntity& target);
  // Adds all free alloys of the levels 1 to 3 to the selection. Returns how many there are of each level, as awards.
  Value getBatchDataByIndex(int64_t kind);
  void setUpSelectStatus(int64_t uniqueId);
  void setUpUnselectStatus(int64_t uniqueId) { std::erase(selection_, uniqueId); }
  bool isUpSelect(int64_t uniqueId) const;
  const std::vector<int64_t>& getUpSelectStatus() const { return selection_; }
  void clearUpSelectStatus() { savedSelection_ = std::exchange(selection_, {}); }
  void restoreSelectIdx() { selection_ = std::exchange(savedSelection_, {}); }

  bool isAllSelect(int64_t kind) const { return selected(kind).size() == unSelectList(kind).size(); }
  int64_t getSelectUpExp(int64_t kind) const;
  // How much more experience the target can take, beyond that of the selected alloys, until it reaches the last level;
  // below 0 if too much is selected. `selectedWorth` stands in for the experience of the selected alloys.
  int64_t expExpectMoreMax(const AlloyEntity& target, std::optional<int64_t> selectedWorth = {}) const;
  double getSelectExpPercent(const AlloyEntity& target) const;
  std::string getSelectUpStr(int64_t kind) const;  // the unique ids of the selected alloys for the request: "7|12|9"

  // --- After an alloy has devoured others

  void afterUpgradToRefresh(const Value& alloys, AlloyEntity& target);
  int64_t getAddExp() const { return addExp_; }
  void setAddFightPower(int64_t change) { addFightPower_ = change; }
  // The gains to show after an alloy has devoured others, or was set into a piece of gear or taken out of it.
  std::vector<Attribute::Params> getAddAttribute(int64_t kind) const;

 private:
  std::vector<AlloyPtr> selected(int64_t kind) const;

  std::vector<int64_t> selection_, savedSelection_;
  int64_t attributeNum_ = 0, addExp_ = 0, addFightPower_ = 0;
};

}  // namespace equip
