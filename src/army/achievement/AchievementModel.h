// The tank manual as the player has filled it: the pictures that he owns, the stars of his achievements, and what both
// add to each of his tanks.
#pragma once
#include <map>
#include <set>
#include <vector>

#include "core/BaseModel.h"
#include "rules/Manual.h"
#include "tank/TankEntity.h"

namespace achievement {

// An achievement: a set of tanks. The server tells when the player has had all of them, which gives the first star.
struct AchievementEntity {
  int64_t id;
  std::string name;
  std::vector<int64_t> tanks;
  int64_t level = 0;  // the stars that the player has; 0 until he has reached the achievement

  // The star's row in the table achievement_plus; empty if there is no such star.
  const Value& star(int64_t number) const;
  std::vector<Value> getAttributelist() const;  // the rows of all its stars, from the first
  bool hasNextStar() const { return star(level + 1).exists(); }
  bool testCoinEnough() const;  // whether the player can pay for the next star
};

class AchievementModel : public BaseModel {
 public:
  static constexpr int kPicturesInRow = 3;
  AchievementModel();

  // Takes the player's pictures from `handbook` and the stars of his achievements from `achieve`. What these don't name
  // stays as it is. New pictures are announced unless `notAddPic`.
  void update(const Value& data, bool notAddPic);
  void setStar(int64_t id, int64_t star);

  // --- Pictures

  tank::TankPtr atPic(int64_t tankId) const;  // the picture of this kind of tank; nothing if the manual has none
  const std::map<int64_t, tank::TankPtr>& totalPicList() const { return pictures_; }
  const std::set<int64_t>& openPicList() const { return owned_; }
  // The pictures from green quality on, in the rows in which the manual shows them. Each quality begins a new row.
  std::vector<std::vector<tank::TankPtr>> picFinalList() const;

  // --- Achievements

  // All achievements, sorted by the column `order` of their table.
  const std::vector<AchievementEntity>& achievementList() const { return achievements_; }
  const AchievementEntity& achievement(int64_t id) const;  // throws if there is no such achievement
  Value stars() const;                                     // the stars of each reached achievement, by its id
  // The next two functions are for the screens of downloaded modules.
  std::set<int64_t> getAchievementTankList() const;  // all kinds of tank that an achievement names
  // The kinds in the achievements that the player has reached, and the better kinds into which advancement turns them.
  std::set<int64_t> getUnResolveList() const;

  const Manual::Totals& picAttribute() const { return totals_; }

 private:
  void addUp();

  std::map<int64_t, tank::TankPtr> pictures_;
  std::set<int64_t> owned_;
  std::vector<AchievementEntity> achievements_;
  Manual::Totals totals_{};
};

}  // namespace achievement
