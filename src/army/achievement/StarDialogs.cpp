/*
 * Fills two dialogs about an achievement's stars: a table with a row for each star, and a purchase
 * dialog that sets the current star beside the next one. Both turn a star's record into bonus
 * texts through `Manual`, and take the price icon from the record's `up_type`. In the purchase
 * dialog a tap runs the checks, then the request, and the answer redraws the columns before the
 * success effect plays. That dialog keeps only the achievement's id and looks the entity up again
 * for each step, so it shows what the model holds by then.
 */
#include "achievement/StarDialogs.h"

#include "achievement/AchievementService.h"
#include "award/AwardItem.h"
#include "core/ColorMapUtil.h"
#include "core/TextUtil.h"
#include "engine/Effect.h"
#include "engine/Label.h"
#include "engine/TableView.h"
#include "tank/ManualWords.h"
#include "ui/DialogStyle.h"

namespace achievement {
using namespace tank;

namespace {
constexpr TextId kTooLittleSteel = 1001_text, kCosts = 1008_text, kFree = 1009_text, kNoMoreStars = 1023_text;
constexpr TextId kZeroBonuses[] = {1024_text, 1025_text, 1026_text};
constexpr char kSuccess[] = "fx/ui/ui_fx_shengjichenggong";

std::string steelOf(const Value& star) { return award::getAwardIconByType(int(star["up_type"].whole())); }

struct AttributeItem : BaseView {
  AttributeItem() : BaseView("view/achievement/AttributeItem") {}

  void setData(const Value& star) {
    std::vector<std::string> bonuses;
    // A slot with type 0 holds no bonus and is skipped, so that the joined text has no gaps.
    for (const ManualBonus& bonus : Manual::bonusesOfStar(star))
      if (bonus.type) bonuses.push_back(textOf(bonus));
    Label& info = InjectView<Label>("Info1");
    info.setText(nameOfStar(star["star"].whole()) + "：" + join(bonuses, " "));
    info.setColor(ColorMapUtil::qualityMapColor(star["star"]));

    // A price of 0 or less counts as free. Picture and number are set in both cases, since a row
    // that is filled a second time would otherwise keep the price of its former star.
    const bool costs = star["preup_val"].whole() > 0;
    InjectView<Label>("Text_1_0").setText(text(costs ? kCosts : kFree));
    InjectView<Sprite>("Price").setPicture(costs ? steelOf(star) : "");
    InjectView<Label>("Price_Num").setText(costs ? star["preup_val"].text() : "");
  }
};
}  // namespace

AttributeListDialog::AttributeListDialog(const AchievementEntity& achievement)
    : BaseDialog("view/achievement/AttributeListDialog") {
  isCanceledOnTouchOutside = true;
  addView<DialogStyle1>(
      {.size = {870, 500}, .titleUrl = "Resources/common/title/shuxingyulan.png", .onClose = [this] { dismiss(); }});
  InjectView<Label>("Name").setText(achievement.name);
  const std::vector<Value> stars = achievement.getAttributelist();
  // The callbacks hold their own copies of the count and the stars: the table still asks for rows
  // after the constructor has returned and `stars` is gone.
  InjectView<TableView>("list").show(
      {.count = [count = int(stars.size())] { return count; },
       .size = {820, 79},
       .make = create<AttributeItem>,
       .fill = [stars](Node& row, int index) { viewOf<AttributeItem>(row).setData(stars[index]); }});
}

UpgradeDescDialog::UpgradeDescDialog(int64_t achievementId)
    : BaseDialog("view/achievement/UpgradeDescDialog"), id_(achievementId) {
  isCanceledOnTouchOutside = true;
  addView<DialogStyle5>({.size = {560, 331}});
  OnClick(
      "Btn_upgrade", [this] { upgrade(); }, kFirmTap);
  refresh();
}

void UpgradeDescDialog::refresh() {
  const AchievementEntity& achievement = entity();
  const Value& current = achievement.star(achievement.level);
  showColumn(1, current);
  // The next star's lines begin at `Text_4`. At the last star there is no next record, so both
  // columns show the same bonuses.
  showColumn(4, achievement.hasNextStar() ? achievement.star(achievement.level + 1) : current);
  // The price of the next star stands in the current star's record. Without that record the price
  // is left as it was.
  if (!current.exists()) return;
  InjectView<Sprite>("Price").setPicture(steelOf(current));
  InjectView<Label>("Price_num").setText(current["up_val"].text());
}

void UpgradeDescDialog::showColumn(int firstLine, const Value& star) {
  const auto bonuses = Manual::bonusesOfStar(star);
  // `firstLine` 4 and slot 1 fill `Text_5`. A star without a record gets the zero text that
  // belongs to the slot.
  for (int slot = 0; slot < Manual::kBonusesOfStar; ++slot)
    InjectView<Label>(fillIn("Text_%d", firstLine + slot))
        .setText(star.exists() ? textOf(bonuses[slot]) : text(kZeroBonuses[slot]));
}

void UpgradeDescDialog::upgrade() {
  // This check comes first, so at the last star the player reads that there are no more stars,
  // even if steel is short too.
  if (!entity().hasNextStar()) return hint(text(kNoMoreStars));
  if (!entity().testCoinEnough()) return hint(text(kTooLittleSteel));
  const auto risen = [this](const Value&) {
    refresh();
    Effect::load(kSuccess, life(), [this] { celebrate(); });
  };
  AchievementService::upgrade(id_, {life(), risen});
}

void UpgradeDescDialog::celebrate() {
  Effect& success = InjectView("success").add(make<Effect>(kSuccess));
  // The effect takes itself out at its end, so repeated upgrades don't pile up effects in the
  // node.
  success.onEnd = [&success] { success.remove(); };
  success.play(0, Effect::Once);
}

}  // namespace achievement
