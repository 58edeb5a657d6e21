/*
 * Keeps the slots as the server last told them and works out from them what the screens ask: which
 * button a slot offers, what a training costs, and how much more experience a tank can take.
 * getTrainList() replaces all slots, later replies update single ones through updateOneAreaInfo(),
 * and takeGains() stores the latest gains for getAddAttribute(). Experience earned so far is
 * computed from the server's clock on each call, so it grows without new replies. Slots are
 * numbered from 1 but stored from index 0. CardChoice stands apart from the model and holds only
 * the ticks of one batch.
 */
#include "training/TrainingModel.h"

#include "base/Text.h"
#include "core/Config.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "tank/GarageModel.h"
#include "vip/VipModel.h"

namespace training {
using namespace tank;
using namespace Training;

namespace {
constexpr TextId kDiamonds = 31001_text;

struct ClassLook {
  TextId title;
  Color color;
};
// Indexed by the present class minus 1: a slot of class 1 finds the look of class 2 in the first
// entry.
constexpr ClassLook kNextClasses[] = {{37042_text, {46, 190, 83}},
                                      {37043_text, {36, 174, 242}},
                                      {37044_text, {174, 53, 248}},
                                      {37045_text, {192, 89, 42}}};

// An amount from a reply, limited so that sums and products with it can't overflow.
int64_t amountOf(const Value& told, int64_t otherwise = 0) {
  return std::clamp<int64_t>(told.whole(otherwise), 0, 1'000'000'000'000);
}

// The row for the refit that the tank has not had yet: a tank at stage 0 reads row 1.
const Value& nextReformOf(const TankEntity& tank) { return config("tank_reform")[amountOf(tank.reform_stage()) + 1]; }
}  // namespace

// --- One slot

void TrainAreaEntity::update(const Value& record) {
  // Each present value is passed as the fallback, which is how a field that the record lacks stays
  // as it is.
  tank_unique_id = record["unique_id"].whole(tank_unique_id);
  train_status = record["status"].whole(train_status);
  // The class serves as an index into the tables of prices and looks, so it must never leave its
  // range, whatever the reply holds.
  quality = int(std::clamp<int64_t>(record["class"].whole(quality), 1, kBestClass));
  start_time = amountOf(record["start_time"], start_time);
  end_time = amountOf(record["end_time"], end_time);
  exp = amountOf(record["exp"], exp);
}

TankPtr TrainAreaEntity::getTankEntity() const { return model<GarageModel>().getEntityByUniqueID(tank_unique_id); }
// A free slot has an end time of 0, which is long past; only the test of the tank's id keeps it
// from counting as completed.
bool TrainAreaEntity::isCompleted() const { return tank_unique_id > 0 && end_time < serverTime(); }
int64_t TrainAreaEntity::getRemainTime() const { return secondsUntil(end_time); }
int64_t TrainAreaEntity::hasExp() const { return earnedOf(exp, start_time, end_time, serverTime()); }

std::string TrainAreaEntity::getQualityBgPath() const { return fillIn("tank/bg/bg%d.png", quality); }
std::string TrainAreaEntity::getTrainLevelPath() const {
  return fillIn("Resources/training/train_level_%d.png", quality);
}

std::optional<TrainAreaEntity::Upgrade> TrainAreaEntity::getUpgradeInfo() const {
  if (quality == kBestClass) return {};
  const ClassLook& next = kNextClasses[quality - 1];
  // The cost belongs to the step away from the present class, the percentage to the class it leads
  // to. A slot of class 2 therefore reads kUpgradeCosts[1] and kPercents[2].
  return Upgrade{model<vip::VipModel>().getUpgradeTrainAreaVipLevelByIndex(train_index), kUpgradeCosts[quality - 1],
                 text(next.title), std::to_string(kPercents[quality]) + "%", next.color};
}

TrainAreaEntity::Conditions TrainAreaEntity::getUnlockConditions() const {
  return {model<vip::VipModel>().getTrainAreaOpenVipLevelByIndex(train_index), kUnlockCosts[train_index - 1]};
}

// --- All slots

void TrainingModel::getTrainList(const Value& reply) {
  fee_ = reply["fee"];
  rapidCost = rushCostAfter(reply["times"].whole());
  // Pointers handed out by getTrainAreaByIdx(), areaOf() and firstFreeArea() point into this list
  // and are invalid from here on.
  trainList.clear();
  for (int slot = 1; slot <= kSlots; ++slot) {
    // The slot has to be in the list before it is updated, since updateOneAreaInfo() finds it by
    // its number.
    trainList.push_back({.train_index = slot});
    updateOneAreaInfo(reply, slot);
  }
}

void TrainingModel::updateOneAreaInfo(const Value& reply, int slot) {
  // Until the list has been loaded there is no slot to update, and the record is dropped;
  // getTrainList() later brings the complete state.
  if (getTrainAreaByIdx(slot)) trainList[slot - 1].update(reply["train"][positionOf(slot)]);
}

void TrainingModel::takeGains(const Value& reply) {
  // Starts from a fresh record, so gains of an earlier training can't linger when the reply has
  // none. The two fields below stand beside "exp" in the reply and are copied in, so that
  // getAddAttribute() finds all gains in one place.
  receive_ = reply["exp"].isRecord() ? reply["exp"] : Value::record();
  for (const char* field : {"add_fight_power", "crit_exp"}) receive_[field] = reply[field].whole();
}

void TrainingModel::massRapidIfo(const Value& reply) {
  constexpr int64_t kRare = 3;
  separateTank.clear();
  for (const auto& [uniqueId, tank] : reply["tank"].fields()) {
    const Value& kind = config("tank")[tank["tank_id"].whole()];
    const int64_t quality = kind["quality"].whole();
    // The comparison is strict: a tank of quality 4 is kept, one of quality 3 is not.
    if (quality > kRare && tank["level"].whole() == 1) separateTank.push_back({tableText(kind, "name"), quality});
  }
}

std::string TrainingModel::getNextRapidCost() const { return std::to_string(rapidCost) + text(kDiamonds); }

const TrainAreaEntity* TrainingModel::getTrainAreaByIdx(int slot) const {
  // Numbers outside the list, such as 0, give nothing, and so does every number while the list is
  // empty.
  return slot >= 1 && slot <= std::ssize(trainList) ? &trainList[slot - 1] : nullptr;
}

const TrainAreaEntity* TrainingModel::areaOf(const TankEntity& tank) const {
  return tank.is_train() ? getTrainAreaByIdx(slotAt(tank.train_pos())) : nullptr;
}

const TrainAreaEntity* TrainingModel::firstFreeArea() const {
  // Only a strictly better class replaces the candidate, so the lowest number wins a tie: of free
  // slots with the classes 2, 3 and 3, the second is chosen.
  const TrainAreaEntity* best = nullptr;
  for (const TrainAreaEntity& area : trainList)
    if (area.train_status == kFree && (!best || area.quality > best->quality)) best = &area;
  return best;
}

bool TrainingModel::hasRedDot() const { return std::ranges::any_of(trainList, &TrainAreaEntity::isCompleted); }

TrainingModel::Action TrainingModel::getBtnStatus(const TrainAreaEntity& area) const {
  if (area.train_status != kClosed) return area.quality < kBestClass ? Action::Upgrade : Action::None;
  // The area must come from trainList. As it is closed itself, the search is then sure to find a
  // slot, and the result can be dereferenced. If slots 3 and 4 are closed, 3 offers the unlocking
  // and 4 offers nothing.
  const auto firstLocked = std::ranges::find(trainList, kClosed, &TrainAreaEntity::train_status);
  return firstLocked->train_index == area.train_index ? Action::Unlock : Action::None;
}

int64_t TrainingModel::getTrainFee(int type) const {
  return feeOf(type, amountOf(fee_[std::to_string(type)]["num"]), player::commander().level);
}

std::vector<Attribute::Params> TrainingModel::getAddAttribute() const {
  // The order of this table is the order in which the gains are shown. Gains that are absent, zero
  // or negative are left out.
  static constexpr struct {
    const char *field, *picture;
    int digits = 0;
  } kGains[] = {{"add_exp", "Resources/toast/tank_xp.png"},
                {"crit_exp", "Resources/toast/critical_xp.png"},
                {"upgrade_level", "Resources/toast/tank_level.png"},
                {"attack", "Resources/toast/attack.png"},
                {"defense", "Resources/toast/defense.png"},
                {"blood", "Resources/toast/hp.png"},
                {"add_fight_power", "Resources/toast/battle_rating.png", 15}};
  std::vector<Attribute::Params> gains;
  for (const auto& [field, picture, digits] : kGains)
    if (const int64_t gain = receive_[field].whole(); gain > 0)
      gains.push_back({.attributeImg = picture, .numType = digits, .value = gain, .hasMark = true});
  return gains;
}

// --- Tanks and cards

Progress progressOf(const TankEntity& tank) { return {tank.level(), amountOf(tank.exp())}; }

int64_t levelCapOf(const TankEntity& tank) {
  return levelCap(model<player::UserInfoModel>().getMaxTankLevelByUserLevel(), nextReformOf(tank));
}

bool isCappedByRefit(const TankEntity& tank) { return Training::isCappedByRefit(levelCapOf(tank), nextReformOf(tank)); }

int64_t earnedFor(const TankEntity& tank) {
  const TrainAreaEntity* slot = model<TrainingModel>().areaOf(tank);
  return slot ? slot->hasExp() : 0;
}

// Falls below 0 when the running training has earned more than still fits: with 500 left below the
// cap and 600 earned it is -100. Callers therefore treat all values up to 0 as full.
int64_t roomOf(const TankEntity& tank) { return progressOf(tank).roomBelow(levelCapOf(tank)) - earnedFor(tank); }

bool CardChoice::toggle(int option, int64_t owned) {
  // The limit applies to all ticked packs together, not to this pack alone, and is tested only
  // when a pack is to be ticked.
  if (!isTicked(option) && cards() + kCardPacks[option - 1] > owned) return false;
  ticks_[option - 1] = !isTicked(option);
  return true;
}

void CardChoice::optimalMassRapidScheme(int64_t owned, int64_t room) {
  // Rounds up, so the last card may be used only in part: if a card gave 100, room for 250 would
  // make 3 cards useful.
  const int64_t useful = (room + kCardExp - 1) / kCardExp;
  // The ticks must be cleared first, as toggle() would untick a pack that is already ticked and
  // would count its cards against the limit.
  ticks_ = {};
  // Going from the last option to the first takes large packs before small ones only as long as
  // kCardPacks rises. A pack that doesn't fit is refused by toggle(), and the loop goes on to the
  // next smaller one.
  for (int option = int(ticks_.size()); option >= 1; --option) toggle(option, std::min(owned, useful));
}

bool CardChoice::canSelectCard(int64_t room, int64_t cards, int option) {
  const int64_t pack = kCardPacks[option - 1];
  return room > pack * kCardExp && cards > pack;
}

int64_t CardChoice::cards() const {
  int64_t sum = 0;
  for (size_t i = 0; i < ticks_.size(); ++i) sum += ticks_[i] ? kCardPacks[i] : 0;
  return sum;
}

std::string CardChoice::getSelectCardList() const {
  std::string list;
  for (int option = 1; option <= int(ticks_.size()); ++option)
    if (isTicked(option)) list += (list.empty() ? "" : "|") + std::to_string(option);
  return list;
}

}  // namespace training
