// What lists and tips show beside a tank, each in nodes of its own layout.
#pragma once
#include "ui/BaseView.h"

namespace tank {
// So many of the nodes "star1" to "star7", or of those that begin otherwise.
inline void showStars(BaseView& view, int64_t stars, const std::string& stem = "star") {
  constexpr int most = 7;
  for (int star = 1; star <= most; ++star) view.InjectView(stem + std::to_string(star)).setVisible(star <= stars);
}

// The badge `reform_bg` with its number; none before the first refit.
inline void showRefits(BaseView& view, int64_t refits) {
  view.InjectView("reform_bg").setVisible(refits > 0);
  view.InjectView<Label>("reform_num").setText(std::to_string(refits));
}
}  // namespace tank
