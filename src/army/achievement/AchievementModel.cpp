/*
 * Keeps the player's tank manual in memory. The constructor builds the pictures and achievements
 * from the config tables; after that, update() and setStar() record what the server says the
 * player has. Both finish with addUp(), which works out the totals afresh from the owned kinds and
 * the stars, so any new code that changes either must call it too.
 */
#include "achievement/AchievementModel.h"

#include <algorithm>

#include "award/Price.h"
#include "core/Config.h"
#include "core/EventUtil.h"
#include "core/TextUtil.h"
#include "tank/GarageModel.h"

namespace achievement {
using namespace tank;

const Value& AchievementEntity::star(int64_t number) const { return Manual(config).starOf(id, number); }

// Counts up from star 1 until a row is missing, so a gap in the table would cut off the stars
// behind it.
std::vector<Value> AchievementEntity::getAttributelist() const {
  std::vector<Value> stars;
  for (int64_t number = 1; star(number).exists(); ++number) stars.push_back(star(number));
  return stars;
}

// The price of the next star stands in the row of the current one: with 2 stars, row 2 is read. A
// balance equal to the price is enough.
bool AchievementEntity::testCoinEnough() const {
  return award::balanceOf(int(star(level)["up_type"].whole())) >= star(level)["up_val"].whole();
}

AchievementModel::AchievementModel() {
  const Manual manual(config);
  for (const auto& [id, row] : manual.tanks.fields())
    if (row["is_tujian"].flag()) pictures_[row["tank_id"].whole()] = std::make_shared<TankEntity>(row["tank_id"]);
  for (const auto& [id, row] : manual.achievements.fields())
    achievements_.push_back({row["id"].whole(), tableText(row, "name"), Manual::tanksOf(row)});
  std::ranges::sort(achievements_, {}, [&](const auto& one) { return manual.achievements[one.id]["order"].whole(); });
}

void AchievementModel::update(const Value& data, bool notAddPic) {
  for (const Value& kind : data["handbook"].items())
    if (const TankPtr picture = atPic(kind.whole())) {
      picture->isOwn = true;
      owned_.insert(kind.whole());
    }
  for (const auto& [id, star] : data["achieve"].fields()) setStar(Value(id).whole(), star.whole());
  // setStar() adds up too, but a reply that brings only pictures depends on this call.
  addUp();
  if (notAddPic || !data["handbook"].size()) return;
  // Stored before the event goes out, so that its listeners find the new list.
  model<GarageModel>().picAddList = data["handbook"];
  EventUtil::dispatch(EventUtil::SHOW_PICADD_TIPS);
}

void AchievementModel::setStar(int64_t id, int64_t star) {
  const auto found = std::ranges::find(achievements_, id, &AchievementEntity::id);
  if (found == achievements_.end()) return;
  // With three rows in the table, a star of 5 is stored as 3 and -1 as 0. A level above 0
  // therefore has a row.
  found->level = std::clamp<int64_t>(star, 0, found->getAttributelist().size());
  addUp();
}

void AchievementModel::addUp() {
  Value handbook = Value::list();
  for (const int64_t kind : owned_) handbook.add(kind);
  totals_ = Manual(config).totalsOf(handbook, stars());
}

// --- Pictures

TankPtr AchievementModel::atPic(int64_t tankId) const {
  const auto found = pictures_.find(tankId);
  return found == pictures_.end() ? nullptr : found->second;
}

std::vector<std::vector<TankPtr>> AchievementModel::picFinalList() const {
  constexpr int kGreen = 2;
  std::vector<TankPtr> shown;
  for (const auto& [kind, picture] : pictures_)
    if (picture->quality() >= kGreen) shown.push_back(picture);
  std::ranges::stable_sort(shown, {}, [](const TankPtr& picture) {
    return std::pair(picture->quality(), picture->tankConfig()["sortID"].whole());
  });
  std::vector<std::vector<TankPtr>> rows;
  for (const TankPtr& picture : shown) {
    // Four pictures of quality 2 and one of quality 3 give rows of 3, 1 and 1. A new row gets its
    // first picture at once, so back()[0] exists.
    if (rows.empty() || rows.back().size() == kPicturesInRow || rows.back()[0]->quality() != picture->quality())
      rows.emplace_back();
    rows.back().push_back(picture);
  }
  return rows;
}

// --- Achievements

const AchievementEntity& AchievementModel::achievement(int64_t id) const {
  // For an unknown id the index equals the size of the list, and at() throws.
  return achievements_.at(std::ranges::find(achievements_, id, &AchievementEntity::id) - achievements_.begin());
}

Value AchievementModel::stars() const {
  Value stars = Value::record();
  for (const AchievementEntity& one : achievements_)
    if (one.level) stars[std::to_string(one.id)] = one.level;
  return stars;
}

std::set<int64_t> AchievementModel::getAchievementTankList() const {
  std::set<int64_t> kinds;
  for (const AchievementEntity& one : achievements_) kinds.insert(one.tanks.begin(), one.tanks.end());
  return kinds;
}

std::set<int64_t> AchievementModel::getUnResolveList() const {
  std::set<int64_t> kinds;
  for (const AchievementEntity& one : achievements_) {
    if (!one.level) continue;
    for (const int64_t kind : one.tanks) {
      kinds.insert(kind);
      // The kind itself stays in the set; the one it advances to is added beside it.
      const Value special = Advancement(config).atSpecailByLevel(kind, Advancement::kStarUpLevel);
      if (Special(special["type"].whole()) == Special::StarUp) kinds.insert(special["param"].whole());
    }
  }
  return kinds;
}

}  // namespace achievement
