/*
 * Checks the mailbox from both ends: letters that players write to each other and rewards that the
 * server attaches to a mail. Requests go through act(), which names the action within one game
 * call, while reward() puts a mail into Anna's inbox directly. Mail ids count up from 1 within an
 * inbox, and the tests depend on that to address a mail by the order of its arrival.
 */
#include "standin/mail/Mail.h"

#include <gtest/gtest.h>

#include "rules/AwardType.h"
#include "rules/Mail.h"

namespace {
struct MailTest : testing::Test {
  Value act(Commander& who, const char* what, Value p = Value::record(), const char* method = "mail.action") {
    p["sub_act"] = what;
    return game.call(who, method, p);
  }
  Value inbox(Commander& who, int page = 1) {
    return act(who, "getlist", Value::record({{"cate_id", 1}, {"page", page}}));
  }
  Value write(const std::string& to, const std::string& content) {
    return act(boris, "addFriendMail", Value::record({{"receiver_name", to}, {"content", content}}));
  }
  void reward() {
    mail::send(game, anna, mail::Occasion::ArenaRank, 7, Value::list({awardOf(AwardType::DIAMOND, 0, 50)}));
  }

  // Stays above the two commanders, who are enlisted in it while the members are being built.
  Game game;
  Commander &anna = game.enlist("Anna"), &boris = game.enlist("Boris");
  const Value first = Value::record({{"mail_id", 1}, {"cate_id", 1}});
};

TEST_F(MailTest, AnAttachmentIsPaidOnceAndOnlyToItsReceiver) {
  const int64_t before = anna.balance(AwardType::DIAMOND);
  reward();
  EXPECT_NE(inbox(anna)["list"][0]["content"].text().find("No.7"), std::string::npos);
  // Reading the mail isn't enough to clear the red point; that takes claiming what is attached.
  EXPECT_EQ(act(anna, "setStatus", first)["red_point"]["mail"], 1);
  // The same id sent by Boris is looked up in his own mailbox, so it can't reach Anna's reward.
  EXPECT_EQ(act(boris, "receiveOneMail", first)["result"], false);
  EXPECT_EQ(act(anna, "receiveOneMail", first)["red_point"]["mail"], 0);
  EXPECT_EQ(act(anna, "setStatus", first)["status"], 2);
  EXPECT_EQ(act(anna, "receiveOneMail", first)["result"], false);
  act(anna, "receiveAllMail");
  EXPECT_EQ(anna.balance(AwardType::DIAMOND), before + 50);
}

TEST_F(MailTest, NeitherDeletingNorAFloodTakesAnAttachmentOrAnothersLetterAway) {
  reward();
  game.call(game.enlist("Carl"), "mail.action",
            Value::record({{"sub_act", "addFriendMail"}, {"receiver_name", "Anna"}, {"content", "Read this"}}));
  // With the reward and Carl's letter 122 mails arrive, more than ten pages of ten can show.
  // Boris's own letters have to make room.
  for (int i = 0; i < 120; ++i) write("Anna", "Hello");
  EXPECT_TRUE(isRefusal(act(anna, "delOneMail", first)));
  EXPECT_TRUE(isRefusal(act(anna, "delAllMails", first)));
  const Value last = inbox(anna, 10);
  EXPECT_EQ(last["nextpage"], 0);
  // The newest mail comes first, so the reward, which arrived before the others, closes the last
  // page and Carl's letter stands just above it.
  EXPECT_EQ(last["list"][9]["is_item"], 1);
  EXPECT_EQ(last["list"][8]["content"], "Read this");
}

TEST_F(MailTest, WhatIsNewToHimOutlivesTheThirtyDays) {
  // Letters get the odd ids 1, 3 and 5, and arena rewards the even ids 2, 4 and 6; the other
  // reward below becomes 7.
  for (int i = 0; i < 3; ++i) write("Anna", "Hello"), reward();
  mail::send(game, anna, mail::Occasion::WorldBossRank, 7, Value::list({awardOf(AwardType::DIAMOND, 0, 50)}));
  act(anna, "setStatus", first);
  act(anna, "receiveOneMail", Value::record({{"mail_id", 2}}));
  const auto leftAfter = [&](int64_t seconds) {
    EXPECT_TRUE(game.pull("pass " + std::to_string(seconds)));
    // Logging in is what clears out old mail; the passing of time alone isn't relied upon.
    for (Commander* commander : {&anna, &boris}) commander->did(Deed::kLoggedIn);
    Value ids = Value::list();
    for (int id = 1; id <= 7; ++id)
      if (anna["mail"]["inbox"][std::to_string(id)].exists()) ids.add(id);
    return ids;
  };
  EXPECT_EQ(leftAfter(30 * kDay - 1).size(), 7u);
  EXPECT_EQ(boris["mail"]["sent"].size(), 3u);
  // Mail 1 was read and 2 claimed, so both go. 3 and 5 are unread and stay. 4 and 6 are of one
  // kind and become a new mail with 50 + 50 diamonds, whose id lies beyond the seven looked at.
  EXPECT_EQ(leftAfter(1), Value::list({3, 5, 7})) << "the only one of its kind stays as it is";
  EXPECT_EQ(inbox(anna)["list"][0]["item"], Value::list({awardOf(AwardType::DIAMOND, 0, 100)})) << "two rewards in one";
  EXPECT_EQ(boris["mail"]["sent"].size(), 0u);
}

TEST_F(MailTest, OnlyWhatFitsIsSentAndOnlyToSomebody) {
  EXPECT_EQ(write("Nobody", "Hello")["result"], false);
  EXPECT_EQ(write("Anna", "")["result"], false);
  EXPECT_EQ(write("Anna", std::string(kLongestMail + 1, 'a'))["result"], false);
  EXPECT_EQ(write("Anna", std::string(kLongestMail, 'a'))["result"], true);
  // The three refused letters left nothing behind.
  EXPECT_EQ(inbox(anna)["list"].size(), 1u);

  // The name is matched without regard to case, and the reply and the sent letter carry its real
  // spelling.
  EXPECT_EQ(write("anna", "Hello")["receiver_name"], "Anna");
  EXPECT_EQ(inbox(anna)["list"].size(), 2u);
  EXPECT_EQ(boris["mail"]["sent"]["2"]["receiver_name"], "Anna");

  // Commander 77 wasn't enlisted here, yet he can be written to and answers within ten seconds of
  // game time.
  EXPECT_EQ(write(game.lookUp(77)->nickname(), "Hello")["result"], true);
  ASSERT_TRUE(game.pull("pass 10"));
  EXPECT_EQ(inbox(boris)["list"][0]["sender_id"], 77);
}

TEST_F(MailTest, OnlyTheFirstOfAKindBringsATelegram) {
  anna.receive(AwardType::TANK, 27, 1);
  anna.receive(AwardType::TANK, 27, 1);
  const Value mails = inbox(anna)["list"];
  ASSERT_EQ(mails.size(), 1u);
  EXPECT_EQ(mails[0]["item"][1], awardOf(AwardType::PURPLE_IRON, 0, 10));
}
}  // namespace
