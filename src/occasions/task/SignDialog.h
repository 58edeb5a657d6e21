// The month's sheet of sign-ins: the awards that the player has received are ticked, today's is framed.
#pragma once
#include "core/Http.h"
#include "engine/TableView.h"
#include "ui/BaseDialog.h"

namespace task {

class SignDialog : public BaseDialog {
 public:
  SignDialog();

 private:
  void refresh() override;
  void showRow(BaseView& row, int index);
  Answer showingAward();

  TableView& grid = InjectView<TableView>("grid");
};

}  // namespace task
