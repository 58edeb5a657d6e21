// The four groups of technologies, called templates, shown as wheels on a plate. A tap on an open template leads to its
// technologies.
#pragma once
#include "ui/BaseView.h"

namespace technology {

class TechnologyView : public BaseView {
 public:
  TechnologyView();
  void onEnter() override;

 private:
  void refresh() override;
  void showSlot(int number);
  void showDetail(int number);
};

}  // namespace technology
