/*
 * Runs the mailbox: a notice tab and three boxes of mails, with a pane beside the list for reading
 * or writing. mails_ holds the open box, while doing_, selectedId_ and selectedRow_ say what the
 * pane shows. Opening a tab resets these and fetches a page. Answers and changes of the model end
 * in refresh(), which redraws list and buttons and opens another mail if the selected one is gone.
 * The same buttons change their meaning with box and state, so captions and handlers must test the
 * same conditions.
 */
#include "mail/MailDialog.h"

#include <algorithm>

#include "core/GuideGate.h"
#include "core/TextUtil.h"
#include "engine/Motion.h"
#include "mail/MailService.h"
#include "reddot/RedDotCommand.h"
#include "reddot/RedDotType.h"
#include "ui/Alert.h"
#include "ui/DialogStyle.h"

namespace mail {
using namespace reddot;

namespace {
constexpr TextId kNotices = 19002_text, kInbox = 19003_text, kSent = 19004_text, kService = 19005_text;
constexpr TextId kNothingToDelete = 19006_text, kClaimFirst = 19007_text;
constexpr TextId kWasSent = 19022_text, kNotSent = 19023_text, kDone = 19024_text, kFailed = 19025_text;
constexpr TextId kAttention = 9004_text, kCancel = 9005_text, kConfirm = 9006_text, kAskDeleteAll = 124001_text;

constexpr int kNoticeTab = 0;  // the other tabs have the numbers of their boxes (enum Box)
constexpr Point kPaneAt{643, 258}, kPaneFrom{1150, 258};
constexpr float kSlideTime = 0.5f, kNoticeDelay = 0.1f;

std::string caption(const char* name) { return fillIn("Resources/common/txt/%s.png", name); }
}  // namespace

// The name is taken only if the opening also names a tab. It is kept for the dialog's life, and
// write() puts it into each blank form outside the service box.
MailDialog::MailDialog(const Value& opening)
    : BaseDialog("view/mail/MailDialog"), receiverName_(opening["defaultIdx"].exists() ? opening["name"].text() : "") {
  auto& frame = addView<DialogStyle2>(
      {.size = {895, 600}, .titleUrl = "Resources/common/title/mail_title.png", .onClose = [this] { dismiss(); }});
  OnClick("newMessageBtn", [this] { newMail(); });
  OnClick("allOperationBtn", [this] { actOnAll(); });
  OnClick("delteleBtn", [this] { deleteOrReset(); });
  OnClick(replyBtn, [this] { receiveReplyOrSend(); });
  // While more pages exist, the table has one row beyond the mails. fillRow() gives it no mail,
  // and tapRow() fetches the next page from it.
  list.show({.count = [this] { return int(mails_.mails().size()) + mails_.isHasNextPage(); },
             .size = {385, 103},
             .make = [] { return create<MailCell>(); },
             .fill = [this](Node& cell, int row) { fillRow(viewOf<MailCell>(cell), row); },
             .tap = [this](int row) { tapRow(row); }});
  const std::vector labels{text(kNotices), text(kInbox), text(kSent), text(kService)};
  // defaultIdx counts from 1 and the tabs from 0: 3 opens tab 2, the sent mails with their form.
  // Values outside the range are clamped, so 9 opens the last tab.
  const int first = int(std::clamp<int64_t>(opening["defaultIdx"].whole(), 1, std::ssize(labels))) - 1;
  tabs_ = &addViewTo<TabButtonGroup>(
      InjectView("tabs"),
      {.tabs = labels, .onChosen = [this](int tab) { openTab(tab); }, .size = kWideTabRoom, .idx = first});

  auto& targets = guideGate().targets;
  targets["inbox"] = tabs_->btns[int(Box::Inbox)]->node();
  targets["collect the attachment"] = replyBtn;
  targets["close the mail"] = frame.closeBtn;
}

void MailDialog::onEnter() {
  RedDotCommand::addSignal(RedDotType::M_TAB, tabs_->btns[int(Box::Inbox)]->node());
  RedDotCommand::addSignal(RedDotType::M_TAB_4, tabs_->btns[int(Box::Service)]->node());
}

// --- Tabs and the list

void MailDialog::openTab(int tab) {
  notices.node().setVisible(tab == kNoticeTab);
  message.setVisible(tab != kNoticeTab);
  if (tab == kNoticeTab) {
    node().run(Sequence(Wait(kNoticeDelay), Call([this] { fetchNotices(); })));
    return;
  }
  mails_.open(Box(tab));
  // The old selection has to go before the pane is drawn, since it belongs to the box that was
  // open before.
  selectedId_.reset();
  selectedRow_ = 0;
  list.scrollTo({});
  // The inbox starts with an empty reading pane until its mails arrive; the other boxes start with
  // a form.
  if (mails_.box() == Box::Inbox) {
    reading.render(nullptr, Box::Inbox);
    turnTo(Doing::Reading);
  } else {
    write();
  }
  fetchPage();
}

void MailDialog::fetchNotices() {
  if (hasNotices_) return;
  MailService::getNoticeList({life(), [this](const Value&) {
                                // The mark is set by the answer and not by the request, so the tab
                                // asks again when reopened until the notices have come.
                                hasNotices_ = true;
                                notices.refresh();
                              }});
}

void MailDialog::fetchPage() {
  // Whether this is the first page must be noted before asking, because the list is no longer
  // empty when the answer arrives. Only the first page of the inbox opens a mail; later ones leave
  // the pane alone.
  const auto take = [this, isFirst = mails_.mails().empty()](const Value&) { takePage(isFirst); };
  MailService::getMaillist(paging_.until({life(), take}));
}

void MailDialog::takePage(bool isFirst) {
  if (isFirst && mails_.box() == Box::Inbox) readNext();
  refresh();
}

void MailDialog::fillRow(MailCell& cell, int row) const {
  const MailEntity* mail = row < std::ssize(mails_.mails()) ? &mails_.mails()[row] : nullptr;
  cell.render(mail, mails_.box());
  cell.setSelected(mail && mail->id == selectedId_);
}

void MailDialog::tapRow(int row) {
  if (row < std::ssize(mails_.mails()))
    read(mails_.mails()[row]);
  else
    fetchPage();
}

// --- Reading and writing

void MailDialog::read(const MailEntity& mail) {
  selectedId_ = mail.id;
  // The row is worked out from the address, so `mail` must be an element of mails_.mails() and not
  // a copy.
  selectedRow_ = size_t(&mail - mails_.mails().data());
  reading.render(&mail, mails_.box());
  turnTo(Doing::Reading);
  if (mail.status == MailEntity::Unread && mails_.box() != Box::Sent)
    MailService::changeMailStatus(mail.id, {life(), [this](const Value&) { refresh(); }});
}

// After a deletion the same row holds the next mail. If the last of five was deleted, row 4 is cut
// to 3 and the new last mail opens. An empty box leads to the form.
void MailDialog::readNext() {
  if (mails_.mails().empty())
    write();
  else
    read(mails_.mails()[std::min(selectedRow_, mails_.mails().size() - 1)]);
}

void MailDialog::write() {
  selectedId_.reset();
  if (mails_.box() == Box::Service)
    form.addressService();
  else
    form.blank(receiverName_);
  turnTo(Doing::Writing);
}

// Writing and replying share the form, so going from one to the other doesn't slide. The pane
// slides in only if it was hidden.
void MailDialog::turnTo(Doing doing) {
  doing_ = doing;
  Node& pane = doing == Doing::Reading ? reading.node() : form.node();
  if (!pane.visible()) {
    reading.node().setVisible(doing == Doing::Reading);
    form.node().setVisible(doing != Doing::Reading);
    pane.stopMotions();
    pane.setPosition(kPaneFrom);
    pane.run(MoveTo(kSlideTime, kPaneAt));
  }
  refresh();
}

// This can call itself through readNext(), read() and turnTo(). That ends because read() has by
// then selected a mail that exists, or write() has left the reading state.
void MailDialog::refresh() {
  if (!message.visible()) return;  // the notices lie open: no mail may be read unseen
  if (mails_.isCatchingUp() && !paging_) fetchPage();
  // Opens the next mail if the one that was being read has been deleted, or the first one if the inbox has only just
  // come.
  if (doing_ == Doing::Reading && !selected() && (selectedId_ || !mails_.mails().empty())) return readNext();
  list.reload();
  InjectView("listEmptyTips").setVisible(mails_.mails().empty() && !mails_.isHasNextPage());
  const bool isClaiming = offersReceiveAll();
  // The button has just turned from claiming into deleting.
  if (std::exchange(wasClaiming_, isClaiming) && !isClaiming)
    InjectView("allOperationBtn").rest();  // a double tap on "claim all" must not delete all as well
  InjectView<Sprite>("all_op_title").setPicture(caption(isClaiming ? "quanbulingqu" : "quanbushanchu"));
  InjectView<Sprite>("delete_title").setPicture(caption(doing_ == Doing::Writing ? "chongzhi" : "shanchu"));

  // `mail` stays null outside the inbox, so nothing can be claimed, answered or stamped there.
  const MailEntity* mail = mails_.box() == Box::Inbox ? selected() : nullptr;
  const bool isReceive = mail && (mail->hasAttachmentWaiting() || mail->isFromSystem());
  // Writing and replying can always be sent from here. In reading, the button works for a waiting
  // attachment or for a mail that a player sent; a system mail with nothing to claim leaves it
  // grey.
  const bool isPossible = doing_ != Doing::Reading || (mail && (mail->hasAttachmentWaiting() || !mail->isFromSystem()));
  const bool isStamped = mail && mail->item.size() && mail->status == MailEntity::Received;
  auto& title = InjectView<Sprite>("reply_title");
  title.setPicture(caption(doing_ == Doing::Writing ? "fasong" : isReceive ? "lingqu" : "huifu"));
  title.setGrey(!isPossible);
  replyBtn.setBright(isPossible);
  replyBtn.setTouchable(isPossible);
  replyBtn.setVisible(!isStamped);
  InjectView("hasReceiveTip").setVisible(isStamped);

  // The guide's steps count as done only when the inbox has really loaded: an empty list with a
  // page still to come proves nothing. With no attachment to collect, that step is passed as well,
  // so the guide can't wait for it.
  if (mails_.box() != Box::Inbox || (mails_.mails().empty() && mails_.isHasNextPage())) return;
  guideGate().done("inbox");
  if (!mail || !mail->hasAttachmentWaiting()) guideGate().done("collect the attachment");
}

bool MailDialog::offersReceiveAll() const { return mails_.box() == Box::Inbox && !mails_.isAllItemReceived(); }

// --- The buttons

Answer MailDialog::whenDone(std::function<void(const Value&)> goOn, std::string success, std::string failure) {
  // An empty `failure` falls back to the general text, and an empty `success` shows no hint.
  // `goOn` runs only if the server reports success.
  return {life(), [=](const Value& reply) {
            if (!MailService::isDone(reply)) return hint(failure.empty() ? text(kFailed) : failure);
            if (!success.empty()) hint(success);
            goOn(reply);
          }};
}

// In the service box the form opens in place. Elsewhere a reader is sent to the tab of sent mails,
// which opens with a form; a form that is already open keeps its words.
void MailDialog::newMail() {
  if (mails_.box() == Box::Service) {
    write();
  } else if (doing_ == Doing::Reading) {
    tabs_->switchTo(int(Box::Sent));
  }
}

void MailDialog::actOnAll() {
  // This is the same test that chooses the caption in refresh(), so the button does what it says.
  if (offersReceiveAll())
    return MailService::receiveAllMails(whenDone([this](const Value& reply) {
      if (!reply["award"].size()) hint(text(kDone));
      refresh();
    }));
  if (mails_.mails().empty()) return hint(text(kNothingToDelete));
  alert().show({.title = text(kAttention),
                .content = text(kAskDeleteAll),
                .size = {533, 250},
                .flags = {{text(kCancel)}, {text(kConfirm)}},
                .btnClickFunc = guarded(life(), [this](int button) {
                  // Button 1 is the second flag, the confirmation; the first one cancels.
                  if (button == 1) deleteAll();
                })});
}

void MailDialog::deleteAll() {
  // Opening the same tab again drops the selection and loads the box afresh.
  MailService::deleteAllMails(whenDone([this](const Value&) { openTab(int(mails_.box())); }, text(kDone)));
}

void MailDialog::deleteOrReset() {
  // Only a new mail can be reset. During a reply the button still deletes the mail that is being
  // answered.
  if (doing_ == Doing::Writing) return form.reset();
  const MailEntity* mail = selected();
  if (!mail) return hint(text(kNothingToDelete));
  // Outside the service box a mail can't be deleted before its attachment is claimed.
  if (mails_.box() != Box::Service && mail->hasAttachmentWaiting()) return hint(text(kClaimFirst));
  const auto showNext = [this](const Value&) {
    InjectView("delteleBtn").rest();  // a double tap would delete the next mail, too
    readNext();
  };
  MailService::delOneMail(mail->id, whenDone(showNext, text(kDone)));
}

void MailDialog::receiveReplyOrSend() {
  if (doing_ != Doing::Reading) return send();
  const MailEntity* mail = selected();
  if (!mail) return;
  // A waiting attachment comes first: a player's mail can be answered only after it is claimed.
  if (mail->hasAttachmentWaiting()) return receive();
  form.addressReply(mail->getSenderName());
  turnTo(Doing::Replying);
}

void MailDialog::receive() {
  MailService::receiveOneMail(*selectedId_, whenDone([this](const Value&) { refresh(); }));
}

void MailDialog::send() {
  if (!form.check()) return;
  const auto showSent = [this](const Value&) {
    form.clearText();
    // From the sent or service box the newest view starts at the top row. After a reply in the
    // inbox the row is kept, so the player returns to the mail that he answered.
    if (mails_.box() != Box::Inbox) list.scrollTo({}), selectedRow_ = 0;
    readNext();
  };
  if (mails_.box() == Box::Service)
    MailService::toCustomerService(form.content(), whenDone(showSent, text(kDone)));
  else
    MailService::toFriendMail(form.receiver(), form.content(), whenDone(showSent, text(kWasSent), text(kNotSent)));
}

}  // namespace mail
