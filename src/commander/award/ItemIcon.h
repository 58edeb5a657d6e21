// An item, a currency, a piece of gear: its picture in a frame, its count in the corner and its name. Lists reuse an
// icon for the awards of other rows.
#pragma once
#include "award/AwardView.h"

namespace award {

class ItemIcon : public AwardView {
 public:
  ItemIcon() : AwardView("view/common/ItemIcon") {}  // shows nothing yet
  explicit ItemIcon(const ItemData& data) : ItemIcon() { setData(data); }

  void setData(const ItemData& data);
  // 1 above the frame, 2 below it, 3 in it, 4 right of it, 5 at its upper left
  void setTitlePosition(int position) override;

  Label& num = InjectView<Label>("num");

 private:
  void setFlame(bool burns);

  Sprite& corner = InjectView<Sprite>("corner");
  Ref<> flame_;
};

}  // namespace award
