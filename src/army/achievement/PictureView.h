// All pictures of the manual, grey until the player owns them, and beside them what he has gained by it so far.
#pragma once
#include "engine/TableView.h"
#include "ui/BaseView.h"

namespace achievement {

class PictureView : public BaseView {
 public:
  PictureView();
  void refresh() override;

 private:
  TableView& grid = InjectView<TableView>("grid");
  TableView& totals = InjectView<TableView>("totals");
};

}  // namespace achievement
