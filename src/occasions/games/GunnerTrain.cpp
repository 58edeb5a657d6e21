/*
 * Lets a sight drift over the range along random curves until the player fires, then tests where
 * it stopped against the targets still in the event's record. A hit moves the sight onto the
 * target and sends a claim, whose reply leads to refresh; a miss sends nothing. Icons and hit
 * boxes are made once per target and kept, while the record decides at each refresh and shot which
 * of them still stand. The sight's position is compared directly with those of the slots, so both
 * must use the same coordinates.
 */
#include "games/GunnerTrain.h"

#include <algorithm>
#include <cmath>

#include "award/AwardView.h"
#include "core/Chance.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "events/OperatingActivities.h"
#include "reddot/RedDotModel.h"
#include "rules/modules/Occasions.h"
#include "ui/DialogStyle.h"

namespace games {
using namespace events;

namespace {
constexpr TextId kMissed = 70052_text, kShotsLeft = 131501_text;
constexpr char kExplosion[] = "fx/ui/ui_fx_tongyongbaozha";
constexpr int kSlots = 8;
constexpr size_t kMostTargets = 64;
constexpr float kLegSeconds = 1.25f, kHomingSeconds = 0.2f;

Value training() { return model<OperatingActivitiesModel>().record(ModuleType::GUNNER_TRAIN); }
// A target stands while the record has an entry for its id, whatever status that entry holds.
bool isStanding(int64_t id) { return training()["extends_data"][std::to_string(id)].exists(); }
bool canGunnerFire() { return training()["free_times"].whole() > 0; }

float randomFactor() { return 2 * chanceShare() - 1; }  // from -1 to 1
}  // namespace

// A box of 100 by 80 is hit up to 50 sideways and 40 up or down from its centre, edges included.
// If the nearest target is missed, a larger one farther away isn't tried, even if its box holds
// the sight. With no targets there is no hit.
std::optional<Target> targetAt(Point sight, const std::vector<Target>& standing) {
  const auto nearest = std::ranges::min_element(standing, {}, [sight](const Target& target) {
    const Point off = sight - target.centre;
    return off.x * off.x + off.y * off.y;
  });
  if (nearest == standing.end()) return {};
  const Point off = sight - nearest->centre;
  if (std::abs(off.x) > nearest->box.width / 2 || std::abs(off.y) > nearest->box.height / 2) return {};
  return *nearest;
}

// Ids 1 to 8 keep their number and 9 starts again at 1, so ids 3 and 11 share a slot. The added 2
// * kSlots keeps the sum positive for negative ids: -1 gives slot 7.
int slotOf(int64_t targetId) { return int((targetId % kSlots + 2 * kSlots - 1) % kSlots + 1); }

void setGunnerTrainStatusById(const Value& id, const Value& status) {
  Value targets = training()["extends_data"];
  targets[id.text()] = status;
  model<OperatingActivitiesModel>().merge(ModuleType::GUNNER_TRAIN, Value::record({{"extends_data", targets}}));
}

void updateGunnerTrainUptime(int64_t shotsLeft) {
  model<OperatingActivitiesModel>().merge(ModuleType::GUNNER_TRAIN, Value::record({{"free_times", shotsLeft}}));
}

GunnerTrainDialog::GunnerTrainDialog() : BaseDialog("view/operatingActivities/gunnerTrain/GunnerTrainDialog") {
  auto& style = addView<DialogStyle1>(
      {.size = {880, 540}, .titleUrl = "Resources/activity/title_gunner_train.png", .onClose = [this] { dismiss(); }});
  areaBg.moveTo(style.bg);  // into the frame, whose title and close button are drawn over the range
  areaBg.setPosition({style.bg.size().width / 2, style.bg.size().height / 2});
  Effect::keep(kExplosion, life());
  OnClick(aimingBtn, [this] { move(); });
  OnClick(fireBtn, [this] { fire(); }, {.audioType = SoundType::T_FIRE_2, .isScale = false});
  showFireBtnOrNot(false);
  refresh();
}

void GunnerTrainDialog::refresh() {
  // Only ids without an icon are added, so repeated refreshes don't stack icons. An id whose prize
  // is lacking gets none and is tried again next time.
  for (const auto& [name, status] : training()["extends_data"].fields())
    if (const int64_t id = Value(name).whole(); !icons_.contains(id) && icons_.size() < kMostTargets) addItem(id);
  // All slots are hidden first and then shown for targets that stand. As targets can share a slot,
  // hiding it for each fallen one could hide one still standing.
  for (int slot = 1; slot <= kSlots; ++slot) item(slot).setVisible(false);
  for (const auto& [id, icon] : icons_) {
    icon->setVisible(isStanding(id));
    if (icon->visible()) item(slotOf(id)).setVisible(true);
  }
  InjectView<Label>("shots").setText(text(kShotsLeft, std::max<int64_t>(training()["free_times"].whole(), 0)));
  InjectView("btnContainer").setVisible(canGunnerFire());
  InjectView("isEnd").setVisible(!canGunnerFire());
  model<reddot::RedDotModel>().correct(ModuleType::GUNNER_TRAIN, int(canGunnerFire()));
}

void GunnerTrainDialog::addItem(int64_t id) {
  const Value prize = training()["showlist"][std::to_string(id)]["award"][0];
  if (!prize.exists()) return;
  Node& slot = item(slotOf(id));
  Node& icon = slot.add(award::createAwardView(prize));
  const auto& view = viewOf<award::AwardView>(icon);
  icons_[id] = icon;
  // Slot and icon sizes are multiplied by the slot's scale, so that the box matches what is seen
  // on the range.
  targets_.push_back({id, slot.position(), {view.getWidth() * slot.scaleX(), view.getHeight() * slot.scaleY()}});
}

void GunnerTrainDialog::showFireBtnOrNot(bool isAiming) {
  fireBtn.setVisible(isAiming);
  aimingBtn.setVisible(!isAiming);
}

void GunnerTrainDialog::move() {
  if (cannon.isMoving()) return;  // the sight is homing in on a hit
  showFireBtnOrNot(true);
  wanderFrom({});
}

// Each leg ends by starting the next, until fire stops the motion. The end of one leg is the first
// control point of the next. Points are counted from the middle and keep a margin: a range 400
// wide gives x from -180 to 180.
void GunnerTrainDialog::wanderFrom(Point control) {
  const auto anywhere = [this] {
    return Point{(areaBg.size().width / 2 - 20) * randomFactor(), (areaBg.size().height / 2 - 40) * randomFactor()};
  };
  const Point bend = anywhere(), end = anywhere();
  cannon.run(Sequence(CurveTo(kLegSeconds, control, bend, end), Call([this, end] { wanderFrom(end); })));
}

void GunnerTrainDialog::fire() {
  // The sight must stand still before its position is read below, and stopping it also ends the
  // chain of legs.
  cannon.stopMotions();
  showFireBtnOrNot(false);
  if (!explosion_) explosion_ = cannon.add(make<Effect>(kExplosion), -1);
  explosion_->play();
  std::vector<Target> standing = targets_;
  // targets_ also holds those already won, which must not catch a shot meant for another target.
  std::erase_if(standing, [](const Target& target) { return !isStanding(target.id); });
  const auto hit = targetAt(cannon.position(), standing);
  if (!hit) return hint(text(kMissed));
  icons_[hit->id]->run(Sequence(TurnTo(0.05f, 9), TurnTo(0.08f, -7), TurnTo(0.07f, 0)));
  // The claim goes out once the sight has arrived. Until then the cannon counts as moving, so move
  // ignores taps on the aiming button.
  cannon.run(Sequence(MoveTo(kHomingSeconds, hit->centre), Call([this, id = hit->id] { claim(id); })));
}

void GunnerTrainDialog::claim(int64_t id) {
  OperatingActivitiesService::getCommonGiftAward(ModuleType::GUNNER_TRAIN, {.id = id},
                                                 {life(), [this](const Value&) { refresh(); }});
}

}  // namespace games
