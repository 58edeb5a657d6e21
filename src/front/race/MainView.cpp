/*
 * Shows a panel for the race's present phase and hands it the ticks of the timer. A request for
 * news goes through askForRefresh() and fetch() to refresh(), which replaces the panel.
 * `viewUpdateStatus` in the model marks news as pending until a reply comes.
 */
#include "race/MainView.h"

#include "core/EventUtil.h"
#include "core/Runtime.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "race/HeroView.h"
#include "race/ShopDialog.h"
#include "race/VsCell.h"
#include "ui/HelpDialog.h"
#include "ui/ScrollPlaces.h"
#include "ui/ViewStyle1.h"

namespace race {
using namespace Race;

namespace {
constexpr int64_t kRefreshSpacing = 10, kShortWait = 2;
}

MainView::MainView() : BaseView("greatest_race/ui/MainView") {
  race_.viewUpdateStatus = false;  // the state has just been fetched, even if an earlier refresh has failed
  race_.takeMissedCombat();
  addView<ViewStyle1>({.titleUrl = kTitleUrl, .onExit = [this] { dismiss(); }});
  OnClick("history_btn", [this] {
    GreatestRaceService::getHistory(race_.getCurrentMon(), {},
                                    {life(), [](const Value& month) { showScreen<HeroView>(month); }});
  });
  OnClick("shop_btn", [] { showDialog<ShopDialog>(); });
  OnClick("my_btn", [this] { showRecords(player::commander().kid(), {}, life()); });
  OnClick("help_btn", [] { showDialog<HelpDialog>(kRules); });
}

void MainView::onEnter() {
  listen(Runtime::TIMER_UPDATE, [this] { updateTime(); });
  listen(EventUtil::GREATEST_RACE_UPDATE, [this](const Value& isByHand) { askForRefresh(isByHand.flag()); });
  if (panel_ && race_.isOverdue()) return fetch();  // the race has gone on while the player watched a fight
  refresh();
}

void MainView::refresh() {
  lastUpdateTime_ = serverTime();
  if (const Value missed = race_.takeMissedCombat(); missed.exists()) watchMatch(missed, life());
  const Status status = race_.getCurrentStatus();
  InjectView("btn_node").setVisible(status != STATUS_MATCH);
  InjectView("my_btn").setVisible(status == STATUS_RANK);
  // `shown_` must take the new status on each refresh, so the exchange stands first in the
  // condition. At the first refresh it is empty, which equals no status, and the list is built.
  const bool isListed = std::exchange(shown_, status) == STATUS_RANK && status == STATUS_RANK;
  if (isListed) return;  // the list refreshes itself and keeps its place
  const ScrollPlaces places(container);
  container.removeChildren();
  // The panel was a child of `container`, so the pointer must go with it. A status without a panel
  // leaves it null, which updateTime() allows for.
  panel_ = nullptr;
  if (status == STATUS_SIGN_UP) panel_ = &addViewTo<SignUpCell>(container);
  if (status == STATUS_GROUP || status == STATUS_SUSPEND) panel_ = &addViewTo<CountdownCell>(container);
  if (status == STATUS_MATCH) panel_ = &addViewTo<VsCell>(container, life());
  if (status == STATUS_PROMOTION) panel_ = &addViewTo<PromotionCell>(container);
  if (status == STATUS_RANK) panel_ = &addViewTo<RankCell>(container);
  updateTime();
}

void MainView::updateTime() {
  if (panel_) panel_->updateTime();
}

// A request by hand goes out at once, even while another is pending. Others keep ten seconds from
// the last refresh: 4 seconds after it the delay is 6, and 15 seconds after it -5 becomes 2. The
// upper bound matters if the server's time has been set back.
void MainView::askForRefresh(bool isByHand) {
  const bool wasPending = std::exchange(race_.viewUpdateStatus, true);
  if (isByHand) return fetch();
  if (wasPending) return;
  const int64_t delay = kRefreshSpacing - (serverTime() - lastUpdateTime_);
  Stage::current().realClock.after(life(), delay < 0 ? kShortWait : std::min(delay, kRefreshSpacing),
                                   [this] { fetch(); });
}

// After a failure `viewUpdateStatus` stays true, and only the error dialog asks again.
void MainView::fetch() {
  GreatestRaceService::get({life(), [this](const Value&) {
                              race_.viewUpdateStatus = false;
                              // Off the stage the reply just clears the flag; onEnter() draws the
                              // new state later.
                              if (node().isOnStage()) refresh();
                            }});
}

}  // namespace race
