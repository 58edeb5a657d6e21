/*
 * Draws the arena screen with its two lists and sends the player's actions to ArenaService. The
 * model is the shared state: requests update it, and refresh then redraws the current list, the
 * counters and the box from it. TabHost calls createContent for a tab, which stores the list in
 * lists_; refresh and showOwnRow need that entry for the current tab_. A cell keeps just the kid
 * and rank of the row it shows, and hands a challenge back to the view.
 */
#include "arena/ArenaView.h"

#include "arena/ArenaAwards.h"
#include "battle/playBattle.h"
#include "core/EventUtil.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "engine/Button.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "rules/Arena.h"
#include "rules/modules/Army.h"
#include "rules/modules/Front.h"
#include "rules/modules/People.h"
#include "ui/BuyNumDialog.h"
#include "ui/HelpDialog.h"
#include "ui/ShareView.h"
#include "ui/TabHost.h"
#include "ui/ViewStyle1.h"

namespace arena {

namespace {
constexpr TextId kFormation = 4001_text, kView = 4002_text, kPlaceHeld = 4003_text, kChallenge = 4004_text,
                 kPower = 4005_text, kWinFirst = 4014_text, kChallengeTab = 4016_text, kRankingTab = 4017_text,
                 kNewRank = 5006_text;
constexpr int kRules = 2;
constexpr Size kRow{1080, 190}, kList{1080, 456};
constexpr float kScrollTime = 0.15f;

// Returns the model's own vector, not a copy, so the next init changes what the lists count and
// draw.
const std::vector<Entity>& rowsOf(Tab tab) {
  return tab == Challenge ? model<ArenaModel>().challengeList : model<ArenaModel>().rankList;
}
}  // namespace

ArenaCell::ArenaCell(Tab tab, std::function<void(int64_t)> challenge) : BaseView("view/arena/ArenaCell"), tab_(tab) {
  for (size_t i = 0; i < tankList_.size(); ++i) {
    tankList_[i] = &addViewTo<garage::GarageTankCell>(InjectView("tanks"));
    tankList_[i]->node().setPosition({210.f * i, 0});
  }
  // The player's own row neither lights up nor opens on a tap; his button leads to his formation
  // instead.
  const auto tapped = [this] {
    highlight(false);
    if (!isOwn()) look();
  };
  OnClickForBuilding(
      bg, tapped,
      {.afterDrag = false, .beganFunc = [this] { highlight(!isOwn()); }, .canceledFunc = [this] { highlight(false); }});
  // Reads kid_ and rank_ at the moment of the tap, since render may have given this cell another
  // commander since it was made.
  OnClick("btn", [this, challenge] {
    if (tab_ == Ranking) return look();
    isOwn() ? MainCommand::viewRedirectByModuleType(ModuleType::EMBATTLE) : challenge(rank_);
  });
}

void ArenaCell::render(const Entity& entity) {
  // Set before anything else, because isOwn compares kid_ and the lines below depend on it.
  kid_ = entity.kid;
  rank_ = entity.rank;
  node().name = isOwn() ? "ownRow" : fillIn("place%d", rank_);
  // Clears a press that was still showing when the cell got a new commander.
  highlight(false);
  bg.setPicture(isOwn() ? "Resources/arena/JJC_cell2.png" : "Resources/arena/JJC_cell1.png");
  InjectView<Sprite>("icon").setPicture(entity.icon);
  InjectView<Label>("player").setText(fillIn("%s  LV.%d", entity.nickname, entity.level));
  InjectView<Label>("rank").setText(text(kPlaceHeld, entity.rank));
  InjectView<Label>("fight_power").setText(text(kPower) + std::to_string(entity.fight_power));

  // The button has three cases: a rival in the challenge list can be fought, the player's own row
  // there opens his formation, and rows of the ranking list can be viewed.
  const bool isRival = tab_ == Challenge && !isOwn();
  Button& button = InjectView<Button>("btn");
  button.setPicture(isRival ? "Resources/common/button/btn_3.png" : "Resources/common/button/btn_4.png");
  button.setPressedPicture(isRival ? "Resources/common/button/anniuhong02.png"
                                   : "Resources/common/button/anniulan02.png");
  button.caption().setText(text(isRival ? kChallenge : tab_ == Challenge ? kFormation : kView));

  for (size_t i = 0; i < tankList_.size(); ++i) {
    // Slots beyond the formation are hidden, not emptied: with three tanks the fourth slot
    // disappears. It must be made visible again when a fuller formation follows.
    tankList_[i]->node().setVisible(i < entity.formation.size());
    if (i >= entity.formation.size()) continue;
    tankList_[i]->render(*entity.formation[i]);
    tankList_[i]->setShowLevel(false);
    tankList_[i]->setShowLevelBg(false);
  }
}

bool ArenaCell::isOwn() const { return kid_ == player::commander().kid(); }

void ArenaCell::look() const { MainCommand::viewRedirectByModuleType(ModuleType::EXAMINE, kid_); }

void ArenaCell::highlight(bool isPressed) {
  node().setTint(isPressed ? Color{200, 200, 200} : Color{});
  bg.setScale(isPressed ? 0.99f : 1);
}

ArenaView::ArenaView() : BaseView("view/arena/ArenaView") {
  addView<ViewStyle1>({.titleUrl = "Resources/arena/JJC_0003.png", .onExit = [this] { dismiss(); }, .showHome = true});
  addViewTo<TabHost>(InjectView("tabs"), {.tabs = {text(kChallengeTab), text(kRankingTab)},
                                          .onCreate = [this](int tab) { return createContent(Tab(tab)); },
                                          .onTabChange =
                                              [this](int tab) {
                                                // Set before showOwnRow, which picks its list by
                                                // tab_.
                                                tab_ = Tab(tab);
                                                lists_[tab]->reload();
                                                showOwnRow();
                                              }});
  glow.setPosition({47, 50});
  glow.setScale(-1, 1);
  OnClick("helpBtn", [] { showDialog<HelpDialog>(kRules); }, {.isScale = false});
  OnClick("shopBtn", [] { MainCommand::viewRedirectByModuleType(ModuleType::ARENA_SHOP); }, {.isScale = false});
  OnClick("previewBtn", [] { showDialog<AwardPreviewDialog>(); });
  OnClick("addBtn", [this] { buyAttempt(); });
  OnClick("awardIcon", [this] { openBox(); });
  // The player's own row shows his formation. When he has changed that, the ladder is fetched again.
  EventUtil::add(EventUtil::LINEUP_SUCCESS, life(), [this](const Value&) {
    Http::repeatQuestions(Http::Shared, guarded(life(), [this](bool) { refresh(); }));
  });
  EventUtil::add(EventUtil::SHARE_SHOP, life(), [](const Value&) { ShareView::showOnce(ShareView::Arena); });
}

void ArenaView::onEnter() {
  // The list is reloaded first, so that the scrolling below works with the new number of rows.
  refresh();
  showOwnRow();
}

Own<Node> ArenaView::createContent(Tab tab) {
  auto list = make<TableView>(kList);
  list->name = tab == Challenge ? "challengeList" : "rankList";
  list->setAnchor({0, 0});
  list->setPosition({0, -469});
  list->show({.count = [tab] { return int(rowsOf(tab).size()); },
              .size = kRow,
              .make = [this, tab] { return create<ArenaCell>(tab, [this](int64_t rank) { challenge(rank); }); },
              .fill =
                  [tab](Node& row, int index) {
                    // The ladder can become shorter between counting and filling, so an index past
                    // its end leaves the row as it is.
                    if (size_t(index) < rowsOf(tab).size()) viewOf<ArenaCell>(row).render(rowsOf(tab)[index]);
                  }});
  tab_ = tab;
  // Stored while list still owns the table; the return gives that ownership to the caller.
  lists_[tab] = *list;
  return list;
}

// Scrolls the player's own row to the middle.
void ArenaView::showOwnRow() {
  TableView& list = *lists_[tab_];
  const std::optional<int> own = model<ArenaModel>().myChallengeIdx;
  // Scrolls just in the challenge list, if the player is in it and it has more than three rows.
  if (tab_ != Challenge || !own || rowsOf(tab_).size() <= 3) return;
  // The row's centre minus half the window: for index 4 that is 4.5 * 190 - 228 = 627. Index 0
  // gives -133, which the clamp turns into 0.
  const float middle = (*own + 0.5f) * kRow.height - kList.height / 2;
  list.scrollTo({0, std::clamp(middle, 0.f, list.bottomEdge().y)}, kScrollTime);
}

void ArenaView::refresh() {
  lists_[tab_]->reload();
  const auto& arena = model<ArenaModel>();
  InjectView<Label>("ownRank").setText(std::to_string(arena.rank()));
  InjectView<Label>("remain").setText(std::to_string(arena.attemptsLeft()));

  // Splits the box into three states: too few wins, waiting to be opened, and claimed. The claimed
  // state needs both enough wins and a box that no longer waits.
  const bool isReached = arena.win_times >= Arena::kWinsForBox, isClaimed = isReached && !arena.boxWaits();
  Label& wins = InjectView<Label>("winNum");
  wins.setText(fillIn("%d/%d", arena.win_times, Arena::kWinsForBox));
  wins.setColor(isReached ? Color{0, 255, 0} : Color{255, 0, 0});
  InjectView<Sprite>("awardIcon")
      .setPicture(arena.boxWaits() ? "Resources/common/bg/c_12.png"
                  : isClaimed      ? "Resources/arena/wusheng4.png"
                                   : "Resources/arena/wusheng3.png");
  InjectView<Sprite>("awardLabel")
      .setPicture(isClaimed ? "Resources/arena/wusheng2.png" : "Resources/arena/wusheng1.png");
  glow.setVisible(arena.boxWaits());
  if (!arena.boxWaits()) return;
  glow.loop();
  // Held from the moment the box can be opened, so that the picture is at hand when the card view
  // appears.
  Stage::current().pictures->keep("Resources/arena/JJC_0021.jpg", life());  // the background of the award cards
}

void ArenaView::challenge(int64_t rank) {
  // The old rank is captured before the request goes out, because the reply overwrites it in the
  // model. The rank inside the callback is the player's new one and hides the parameter, which is
  // the rival's place.
  const auto fight = [this, former = model<ArenaModel>().rank()](const Value& reply) {
    const int64_t rank = model<ArenaModel>().rank();
    const std::string outcome = rank != former ? text(kNewRank, former, rank) : "";
    // If playBattle returns false, the view brings itself up to date here, including the scroll to
    // the player's new place.
    if (!battle::playBattle(reply["fight_result"], {.outcome = outcome})) onEnter();
  };
  const auto offerAttempt = [this](const Value&) {
    // Attempts aren't counted before the request. This callback offers a purchase just when the
    // model shows none left, so other outcomes open no dialog.
    if (model<ArenaModel>().attemptsLeft() == 0) buyAttempt();
  };
  ArenaService::attack(rank, {life(), fight, offerAttempt});
}

void ArenaView::buyAttempt() {
  // guarded ties the purchase to the life of this view, since the dialog calls it later and it
  // uses this.
  const auto buy = [this] { ArenaService::buy({life(), [this](const Value&) { refresh(); }}); };
  showDialog<BuyNumDialog>(model<ArenaModel>().attemptsLeft(), guarded(life(), buy), Arena::kAttemptPrice);
}

void ArenaView::openBox() {
  // Too few wins give a hint, a box already claimed does nothing, and a waiting one sends the
  // request.
  if (model<ArenaModel>().win_times < Arena::kWinsForBox) return hint(text(kWinFirst));
  if (!model<ArenaModel>().boxWaits()) return;
  ArenaService::drawAward({life(), [](const Value& reply) {
                             // ArenaService::drawAward credits the award, so the card view has
                             // just to show it. The event then reaches the listener set up in the
                             // constructor, which offers the sharing view.
                             showScreen<ArenaAwardView>(reply["award"], reply["show_award"]);
                             EventUtil::dispatch(EventUtil::SHARE_SHOP);
                           }});
}

}  // namespace arena
