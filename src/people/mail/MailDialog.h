// The mailbox: the server's notices, the inbox with its attachments, the sent mails, and customer service. Beside the
// list the player reads a mail or writes one, and the buttons change with that.
#pragma once
#include "core/Pending.h"
#include "engine/Button.h"
#include "engine/TableView.h"
#include "mail/MailViews.h"
#include "ui/BaseDialog.h"
#include "ui/TabButtonGroup.h"

namespace mail {

class MailDialog : public BaseDialog {
 public:
  // `opening` may have `defaultIdx`, the tab to open with, counted from 1, and with it `name`, the receiver of new
  // mails.
  explicit MailDialog(const Value& opening);
  void onEnter() override;

 private:
  enum class Doing { Reading, Writing, Replying };

  void openTab(int tab);
  void fetchNotices();
  void fetchPage();
  void takePage(bool isFirst);
  void fillRow(MailCell& cell, int row) const;
  void tapRow(int row);

  void read(const MailEntity& mail);
  // Shows the mail that stands in the selected row now, for example after a deletion. If there are no mails, it shows
  // the form for writing.
  void readNext();
  void write();
  void turnTo(Doing doing);
  void refresh() override;

  void newMail();
  void actOnAll();
  void deleteAll();
  void deleteOrReset();
  void receiveReplyOrSend();
  void receive();
  void send();

  const MailEntity* selected() const { return selectedId_ ? mails_.find(*selectedId_) : nullptr; }
  bool offersReceiveAll() const;
  // Makes the Answer for a request. If the server has done what was asked, it shows the words `success`, unless they
  // are empty, and calls `goOn`. Otherwise it shows the words `failure`, or a general text if they are empty.
  Answer whenDone(std::function<void(const Value& reply)> goOn, std::string success = "", std::string failure = "");

  MailModel& mails_ = model<MailModel>();
  const std::string receiverName_;
  Doing doing_ = Doing::Reading;
  std::optional<int64_t> selectedId_;  // of the mail that is read or answered
  size_t selectedRow_ = 0;
  bool hasNotices_ = false, wasClaiming_ = false;
  Pending paging_;

  NoticeBoard& notices = InjectCustomView<NoticeBoard>("notice");
  Node& message = InjectView("message");
  TableView& list = InjectView<TableView>("messageList");
  ReadingPane& reading = InjectCustomView<ReadingPane>("readBg");
  WritingForm& form = InjectCustomView<WritingForm>("wirteBg");
  Button& replyBtn = InjectView<Button>("replyBtn");
  TabButtonGroup* tabs_ = nullptr;
};

}  // namespace mail
