#include "chat/Widget.h"

#include <algorithm>

#include "chat/ChatModel.h"
#include "chat/ChatView.h"
#include "core/NodeUtil.h"
#include "engine/Stage.h"
#include "player/UserInfoModel.h"
#include "ui/BaseScene.h"

namespace chat {

namespace {
// Wider windows have room beside the strip, and it shows so much more of each line.
constexpr float kNarrowest = 1080, kMostMore = 150;

Value withoutEnd(const Value& content, int64_t most) {
  if (!content.isList()) return shortened(content.text(), most);
  Value parts = Value::list();
  for (int64_t i = 0; i + 1 < std::ssize(content); ++i) parts.add(content[i]);
  return parts;
}

// Of long lines the beginning is seen, and no letter is cut.
void writeWithin(float room, RichText& row, ChatMessage message) {
  constexpr int64_t kMost = 50;  // characters that could have room
  if (message.content.isText()) message.content = shortened(message.content.text(), kMost);
  write(row, message, 18);
  for (int64_t most = kMost; row.size().width > room; --most) {
    if (message.content.isList() ? message.content.size() == 0 : most <= 1) return;
    message.content = withoutEnd(message.content, most - 1);
    row.clear();
    write(row, message, 18);
  }
}
}  // namespace

Widget::Widget() : BaseView("view/chat/Widget") {
  const float more = std::clamp(Stage::current().size().width - kNarrowest, 0.f, kMostMore);
  for (Node* part : {&InjectView("chatStrip"), static_cast<Node*>(&lines)})
    part->setSize({part->size().width + more, part->size().height});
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
  lines.content().removeChildren();
  for (const ChatMessage& message : model<ChatModel>().latest(Channel::World, kLines)) {
    auto& row = lines.content().add(make<RichText>());
    writeWithin(lines.size().width, row, message);
    if (row.size().width > lines.size().width) {  // two long names: his own goes without saying
      ChatMessage shorter = message;
      (message.isFrom(player::commander().kid) ? shorter.from : shorter.to) = {};
      row.clear();
      writeWithin(lines.size().width, row, shorter);
      NodeUtil::shrinkToFit(row, lines.size().width);
    }
    row.setAnchor({0, 0.5f});
    row.setPosition({0, y});
    y -= pitch;
  }
  InjectView("nothing").setVisible(lines.content().children().empty());
}

}  // namespace chat
