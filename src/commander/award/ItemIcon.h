// An item, a currency, a piece of gear: its picture in a frame, its count in the corner and its name. Lists reuse an
// icon for the awards of other rows.
#pragma once
#include "award/AwardView.h"

namespace award {

class ItemIcon : public AwardView {
 public:
  ItemIcon() : AwardView("view/common/ItemIcon") {}  // shows nothing before setData
  explicit ItemIcon(const ItemData& data) : ItemIcon() { setData(data); }

  void setData(const ItemData& data);
  // Puts the name above the frame (1), below it (2), in it (3), right of it (4) or at its upper left (5).
  void setTitlePosition(int position) override;

  Label& num = InjectView<Label>("num");

 private:
  void setFlame(bool burns);

  Sprite& corner = InjectView<Sprite>("corner");
  Ref<> flame_;
};

}  // namespace award
