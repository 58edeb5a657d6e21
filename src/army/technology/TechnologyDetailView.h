// The technologies of one template (one of the four groups of technologies), one at a time. Here the player activates
// them and raises their levels with books.
#pragma once
#include <vector>

#include "engine/Button.h"
#include "ui/BaseDialog.h"

namespace technology {

class TechnologyDetailView : public BaseView {
 public:
  explicit TechnologyDetailView(int templateNumber);  // the template must have technologies
  void onEnter() override { refresh(); }

 private:
  void refresh() override;
  void showCost(int64_t books);
  void turnPage(int by);  // after the last comes the first
  void upgrade();
  int64_t shownId() const { return listData_[shown_]["id"].whole(); }

  const std::vector<Value> listData_;
  size_t shown_ = 0;
  Sprite& technologyImg = InjectView<Sprite>("technologyImg");
  Button& upgradeBtn = InjectView<Button>("upgradeBtn");
};

// Tells the player where he gets books, and leads him there.
struct TechnologyHelpDialog : BaseDialog {
  TechnologyHelpDialog();
};

}  // namespace technology
