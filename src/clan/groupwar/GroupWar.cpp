/*
 * Loads a battle's record into queues of duels and deals them to the view round by round, on three
 * tracks side by side. `start` calls `next` for each track; from then on, calls of `next` drive
 * the playback. `next` counts down the rounds of the current duel, then `playNext` takes a new one
 * from the queue. When all three queues have run out, `dealFieldEnd` moves on and dispatches an
 * event, and `start` has to be called again for the next field.
 */
#include "groupwar/GroupWar.h"

#include <algorithm>

#include "base/Text.h"
#include "core/EventUtil.h"
#include "engine/Attempt.h"

namespace groupwar {

namespace {
// A strength of -1 means full: with an `att_max_blood` of 500 it becomes 500.
Value formatBattleData(Value duel) {
  constexpr int64_t kUnhurt = -1;
  if (duel["att_blood"].whole() == kUnhurt) duel["att_blood"] = duel["fight_data"]["att_max_blood"].whole();
  if (duel["def_blood"].whole() == kUnhurt) duel["def_blood"] = duel["fight_data"]["def_max_blood"].whole();
  return duel;
}
}  // namespace

void WarGroupModel::initWarData(const std::string& war_key, const Value& reply) {
  auto ids = split(war_key, "-");
  // A key with fewer than two parts is padded, so that `ids[side]` stays in range.
  ids.resize(clans.size());
  for (const Side side : kSides) {
    const auto members = of(side, reply, "member_list").items();
    // This also sets `duelsWon` back to 0, so it must come before the count below.
    clans[side] = {Value(ids[side]).whole(), of(side, reply, "legion_name").text(),
                   std::vector(members.begin(), members.end())};
  }
  winner = winnerOf(reply);
  win_max = reply["win_max"].whole();
  fields.clear();
  for (const Value& field : reply["results_list"].items()) {
    auto& queues = fields.emplace_back();
    for (int track = 0; track < kTracks; ++track)
      for (const Value& duel : field[std::to_string(track + 1)].items()) {
        queues[track].push_back(formatBattleData(duel));
        ++clans[winnerOf(duel)].duelsWon;
      }
  }
}

void WarGroupModel::removeFromMemberList(Side side, int64_t kid) {
  auto& members = clans[side].members;
  const auto he = std::ranges::find(members, kid, [](const Value& member) { return member["kid"].whole(); });
  if (he != members.end()) members.erase(he);
}

void GroupWarManager::start() {
  for (int track = 0; track < kTracks; ++track) next(track);
}

void GroupWarManager::next(int track) {
  // With three rounds, `play` shows the first, two calls find 3 and 2 here, and the third finds 1
  // and goes on to another duel.
  if (roundsLeft_[track] > 1) {
    --roundsLeft_[track];
    return void(attempt([&] { view_.playNextRound(track); }));
  }
  if (!isStopped_[track]) playNext(track);
  attempt([&] { view_.updateMemberList(); });
}

void GroupWarManager::playNext(int track) {
  if (field_ >= model_.fields.size() || model_.fields[field_][track].empty()) {
    isStopped_[track] = true;
    return dealFieldEnd();
  }
  std::deque<Value>& queue = model_.fields[field_][track];
  const Value duel = queue.front();
  queue.pop_front();
  roundsLeft_[track] = duel["fight_data"]["fight"].size();
  const bool attackerMoved = dealPlay(Att, duel, track), defenderMoved = dealPlay(Def, duel, track);
  if (!attackerMoved && !defenderMoved) attempt([&] { view_.play(track, duel, {}); });
}

bool GroupWarManager::dealPlay(Side side, const Value& duel, int track) {
  const int64_t kid = of(side, duel, "kid").whole();
  const int last = int(std::ranges::find(standing_[side], kid) - standing_[side].begin());
  // A `kid` of 0 would match an empty track, so it is ruled out first.
  const bool moves = kid && last < kTracks && last != track;
  if (moves) {
    attempt([&] { view_.play(track, duel, Move{side, last}); });
    exchangeUserFormation(side, last);
  }
  setUserFormation(side, track, kid);
  return moves;
}

void GroupWarManager::dealFieldEnd() {
  if (std::ranges::count(isStopped_, false)) return;
  if (++field_ >= model_.fields.size()) return EventUtil::dispatch(EventUtil::WAR_GROUP_END);
  // Reset before the dispatch, so that a listener can call `start` at once.
  isStopped_ = {};
  EventUtil::dispatch(EventUtil::WAR_GROUP_FIELD);
}

}  // namespace groupwar
