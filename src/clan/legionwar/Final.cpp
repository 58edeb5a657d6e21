/*
 * Builds two views of the war's final: a card with the matches of the player's own clan, and the
 * bracket. The card reads the shared war model and redraws itself when the number of rounds with
 * results changes. Its timer asks the server for news when nextRound_ allows it, and the reply
 * leads either to that redraw or to the callback movedOn. The bracket is filled once, in its
 * constructor, and doesn't follow later changes.
 */
#include "core/MainCommand.h"
#include "core/NumberUtil.h"
#include "core/Runtime.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "legionwar/LegionWarService.h"
#include "legionwar/Panels.h"
#include "rules/modules/Clan.h"

namespace legionwar {

namespace {
constexpr TextId kCardHasNoMatch = 53003_text, kForFirstPlace = 53004_text, kForThirdPlace = 53005_text,
                 kBye = 53006_text, kMatchIsOn = 53007_text, kEndsIn = 53008_text, kNextRoundIn = 53009_text,
                 kBracketHasNoMatch = 53040_text;
constexpr float kBreath = 1.2f;

void watch(const std::string& key, TextId without) {
  if (key.empty()) return hint(text(without));
  MainCommand::viewRedirectByModuleType(ModuleType::WAR_GROUP, Value::record({{"war_key", key}}));
}

// Shrinks and fades, then grows and brightens, for kBreath each, so one breath takes 2.4 seconds.
// It repeats until it is stopped.
Motion breathing(float least, float most) {
  return Forever(Sequence(Together(ScaleTo(kBreath, least), FadeTo(kBreath, 200)),
                          Together(ScaleTo(kBreath, most), FadeTo(kBreath, 255))));
}

// The matches of the player's own clan, round by round.
class FinalResultCell : public Piece {
 public:
  FinalResultCell(std::function<void()> movedOn, std::function<void()> roundOpened)
      : Piece("FinalResultCell"), movedOn_(std::move(movedOn)), roundOpened_(std::move(roundOpened)) {
    OnClick(btn, [this] { watch(key_, kCardHasNoMatch); }, {.isScale = false});
  }

  void onEnter() override {
    // Also records the number of rounds, so that results which were there on entry don't count as
    // a new round.
    showMatches();
    listen(Runtime::TIMER_UPDATE, [this] { updateTime(); });
    updateTime();
  }

  void onExit() override { stopBreathing(); }

 private:
  void refresh() override {
    // Other changes of the model must not redraw the card, as showMatches would reveal the marks
    // that showNewRound has hidden.
    if (war().final.final_results.size() != shownRounds_) showNewRound();
  }

  void showMatches() {
    const WarFinal& final = war().final;
    shownRounds_ = final.final_results.size();
    for (int round = 1; round <= WarFinal::kRounds; ++round) {
      const Value match = final.matchOf(war().legion_id, round);
      InjectView(numbered("cell_", round)).setVisible(match.exists());
      // Each round has two sides: round 1 fills 1 and 2, round 3 fills 5 and 6.
      showSide(2 * round - 1, match["att_legion_name"].text(), match["is_win"].whole() == 1);
      showSide(2 * round, match["def_legion_name"].text(), match["is_win"].whole() != 1);
      if (round == WarFinal::kRounds)
        write("title_3", text(match["sIndex"].whole() == 1 ? kForFirstPlace : kForThirdPlace));
    }
    InjectView("waiting").setVisible(!final.final_results.size());
    InjectView("muster").setVisible(!final.matchOf(war().legion_id, 2).exists());
    // Empty if the clan has no match in the latest round or no opponent in it; then there is
    // nothing to watch.
    key_ = WarFinal::keyOf(final.matchOf(war().legion_id, final.getStageForFinal()));
    btn.setVisible(!key_.empty());
  }

  void showSide(int number, const std::string& name, bool isWin) {
    write(numbered("legion_", number), name.empty() ? text(kBye) : name, 190);
    auto& mark = InjectView<Sprite>(numbered("img_", number));
    mark.setPicture(verdictPicture(isWin));
    mark.setVisible(true);
  }

  void updateTime() {
    const std::string left = NumberUtil::secondsToTimeStr(secondsUntil(war().open_time), NumberUtil::MinutesClock);
    const bool isLastRound = war().final.getStageForFinal() == WarFinal::kRounds;
    write("open_time",
          war().open_time < serverTime() ? text(kMatchIsOn) : text(isLastRound ? kEndsIn : kNextRoundIn, left));
    if (!nextRound_.isTimeToAsk(war().open_time)) return;
    const auto answered = [this](const Value&) {
      // In a final that is still being played, refresh redraws only for a changed number of
      // rounds; any other stage or action is left to movedOn_.
      war().info.stage == STAGE_FINAL&& war().info.action == ACTION_PLAY ? refresh() : movedOn_();
    };
    LegionWarService::get(false, nextRound_.asking.until({life(), answered}));
  }

  // Shows the matches of a new round. The marks for victory and defeat stay hidden in it, so that the playback doesn't
  // lose its suspense.
  void showNewRound() {
    // Must come before the marks are hidden below, since it makes them all visible.
    showMatches();
    updateTime();
    roundOpened_();
    // Ends the previous round's endless motion, so that two don't run on the button at once.
    stopBreathing();
    if (key_.empty()) return;
    btn.run(breathing(0.9f, 1));
    const int round = war().final.getStageForFinal();
    for (const int side : {2 * round - 1, 2 * round}) InjectView(numbered("img_", side)).setVisible(false);
  }

  void stopBreathing() { btn.stopMotions(), btn.setScale(1), btn.setOpacity(255); }

  const std::function<void()> movedOn_, roundOpened_;
  Node& btn = InjectView("btn");
  std::string key_;
  size_t shownRounds_ = 0;
  Overdue nextRound_;
};

// The bracket of all matches.
class WatchCell : public Piece {
 public:
  WatchCell(const WarFinal& final, bool isHome) : Piece("WatchCell") {
    const WarBracket bracket = final.bracket();
    const int round = final.getStageForFinal();
    InjectView<Sprite>("title").setPicture(picture("b", round));
    for (int i = 0; i < 12; ++i) write(numbered("legion_", i + 1), bracket.legion_list[i], 140);
    for (int i = 0; i < 10; ++i)
      if (bracket.angle_list[i])
        InjectView<Sprite>(numbered("angle_", i + 1)).setPicture(verdictPicture(*bracket.angle_list[i]));
    for (int i = 0; i < 6; ++i) InjectView(numbered("line_", i + 1)).setVisible(round > 1);
    for (int i = 0; i < 4; ++i) InjectView(numbered("rank_tip_", i + 1)).setVisible(bracket.crown_list[i]);
    for (int i = 0; i < 8; ++i) {
      Node& button = InjectView(numbered("watch_btn_", i + 1));
      // Follows the order of combat_list: four quarter-finals, two semi-finals, then the matches
      // for first and third place.
      const int itsRound = i < 4 ? 1 : i < 6 ? 2 : 3;
      button.setVisible(!bracket.combat_list[i].empty());
      // The handler holds its own key, because `bracket` is gone when the constructor ends.
      OnClick(button, [key = bracket.combat_list[i]] { watch(key, kBracketHasNoMatch); }, {.isScale = false});
      // The buttons of the latest round breathe, but those of the last round only if isHome is
      // set.
      if (itsRound == round && (isHome || round < WarFinal::kRounds)) button.run(breathing(1, 1.2f));
    }
  }
};
}  // namespace

Own<Node> createFinalResultCell(std::function<void()> movedOn, std::function<void()> roundOpened) {
  return create<FinalResultCell>(movedOn, roundOpened);
}

Own<Node> createWatchCell(const WarFinal& final, bool isHome) { return create<WatchCell>(final, isHome); }

}  // namespace legionwar
