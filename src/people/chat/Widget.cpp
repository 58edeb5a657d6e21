#include "chat/Widget.h"

#include <algorithm>

#include "chat/ChatModel.h"
#include "chat/ChatView.h"
#include "engine/Stage.h"
#include "ui/BaseScene.h"

namespace chat {

Widget::Widget() : BaseView("view/chat/Widget") {
  OnClick("chatStrip", [] { showScreen<ChatView>(); }, {.isScale = false, .afterDrag = false});
  // By the clock: a motion would stand still under a screen that opens meanwhile.
  Stage::current().clock.after(life(), 0.1f, [] { model<ChatModel>().connect(); });
}

void Widget::onEnter() {
  listen(ChatModel::MESSAGE, [this] { refresh(); });
  refresh();
}

void Widget::refresh() {
  constexpr int kLines = 3;
  const float pitch = lines.size().height / kLines;
  float y = lines.size().height - pitch / 2;
  Size written = lines.size();
  lines.content().removeChildren();
  for (const ChatMessage& message : model<ChatModel>().latest(Channel::World, kLines)) {
    auto& row = lines.content().add(make<RichText>());
    write(row, message, 18);
    row.setAnchor({0, 0.5f});
    row.setPosition({0, y});
    y -= pitch;
    written.width = std::max(written.width, row.size().width);
  }
  InjectView("nothing").setVisible(lines.content().children().empty());
  lines.setContentSize(written);  // of long lines the beginning is seen
}

}  // namespace chat
