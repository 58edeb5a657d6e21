// Both month cards side by side, to claim or to buy. The lumo edition sells them right here; the others lead to the
// recharge screen.
#pragma once
#include "core/Pending.h"
#include "ui/BaseDialog.h"

namespace monthcard {

class MainDialog : public BaseDialog {
 public:
  MainDialog();

 private:
  void showAward(int number);
  void refresh() override;
  void tap(int number);
  void claim(int number);
  void buy(int number);

  template <class T = Node>
  T& partOf(int number, const char* name) {
    return InjectView<T>(name + std::to_string(number));
  }

  Pending claiming_[2];
};

}  // namespace monthcard
