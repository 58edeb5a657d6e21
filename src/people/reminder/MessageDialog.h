// Shows the messages of one kind, one at a time and the newest first. A button leads from each to what it is about.
#pragma once
#include <vector>

#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "ui/BaseDialog.h"

namespace reminder {

class MessageDialog : public BaseDialog {
 public:
  // Fetches the messages of one kind and then opens the dialog. If there are none, their button in the city
  // disappears.
  static void open(int type);

  MessageDialog(int type, std::vector<Value> messages);  // each message is a record {content, uptime, combat_id}

 private:
  void showMessage();
  void showNext();
  void check();

  const int type_;
  std::vector<Value> messages_;
  size_t shown_ = 0;

  ScrollView& ScrollView_1 = InjectView<ScrollView>("ScrollView_1");
  Label& Content = InjectView<Label>("Content");
  Label& Time = InjectView<Label>("Time");
};

}  // namespace reminder
