// A column with all about one tank: statistics, talent, skills and description. It can be scrolled, and its upper edge
// is at its position.
#pragma once
#include "engine/ScrollView.h"
#include "tank/TankEntity.h"
#include "ui/BaseView.h"

namespace tank {

class TankInfoList : public BaseView {
 public:
  explicit TankInfoList(Size size);     // `size` is that of the visible part
  void render(const TankEntity& tank);  // also scrolls to the top, unless the list showed the same tank before
  void clear();                         // removes everything below the statistics

 private:
  void showStatistics(const TankEntity& tank);
  void setStar(int64_t stars);

  ScrollView& infoList = InjectView<ScrollView>("infoList");
  Node& info = InjectView("info");
  Ref<> sections_;
  std::pair<int64_t, int64_t> shown_;  // the shown tank's unique id and its kind
};

}  // namespace tank
