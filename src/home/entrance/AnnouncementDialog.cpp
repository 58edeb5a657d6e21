/*
 * Lays out one notice as three labels in a scrolling list: title, content, and the signature with
 * its date below it. Closing by the button is recorded as an event first.
 */
#include "entrance/AnnouncementDialog.h"

#include "core/ClientDotService.h"
#include "engine/Label.h"
#include "engine/ListView.h"

namespace entrance {

namespace {
constexpr float kColumn = 680;

// The first number of `alignment` places the lines: 0 left, 0.5 centred, 1 right.
Own<Label> words(const Value& text, float size, Point alignment) {
  auto label = make<Label>(text.text(), TextStyle{.size = size});
  label->setSize({kColumn, 0});
  label->setAlignment(alignment);
  return label;
}
}  // namespace

AnnouncementDialog::AnnouncementDialog(const Value& notice) : BaseDialog("view/login/AnnouncementDialog") {
  setBGOpacity(0);
  auto& list = InjectView<ListView>("scrollView");
  list.append(words(notice["title"], 28, {0.5f, 1}));
  list.append(words(notice["content"], 26, {0, 1}));
  list.append(words(notice["inscribe"].text() + "\n" + notice["create_time"].text(), 26, {1, 1}));
  OnClose("confirmBtn",
          [this] {
            ClientDotService::onEvent("watch_announce");
            dismiss();
          },
          {.isScale = false});
}

}  // namespace entrance
