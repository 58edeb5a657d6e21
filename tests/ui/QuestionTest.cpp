// Dialogs that ask the player something.
#include "core/Dru.h"
#include "engine/Boxes.h"
#include "engine/net/StandInNativeSide.h"
#include "tests/TestStorage.h"
#include "tests/ui/TestScene.h"
#include "ui/BuyNumDialog.h"
#include "ui/ExchangeDialog.h"
#include "ui/ShareView.h"

namespace {
struct QuestionTest : SceneTest {
  // The node has to be in the running scene, because what find returns is dereferenced; a name
  // that may be absent goes through isOpen instead.
  void tapOn(const char* name) { tap(middleOf(*stage.scene()->find(name))); }
  std::string words(const char* name) { return stage.scene()->find(name)->words(); }
  bool isOpen(const char* name) { return stage.scene()->find(name); }
};

TEST_F(QuestionTest, AnAmountStaysWithinItsBounds) {
  // The callback looks for the sure button while it runs, so the later "2 open" shows that this
  // dialog hands over its number first and closes afterwards.
  showDialog<ExchangeDialog>(ExchangeDialog::Params{.min = 1, .max = 25, .price = 20},
                             [this](int64_t num) { tell(std::to_string(num) + (isOpen("sureBtn") ? " open" : "")); });
  seconds(0.2);
  const char *up = "addBtn", *up10 = "add10Btn", *down = "minusBtn", *down10 = "minus10Btn";
  struct Step {
    const char* button;
    const char *num, *price;
  };
  // Each step starts from the number the last one left, beginning at 1. Three tens give 11, 21 and
  // then 25 instead of 31, and going down 5 becomes 1 instead of -5. The price is the number times
  // 20, and the last step leaves the 2 that the sure button reports.
  for (const Step& s : {Step{up10, "11", "220"}, Step{up10, "21", "420"}, Step{up10, "25", "500"},
                        Step{up, "25", "500"}, Step{down10, "15", "300"}, Step{down10, "5", "100"},
                        Step{down10, "1", "20"}, Step{down, "1", "20"}, Step{up, "2", "40"}}) {
    tapOn(s.button);
    EXPECT_EQ(words("exchangeNum"), s.num);
    EXPECT_EQ(words("totalPrice"), s.price);
  }
  tapOn("sureBtn");
  EXPECT_EQ(story(), "2 open");
  EXPECT_FALSE(isOpen("sureBtn"));

  // With a lower bound of 0 the number can be 0. Confirming that neither runs the callback nor
  // closes the dialog.
  showDialog<ExchangeDialog>(ExchangeDialog::Params{.num = 0, .min = 0}, [](int64_t) { tell("bought nothing"); });
  seconds(0.2);
  tapOn("sureBtn");
  EXPECT_TRUE(isOpen("sureBtn"));
  EXPECT_EQ(story(), "");
}

// A purchase may open another dialog, so the question closes before the purchase begins.
TEST_F(QuestionTest, APurchaseFollowsWhenItsDialogIsGone) {
  for (const char* way : {"purchaseBtn", "closeBtn", "borderImage"}) {
    // The other two ways only close the dialog, so three rounds leave a single entry in the story,
    // and it lacks " open" because the dialog has gone before the callback runs.
    showDialog<BuyNumDialog>(5, [this, way] { tell(std::string(way) + (isOpen("purchaseBtn") ? " open" : "")); });
    seconds(0.2);
    tapOn(way);
    EXPECT_FALSE(isOpen("purchaseBtn")) << way;
  }
  EXPECT_EQ(story(), "purchaseBtn");
}

TEST_F(QuestionTest, TheStoreIsOfferedOnceOnEachOccasion) {
  TestStorage device;
  dru.storage = &device;
  const auto isOffered = [&](const ShareView::Occasion& occasion) {
    ShareView::showOnce(occasion);
    return isOpen("Button_1");
  };
  StandInNativeSide desk{NativeSide::Platform::Desktop, stage.mailroom},
      android{NativeSide::Platform::Android, stage.mailroom};
  dru.native = &android;
  dru.language = "cn";
  // A refusal, here by language and below by platform, must not use up the occasion: Arena is
  // still offered further down.
  EXPECT_FALSE(isOffered(ShareView::Arena));
  dru.language = "en";
  dru.native = &desk;
  EXPECT_FALSE(isOffered(ShareView::Arena)) << "no store to visit";
  dru.native = &android;
  EXPECT_TRUE(isOffered(ShareView::Arena));
  seconds(0.2);
  tapOn("Panel_1");
  // The tap on the panel has to close the first offer, or isOpen would find its button and report
  // a second one.
  EXPECT_FALSE(isOffered(ShareView::Arena));
  EXPECT_TRUE(isOffered(ShareView::Campaign));
  seconds(0.2);
  for (const auto phone : {NativeSide::Platform::Ios, NativeSide::Platform::Android}) {
    StandInNativeSide native(phone, stage.mailroom);
    dru.native = &native;
    tapOn("Button_2");
    const bool isIos = phone == NativeSide::Platform::Ios;
    const Value asked = native.calls().back().arguments;
    EXPECT_EQ(isIos ? asked["url"] : asked[0], isIos ? dru.APP_STORE_PAGE : dru.PLAY_STORE_PAGE);
  }
  // The last round's native side ended with the loop, so dru needs one that still lives before the
  // next tap.
  dru.native = &android;
  tapOn("Button_1");
  EXPECT_EQ(device.read("campaign2").whole(), 0);
  EXPECT_FALSE(isOffered(ShareView::Campaign));
  // The global dru points at locals of this test and must let go of them before they end.
  dru = {};
}
}  // namespace
