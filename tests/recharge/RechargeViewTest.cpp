/*
 * Checks where a press on an arrow moves the row of recharge columns, given the present offset and
 * the number of columns.
 */
#include "recharge/RechargeView.h"

#include <gtest/gtest.h>

TEST(RechargeViewTest, ArrowsStopAtColumnBordersAndAtTheEnd) {
  struct Case {
    int columns;
    float from, forwards, back;
  };
  // Borders lie 305 apart. From in between, a press passes the nearest one: from 400, forwards
  // aims at 915 and is held at 855, the end of six columns, and back goes to 0, not 305.
  for (const Case& c : {Case{0, 0, 0, 0}, Case{3, 0, 0, 0}, Case{4, 0, 245, 0}, Case{6, 305, 610, 0},
                        Case{6, 610, 855, 305}, Case{6, 855, 855, 305}, Case{6, 100, 610, 0}, Case{6, 400, 855, 0}}) {
    EXPECT_EQ(recharge::offsetAfterArrow(c.from, c.columns, true), c.forwards) << c.columns << " at " << c.from;
    EXPECT_EQ(recharge::offsetAfterArrow(c.from, c.columns, false), c.back) << c.columns << " at " << c.from;
  }
}
