// Shows a tank's stars and refits in nodes of a view's layout.
#pragma once
#include "ui/BaseView.h"

namespace tank {
// Shows as many of the nodes "star1" to "star7" as the tank has stars. `stem` is the beginning of their names.
inline void showStars(BaseView& view, int64_t stars, const std::string& stem = "star") {
  constexpr int most = 7;
  for (int star = 1; star <= most; ++star) view.InjectView(stem + std::to_string(star)).setVisible(star <= stars);
}

// Shows how often a tank has been refitted, on the badge `reform_bg`. Without any refit the badge is hidden.
inline void showRefits(BaseView& view, int64_t refits) {
  view.InjectView("reform_bg").setVisible(refits > 0);
  view.InjectView<Label>("reform_num").setText(std::to_string(refits));
}
}  // namespace tank
