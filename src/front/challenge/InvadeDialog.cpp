/*
 * Draws the current invader, the cooldown and the chest from InvadeModel, and sends the player's
 * attack or claim. refresh() is the one way to redraw it all, and the countdown calls
 * updateLeftTime() on its own in between. Two members steer the arrival: landed_ decides whether
 * the drop is played, and smoke_ blocks an attack while it runs. Setting landed_ to 0 makes the
 * next refresh() play the drop again.
 */
#include "challenge/InvadeDialog.h"

#include "award/AwardCommand.h"
#include "base/Text.h"
#include "battle/playBattle.h"
#include "core/DRUPlaySound.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "ui/DialogStyle.h"

namespace challenge {

namespace {
constexpr TextId kChestClosed = 17001_text, kChestClaimed = 17002_text;
constexpr char kSmoke[] = "fx/ui/campaign/ui_fx_cqyan", kGlowingChest[] = "fx/ui/campaign/ui_fx_xiangziguang";
constexpr int kLeadTanks[] = {3, 14, 27, 40};  // the number of each invading force's tank picture
constexpr float kDropHeight = 400, kDropTime = 0.2f;

const InvadeModel& invasion() { return model<InvadeModel>(); }
}  // namespace

InvadeDialog::InvadeDialog()
    : BaseDialog("view/invade/InvadeDialog"), chestEffect(InjectView("award").add(make<Effect>(kGlowingChest))) {
  addView<DialogStyle1>(
      {.size = {795, 510}, .titleUrl = "Resources/activity/title_invade.png", .onClose = [this] { dismiss(); }});
  OnClick(fightBtn, [this] { repel(); });
  OnClick("chestOnBtn", [this] { openChest(); });
  OnClick("chestOpenBtn", [] { hint(text(kChestClaimed)); });
}

void InvadeDialog::refresh() {
  showCurrentEnemy();
  // The countdown's callback, updateLeftTime(), sets the waiting texts and the fight button, so
  // nothing here touches them.
  cooldown_.runUntil(invasion().fightData["cd_time"].whole());
  updateExtraAward();
}

void InvadeDialog::showCurrentEnemy() {
  const Value& invader = invasion().invader();
  const int64_t diamonds = invader["diamond"].whole();
  // A diamond prize other than 0 stays visible when no attempts are left, whereas the silver
  // disappears with the last attempt.
  showPrize("enemyDiamond", diamonds, diamonds != 0 || invasion().hasAttempts());
  showPrize("enemySilver", invader["silver"].whole(), invasion().hasAttempts());
  tank.setVisible(invader.exists());
  InjectView("banner").setVisible(invader.exists());
  if (!invader.exists()) return;
  // event_id counts from 1 and has to have an entry in kLeadTanks: event 2 reads index 1, which is
  // tank 14.
  tank.setPicture(fillIn("tank/img/img_t%d.png", kLeadTanks[invader["event_id"].whole() - 1]));
  eventTitle.setPicture(fillIn("Resources/invade/name%d.png", invader["event_id"]));
  const int64_t id = invasion().fightData["fight_id"].whole();
  // Stores the new id and compares it with the former one in one step, so drawing the same invader
  // again doesn't repeat the drop. As landed_ starts at 0, the first invader drops in too.
  if (std::exchange(landed_, id) != id) showArrival();
}

void InvadeDialog::showPrize(const std::string& line, int64_t amount, bool isShown) {
  auto& number = InjectView<Label>(line + "Txt");
  number.setText(fillIn(" x %d", amount));
  number.setVisible(isShown);
  InjectView(line).setVisible(isShown);
}

void InvadeDialog::showArrival() {
  // Ends a drop that is still running, which would otherwise go on moving the tank. The target is
  // landingPlace_, taken when the dialog was built, because the tank's own position changes during
  // the drop.
  tank.stopMotions();
  tank.setPosition({landingPlace_.x, kDropHeight});
  tank.run(MoveTo(kDropTime, landingPlace_).eased(sineInOut));

  Effect& smoke = InjectView("effertNode").add(make<Effect>(kSmoke));
  smoke.name = "smoke";
  smoke.setPosition({-20, -30});
  smoke.setScale(3);
  // The effect removes itself when it has played once. That ends the landing for repel(), which
  // waits until smoke_ is empty.
  smoke.onEnd = [&smoke] { smoke.remove(); };
  smoke.play(0, Effect::Once);
  smoke_ = smoke;
  DRUPlaySound::playEffect(SoundType::INVADE);
}

void InvadeDialog::updateLeftTime(int64_t leftTime) {
  // Leads to one of three displays: no invader or no attempts shows the done text, a running
  // cooldown shows the time, and 0 or less shows that the attack is ready.
  const bool isInvaded = invasion().invader().exists() && invasion().hasAttempts(), isReady = leftTime <= 0;
  InjectView<Label>("cdTxt").setText(NumberUtil::secondsToTimeStr(leftTime));
  for (const char* name : {"cdTitleTxt", "cdTxt"}) InjectView(name).setVisible(isInvaded && !isReady);
  InjectView("noCdTxt").setVisible(isInvaded && isReady);
  InjectView("doneTxt").setVisible(!isInvaded);
  fightBtn.setVisible(isInvaded);
  fightBtn.setOffered(isReady);
}

void InvadeDialog::updateExtraAward() {
  const RewardStatus chest = invasion().chest();
  InjectView<Label>("extraTxt").setText(std::to_string(invasion().chestValue()));
  InjectView("chestOnBtn").setVisible(chest != RewardStatus::Claimed);
  // The button turns transparent but stays visible, so that a tap on the glowing chest still
  // reaches openChest().
  InjectView("chestOnBtn")
      .setOpacity(chest == RewardStatus::Claimable ? 0 : 255);  // a glowing chest stands in its place
  InjectView("chestOpenBtn").setVisible(chest == RewardStatus::Claimed);
  chestEffect.setVisible(chest == RewardStatus::Claimable);
  if (chest == RewardStatus::Claimable) chestEffect.loop();
}

void InvadeDialog::repel() {
  if (smoke_) return;  // the invader is still landing
  const auto play = [this](const Value& reply) {
    // After a victory the next invader has to drop in, whatever his id.
    if (reply["win"].whole()) landed_ = 0;
    // If no battle is played, the dialog stays in front and has to be redrawn here.
    if (!battle::playBattle(reply["fight_result"])) refresh();
  };
  InvadeService::fight(invasion().fightData["fight_id"].whole(), {life(), play});
}

void InvadeDialog::openChest() {
  // Covers a chest without enough victories; the claimed one has its own button and hint.
  if (invasion().chest() != RewardStatus::Claimable) return hint(text(kChestClosed));
  const auto show = [this](const Value& reply) {
    award::AwardCommand::show(reply["award"]);
    landed_ = 0;  // so that he drops in again
    refresh();
  };
  InvadeService::getAward({life(), show});
}

}  // namespace challenge
