/*
 * Keeps the open box's mails in step with the server while pages are fetched, mails are sent and
 * mails are deleted. The list has two stretches: the first `confirmed_` mails are as the server
 * last told them, and those behind are older knowledge that takePage confirms or drops. open()
 * starts from nothing, takePage fills the list, and addSent and delOneMail adjust `confirmed_` so
 * that the next page is joined at the right place.
 */
#include "mail/MailModel.h"

#include <algorithm>

#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "player/UserInfoModel.h"
#include "reddot/RedDotModel.h"

namespace mail {
namespace {
constexpr TextId kServiceAnswered = 19020_text, kCustomerService = 19021_text;
}  // namespace

MailEntity::MailEntity(const Value& record)
    : id(record["_id"].whole()),
      sender_id(record["sender_id"].whole()),
      status(record["status"].whole()),
      send_time(record["send_time"].whole()),
      cate_id(record["cate_id"].whole()),
      sub_cate_id(record["sub_cate_id"].whole()),
      receiver_id(record["receiver_id"].whole()),
      timelimit(record["timelimit"].whole()),
      is_item(record["is_item"].whole() == 1),
      sender_name(record["sender_name"].text()),
      title(record["title"].text()),
      content(record["content"].text()),
      receiver_name(record["receiver_name"]),
      item(record["item"]),
      response(record["response"]) {}

// A letter to customer service may have no receiver's name, so the name of customer service is the
// fallback.
std::string MailEntity::getReceiverName() const { return receiver_name.text(text(kCustomerService)); }

std::string MailEntity::getCurContent() const {
  if (!response["content"].exists()) return content;
  return content + "\n\n--" + text(kServiceAnswered) + response["content"].text() + "\n" +
         localTime(response["response_time"].whole(), "%Y/%-m/%-d  %-H:%-M:%-S");
}

// `pageSize_` and `deletedSincePage_` may stay as they are: with `nextPage_` at 1 delOneMail can't
// step back, and takePage sets both.
void MailModel::open(Box box) {
  box_ = box;
  mails_.clear();
  nextPage_ = 1;
  furthestPage_ = confirmed_ = 0;
  isCatchingUp_ = isRenewed_ = hasReceivedAll_ = false;
}

// The pointer goes into the vector, so it must not be kept across a change of the list.
const MailEntity* MailModel::find(int64_t id) const {
  const auto found = std::ranges::find(mails_, id, &MailEntity::id);
  return found == mails_.end() ? nullptr : &*found;
}

bool MailModel::isAllItemReceived() const {
  // After receiveAllMails, pages not yet fetched no longer count as holding attachments.
  const bool mayFollow = isHasNextPage() && !hasReceivedAll_ && model<reddot::RedDotModel>().count("mail") > 0;
  return !mayFollow && std::ranges::none_of(mails_, &MailEntity::hasAttachmentWaiting);
}

void MailModel::takePage(const Value& reply, int64_t page) {
  // A first page that comes when another page was due means that the list is being fetched anew.
  if (page == 1) isRenewed_ = nextPage_ != 1, confirmed_ = 0;
  std::vector<MailEntity> rest(mails_.begin() + std::ptrdiff_t(confirmed_), mails_.end());
  mails_.erase(mails_.begin() + std::ptrdiff_t(confirmed_), mails_.end());
  for (const Value& record : reply["list"].items())
    if (record.isRecord() && !find(record["_id"].whole())) mails_.emplace_back(record);
  confirmed_ = mails_.size();
  nextPage_ = reply["nextpage"].whole() > page ? reply["nextpage"].whole() : 0;

  // The list's old mails that stand between mails of the new page have been deleted on the server, and go. Those after
  // the new page's last mail belong to later pages, so they stay until these are fetched.
  const auto last =
      std::ranges::find_if(rest.rbegin(), rest.rend(), [this](const MailEntity& mail) { return find(mail.id); });
  // Example: the list is A B C D and the new first page brings X A C. C is the last old mail found
  // again, so `last.base()` points to D, which is kept, while B goes. If none is found again, the
  // whole rest stays. Without a next page nothing of it does.
  if (isHasNextPage()) mails_.insert(mails_.end(), last.base(), rest.end());
  isCatchingUp_ = isHasNextPage() && (isRenewed_ ? confirmed_ < mails_.size() : page <= furthestPage_);
  isRenewed_ = isRenewed_ && isCatchingUp_;
  furthestPage_ = std::max(furthestPage_, page);
  // At least 1, because delOneMail divides by it.
  pageSize_ = std::max<size_t>(reply["list"].size(), 1);
  deletedSincePage_ = 0;
}

void MailModel::addSent(int64_t id, const Value& receiverName, const std::string& content) {
  const auto& writer = player::commander();
  mails_.emplace(mails_.begin(), Value::record({{"_id", id},
                                                {"cate_id", int(Box::Sent)},
                                                {"sender_id", writer.uid()},
                                                {"sender_name", writer.name()},
                                                {"receiver_name", receiverName},
                                                {"content", content},
                                                {"send_time", serverTime()},
                                                {"status", int(MailEntity::Read)}}));
  // Without this, the last confirmed mail would slip into the unconfirmed stretch and could be
  // dropped by the next page.
  ++confirmed_;
}

void MailModel::updateMailStatus(int64_t id, int64_t status) {
  // A mail's status never goes back: the answer to "read" may come after its attachment has been collected.
  for (MailEntity& mail : mails_)
    if (mail.id == id) mail.status = std::max(mail.status, status);
}

void MailModel::receiveAllMails() {
  for (MailEntity& mail : mails_) mail.status = MailEntity::Received;
  hasReceivedAll_ = true;
}

void MailModel::delOneMail(int64_t id) {
  const MailEntity* mail = find(id);
  if (!mail) return;
  const auto place = mail - mails_.data();
  if (size_t(place) < confirmed_) --confirmed_;
  mails_.erase(mails_.begin() + place);
  // With 10 mails a page, the 1st deletion steps back one page, the 2nd to 10th don't, and the
  // 11th does again. A `nextPage_` of 0, the end of the box, stays 0.
  if (deletedSincePage_++ % pageSize_ == 0 && nextPage_ > 1) --nextPage_;
}

void MailModel::deleteAllMails() { open(box_); }

}  // namespace mail
