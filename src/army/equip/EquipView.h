// The player looks through his gear and strengthens it. From the city he sees all of it, and his fragments; from a slot
// of the garage he sees what fits there, and puts it on that tank or takes it off.
#pragma once
#include <set>
#include <vector>

#include "core/TextUtil.h"
#include "engine/Button.h"
#include "engine/TableView.h"
#include "equip/EquipInfoList.h"
#include "equip/StrengthenHold.h"

namespace equip {

class EquipView : public BaseView {
 public:
  EquipView(int slot, int64_t selectTankUid);  // both are 0 if the player comes from the city
  void onEnter() override;
  void onExit() override;

 private:
  void refresh() override;
  void showGear(const std::vector<EquipPtr>& gear, int selectedRow);
  void showSelected();
  void select(int index);
  const EquipPtr& selected() const { return gear_[selectEquipIdx_]; }

  void loadOrUnload();
  void ask(TextId question, std::function<void()> goOn);
  void load(const EquipEntity& gear);
  void unload(const EquipEntity& gear);
  void showMoved(const char* stamp, int64_t uniqueId);

  bool strengthen(const EquipPtr& gear);
  void showStrengthened(const EquipPtr& gear);

  const int slot_;
  const int64_t tankUid_;
  std::vector<EquipPtr> gear_;  // keeps its order while pieces are strengthened
  std::set<EquipPtr> seen_;
  int selectEquipIdx_ = 0;
  StrengthenHold hold_;

  TableView& list = InjectView<TableView>("equipList");
  EquipInfoList& info = InjectCustomView<EquipInfoList>("infoList");
  Button& equipBtn = InjectView<Button>("equip_btn");
  Button& strengthBtn = InjectView<Button>("strength_btn");
  Node& exitBtn_;
};

}  // namespace equip
