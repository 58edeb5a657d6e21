/*
 * Turns the pages of the open chapters and keeps the chosen one in the progress. The constructor
 * adds the pages and jumps to the remembered chapter, and onEnterFinish starts its map and banner.
 * The arrows only set the pages moving; pageTurned does the rest once a scroll ends. Pages count
 * from 0 and chapters from 1, so chapter 3 is page 2.
 */
#include "campaign/ChapterView.h"

#include <algorithm>

#include "campaign/CampaignModel.h"
#include "campaign/ChapterSingleView.h"
#include "core/DRUPlaySound.h"
#include "core/GuideGate.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "ui/Hint.h"

namespace campaign {

namespace {
constexpr TextId kNextIsClosed = 6005_text;
constexpr InternationalUtil::Number kNumberX{305, 230};  // x of the banner's number: in English, in other languages
}  // namespace

ChapterOpenTip::ChapterOpenTip()
    : BaseView("view/campaign/ChapterOpenTip"),
      number(addViewTo<Attribute>(InjectView("number"), {.attributeImg = "Resources/campaign/chapterTite.png",
                                                         .unitImg = "Resources/campaign/chapterUnit.png",
                                                         .numType = 7,
                                                         .space = 20})) {
  number.node().setPosition({kNumberX(), 0});
}

void ChapterOpenTip::show(int chapterId, int patience) {
  sp.setPicture(fillIn("Resources/campaign/chapter_%d.png", chapterId));
  number.update(fillIn("%02d", chapterId));
  // Stops the former banner's sequence, whose last step would otherwise hide the new one.
  node().stopMotions();
  node().setOpacity(0);
  node().setVisible(true);
  // Looks again every 0.2 seconds and uses up one unit of patience each time: a patience of 5
  // waits a second at most, then the banner appears in spite of the hint.
  if (patience > 0 && !hint().node().children().empty())  // waits while a hint covers the banner's place
    return void(node().run(Sequence(Wait(0.2f), Call([=, this] { show(chapterId, patience - 1); }))));
  node().run(Sequence(FadeIn(1), Wait(1), FadeOut(1), Call([this] { node().setVisible(false); })));
}

ChapterView::ChapterView() : BaseView("view/campaign/ChapterView") {
  for (const char* button : {"closeBtn", "homeBtn"}) OnClose(button, [this] { close(); });
  // The buttons' own sound is off because turnBy plays one for the turn.
  OnClick(toLeftArrBtn, [this] { turnBy(-1); }, {.hasAudio = false});
  OnClick(toRightArrBtn, [this] { turnBy(1); }, {.hasAudio = false});

  // A page is as wide as its map, or as the window if that is wider.
  pageView.setSize({std::max(pageView.size().width, node().size().width), pageView.size().height});
  pageView.onScrollEnd = [this] { pageTurned(); };
  addOpenPages();
  // Jumps without a motion. If no chapter is remembered, it takes the last page: with five pages
  // that is index 4.
  pageView.turnTo(progress().currentUserChapterId.value_or(pageView.count()) - 1, 0);
}

void ChapterView::onEnterFinish() {
  updatePageView();
  auto& targets = guideGate().targets;
  targets["first scene"] = InjectView("guide_target_1");
  targets["second scene"] = InjectView("guide_target_2");
  DRUPlaySound::playMusic(SoundType::CAMP_BG_MS);
}

void ChapterView::refresh() {
  addOpenPages();
  showArrows();
}

void ChapterView::addOpenPages() {
  // Begins after the pages that exist, so repeated calls add only what is missing: with 3 pages
  // and 5 open chapters, 4 and 5 are added. The array grows in step with the pages and shares
  // their indices.
  for (int chapterId = pageView.count() + 1; chapterId <= progress().openChapterCount(); ++chapterId)
    singleViewArr_.push_back(&viewOf<ChapterSingleView>(pageView.addPage(create<ChapterSingleView>(chapterId))));
}

void ChapterView::updatePageView() {
  if (progress().openChapterCount() > pageView.count()) {
    addOpenPages();
    // A chapter that has opened since the pages were built takes precedence over the remembered
    // one.
    progress().currentUserChapterId = pageView.count();
  }
  pageView.turnTo(progress().currentUserChapterId.value_or(pageView.count()) - 1);
  // pageTurned compares against this index, so a scroll that ends on the same page doesn't start
  // the map and the banner again.
  currentPageIndex_ = pageView.page();
  showArrows();

  shownPage().updateMap();
  // The exchange returns the old value: on the first map it is false, so no flag falls, and from
  // then on it is true.
  if (std::exchange(progress().hasShownMap, true)) shownPage().start();
  openTip.show(shownChapter());
}

// A tap while the pages are still turning doesn't turn them any further.
void ChapterView::turnBy(int pages) {
  // With 3 open chapters, page 2 plus 1 reaches the count and gives the hint. There is no test for
  // the other end, because the left arrow is hidden at chapter 1.
  if (currentPageIndex_ + pages >= pageView.count()) return hint(text(kNextIsClosed));
  DRUPlaySound::playEffect(SoundType::SWITCH_CHAPTER);
  if (pageView.page() == currentPageIndex_) pageView.turnTo(currentPageIndex_ + pages);
}

void ChapterView::pageTurned() {
  // Stores the new page and compares the old one in a single step. A scroll that falls back to the
  // same page changes nothing.
  if (std::exchange(currentPageIndex_, pageView.page()) == pageView.page()) return;
  progress().currentUserChapterId = shownChapter();
  shownPage().start();
  openTip.show(shownChapter());
  showArrows();
}

void ChapterView::showArrows() {
  toLeftArrBtn.setVisible(shownChapter() > 1);
  // The right arrow is there as long as the tables have a later chapter, but bright only if that
  // one is open. A tap on the dull arrow leads to turnBy's hint.
  toRightArrBtn.setVisible(shownChapter() < CampaignChapterEntity::count());
  toRightArrBtn.setBright(shownChapter() < pageView.count());
}

void ChapterView::close() {
  // Forgets the chapter, so that the next visit opens at the newest one.
  progress().currentUserChapterId.reset();
  dismiss();
}

}  // namespace campaign
