/*
 * Fills one tip directly from a row of passenger data, so it needs no PassengerEntity and can
 * describe a passenger whom the player doesn't have.
 */
#include "passenger/PassengerTip.h"

#include "core/ColorMapUtil.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "passenger/PassengerEntity.h"

namespace passenger {

PassengerTip::PassengerTip(const Value& row, bool isFragment) : BaseView("view/tip/PassengerTip") {
  InjectView<Sprite>("passenger").setPicture(fillIn("res/passenger/%d_2.png", row["id"]));
  InjectView<Sprite>("rank").setPicture(fillIn("Resources/common/item/k%d.png", row["quality"]));
  InjectView("suipian").setVisible(isFragment);
  auto& name = InjectView<Label>("name");
  name.setText(tableText(row, "name"));
  name.setColor(ColorMapUtil::qualityMapColor(row["quality"]));
  InjectView<Label>("position").setText(typeName(row["type"].whole()));
  // These three numbers are the row's own and don't pass through bonusAt, so no level enters into
  // them.
  InjectView<Label>("atk").setText("+" + row["attack"].text());
  InjectView<Label>("def").setText("+" + row["defense"].text());
  InjectView<Label>("hp").setText("+" + row["blood"].text());
  InjectView<Label>("info").setText(collectionBonusText(row["tujian_type"].whole(), row["tujian_val"].whole()));
}

}  // namespace passenger
