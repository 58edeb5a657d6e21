/*
 * Offers several numbers of runs through one checkpoint, asks the server for the chosen number in
 * one request, and reveals the winnings run by run. `choose` sets `clickTimes_`, `raid` sends it,
 * and the reply starts `runAutoFight`, after which `revealNext` calls itself with pauses until
 * `finish` gives the button back. `revealed_` decides which rows may be seen, also for rows that
 * the table makes later. The waits between the steps are motions of the table, so stopping its
 * motions ends the whole sequence.
 */
#include "campaign/AutoFightDialog.h"

#include <algorithm>
#include <limits>

#include "award/Winnings.h"
#include "campaign/CampaignModel.h"
#include "campaign/CampaignService.h"
#include "campaign/makeEffect.h"
#include "core/EventUtil.h"
#include "core/MainCommand.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/Campaign.h"
#include "rules/modules/Trade.h"
#include "ui/DialogStyle.h"

namespace campaign {
using namespace award;

namespace {
constexpr TextId kTooTiredForAll = 6001_text, kRound = 6002_text, kPossible = 6024_text, kEachRun = 6025_text;
constexpr Size kRow{460, 149}, kRoomForName{165, 50};
// A little more than a row, so that the edge of the next row is always seen: the table makes only rows that are seen.
constexpr float kScrollStep = 150;
constexpr float kIconScale = 0.8f, kRoomForIcons = 372, kNameSize = 19;
constexpr float kPause = 0.5f, kPieceTime = 0.2f, kHoldTime = 0.4f, kScrollTime = 0.15f;
constexpr int kAboveRows = 999, kDimmed = 110;
}  // namespace

AutoFightItem::AutoFightItem() : BaseView("view/campaign/AutoFightItem") {
  for (ItemIcon*& icon : icons_) icon = &addViewTo<ItemIcon>(InjectView("items"));
}

void AutoFightItem::setData(const std::string& title, const Value& gains) {
  InjectView<Label>("titleTxt").setText(title);
  maxItem_ = int(std::min<size_t>(gains.size(), kSlots));
  const bool isCrowded = maxItem_ == kSlots;  // then the icons close up, and go without their names
  // With as many gains as slots, or more, the width is shared by all slots; otherwise by one less,
  // which leaves room for the names. Gains beyond `kSlots` aren't shown.
  const float pitch = kRoomForIcons / (isCrowded ? kSlots : kSlots - 1);
  for (int slot = 0; slot < kSlots; ++slot) {
    Node& icon = icons_[slot]->node();
    // A row may be filled again while its icons still grow, so everything that `runThisAnimation`
    // changes on them is set anew.
    icon.stopMotions();
    icon.setPosition({pitch * (slot + 0.5f), 0});
    icon.setScale(kIconScale);
    icon.setVisible(slot < maxItem_);
    if (slot >= maxItem_) continue;
    ItemData item = getItemData(gains[slot]);
    item.size = kRoomForName;
    icons_[slot]->setData(item);
    icons_[slot]->name.setFont("", kNameSize);
    icons_[slot]->showTitle(!isCrowded);
  }
}

float AutoFightItem::lastAt() const {
  return maxItem_ ? icons_[maxItem_ - 1]->node().parent()->position().x + icons_[maxItem_ - 1]->node().position().x : 0;
}

float AutoFightItem::runThisAnimation() {
  node().setVisible(true);
  for (int slot = 0; slot < maxItem_; ++slot) {
    Node& icon = icons_[slot]->node();
    icon.setVisible(false);
    icon.setScale(0.1f);
    icon.run(
        Sequence(Wait(slot * kPieceTime), Call([&icon] { icon.setVisible(true); }), ScaleTo(kPieceTime, kIconScale)));
  }
  // The last icon begins at (maxItem_ - 1) * 0.2 and grows for 0.2, then the row is held: three
  // icons give 0.6 + 0.4 = 1 second.
  return maxItem_ * kPieceTime + kHoldTime;
}

AutoFightDialog::AutoFightDialog(const CampaignCheckpointEntity& checkpoint)
    : BaseDialog("view/campaign/AutoFightDialog"), checkpoint_(checkpoint) {
  auto& frame = addView<DialogStyle1>(
      {.size = {650, 470}, .titleUrl = "Resources/common/title/saodangbiaoti.png", .onClose = [this] { dismiss(); }});
  int choice = 0;
  for (const int runs : kRaidRuns) {
    Node& row = InjectView(fillIn("selectBtn%d", ++choice));
    OnClick(row, [this, runs, &row] { choose(runs, row); });
    InjectView<Label>(fillIn("costTxt%d", choice)).setText(std::to_string(runs * checkpoint.energy()));
  }
  OnClick(autoFightBtn, [this] { raid(); });
  showPreview();
  refresh();
  model<Winnings>().areShownOn(node());
  frame.bg.add(InjectView("container").take());  // beneath the frame's title and close button
}

void AutoFightDialog::onEnter() {
  for (const char* event :
       {EventUtil::CAMPAIGN_UPDATE_TIMES, EventUtil::USER_RESOURCE_DATA_UPDATE, EventUtil::CLIENT_ENERGY_UPDATE})
    listen(event, [this] { refresh(); });
}

// --- The choice of runs

void AutoFightDialog::showPreview() {
  auto& row = addViewTo<AutoFightItem>(preview);
  row.setData(text(kEachRun), checkpoint_.awards(false));
  auto& chance = InjectView<Label>("chanceTxt");
  chance.setText(checkpoint_.dropChance());
  NodeUtil::shrinkToFit(chance, 115);
  chance.setPosition({row.lastAt(), chance.position().y});
}

int64_t AutoFightDialog::attemptsLeft() const {
  // An ordinary checkpoint has no limit; the largest number lets the energy alone decide in
  // `refresh`.
  return checkpoint_.isElite() ? progress().timesLeft(checkpoint_.checkpointId) : std::numeric_limits<int64_t>::max();
}

void AutoFightDialog::refresh() {
  const int64_t left = attemptsLeft();
  attemptsTxt.setText(progress().attemptsLine(checkpoint_));
  // With 50 energy, 6 for a run and 3 attempts left, min(3, 8) gives 3.
  possibleTxt.setText(text(kPossible, std::min(left, player::commander().energy() / checkpoint_.energy())));
  for (size_t choice = 0; choice < choices_.size(); ++choice)
    choices_[choice]->setOpacity(kRaidRuns[choice] <= left ? 255 : kDimmed);
  // Without enough attempts the button is dimmed, but works: a new day, with new attempts, may have begun on the
  // server.
  autoFightBtn.setBright(autoFightBtn.enabled() && clickTimes_ <= left);
}

void AutoFightDialog::choose(int runs, const Node& row) {
  clickTimes_ = runs;
  selectSign.setPosition({selectSign.position().x, row.position().y + 33});
  refresh();
}

void AutoFightDialog::raid() {
  // Copied, because the player may choose another number before the reply comes; the table needs
  // one row for each run asked for.
  const int runs = clickTimes_;
  if (player::commander().energy < runs * checkpoint_.energy()) {
    hint(text(kTooTiredForAll));
    return MainCommand::viewRedirectByModuleType(ModuleType::BUY_OR_USE);
  }
  CampaignService::autoFight(checkpoint_.checkpointId, runs,
                             {life(), [this, runs](const Value& reply) { runAutoFight(runs, reply["list"]); }});
}

// --- The reveal

void AutoFightDialog::runAutoFight(int runs, const Value& list) {
  tableMax_ = runs;
  awardList_ = list;
  revealed_ = 0;
  if (stamp_) stamp_->remove();
  preview.setVisible(false);
  autoFightBtn.setEnabled(false);
  refresh();
  // A raid can start within the pause after `finish`, which has already given the button back;
  // then the stamp and the unlocking of the table are still waiting, and would disturb this
  // reveal.
  fightTableView.stopMotions();
  fightTableView.setTouchable(false);
  fightTableView.show({.count = [this] { return tableMax_ + 1; },  // one more row, for the stamp
                       .size = kRow,
                       .make = [] { return create<AutoFightItem>(); },
                       .fill = [this](Node& row, int index) { fill(row, index); }});
  after(kPause, [this] { revealNext(); });
}

void AutoFightDialog::fill(Node& row, int index) {
  // The list's keys count from "1". The extra row for the stamp stays hidden, since `revealed_`
  // never exceeds `tableMax_`.
  const Value& run = awardList_[std::to_string(index + 1)];
  Value gains =
      Value::list({Value::record({{"type", AwardType::USER_EXP}, {"num", run["user_exp"]["add_exp"].whole()}})});
  for (const Value& award : run["award"].items()) gains.add(award);
  viewOf<AutoFightItem>(row).setData(text(kRound, index + 1), gains);
  row.setVisible(index < revealed_);
}

// Two rows are seen at a time: from the third on, each pushes the others up.
void AutoFightDialog::revealNext() {
  // Before the third row, `revealed_` is 2 and the table scrolls to 150; after five runs it ends
  // at 600, which makes room for the stamp's row beneath the fifth.
  if (revealed_ >= 2) fightTableView.scrollTo({0, (revealed_ - 1) * kScrollStep}, kScrollTime);
  if (revealed_ == tableMax_) return finish();
  // Counted before the animation starts, so that `fill` shows the row even if the table makes it
  // only later. If there is no row yet, its animation is left out and just the pause remains.
  const Node* row = fightTableView.row(revealed_++);
  after((row ? viewOf<AutoFightItem>(*row).runThisAnimation() : 0) + kPause, [this] { revealNext(); });
}

void AutoFightDialog::finish() {
  autoFightBtn.setEnabled(true);
  refresh();
  after(kPause, [this] { fightTableView.setTouchable(true); });
  // After several runs the stamp waits until the table has scrolled, which takes 0.15 of the 0.5
  // seconds; a single run hasn't scrolled.
  after(tableMax_ > 1 ? kPause : 0, [this] {
    Effect& stamp = fightTableView.content().add(makeEffect("ui_fx_saodang"), kAboveRows);
    stamp.setPosition({180, kRow.height - 80});
    stamp.play(0, Effect::Once);
    stamp_ = stamp;
  });
}

void AutoFightDialog::after(float seconds, std::function<void()> step) {
  fightTableView.run(Sequence(Wait(seconds), Call(std::move(step))));
}

}  // namespace campaign
