// On one tab the player responds to his clan's mobilizations and collects their prizes. On the other he founds one of
// four offered mobilizations, or draws new offers.
#pragma once
#include "award/Price.h"
#include "legion/Pieces.h"
#include "mobilize/LeMobilizeModel.h"
#include "ui/TabButtonGroup.h"

namespace mobilize {

class MobilizeCell;

class MobilizeView : public legion::Screen {
 public:
  MobilizeView();

 private:
  enum Tab { Running, Offers };
  void refresh() override { showTab(tabs_->chosen()); }
  void showTab(int tab);

  void showList();
  void respond(const LeMobilizeEntity& entity);
  void collect(const LeMobilizeEntity& entity, int index);

  void showOffers();
  void found(int64_t id);
  void askToRefresh();

  TableView& list = InjectView<TableView>("list");
  std::vector<MobilizeCell*> slots_;
  award::PricedButton refreshBtn{InjectView("refresh_btn")};
  TabButtonGroup* tabs_ = nullptr;
};

}  // namespace mobilize
