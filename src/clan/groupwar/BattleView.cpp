/*
 * Plays a recorded war between two clans on several tracks at once. The manager decides which duel
 * runs on which track; this view shows it and calls the manager back when a round or a duel is
 * over. A duel goes from play() through bringIn() and playNextRound() to endDuel(). These steps
 * wait in motions on the track's node, so stopping the node's motions cancels them. The result
 * follows at the end of the war, on a skip, or at once if there are no fields.
 */
#include "groupwar/BattleView.h"

#include <algorithm>

#include "award/AwardCommand.h"
#include "battle/BattleCommand.h"
#include "core/ColorMapUtil.h"
#include "core/DRUPlaySound.h"
#include "core/EventUtil.h"
#include "core/NodeUtil.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "engine/TableView.h"
#include "groupwar/Squad.h"
#include "player/UserInfoModel.h"

namespace groupwar {

namespace {
constexpr TextId kField = 130401_text, kWaiting = 130402_text, kWinner = 130403_text, kDuelsWon = 130404_text;
constexpr float kApproach = 1, kFlight = 0.4f, kAftermath = 0.8f;
// Distances from the centre of the track: a squad fights at 205, and a new one starts 140 further
// out.
constexpr float kFromTheMiddle = 205, kDriveIn = 140;

std::string named(Side side, const char* node) { return (side == Att ? "att_" : "def_") + std::string(node); }
Point placeOf(Side side) { return {(side == Att ? -kFromTheMiddle : kFromTheMiddle) * looseness(), 0}; }

void fit(Label& label, const std::string& words, float room) {
  label.setText(words);
  NodeUtil::shrinkToFit(label, room);
}

// Finds the player's side by his legion if the clan has an id, and otherwise by looking for him
// among its members. The result is empty if he belongs to neither side; the end then reads "over"
// instead of victory or defeat.
std::optional<Side> ownSide(const WarGroupModel& match) {
  const auto isHe = [](const Value& member) { return member["kid"].whole() == player::commander().kid; };
  for (const Side side : kSides) {
    const WarGroupModel::Clan& clan = match.clans[side];
    if (clan.id ? clan.id == player::commander().legionId : std::ranges::any_of(clan.members, isHe)) return side;
  }
  return std::nullopt;
}

class MemberCell : public BaseView {
 public:
  MemberCell() : BaseView("war_group/ui/MemberCell") {}
  void render(const Value& member) {
    fit(InjectView<Label>("name"), member["name"].text(), 116);
    // The colour is set for other members too, because the row may have shown the player before.
    InjectView<Label>("name").setColor(member["kid"].whole() == player::commander().kid ? ColorMapUtil::SOFT_GREEN
                                                                                        : Color{});
    InjectView<Label>("level").setText(fillIn("Lv.%d", member["level"].whole()));
  }
};
}  // namespace

std::vector<std::string> BattleView::largePictures() {
  return {"war_group/res/field.jpg", "Resources/battle/yishuz_25.png", "Resources/battle/yishuz_26.png"};
}

// own_ is worked out from match_, as the parameter has been moved from by then. This needs match_
// to be declared before own_ in the class.
BattleView::BattleView(WarGroupModel match)
    : BaseView("war_group/ui/BattleView"), match_(std::move(match)), own_(ownSide(match_)) {
  // The layout counts its tracks from 1, the code from 0.
  for (int track = 0; track < kTracks; ++track) tracks_[track].node = &InjectView(fillIn("track_%d", track + 1));
  for (const Side side : kSides) {
    const WarGroupModel::Clan& clan = match_.clans[side];
    fit(InjectView<Label>(named(side, "name")), clan.name, 280);
    InjectView<TableView>(named(side, "list"))
        .show({.count = [&clan] { return int(clan.members.size()); },
               .size = {128, 52},
               .make = [] { return create<MemberCell>(); },
               .fill =
                   [&clan](Node& row, size_t index) {
                     // Members leave the list in bringIn(), but the table is reloaded later. Until
                     // then a row may ask for an index that is gone.
                     if (index < clan.members.size()) viewOf<MemberCell>(row).render(clan.members[index]);
                   }});
  }
  OnClick("speedBtn", [this] { setSpeed(Stage::current().speed > 1 ? 1 : 2); });
  OnClick("skipBtn", [this] { showResult(); });
  OnClose("closeBtn", [this] { close(); }, {.audioType = SoundType::BTN_CLOSE});
  // The effect of hits is kept in memory: the tanks of both sides leave no room there for effects that nobody keeps.
  Effect::keep(battle::Fx::hit(0), life());
  for (const char* effect : {battle::Fx::BLAST, battle::Fx::BURNING}) Effect::keep(effect, life());
  updateMemberList();
}

void BattleView::onEnter() {
  listen(EventUtil::WAR_GROUP_FIELD, [this] { announceField(); });
  listen(EventUtil::WAR_GROUP_END, [this] { showResult(); });
  DRUPlaySound::playMusic(SoundType::BATTLE_BG_MS);
  // The first field is announced here, as its event could have come before anyone listened; later
  // fields come by the event.
  match_.fields.empty() ? showResult() : announceField();
}

void BattleView::onExit() {
  // The speed belongs to the whole stage, so a doubled speed would go on in the next screen.
  setSpeed(1);
  DRUPlaySound::stopMusic(true);
  DRUPlaySound::resumeMsAfterBattle();
}

void BattleView::setSpeed(int speed) {
  Stage::current().speed = float(speed);
  InjectView<Sprite>("speedBtn").setPicture(speed == 1 ? battle::Sign::SPEED_1 : battle::Sign::SPEED_2);
}

// Shows the number of the next field (a wave of the battle), and then starts it. The motion is needed: the former field
// is still ending when this is called.
void BattleView::announceField() {
  const int number = manager_.fieldNumber();
  auto& field = InjectView<Label>("field");
  field.setText(text(kField, number, match_.fields.size()));
  field.run(Sequence(ScaleTo(0.2f, 1.3f), ScaleTo(0.3f, 1), Call([this] { manager_.start(); })));
}

// This and the following functions schedule the next step first, so that it comes even if something of this one can't
// be shown.
void BattleView::play(int number, const Value& duel, std::optional<GroupWarManager::Move> move) {
  Track& track = tracks_[number];
  track.duel = duel, track.round = 0;
  // The same duel may be announced twice; the second announcement replaces the first.
  track.node->stopMotions();
  track.node->run(Sequence(Call([this, number] { bringIn(number, Att); }),
                           Call([this, number] { bringIn(number, Def); }), Call([this] { updateMemberList(); }),
                           Wait(kApproach), Call([this, number] { playNextRound(number); })));
  if (!move) return;
  // If a squad moves over from another track, that track's place is emptied and the squad takes
  // the place here; whoever stood here leaves. Say A moves from track 0 to track 2, where B
  // stands: track 0 is empty, track 2 holds A, and B leaves. If both tracks are the same, the
  // inner exchange has already emptied the place, so A is put back and nobody leaves. This must be
  // done before bringIn() runs, which looks at these places.
  Ref<>& mover = tracks_[move->last_track].squads[move->prefix];
  const Ref<> former = std::exchange(track.squads[move->prefix], std::exchange(mover, {}));
  if (former) viewOf<Squad>(*former).leave();
}

// Brings a member's squad into the duel. It may stand on this track already or come over from another one. Otherwise it
// is new, and the member leaves the list of those who wait.
void BattleView::bringIn(int number, Side side) {
  Track& track = tracks_[number];
  Ref<>& squad = track.squads[side];
  const int64_t kid = of(side, track.duel, "kid").whole();
  // A squad of another member makes room first. Its place is then empty, so the code below creates
  // the new one.
  if (squad && viewOf<Squad>(*squad).kid != kid) viewOf<Squad>(*std::exchange(squad, {})).leave();
  if (squad) {
    squad->moveTo(*track.node);
    viewOf<Squad>(*squad).showState(track.duel);
  } else {
    squad = track.node->add(create<Squad>(side, track.duel, match_.win_max));
    // At a looseness of 1, an attacker starts at -205 * (1 + 140 / 205) = -345 and drives to -205.
    squad->setPosition(placeOf(side) * (1 + kDriveIn / kFromTheMiddle));
    squad->setOpacity(0);
    match_.removeFromMemberList(side, kid);
  }
  // The wreck of the squad that fell here before burns out as its successor arrives.
  if (track.wrecks[side]) viewOf<Squad>(*std::exchange(track.wrecks[side], {})).burnOut();
  // The drive takes 0.8, less than kApproach, so the squads are in place before the first round.
  squad->run(Together(MoveTo(0.8f, placeOf(side)).eased(sineInOut), FadeIn(0.4f)));
}

void BattleView::playNextRound(int number) {
  Track& track = tracks_[number];
  const Value rounds = track.duel["fight_data"]["fight"], round = rounds[track.round++];
  const auto both = [&track](auto act) {
    for (const Ref<>& squad : track.squads)
      if (squad) act(viewOf<Squad>(*squad));
  };
  // The counter has already moved on. With three rounds, the third call raises it to 3, and the
  // duel ends after that round.
  const bool isLast = track.round >= rounds.size();
  // The squads fire at once, and the hits show after kFlight. After kAftermath the manager is
  // asked for the next step, except in the last round, where endDuel() does that itself.
  track.node->run(Sequence(Wait(kFlight), Call([=] { both([&](Squad& squad) { squad.suffer(round); }); }),
                           Wait(kAftermath), Call([=, this] { isLast ? endDuel(number) : manager_.next(number); })));
  both([](Squad& squad) { squad.fire(); });
}

void BattleView::endDuel(int number) {
  Track& track = tracks_[number];
  track.node->run(Sequence(Wait(kAftermath), Call([this, number] { manager_.next(number); })));
  for (const Side side : kSides) {
    if (!track.squads[side]) continue;
    Squad& squad = viewOf<Squad>(*track.squads[side]);
    const bool hasWon = side == winnerOf(track.duel);
    // The wins before this duel. With win_max 3, a winner with 0 is shown 1 and stays on the track
    // for his next duel; one with 2 is shown 3 and leaves. The limit keeps the number from rising
    // above win_max.
    const int64_t wins = of(side, track.duel, "win_times").whole();
    if (hasWon) squad.showWins(std::min(wins, match_.win_max - 1) + 1);
    if (hasWon && wins < match_.win_max - 1) continue;
    hasWon ? squad.leave() : squad.fall();
    // The fallen squad is kept as a wreck until the next one arrives on this side. Its place is
    // emptied below, so that bringIn() doesn't take it for a living squad.
    if (!hasWon) track.wrecks[side] = track.squads[side];
    track.squads[side] = {};
  }
}

void BattleView::updateMemberList() {
  for (const Side side : kSides) {
    InjectView<Label>(named(side, "count")).setText(text(kWaiting, match_.clans[side].members.size()));
    InjectView<TableView>(named(side, "list")).reload();
  }
}

void BattleView::showResult() {
  setSpeed(1);
  DRUPlaySound::softenMusic();
  InjectView("field").stopMotions();
  // Together with the field's motion, this drops the calls to the manager that were still waiting,
  // so that they can't carry the battle on behind the result.
  for (Track& track : tracks_) track.node->stopMotions();
  InjectView("controls").setVisible(false);
  InjectView("result").setVisible(true);

  const auto& [att, def] = match_.clans;
  InjectView(!own_ ? "over" : own_ == match_.winner ? "victory" : "defeat").setVisible(true);
  fit(InjectView<Label>("winner"), text(kWinner, match_.clans[match_.winner].name), 560);
  fit(InjectView<Label>("duels"), text(kDuelsWon, att.name, att.duelsWon, def.duelsWon, def.name), 560);
}

void BattleView::close() {
  // Copied first, so that nothing of this view is needed once it is dismissed.
  const Value award = match_.award;
  dismiss();
  award::AwardCommand::show(award);
}

}  // namespace groupwar
