#include "ui/TabHost.h"

TabHost::TabHost(const Params& params)
    : views(params.tabs.size()),
      tab(addView<TabButtonGroup>(
          params.csd, params.tabs, params.size, [this, params](int tab) { choose(tab, params); }, params.idx)) {}

void TabHost::choose(int tab, const Params& params) {
  for (const Ref<>& view : views)
    if (view) view->setVisible(false);
  if (!views[tab]) {
    views[tab] = node().add(params.onCreate(tab));
    return;
  }
  views[tab]->setVisible(true);
  if (params.onTabChange) params.onTabChange(tab);
}
