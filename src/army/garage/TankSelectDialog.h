// The tank picker: the player chooses one of his tanks. The caller decides what happens then, and closes the picker. In
// modes where tanks stay damaged, the player sees how each tank is and may revive a dead one.
#pragma once
#include <vector>

#include "engine/TableView.h"
#include "garage/FormationContext.h"
#include "tank/TankEntity.h"
#include "ui/BaseDialog.h"

namespace garage {

enum class TankList { All, Selected, Unselected };  // all tanks, or those in the context's formation, or the others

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

// Opens the picker. With `update` it first fetches all tanks from the server; if that fails, the picker doesn't open.
void showTankListDialog(const TankSelectDialog::Params& params, bool update = false);

// Lets the player pick a tank for this position. The picker stays open until the server has accepted the change.
void pickTankFor(int position, const FormationContext& context);

}  // namespace garage
