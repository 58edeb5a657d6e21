/*
 * Shows the achievements as a table whose rows read everything from AchievementModel. A row keeps
 * only the achievement's id and looks the entity up whenever it draws or is tapped, so it sees the
 * current stars. After an upgrade the service's event makes the rows redraw their star part.
 */
#include "achievement/AchievementView.h"

#include "achievement/AchievementModel.h"
#include "achievement/StarDialogs.h"
#include "core/ColorMapUtil.h"
#include "core/EventUtil.h"
#include "core/TextUtil.h"
#include "engine/Button.h"
#include "engine/TableView.h"
#include "tank/ManualWords.h"
#include "tank/TankItem.h"
#include "tank/TankTip.h"

namespace achievement {
using namespace tank;

namespace {
constexpr TextId kLastStar = 1002_text, kNotReached = 1003_text, kCurrentStar = 1007_text;
// Both arrays are read with the index of a bonus from Manual::bonusesOfStar(), so their order must
// match the order there.
constexpr TextId kNoBonuses[] = {1004_text, 1005_text, 1006_text};
constexpr const char* kBonusLines[] = {"Actack", "Defense", "Blood"};
constexpr float kGap = 6;  // between two rows

// Up to four tanks fit in one row. From five on they are split into rows of three, and the item
// grows from 280 to 400 in height.
bool takesTwoRows(const AchievementEntity& achievement) { return achievement.tanks.size() > 4; }
Size sizeOf(const AchievementEntity& achievement) { return {860, takesTwoRows(achievement) ? 400.f : 280.f}; }

class AchievementItemView : public BaseView {
 public:
  AchievementItemView() : BaseView("view/achievement/AchievementItemView") {
    for (int slot = 1; slot <= Manual::kTanksOfSet; ++slot)
      slots_.push_back(&InjectCustomView<TankItem3>(fillIn("Item%d", slot)));
    OnClick(
        "Btn_Attruite", [this] { showDialog<AttributeListDialog>(entity()); }, kFirmTap);
    OnClick(
        "Btn_upgrade", [this] { offerNextStar(); }, kFirmTap);
  }

  // Only the star part is redrawn, as the tanks of an achievement don't depend on its stars.
  void onEnter() override {
    listen(EventUtil::ACHIEVEMENT_RESCOURES_CHANGE, [this] { showStar(); });
  }

  // The id must be set first, because showTanks() and showStar() find the achievement through it.
  // The background is kGap lower than the row: 274 of 280.
  void setData(const AchievementEntity& achievement) {
    id_ = achievement.id;
    InjectView("Bg").setSize({860, sizeOf(achievement).height - kGap});
    InjectView("BZ_1_1").setPosition({430, sizeOf(achievement).height - 34});
    InjectView<Label>("Name").setText(achievement.name);
    showTanks();
    showStar();
  }

 private:
  const AchievementEntity& entity() const { return model<AchievementModel>().achievement(id_); }

  void showTanks() {
    const std::vector<int64_t>& kinds = entity().tanks;
    const size_t inRow = takesTwoRows(entity()) ? 3 : 4;
    // With five tanks, slots 0 to 2 stand above at x 30, 230 and 430, and slots 3 and 4 below at
    // 30 and 230. With four, all stand in the lower line. A kind without a picture leaves its
    // place empty.
    for (size_t slot = 0; slot < slots_.size(); ++slot) {
      const TankPtr tank = slot < kinds.size() ? model<AchievementModel>().atPic(kinds[slot]) : nullptr;
      slots_[slot]->node().setVisible(bool(tank));
      if (!tank) continue;
      const bool isAbove = takesTwoRows(entity()) && slot < inRow;
      slots_[slot]->node().setPosition({30 + 200.f * (slot % inRow), isAbove ? 196.f : 70.f});
      slots_[slot]->setData(*tank, {.callback = [tank] { showDialog<TankTip2>(*tank); }});
    }
  }

  // An achievement that isn't reached yet shows in grey what its first star will bring.
  void showStar() {
    const AchievementEntity& achievement = entity();
    // Level 0 looks at star 1, level 2 at star 2. The colour below still follows the real level.
    const Value& star = achievement.star(std::max<int64_t>(achievement.level, 1));
    const auto bonuses = Manual::bonusesOfStar(star);
    for (size_t slot = 0; slot < bonuses.size(); ++slot)
      InjectView<Label>(kBonusLines[slot]).setText(star.exists() ? textOf(bonuses[slot]) : text(kNoBonuses[slot]));
    InjectView<Label>("Quality").setText(text(kCurrentStar, nameOfStar(achievement.level)));
    for (const char* name : {"Name", "Quality", "Actack", "Defense", "Blood"})
      InjectView<Label>(name).setColor(ColorMapUtil::qualityMapColor(achievement.level));
    InjectView<Button>("Btn_upgrade").setBright(achievement.hasNextStar());
  }

  void offerNextStar() {
    // This check comes first: at level 0 star 1 counts as the next star, so the second check would
    // let the player through.
    if (!entity().level) return hint(text(kNotReached));
    if (!entity().hasNextStar()) return hint(text(kLastStar));
    showDialog<UpgradeDescDialog>(id_);
  }

  int64_t id_ = 0;
  std::vector<TankItem3*> slots_;
};
}  // namespace

AchievementView::AchievementView() : BaseView("view/achievement/AchievementView") {
  // Returns a reference, so that the list isn't copied for each row and each call sees the model's
  // present state.
  const auto all = []() -> auto& { return model<AchievementModel>().achievementList(); };
  InjectView<TableView>("list").show(
      {.count = [=] { return int(all().size()); },
       .sizeOf = [=](int index) { return sizeOf(all()[index]); },
       .make = create<AchievementItemView>,
       .fill = [=](Node& row, int index) { viewOf<AchievementItemView>(row).setData(all()[index]); }});
}

}  // namespace achievement
