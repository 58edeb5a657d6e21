/*
 * Lets the player choose material, shows what it would do for the pupil, and sends the upgrade.
 * picked_ holds the choice as unique ids in the order of picking; toggle and pickForHim change it
 * and then call refresh, which redraws the slots, the grid and the prospect. A reply's list
 * replaces the model's records, so passengers are looked up again by id and no pointers to them
 * are kept here.
 */
#include "passenger/UpgradeDialog.h"

#include "core/Config.h"
#include "core/DRUPlaySound.h"
#include "core/TextUtil.h"
#include "engine/ProgressBar.h"
#include "passenger/PassengerService.h"
#include "ui/DialogStyle.h"

namespace passenger {
using namespace Passenger;

namespace {
constexpr TextId kAtTop = 119527_text, kPickSome = 119528_text, kNoMore = 119529_text, kNobodySuits = 119533_text,
                 kUpgraded = 119534_text, kExpGained = 119535_text;

const Value& levels() { return config("passenger_level"); }
}  // namespace

UpgradeDialog::UpgradeDialog(int64_t pupilUid, std::function<void()> onUpgraded)
    : BaseDialog("passenger/ui/UpgradeDialog"),
      pupilUid_(pupilUid),
      onUpgraded_(std::move(onUpgraded)),
      material_(addViewTo<PassengerGrid>(InjectView("material"), crew().upPassengerUse,
                                         [this](int64_t id) { return isPicked(id); })) {
  addView<DialogStyle1>(
      {.size = {940, 600}, .offset = {0, -15}, .titleUrl = "Resources/passenger/upgrade_title.png", .onClose = [this] {
         dismiss();
       }});
  for (size_t slot = 1; slot <= kMostMaterial; ++slot)
    slots_.push_back(&addViewTo<PassengerCell>(InjectView(fillIn("slot%d", slot))));
  // The handlers ask for shown() at the moment of the click, so one handler serves whatever
  // passenger the cell shows after later refreshes. The null of an empty cell is ignored in
  // toggle.
  for (const auto& cells : {slots_, material_.cells})
    for (PassengerCell* cell : cells) OnClick(cell->frame, [this, cell] { toggle(cell->shown()); });
  OnClick("autoBtn", [this] { pickForHim(); });
  OnClick("upgradeBtn", [this] { upgrade(); });
  refresh();
}

// --- What the player sees

void UpgradeDialog::refresh() {
  // This comes before the grid is drawn: each new list puts a free pupil back among the material,
  // and he must not be offered for himself.
  crew().refreshUpPassengerUse(pupilUid_);
  // Material that an upgrade has used up is no longer in the model, so dropping its ids empties
  // the slots.
  std::erase_if(picked_, [](int64_t id) { return !crew().find(id); });
  material_.refresh();
  for (size_t slot = 0; slot < slots_.size(); ++slot)
    slots_[slot]->render(slot < picked_.size() ? crew().find(picked_[slot]) : nullptr);
  if (const PassengerPtr pupil = crew().find(pupilUid_)) showProspect(*pupil);
}

int64_t UpgradeDialog::gain() const {
  int64_t gain = 0;
  for (const int64_t id : picked_)
    if (const PassengerPtr material = crew().find(id)) gain += worthOf(levels(), material->row(), material->training());
  return gain;
}

void UpgradeDialog::showProspect(const PassengerEntity& pupil) {
  const int64_t gain = this->gain();
  const Training now = pupil.training(), then = afterLearning(levels(), pupil.row(), now, gain);
  const int64_t needed = expToRise(levels(), pupil.row(), then.level);
  const bool isTop = isAtTop(levels(), then.level);

  card.render(pupil.row());
  bonus.render(pupil.getAttr1(), bonusAt(pupil.row(), then.level));
  InjectView<Label>("level").setText(fillIn("Lv.%d", now.level));
  InjectView<Label>("nextLevel").setText(then.level > now.level ? fillIn("+%d", then.level - now.level) : "");
  InjectView<Label>("gain").setText(gain ? text(kExpGained, gain) : "");
  InjectView<Label>("exp").setText(isTop ? "MAX" : fillIn("%d / %d", then.exp, needed));
  // At the top level needed isn't used as a divisor. Below it, 30 of 120 fills 25 percent; 100.f
  // keeps the division from being cut to whole numbers.
  InjectView<ProgressBar>("expBar").setPercent(isTop ? 100 : 100.f * then.exp / needed);
}

bool UpgradeDialog::isPicked(int64_t uniqueId) const { return std::ranges::count(picked_, uniqueId) > 0; }

// --- What the player does

void UpgradeDialog::toggle(const PassengerPtr& material) {
  if (!material) return;
  // A second click takes a pick back, even when all slots are full; a new pick beyond
  // kMostMaterial only brings the hint.
  if (!std::erase(picked_, material->unique_id())) {
    if (picked_.size() == kMostMaterial) return hint(text(kNoMore, kMostMaterial));
    picked_.push_back(material->unique_id);
  }
  refresh();
}

void UpgradeDialog::pickForHim() {
  const auto offer = crew().getAutoEnablePassenger();
  if (offer.empty()) return hint(text(kNobodySuits));
  picked_.clear();
  for (const PassengerPtr& material : offer) picked_.push_back(material->unique_id);
  refresh();
}

void UpgradeDialog::upgrade() {
  const PassengerPtr pupil = crew().find(pupilUid_);
  if (!pupil || isAtTop(levels(), pupil->level)) return hint(text(kAtTop));
  if (picked_.empty()) return hint(text(kPickSome));
  // The old level and the gain are captured before sending, because once the reply is in, the
  // model has the pupil's new level and no longer the used material.
  const auto upgraded = [this, before = pupil->training().level, gain = gain()](const Value&) {
    const PassengerPtr pupil = crew().find(pupilUid_);
    DRUPlaySound::playEffect(SoundType::EQUIP_STRENGTH);
    hint(pupil && pupil->training().level > before ? text(kUpgraded) : text(kExpGained, gain));
    refresh();
    onUpgraded_();
  };
  PassengerService::uplevel(pupilUid_, picked_, {life(), upgraded});
}

}  // namespace passenger
