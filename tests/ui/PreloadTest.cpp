/*
 * Checks that the preload screen counts to its end on a first and a repeated visit, and that the
 * loading picture gives way to the dialog above it. Both tests run on a bare stage with a
 * BaseScene and listen or speak through EventUtil.
 */
#include <gtest/gtest.h>

#include "../engine/TestStage.h"
#include "core/EventUtil.h"
#include "engine/Label.h"
#include "ui/BaseDialog.h"
#include "ui/Loading.h"
#include "ui/PreloadView.h"

namespace {
struct PreloadTest : testing::Test {
  TestStage test;
  PreloadTest() {
    test.stage.mailroom.keepStep();
    test.stage.replaceScene(make<BaseScene>());
    test.frames(1);
  }
};

TEST_F(PreloadTest, ComesToItsEndWhateverIsMissing) {
  Life life;
  int ended = 0;
  // Counts across both visits, so a second event within one visit would show.
  EventUtil::add(EventUtil::PRELOAD_RES, life, [&ended](auto&) { ++ended; });
  for (const int visit : {1, 2}) {  // at the second visit all files have been loaded already
    auto& counter = dynamic_cast<Label&>(*replaceScreen<PreloadView>().node().find("perTxt"));
    test.seconds(0.4);
    EXPECT_EQ(counter.text(), "0.00%");
    test.seconds(5);
    EXPECT_EQ(counter.text(), "Loading 29 / 29");
    EXPECT_EQ(ended, visit);
  }
}

TEST_F(PreloadTest, TheLoadingPictureLeavesWhenTheEntryFails) {
  showDialog<Loading>();
  const Node& reason = showDialog<BaseDialog>().node();
  // The picture lies under the dialog, so it must be taken out of the middle of the stack rather
  // than off its top.
  EventUtil::dispatch(EventUtil::SCENE_LOAD_HIDE);
  EXPECT_EQ(runningScene().dialogStack.size(), 1);
  EXPECT_EQ(runningScene().dialogStack.currentView(), &reason);
}
}  // namespace
