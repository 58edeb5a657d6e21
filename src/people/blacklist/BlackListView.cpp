/*
 * Shows the blocked players in a table, or a notice if there are none. The rows read `BlackModel`
 * directly, so the view keeps no list of its own and only has to reload. A click on a row's button
 * sends the request, and the view changes when the model reports the new list.
 */
#include "blacklist/BlackListView.h"

#include "blacklist/BlackModel.h"
#include "core/EventUtil.h"
#include "engine/Label.h"
#include "ui/DialogStyle.h"

namespace blacklist {

namespace {
constexpr Size kRow{525, 118};

const Value& players() { return model<BlackModel>().players(); }

class BlackListItem : public BaseView {
 public:
  BlackListItem() : BaseView("view/setting/BlackListItem") {
    // `kid_` is read at the time of the click, so a row that has been rendered again unblocks the
    // player it shows now.
    OnClick("Button_1", [this] { BlackModel::unblock(kid_); }, {.isScale = false});
  }
  void render(const Value& player) {
    kid_ = player["kid"].whole();
    Name.setText(player["nickname"].text());
    Level.setText("Lv. " + player["level"].text());
  }

 private:
  Label &Name = InjectView<Label>("Name"), &Level = InjectView<Label>("Level");
  int64_t kid_ = 0;
};
}  // namespace

BlackListView::BlackListView() : BaseDialog("view/setting/BlackListView") {
  addView<DialogStyle1>({.size = {600, 580},
                         .titleUrl = "Resources/common/title/pingbiheimingdan.png",
                         .onClose = [this] { dismiss(); }});
  list.show({.count = [] { return int(players().size()); },
             .size = kRow,
             .make = [] { return create<BlackListItem>(); },
             .fill = [](Node& row, int index) { viewOf<BlackListItem>(row).render(players()[index]); }});
  refresh();
}

void BlackListView::onEnter() {
  // Despite its name, this is the event that `BlackModel` sends whenever it has taken a new list.
  listen(EventUtil::GROUP_PURCHASE, [this] { refresh(); });
}

void BlackListView::refresh() {
  InjectView("isBlackList").setVisible(players().size() == 0);
  list.reload();
}

}  // namespace blacklist
