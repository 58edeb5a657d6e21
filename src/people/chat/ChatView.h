// The chat: the player reads a channel in each tab, speaks to the world, his clan or one player, and follows the links
// in the lines to a player's card, a report or a team.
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
    size_t rows = 30;            // so many lines of what was said before he came, and all that has come since
    std::optional<Point> place;  // where he reads older ones; else at the end
  };
  std::array<Page, kChannelCount> pages_;
  Channel tab_ = Channel::World;
  bool isTabHeeded_ = false;  // or he has chosen by himself to whom he speaks
  ChatModel::Draft said_;     // comes back into the box if it is refused
  double typedUntil_ = -1;    // by the stage's real clock
};

}  // namespace chat
