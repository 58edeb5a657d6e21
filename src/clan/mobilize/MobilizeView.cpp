/*
 * Shows the mobilization screen with its two tabs: rows of running mobilizations, and four slots
 * for offers. The cells draw from the shared model and hand clicks back to the screen, which
 * checks the model's rules before it sends a request. The service updates the model, and then the
 * screen's answer redraws the tab. Collecting a prize is the exception: the row first slides out
 * and the list reloads after a delay.
 */
#include "mobilize/MobilizeView.h"

#include "award/Price.h"
#include "core/ColorMapUtil.h"
#include "core/TextUtil.h"
#include "mobilize/LeMobilizeService.h"
#include "player/UserResUtil.h"
#include "rules/AwardType.h"
#include "ui/Alert.h"

namespace mobilize {

using enum LeMobilizeEntity::Status;

namespace {
constexpr TextId kObtained = 52001_text, kComplete = 52004_text, kGotIt = 52005_text, kCannotRespond = 52006_text,
                 kListedPrize = 52007_text, kRespondInstead = 52009_text, kCannotFound = 52010_text,
                 kOfferedPrize = 52011_text, kPrice = 52013_text, kRunning = 52014_text, kOffers = 52015_text,
                 kRefreshTitle = 52016_text, kGoodOfferIsLost = 52017_text, kCancel = 52018_text, kRefresh = 52019_text;
constexpr Size kRow{995, 200};
// Two columns 492 apart and two rows 224 apart. A slot's index is also the index of its offer in
// `initiate`.
constexpr Point kSlots[] = {{0, 231}, {492, 231}, {0, 7}, {492, 7}};
constexpr float kSlideTime = .2f;

std::string picture(const std::string& name) { return "legion/res/mobilize/" + name + ".png"; }

// Uses the former node's present position and width, so that node must already have its text and
// place. At x 100 with width 80 and gap 5, the next node lands at x 185.
void placeAfter(Node& node, const Node& former, float gap = 0) {
  node.setPosition(former.position() + Point{former.size().width + gap, 0});
}
}  // namespace

// What the cards of running mobilizations and of offers have in common.
class Card : public legion::Piece {
 protected:
  using Piece::Piece;

  void showKind(const Value& row, TextId prizeLine) {
    InjectView<Sprite>("badge").setPicture(picture("badge_" + row["type"].text()));
    write("c_title", tableText(row, "title")).setColor(ColorMapUtil::qualityMapColor(row["quality"]));
    const Prize founders = foundersPrize(row), responders = respondersPrize(row);
    write("c_initiate", text(prizeLine, founders.silver, founders.contribution), 340);
    write("c_join", text(prizeLine, responders.silver, responders.contribution), 340);
  }
};

class JoinCell : public Card {
 public:
  explicit JoinCell(std::function<void(const LeMobilizeEntity& entity, int index)> act) : Card("mobilize/JoinCell") {
    // Reads the members at the time of the click, so it acts on what render() showed last.
    OnClick(join_btn, [this, act] { act(entity_, index_); });
  }

  void render(int index) {
    const auto& all = mobilizations().mobiList;
    card.setVisible(index < std::ssize(all));  // while a collected row slides out, the list still has a row for it
    if (index >= std::ssize(all)) return;
    entity_ = all[index], index_ = index;
    // A card that slid out stands a row's width to the side. It has to be put back before its row
    // view shows another entry.
    card.stopMotions();
    card.setPosition({});
    showKind(entity_.row(), kListedPrize);
    showFounder();
    showGoal();
    showButton();
  }

  void slideOut() {
    // A second click during the slide would ask for the same prize again.
    join_btn.setEnabled(false);
    card.run(MoveBy(kSlideTime, {kRow.width, 0}));
  }

 private:
  void showFounder() {
    InjectView<Sprite>("icon_head").setPicture(player::getRoleIconByHeadType(entity_.headicon));
    // The order matters: the founder's name has a varying width, the fixed words follow it, and
    // the title follows those.
    placeAfter(InjectView("t_title"), write("c_name", entity_.name), 20);
    placeAfter(InjectView("c_title"), InjectView("t_title"), 5);
  }

  void showGoal() {
    const bool isComplete = entity_.isComplete();
    // The line is made of three labels, because only the middle one changes colour. With 3 of 10
    // the middle is a red "3" and the last "/10)". With 10 of 10 the middle is a green "10/10" and
    // the last just ")".
    const std::string outOf = "/" + entity_.row()["params"].text();
    Label& goal = write("c_target_1", tableText(entity_.row(), "describe") + ",(");
    Label& count = write("c_target_2", std::to_string(entity_.num) + (isComplete ? outOf : ""));
    count.setColor(isComplete ? Color{52, 255, 0} : Color{219, 2, 1});
    count.setOutline(isComplete ? 0 : 1, {255, 225, 215});  // red needs an outline to be readable on the dark row
    placeAfter(count, goal);
    placeAfter(write("c_target_3", isComplete ? ")" : outOf + ")"), count);
  }

  void showButton() {
    // The order must match LeMobilizeEntity::Status. The model clamps the status, which keeps the
    // index in range.
    static constexpr const char* kCaptions[] = {"xiangying", "jinxingzhong", "lingqu"};  // by status
    join_btn.setOffered(!entity_.isJoin());
    auto& caption = InjectView<Sprite>("btn_txt");
    caption.setPicture(picture(kCaptions[entity_.status]));
    caption.setScale(entity_.status == PrizeReady ? 1.2f : 1);
  }

  LeMobilizeEntity entity_;
  int index_ = 0;
  // These references are set before the constructor's body, which already uses join_btn.
  Node& card = InjectView("card");
  Button& join_btn = InjectView<Button>("join_btn");
};

class MobilizeCell : public Card {
 public:
  explicit MobilizeCell(std::function<void(int64_t id)> found) : Card("mobilize/MobilizeCell") {
    OnClick("join_btn", [this, found] { found(id_); });
  }

  // A slot without an offer is hidden: with three offers, slot 3 disappears. The id is kept for
  // the click.
  void update(size_t slot) {
    const auto& offers = mobilizations().initiate;
    node().setVisible(slot < offers.size());
    if (slot >= offers.size()) return;
    id_ = offers[slot];
    const Value& row = getConfigById(id_);
    showKind(row, kOfferedPrize);
    write("c_target_1", tableText(row, "describe"), 340);
    write("cost_txt", text(kPrice, row["create_cost_diamond"].whole()));
  }

 private:
  int64_t id_ = 0;
};

MobilizeView::MobilizeView() : Screen("mobilize/MobilizeView", "legion/res/mobilize/title.png", true) {
  // A row in which the player takes part also goes to respond(), which then only shows a hint.
  const auto act = [this](const LeMobilizeEntity& entity, int index) {
    entity.status == PrizeReady ? collect(entity, index) : respond(entity);
  };
  showRows<JoinCell>(
      kRow, [] { return mobilizations().mobiList.size(); }, &JoinCell::render, {}, act);
  for (const Point place : kSlots) {
    slots_.push_back(&addViewTo<MobilizeCell>(InjectView("bg_mobi"), [this](int64_t id) { found(id); }));
    slots_.back()->node().setPosition(place);
  }
  OnClick("refresh_btn", [this] { askToRefresh(); });
  // Comes after the rows and slots, since showTab() draws into both.
  tabs_ = &addViewTo<TabButtonGroup>(
      InjectView("tabs"),
      {.tabs = {text(kRunning), text(kOffers)}, .onChosen = [this](int tab) { showTab(tab); }, .size = kWideTabRoom});
}

void MobilizeView::showTab(int tab) {
  // The node names run against the tabs: create_node belongs to the running mobilizations and
  // join_node to the offers.
  InjectView("create_node").setVisible(tab == Running);
  InjectView("join_node").setVisible(tab == Offers);
  tab == Running ? showList() : showOffers();
}

void MobilizeView::showList() {
  InjectView("list_empty").setVisible(mobilizations().mobiList.empty());
  list.reload();
}

void MobilizeView::respond(const LeMobilizeEntity& entity) {
  // Checked here against the model, so that a second mobilization of the same type costs no
  // request.
  if (mobilizations().getJoinStatus(entity.id) == LeMobilizeModel::NOT_CREATE_JOIN) return hint(text(kCannotRespond));
  LeMobilizeService::join(entity.unique_id, {life(), [this](const Value&) { showList(); }});
}

void MobilizeView::collect(const LeMobilizeEntity& entity, int index) {
  // Worked out before the request, because the entry has left the model by the time the answer
  // runs. A founder and a responder get different prizes.
  const Prize prize = legion::isPlayer(entity.user_id) ? foundersPrize(entity.row()) : respondersPrize(entity.row());
  const auto celebrate = [this, prize, index](const Value&) {
    alert().show({.title = {text(kComplete), {255, 183, 0}},
                  .content = {AlertText{text(kObtained, prize.contribution, prize.silver), {.size = 24}}},
                  .size = {550, 260},
                  .flags = {{text(kGotIt)}}});
    // The model has dropped the entry but the table hasn't been reloaded, so `index` still means
    // the collected row. If the table has no view for it, there is nothing to slide.
    if (const Node* row = list.row(index)) viewOf<JoinCell>(*row).slideOut();
    // Waits 0.4 seconds, twice the length of the slide, before the reload closes the gap. An
    // earlier reload would put the card back in place and cut the slide short.
    node().run(Sequence(Wait(2 * kSlideTime), Call([this] { showList(); })));
  };
  LeMobilizeService::getAward(entity.unique_id, {life(), celebrate});
}

void MobilizeView::showOffers() {
  // Goes through all slots, not just the offers, so that slots left over are hidden.
  for (size_t slot = 0; slot < slots_.size(); ++slot) slots_[slot]->update(slot);
  const bool isFree = mobilizations().is_free;
  refreshBtn.setPrice(!isFree);
  InjectView("cost_txt").setVisible(!isFree);
  InjectView<Sprite>("btn_txt").setPicture(picture(isFree ? "mianfeishuaxin" : "shuaxin"));
}

void MobilizeView::found(int64_t id) {
  // The price is checked before the rules on types, so a player who can't pay gets neither of the
  // hints below.
  if (!award::affords(AwardType::DIAMOND, getConfigById(id)["create_cost_diamond"].whole())) return;
  const auto leave = mobilizations().getCreateStatus(id);
  if (leave == LeMobilizeModel::ONLY_JOIN) return hint(text(kRespondInstead));
  if (leave == LeMobilizeModel::NOT_CREATE_JOIN) return hint(text(kCannotFound));
  // The new mobilization was put at the front of the list, so the running tab is shown from its
  // start.
  const auto showIt = [this](const Value&) {
    tabs_->switchTo(Running);
    list.scrollTo({});
  };
  LeMobilizeService::create(id, {life(), showIt});
}

void MobilizeView::askToRefresh() {
  // Used by both ways below. The dialog copies it, because its button is pressed after this method
  // has returned.
  const Answer answer{life(), [this](const Value&) { showOffers(); }};
  if (!mobilizations().hasRefreshTips()) return LeMobilizeService::refresh(answer);
  alert().show({.title = text(kRefreshTitle),
                .content = {AlertText{text(kGoodOfferIsLost), {.size = 24}}},
                .size = {533, 260},
                .flags = {{text(kCancel)}, {text(kRefresh)}},
                .btnClickFunc = [answer](int button) {
                  // Buttons count from 0 in the order of the flags, so 1 is the refresh and 0 the
                  // cancel.
                  if (button == 1) LeMobilizeService::refresh(answer);
                }});
}

}  // namespace mobilize
