/*
 * Fills a tip with one passenger's picture, rank, post, three values and manual bonus, all read
 * from the given config row. Everything is set once in the constructor, so a tip for another
 * passenger needs a new view. The post and the bonus are numbers in the row, which `nameOf` turns
 * into texts.
 */
#include "passenger/PassengerTip.h"

#include <span>

#include "core/ColorMapUtil.h"
#include "core/TextUtil.h"
#include "engine/Label.h"
#include "engine/Sprite.h"

namespace passenger {
namespace {
constexpr TextId kPosts[] = {90040_text, 90041_text, 90042_text, 90043_text, 90044_text, 90045_text};
constexpr TextId kManualBonuses[] = {90046_text, 90047_text, 90048_text, 90049_text, 90050_text, 90051_text, 90052_text,
                                     90053_text, 90054_text, 90055_text, 90056_text, 90057_text, 90058_text};
constexpr TextId kNone = 118000_text;

std::string nameOf(const Value& number, std::span<const TextId> names) {
  // Numbers count from 1 and the arrays from 0. Of the six posts, 1 gives the first and 6 the
  // last, while 0 or 7 gives the text `kNone`.
  return text(number.whole() >= 1 && number.whole() <= std::ssize(names) ? names[number.whole() - 1] : kNone);
}
}  // namespace

PassengerTip::PassengerTip(const Value& row, bool isFragment) : BaseView("view/tip/PassengerTip") {
  InjectView<Sprite>("passenger").setPicture(fillIn("res/passenger/%d_2.png", row["id"]));
  InjectView<Sprite>("rank").setPicture(fillIn("Resources/common/item/k%d.png", row["quality"]));
  InjectView("suipian").setVisible(isFragment);
  auto& name = InjectView<Label>("name");
  name.setText(tableText(row, "name"));
  name.setColor(ColorMapUtil::qualityMapColor(row["quality"]));
  InjectView<Label>("position").setText(nameOf(row["type"], kPosts));
  InjectView<Label>("atk").setText("+" + row["attack"].text());
  InjectView<Label>("def").setText("+" + row["defense"].text());
  InjectView<Label>("hp").setText("+" + row["blood"].text());
  const Value& bonus = row["tujian_type"];
  // A bonus type of 0 shows `kNone` alone. Type 3 shows the third name, followed by "+" and the
  // row's value.
  InjectView<Label>("info").setText(nameOf(bonus, kManualBonuses) +
                                    (bonus.whole() ? "+" + row["tujian_val"].text() : ""));
}

}  // namespace passenger
