/*
 * Shows the storage as a list of rows under tabs and passes what the player chooses to
 * StorageService. refresh() copies the open tab's items from the model into items_, which the list
 * reads through its callbacks; a tap in a row comes back through use() or sell(). The answer to a
 * request then refreshes the list or leaves for another screen.
 */
#include "storage/StorageDialog.h"

#include "core/DRUPlaySound.h"
#include "core/MainCommand.h"
#include "rules/modules/Army.h"
#include "rules/modules/Trade.h"
#include "storage/AmountDialogs.h"
#include "storage/StorageModel.h"
#include "storage/StorageService.h"
#include "ui/DialogStyle.h"
#include "ui/TabButtonGroup.h"

namespace storage {

namespace {
constexpr TextId kOwned = 32010_text;
constexpr TextId kAll = 32011_text, kChests = 32012_text, kMaterials = 32013_text, kProps = 32014_text;
// These follow the order of the tabs after the first, which isn't that of the enum. Tab 2 reads
// entry 1, Material.
constexpr PropsEntity::Kind kKindsAfterAll[] = {PropsEntity::Chest, PropsEntity::Material, PropsEntity::Prop};

// Items whose use leads to another screen.
constexpr char kReinforcementOrder[] = "3", kRecruitOrder[] = "10", kExpCard[] = "11";
}  // namespace

StorageCell::StorageCell(Action onUse, Action onSell) : BaseView("view/storage/StorageCell") {
  // item_ is read at the tap, not when the row is made, so a row that is filled again acts on its
  // new item.
  OnClick("useBtn", [this, onUse] { onUse(item_); });
  OnClick("saleBtn", [this, onSell] { onSell(item_); });
}

void StorageCell::render(std::shared_ptr<PropsEntity> item) {
  item_ = std::move(item);
  InjectView<Sprite>("iconBG").setPicture(item_->getIconBG());
  InjectView<Sprite>("icon").setPicture(item_->getIcon());
  goodsName.setText(item_->name());
  goodsName.setColor(item_->getTextColor());
  InjectView<Label>("num").setText(text(kOwned) + std::to_string(item_->num()));
  InjectView<Label>("des").setText(item_->desc());
  offer("useBtn", "useTxt", item_->canBeUsed());
  offer("saleBtn", "saleTxt", item_->canBeSold());
}

void StorageCell::offer(const char* button, const char* caption, bool isOffered) {
  InjectView<Button>(button).setOffered(isOffered);
  InjectView<Sprite>(caption).setGrey(!isOffered);
}

StorageDialog::StorageDialog() : BaseDialog("view/storage/StorageDialog") {
  addView<DialogStyle2>(
      {.size = {870, 580}, .titleUrl = "Resources/common/title/storage.png", .onClose = [this] { dismiss(); }});
  addViewTo<TabButtonGroup>(InjectView("tabs"), {.tabs = {text(kAll), text(kChests), text(kMaterials), text(kProps)},
                                                 .onChosen = [this](int tab) { showTab(tab); }});
}

void StorageDialog::showTab(int tab) {
  tab_ = tab;
  refresh();
  const auto makeRow = [this] {
    return create<StorageCell>(std::bind_front(&StorageDialog::use, this), std::bind_front(&StorageDialog::sell, this));
  };
  // The callbacks look up items_ when they run, so refresh() only has to replace items_ and reload
  // the list.
  list.show({.count = [this] { return int(items_.size()); },
             .size = {825, 150},
             .make = makeRow,
             .fill = [this](Node& row, int index) { viewOf<StorageCell>(row).render(items_[index]); }});
}

void StorageDialog::refresh() {
  const auto& storage = model<StorageModel>();
  items_ = tab_ ? storage.listOf(kKindsAfterAll[tab_ - 1]) : storage.totalList();
  InjectView("nothing").setVisible(items_.empty());
  list.reload();
}

void StorageDialog::use(const std::shared_ptr<PropsEntity>& item) {
  const std::string id = item->id;
  if (id == kRecruitOrder) return leaveFor(ModuleType::EXTRACTION_CARD);  // the order is spent by a draw on that screen
  // These are used one at a time, without asking for an amount. The dialog leaves only in the
  // answer, to TRAINING for the card and to EXTRACTION_CARD for the order.
  if (id == kReinforcementOrder || id == kExpCard) {
    const char* door = id == kExpCard ? ModuleType::TRAINING : ModuleType::EXTRACTION_CARD;
    return StorageService::use(id, 1, {life(), [this, door](const Value&) { leaveFor(door); }},
                               StorageService::Gains::SpentNext);
  }
  // The amount dialog closes as soon as it has sent the request, so it is this dialog that shows
  // the new counts when the answer comes.
  const Answer used{life(), [this](const Value&) { refresh(); }};
  showDialog<PropUseDialog>(item, [id, used](int64_t amount) { StorageService::use(id, amount, used); });
}

void StorageDialog::sell(const std::shared_ptr<PropsEntity>& item) {
  const Answer sold{life(), [this](const Value&) {
                      DRUPlaySound::playEffect(SoundType::SALE);
                      refresh();
                    }};
  // The id is captured by value, so the request doesn't depend on the item, which the storage
  // drops once its count is 0.
  showDialog<PropSaleDialog>(item, [id = item->id(), sold](int64_t amount) { StorageService::sell(id, amount, sold); });
}

void StorageDialog::leaveFor(const char* moduleType) {
  MainCommand::viewRedirectByModuleType(moduleType);
  dismiss();
}

}  // namespace storage
