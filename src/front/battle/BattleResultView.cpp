/*
 * Builds the dialog that closes a fight. The constructor copies the model's record and options,
 * and `onEnter` slides in the figure and the title and then takes the path of victory or of
 * defeat. `canLeave_` joins both paths: until it is set, a tap on the mask does nothing, and from
 * then on it runs `leave`. The Chinese variant keeps this course and overrides only single steps,
 * such as the title, the tips and sharing.
 */
#include "battle/BattleResultView.h"

#include <algorithm>

#include "award/AwardList.h"
#include "battle/BattleCommand.h"
#include "battle/BattleExpBar.h"
#include "battle/BattleModel.h"
#include "battle/BattleShareDialog.h"
#include "core/Config.h"
#include "core/DRUPlaySound.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "core/InternationalUtil.h"
#include "core/SDK.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "functions/FunctionOpen.h"
#include "player/UserInfoModel.h"
#include "rules/Challenge.h"

namespace battle {
using namespace award;

namespace {
constexpr TextId kTriplesLeft = 51009_text, kTooFewDiamonds = 70042_text;
constexpr char kGlory[] = "fx/ui/level_glory", kConfetti[] = "fx/ui/level_confetti";
constexpr size_t kTips = 3;
constexpr int kMostAwards = 30, kDimming = 185;
constexpr float kWay = 400, kSlide = 0.5f;  // distance and seconds of everything that slides in
constexpr float kLook = 1.5f;               // seconds until a tap can close the dialog
constexpr Size kAwardCell{170, 158};
constexpr float kAwardMiddle = 60;  // from the upper edge of the cell to the middle of its icon
constexpr Color kGold{255, 226, 140};
constexpr float kSmallestAward = 0.54f;  // the smallest scale of the awards; if they don't fit then, their list scrolls
constexpr float kTipAfterTip = 0.2f;
constexpr float kBackHome = 0.2f;  // seconds after which the battle scene has closed

// The node first jumps aside by `from` and then moves back by the same distance, so it ends where
// it stood before the call. A negative `from` lets it come from the left.
void slideIn(Node& node, float from) {
  node.setPosition(node.position() + Point{from, 0});
  node.setOpacity(0);
  node.run(Together(FadeIn(kSlide), MoveBy(kSlide, {-from, 0}).eased(backInOut)));
}

// The result's title: victory, defeat, or for a player who only watched somebody else's fight, that it is over.
const char* titleOf(const CombatRecord& record, const char* over, const char* victory, const char* defeat) {
  if (model<BattleModel>().isSpectator) return over;
  return record.isWin ? victory : defeat;
}

// Calls `step` after this dialog has closed. The time is counted from the next frame, because this one may take long.
void afterwards(float seconds, std::function<void()> step) {
  Stage::current().clock.after(login().life, 0, [=] { Stage::current().clock.after(login().life, seconds, step); });
}
}  // namespace

void BattleResultView::preload(const CombatRecord& record, const Life& owner) {
  Pictures& pictures = *Stage::current().pictures;
  const auto load = [&](std::initializer_list<const char*> names) {
    for (const char* name : names) pictures.keep(fillIn("Resources/battle/%s.png", name), owner);
  };
  load({record.isWin ? "fight_0001" : "fight_0002", "fight_0007", "fight_0015"});
  if (dru.language == "cn")
    load({titleOf(record, "over_title", "win_title", "failure_title")});
  else
    load({"fight_0006", record.isWin ? "fight_0005" : "fight_0013"});
  // The two effects are played by `celebrate` alone, so a defeat has no need of them.
  if (!record.isWin) return;
  for (const char* effect : {kGlory, kConfetti}) Effect::keep(effect, owner);
}

void BattleResultView::show(Delegate delegate) {
  if (dru.language == "cn")
    showDialog<BattleResultView1>(std::move(delegate));
  else
    showDialog<BattleResultView>(std::move(delegate));
}

BattleResultView::BattleResultView(Delegate delegate, std::string_view layout)
    : BaseDialog(layout),
      record_(model<BattleModel>().record),
      options_(model<BattleModel>().options),
      delegate_(std::move(delegate)) {
  node().name = "BattleResultView";  // both variants get the same name
  isPopup = false;
  // Invisible at first, because `onEnter` fades it in.
  mask.setOpacity(0);
  setBGOpacity(kDimming);
  OnClick(mask, [this] { canLeave_ ? leave() : void(); }, {.hasAudio = false, .isScale = false});
  OnClick("shareBtn", [this] { share(); });
  OnClick("replayBtn", [this] {
    dismiss();
    delegate_.replay();
  });
}

void BattleResultView::onEnter() {
  mask.run(FadeIn(kSlide / 2));
  // Must come before the title slides in: the Chinese variant sets the title's position here, and
  // `slideIn` takes the position it finds as its goal.
  dressTitle();
  if (!record_->isWin) InjectView<Sprite>("figure").setPicture("Resources/battle/fight_0002.png");
  slideIn(InjectView("figure"), -kWay);
  slideIn(title, kWay);
  after(kSlide, [this] { showButtons(); });
  record_->isWin ? renderWin() : renderFail();
  // The guide gets the mask as its target, because a tap on it is the way out.
  guideGate().targets["leave the result"] = mask;
}

void BattleResultView::onExit() {
  DRUPlaySound::stopMusic(true);
  // The step captures nothing of this dialog, which may be gone by the time it runs.
  afterwards(0.5f, [] {
    EventUtil::dispatch(EventUtil::BATTLE_EXIT);
    DRUPlaySound::resumeMsAfterBattle();
  });
}

// Ties the step to the dialog's life, so that it can't touch the views after closing. What must
// outlive the dialog goes through `afterwards` instead.
void BattleResultView::after(float seconds, std::function<void()> step) {
  Stage::current().clock.after(life(), seconds, std::move(step));
}

void BattleResultView::dressTitle() {
  title.setPicture(titleOf(*record_, "Resources/battle/over_headline.png", "Resources/battle/fight_0005.png",
                           "Resources/battle/fight_0014.png"));
  InternationalUtil::setResultTitleBg(InjectView<Sprite>("titleBg"), record_->isWin);
}

void BattleResultView::showButtons() {
  if (dru.isNoviceGuide) return;
  InjectView("replayBtn").setVisible(true);
  // Stored reports and cross-server fights can be watched again but not shared.
  InjectView("shareBtn")
      .setVisible(!dru.isAudit && !record_->is_history && record_->fight_type != FightType::CROSS_SERVER);
}

// --- Victory

void BattleResultView::renderWin() {
  InjectView("failNode").remove();
  DRUPlaySound::playMusic(SoundType::BATTLE_W_BG_MS, false);
  after(kSlide, [this] {
    celebrate();
    if (!record_->is_history) showExpBar();  // a stored report brings nothing
    showAward();
    // A stored classic report can be left at once, without the blinking hint. With a prize to
    // claim, the claim buttons lead out, and taps count only once a claim has failed. Otherwise
    // `letGo` comes one more second later, 1.5 - 0.5, so that taps count 1.5 seconds after the
    // start, as after a defeat.
    if (record_->is_history && record_->fight_type == FightType::CLASSIC)
      canLeave_ = true;
    else if (options_.claim)
      showAddition();
    else
      after(kLook - kSlide, [this] { letGo(); });
  });
}

// Plays the light effects where the title stands.
void BattleResultView::celebrate() {
  if (!model<BattleModel>().isSpectator) {
    playFx(InjectView("glory"), kGlory, {}, 0, Effect::AsMade);
    playFx(InjectView("confetti"), kConfetti, {}, 0, Effect::AsMade);
  }
  // The scale is read first, because the title need not stand at 1: from 0.8 it swells to 0.896
  // and settles at 0.8 again.
  const float scale = title.scaleX();
  title.run(Sequence(ScaleTo(0.08f, scale * 1.12f), ScaleTo(0.3f, scale).eased(backOut)));
  Node& winBg = InjectView("winBg");
  winBg.setVisible(true);
  winBg.setOpacity(0);
  winBg.run(FadeIn(0.15f));
}

void BattleResultView::showExpBar() {
  const auto& battle = model<BattleModel>();
  const int64_t level = spectator().level, exp = spectator().exp;
  if (level < 1) return;
  auto& bar = addViewTo<BattleExpBar>(InjectView("expBar"));
  // Only the animated bar uses the gains from the model. The other one shows just the present
  // level and experience.
  if (animatesExp())
    bar.setPercent(level, expSegments(level, exp, battle.add_exp, battle.upgrade_level));
  else
    bar.setPercentDirectly(level, exp, model<player::UserInfoModel>().toNextLevelNeedExp());
}

// Shows the awards in one row or in two, whichever leaves them larger.
void BattleResultView::showAward() {
  Value awards = Value::list();
  for (const Value& award : model<BattleModel>().awardList.items())
    if (awards.size() < kMostAwards) awards.add(award);
  auto& shelf = InjectView<ScrollView>("awards");
  const Size room = shelf.size();
  // Awards per row, rounded up: 7 awards in two rows make 4. The lower limit of 1 keeps `scaleOf`
  // from dividing by zero when there are no awards.
  const auto lengthOf = [&](int rows) { return std::max((int(awards.size()) + rows - 1) / rows, 1); };
  const auto scaleOf = [&](int rows) {
    const float across = room.width / (lengthOf(rows) * kAwardCell.width);
    // The smallest scale limits only the fit in width, since the list scrolls sideways; the height
    // must always fit. In a room of 800 by 200, ten awards in one row would get 0.47, raised to
    // 0.54. In two rows the width allows 0.94 and the height 0.63, so two rows win with 0.63.
    return std::min({std::max(across, kSmallestAward), room.height / (rows * kAwardCell.height), 1.f});
  };
  const int rows = scaleOf(2) >= scaleOf(1) ? 2 : 1;
  const int len = lengthOf(rows);
  const float scale = scaleOf(rows);
  const Size cell = kAwardCell * scale;
  const float width = len * cell.width;
  auto& list = addViewTo<AwardList>(shelf.content(), {.award = awards, .len = len, .cellSize = kAwardCell});
  list.node().setScale(scale);
  // the first row of an AwardList stands one cell below its position
  const float top = (room.height + rows * cell.height) / 2;
  // Centres the awards in the room, or starts at its left edge if they are wider. Three awards at
  // scale 1 in a room of 800 by 200 take 510, so the first stands at x = (290 + 170) / 2 = 230.
  // Their upper edge is at 179, and the list's y becomes 179 - 60 + 158 = 277, which puts the
  // icons at 119.
  list.node().setPosition(
      {(std::max(0.f, room.width - width) + cell.width) / 2, top - kAwardMiddle * scale + cell.height});
  shelf.setContentSize({std::max(width, room.width), room.height});
  shelf.setTouchable(width > room.width);
  // Looked up with `find`, because a layout may lack this heading.
  if (Node* heading = node().find("tip_0")) heading->setVisible(awards.size() > 0);
  auto& noAward = InjectView<Label>("noAward");
  // Without awards just one of two texts appears: `toClaim` if a prize is waiting, or else
  // `noAward`.
  noAward.setVisible(awards.size() == 0 && !options_.claim);
  if (!options_.outcome.empty()) {
    noAward.setText(options_.outcome);
    noAward.setColor(kGold);
  }
  InjectView("toClaim").setVisible(awards.size() == 0 && options_.claim);

  float wait = 0;
  // The awards pop up one after another, the first after 0.12 seconds and the third after 0.36.
  for (const AwardView* item : list.getList()) {
    item->node().setScale(0);
    item->node().run(Sequence(Wait(wait += 0.12f), ScaleTo(0.25f, 1).eased(backOut)));
  }
}

void BattleResultView::showAddition() {
  InjectView("additionNode").setVisible(true);
  InjectView<Label>("consume3").setText(std::to_string(Challenge::kTriplePrice));
  InjectView<Label>("remain3").setText(text(kTriplesLeft, options_.claim->triplesLeft));
  OnClick("getBtn", [this] { claim(1); });
  // With too few diamonds for the triple prize the player gets a hint, and no claim is sent.
  OnClick("getBtn3",
          [this] { spectator().diamond < Challenge::kTriplePrice ? hint(text(kTooFewDiamonds)) : claim(3); });
}

void BattleResultView::claim(int times) {
  const auto claimed = [this](const Value& reply) {
    leave();
    // The reply is captured by value, because it is shown only after this callback has returned
    // and the battle scene has closed.
    afterwards(kBackHome, [reply] { EventUtil::dispatch(EventUtil::BATTLE_AWARDS_SHOW, reply); });
  };
  // If claiming fails, it may fail each time: the player can leave all the same.
  options_.claim->claim(times, {life(), claimed, [this](const Value&) { letGo(); }, [this] { letGo(); }});
}

// --- Defeat

void BattleResultView::renderFail() {
  DRUPlaySound::softenMusic();
  InjectView("winNode").remove();
  after(kSlide, [this] { InjectView("tipTitle").setVisible(true); });
  // The tips of the base variant start after 0.5, 0.7 and 0.9 seconds. The last one arrives at
  // 1.4, just before taps begin to count at 1.5.
  for (int index = 0; index < int(kTips); ++index) {
    Node& item = InjectView(fillIn("item%d", index + 1));
    item.setVisible(true);
    showTip(item, index);
  }
  after(kLook, [this] { letGo(); });
}

void BattleResultView::showTip(Node& item, int index) {
  // Starts 400 below its place in the layout and rises back to it.
  item.setPosition(item.position() - Point{0, kWay});
  item.setOpacity(0);  // hidden, because tall windows show the place where it waits
  item.run(Sequence(Wait(kSlide + index * kTipAfterTip),
                    Together(FadeIn(kSlide), MoveBy(kSlide, {0, kWay}).eased(backInOut))));
}

// --- Ways out

void BattleResultView::share() {
  if (dru.language == "en")
    showDialog<BattleShareDialog>();
  else
    shareToChat(life());
}

void BattleResultView::letGo() {
  // Each failed claim leads here, so later calls must return before they start the blinking again.
  if (std::exchange(canLeave_, true)) return;
  Node& tip = InjectView("click_tip");
  tip.setVisible(true);
  tip.run(Forever(Sequence(FadeTo(0.8f, 130), FadeTo(0.8f, 255))));
}

void BattleResultView::leave() {
  dismiss();
  delegate_.confirm();
}

// --- The Chinese variant

std::vector<Advice> adviceFor(int64_t level) {
  const Value& bands = config("battle_result_link");
  // Bands are numbered from 1 by rising `min`, and the search goes down from the highest. With
  // minimums of 1, 20 and 40, level 25 passes over band 3 and stops at band 2. A level beneath all
  // minimums ends in band 1.
  int64_t band = int64_t(bands.size());
  while (band > 1 && level < bands[band]["min"].whole()) --band;

  std::vector<Advice> all;
  // Begins with the links of the player's own band and goes on to lower bands only while fewer
  // than three have been found.
  for (; band > 0 && all.size() < kTips; --band)
    for (int number = 1; number <= int(kTips) && all.size() < kTips; ++number) {
      const int64_t link = bands[band]["link" + std::to_string(number)].whole();
      // A screen that several bands name is advised only once.
      if (functions::ModuleUtil::hasScreens(link) && !std::ranges::count(all, link, &Advice::link))
        all.push_back({bands[band]["name" + std::to_string(number)].text(), link});
    }
  return all;
}

BattleResultView1::BattleResultView1(Delegate delegate)
    : BattleResultView(std::move(delegate), "view/battle/BattleResultView1") {
  // The list gives up room at its lower end for the claim buttons: it gets lower and moves up by
  // the same amount. This must happen before `showAward` measures it.
  if (!options_.claim) return;
  constexpr float kButtons = 96;  // the height of the claim buttons, beneath the awards
  auto& awards = InjectView<ScrollView>("awards");
  awards.setSize({awards.size().width, awards.size().height - kButtons});
  awards.setPosition(awards.position() + Point{0, kButtons});
}

void BattleResultView1::dressTitle() {
  title.setPicture(titleOf(*record_, "Resources/battle/over_title.png", "Resources/battle/win_title.png",
                           "Resources/battle/failure_title.png"));
  title.setPosition(record_->isWin ? Point{640, 515} : Point{644, 540});
}

void BattleResultView1::showTip(Node& item, int index) {
  const Advice advice = adviceFor(spectator().level).at(index);
  InjectView<Label>(fillIn("label%d", index + 1)).setText(advice.name);
  // Leads to `leave` directly, so a tip works even before `canLeave_` is set.
  OnClick(item, [this, advice] { follow(advice.link); });
  item.setScale(0);
  // Each tip grows past its size to 1.4, falls back to 0.9 and settles at 1.
  item.run(Sequence(Wait(0.3f + index * kTipAfterTip), ScaleTo(0.2f, 1.4f), ScaleTo(0.05f, 0.9f), ScaleTo(0.05f, 1)));
}

void BattleResultView1::follow(int64_t viewId) {
  leave();
  afterwards(kBackHome, [viewId] {
    dismissAllDialogs();  // the dialog from which the fight was started would cover the advised screen
    functions::ModuleUtil::viewRedirectByViewId(viewId);
  });
}

void BattleResultView1::share() {
  const std::string channel = SDK::channel();
  channel == "google" || channel == "overseauc" ? shareToFacebook(life()) : shareToChat(life());
}

}  // namespace battle
