// Classic battles: the server offers three, the player fights one, claims its prize, and is offered three others.
#pragma once
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "core/Http.h"
#include "engine/Geometry.h"

namespace challenge {

// A battle on offer: the server's card, and its row of the table classicbattle.
struct CardEntity {
  CardEntity(const Value& card, const Value& row);

  int64_t id, power, energy, star;
  Color color;  // shows how hard the battle is for the player
  std::string name, story, battle_img, typeDes;
  Value awards = Value::list(), awards_show = Value::list();  // all that it may pay, and the first three
};

class ClassicBattleModel : public BaseModel {
 public:
  // What the player has left today: free refreshes, attempts, claims of a threefold prize.
  int64_t is_free = 0, red_heart_num = 0, three_experience = 0;
  int64_t fight_power = 0;           // the player's own power, to which the cards' colours refer
  std::vector<CardEntity> cardList;  // without cards that the table doesn't have
  // True when the server may offer other battles now: after a request without an answer, and on a new day.
  bool isOutdated() const;
  void doubt() { toldOn_.clear(); }

  void init(const Value& reply);
  void update(const Value& reply);
  void battleResult(const Value& reply);

 private:
  void takeAttempts(int64_t left);
  void takeCards(const Value& list);

  std::string toldOn_;  // the server's date at the last answer
};

namespace ClassicBattleService {
void getlist(Answer answer);
void startfight(int64_t id, Answer answer);
void getrewards(int times, int64_t id, Answer answer);  // claims the prize 1 or 3 `times` over, and credits it
void manualrefresh(Answer answer);
}  // namespace ClassicBattleService

}  // namespace challenge
