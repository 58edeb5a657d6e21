/*
 * Draws the tank rows, the slot rows and the price tag, and asks the player before a slot is
 * bought. A tap on a slot's button runs act(), which looks the slot up in the model and passes it
 * to offerUnlock() or offerUpgrade(). These describe the purchase as an Offer, ask() shows it, and
 * a request goes out only after the player has confirmed and both VIP level and diamonds suffice.
 * The Answer given to the cell's constructor travels along with that request.
 */
#include "training/Cells.h"

#include "award/Price.h"
#include "core/InternationalUtil.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "rules/AwardType.h"
#include "tank/Marks.h"
#include "training/TrainingService.h"
#include "ui/Alert.h"

namespace training {
using namespace tank;
using Action = TrainingModel::Action;

namespace {
constexpr TextId kNotNow = 9005_text, kUnlock = 122009_text, kUpgrade = 122010_text, kLocked = 122011_text,
                 kBest = 122012_text, kUnlockSlot = 122013_text, kOneMoreTank = 122014_text, kNeedsVip = 122015_text,
                 kExpRises = 122016_text;

// What the question shows and what the purchase demands. The cost is in diamonds; a vipLevel of 0
// demands nothing and adds no sentence to the question.
struct Offer {
  AlertTitle title;
  std::string words;
  int64_t cost, vipLevel;
  TextId verb;
};

void ask(const Offer& offer, std::function<void()> buy) {
  auto content = make<Node>();
  const std::string words =
      offer.words + (offer.vipLevel > 0 ? InternationalUtil::blank() + text(kNeedsVip, offer.vipLevel) : "");
  content->add(make<Label>(words, TextStyle{.size = 20})).setPosition({0, -30});
  content->add(create<UpgradeAreaTip>(offer.cost)).setPosition({76, -54});
  // Holds copies of the offer and the purchase, because the player answers long after ask() has
  // returned.
  const auto answer = [offer, buy](int button) {
    // The buttons are numbered in the order of the flags below, so 0 is the refusal.
    if (button == 0) return;
    // Reads the level at the moment of the tap, so one gained while the question was open counts.
    // The diamonds are looked at only after this test has passed.
    if (player::commander().vipLevel < offer.vipLevel) return hint(text(kNeedsVip, offer.vipLevel));
    if (award::affords(AwardType::DIAMOND, offer.cost)) buy();
  };
  alert().showWithNode(std::move(content), {.title = offer.title,
                                            .size = {550, 280},
                                            .flags = {{text(kNotNow)}, {text(offer.verb)}},
                                            .btnClickFunc = answer});
}

void offerUnlock(const TrainAreaEntity& area, const Answer& answer) {
  const auto [vipLevel, cost] = area.getUnlockConditions();
  // The purchase keeps the slot's number and not the area, since a new list of slots may replace
  // the area while the question is open.
  const int slot = area.train_index;
  ask({text(kUnlockSlot, slot), text(kOneMoreTank), cost, vipLevel, kUnlock},
      [=] { TrainingService::unLockTrain(slot, answer); });
}

void offerUpgrade(const TrainAreaEntity& area, const Answer& answer) {
  // There is no next class for a slot of the best class, so this may be called only when
  // getBtnStatus() has returned Upgrade.
  const auto next = *area.getUpgradeInfo();
  const int slot = area.train_index;
  ask({{next.title, next.color}, text(kExpRises, next.percentage), next.upgrade_cost, next.vip_level, kUpgrade},
      [=] { TrainingService::updateTrain(slot, answer); });
}
}  // namespace

void TankInfoCell::render(const TankEntity& tank, bool isSelected) {
  InjectView("lightSprite").setVisible(isSelected);
  InjectView<Sprite>("bgQuality").setPicture(tank.getIconBg());
  InjectView<Sprite>("tankImage").setPicture(tank.getIcon());
  InjectView<Label>("tankLevel").setText("LV." + std::to_string(tank.level));
  Label& name = InjectView<Label>("tankName");
  name.setText(tank.name());
  name.setColor(tank.getFontColor());
  InjectView("trainStatus").setVisible(tank.is_train);
  InjectView("battleSprite").setVisible(tank.isBattle());
  showRefits(*this, tank.reform_stage);
}

TrainAreaCell::TrainAreaCell(Answer onChange)
    : BaseView("view/training/TrainAreaCell"), onChange_(std::move(onChange)) {
  OnClick(upgradeBtn, [this] { act(); });
}

void TrainAreaCell::render(const TrainAreaEntity& area) {
  // Rows are filled again for other slots, so the button must act on the slot that was drawn last.
  slot_ = area.train_index;
  const TankPtr tank = area.getTankEntity();
  // A free slot shows the background of its own class and a fixed picture instead of a tank.
  InjectView<Sprite>("bgQuality").setPicture(tank ? tank->getIconBg() : area.getQualityBgPath());
  InjectView<Sprite>("tankSprite").setPicture(tank ? tank->getIcon() : "Resources/common/icon/XL_10.png");
  InjectView<Label>("tankLevel").setText(tank ? "LV：" + std::to_string(tank->level) : "");
  Label& name = InjectView<Label>("tankName");
  name.setText(tank ? tank->name() : "");
  if (tank) name.setColor(tank->getFontColor());
  InjectView<Sprite>("trainLevel").setPicture(area.getTrainLevelPath());

  const bool acts = model<TrainingModel>().getBtnStatus(area) != Action::None;
  const bool isLocked = area.train_status == Training::kClosed;
  // Four captions from two facts: a closed slot offers the unlocking if it is next in order and
  // otherwise reads as locked, while an open one offers the upgrade until it has reached the best
  // class.
  upgradeBtn.caption().setText(text(isLocked ? (acts ? kUnlock : kLocked) : (acts ? kUpgrade : kBest)));
  upgradeBtn.setOffered(acts);
}

void TrainAreaCell::act() {
  const auto& grounds = model<TrainingModel>();
  // Looks the slot up again instead of trusting what was drawn: its state may have changed since,
  // and with no such slot the tap does nothing.
  const TrainAreaEntity* area = grounds.getTrainAreaByIdx(slot_);
  const Action action = area ? grounds.getBtnStatus(*area) : Action::None;
  if (action == Action::Unlock) offerUnlock(*area, onChange_);
  if (action == Action::Upgrade) offerUpgrade(*area, onChange_);
}

UpgradeAreaTip::UpgradeAreaTip(int64_t cost) : BaseView("view/training/UpgradeAreaTip") {
  InjectView<Label>("num").setText(std::to_string(cost));
}

}  // namespace training
