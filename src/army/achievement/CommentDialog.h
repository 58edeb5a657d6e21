// Where the player reads what others think of a kind of tank, likes what they wrote, and writes a line of his own.
#pragma once
#include "core/Pending.h"
#include "engine/TableView.h"
#include "engine/TextBox.h"
#include "ui/BaseDialog.h"

namespace achievement {

class CommentDialog : public BaseDialog {
 public:
  explicit CommentDialog(int64_t tankId);  // open it once the first page of comments has come

 private:
  void refresh() override;
  void turnPage();
  void like(int index);
  void send();

  const int64_t tankId_;
  Pending paging_;
  TableView& list = InjectView<TableView>("list");
  TextBox& input = InjectView<TextBox>("input");
};

}  // namespace achievement
