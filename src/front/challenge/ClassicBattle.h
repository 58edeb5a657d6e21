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
  Color color;  // how hard it is for him
  std::string name, story, battle_img, typeDes;
  Value awards = Value::list(), awards_show = Value::list();  // all that it may pay, and the first three
};

class ClassicBattleModel : public BaseModel {
 public:
  // What is left: free refreshes, attempts, triple claims.
  int64_t is_free = 0, red_heart_num = 0, three_experience = 0;
  int64_t fight_power = 0;           // his own, by which the cards are coloured
  std::vector<CardEntity> cardList;  // without those that the table doesn't know
  // An act has had no answer, after which the server may have dealt anew, or its day isn't over any more.
  bool isOutdated() const;
  void doubt() { toldOn_.clear(); }

  void init(const Value& reply);
  void update(const Value& reply);
  void battleResult(const Value& reply);

 private:
  void takeAttempts(int64_t left);
  void takeCards(const Value& list);

  std::string toldOn_;  // the server's day
};

namespace ClassicBattleService {
void getlist(Answer answer);
void startfight(int64_t id, Answer answer);
void getrewards(int times, int64_t id, Answer answer);  // credits the prize
void manualrefresh(Answer answer);
}  // namespace ClassicBattleService

}  // namespace challenge
