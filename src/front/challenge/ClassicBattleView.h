// Where the player picks one of three classic battles, or asks for three others. He claims a victory's prize in the
// battle's result, and sees it here when he is back.
#pragma once
#include <optional>

#include "award/AwardList.h"
#include "award/Price.h"
#include "challenge/ClassicBattle.h"
#include "engine/Label.h"
#include "player/FightPower.h"
#include "ui/BaseDialog.h"

namespace challenge {

class ClassicBattleCard : public BaseView {
 public:
  explicit ClassicBattleCard(std::function<void(const CardEntity&)> fight);
  void render(const CardEntity& entity);

 private:
  std::optional<CardEntity> entity_;
  award::AwardList& prizes;
  Label& power = InjectView<Label>("power");
};

class ClassicBattleView : public BaseView {
 public:
  ClassicBattleView();
  void onEnter() override;

 private:
  void refresh() override;
  void renderBaseInfo();
  void renderCardList();
  void askToFight(const CardEntity& card);
  void fight(int64_t id);

  player::FightPower& fightPower;
  award::PricedButton refreshBtn{InjectView("refreshBtn")};
  std::vector<ClassicBattleCard*> cards_;
  bool hasFought_ = false;
};

}  // namespace challenge
