// The tank picker: the player chooses one from a list of his tanks. What comes of it is the caller's business, and so
// is closing the picker. Where wounds stay, he sees how each tank fares and may revive a dead one.
#pragma once
#include <vector>

#include "engine/TableView.h"
#include "garage/FormationContext.h"
#include "tank/TankEntity.h"
#include "ui/BaseDialog.h"

namespace garage {

enum class TankList { All, Selected, Unselected };  // by whether they stand in the context's formation

class TankSelectDialog : public BaseDialog {
 public:
  struct Params {
    TankList list = TankList::Unselected;
    FormationContext context = mainFormation();
    std::function<void(int64_t uniqueId, TankSelectDialog& picker)> choose;
  };
  explicit TankSelectDialog(const Params& params);

 private:
  void refresh() override;

  const Params params_;
  int64_t chosen_ = 0;
  std::vector<tank::TankPtr> tanks_;
  TableView& list = InjectView<TableView>("list");
};

// With `update` it opens once the server has told all tanks anew, and not at all if that fails.
void showTankListDialog(const TankSelectDialog::Params& params, bool update = false);

// Puts the tank that the player chooses on that position. The picker stays open until the server has agreed.
void pickTankFor(
    int position, const FormationContext& context, std::function<void()> onPut = [] {});

}  // namespace garage
