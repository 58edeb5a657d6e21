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

// A set of tanks. The server tells when it is complete.
struct AchievementEntity {
  int64_t id;
  std::string name;
  std::vector<int64_t> tanks;
  int64_t level = 0;  // its stars; 0 until it is reached

  const Value& star(int64_t number) const;      // its row of achievement_plus; empty where there is none
  std::vector<Value> getAttributelist() const;  // the rows of all its stars, from the first
  bool hasNextStar() const { return star(level + 1).exists(); }
  bool testCoinEnough() const;  // for the next star
};

class AchievementModel : public BaseModel {
 public:
  static constexpr int kPicturesInRow = 3;
  AchievementModel();

  // Takes the pictures from `handbook` and the stars from `achieve`. Both only add to what the player has. New pictures
  // are announced unless `notAddPic`.
  void update(const Value& data, bool notAddPic);
  void setStar(int64_t id, int64_t star);

  // --- Pictures

  tank::TankPtr atPic(int64_t tankId) const;  // nothing for a kind outside the manual
  const std::map<int64_t, tank::TankPtr>& totalPicList() const { return pictures_; }
  const std::set<int64_t>& openPicList() const { return owned_; }
  // The pictures in the manual's rows. Each quality from green on begins a new row.
  std::vector<std::vector<tank::TankPtr>> picFinalList() const;

  // --- Achievements

  const std::vector<AchievementEntity>& achievementList() const { return achievements_; }  // in their order
  const AchievementEntity& achievement(int64_t id) const;                                  // one of that list
  Value stars() const;  // the stars of each reached achievement, by its id
  // These two are for the screens of modules.
  std::set<int64_t> getAchievementTankList() const;  // the kinds that any achievement names
  std::set<int64_t> getUnResolveList() const;        // kinds in reached achievements, and what star-ups make of them

  const Manual::Totals& picAttribute() const { return totals_; }

 private:
  void addUp();

  std::map<int64_t, tank::TankPtr> pictures_;
  std::set<int64_t> owned_;
  std::vector<AchievementEntity> achievements_;
  Manual::Totals totals_{};
};

}  // namespace achievement
