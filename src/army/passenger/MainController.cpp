/*
 * Builds the screen with its tabs and the pages for recruiting and the collection. The tab group
 * calls back with a tab number, and createPage makes that tab's page from scratch, so what must
 * outlive a page stays in PassengerModel. PoolView draws from a pool and reads its state from that
 * model after each reply. CollectionPage leafs through a list of passengers that it gets once,
 * when it is made.
 */
#include "passenger/MainController.h"

#include "award/AwardCommand.h"
#include "award/AwardItem.h"
#include "award/Price.h"
#include "core/ColorMapUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "passenger/CrewPage.h"
#include "passenger/PassengerService.h"
#include "passenger/PassengerTip.h"
#include "ui/Alert.h"
#include "ui/Countdown.h"
#include "ui/HelpDialog.h"
#include "ui/TabButtonGroup.h"
#include "ui/ViewStyle1.h"

namespace passenger {
using namespace award;
using namespace Passenger;

namespace {
constexpr TextId kCrew = 119520_text, kRecruit = 119521_text, kCollection = 119522_text, kFree = 119530_text,
                 kFreeIn = 119531_text, kCollected = 119532_text;
constexpr int kRules = 25;
// The order has to match the labels given to TabButtonGroup, whose index selects the page.
enum Tab { Crew, Recruit, Collection };

// Who has joined the player since he had only the `former` crew. Not every server tells what a draw has brought.
Value newcomersTo(const Records<PassengerEntity>& former) {
  Value awards = Value::list();
  // If the former crew has ids 1 and 2 and the list now has 1, 2 and 5, only 5 is reported, as one
  // award.
  for (const auto& [uniqueId, one] : model<PassengerModel>().list().all())
    if (!former.find(uniqueId))
      awards.add(Value::record({{"type", one->type()}, {"id", one->passenger_id()}, {"num", 1}}));
  return awards;
}

// One of the two recruiting pools. A draw is free from time to time; otherwise it has its price.
class PoolView : public BaseView {
 public:
  explicit PoolView(size_t number) : number_(number), pool_(kPools[number]) {
    for (const char* icon : {"priceIcon", "balanceIcon"})
      InjectView<Sprite>(icon).setPicture(getAwardIconByType(pool_.currency));
    OnClick("recruitBtn", [this] { recruit(); });
  }
  void onEnter() override { refresh(); }

 private:
  const PassengerModel::PoolState& state() const { return model<PassengerModel>().pools[number_]; }
  // A cdTime of 0 doesn't make a draw free by itself. With cdTime 1000 the draw is free from
  // server time 1000 on.
  bool isFree() const { return state().status == kYes || (state().cdTime && state().cdTime <= serverTime()); }

  void refresh() override {
    InjectView<Label>("price").setText(isFree() ? text(kFree) : std::to_string(pool_.price));
    InjectView<Label>("balance").setText(std::to_string(balanceOf(pool_.currency)));
    InjectView("redDot").setVisible(isFree());
    recruitBtn.setPrice(isFree() ? 0 : pool_.price);
    wait.setVisible(!isFree() && state().cdTime);
    countdown_.runUntil(state().cdTime, [this] { refresh(); });
  }

  // Draws a passenger. The server charges without a word for a draw that is no longer free. So before a free draw the
  // client asks whether it still is.
  void recruit() {
    if (!isFree()) return affords(pool_.currency, pool_.price) ? draw() : void();
    // If the free draw has gone meanwhile, the player sees the price instead and has to tap again
    // to pay it.
    const auto drawIfFree = [this](const Value&) { isFree() ? draw() : refresh(); };
    PassengerService::getPassengerlist({life(), drawIfFree});
  }

  void draw() {
    // The crew is captured before the request goes out, since the model's list may already have
    // changed when welcome runs. newcomersTo needs the state from before.
    const auto welcome = [this, former = model<PassengerModel>().list()](const Value& reply) {
      refresh();
      AwardCommand::show(reply["award"].exists() ? reply["award"] : newcomersTo(former));
    };
    PassengerService::extract(pool_.type, {life(), welcome});
  }

  const size_t number_;
  const Pool& pool_;
  Label& wait = InjectView<Label>("wait");
  PricedButton recruitBtn{InjectView("recruitBtn")};
  Countdown countdown_{[this](int64_t left) { wait.setText(text(kFreeIn, NumberUtil::secondsToTimeStr(left))); }};
};

struct RecruitPage : BaseView {
  RecruitPage() : BaseView("passenger/ui/RecruitPage") {
    for (size_t number = 0; number < std::size(kPools); ++number)
      InjectCustomView<PoolView>(kPools[number].name, number);
  }
};

// Everybody who can be recruited, four at a time, grey until the player has had him.
class CollectionPage : public BaseView {
 public:
  explicit CollectionPage(int64_t page) : BaseView("passenger/ui/CollectionPage") { turnTo(page); }

 private:
  void showTotals() {
    int collected = 0, all = 0;
    for (const auto& rows : pages_)
      for (const Value& row : rows) ++all, collected += crew_.hasCollected(row["id"].whole());
    InjectView<Label>("collected").setText(text(kCollected, collected, all));
    std::string bonuses;
    for (const auto& [kind, amount] : crew_.getAddAttr())
      bonuses += collectionBonusText(Value(kind).whole(), amount) + "     ";
    // With no bonus, kind 0 gives the text for none, without an amount.
    InjectView<Label>("totals").setText(bonuses.empty() ? collectionBonusText(0, 0) : bonuses);
  }

  void turnTo(int64_t page) {
    // With 5 pages, 0 becomes 1 and 6 becomes 5. At least one page is needed, because refresh
    // indexes pages_ without a test.
    page_ = int(std::clamp<int64_t>(page, 1, std::ssize(pages_)));
    refresh();
  }

  void refresh() override {
    showTotals();
    pager.render(page_, int(pages_.size()));
    const auto& rows = pages_[page_ - 1];
    // The first page sets the number of places, so a shorter last page hides the rest: with 2 rows
    // out of 4, entry3 and entry4 disappear.
    for (size_t number = 0; number < pages_[0].size(); ++number) {
      Node& place = InjectView(fillIn("entry%d", number + 1));
      place.setVisible(number < rows.size());
      if (place.visible()) showEntry(place, rows[number]);
    }
  }

  void showEntry(Node& place, const Value& row) {
    const bool isCollected = crew_.hasCollected(row["id"].whole());
    Node& frame = *place.child("card");
    frame.removeChildren();
    auto& card = addViewTo<PassengerCard>(frame);
    card.render(row, !isCollected);
    card.OnClick("likeness", [row] { alert().showTip(create<PassengerTip>(row, false)); }, {.isScale = false});
    auto& bonus = static_cast<Label&>(*place.child("bonus"));
    bonus.setText(collectionBonusText(row["tujian_type"].whole(), row["tujian_val"].whole()));
    bonus.setColor(isCollected ? ColorMapUtil::SOFT_GREEN : Color{164, 164, 164});
  }

  const PassengerModel& crew_ = model<PassengerModel>();
  const std::vector<std::vector<Value>> pages_ = PassengerModel::getTujianList();
  int page_ = 1;
  Pager& pager = addViewTo<Pager>(InjectView("pager"), [this](int by) { turnTo(page_ + by); });
};

Own<Node> createPage(int tab, int64_t place) {
  return tab == Crew ? create<CrewPage>() : tab == Recruit ? create<RecruitPage>() : create<CollectionPage>(place);
}
}  // namespace

MainController::MainController(int64_t idx1, int64_t idx2) : BaseView("passenger/ui/MainView") {
  auto& crew = model<PassengerModel>();
  // The model lives longer than the screen and would otherwise bring back the pages of the last
  // visit.
  crew.enableUse.page = crew.upPassengerUse.page = 1;
  // idx2 is a tank only if the first tab is the crews: 1 and 3 open tank 3, while 3 and 2 open
  // page 2 of the collection and leave the tank at 1. CrewPage reads the number, so it is set
  // before the tabs are built.
  crew.tankNumber = idx1 == Crew + 1 ? idx2 : 1;
  addView<ViewStyle1>({.titleUrl = "Resources/passenger/title.png", .onExit = [this] { dismiss(); }, .showHome = true});
  OnClick("helpBtn", [] { showDialog<HelpDialog>(kRules); });
  // Each tab's page is made anew when the tab is chosen, because what the player does on one page changes the others.
  const auto show = [&page = InjectView("page"), place = idx2](int tab) mutable {
    page.removeChildren();
    // idx2 applies to the first page made; exchange leaves 1 for the later ones.
    page.add(createPage(tab, std::exchange(place, 1)));
  };
  // idx1 counts from 1 and Tab from 0: an idx1 of 0 gives Crew, and 9 gives Collection.
  addViewTo<TabButtonGroup>(InjectView("tabs"), {.tabs = {text(kCrew), text(kRecruit), text(kCollection)},
                                                 .onChosen = show,
                                                 .idx = int(std::clamp<int64_t>(idx1, 1, Collection + 1)) - 1});
}

}  // namespace passenger
