/*
 * Shows one tab's content at a time: the button group reports the chosen tab, and choose hides the
 * existing contents, then creates the chosen one or shows it again.
 */
#include "ui/TabHost.h"

// The handler holds its own copy of params, since the reference ends with the caller's object.
TabHost::TabHost(const Params& params)
    : views(params.tabs.size()),
      tab(addView<TabButtonGroup>({.tabs = params.tabs,
                                   .onChosen = [this, params](int tab) { choose(tab, params); },
                                   .size = params.size,
                                   .idx = params.idx,
                                   .csd = params.csd})) {}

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
