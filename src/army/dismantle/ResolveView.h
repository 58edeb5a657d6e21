// Where the player ticks spare tanks or free gear, sees what they would give back, and dismantles them.
#pragma once
#include <functional>

#include "award/ItemIcon.h"
#include "dismantle/ResolveModel.h"
#include "engine/TableView.h"
#include "tank/TankItem.h"
#include "ui/BaseDialog.h"

namespace dismantle {

// A row of the list: a tank or a piece of gear that can be dismantled.
class TankItem : public BaseView {
 public:
  // `onSelected` is called after the player has ticked or unticked the row.
  explicit TankItem(std::function<void()> onSelected);
  void setData(const Candidate& candidate);

 private:
  void showTank(const tank::TankPtr& tank);
  void showGear(const equip::EquipEntity& gear);
  void showTick();

  Candidate candidate_;
  tank::TankItem& tankItem = InjectCustomView<tank::TankItem>("Tank");
  award::ItemIcon& gearIcon = addView<award::ItemIcon>();
  Label& name = InjectView<Label>("Name");
  Label& level = InjectView<Label>("Level");
};

// Shows what the selection would give back. The dialog stays open until the dismantling has succeeded.
class RewardDialog : public BaseDialog {
 public:
  using Resolve = std::function<void(std::function<void()> close)>;
  explicit RewardDialog(Resolve resolve);

 private:
  void refresh() override;

  Value awards_;
  TableView& list = InjectView<TableView>("tableView");
};

class ResolveView : public BaseView {
 public:
  ResolveView();
  void onEnter() override { refresh(); }

 private:
  void switchTo(Tab tab);
  void refresh() override;
  void showCounter();
  void selectAll();
  void preview();
  void resolve(std::function<void()> closePreview);

  TableView& list = InjectView<TableView>("list");
};

}  // namespace dismantle
