/*
 * Fetches the waiting messages of one kind, merges them with those kept unread in RemindModel, and
 * shows them one by one. open() takes the kept ones out of the model, then either shows the merged
 * list or puts it back. check() returns those not yet seen before it leads the player elsewhere.
 */
#include "reminder/MessageDialog.h"

#include <algorithm>

#include "battle/BattleService.h"
#include "core/ActivitiesCommand.h"
#include "core/Http.h"
#include "core/MainCommand.h"
#include "core/ServerClock.h"
#include "core/TextUtil.h"
#include "reminder/RemindModel.h"
#include "rules/modules/Clan.h"
#include "rules/modules/Front.h"
#include "rules/modules/People.h"
#include "ui/DialogStyle.h"
#include "ui/MainScene.h"

namespace reminder {

namespace {
constexpr TextId kLastMessage = 70037_text;
constexpr int kInbox = 2;
constexpr float kMargin = 16;
}  // namespace

void MessageDialog::open(int type) {
  // flagOf() and the titles rely on a known kind, so any other number ends here.
  if (type < RemindModel::Headquarters || type > RemindModel::ServiceWar) return;
  Pending& asking = model<RemindModel>().asking;
  // One fetch at a time, whatever the kind; a second tap meanwhile does nothing.
  if (asking) return;
  const auto show = [type](const Value& reply) {
    std::vector<Value> messages = model<RemindModel>().takeKept(type);
    // The server lists messages of the same second from the oldest to the newest. It may repeat some that the client
    // holds.
    for (const Value& message : reply["list"].items())
      if (!std::ranges::count(messages, message)) messages.insert(messages.begin(), message);
    // Inserting at the front has turned the reply round: A, B of the same second now stand as B,
    // A. The stable sort leaves such ties alone, so B, the newer, stays first.
    std::ranges::stable_sort(messages, std::greater(), [](const Value& message) { return message["uptime"].whole(); });
    // This must come before keep(), which makes the kind wait again if the player is busy. With an
    // empty list nothing brings it back.
    model<RemindModel>().forget(type);
    if (!isPlayerFree()) return model<RemindModel>().keep(type, messages);
    if (!messages.empty()) showDialog<MessageDialog>(type, messages);
  };
  Http::ask("RedPoint.getRemind", Value::record({{"type", RemindModel::flagOf(type)}}), {},
            asking.until({login().life, show}), {.showLoading = false, .isRepeated = false});
}

// The list must not be empty, since showMessage() reads its first entry at once; open() sees to
// that.
MessageDialog::MessageDialog(int type, std::vector<Value> messages)
    : BaseDialog("view/main/MessageDialog"), type_(type), messages_(std::move(messages)) {
  isCanceledOnTouchOutside = true;
  const std::string title = type == RemindModel::Headquarters ? "zongbuhedian" : "qianxianzhanbao";
  addView<DialogStyle1>(
      {.size = {655, 559}, .titleUrl = "Resources/common/title/" + title + ".png", .onClose = [this] { dismiss(); }});
  OnClick("Next", [this] { showNext(); });
  OnClick("Check", [this] { check(); });
  showMessage();
}

void MessageDialog::showMessage() {
  Content.setText(withLineBreaks(messages_[shown_]["content"].text()));
  Time.setText(localTime(messages_[shown_]["uptime"].whole(), "%y-%m-%d %H:%M"));
  // Measured after both texts are set. With a text of 500, a time of 20 and a view of 400, the
  // content is 500 + 20 + 48 = 568 high, and the text is placed at 552. A short text leaves it at
  // the view's own 400.
  const float height = std::max(ScrollView_1.size().height, Content.size().height + Time.size().height + 3 * kMargin);
  ScrollView_1.setContentSize({ScrollView_1.size().width, height});
  Content.setPosition({Content.position().x, height - kMargin});
  ScrollView_1.scrollTo({});
}

void MessageDialog::showNext() {
  // The last message stays on display; shown_ never runs past the end.
  if (shown_ + 1 == messages_.size()) return hint(text(kLastMessage));
  ++shown_;
  showMessage();
}

void MessageDialog::check() {
  // The message and its kind are copied first, because the erasure removes the one and nothing of
  // the dialog should be needed after dismiss().
  const Value message = messages_[shown_];
  const int type = type_;
  // On the second of four messages, shown_ is 1: two are erased and two go back to the model. If
  // none is left, keep() changes nothing.
  messages_.erase(messages_.begin(), messages_.begin() + std::ptrdiff_t(shown_) + 1);  // the player has seen these
  model<RemindModel>().keep(type, messages_);
  dismiss();
  switch (type) {
    case RemindModel::Headquarters:
      return MainCommand::viewRedirectByModuleType(ModuleType::MAIL, Value::record({{"defaultIdx", kInbox}}));
    case RemindModel::Arena:
      return battle::BattleService::showCombat(message["combat_id"], login().life);
    case RemindModel::RareMine:
      return MainCommand::viewRedirectByModuleType(ModuleType::PLUNDER_LOG);
    case RemindModel::Escort:
      return ActivitiesCommand::showActivity(ModuleType::CARRAY);
    case RemindModel::ServiceWar:
      return ActivitiesCommand::showActivity(ModuleType::SER_WAR);
  }
}

}  // namespace reminder
