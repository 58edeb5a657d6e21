#include "campaign/AutoFightDialog.h"

#include <algorithm>

#include "campaign/CampaignService.h"
#include "campaign/makeEffect.h"
#include "core/MainCommand.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "rules/Campaign.h"
#include "rules/modules/Trade.h"
#include "ui/DialogStyle.h"

namespace campaign {
using namespace award;

namespace {
constexpr TextId kTooTired = 6001_text, kRound = 6002_text;
constexpr Size kRow{460, 149}, kRoomForName{165, 50};
constexpr float kScrollStep = 150;  // a little more than a row, so the next one is there before its turn comes
constexpr float kIconScale = 0.8f, kRoomForIcons = 372, kNameSize = 19;
constexpr float kPause = 0.5f, kPieceTime = 0.2f, kHoldTime = 0.4f, kScrollTime = 0.15f;
constexpr int kAboveRows = 999;
}  // namespace

AutoFightItem::AutoFightItem() : BaseView("view/campaign/AutoFightItem") {
  for (ItemIcon*& icon : icons_) icon = &addViewTo<ItemIcon>(InjectView("items"));
}

void AutoFightItem::setData(int number, const Value& run) {
  InjectView<Label>("titleTxt").setText(text(kRound, number));
  Value gains =
      Value::list({Value::record({{"type", AwardType::USER_EXP}, {"num", run["user_exp"]["add_exp"].whole()}})});
  for (const Value& award : run["award"].items()) gains.add(award);
  maxItem_ = int(std::min<size_t>(gains.size(), kSlots));
  const bool isCrowded = maxItem_ == kSlots;  // then the icons close up, and go without their names
  const float pitch = kRoomForIcons / (isCrowded ? kSlots : kSlots - 1);
  for (int slot = 0; slot < kSlots; ++slot) {
    Node& icon = icons_[slot]->node();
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

float AutoFightItem::runThisAnimation() {
  node().setVisible(true);
  for (int slot = 0; slot < maxItem_; ++slot) {
    Node& icon = icons_[slot]->node();
    icon.setVisible(false);
    icon.setScale(0.1f);
    icon.run(
        Sequence(Wait(slot * kPieceTime), Call([&icon] { icon.setVisible(true); }), ScaleTo(kPieceTime, kIconScale)));
  }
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
  frame.bg.add(InjectView("container").take());  // beneath the frame's title and close button
}

void AutoFightDialog::choose(int runs, const Node& row) {
  clickTimes_ = runs;
  selectSign.setPosition({selectSign.position().x, row.position().y + 33});
}

void AutoFightDialog::raid() {
  const int runs = clickTimes_;
  if (player::commander().energy < runs * checkpoint_.energy()) {
    hint(text(kTooTired));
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
  autoFightBtn.setEnabled(false);
  autoFightBtn.setBright(false);
  fightTableView.stopMotions();
  fightTableView.setTouchable(false);
  fightTableView.show({.count = [this] { return tableMax_ + 1; },  // the last one stays empty, for the stamp
                       .size = kRow,
                       .make = [] { return create<AutoFightItem>(); },
                       .fill = [this](Node& row, int index) { fill(row, index); }});
  after(kPause, [this] { revealNext(); });
}

void AutoFightDialog::fill(Node& row, int index) {
  viewOf<AutoFightItem>(row).setData(index + 1, awardList_[std::to_string(index + 1)]);
  row.setVisible(index < revealed_);
}

// Two rows are seen at a time: from the third on, each pushes the others up.
void AutoFightDialog::revealNext() {
  if (revealed_ >= 2) fightTableView.scrollTo({0, (revealed_ - 1) * kScrollStep}, kScrollTime);
  if (revealed_ == tableMax_) return finish();
  const Node* row = fightTableView.row(revealed_++);
  after((row ? viewOf<AutoFightItem>(*row).runThisAnimation() : 0) + kPause, [this] { revealNext(); });
}

void AutoFightDialog::finish() {
  autoFightBtn.setEnabled(true);
  autoFightBtn.setBright(true);
  after(kPause, [this] { fightTableView.setTouchable(true); });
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
