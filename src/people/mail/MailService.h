// The mailbox's requests. Mails are fetched, marked and deleted in the open box. The reply's `result` tells whether a
// mail has been sent, collected or deleted. If it hasn't, the model stays as it was.
#pragma once
#include <string>

#include "core/Http.h"

namespace mail::MailService {

inline bool isDone(const Value& reply) { return reply["result"].exists() && reply["result"] != Value(false); }

void getNoticeList(Answer answer);
void getMaillist(Answer answer);                   // fetches the next page of mails
void changeMailStatus(int64_t id, Answer answer);  // marks the mail as read

// Collects the attachments of one mail or of all, credits the awards and shows them.
void receiveOneMail(int64_t id, Answer answer);
void receiveAllMails(Answer answer);

void delOneMail(int64_t id, Answer answer);
void deleteAllMails(Answer answer);

void toFriendMail(const std::string& receiverName, const std::string& content, Answer answer);
void toCustomerService(const std::string& content, Answer answer);

}  // namespace mail::MailService
