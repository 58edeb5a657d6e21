/*
 * Shows up to three awards in a single centred AwardList, and more in a table whose rows are
 * AwardLists that are filled by index. The constructor registers the dialog with Winnings, so news
 * handed to Winnings::after waits until the dialog is gone.
 */
#include "award/AwardGetDialog.h"

#include "award/AwardList.h"
#include "award/Winnings.h"
#include "core/GuideGate.h"
#include "engine/TableView.h"

namespace award {

namespace {
constexpr int kInRow = 3;
constexpr Size kRow{800, 180};

// Cuts the last row short: with 7 awards, row 2 would cover the indices 6 to 8, but the bound
// stops it after 6.
Value rowOf(const Value& award, int row) {
  Value some = Value::list();
  for (int i = row * kInRow; i < std::min((row + 1) * kInRow, int(award.size())); ++i) some.add(award[i]);
  return some;
}
}  // namespace

AwardGetDialog::AwardGetDialog(const Value& award, std::function<void()> callback, bool isPub)
    : BaseDialog("view/common/AwardGetDialog"), callback_(std::move(callback)) {
  model<Winnings>().areShownOn(node());
  OnClose(closeBtn, [this] { confirm(); }, {.audioType = SoundType::BTN_CLOSE});
  auto& rows = InjectView<TableView>("scrollView");
  rows.setVisible(award.size() > kInRow);
  if (!rows.visible()) {
    addViewTo<AwardList>(InjectView("container"), {.award = award, .isPub = isPub}).node().setPosition({-238, 200});
    return;
  }
  // The count rounds up, so 7 awards give (7 + 2) / 3 = 3 rows.
  rows.show(
      {.count = [award] { return (int(award.size()) + kInRow - 1) / kInRow; },
       .size = kRow,
       .make =
           [isPub] {
             auto row = make<Node>();
             // Aligned left, so that the awards of a short last row stand under those of the rows
             // above.
             row->add(create<AwardList>({.type = AwardList::Left, .isPub = isPub})).setPosition({160, 280});
             return row;
           },
       .fill = [award](Node& row, int index) { viewOf<AwardList>(*row.children()[0]).update(rowOf(award, index)); }});
}

void AwardGetDialog::onEnter() { guideGate().targets["close the awards"] = closeBtn; }

void AwardGetDialog::confirm() {
  dismiss();
  if (callback_) callback_();
}

}  // namespace award
