// The chat. Each tab shows a channel; the player speaks to the world, to his clan or to one player. Links in the lines
// lead to a player's card, to a battle or into a team.
#pragma once
#include "chat/ChatModel.h"
#include "engine/Label.h"
#include "engine/ListView.h"
#include "engine/TextBox.h"
#include "ui/BaseView.h"

namespace chat {

class ChatView : public BaseView {
 public:
  ChatView();
  void onEnter() override;

 private:
  void chooseTab(Channel tab);
  void refresh() override;
  void showLines();
  bool isAtEnd() const;
  void hear(const Value& record);
  void heedTab();
  void append(const ChatMessage& message);

  void toggleChannelList();
  void chatTo(Channel channel, const Value& recipient = {});
  void choose(Channel channel, const Value& recipient = {});
  void askForRecipient();
  void fillBox(const std::string& words);
  void remember(const std::string& words);
  void send();

  void showCard(const Value& user);
  void join(const Value& team);

  ListView& list = InjectView<ListView>("chatLines");
  Label& nothing = InjectView<Label>("nothing");
  TextBox& editBox = InjectView<TextBox>("editBox");
  Label& addressee = InjectView<Label>("addressee");
  Node& channelList = InjectView("channelList");
  Links links_;
  struct Page {
    size_t rows = 30;  // how many lines the tab shows: 30 from before the chat was opened, and all that have come since
    std::optional<Point> place;  // where the player has scrolled to; empty at the end of the lines
  };
  std::array<Page, kChannelCount> pages_;
  Channel tab_ = Channel::World;
  bool isTabHeeded_ = false;  // the open tab, or the player himself, has chosen to whom he speaks
  double typedUntil_ = -1;    // when the box lost the keyboard, by the stage's real clock
};

}  // namespace chat
