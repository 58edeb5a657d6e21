// The mails of the open box, as far as its pages have been fetched. Screens remember a mail by its id, because the list
// may change while a request is under way.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/BaseModel.h"
#include "engine/Geometry.h"

namespace mail {

enum class Box { Inbox = 1, Sent, Service };

struct MailEntity {
  enum Status { Unread, Read, Received };
  explicit MailEntity(const Value& record);

  int64_t id, sender_id, status, send_time;
  // The mail's box (`cate_id`), its kind (`sub_cate_id`), its receiver, and until when it is kept (`timelimit`).
  int64_t cate_id, sub_cate_id, receiver_id, timelimit;
  bool is_item;
  std::string sender_name, title, content;
  Value receiver_name, item;
  Value response;  // the answer of customer service: `content` and `response_time`

  bool isFromSystem() const { return sender_id == 0; }
  bool hasAttachmentWaiting() const { return is_item && status != Received; }
  bool hasRedDot() const { return status == Unread || hasAttachmentWaiting(); }

  std::string getIcon() const { return status == Unread ? "Resources/mail/05.png" : "Resources/mail/04.png"; }
  Color getNameTextColor() const { return isFromSystem() && status == Unread ? Color{224, 56, 57} : Color{}; }
  Color getContentNameTextColor() const { return isFromSystem() ? Color{255, 0, 0} : Color{}; }
  std::string getSenderName() const { return sender_name; }
  std::string getReceiverName() const;
  std::string getCurContent() const;  // the text, followed by customer service's answer
};

// What the player has begun to write and neither sent nor cleared. `answers` are found by the name of the player whom
// he answers, `letters` by the name that the form began with.
struct Drafts : CommanderModel {
  struct Draft {
    std::string receiver, content;
  };
  using ByName = std::map<std::string, Draft>;
  ByName answers, letters;
};

class MailModel : public BaseModel {
 public:
  void open(Box box);  // forgets all mails: this box's pages have yet to be fetched
  Box box() const { return box_; }
  const std::vector<MailEntity>& mails() const { return mails_; }  // the newest first
  const MailEntity* find(int64_t id) const;
  // False also if the red dot tells of attachments on pages that haven't been fetched.
  bool isAllItemReceived() const;

  // --- Pages. Deleting a mail moves later ones up into pages that have been fetched already, so the last page is
  // fetched again. When the first page is fetched anew, the others that the list has follow; until then their mails
  // stay in it.

  void takePage(const Value& reply, int64_t page);
  bool isHasNextPage() const { return nextPage_ > 0; }
  int64_t getNextPage() const { return nextPage_; }
  bool isCatchingUp() const { return isCatchingUp_; }  // the next page's mails may be out of date: fetch it at once

  // --- What the server has confirmed. Ids that aren't in the list change nothing.

  void addSent(int64_t id, const Value& receiverName, const std::string& content);  // becomes the first in the list
  void updateMailStatus(int64_t id, int64_t status);
  void receiveAllMails();
  void delOneMail(int64_t id);
  void deleteAllMails();

 private:
  Box box_ = Box::Inbox;
  std::vector<MailEntity> mails_;
  int64_t nextPage_ = 1, furthestPage_ = 0;
  size_t pageSize_ = 1, deletedSincePage_ = 0;
  size_t confirmed_ = 0;  // how many mails, from the first on, are as the server last told them
  bool isCatchingUp_ = false, isRenewed_ = false, hasReceivedAll_ = false;
};

}  // namespace mail
