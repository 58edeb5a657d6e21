// Lists the players whose chat lines this player has blocked, and lets him unblock them.
#pragma once
#include "engine/TableView.h"
#include "ui/BaseDialog.h"

namespace blacklist {

class BlackListView : public BaseDialog {
 public:
  BlackListView();
  void onEnter() override;

 private:
  void refresh() override;

  TableView& list = InjectView<TableView>("list");
};

}  // namespace blacklist
