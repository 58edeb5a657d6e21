/*
 * Draws the picture grid and the table of totals from AchievementModel. The grid's rows are worked
 * out once in the constructor, while refresh() redraws both tables and the count of collected
 * pictures.
 */
#include "achievement/PictureView.h"

#include "achievement/AchievementModel.h"
#include "core/TextUtil.h"
#include "tank/ManualWords.h"
#include "tank/TankItem.h"
#include "tank/TankTip.h"

namespace achievement {
using namespace tank;

namespace {
constexpr TextId kCollected = 1022_text;

class PictureFragment : public BaseView {
 public:
  PictureFragment() : BaseView("view/achievement/PictureFragment") {
    // The number of cards must match AchievementModel::kPicturesInRow; a longer row would lose its
    // last pictures.
    for (const char* name : {"Item1", "Item2", "Item3"})
      cards_.push_back(&InjectCustomView<TankItem2>(name, [](const TankPtr& tank) { showDialog<TankTip2>(*tank); }));
  }

  void setData(const std::vector<TankPtr>& row) {
    for (size_t place = 0; place < cards_.size(); ++place) {
      // Table rows are filled again for other data, so cards are both shown and hidden here. A row
      // of one picture leaves Item2 and Item3 hidden.
      cards_[place]->node().setVisible(place < row.size());
      if (place < row.size()) cards_[place]->update(row[place]);
    }
  }

 private:
  std::vector<TankItem2*> cards_;
};

struct AttributeTotal : BaseView {
  AttributeTotal() : BaseView("view/achievement/Attribute") {}

  void setData(int type) {
    const ManualBonus total(type, model<AchievementModel>().picAttribute()[type]);
    InjectView<Label>("Name").setText(nameOf(total));
    InjectView<Label>("Num").setText(amountOf(total));
  }
};
}  // namespace

PictureView::PictureView() : BaseView("view/achievement/PictureView") {
  // The copied rows share their tanks with the model, so a picture that becomes owned later shows
  // as such after a reload.
  const auto rows = model<AchievementModel>().picFinalList();
  grid.show({.count = [count = int(rows.size())] { return count; },
             .size = {585, 143},
             .make = create<PictureFragment>,
             .fill = [rows](Node& row, int index) { viewOf<PictureFragment>(row).setData(rows[index]); }});
  totals.show({.count = [] { return int(ManualBonus::kLast); },
               .size = {270, 28},
               .make = create<AttributeTotal>,
               .fill = [](Node& row, int index) { viewOf<AttributeTotal>(row).setData(index + 1); }});
  refresh();
}

void PictureView::refresh() {
  grid.reload();
  totals.reload();
  // The second number also counts pictures below green quality, which the grid leaves out. The
  // first can't exceed it, as only kinds with a picture become owned.
  const auto& manual = model<AchievementModel>();
  InjectView<Label>("Num").setText(text(kCollected) +
                                   fillIn("%d/ %d", manual.openPicList().size(), manual.totalPicList().size()));
}

}  // namespace achievement
