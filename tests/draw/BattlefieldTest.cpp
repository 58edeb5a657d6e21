#include <gtest/gtest.h>

#include "drawing/Canvas.h"

namespace {
class Ground {
 public:
  explicit Ground(int id) {
    Canvas c = Canvas::load(DRAWN_FOLDER "/bg/battleground_" + std::to_string(id) + ".jpg");
    w = c.w(), h = c.h();
    c.eachPixel([&](int, int, Canvas::Px& p) { brightness_.push_back(luma({p.r, p.g, p.b})); });
  }
  // How much the pixels of column `x` differ on average from those that lie `right` pixels to the right and `up`
  // higher.
  float change(int x, int right, int up = 0) const {
    float sum = 0;
    for (int y = up; y < h; ++y) sum += std::fabs(brightness_[y * w + x] - brightness_[(y - up) * w + x + right]);
    return sum / (h - up);
  }
  int w, h;

 private:
  std::vector<float> brightness_;
};

TEST(Battlefield, ScrollsWithoutAJumpOrASeam) {
  struct Case {
    int id, right, up;  // the picture `id` repeats so many pixels to the `right` and `up`
  };
  for (const Case& c : {Case{1, 934, 346}, Case{2, 944, 334}, Case{3, 983, 379}, Case{4, 752, 286}, Case{5, 740, 373},
                        Case{6, 740, 373}, Case{7, 727, 368}, Case{8, 749, 373}}) {
    SCOPED_TRACE(c.id);
    const Ground ground(c.id);
    float jump = 0;
    for (int x = 0; x + c.right < ground.w; ++x) jump = std::max(jump, ground.change(x, c.right, c.up));
    EXPECT_LT(jump, .02f);  // the small difference that the picture's compression makes
    const float beside = (ground.change(c.right - 3, 1) + ground.change(c.right + 1, 1)) / 2;
    EXPECT_LT(ground.change(c.right - 1, 1), 1.4f * beside);
  }
}
}  // namespace
