/*
 * Sends the mailbox's requests and carries the replies into MailModel. A request describes its
 * change to the model as a `Take`; whenDone() holds it back unless the server reports success, and
 * taken() ties it to the box that was open when the request was made. taken() also passes on
 * awards and red dots, which don't depend on the open box. The caller's Answer goes to Http
 * separately, so the screen's reaction stays apart from the change to the model.
 */
#include "mail/MailService.h"

#include "account/NoticeList.h"
#include "award/AwardCommand.h"
#include "core/EventUtil.h"
#include "core/GuideGate.h"
#include "mail/MailModel.h"
#include "reddot/RedDotModel.h"

namespace mail::MailService {
namespace {
using Take = std::function<void(MailModel& mails, const Value& reply)>;

bool isService() { return model<MailModel>().box() == Box::Service; }
// The inbox and the sent mails share one method, so requests that concern a whole box also have to
// name its `cate_id`.
const char* methodOfBox() { return isService() ? "mail.gmaction" : "mail.action"; }

// Counts that the flags don't name stay as they are, but the event is sent even if neither is
// named.
void updateMailRedDot(const Value& flags) {
  if (!flags.exists()) return;
  for (const char* flag : {"mail", "gmmail"})
    if (flags[flag].exists()) model<reddot::RedDotModel>().correct(flag, flags[flag]);
  EventUtil::dispatch(EventUtil::MAIL_NEW);
}

// Handles a reply. If another box has been opened meanwhile, the list of mails isn't changed, but awards and red dots
// are still taken.
auto taken(Take take) {
  // The box is noted here, when the request is built, and compared with the open one when the
  // reply arrives. The red dots come last, so listeners to their event find the list and the
  // awards already updated.
  return [take, box = model<MailModel>().box()](const Value& reply) {
    if (auto& mails = model<MailModel>(); mails.box() == box) take(mails, reply);
    if (isDone(reply)) {
      award::AwardCommand::add(reply["award"]);
      award::AwardCommand::show(reply["award"]);
    }
    updateMailRedDot(reply["red_point"]);
  };
}

void send(const char* method, const char* act, Value p, Take take, Answer answer, bool showLoading = true) {
  p["sub_act"] = act;
  Http::send(method, p, taken(std::move(take)), std::move(answer), {.showLoading = showLoading});
}

// Fetching a page and marking a mail as read go without this wrapper: they use the reply without
// looking at `result`.
Take whenDone(Take take) {
  return [take](MailModel& mails, const Value& reply) {
    if (isDone(reply)) take(mails, reply);
  };
}

// Adds a sent mail to the list of sent mails, if that is open. The server tells the receiver's name as he writes it
// himself; the player may have typed it differently.
Take addSent(const Value& typedName, const std::string& content) {
  // Captures copies, since the caller's strings may be gone when the reply comes. Beside the sent
  // mails, the box of customer service takes the mail too.
  return whenDone([=](MailModel& mails, const Value& reply) {
    const Value& told = reply["receiver_name"];
    if (mails.box() != Box::Inbox) mails.addSent(reply["id"].whole(), told.exists() ? told : typedName, content);
  });
}
}  // namespace

// Needs no taken(): the notices have their own model and belong to no box.
void getNoticeList(Answer answer) {
  const auto take = [](const Value& reply) { model<account::NoticeList>().notices = reply["list"]; };
  Http::ask("Announcement.getList", Value::record(), take, std::move(answer));
}

void getMaillist(Answer answer) {
  // There must be a next page, otherwise this is 0. The number is fixed now and handed to takePage
  // with the reply, because a deletion in between may change getNextPage().
  const int64_t page = model<MailModel>().getNextPage();
  Value p = Value::record(
      {{"sub_act", "getlist"}, {"page", page}, {"cate_id", model<MailModel>().box() == Box::Sent ? 2 : 1}});
  if (!isService()) p["ftue"] = guideGate().bigStep();
  const auto take = [page](MailModel& mails, const Value& reply) { mails.takePage(reply, page); };
  Http::ask(methodOfBox(), p, taken(take), std::move(answer), {.isRepeated = page == 1});
}

// The status comes from the reply, but updateMailStatus keeps the higher one: if the attachment
// has been collected meanwhile (2), a late "read" (1) changes nothing.
void changeMailStatus(int64_t id, Answer answer) {
  const auto take = [id](MailModel& mails, const Value& reply) { mails.updateMailStatus(id, reply["status"].whole()); };
  send(isService() ? "Mail.gmAction" : "mail.action", "setStatus", Value::record({{"mail_id", id}}), take,
       std::move(answer), isService());
}

// The new status is set here rather than read from the reply, so whenDone is needed to keep a
// refused mail collectable.
void receiveOneMail(int64_t id, Answer answer) {
  const auto take = [id](MailModel& mails, const Value&) { mails.updateMailStatus(id, MailEntity::Received); };
  send("mail.action", "receiveOneMail", Value::record({{"mail_id", id}, {"ftue", guideGate().bigStep()}}),
       whenDone(take), std::move(answer));
}

void receiveAllMails(Answer answer) {
  // Goes past send() because a step must follow taken(): the reply's `red_point` may set the count
  // for "mail", and the 0 has to be written after it to last.
  const auto take = taken(whenDone([](MailModel& mails, const Value&) { mails.receiveAllMails(); }));
  const auto takeAndUnmark = [take](const Value& reply) {
    take(reply);
    model<reddot::RedDotModel>().correct("mail", 0);  // nothing new is left in the inbox, whatever the reply tells
  };
  Http::send("mail.action", Value::record({{"sub_act", "receiveAllMail"}}), takeAndUnmark, std::move(answer));
}

void delOneMail(int64_t id, Answer answer) {
  const auto take = [id](MailModel& mails, const Value&) { mails.delOneMail(id); };
  send(methodOfBox(), "delOneMail", Value::record({{"mail_id", id}}), whenDone(take), std::move(answer));
}

void deleteAllMails(Answer answer) {
  // For customer service the method already names the box, so send() has just the `sub_act` to
  // add.
  const Value p = isService() ? Value() : Value::record({{"cate_id", int(model<MailModel>().box())}});
  const auto take = [](MailModel& mails, const Value&) { mails.deleteAllMails(); };
  send(methodOfBox(), "delAllMails", p, whenDone(take), std::move(answer));
}

// Checks neither for empty words nor for length; WritingForm::check() has these rules.
void toFriendMail(const std::string& receiverName, const std::string& content, Answer answer) {
  send("mail.action", "addFriendMail", Value::record({{"receiver_name", receiverName}, {"content", content}}),
       addSent(receiverName, content), std::move(answer));
}

// Hands addSent an empty name. Unless the server tells one, the mail is then listed under the name
// of customer service, by way of getReceiverName.
void toCustomerService(const std::string& content, Answer answer) {
  send("mail.gmaction", "sendMail", Value::record({{"title", ""}, {"content", content}}), addSent({}, content),
       std::move(answer));
}

}  // namespace mail::MailService
