/*
 * Fills the four tabs with what ExamineModel holds about another commander. The tabs for gear and
 * for souls share TankList, which keeps the choice and hands the chosen tank, or null, to its
 * owner; the owner then redraws the details. The tabs for technology and achievements have no
 * choice to keep and put their rows into tables through showLines(). TankList calls its owner from
 * within its own constructor, so whatever the callback uses must be ready before the list is
 * injected.
 */
#include "examine/ExamineTabs.h"

#include "award/AwardItem.h"
#include "core/ColorMapUtil.h"
#include "core/Config.h"
#include "core/TextUtil.h"
#include "engine/Button.h"
#include "engine/Effect.h"
#include "engine/TableView.h"
#include "examine/ShowExamineEquipInfo.h"
#include "garage/GarageTankCell.h"
#include "rules/AwardType.h"
#include "soul/SoulModel.h"
#include "ui/Alert.h"

namespace examine {
using garage::GarageTankCell;
using tank::OtherTankEntity;

namespace {
constexpr int kTemplates = 4, kSoulSlots = 8;

// The list of the other commander's tanks. `onChosen` is called with the chosen one, at first his first tank, or with
// nothing if he has none: at once, at each choice and at each renewal (ui/Renewal.h).
class TankList : public BaseView {
 public:
  explicit TankList(std::function<void(const OtherTankEntity* tank)> onChosen) : onChosen_(std::move(onChosen)) {
    list.show({.count = [this] { return int(tanks_.size()); },
               .size = {210, 120},
               .make = [] { return create<GarageTankCell>(); },
               .fill = [this](Node& cell, int row) { fill(viewOf<GarageTankCell>(cell), row); },
               .tap = [this](int row) { choose(row); }});
    // This comes after list.show(), because refresh() reloads the table and makes the first call
    // of onChosen.
    refresh();
  }

 private:
  void refresh() override {
    tanks_ = model<ExamineModel>().tankList;
    // The chosen row survives a renewal if it still exists: with row 4 chosen and three tanks
    // left, the choice falls back to row 0. An empty list also ends at 0, and choose() then passes
    // null.
    choose(chosen_ < std::ssize(tanks_) ? chosen_ : 0);
  }
  void fill(GarageTankCell& cell, int row) const {
    cell.render(*tanks_[row]);
    cell.light.setVisible(row == chosen_);
  }
  // The reload moves the light, since fill() compares each row with chosen_. The pointer handed
  // over belongs to tanks_, so the receiver must not keep it beyond the next renewal.
  void choose(int row) {
    chosen_ = row;
    list.reload();
    onChosen_(tanks_.empty() ? nullptr : tanks_[row].get());
  }

  // The cast to a reference throws if the layout's node is not a TableView.
  TableView& list = dynamic_cast<TableView&>(node());
  std::vector<OtherTank> tanks_;
  const std::function<void(const OtherTankEntity*)> onChosen_;
  int chosen_ = 0;
};

struct ExamineTechCell : BaseView {
  ExamineTechCell() : BaseView("view/examine/ExamineTechCell") {}
  void render(const ExamineTechItem& item) {
    InjectView<Label>("name").setText(item.name);
    InjectView<Label>("bonus").setText(item.attr + "+" + item.value);
  }
};

struct ExamineAchievementCell : BaseView {
  ExamineAchievementCell() : BaseView("view/examine/ExamineAchievementCell") {}
  void render(const ExamineAchieveItem& item) {
    const Color color = ColorMapUtil::qualityMapColor(item.level);
    auto& name = InjectView<Label>("name");
    name.setText(item.name);
    name.setColor(color);
    // Both labels of a bonus use the same number, and only the second fillIn() moves it on: the
    // first bonus goes to att1 and value1, the next to att2 and value2.
    for (int slot = 1; const auto& bonus : item.attr) {
      auto& attribute = InjectView<Label>(fillIn("att%d", slot));
      auto& value = InjectView<Label>(fillIn("value%d", slot++));
      attribute.setText(bonus.name);
      value.setText(bonus.value);
      value.setColor(color);
      // The value stands 10 units behind its name. It has to be placed after the name's text is
      // set, because that text decides the width.
      value.setPosition(attribute.position() + Point{attribute.size().width + 10, 0});
    }
  }
};

// The table asks for its cells after this function has returned, so the handlers hold their own
// copies of the items and of the count.
template <class Cell, class Item>
void showLines(TableView& list, const std::vector<Item>& items, Size row) {
  list.show({.count = [count = int(items.size())] { return count; },
             .size = row,
             .make = [] { return create<Cell>(); },
             .fill = [items](Node& cell, int index) { viewOf<Cell>(cell).render(items[index]); }});
}
}  // namespace

ExamineFormation::ExamineFormation() : BaseView("view/examine/ExamineFormation") {
  for (int slot = 0; slot < Gear::kSlots; ++slot) {
    // Slots count from 0 in the loadout and from 1 in the layout. The handler reads loadout_ at
    // the tap, so it shows the gear of the tank that is chosen then.
    OnClick(fillIn("equip_%d", slot + 1),
            [this, slot] { alert().showTip(create<ShowExamineEquipInfo>(loadout_, slot)); });
  }
  InjectCustomView<TankList>("tankList", [this](const OtherTankEntity* tank) { showTank(tank); });
}

// The slots are redrawn even without a tank, so that an empty loadout clears the last tank's gear.
// loadout_ must be set before that, because showSlot() reads it.
void ExamineFormation::showTank(const OtherTankEntity* shown) {
  for (Node* part : {&info.node(), &InjectView("card")}) part->setVisible(shown);
  InjectView("noTanks").setVisible(!shown);
  loadout_ = shown ? getOtherEquipEntity(*shown) : Loadout();
  for (int slot = 0; slot < Gear::kSlots; ++slot) showSlot(slot);
  if (!shown) return;
  const OtherTankEntity& tank = *shown;
  const award::ItemData kind = award::getItemData(Value::record({{"type", AwardType::TANK},
                                                                 {"tank_id", tank.tank_id()},
                                                                 {"num", 1},
                                                                 {"monster_type", tank.monster_type},
                                                                 {"isOther", true}}));
  // The card is made for the first tank and updated for later ones; adding one at each choice
  // would pile them up.
  if (card_)
    card_->update(kind);
  else
    card_ = &addViewTo<tank::ItemCard>(InjectView("card"), kind);
  info.render(tank);
}

void ExamineFormation::showSlot(int slot) {
  const equip::EquipPtr& gear = loadout_[slot];
  auto& button = InjectView<Button>(fillIn("equip_%d", slot + 1));
  auto& icon = InjectView<Sprite>(fillIn("equip_icon_%d", slot + 1));
  button.setPicture(gear ? gear->getIconBg() : award::itemFrame(1));
  // ShowExamineEquipInfo dereferences the slot's gear, so a slot without any must not be tapped.
  button.setTouchable(gear != nullptr);
  icon.setPicture(gear ? gear->getIcon() : fillIn("Resources/garage/equip_d%d.png", slot + 1));

  const bool burns = gear && gear->isHasSuit();
  // The flame is made once per icon, when a piece with a suit first needs it. Afterwards it is
  // found by its name and only shown or hidden.
  if (burns && !icon.child("Flame")) {
    Effect& flame = icon.add(make<Effect>("fx/ui/Flame"));
    flame.name = "Flame";
    flame.setPosition({51, 49});
    flame.play();
  }
  if (Node* flame = icon.child("Flame")) flame->setVisible(burns);
}

ExamineTech::ExamineTech() : BaseView("view/examine/ExamineTech") { refresh(); }

// Groups are numbered from 1 to kTemplates, which is also how the nodes are named; a group outside
// that range has no place here and is skipped.
void ExamineTech::refresh() {
  for (const auto& [group, items] : model<ExamineModel>().tech) {
    if (group < 1 || group > kTemplates) continue;
    showLines<ExamineTechCell>(InjectView<TableView>(fillIn("list_%d", group)), items, {400, 32});
    InjectView(fillIn("empty_%d", group)).setVisible(items.empty());
  }
}

ExamineAchievement::ExamineAchievement() : BaseView("view/examine/ExamineAchievement") { refresh(); }

void ExamineAchievement::refresh() {
  showLines<ExamineAchievementCell>(InjectView<TableView>("list"), model<ExamineModel>().achieve, {843, 105});
}

ExamineSoul::ExamineSoul() : BaseView("view/examine/ExamineSoul") {
  InjectCustomView<TankList>("tankList",
                             [this](const OtherTankEntity* tank) { showSouls(tank ? tank->soul() : Value()); });
}

// Without a tank `slots` is an empty Value. A slot counts as filled only if its soul has a row in
// the table; otherwise the picture and the level are blanked and the Close node is shown.
void ExamineSoul::showSouls(const Value& slots) {
  for (int slot = 1; slot <= kSoulSlots; ++slot) {
    const Value& soul = slots[fillIn("p_%d", slot)];
    const Value& row = config("soul")[soul["soul_id"].whole()];
    const bool isMounted = row.exists();
    InjectView<Sprite>(fillIn("Soul_%d", slot))
        .setPicture(isMounted ? soul::SoulModel::getSoulIconBySoulId(row["soul_id"].whole()) : "");
    InjectView<Label>(fillIn("Name_%d", slot)).setText(tableText(row, "name"));
    // A mounted soul without a recorded level is shown with level 1.
    InjectView<Label>(fillIn("Level_%d", slot)).setText(isMounted ? fillIn("Lv.%d", soul["level"].whole(1)) : "");
    InjectView(fillIn("Close_%d", slot)).setVisible(!isMounted);
  }
}

}  // namespace examine
