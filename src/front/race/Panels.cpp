/*
 * Draws the phases of the race other than the matches, and handles a phase whose end has passed
 * without news. The screen calls updateTime() on its panel, and countDown() turns the model's
 * remaining time into a clock, then a request for news, then an error dialog. Panels and dialog
 * share the model's `errorStatus`, which keeps a second dialog from opening. Requests for news
 * leave as events, which the screen answers.
 */
#include "race/Panels.h"

#include <utility>

#include "core/EventUtil.h"
#include "core/NodeUtil.h"
#include "core/Runtime.h"
#include "core/TextUtil.h"
#include "engine/Stage.h"
#include "engine/TableView.h"
#include "player/UserInfoModel.h"
#include "race/HeroView.h"
#include "ui/DialogStyle.h"

namespace race {

namespace {
constexpr TextId kNotOpenYet = 90207_text, kSuspended = 90208_text, kPaired = 90209_text, kOverdue = 90210_text,
                 kMyRank = 90213_text, kBeforeNext = 90214_text, kAfterNext = 90215_text, kSignUpLevel = 90216_text,
                 kSupportLevel = 90217_text, kSignedAlready = 90218_text, kSigned = 90219_text, kTooLow = 90220_text,
                 kSignUpClosed = 90221_text;
constexpr char kNoTime[] = "00:00:00";
constexpr int kEntrantRows = 5;
constexpr float kRetryAfter = 30, kNameRoom = 240;

// The player's own row is red.
void writeRank(BaseView& row, const Value& entry, std::initializer_list<std::pair<const char*, const char*>> columns) {
  for (const auto& [node, field] : columns) {
    Label& label = row.InjectView<Label>(node);
    label.setText(entry[field].text());
    NodeUtil::shrinkToFit(label, kNameRoom);
    label.setColor(entry["is_my"].flag() ? Color{255, 0, 0} : Color{254, 241, 201});
  }
}
}  // namespace

// Called again and again, it takes one of three ways: time left is written as a clock, the first
// call after the end writes `atZero` and asks for news, and later calls go to showOverdue(), which
// waits until the model calls the phase overdue.
void PhasePanel::countDown(NumberUtil::TimeForm form, const std::string& atZero) {
  const int64_t left = race_.getEndTime();
  if (left > 0) return InjectView<Label>("time").setText(NumberUtil::secondsToTimeStr(left, form));
  if (!reachesEnd()) return showOverdue(kNoTime);
  InjectView<Label>("time").setText(atZero);
  EventUtil::dispatch(EventUtil::GREATEST_RACE_UPDATE);
}

bool PhasePanel::reachesEnd() {
  const int64_t left = race_.getEndTime();
  // The order of the tests matters: `hasEnded_` is set only inside the window. With a delay of 5,
  // a remaining time of 0 to -5 counts as the end, while -6 doesn't and is left to showOverdue().
  return left <= 0 && left >= -race_.getDelayTime() && !std::exchange(hasEnded_, true);
}

void PhasePanel::showOverdue(const std::string& words) {
  if (!race_.isOverdue()) return;
  InjectView<Label>("time").setText(words);
  // This runs at each tick while the phase is overdue. ErrorDialog::onEnter() sets the flag, so
  // the next tick finds it true and opens nothing.
  if (!race_.errorStatus) showDialog<ErrorDialog>();
}

SignUpCell::SignUpCell() : PhasePanel("greatest_race/ui/SignUpCell") {
  InjectView<Label>("tip_1").setText(text(kSignUpLevel, race_.getLevelForSignUp()));
  InjectView<Label>("tip_2").setText(text(kSupportLevel, race_.getLevelForSupport()));
  OnClick("btn", [this] { signUp(); });
  refresh();
}

void SignUpCell::updateTime() { countDown(NumberUtil::DaysClock, text(kSignUpClosed)); }

void SignUpCell::signUp() {
  if (race_.isSignUp()) return hint(text(kSignedAlready));
  if (player::commander().level() < race_.getLevelForSignUp()) return hint(text(kTooLow));
  GreatestRaceService::sign({life(), [this](const Value&) {
                               hint(text(kSigned));
                               refresh();
                             }});
}

void SignUpCell::refresh() {
  // The button is dimmed but can still be tapped, so that signUp() can tell the player why he
  // can't sign up.
  InjectView<Button>("btn").setBright(!race_.isSignUp() && player::commander().level() >= race_.getLevelForSignUp());
  Node& list = InjectView("name_bg");
  list.removeChildren();
  // Entrants are numbered from 1, two to a row: row 0 holds 1 and 2 at height 155, row 4 holds 9
  // and 10 at height 3.
  for (int i = 0; i < kEntrantRows; ++i) {
    auto& row = addViewTo<BaseView>(list, "greatest_race/ui/SignUpName");
    row.node().setPosition({0, 3 + 38.f * (kEntrantRows - 1 - i)});
    for (int column : {1, 2}) {
      Label& name = row.InjectView<Label>(fillIn("name_%d", column));
      name.setText(race_.getSignUpListByIdx(2 * i + column));
      NodeUtil::shrinkToFit(name, kNameRoom);
    }
  }
}

CountdownCell::CountdownCell() : PhasePanel("greatest_race/ui/CountdownCell") {
  const bool isSuspended = race_.getCurrentStatus() == Race::STATUS_SUSPEND;
  InjectView("bg").setScale(isSuspended ? 2 : 1, 1);
  InjectView("time_node").setVisible(!isSuspended);
  Label& notice = InjectView<Label>("suspend_node");
  notice.setVisible(isSuspended);
  // One fixed month, compared by the server's time, has a text of its own.
  notice.setText(text(localTime(serverTime(), "%Y-%m") == "2016-09" ? kNotOpenYet : kSuspended));
}

// While the race is suspended nothing is counted, so this panel neither asks for news nor opens
// the error dialog.
void CountdownCell::updateTime() {
  if (race_.getCurrentStatus() == Race::STATUS_GROUP) countDown(NumberUtil::MinutesClock, text(kPaired));
}

PromotionCell::PromotionCell() : PhasePanel("greatest_race/ui/PromotionCell") {
  InjectView<Label>("rank").setText(text(kMyRank) + (race_.isSignUp() ? std::to_string(race_.getMyRank()) : "-"));
  InjectView<Label>("time_title").setText(text(kBeforeNext) + race_.getNextMacthTitle() + text(kAfterNext));
  constexpr int kSeenRows = 14;
  // Ranks count from 1 and the first stands on top: rank 1 is at height 390, rank 14 at 0. With
  // three entrants the loop ends after the row at 330.
  for (int i = 1; i <= std::min(race_.getRankNum(), kSeenRows); ++i) {
    auto& row = addViewTo<BaseView>(InjectView("name_bg"), "greatest_race/ui/PromotionName");
    row.node().setPosition({0, 30.f * (kSeenRows - i)});
    writeRank(row, race_.getRankByIndex(i), {{"rank", "rank"}, {"server", "server_name"}, {"name", "nickname"}});
  }
}

void PromotionCell::updateTime() { countDown(NumberUtil::Clock, kNoTime); }

RankCell::RankCell() : PhasePanel("greatest_race/ui/RankCell") {
  const auto fill = [this](Node& node, int index) {
    auto& row = viewOf<BaseView>(node);
    // The table counts its rows from 0, the model its ranks from 1.
    const Value& entry = race_.getRankByIndex(index + 1);
    writeRank(row, entry, {{"rank", "rank_title"}, {"name", "nickname"}});
    // The handler keeps the entrant's id itself, not a reference to the entry, which a later reply
    // may replace.
    row.OnClickForBuilding("btn", [this, kid = entry["kid"].whole()] { showRecords(kid, {}, life()); },
                           {.afterDrag = false});
  };
  refresh();
  InjectView<TableView>("name_bg").show({.count = [this] { return race_.getRankNum(); },
                                         .size = {430, 45},
                                         .make = [] { return create<BaseView>("greatest_race/ui/RankName"); },
                                         .fill = fill});
}

void RankCell::refresh() { InjectView("nobody").setVisible(race_.getRankNum() == 0); }

ErrorDialog::ErrorDialog() : BaseDialog("greatest_race/ui/ErrorDialog") {
  addView<DialogStyle5>({.size = {560, 260}});
  InjectView<Label>("tip").setText(text(kOverdue));
  OnClick("btn", [this] { retry(); });
}

void ErrorDialog::onEnter() {
  model<GreatestRaceModel>().errorStatus = true;
  Stage::current().realClock.after(node().visit(), kRetryAfter, [this] { retry(); });
  listen(Runtime::TIMER_UPDATE, [this] {
    if (model<GreatestRaceModel>().getEndTime() > 0) dismiss();
  });
}

// If the phase is still overdue after the dialog has gone, the next tick of the panel can open a
// new one.
void ErrorDialog::onExit() { model<GreatestRaceModel>().errorStatus = false; }

void ErrorDialog::retry() {
  // The argument `true` makes the screen ask at once. Without it the request would be ignored
  // after a failure, because `viewUpdateStatus` is then still true.
  EventUtil::dispatch(EventUtil::GREATEST_RACE_UPDATE, true);
  dismiss();
}

}  // namespace race
