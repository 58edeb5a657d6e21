// The seven slots of the training grounds, their prices, and what a tank has last gained there. The server decides all
// of it. The screens show this model, and check with it before they send a request.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/BaseModel.h"
#include "rules/Training.h"
#include "tank/TankEntity.h"
#include "ui/Attribute.h"

namespace training {

struct TrainAreaEntity {
  void update(const Value& record);  // fields that the record lacks stay as they are

  int train_index = 0;
  int64_t train_status = Training::kClosed;
  int quality = 1;  // the class of the slot, from 1
  int64_t tank_unique_id = 0, start_time = 0, end_time = 0, exp = 0;

  tank::TankPtr getTankEntity() const;  // the tank that trains in this slot; nothing while the slot is free
  bool isCompleted() const;
  int64_t getRemainTime() const;  // never below 0
  int64_t hasExp() const;         // the experience that the training has given so far

  std::string getQualityBgPath() const;
  std::string getTrainLevelPath() const;

  struct Upgrade {
    int64_t vip_level, upgrade_cost;
    std::string title, percentage;  // the name of the next class, and the experience that it gives
    Color color;
  };
  std::optional<Upgrade> getUpgradeInfo() const;  // nothing for the best class
  struct Conditions {
    int64_t vip_level, unlock_cost;
  };
  Conditions getUnlockConditions() const;
};

class TrainingModel : public BaseModel {
 public:
  // --- What replies tell

  void getTrainList(const Value& reply);  // replaces the whole list of slots
  void updateOneAreaInfo(const Value& reply, int slot);
  void updateRapidCost() { rapidCost = Training::rushCostAfter(rapidCost); }
  void takeGains(const Value& reply);
  void massRapidIfo(const Value& reply);  // fills separateTank

  // --- Slots

  std::vector<TrainAreaEntity> trainList;  // all seven; none until the grounds were first opened
  const TrainAreaEntity* getTrainAreaByIdx(int slot) const;
  // The slot in which the tank trains; nothing if it doesn't train.
  const TrainAreaEntity* areaOf(const tank::TankEntity& tank) const;
  const TrainAreaEntity* firstFreeArea() const;  // the free slot of the best class; nothing if none is free
  bool hasRedDot() const;

  enum class Action { None, Unlock, Upgrade };
  // What the slot's button does; slots are unlocked in their order.
  Action getBtnStatus(const TrainAreaEntity& area) const;

  // --- Prices and gains

  int64_t getTrainFee(int type) const;
  int64_t rapidCost = 1;                 // the diamonds for the next rush, which gives a tank experience at once
  std::string getNextRapidCost() const;  // the same, with the word for diamonds
  // The tank's gains when its training was last collected or rushed, or when it was last fed a batch of cards.
  std::vector<Attribute::Params> getAddAttribute() const;

  // The tanks of level 1 and of a quality above rare that the reply to the last batch of cards has named. No screen
  // shows them yet.
  struct SeparateTank {
    std::string name;
    int64_t quality;
  };
  std::vector<SeparateTank> separateTank;

 private:
  Value fee_, receive_;
};

// --- How far a tank can rise

Training::Progress progressOf(const tank::TankEntity& tank);
int64_t levelCapOf(const tank::TankEntity& tank);
bool isCappedByRefit(const tank::TankEntity& tank);  // rather than by its commander's level
int64_t earnedFor(const tank::TankEntity& tank);     // by its running training, so far; 0 if it doesn't train
// The experience that the tank can still use, besides what its running training has already earned.
int64_t roomOf(const tank::TankEntity& tank);
inline bool isCurTankExpFull(const tank::TankEntity& tank) { return roomOf(tank) <= 0; }

// The packs of experience cards that the player has ticked for a batch, out of the options 1 to 4.
class CardChoice {
 public:
  bool isTicked(int option) const { return ticks_[option - 1]; }
  bool toggle(int option, int64_t owned);  // false if the player has too few cards for this pack
  // Ticks the largest packs for which the player has enough cards and the tank has room for every card.
  void optimalMassRapidScheme(int64_t owned, int64_t room);

  // Whether the tank has room for more than this option's pack, and the player has more cards than the pack needs.
  static bool canSelectCard(int64_t room, int64_t cards, int option);

  int64_t cards() const;
  std::string getSelectCardList() const;  // the ticked options for the request: "1|3"

 private:
  std::array<bool, Training::kCardPacks.size()> ticks_{};
};

}  // namespace training
