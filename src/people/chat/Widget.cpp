#include "chat/Widget.h"

#include <algorithm>

#include "chat/ChatModel.h"
#include "chat/ChatView.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "ui/BaseScene.h"

namespace chat {

namespace {
constexpr float kGrowth = 200;  // how much wider the strip may become; in very broad windows more
constexpr float kDesign = 1080;
constexpr float kMargin = 5;  // free room to the right of the words
constexpr int kFont = 18;
}  // namespace

Widget::Widget() : BaseView("view/chat/Widget") {
  OnClick("chatStrip", [] { showScreen<ChatView>(); }, {.isScale = false, .afterDrag = false});
  // The clock connects the chat, not a motion: motions stand still while another screen covers the city.
  Stage::current().clock.after(life(), 0.1f, [] { model<ChatModel>().connect(); });
}

void Widget::onEnter() {
  listen(ChatModel::MESSAGE, [this] { refresh(); });
  refresh();
}

void Widget::setRoom(float width) {
  const float growth = std::max(kGrowth, Stage::current().size().width - kDesign);
  const float room = std::clamp(width, narrowest_, narrowest_ + growth);
  if (room != std::exchange(room_, room)) refresh();
}

void Widget::refresh() {
  constexpr int kLines = 3;
  const float pitch = lines.size().height / kLines, room = room_ - kMargin;
  float y = lines.size().height - pitch / 2, width = narrowest_ - kMargin;
  lines.content().removeChildren();
  for (ChatMessage& message : model<ChatModel>().latest(Channel::World, kLines)) {
    auto& row = lines.content().add(make<RichText>());
    write(row, message, kFont);
    if (row.size().width > room && message.channel == Channel::Private) {
      (message.isFrom(player::commander().kid) ? message.from : message.to) = {};  // his own name can be left out
      row.clear();
      write(row, message, kFont);
    }
    row.shorten(room);
    row.setAnchor({0, 0.5f});
    row.setPosition({0, y});
    y -= pitch;
    width = std::max(width, row.size().width);
  }
  lines.setSize({width, lines.size().height});
  strip.setSize({width + kMargin, strip.size().height});
  InjectView("nothing").setVisible(lines.content().children().empty());
}

}  // namespace chat
