/*
 * Feeds a mail model with pages cut from a shrinking list of ids and checks that both end up with
 * the same mails in the same order. Pages plays the server: it cuts the page the model asks for
 * out of the ids as they now stand, so each deletion moves later mails towards earlier pages.
 */
#include "mail/MailModel.h"

#include <gtest/gtest.h>

#include <numeric>

namespace mail {
namespace {
// The server's mails of one box, in pages of ten.
struct Pages {
  explicit Pages(int count) : ids(count) { std::iota(ids.begin(), ids.end(), 1); }
  void deliver(MailModel& mails) const { deliver(mails, mails.getNextPage()); }
  void deliver(MailModel& mails, int64_t page) const {
    Value list = Value::list();
    for (int64_t i = (page - 1) * 10; i < std::min<int64_t>(page * 10, ids.size()); ++i)
      list.add(Value::record({{"_id", ids[i]}}));
    // A next page of 0 ends the list: of 45 mails, page 4 names 5, since 40 < 45, and page 5 names
    // 0.
    mails.takePage(Value::record({{"list", list}, {"nextpage", page * 10 < std::ssize(ids) ? page + 1 : 0}}), page);
  }
  std::vector<int64_t> ids;
};

std::vector<int64_t> idsOf(const MailModel& mails) {
  std::vector<int64_t> ids;
  for (const MailEntity& mail : mails.mails()) ids.push_back(mail.id);
  return ids;
}

TEST(MailModelTest, DeletingBetweenPagesNeitherSkipsNorRepeatsAMail) {
  // With pages 1 and 2 held and mail 1 deleted, mail 21 moves up into page 2, so going straight on
  // to page 3 would skip it.
  for (const int deleted : {0, 1, 10, 11, 20}) {
    Pages server(45);
    MailModel mails;
    server.deliver(mails);
    server.deliver(mails);
    for (int id = 1; id <= deleted; ++id) {
      std::erase(server.ids, id);
      mails.delOneMail(id);
    }
    while (mails.isHasNextPage()) server.deliver(mails);
    EXPECT_EQ(idsOf(mails), server.ids) << deleted << " deleted";
  }
}

TEST(MailModelTest, TheFirstPageAskedAnewBringsTheOthersThatWereHeld) {
  for (const int held : {1, 3, 5}) {
    Pages server(45);
    MailModel mails;
    for (int page = 1; page <= held; ++page) server.deliver(mails);
    const std::vector<int64_t> before = idsOf(mails);
    for (const int deleted : {5, 25, 45}) std::erase(server.ids, deleted);
    server.deliver(mails, 1);
    // With three pages held, the new page 1 lacks 5 and ends with 11, which was held already, so
    // 30 become 29. With one page held, 11 is new and makes up for 5.
    EXPECT_EQ(idsOf(mails).size(), before.size() - (held == 1 ? 0 : 1)) << "none leaves before its page has come";
    while (mails.isCatchingUp()) server.deliver(mails);
    const size_t all = std::min(server.ids.size(), before.size());
    EXPECT_EQ(idsOf(mails), std::vector(server.ids.begin(), server.ids.begin() + std::ptrdiff_t(all))) << held;
  }
}

TEST(MailModelTest, ALateStatusTouchesNeitherANeighbourNorACollectedMail) {
  MailModel mails;
  Pages(3).deliver(mails);
  mails.delOneMail(1);
  mails.updateMailStatus(3, MailEntity::Received);
  for (const int id : {1, 3}) mails.updateMailStatus(id, MailEntity::Read);
  EXPECT_EQ(mails.find(2)->status, MailEntity::Unread);
  EXPECT_EQ(mails.find(3)->status, MailEntity::Received);
}
}  // namespace
}  // namespace mail
