// The preview of a star-up: a kind of tank beside the kind that it turns into.
#pragma once
#include "ui/BaseView.h"

namespace garage {

class PreView : public BaseView {
 public:
  explicit PreView(int64_t tankId);
};

bool hasStarUp(int64_t tankId);  // whether a star-up turns this kind into another

// Opens the preview for a tank. `entry` has the tank's record, or the id of its kind, as `entity`. If it has `isTips`,
// the preview opens at once. Otherwise the module of advancement is started first, and a kind that has no star-up ahead
// gets no preview.
void openAdvancement(const Value& entry);

}  // namespace garage
