/*
 * Draws the mailbox's parts: the rows of the list, the notices, the mail being read and the form
 * for writing. Rows and reading pane are given a mail or null, and null is a state of its own: a
 * row then offers more mails and the pane hides its parts. The pane remembers the mail's id and
 * looks it up again on refresh. The form saves what is typed as a draft under `addressed_`, which
 * address() sets before it fills the fields, so a text begun earlier returns when the same
 * receiver is addressed.
 */
#include "mail/MailViews.h"

#include "account/NoticeList.h"
#include "award/AwardList.h"
#include "core/InternationalUtil.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "reddot/RedDot.h"
#include "rules/Mail.h"

namespace mail {
using award::AwardList;

namespace {
constexpr TextId kTo = 19010_text, kFrom = 19016_text;
constexpr TextId kEnterName = 19001_text, kTellService = 19018_text, kServiceDesk = 19019_text;
constexpr TextId kNoReceiver = 19012_text, kNoText = 19013_text, kReceiverTooLong = 19014_text,
                 kTextTooLong = 19015_text;

// In the inbox the other party is the sender; in the other boxes the player wrote the mail, so it
// is the receiver.
std::string otherPartyOf(const MailEntity& mail, Box box) {
  return box == Box::Inbox ? mail.getSenderName() : mail.getReceiverName();
}

// Shows as many words as fit on one line of this width.
void setLine(Label& label, std::string_view words, float width, const std::string& ending = "") {
  // Bounds the loop below, which lays the label out again for each character it drops: a mail of
  // 2000 characters takes at most 60 rounds. The number must stay above what the widest line
  // holds, or words would be cut without the "…".
  constexpr size_t kMostThatFit = 60;
  const std::string start = substring(words, 1, std::min(characterCount(words), kMostThatFit));
  // A line break becomes one blank, also when it is written as "\r\n".
  const std::string line = replaceAll(replaceAll(start, "\n", " "), "\r", "");
  label.setText(line + ending);
  // Drops characters from the end until the line fits, so "[Alexander]" may become "[Alexan…]".
  // The ending is part of what is measured. If not even one character fits, the label is left
  // empty, which also ends the loop for a width below zero.
  for (int64_t kept = characterCount(line); kept > 0 && label.size().width > width;)
    label.setText(--kept > 0 ? charactersFrom(line, 1, kept) + "…" + ending : "");
}

Own<TextBox> makeReceiverField() {
  const float fontSize = InternationalUtil::getMailDialogReceiverNameFontSize();
  Own<TextBox> field = make<TextBox>(Size{300, 44}, TextStyle{.size = fontSize});
  field->name = "receiverName";
  field->setAnchor({0, 0.5f});
  field->setPosition({InternationalUtil::getMailDialogReceiverNameX(), 299});
  field->setPlaceholder(text(kEnterName), {.size = fontSize, .color = {170, 170, 160}});
  return field;
}

// A notice. Its parts stand one below the other, beginning at the cell's position.
struct NoticeCell : BaseView {
  // `height` grows downwards while positions grow upwards, hence the minus signs. A label's text
  // must be set before its size is read: if the title is 30 high, the content begins at -(30 + 23)
  // = -53. NoticeBoard uses the final height to place the next cell.
  explicit NoticeCell(const Value& notice) : BaseView("view/mail/NoticeCell") {
    for (const auto& [field, gap] : {std::pair("title", 23), {"content", 13}, {"inscribe", 5}, {"create_time", 35}}) {
      auto& label = InjectView<Label>(field);
      label.setText(notice[field].text());
      label.setPosition({label.position().x, -height});
      height += label.size().height + gap;
    }
    Node& separator = InjectView("separator");
    separator.setPosition({separator.position().x, -height});
    height += separator.size().height + 10;
  }
  float height = 0;
};
}  // namespace

// The red dot is made once here and render() just shows or hides it, since a cell may be rendered
// many times.
MailCell::MailCell() : BaseView("view/mail/MailCell") {
  auto& mark = mailParts.add(make<reddot::RedDot>());
  mark.name = "new";
  mark.setPosition(icon.position() + Point{22, 24});
  mark.update(true);
  mark_ = mark;
  preview.setVisible(InternationalUtil::isShowMailContents());
}

void MailCell::render(const MailEntity* mail, Box box) {
  constexpr float kLine = 260, kGap = 10;
  mailParts.setVisible(mail);
  more.setVisible(!mail);
  if (!mail) return;
  icon.setPicture(mail->getIcon());
  mark_->setVisible(mail->hasRedDot());
  title.setColor(mail->getNameTextColor());
  setLine(title, "[" + otherPartyOf(*mail, box), kLine, "]");
  InjectView<Label>("date").setText(mail->send_time ? localTime(mail->send_time, "%Y-%m-%d  %H:%M") : "");
  if (!preview.visible()) return;
  // The preview gets what the title leaves, so the title has to be set first. A title 100 wide
  // leaves 260 - 110 = 150. One that fills the line leaves -10, and setLine then empties the
  // preview.
  const float taken = title.size().width + kGap;
  preview.setPosition(title.position() + Point{taken, 0});
  setLine(preview, mail->content, kLine - taken);
}

// Builds the cells anew from the model, so the old ones are removed first.
void NoticeBoard::refresh() {
  auto& board = InjectView<ScrollView>("scrollView");
  board.content().removeChildren();
  Node& column = board.content().add(make<Node>());
  float depth = 20;
  for (const Value& notice : model<account::NoticeList>().notices.items()) {
    auto& cell = addViewTo<NoticeCell>(column, notice);
    cell.node().setPosition({0, -depth});
    depth += cell.height;
  }
  // The content is at least as high as the board, and the column hangs from its top. Cells of 100
  // and 150 give a depth of 270; on a board 400 high they still begin at the top, with the 130
  // left over below them.
  const float height = std::max(depth, board.size().height);
  board.setContentSize({board.size().width, height});
  column.setPosition({0, height});
}

void ReadingPane::render(const MailEntity* mail, Box box) {
  parts.setVisible(mail);
  // Forgotten before the check for null, so that refresh() can't bring back a mail that is no
  // longer shown.
  shownId_.reset();
  if (!mail) return;
  shownId_ = mail->id;
  InjectView<Label>("sendTitle").setText(text(box == Box::Inbox ? kFrom : kTo));
  otherParty.setColor(mail->getContentNameTextColor());
  setLine(otherParty, otherPartyOf(*mail, box), 300);
  // The text gets less room if the attachment's shelf has to stand below it.
  showText(mail->getCurContent(), mail->item.size() ? 124 : 260);
  showAttachment(mail->item);
}

// The shown mail may have changed: customer service may have answered it.
void ReadingPane::refresh() {
  const auto& mails = model<MailModel>();
  // A mail that has left the list, by deletion or because another box was opened, leaves the pane
  // as it is; what to show instead is for the caller to decide.
  if (const MailEntity* mail = shownId_ ? mails.find(*shownId_) : nullptr) render(mail, mails.box());
}

void ReadingPane::showText(const std::string& words, float room) {
  auto& paper = InjectView<ScrollView>("sendContent");
  auto& label = InjectView<Label>("contentTxt");
  label.setText(words);
  // The label's height is known after its text is set. With a room of 124, a text 80 high gets a
  // content of 124 and stands at its top, while one 300 high gets 300 and can be scrolled.
  const float width = paper.size().width, height = std::max(room, label.size().height);
  paper.setSize({width, room});
  paper.setContentSize({width, height});
  label.setPosition({0, height});
  paper.scrollTo({});
}

// Three awards are seen at a time; the others can be scrolled to.
void ReadingPane::showAttachment(const Value& awards) {
  constexpr Size kCell{130, 180};
  const int count = int(awards.size());
  InjectView("attachment").setVisible(count > 0);
  auto& shelf = InjectView<ScrollView>("items");
  // Comes before the return for an empty list, so that the awards of the mail shown before don't
  // stay on the shelf.
  shelf.content().removeChildren();
  if (count == 0) return;
  // Five awards need 5 * 130 = 650; if the shelf is wider than that, its own width is used.
  shelf.setContentSize({std::max(shelf.size().width, count * kCell.width), shelf.size().height});
  shelf.scrollTo({});
  auto& list = addViewTo<AwardList>(
      shelf.content(), {.award = awards, .len = count, .type = AwardList::Left, .cellSize = kCell, .itemScale = 0.75f});
  list.node().setPosition({kCell.width / 2, kCell.height + 92});
  for (award::AwardView* item : list.getList()) item->name.setSize({168, 0});
}

WritingForm::WritingForm() : receiver_(InjectView("wirteList").add(makeReceiverField())) {
  // Saves both fields together whichever changes. The key is the name the form began with, not the
  // one typed since: if it was opened for Ann and the receiver is changed to Bob, the draft stays
  // under Ann and holds Bob as its receiver.
  receiver_.onChange = contentBox.onChange = [this] { drafts()[addressed_] = {receiver_.text(), contentBox.text()}; };
}

void WritingForm::address(const std::string& receiver, bool isFixed, const std::string& placeholder) {
  receiver_.setTouchable(!isFixed);
  // A placeholder marks the form for customer service, whose draft is kept under the empty name.
  // This must be set before the draft is looked up.
  addressed_ = placeholder.empty() ? receiver : "";  // a player may bear the name of customer service
  const auto draft = drafts().find(addressed_);
  if (draft == drafts().end()) {
    receiver_.propose(receiver);
    contentBox.setText("");
  } else {
    receiver_.setText(draft->second.receiver);
    contentBox.setText(draft->second.content);
  }
  contentBox.setPlaceholder(placeholder, {.size = 20, .color = {112, 100, 80}});
}

void WritingForm::clearText() {
  contentBox.setText("");
  // Erased after the field is emptied, so that no draft is left even if emptying it calls
  // `onChange`.
  drafts().erase(addressed_);
}

void WritingForm::blank(const std::string& receiver) { address(receiver, false); }
void WritingForm::addressReply(const std::string& receiver) { address(receiver, true); }
// The placeholder is more than a hint to the player: by it address() knows that customer service
// is meant.
void WritingForm::addressService() { address(text(kServiceDesk), true, text(kTellService)); }

void WritingForm::reset() {
  // When answering, the receiver is fixed and stays; otherwise the player could not enter it
  // again.
  if (receiver_.touchable()) receiver_.setText("");
  clearText();
}

// Shows a hint for the first rule that is broken and stops there, so the player sees one reason at
// a time. A text exactly as long as the limit passes.
bool WritingForm::check() const {
  const auto refuse = [](TextId why) { return hint(text(why)), false; };
  if (receiver().empty()) return refuse(kNoReceiver);
  if (content().empty()) return refuse(kNoText);
  if (receiver().size() > kLongestReceiver) return refuse(kReceiverTooLong);
  if (content().size() > kLongestMail) return refuse(kTextTooLong);
  return true;
}

}  // namespace mail
