/*
 * Shows both sides of a match, counts down to the battle and starts it. At each tick
 * VsCell::updateTime() polls for news, handles the end of the countdown and lets both cards update
 * their supporters. A tap on a card runs through act(), which either sends the player's formation
 * or supports that side; success in the latter holds the buttons of both cards. Battles are
 * fetched by watchMatch(), which the main screen uses too for a missed one.
 */
#include "race/VsCell.h"

#include "battle/playBattle.h"
#include "core/EventUtil.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/TableView.h"
#include "player/UserInfoModel.h"
#include "player/UserResUtil.h"
#include "race/HeroView.h"

namespace race {
using namespace Race;

namespace {
constexpr TextId kSupportedAlready = 90222_text, kComputing = 90223_text, kSent = 90224_text,
                 kStillPairing = 90225_text, kScore = 90226_text, kClan = 90227_text, kServer = 90228_text,
                 kRank = 90229_text, kSupporters = 90230_text, kTitle = 90231_text, kFight = 90232_text,
                 kNextMatchIn = 90233_text, kPairing = 90234_text, kBattleIn = 90235_text;
constexpr int64_t kPollAfter = 10, kPollTakes = 3;
}  // namespace

UserInfoCell::UserInfoCell(int index, std::function<void()> onSupported)
    : BaseView("greatest_race/ui/UserInfoCell"), index_(index), onSupported_(std::move(onSupported)) {
  OnClick(button, [this] { act(); });
  updateInfo();
}

void UserInfoCell::updateInfo() {
  const Value& row = race_.getVsDataByUserIndex(index_);
  const bool plays = race_.getCurrentId() == ID_MATCH;
  // Between battles the second side isn't known yet, so its card shows a placeholder and the rest
  // isn't filled in.
  waitsForPairing_ = index_ == 1 && race_.isBetweenBattles();
  InjectView("info_node").setVisible(!waitsForPairing_);
  InjectView("empty_node").setVisible(waitsForPairing_);
  if (waitsForPairing_) return;
  InjectView<Sprite>("btn_txt").setPicture(plays ? "greatest_race/res/tongbu.png" : "greatest_race/res/zhichi.png");
  // In the player's own match just his own card keeps its button; a spectator gets one on each
  // side.
  button.setVisible(!plays || row["kid"].whole() == player::commander().kid());
  button.setBright(plays || !race_.isSupported());
  // This must follow setBright() above, which would light the button again.
  if (!plays && race_.isBetweenBattles()) waitForServer();
  updateDes();
  InjectView("no_combats").setVisible(row["log"].size() == 0);
  listCombats(InjectView<TableView>("combat_bg"), row["log"], "greatest_race/ui/CombatCell", {400, 80}, "round");
}

void UserInfoCell::updateDes() {
  const Value& row = race_.getVsDataByUserIndex(index_);
  InjectView<Sprite>("icon_head").setPicture(player::getRoleIconByHeadType(row["headicon"].text()));
  InjectView<Label>("name").setText(row["nickname"].text());
  InjectView<Label>("score").setText(text(kScore) + " " + row["results"].text());
  InjectView<Label>("legion").setText(text(kClan) + " " + row["legion"].text());
  InjectView<Label>("server").setText(text(kServer) + row["server_name"].text());
  InjectView<Label>("rank").setText(text(kRank) + row["rank"].text());
  for (const char* name : {"name", "legion"}) NodeUtil::shrinkToFit(InjectView(name), 260);
}

void UserInfoCell::updateSupport() {
  // Called at each tick, this notices when the pairing is done. updateInfo() then clears
  // `waitsForPairing_`, so the card is filled in once and not at every tick.
  if (waitsForPairing_ && !race_.isBetweenBattles()) updateInfo();
  InjectView<Label>("supporter").setText(text(kSupporters) + "  " + std::to_string(race_.getShowSupportNum(index_)));
}

// Nothing in the card makes the button touchable again; that comes with the new panel of the
// screen's next refresh.
void UserInfoCell::waitForServer() {
  button.setBright(false);
  button.setTouchable(false);
}

// The order of the tests decides which hint is seen. The test for pairing comes after the branch
// for the player's own match, so it holds back spectators but not his formation.
void UserInfoCell::act() {
  if (race_.isSupported()) return hint(text(kSupportedAlready));
  if (race_.getCurrentAction() == ACTION_CALC) return hint(text(kComputing));
  if (race_.getCurrentId() == ID_MATCH)
    return GreatestRaceService::sync({life(), [this](const Value&) {
                                        // The reply may have changed the commander's data, so the
                                        // texts are written anew.
                                        updateDes();
                                        hint(text(kSent));
                                      }});
  if (race_.getCurrentAction() == ACTION_GROUP) return hint(text(kStillPairing));
  GreatestRaceService::support(index_, {life(), [this](const Value&) { onSupported_(); }});
}

VsCell::VsCell(const Life& screen) : PhasePanel("greatest_race/ui/VsCell"), screen_(screen) {
  for (int side : {0, 1}) {
    cards_[side] = &addView<UserInfoCell>(side, [this] {
      // Support counts as an update, so the next poll waits its full time again.
      lastUpdateTime_ = serverTime();
      holdButtons();
    });
    cards_[side]->node().setPosition({side ? 330.f : -330.f, -82});
  }
  InjectView<Label>("title").setText(text(kTitle));
  InjectView<Label>("get_score").setText(race_.getScoreTip());
  if (race_.getCurrentId() == ID_MATCH) {  // the player himself fights: he wins points, not coins
    InjectView("get_score").setPosition({-79, 0});
    InjectView("award_icon").setPosition({-2, 0});
    InjectView<Sprite>("award_icon").setPicture("greatest_race/res/score.png");
  }
  // This comes last, because it replaces the title set above.
  if (race_.getCurrentStage() == STAGE_FINAL) showFinal();
}

// Makes room for the final's score above the middle.
void VsCell::showFinal() {
  InjectView("final_node").setVisible(true);
  InjectView("bg").setSize({231, 380});
  InjectView("vs_icon").setPosition({0, 94});
  InjectView("line_up").setPosition({115, 335});
  InjectView("title").setPosition({115, 357});
  InjectView<Label>("title").setText(race_.getFinalTitle());
  InjectView<Label>("round").setText(race_.getRoundTitle());
  InjectView<Label>("left_win").setText(race_.getVsDataByUserIndex(0)["final_wins"].text());
  InjectView<Label>("right_win").setText(race_.getVsDataByUserIndex(1)["final_wins"].text());
}

void VsCell::updateTime() {
  const Action action = race_.getCurrentAction();
  // The screen doesn't send requests too often: one shortly before the next match would delay the one at its beginning.
  const bool isSoonOver = race_.isBetweenBattles() && race_.getEndTime() <= kPollAfter + kPollTakes;
  // Polls when more than 10 seconds have passed: after a refresh at second 100 the event goes out
  // at 111, and the main screen, whose spacing is then used up, sends the request 2 seconds later,
  // at 113. Hence no poll starts between battles with 13 seconds or less to go.
  if (!race_.isCalculateBattle() && action != ACTION_CALC && action != ACTION_GROUP && !isSoonOver &&
      serverTime() - lastUpdateTime_ > kPollAfter) {
    lastUpdateTime_ = serverTime();
    EventUtil::dispatch(EventUtil::GREATEST_RACE_UPDATE);
  }

  const int64_t left = race_.getEndTime();
  if (left > 0) InjectView<Label>("time").setText(NumberUtil::secondsToTimeStr(left, NumberUtil::MinutesClock));
  // PhasePanel::countDown() doesn't fit here, as the end of a match starts the battle instead of
  // just asking for news. The end is reported once, whereas showOverdue() is tried at each tick.
  if (reachesEnd()) endCountdown();
  showOverdue("00:00");

  // Repeated at each tick, because the model may forbid changes while the panel stays the same.
  if (!race_.canOperMatchBtn()) holdButtons();
  for (UserInfoCell* card : cards_) card->updateSupport();
  InjectView<Label>("time_title")
      .setText(text(action == ACTION_WAIT    ? kNextMatchIn
                    : action == ACTION_GROUP ? kPairing
                                             : kBattleIn));
  Node& first = InjectView("first_icon");
  first.setVisible(!race_.isBetweenBattles());
  // The icon moves to the side that has priority, left or right, and keeps its height.
  first.setPosition({race_.isLeftPriority() ? -178.f : 485.f, first.position().y});
}

void VsCell::endCountdown() {
  InjectView<Label>("time").setText(text(kFight));
  if (race_.isBetweenBattles()) return EventUtil::dispatch(EventUtil::GREATEST_RACE_UPDATE);
  // The claim comes first, and without it nothing is fetched. The reply is bound to the screen and
  // not to this panel, which a refresh may replace before the reply comes.
  if (race_.claimCombat()) watchMatch(race_.getCombatParam(), screen_);
}

void VsCell::holdButtons() {
  for (UserInfoCell* card : cards_) card->waitForServer();
}

void watchMatch(const Value& id, const Life& screen) {
  GreatestRaceService::getCombat(
      id, {screen, [](const Value& reply) {
             model<GreatestRaceModel>().clearSupportNum();
             EventUtil::dispatch(EventUtil::GREATEST_RACE_UPDATE);  // now, because the battle will cover this screen
             battle::watchBattle(reply["fight_result"], {.isReport = true});
           }});
}

}  // namespace race
