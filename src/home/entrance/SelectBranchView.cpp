/*
 * Offers the branches as buttons and stores the tapped one in `dru.SERVER_VERSION` before it calls
 * `chosen`. LoginScene skips this view once that value is set.
 */
#include "entrance/SelectBranchView.h"

#include <string>
#include <vector>

#include "core/Dru.h"
#include "engine/Label.h"

namespace entrance {

SelectBranchView::SelectBranchView(std::function<void()> chosen) : BaseView("view/debug/SelectBranchView") {
  std::vector<std::string> branches{dru.language};
  if (dru.language == "cn") branches = {"develop", "1.0.0", "1.0.1", "1.0.2", "1.0.3"};
  // The view's five buttons set the limit. For "cn" all five are used; any other language has one
  // branch, so the second to fifth are hidden.
  for (size_t i = 0; i < 5; ++i) {
    const std::string name = "branch_" + std::to_string(i + 1);
    Node& button = InjectView(name);
    button.setVisible(i < branches.size());
    if (!button.visible()) continue;
    InjectView<Label>(name + "_txt").setText(branches[i]);
    OnClick(button, [branch = branches[i], chosen] {
      dru.SERVER_VERSION = branch;
      chosen();
    });
  }
}

}  // namespace entrance
