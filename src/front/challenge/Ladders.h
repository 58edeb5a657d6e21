// The three ladders of checkpoints: single hero, the soldiers' war and the soul road. Their screens are no part of this
// client. A checkpoint or a chest is its row of the mode's table, and whoever asks for a fight plays the reply's
// `fight_result` himself:
//
//   SoulRoadService::attack(id, {life(), [](const Value& reply) { battle::playBattle(reply["fight_result"]); }});
#pragma once
#include <optional>
#include <vector>

#include "battle/playBattle.h"
#include "core/BaseModel.h"
#include "core/Http.h"

namespace challenge {

using Checkpoints = std::vector<Value>;  // by ascending id

// --- One chosen tank against one defender after another

class SingleHeroModel : public BaseModel {
 public:
  int64_t buy_times = 0, current = 1, tank_unique_id = 0, complete = 0, left_free_times = 0;
  int64_t page = 1;
  Value playList, myrank, ranklist;

  void update(const Value& record);  // `single_hero`; also turns to the page of the current checkpoint
  Checkpoints getPageList() const;
  void setPage(int64_t wanted);
  static int64_t getMaxPage();
};

namespace SingleHeroService {
void get(Answer answer);
void lineup(int64_t uid, Answer answer);
void attack(int64_t checkpointId, int64_t multiple, Answer answer);
void buy(Answer answer);
void getList(int64_t checkpointId, Answer answer);
void getRankList(Answer answer);
void video(int64_t checkpointId, int64_t attackerKid, Answer answer);
}  // namespace SingleHeroService

// --- Runs along a chain, with a chest at every tenth checkpoint

class SoldiersWarModel : public BaseModel {
 public:
  int64_t status = 0, max_id = 0, current_id = 1, free_times = 0, buy_times = 0, left_buy_times = 0, current_times = 0;
  int64_t vip_buy_times = 0;  // by his VIP level when the mode was opened
  Value award;

  void init(const Value& reply);
  void update(const Value& reply);

  const Value& atCheckpoint() const;
  Checkpoints getCheckPointsById() const;  // the page of the current one
  int64_t getCurrentIdx() const;           // its place there, from 1
  const Value& getTankIdByCurrentId() const { return atCheckpoint()["tank_id"]; }
  static Checkpoints getChest();
  static Value getChestById(int64_t place);                   // from 1
  static battle::Options fightOptions(int64_t checkpointId);  // with its defender's portrait
};

namespace SoldiersWarService {
void get(Answer answer);
void chanllenge(Answer answer);  // the current checkpoint; its award is credited, and missing from the answer
void start(Answer answer);
void reset(Answer answer);
void buy(Answer answer);
void getFightPower(Answer answer, int64_t checkpointId);
}  // namespace SoldiersWarService

// --- Checkpoints in scenes, for souls

class SoulRoadModel : public BaseModel {
 public:
  int64_t current_scene = 1, complete_scene = 0, current = 1, complete = 0;
  int64_t buy_times = 0, left_free_times = 0, left_buy_times = 0, is_draw_daily_award = 0;

  void update(const Value& record);  // `soul_road`

  static const Value& atCheckpoint(int64_t checkpointId);
  static const Value& atSecne(int64_t sceneId);
  Checkpoints getCheckPointByScene(int64_t sceneId) const;         // each tells whether it is `complete` or `current`
  int64_t getCurrentIdx(int64_t sceneId) const;                    // from 1
  int64_t getFreeNum(std::optional<int64_t> purchase = {}) const;  // its price; the next one's, unless told
  int64_t getAutoFightCost(int64_t fights) const;
};

namespace SoulRoadService {
void get(Answer answer);
void attack(int64_t checkpointId, Answer answer);
void raids(const Value& param, Answer answer);
void buy(Answer answer);
void drawAward(int64_t times, Answer answer);  // the answer gets the list of awards alone, and has to credit it
}  // namespace SoulRoadService

}  // namespace challenge
