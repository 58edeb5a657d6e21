// The messages of one kind, one at a time, the newest first. From each the player can go to what it speaks of.
#pragma once
#include <vector>

#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "ui/BaseDialog.h"

namespace reminder {

class MessageDialog : public BaseDialog {
 public:
  // Shows it once the server has sent the messages. When it has none, the kind no longer waits.
  static void open(int type);

  MessageDialog(int type, std::vector<Value> messages);  // {content, uptime, combat_id}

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
