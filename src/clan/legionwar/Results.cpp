/*
 * Shows the war's fights as rows: those of the present round on the home tab, and those of the
 * stage that ended last on the results tab. Both lists use ResultCell, whose isHome_ selects the
 * model's list, the width and the kind of heading. RoundResults stays in place between rounds:
 * after the model has changed, update() ends a running reveal, reloads the rows and may start a
 * new reveal. In the final, a bracket or a panel of matches replaces the rows.
 */
#include "battle/BattleService.h"
#include "core/NumberUtil.h"
#include "core/Runtime.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "legionwar/Panels.h"
#include "player/UserResUtil.h"

namespace legionwar {

namespace {
constexpr TextId kNextFightsIn = 53009_text, kRoundIsOn = 53024_text, kNobodyFights = 53025_text,
                 kStageAndRound = 53027_text, kResults = 53028_text, kWonRound = 53037_text;
constexpr float kRowHeight = 155, kHomeWidth = 624, kFullWidth = 956;
constexpr float kRevealStep = 0.8f, kSlide = 0.3f;

class UserCell : public Piece {
 public:
  UserCell() : Piece("UserCell") {}

  // `side` is the prefix of the fight's keys: "att" reads att_name, att_kid and so on, "def" the
  // defender's. The winner alone gets the text with the round.
  void render(const Value& fight, const std::string& side, bool isWin) {
    InjectView<Sprite>("icon_head").setPicture(player::getRoleIconByHeadType(fight[side + "_headicon"].text()));
    InjectView<Sprite>("angle_sp").setPicture(verdictPicture(isWin));
    write("user_name", fight[side + "_name"].text(), 210)
        .setColor(legion::isPlayer(fight[side + "_kid"].whole()) ? Color{45, 220, 0} : Color{});
    write("legion_name", fight[side + "_legion_name"].text(), 118);
    write("win_txt", isWin ? text(kWonRound, fight["round"].whole()) : "", 118);
  }
};

// A row of the results: a heading or a fight.
class ResultCell : public Piece {
 public:
  explicit ResultCell(bool isHome) : Piece("ResultCell"), isHome_(isHome) {
    node().setSize({isHome ? kHomeWidth : kFullWidth, kRowHeight});
    attacker.node().setPosition({isHome ? -250.f : -360.f, 0});
    defender.node().setPosition({isHome ? 108.f : 218.f, 0});
    // row_ is read at the tap, so the button plays the fight that the cell shows at that moment.
    OnClick("watch_btn", [this] { battle::BattleService::showCombat(row_["combat_id"], life()); });
  }

  void onEnter() override {
    // Headings at home hold a countdown and need the timer; those of a former stage do not change.
    if (isHome_) listen(Runtime::TIMER_UPDATE, [this] { showHeading(); });
  }

  void render(int index) {
    const std::vector<Value>& rows = isHome_ ? war().resultsList : war().combatList;
    // Should the model's list have become shorter before the table is reloaded, an empty row
    // stands in instead of a read past the end.
    row_ = index < std::ssize(rows) ? rows[index] : Value();
    InjectView("cell_1").setVisible(row_["has_title"].flag());
    InjectView("cell_2").setVisible(!row_["has_title"].flag());
    if (row_["has_title"].flag()) return showHeading();
    InjectView("left_me_tip").setVisible(legion::isPlayer(row_["att_kid"].whole()));
    InjectView("right_me_tip").setVisible(legion::isPlayer(row_["def_kid"].whole()));
    // is_win is told from the attacker's side: 1 marks the attacker as winner, any other value the
    // defender, so exactly one side wins.
    attacker.render(row_, "att", row_["is_win"].whole() == 1);
    defender.render(row_, "def", row_["is_win"].whole() != 1);
  }

 private:
  void showHeading() {
    write("title_txt", isHome_ ? countdown() : war().getCombatTitle() + row_["title"].text(), 580);
    write("tip_txt", row_["content"].text());
  }

  // The order matters: a clan with nobody left in the contest is told so even while a round is
  // due. Once open_time is reached the round counts as on, so the clock is only shown for time
  // still ahead.
  static std::string countdown() {
    if (!war().getJoinNum()) return text(kNobodyFights);
    if (war().open_time <= serverTime()) return text(kRoundIsOn);
    return text(kNextFightsIn, NumberUtil::secondsToTimeStr(secondsUntil(war().open_time), NumberUtil::MinutesClock));
  }

  const bool isHome_;
  Value row_;
  UserCell &attacker = addViewTo<UserCell>(InjectView("vs_icon")),
           &defender = addViewTo<UserCell>(InjectView("vs_icon"));
};

class FormerResults : public Piece {
 public:
  // Uses the same layout as RoundResults, switched to its wide background and enlarged for the
  // results tab.
  FormerResults() : Piece("ResultList") {
    InjectView("cell_bg").setVisible(false);
    InjectView("wide_bg").setVisible(true);
    InjectView("list").setSize({kFullWidth, 510});
    InjectView("list").setPosition({62, 39});
    showRows<ResultCell>(
        {kFullWidth, kRowHeight}, [] { return war().combatList.size(); }, &ResultCell::render, nullptr, false);
  }
};
}  // namespace

Own<Node> createFormerResults() {
  // The bracket needs the final's clan list; if that is missing, the rows in combatList are tried
  // next, and the result is null if there are none.
  if (war().isFinalStageCombat() && war().lastFinal.legion_list.exists())
    return createWatchCell(war().lastFinal, false);
  return war().combatList.empty() ? nullptr : create<FormerResults>();
}

RoundResults::RoundResults(std::function<void()> movedOn) : Piece("ResultList") {
  updateTitle();
  // In the final the table is hidden and never given rows; the panel added below takes its place
  // and has the title rewritten when a round is opened.
  list.setVisible(war().info.stage != STAGE_FINAL);
  if (war().info.stage == STAGE_FINAL)
    node().add(createFinalResultCell(movedOn, [this] { updateTitle(); }));
  else
    showRows<ResultCell>(
        {kHomeWidth, kRowHeight}, [] { return war().resultsList.size(); }, &ResultCell::render, nullptr, true);
}

void RoundResults::update(bool showAnim) {
  // Has to come before the reload: a running reveal counts down from the old number of rows and
  // would go on scrolling the new list.
  finishReveal();
  updateTitle();
  list.reload();
  if (showAnim) reveal();
}

void RoundResults::updateTitle() {
  const LeWarInfoEntity& info = war().info;
  // Before the first round, with round 0, there is no number to name, so a general title is used.
  write("title", info.round > 0 ? text(kStageAndRound, info.getWarName(), info.round) : text(kResults), 600);
  InjectView("muster").setVisible(info.stage != STAGE_FINAL && war().resultsList.size() <= 1);
}

// The list starts at its end and glides up to its first row. Then one of the fights is played.
void RoundResults::reveal() {
  // With 4 rows the list starts at 620 and moves to 465, 310, 155 and 0, one step every 0.8
  // seconds. The fight opens at the step to 155, one before the top, and only if there is an id
  // above 0. A single row goes straight to 0, so no fight is played.
  const int rows = int(war().resultsList.size());
  InjectView("cover").setVisible(true);
  list.scrollTo({0, kRowHeight * rows});
  // The counter is shared because the lambda may be copied into the sequence, and every copy has
  // to count down the same number.
  const auto slideIn = [this, above = std::make_shared<int>(rows), fight = war().getWatchCombatId()] {
    list.scrollTo({0, kRowHeight * --*above}, kSlide);
    if (*above == 1 && fight > 0) battle::BattleService::showCombat(fight, node().visit());
  };
  revealing_ = node().run(Sequence(Repeat(rows, Sequence(Wait(kRevealStep), Call(slideIn))), Wait(kRevealStep),
                                   Call([this] { InjectView("cover").setVisible(false); })));
}

void RoundResults::finishReveal() {
  // Without a running reveal the list is left where the player has scrolled it.
  if (!revealing_.isRunning()) return;
  revealing_.stop();
  list.scrollTo({});
  // The stopped sequence never reaches its last call, which would have hidden the cover.
  InjectView("cover").setVisible(false);
}

}  // namespace legionwar
