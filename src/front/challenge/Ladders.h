// Three modes in which checkpoints are fought one after the other: single hero, the soldiers' war and the soul road.
// This client has no screens for them. A checkpoint or a chest is its row of the mode's table. The caller plays the
// fight that a reply brings:
//
//   SoulRoadService::attack(id, {life(), [this](const Value& reply) {
//     if (!battle::playBattle(reply["fight_result"])) refresh();
//   }});
#pragma once
#include <optional>
#include <vector>

#include "battle/playBattle.h"
#include "core/BaseModel.h"
#include "core/Http.h"

namespace challenge {

using Checkpoints = std::vector<Value>;  // by ascending id

// --- Single hero: one chosen tank against one defender after another

class SingleHeroModel : public BaseModel {
 public:
  int64_t buy_times = 0, current = 1, tank_unique_id = 0, complete = 0, left_free_times = 0;
  int64_t page = 1;
  Value playList, myrank, ranklist;

  void update(const Value& record);  // takes the reply's `single_hero`, and turns to the page of the current checkpoint
  Checkpoints getPageList() const;
  void setPage(int64_t wanted);
  static int64_t getMaxPage();
};

namespace SingleHeroService {
void get(Answer answer);
void lineup(int64_t uid, Answer answer);
// `multiple` attempts are spent on one fight, which pays as many times over.
void attack(int64_t checkpointId, int64_t multiple, Answer answer);
void buy(Answer answer);
void getList(int64_t checkpointId, Answer answer);
void getRankList(Answer answer);
void video(int64_t checkpointId, int64_t attackerKid, Answer answer);
}  // namespace SingleHeroService

// --- The soldiers' war: runs along a chain of checkpoints, with a chest at every tenth

class SoldiersWarModel : public BaseModel {
 public:
  int64_t status = 0, max_id = 0, current_id = 1, free_times = 0, buy_times = 0, left_buy_times = 0, current_times = 0;
  int64_t vip_buy_times = 0;  // how many runs the player's VIP level let him buy when the mode was opened
  Value award;

  void init(const Value& reply);
  void update(const Value& reply);

  const Value& atCheckpoint() const;
  Checkpoints getCheckPointsById() const;  // the page with the current checkpoint
  int64_t getCurrentIdx() const;           // the current checkpoint's place on its page, from 1
  const Value& getTankIdByCurrentId() const { return atCheckpoint()["tank_id"]; }
  static Checkpoints getChest();
  static Value getChestById(int64_t place);                   // `place` counts from 1
  static battle::Options fightOptions(int64_t checkpointId);  // has the portrait of the checkpoint's defender
};

namespace SoldiersWarService {
void get(Answer answer);
void chanllenge(Answer answer);  // attacks the current checkpoint; its award is credited, and taken out of the reply
void start(Answer answer);
void reset(Answer answer);
void buy(Answer answer);
void getFightPower(Answer answer, int64_t checkpointId);
}  // namespace SoldiersWarService

// --- The soul road: checkpoints in scenes, which bring souls

class SoulRoadModel : public BaseModel {
 public:
  int64_t current_scene = 1, complete_scene = 0, current = 1, complete = 0;
  int64_t buy_times = 0, left_free_times = 0, left_buy_times = 0, is_draw_daily_award = 0;

  void update(const Value& record);  // takes the reply's `soul_road`

  static const Value& atCheckpoint(int64_t checkpointId);
  static const Value& atSecne(int64_t sceneId);
  Checkpoints getCheckPointByScene(int64_t sceneId) const;  // each row tells whether it is `complete` or `current`
  int64_t getCurrentIdx(int64_t sceneId) const;             // the current checkpoint's place in the scene, from 1
  // The price in diamonds of a further attempt. `purchase` is its number among those bought today, by default the next.
  int64_t getFreeNum(std::optional<int64_t> purchase = {}) const;
  int64_t getAutoFightCost(int64_t fights) const;
};

namespace SoulRoadService {
void get(Answer answer);
void attack(int64_t checkpointId, Answer answer);
void raids(const Value& param, Answer answer);
void buy(Answer answer);
// Claims the daily award, 1 or 2 `times` over. `answer` gets only the list of awards, and has to credit them.
void drawAward(int64_t times, Answer answer);
}  // namespace SoulRoadService

}  // namespace challenge
