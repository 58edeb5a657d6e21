/*
 * Centres the buttons of the waiting message types in one row and tells the chat strip where it
 * must end. The constructor wires and animates a button for each type; refresh() then only shows,
 * hides and moves them. It runs on entry, on each message update and once when the chat strip is
 * handed over.
 */
#include "city/MessageButtons.h"

#include <algorithm>

#include "core/EventUtil.h"
#include "core/MainCommand.h"
#include "engine/Motion.h"
#include "engine/Stage.h"
#include "reminder/RemindModel.h"
#include "rules/modules/People.h"

namespace city {

namespace {
constexpr float kApart = 120;  // distance between two buttons; less in narrow windows
constexpr float kMenu = 366;   // a button's least distance from the window's edge, so that it doesn't touch the menu
constexpr float kHalf = 60;    // half of a button at its largest, and a gap

std::string nameOf(int type) { return "Message" + std::to_string(type); }

// Both loops last 2.5 seconds, so the button is brightest just when it is largest.
void pulse(Node& button) {
  button.run(Forever(Sequence(FadeTo(1, 210), FadeTo(1, 255), Wait(0.5f))));
  button.run(Forever(Sequence(ScaleTo(1, 1), ScaleTo(1, 1.2f), Wait(0.5f))));
}
}  // namespace

MessageButtons::MessageButtons() {
  for (int type = reminder::RemindModel::Headquarters; type <= reminder::RemindModel::ServiceWar; ++type) {
    const auto open = [type] {
      MainCommand::viewRedirectByModuleType(ModuleType::MESSAGE, Value::record({{"mType", type}}));
    };
    OnClick(nameOf(type), open);
    pulse(InjectView(nameOf(type)));
  }
}

void MessageButtons::onEnter() {
  listen(EventUtil::MESSAGE_UPDATE, [this] { refresh(); });
  refresh();
}

void MessageButtons::refresh() {
  const auto& waiting = model<reminder::RemindModel>().waiting();
  const float middle = Stage::current().centre().x, gaps = float(waiting.size()) - 1;
  // In a window 1136 wide, middle is 568: three buttons stand 120 apart, five only 404 / 4 = 101.
  // The lower bound of 1 avoids dividing by zero for one button or by -1 for none.
  const float apart = std::min(kApart, 2 * (middle - kMenu) / std::max(1.f, gaps));
  for (int type = reminder::RemindModel::Headquarters; type <= reminder::RemindModel::ServiceWar; ++type) {
    Node& button = InjectView(nameOf(type));
    const auto place = std::ranges::find(waiting, type);
    button.setVisible(place != waiting.end());
    const float fromMiddle = float(place - waiting.begin()) - gaps / 2;
    button.setPosition({middle + fromMiddle * apart, button.position().y});
  }
  // With no button waiting, the strip may reach to the right-hand limit of the row, less kHalf.
  const float first = waiting.empty() ? 2 * middle - kMenu : middle - gaps / 2 * apart;
  if (chat_) chat_->setRoom(first - kHalf);
}

void MessageButtons::giveRoomTo(chat::Widget& chat) {
  chat_ = &chat;
  refresh();
}

}  // namespace city
