// What the mailbox asks of the server, always about the box that is open. The `result` of a reply tells whether a mail
// was sent, collected or deleted; only then has the model changed.
#pragma once
#include <string>

#include "core/Http.h"

namespace mail::MailService {

inline bool isDone(const Value& reply) { return reply["result"].exists() && reply["result"] != Value(false); }

void getNoticeList(Answer answer);
void getMaillist(Answer answer);                   // the next page
void changeMailStatus(int64_t id, Answer answer);  // it has been read

// These credit and show the awards.
void receiveOneMail(int64_t id, Answer answer);
void receiveAllMails(Answer answer);

void delOneMail(int64_t id, Answer answer);
void deleteAllMails(Answer answer);

void toFriendMail(const std::string& receiverName, const std::string& content, Answer answer);
void toCustomerService(const std::string& content, Answer answer);

}  // namespace mail::MailService
