#include "chat/ChatView.h"

#include "chat/Dialogs.h"
#include "core/Dru.h"
#include "core/EventUtil.h"
#include "core/Http.h"
#include "core/TextUtil.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "ui/TabButtonGroup.h"

namespace chat {
namespace {
constexpr TextId kTabs[kChannelCount] = {69002_text, 69003_text, 69004_text, 69005_text, 69006_text};
constexpr TextId kNothingYet[kChannelCount] = {132800_text, 132801_text, 132802_text, 132803_text, 132804_text};
constexpr TextId kTypeHere = 69007_text, kWriteTo = 69008_text, kWriteWhat = 69009_text, kJoinLegionFirst = 90020_text,
                 kLineIsDown = 124501_text, kForbiddenSign = 124503_text;
constexpr const char* kChannelPictures[] = {"Resources/chat/shijie.png", "Resources/chat/juntuan.png",
                                            "Resources/chat/siliao.png"};

bool hasLegion() { return player::commander().legionId != 0; }
Draft& draft() { return model<Drafts>().unfinished; }
}  // namespace

ChatView::ChatView() : BaseView("view/chat/MainView") {
  links_ = {.onUser = [this](const Value& user) { showCard(user); },
            .onWatch = [this](const Value& combatId) { ChatModel::onWatchBattle(combatId, life()); },
            .onJoin = [this](const Value& team) { join(team); }};
  editBox.setKeepsKeyboard(true);
  editBox.onChange = [this] { remember(editBox.text()); };
  editBox.onEnd = [this] { typedUntil_ = Stage::current().realClock.now(); };
  editBox.onDone = [this] { editBox.text().empty() ? Stage::current().stopTyping() : send(); };
  fillBox(draft().words);
  chatTo(draft().channel, draft().recipient);

  std::vector<std::string> labels;
  for (const TextId label : kTabs) labels.push_back(text(label));
  addViewTo<TabButtonGroup>(InjectView("tabs"),
                            {.tabs = labels, .onChosen = [this](int tab) { chooseTab(Channel(tab)); }});

  OnClick("Button_3", [this] { toggleChannelList(); });
  OnClick("Btn_world", [this] { toggleChannelList(), choose(Channel::World); });
  OnClick("Btn_corps", [this] { toggleChannelList(), choose(Channel::Legion); });
  OnClick("Btn_private", [this] { toggleChannelList(), askForRecipient(); });
  InjectView("mask").setTouchHandler([this](const Touch& touch) {
    if (touch.phase == Touch::Began && !InjectView("Button_3").contains(touch.at)) toggleChannelList();
  });
  // A touch outside the box ends typing. The send button starts it again at once, so that the player can write the next
  // line.
  const auto typeOn = [this] {
    if (typedUntil_ == Stage::current().realClock.now()) editBox.startEditing();
  };
  OnClick("Button_4", [this] { send(); }, {.beganFunc = typeOn});
  OnClose("Button_5");
}

void ChatView::onEnter() {
  listen(ChatModel::MESSAGE, [this](const Value& record) {
    if (record.exists()) return hear(record);
    refresh();
  });
  listen(ChatModel::REFUSED, [this](const Value&) {
    if (!editBox.text().empty()) return;
    fillBox(draft().words);
    choose(draft().channel, draft().recipient);
  });
  refresh();
}

// Each tab comes back at the place to which the player had scrolled it.
void ChatView::chooseTab(Channel tab) {
  pages_[int(tab_)].place = isAtEnd() ? std::nullopt : std::optional(list.offset());
  tab_ = tab;
  isTabHeeded_ = false;
  heedTab();
  if (tab == Channel::Legion && !hasLegion()) hint(text(kJoinLegionFirst));
  if (!node().isOnStage()) return;
  showLines();
  list.scrollTo(pages_[int(tab)].place.value_or(list.bottomEdge()));
}

bool ChatView::isAtEnd() const { return list.offset().y >= list.bottomEdge().y; }

void ChatView::refresh() {
  heedTab();
  const std::optional<Point> place = isAtEnd() ? std::nullopt : std::optional(list.offset());
  showLines();
  list.scrollTo(place.value_or(list.bottomEdge()));
}

void ChatView::showLines() {
  while (list.count() > 0) list.removeRow(list.count() - 1);
  for (const ChatMessage& message : model<ChatModel>().latest(tab_, pages_[int(tab_)].rows)) append(message);
  nothing.setText(text(tab_ == Channel::Legion && !hasLegion() ? kJoinLegionFirst : kNothingYet[int(tab_)]));
  nothing.setVisible(list.count() == 0);
}

void ChatView::hear(const Value& record) {
  const auto message = ChatMessage::read(record);
  if (!message || isBlocked(message->from)) return;
  for (int tab = 0; tab < kChannelCount; ++tab)
    if (message->belongsTo(Channel(tab))) pages_[tab].rows = std::min(pages_[tab].rows + 1, ChatModel::kShown);
  if (!message->belongsTo(tab_)) return;
  // Only members hear a clan's lines, so a clan must have accepted the player just now. The event DOUBT makes the
  // client ask the server for the news.
  if (message->channel == Channel::Legion && !hasLegion()) EventUtil::dispatch(Http::DOUBT, int(Http::Outdated));
  heedTab();
  const bool follows = isAtEnd() || message->isFrom(player::commander().kid);
  append(*message);
  nothing.setVisible(false);
  if (size_t(list.count()) > ChatModel::kShown) list.removeRow(0);
  if (follows) list.scrollTo(list.bottomEdge());
}

// The open tab decides to whom the player speaks, unless he is writing already. On the private and the clan's tab this
// may have to wait until somebody has written to him or a clan has accepted him.
void ChatView::heedTab() {
  if (isTabHeeded_ || !draft().words.empty()) return;
  const Value confidant = model<ChatModel>().latestConfidant();
  if (tab_ == Channel::Legion && !hasLegion()) return;
  isTabHeeded_ = tab_ != Channel::Private || confidant.exists();
  if (tab_ == Channel::Private && confidant.exists())
    chatTo(Channel::Private, confidant);
  else
    chatTo(tab_ == Channel::Legion ? Channel::Legion : Channel::World);
}

void ChatView::append(const ChatMessage& message) {
  auto row = make<RichText>();
  row->name = "chatLine";
  row->setSize({list.size().width - 10, 0});
  row->setLineGap(3);
  write(*row, message, 24, &links_);
  list.append(std::move(row));
}

void ChatView::toggleChannelList() {
  channelList.setVisible(!channelList.visible());
  InjectView("arraw").setRotation(channelList.visible() ? 180 : 0);
}

void ChatView::chatTo(Channel channel, const Value& recipient) {
  draft().channel = channel;
  draft().recipient = recipient;
  InjectView<Sprite>("channel_name").setPicture(kChannelPictures[int(channel)]);
  const std::string address =
      text(kWriteTo) + " " + shortened(recipient["name"].text(), kLongestName) + " " + text(kWriteWhat);
  editBox.setPlaceholder(channel == Channel::Private ? address : text(kTypeHere),
                         {.size = 22, .color = {150, 150, 140}});
  addressee.setText(channel == Channel::Private ? trim(address) : "");
}

// Called when the player himself chooses to whom he speaks. What he has begun to write goes there, too.
void ChatView::choose(Channel channel, const Value& recipient) {
  isTabHeeded_ = true;
  chatTo(channel, recipient);
}

void ChatView::askForRecipient() {
  showDialog<InputNameDialog>(guarded(life(), [this](const std::string& name) {
    choose(Channel::Private, Value::record({{"name", name}}));
  }));
}

void ChatView::fillBox(const std::string& words) {
  editBox.setText(words);
  remember(words);
}

// Stores what the player is writing. The label above the box names the receiver, as the box's own hint disappears with
// the first letter.
void ChatView::remember(const std::string& words) {
  draft().words = words;
  addressee.setVisible(!words.empty());
}

void ChatView::send() {
  const std::string& words = draft().words;
  if (words.empty()) return hint(text(kTypeHere));
  if (dru.language == "cn" && words.find('#') != std::string::npos) return hint(text(kForbiddenSign));
  if (draft().channel == Channel::Legion && !hasLegion()) return hint(text(kJoinLegionFirst));
  const Draft line = draft();
  if (!model<ChatModel>().send(line)) return hint(text(kLineIsDown));
  fillBox("");
  isTabHeeded_ |= line.channel == Channel::Private;  // the player goes on speaking to the same person
  heedTab();
}

void ChatView::showCard(const Value& user) {
  showDialog<UserInfoDialog>({.user = user,
                              .onPrivate = guarded(life(), [this, user] { choose(Channel::Private, user); }),
                              .onBattle = guarded(life(), [this, user] { ChatModel::onBattle(user, life()); })});
}

void ChatView::join(const Value& team) {
  GroupBattlesService::joinTeam2(team, {life(), [this](const Value& reply) {
                                          if (reply["team_info"].exists()) dismiss();
                                        }});
}

}  // namespace chat
