/*
 * Plays clan battles through the manager without a screen. The fixture is the manager's view:
 * begin() hands it the fields and starts it, play() and playNextRound() write down what it wants
 * shown, and after() reports rounds as shown and returns what was written since the last call. The
 * two events for the end of a field and of the match go into the same list, so their order among
 * the duels is checked, too.
 */
#include <gtest/gtest.h>

#include "base/Text.h"
#include "core/EventUtil.h"
#include "groupwar/GroupWar.h"
#include "tests/engine/Uncaught.h"

using namespace groupwar;

namespace {
Value duel(int attacker, int defender, int rounds = 1) {
  // An att_blood of -1 stands for full blood: the first test reads 100, the att_max_blood, while
  // def_blood stays 40.
  Value duel = Value::record({{"att_kid", attacker}, {"def_kid", defender}, {"att_blood", -1}, {"def_blood", 40}});
  duel["fight_data"] = Value::record({{"att_max_blood", 100}, {"def_max_blood", 90}});
  while (rounds--) duel["fight_data"]["fight"].add(Value::record());
  return duel;
}

// A view that writes down which duels it shall show. A battle consists of fields, one after the other. When a field
// ends, the next one is started from within the event that tells so.
struct Playback : testing::Test, GroupWarManager::View {
  WarGroupModel match;
  GroupWarManager manager{match, *this};
  std::vector<std::string> told;
  Value played;
  Life life;
  bool isBlank = false;  // whether drawing fails

  void begin(const Value& fields) {
    EventUtil::add(EventUtil::WAR_GROUP_FIELD, life,
                   [this](const Value&) { told.push_back("field"), manager.start(); });
    EventUtil::add(EventUtil::WAR_GROUP_END, life, [this](const Value&) { told.push_back("end"); });
    match.initWarData("1-2", Value::record({{"results_list", fields}}));
    manager.start();
  }
  // The list is emptied with each call, so every expectation names only what is new.
  std::string after(std::initializer_list<int> shownRounds) {
    for (const int track : shownRounds) manager.next(track);
    return join(std::exchange(told, {}), ", ");
  }

  void play(int track, const Value& duel, std::optional<GroupWarManager::Move> move) override {
    // Throws before anything is noted, so a failed drawing leaves no entry in `told`.
    if (isBlank) throw std::bad_alloc();
    played = duel;
    told.push_back(move ? fillIn("%s %d>%d", move->prefix == Att ? "att" : "def", move->last_track, track)
                        : fillIn("duel %d", track));
  }
  void playNextRound(int track) override { told.push_back(fillIn("round %d", track)); }
  void updateMemberList() override { isBlank ? throw std::bad_alloc() : void(); }
};
}  // namespace

TEST_F(Playback, TracksRunSideBySideAndWinnersMoveOverForTheNextField) {
  begin(Value::list(
      {Value::record({{"1", Value::list({duel(1, 11, 3), duel(1, 12)})}, {"2", Value::list({duel(2, 13)})}}),
       Value::record(), Value::record({{"3", Value::list({duel(1, 13)})}})}));
  EXPECT_EQ(after({}), "duel 0, duel 1");
  EXPECT_EQ(played["att_blood"].whole(), 100);
  EXPECT_EQ(played["def_blood"].whole(), 40);
  EXPECT_EQ(after({1, 0, 0, 0}), "round 0, round 0, duel 0");
  // The second field is empty and ends at once, hence "field" twice. The duel on track 2 then
  // fetches its attacker from track 0 and its defender from track 1.
  EXPECT_EQ(after({0}), "field, field, att 0>2, def 1>2");
  EXPECT_EQ(manager.getUserFormation(2), (std::array<int64_t, 2>{1, 13}));
  // Attacker 1 has left track 0, and 12 remains there.
  EXPECT_EQ(manager.getUserFormation(0), (std::array<int64_t, 2>{0, 12}));
  // Reports for tracks without a duel, or after the end, add nothing.
  EXPECT_EQ(after({2, 0, 1, 2}), "end");
}

TEST_F(Playback, AMatchWithoutFieldsEndsAtOnce) {
  begin({});
  EXPECT_EQ(after({0}), "end");
}

TEST_F(Playback, AMatchFindsItsEndThoughItCannotBeShown) {
  const Uncaught errors;
  isBlank = true;
  begin(Value::list({Value::record({{"1", Value::list({duel(1, 11)})}, {"2", Value::list({duel(2, 12)})}}),
                     Value::record({{"3", Value::list({duel(1, 12)})}})}));
  EXPECT_EQ(after({0, 1, 2}), "field, end");
  EXPECT_EQ(manager.getUserFormation(2), (std::array<int64_t, 2>{1, 12}));
}
