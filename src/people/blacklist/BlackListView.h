// Shows whom the player has blocked in the chat, and lets him hear them again.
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
