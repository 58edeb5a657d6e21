/*
 * Checks how far one press of an arrow scrolls a sideways list, from resting places on and between
 * the edges of its cells.
 */
#include "ui/Paging.h"

#include <gtest/gtest.h>

#include "tests/ui/TestScene.h"

TEST_F(SceneTest, ArrowsStopAtTheEdgesOfCellsAndAtTheEnd) {
  constexpr float kCell = 305;
  struct Case {
    float end, from, forwards, back;
  };
  for (const Case& c :
       {Case{-975, 0, 0, 0}, Case{-60, 0, 0, 0}, Case{245, 0, 245, 0}, Case{855, 305, 610, 0}, Case{855, 610, 855, 305},
        Case{855, 855, 855, 305}, Case{855, 100, 610, 0}, Case{855, 400, 855, 0}}) {
    const auto list = make<ScrollView>(Size{900, 100}, ScrollView::Sideways);
    // Leaves 1830 - 900 = 930 to scroll, more than the largest end of 855, so pageForward has to
    // stop by itself.
    list->setContentSize({6 * kCell, 100});
    list->scrollTo({c.from, 0});
    pageForward(*list, kCell, c.end, 0);
    EXPECT_EQ(list->offset().x, c.forwards) << c.from << " of " << c.end;
    list->scrollTo({c.from, 0});
    pageBack(*list, kCell, 0);
    EXPECT_EQ(list->offset().x, c.back) << c.from << " of " << c.end;
  }
}
