// All pictures of the tank manual, grey until the player owns them. Beside them stands what his pictures and the stars
// of his achievements add to each of his tanks.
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
