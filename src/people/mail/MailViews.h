// What the mailbox consists of: the rows of its list, the notices, and the two panes for reading and for writing.
#pragma once
#include <optional>

#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextBox.h"
#include "mail/MailModel.h"
#include "ui/BaseView.h"

namespace mail {

class MailCell : public BaseView {
 public:
  MailCell();
  void render(const MailEntity* mail, Box box);  // without a mail the row offers to fetch more
  void setSelected(bool isSelected) { light.setVisible(isSelected); }

 private:
  Node& light = InjectView("light");
  Node& mailParts = InjectView("msg_node");
  Node& more = InjectView("more_msg");
  Sprite& icon = InjectView<Sprite>("icon");
  Label& title = InjectView<Label>("title");
  Label& preview = InjectView<Label>("content");
  Ref<> mark_;
};

struct NoticeBoard : BaseView {
  void refresh() override;
};

class ReadingPane : public BaseView {
 public:
  void render(const MailEntity* mail, Box box);  // without a mail the paper is empty

 private:
  void refresh() override;
  void showText(const std::string& words, float room);
  void showAttachment(const Value& awards);

  Node& parts = InjectView("readList");
  Label& otherParty = InjectView<Label>("senderName");
  std::optional<int64_t> shownId_;
};

class WritingForm : public BaseView {
 public:
  WritingForm();

  // Opens the form for one kind of receiver, with what the player has begun to write to him.
  void blank(const std::string& receiver);  // the player may change the receiver
  void addressReply(const std::string& receiver);
  void addressService();

  void reset();        // clears all that the player may change
  void clearText();    // clears the text and forgets its draft
  bool check() const;  // whether the mail can be sent; if not, tells the player why
  const std::string& receiver() const { return receiver_.text(); }
  const std::string& content() const { return contentBox.text(); }

 private:
  void address(const std::string& receiver, bool isFixed, const std::string& placeholder = "");
  Drafts::ByName& drafts() const { return receiver_.touchable() ? model<Drafts>().letters : model<Drafts>().answers; }

  std::string addressed_;  // the receiver that the form was opened with; empty for customer service
  TextBox& receiver_;
  TextBox& contentBox = InjectView<TextBox>("receiveContent");
};

}  // namespace mail
