// The battle screen. It plays a record once, from the intro to the last action. The player may speed it up and, in most
// fights, skip it. Watching the fight again needs a new BattleView.
#pragma once
#include <deque>

#include "battle/BattleField.h"
#include "battle/BattleRoundManager.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "ui/BaseView.h"

namespace battle {

class BattleView : public BaseView, private BattleShow {
 public:
  BattleView(std::shared_ptr<const CombatRecord> record, bool isReplay, std::function<void()> onEnded);

  void onEnter() override;
  void onExit() override;
  void hideControls();

 private:
  void awaitBeat();
  void playIntro();
  void begin();
  void changeSpeed();
  void setSpeed(int step);
  bool canSpeedUp() const;
  void pause();
  void resume();
  void skip();

  void deploy(Side side, const std::vector<Tank>& tanks) override;
  void clearEnemies() override;
  void reinforce(const Tank& tank) override;
  void retreat(const Tank& tank) override;
  void expect(const RoundAction& action) override;
  void playCompatSkill(int64_t skillId, Side side, std::function<void()> done) override;
  void shoot(const Tank& tank, int64_t skillId, int shots) override;
  void fly(const Tank& from, Spot to, float seconds) override;
  void hurt(const Tank& tank, int64_t skillId) override;
  void hurtGround(Spot spot, int64_t skillId) override;
  void update(const Tank& tank, const TankUpdate& update) override;
  void showCrater(Spot spot) override;
  void landed(Side side, bool onArmor, bool shakes) override;
  void feedback(const Tank& tank, const OwnItem& effect) override;
  void actionEnded(int round, int rounds) override;
  using BaseView::refresh;  // otherwise the next line would hide it
  void refresh(const Tank& tank) override;
  void showHPTip(const Tank& tank, int64_t change) override;
  void recover(const Tank& tank, int64_t blood, int64_t morale) override;

  BattleField& field(Side side) const { return side == Left ? leftField : rightField; }
  TankActor& actor(const Tank& tank) const { return field(tank.spot.side).actor(tank); }

  const std::shared_ptr<const CombatRecord> record_;
  const bool isReplay_;
  Node& skipBtn = InjectView("skipBtn");
  Sprite& speedBtn = InjectView<Sprite>("speedBtn");
  Label& roundLabel = InjectView<Label>("roundLabel");
  Node& grounds = node().add(make<Node>(), -1);
  BattleField& leftField = node().add(make<BattleField>(Left, record_->bg_id, grounds), -1);
  BattleField& rightField = node().add(make<BattleField>(Right, record_->bg_id, grounds), -1);
  Node& shells = node().add(make<Node>(), -1);
  BattleRoundManager manager_;
  std::deque<Life> nearActions_;  // keep the effects of the present action and of the next one
  Timetable::Handle beat_;        // the wait for the beat of the music at which the intro begins
  bool hasHeader_ = false;
  int speed_ = 1;
};

}  // namespace battle
