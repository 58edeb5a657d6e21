// The mail of the box that is open, as far as its pages have come. Mails are known by their ids, for the list may
// change while a request is out.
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
  int64_t cate_id, sub_cate_id, receiver_id, timelimit;  // its box, its kind, and until when it is kept
  bool is_item;
  std::string sender_name, title, content;
  Value receiver_name, item;
  Value response;  // of customer service: `content` and `response_time`

  bool isFromSystem() const { return sender_id == 0; }
  bool hasAttachmentWaiting() const { return is_item && status != Received; }
  bool hasRedDot() const { return status == Unread || hasAttachmentWaiting(); }

  std::string getIcon() const { return status == Unread ? "Resources/mail/05.png" : "Resources/mail/04.png"; }
  Color getNameTextColor() const { return isFromSystem() && status == Unread ? Color{224, 56, 57} : Color{}; }
  Color getContentNameTextColor() const { return isFromSystem() ? Color{255, 0, 0} : Color{}; }
  std::string getSenderName() const { return sender_name; }
  std::string getReceiverName() const;
  std::string getCurContent() const;  // with the answer of customer service
};

class MailModel : public BaseModel {
 public:
  void open(Box box);  // none of its pages has come yet
  Box box() const { return box_; }
  const std::vector<MailEntity>& mails() const { return mails_; }  // the newest first
  const MailEntity* find(int64_t id) const;
  bool isAllItemReceived() const;  // also on the pages that haven't come, as far as the red dot tells

  // What he has begun to write and neither sent nor cleared: the answers by the name of whom he answers, and the
  // letters by the name that stood in the blank form.
  struct Draft {
    std::string receiver, content;
  };
  std::map<std::string, Draft> answers, letters;

  // --- Pages. Deleting moves mails up into pages that have come already, so those are asked for again. When the first
  // page comes out of its turn, all that are held begin anew: each mail stays until the page where it stood has come.

  void takePage(const Value& reply, int64_t page);
  bool isHasNextPage() const { return nextPage_ > 0; }
  int64_t getNextPage() const { return nextPage_; }
  bool isCatchingUp() const { return isCatchingUp_; }  // the last page had come before, and another one follows

  // --- What the server has confirmed. An id that isn't held changes nothing.

  void addSent(int64_t id, const Value& receiverName, const std::string& content);  // on top
  void updateMailStatus(int64_t id, int64_t status);
  void receiveAllMails();
  void delOneMail(int64_t id);
  void deleteAllMails();

 private:
  Box box_ = Box::Inbox;
  std::vector<MailEntity> mails_;
  int64_t nextPage_ = 1, furthestPage_ = 0;
  size_t pageSize_ = 1, deletedSincePage_ = 0;
  size_t confirmed_ = 0;  // so many from the top are as their pages last told
  bool isCatchingUp_ = false, isRenewed_ = false, hasReceivedAll_ = false;
};

}  // namespace mail
