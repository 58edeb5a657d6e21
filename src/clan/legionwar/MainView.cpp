/*
 * Runs the clan war's main screen. Choosing a tab leads to createContent, which empties the home
 * and shop nodes, starts a new Life for answers and fills the chosen node from the model or after
 * a request. The home tab keeps a copy of the phase it shows; news within that phase updates its
 * panels in place, anything else builds the tab anew. The rankings open as a screen of their own,
 * and the tab chosen before them is restored afterwards. Overdue, at the end, spaces out the
 * requests made by timers.
 */
#include "core/Dru.h"
#include "core/Runtime.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "engine/net/Storage.h"
#include "legionwar/LegionWarService.h"
#include "legionwar/Panels.h"
#include "storage/StorageModel.h"
#include "ui/BaseScene.h"
#include "ui/TabButtonGroup.h"

namespace legionwar {

namespace {
constexpr TextId kHome = 53012_text, kYesterday = 53013_text, kExchange = 53014_text, kRanking = 53015_text,
                 kRewards = 53016_text, kAtRest = 53017_text, kNoResults = 53026_text;
// The item ids whose counts updateProps writes into props_1 to props_3, in this order.
constexpr int64_t kTokens[] = {28, 29, 30};
// Both are in the unit of serverTime(): the first limits refreshes by hand, the second caps the
// pause in Overdue.
constexpr int64_t kLeastBetweenRefreshes = 60, kLongestPause = 30;

class MainView : public legion::Screen {
 public:
  MainView() : Screen("MainView", kWarTitle, true, kModule) {
    OnClick("main_bg", [this] { refreshByHand(); }, {.isScale = false});
  }

  void onEnter() override {
    listen(Runtime::TIMER_UPDATE, [this] { updateTime(); });
    // The ranking tab has no content here, so on return from its screen the former tab is chosen
    // again.
    if (tabs.chosen() == Ranking) tabs.switchTo(lastTab_);
  }

 private:
  // The order has to match the labels given to `tabs`, because onChosen passes a label's index as
  // the tab.
  enum Tab { Home, Results, Exchange, Ranking, Rewards };

  void createContent(int tab) {
    // This also happens when the same tab is built again, so a request still under way for the
    // earlier build cannot fill the node a second time.
    choice_.emplace();
    // Leaves before lastTab_ is set and before anything is cleared: the former tab stays in view
    // behind the request and remains the one to go back to.
    if (tab == Ranking) return openRanking();
    lastTab_ = tab;
    showNotice("");
    homeNode.removeChildren(), offersNode.removeChildren();
    // Both pointed to children of homeNode, which are gone by now; showNews would otherwise follow
    // dangling pointers.
    members_ = nullptr, round_ = nullptr;
    homeNode.setVisible(tab == Home), resultsNode.setVisible(tab == Results), rewardsNode.setVisible(tab == Rewards);
    InjectView("exchange_node").setVisible(tab == Exchange);
    if (tab == Home) showHome();
    if (tab == Results) showResults();
    if (tab == Exchange) showExchange();
    if (tab == Rewards && rewardsNode.children().empty()) rewardsNode.add(createRewardList());
  }

  // Shows words at the foot of the battlefield's picture. Without words the picture is darkened, as a ground for
  // panels.
  void showNotice(const std::string& words) {
    rest.setText(words), rest.setVisible(!words.empty());
    InjectView("main_bg").setTint(words.empty() ? Color{150, 150, 150} : Color{});
  }

  void showHome() {
    // The phase is copied before any return below, as showNews compares the model with it later.
    const LeWarInfoEntity& info = shown_ = war().info;
    fighters_ = war().getJoinNum();
    if (info.stage == STAGE_REST) return showNotice(text(kAtRest));
    if (info.action == ACTION_WATCH) homeNode.add(createWatchCell(war().final, true));
    if (info.action == ACTION_END) homeNode.add(createPodium());
    if (info.action != ACTION_SIGN && info.action != ACTION_PLAY) return;
    members_ = &addViewTo<SignUpList>(homeNode);
    if (info.action == ACTION_SIGN)
      addViewTo<SignUpCell>(
          homeNode, [this] { members_->refresh(); }, [this] { fetchHome(); });
    else
      round_ = &addViewTo<RoundResults>(homeNode, [this] { createContent(Home); });
  }

  void showResults() {
    // The answer calls this method again, and the second pass finds the list in the model.
    if (!war().isHasCombat) return LegionWarService::getCombatList({*choice_, [this](const Value&) { showResults(); }});
    if (resultsNode.children().empty())
      if (Own<Node> results = createFormerResults()) resultsNode.add(std::move(results));
    showNotice(resultsNode.children().empty() ? text(kNoResults) : "");
  }

  // The offers appear only with the answer, so an empty offersNode means that they are still
  // awaited or that the request failed. refresh() relies on this to ask again.
  void showExchange() {
    updateProps();
    LegionWarService::getShopList(
        true, {*choice_, [this](const Value&) {
                 offersNode.add(createExchangeList(InjectView<Label>("time_num"), [this] { updateProps(); }));
               }});
  }

  void updateProps() {
    for (int i = 0; i < 3; ++i)
      write(fillIn("props_%d", i + 1), fillIn("x %d", model<storage::StorageModel>().getPropNumByID(kTokens[i])), 84);
  }

  // The ranking screen opens only once the reply is in the model. Either of the answer's other two
  // callbacks leads back to the former tab.
  void openRanking() {
    const auto goBack = [this](const auto&...) { tabs.switchTo(lastTab_); };
    LegionWarService::getRankList({*choice_, [](const Value&) { showRankView(); }, goBack, goBack});
  }

  void refreshByHand() {
    if (tabs.chosen() != Home || (war().info.action != ACTION_SIGN && war().info.action != ACTION_WATCH)) return;
    // If `get` was last called at 1000, taps are ignored up to 1059 and work again from 1060.
    // Requests made by the timers move this limit too.
    if (serverTime() < dru.storage->read(LegionWarService::kLastAsked).whole() + kLeastBetweenRefreshes) return;
    fetchHome();
  }

  void fetchHome() {
    LegionWarService::get(true, {*choice_, [this](const Value&) { createContent(Home); }});
  }

  void refresh() override {
    if (tabs.chosen() == Exchange && offersNode.children().empty()) return createContent(Exchange);
    updateProps();
    showNews();
    // Dropped even while another tab is shown, so that the next visit builds the results from the
    // current model.
    resultsNode.removeChildren();
    if (tabs.chosen() == Results) showResults();
  }

  // Asks the server for news when the next round is due. During the final, the panel with the own clan's matches asks
  // (FinalResultCell in Final.cpp); but where only the bracket is shown, this function does.
  void updateTime() {
    const bool isFighting =
        war().info.stage != STAGE_FINAL && war().info.action == ACTION_PLAY && war().getJoinNum() > 0;
    if (!isFighting && war().info.action != ACTION_WATCH) return;
    // The answer is tied to life() instead of choice_: changing tabs does not cancel it, and
    // showNews checks for itself whether the home tab is chosen.
    if (nextRound_.isTimeToAsk(war().open_time))
      LegionWarService::get(false, nextRound_.asking.until({life(), [this](const Value&) { showNews(); }}));
  }

  void showNews() {
    if (tabs.chosen() != Home) return;
    const LeWarInfoEntity& now = war().info;
    // Without a member list, as in the rest, watch and end phases, there is nothing to update in
    // place, so the tab is built anew each time.
    if (!members_ || now.stage != shown_.stage || now.action != shown_.action) return createContent(Home);
    members_->refresh();
    // fighters_ still holds the count from before this news. A clan that had 3 in the contest and
    // now has 0 therefore still sees the round in which it lost them.
    if (round_ && now.round != shown_.round) round_->update(node().isOnStage() && fighters_ > 0);
    shown_ = now, fighters_ = war().getJoinNum();
  }

  Node &homeNode = InjectView("home_node"), &resultsNode = InjectView("results_node"),
       &offersNode = InjectView("offers"), &rewardsNode = InjectView("reward_node");
  Label& rest = InjectView<Label>("rest_node");
  SignUpList* members_ = nullptr;  // `members_` and `round_` are set only while the home tab shows them
  RoundResults* round_ = nullptr;
  LeWarInfoEntity shown_;  // the phase that the home tab shows
  int fighters_ = 0;       // how many of the clan stood in the contest then
  Overdue nextRound_;
  std::optional<Life> choice_;  // ends when another tab is chosen, so that answers for the former tab are dropped
  int lastTab_ = Home;
  // Declared last because members are initialised in order: the nodes and pointers that
  // createContent uses exist before the tab group can call it.
  TabButtonGroup& tabs = addViewTo<TabButtonGroup>(
      InjectView("tabs"), {.tabs = {text(kHome), text(kYesterday), text(kExchange), text(kRanking), text(kRewards)},
                           .onChosen = [this](int tab) { createContent(tab); },
                           .size = kWideTabRoom});
};
}  // namespace

// For example, picture("c_t_", 2) gives "legion_war/res/c_t_2.png"; without a number nothing is
// put between name and ending.
std::string picture(const std::string& name, std::optional<int64_t> number) {
  return "legion_war/res/" + name + (number ? std::to_string(*number) : "") + ".png";
}

// A new due time resets the pause, even during a request. With due 1000 the first yes comes at
// 1001 and sets the pause to 1, so the next can come at 1003; after that the pauses are 3, 7, 15
// and then 30, where 31 is capped. The caller has to start a request bound to `asking` after a
// yes, or nothing but the pause holds back the next one.
bool Overdue::isTimeToAsk(int64_t due) {
  if (due != due_) due_ = next_ = due, pause_ = 0;
  if (asking || serverTime() <= next_) return false;
  pause_ = std::min(2 * pause_ + 1, kLongestPause);
  next_ = serverTime() + pause_;
  return true;
}

void showMainView() { showScreen<MainView>(); }

}  // namespace legionwar
