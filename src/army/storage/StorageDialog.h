// The player's items in four tabs, with a row for each item. From there he uses or sells them.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/Label.h"
#include "engine/TableView.h"
#include "storage/PropsEntity.h"
#include "ui/BaseDialog.h"

namespace storage {

class StorageCell : public BaseView {
 public:
  using Action = std::function<void(const std::shared_ptr<PropsEntity>& item)>;
  StorageCell(Action onUse, Action onSell);
  void render(std::shared_ptr<PropsEntity> item);

 private:
  void offer(const char* button, const char* caption, bool isOffered);

  std::shared_ptr<PropsEntity> item_;
  Label& goodsName = InjectView<Label>("goodsName");
};

class StorageDialog : public BaseDialog {
 public:
  StorageDialog();

 private:
  void showTab(int tab);
  void refresh() override;
  void use(const std::shared_ptr<PropsEntity>& item);
  void sell(const std::shared_ptr<PropsEntity>& item);
  void leaveFor(const char* moduleType);

  int tab_ = 0;
  std::vector<std::shared_ptr<PropsEntity>> items_;  // the items on the open tab
  TableView& list = InjectView<TableView>("list");
};

}  // namespace storage
